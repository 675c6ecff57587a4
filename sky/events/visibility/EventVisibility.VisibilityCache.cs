/*
 * Turns the remembered hours of events, with the place they hold for, into nested dictionaries and
 * back. ToDictionary writes each event's source into the same map as its hours, and Parse takes it
 * out of Extra again and puts it in Source.
 */
namespace Ostrel.Sky.SkyCalculator;

public sealed partial class EventVisibility
{
    /// <summary>The hours of events, by id, at the place for which they were computed.</summary>
    public readonly record struct VisibilityCache(Location Location, Dictionary<string, Info> EventIdToVisibilityInfo)
    {
        /// <summary>
        /// Both directions share these keys: data written under another location key parses to
        /// null, under another infos key to an empty cache.
        /// </summary>
        private const string LocationKey = "location", InfosKey = "eventIdToVisibilityInfo", SourceKey = "event";

        /// <summary>Null when either is missing.</summary>
        public static VisibilityCache? Create(Location? location, Dictionary<string, Info>? eventIdToVisibilityInfo) =>
            location == null || eventIdToVisibilityInfo == null ? null : new(location, eventIdToVisibilityInfo);

        /// <summary>Null without a readable place; hours that can't be read are left out.</summary>
        public static VisibilityCache? Parse(IReadOnlyDictionary<string, object?>? map)
        {
            if (LocationHelper.FromDictionary(map?.GetValueOrDefault(LocationKey) as IReadOnlyDictionary<string, object?>) is not { } location)
                return null;
            var infos = new Dictionary<string, Info>();
            // A missing or mistyped map of hours gives an empty cache, not null; of three entries
            // with one unreadable, two remain.
            foreach (var (id, value) in map!.GetValueOrDefault(InfosKey) as IReadOnlyDictionary<string, object?> ?? new Dictionary<string, object?>())
                if (value is IReadOnlyDictionary<string, object?> entry && Info.Parse(entry) is { } info)
                    infos[id] = info with
                    {
                        Extra = info.Extra!.Where(static it => it.Key != SourceKey).ToDictionary(),
                        Source = entry.GetValueOrDefault(SourceKey) as string
                    };
            return new(location, infos);
        }

        /// <summary>
        /// The cast to object matters: Parse looks for a dictionary with object values, and one
        /// typed more narrowly would fail that test.
        /// </summary>
        public Dictionary<string, object?> ToDictionary() => new()
        {
            [LocationKey] = LocationHelper.ToDictionary(Location),
            [InfosKey] = EventIdToVisibilityInfo.ToDictionary(static it => it.Key, static it => (object?)Entry(it.Value)),
        };

        private static Dictionary<string, object?> Entry(Info info)
        {
            var entry = info.ToDictionary();
            // Without a source no key is written, and Parse then gives null again.
            if (info.Source != null)
                entry[SourceKey] = info.Source;
            return entry;
        }
    }
}
