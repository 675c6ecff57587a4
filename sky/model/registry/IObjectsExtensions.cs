using Ostrel.Sky.Data;

namespace Ostrel.Sky;

/// <summary>Makes objects of records, and brings objects of the server into a registry. Completions are called once, on a later frame.</summary>
public static class IObjectsExtensions
{
    private static SkyObjectsDataProvider? Provider => ServiceInitializer.Instance<SkyObjectsDataProvider>();

    /// <summary>Null for planets, for elements that can't be used, and for a group whose first satellite is unknown.</summary>
    public static SkyObject? Convert(this Data.SkyObject? record, IObjects? objects) => (record, objects) switch
    {
        (null, _) or (_, null) => null,
        (Data.Satellite satellite, { Earth: { } earth }) => SatelliteFactory.Create(satellite, earth),
        (Data.SatelliteGroup group, _) => SatelliteFactory.CreateGroup(group, objects),
        (IEllipticalObject, { Sun: { } sun }) => SolarConstructor.CreateElliptical(record, sun),
        _ => record.ConvertStatic(),
    };

    /// <param name="objects">Where what is found goes.</param>
    /// <param name="key">The text.</param>
    /// <param name="bookmark">Of the page before; null for the first one.</param>
    /// <param name="completion">Null for a failed search.</param>
    public static void SearchServerSkyObjects(this IObjects? objects, string key, string? bookmark, Action<SearchResult?> completion)
    {
        if (objects == null)
            return;
        SkyObjectsDataDownloader.Instance.SearchSkyObjects(key, bookmark, (next, records) =>
        {
            if (records == null)
            {
                completion(null);
                return;
            }
            // What is new is settled before anything is put in.
            bool[] isNew = [.. records.Select(record => objects.SkyObject(record.Type, record.Id) == null)];
            Provider?.Merge(records);
            var found = new List<(SkyObject, bool)>();
            for (var i = 0; i < records.Count; i++)
                if (objects.Merge(records[i].Convert(objects)) is { } merged)
                    found.Add((merged, isNew[i]));
            completion(new SearchResult(next, found, records.Count));
        });
    }

    public static void GetServerSkyObject(this IObjects? objects, SkyObjectType type, int id, Action<SkyObject?> completion)
    {
        if (objects == null)
            return;
        SkyObjectsDataDownloader.Instance.GetSkyObject(type, id, record =>
        {
            Provider?.Merge(record);
            completion(objects.Merge(record.Convert(objects)));
        });
    }

    /// <summary>One entry for each that the server has answered, null for what can't be shown; no list after a failure.</summary>
    public static void GetServerSkyObjects(this IObjects? objects,
        IReadOnlyList<(SkyObjectType Type, int Id)> skyObjects, Action<IReadOnlyList<SkyObject?>?> completion)
    {
        if (objects == null)
            return;
        SkyObjectsDataDownloader.Instance.GetSkyObjects(skyObjects, records =>
        {
            Provider?.Merge(records);
            completion(records?.Select(record => objects.Merge(record.Convert(objects))).ToList());
        });
    }
}
