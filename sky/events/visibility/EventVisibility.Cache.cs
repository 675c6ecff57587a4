namespace Ostrel.Sky.SkyCalculator;

// The hours of all events of the server at one place, kept in a file between runs.
public sealed partial class EventVisibility
{
    private const string CacheFile = "EventVisibility_v3.json";

    /// <summary>Grows when the rules change: hours that were stored by older ones are worked out anew.</summary>
    private const int RulesVersion = 7;

    private VisibilityCache? _cache;

    /// <summary>Never computes.</summary>
    public Info? GetCached(CalendarEvent? e) => FilterPrecalculated(e) ?? (Remembered(e) is { } known ? Seen(known) : null);

    /// <summary>Computes what isn't known yet of the server's events in a period, and stores it.</summary>
    public void UpdateCacheForServerEvents(DataProvider? dataProvider, DoubleRange period)
    {
        if (!(period.Low > 0 && period.Length > 0) || dataProvider?.ServerEvents is not { } events)
            return;
        _cache ??= LoadCache();
        if (Calculator.Location is not { } location)
            return;
        // As long as it is near, the place for which the hours were computed stays, or small steps would add up.
        var old = _cache is { } cache && LocationHelper.AreNear(cache.Location, location) ? cache : new VisibilityCache(location, []);
        var (infos, hasChanged) = (new Dictionary<string, Info>(), false);
        foreach (var e in events)
        {
            if (e.Id == null)
                continue;
            if (old.EventIdToVisibilityInfo.TryGetValue(e.Id, out var known) && IsOf(known, e))
                infos[e.Id] = known;
            else if (e.EndDate >= period.Low && e.StartDate <= period.High)
            {
                infos[e.Id] = (Calc(e) ?? new Info(default, null)) with { Source = Mark(e) };
                hasChanged = true;
            }
        }
        _cache = old with { EventIdToVisibilityInfo = infos };
        if (hasChanged)
            SaveCache(old.Location, infos);
    }

    /// <summary>Null when there is no file that can be read.</summary>
    public VisibilityCache? LoadCache() =>
        VisibilityCache.Parse(Json.Deserialize(Utils.ReadAllTextSafe(CombineCachePath())) as IReadOnlyDictionary<string, object?>);

    public void SaveCache(Location? location, Dictionary<string, Info>? eventIdToVisibilityInfo)
    {
        if (VisibilityCache.Create(location, eventIdToVisibilityInfo) is { } cache)
            Utils.WriteAllTextSafe(CombineCachePath(), Json.Serialize(cache.ToDictionary()));
    }

    public string CombineCachePath() => DataProvider.CombineContainerPath(CacheFile, ContainerName);

    /// <summary>Computed and found empty is remembered as a span at 0.</summary>
    private static Info? Seen(Info info) => info.Period.Low > 0 || info.Period.High > 0 ? info : null;

    /// <summary>What the hours depend on: the server may move an event and keep its id.</summary>
    private static string Mark(CalendarEvent e) =>
        $"{RulesVersion}: {(int)e.Type} {CalendarEvent.JdBasedValueForEquality(e.StartDate)} {CalendarEvent.JdBasedValueForEquality(e.EndDate)} "
            + $"{string.Join(' ', (e.Objects ?? []).Select(static it => $"{(int)it.Type}/{it.Number}"))}";

    private static bool IsOf(Info info, CalendarEvent e) => info.Source == null || info.Source == Mark(e);

    private Info? Remembered(CalendarEvent? e) =>
        e?.Id != null && _cache is { } cache && cache.EventIdToVisibilityInfo.TryGetValue(e.Id, out var known)
            && IsOf(known, e) && LocationHelper.AreNear(cache.Location, Calculator.Location)
            ? known : null;
}
