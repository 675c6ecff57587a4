using System.Diagnostics;
using Ostrel.NoctovaPro.Core;
using Ostrel.Service;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>What lists and search ask of the names of objects.</summary>
internal static class FactsBench
{
    private static readonly SkyObjectType[] _searched =
    [
        SkyObjectType.Asteroid, SkyObjectType.Comet, SkyObjectType.Constellation, SkyObjectType.DeepSpace,
        SkyObjectType.Dwarf, SkyObjectType.Planet, SkyObjectType.Satellite, SkyObjectType.Star,
        SkyObjectType.MeteorShower, SkyObjectType.SatelliteGroup,
    ];

    public static void Run()
    {
        using var stage = new Stage(draw: false);
        Dispatcher.Instance!.Ensure();
        Localization.ActiveLanguage = "en";
        ServiceInitializer.RegisterInstance<ILanguages>(new Languages());
        ServiceInitializer.RegisterInstance(new SkyObjectsDataProvider());
        var objects = new Objects();
        ServiceInitializer.RegisterInstance<IObjects>(objects);
        objects.Initialize();
        foreach (var table in (string[])["name", "astroterms", "infotags"])
            Localization.GetTranslations(table);
        var keys = _searched.SelectMany(objects.SkyObjects).Select(static one => (one.Type, one.Id)).ToArray();

        // As the search does it once, with all that has to be compiled; then with the code that is there.
        for (var round = 0; round < 3; round++)
        {
            var facts = new SkyObjectsInfoProvider();
            var (watch, before) = (Stopwatch.StartNew(), Environment.CpuUsage.TotalTime);
            Task.Run(() => AskAll(facts, keys)).Wait();
            Console.WriteLine(
                $"  Names, kinds and designations of {keys.Length} objects take {watch.ElapsedMilliseconds} ms (limit 400 ms), "
                    + $"{(Environment.CpuUsage.TotalTime - before).TotalMilliseconds:0} ms of them computing");
        }

        var known = new SkyObjectsInfoProvider();
        var moon = (SkyObjectType.Planet, 31);
        Measure.Calls("A title that is known", 200, 100_000, count =>
        {
            for (var i = 0; i < count; i++)
                Measure.Sink += known.GetTitle(moon)!.Length;
        });
    }

    private static void AskAll(SkyObjectsInfoProvider facts, (SkyObjectType, int)[] keys)
    {
        foreach (var key in keys)
            Measure.Sink += (facts.GetTitle(key)?.Length ?? 0) + (facts.GetAlternativeNames(key)?.Count ?? 0) + (facts.GetSpecialNames(key)?.Count ?? 0)
                + (facts.GetLocalizedTypes(key)?.Count ?? 0) + (facts.GetEnglishTypes(key)?.Count ?? 0);
    }
}
