using System.Diagnostics;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>What the object registry reads at each start, and what searches, lists and the server's changes ask of the catalogues.</summary>
internal static class CatalogueBench
{
    private static readonly SkyObjectType[] _readAtStart =
    [
        SkyObjectType.Star, SkyObjectType.Constellation, SkyObjectType.DeepSpace, SkyObjectType.MeteorShower, SkyObjectType.Planet,
        SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet, SkyObjectType.Satellite, SkyObjectType.SatelliteGroup,
    ];

    public static void Run()
    {
        using var stage = new Stage(draw: false);
        // The very first reading, with all that has to be compiled, is what the user waits for.
        var watch = Stopwatch.StartNew();
        var db = SkyObjectsDB.Instance;
        Console.WriteLine($"  The first start of a version copies in {watch.ElapsedMilliseconds} ms (limit 1000 ms)");
        watch.Restart();
        ReadAll(db);
        Console.WriteLine($"  The first reading of all kinds takes {watch.ElapsedMilliseconds} ms (limit 400 ms)");
        Measure.Calls("All kinds again", 4e8, 1, _ => ReadAll(db));

        Measure.Calls("A page of star search", 3e7, 10, count =>
        {
            for (var i = 0; i < count; i++)
                Measure.Sink += db.GetStars(["hip", "hd", "hr"], "3" + i, 50, 0).Count;
        });
        Measure.Calls("A star by its number", 2e5, 1000, count =>
        {
            for (var i = 0; i < count; i++)
                Measure.Sink += db.GetStar(32349)!.Ra;
        });
        Measure.Calls("All cities in Japanese", 2e8, 1, _ => Measure.Sink += LocationsDB.Instance.GetLocations("ja")?.Count ?? 0);

        var page = db.GetDeepSpaceObjects().Take(500).ToDictionary(record => (record.Type, record.Id), Ostrel.Sky.Data.SkyObject? (record) => record);
        Measure.Calls("A page of 500 changes", 1e8, 1, _ => db.ApplySkyObjectsChangesFeed(page, null));
    }

    private static void ReadAll(ISkyObjectsDB db)
    {
        var provider = new SkyObjectsDataProvider(db);
        foreach (var type in _readAtStart)
            provider.Fetch(type, force: false, returnFetched: false);
    }
}
