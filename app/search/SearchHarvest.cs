using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Makes the items of all that can be found, with their texts and in their order, on another thread.</summary>
/// <param name="known">They stay the items of their objects.</param>
internal sealed class SearchHarvest(SearchItems known)
{
    // Nearly all that is made here stays. The collector takes it over in small parts, each in the pause after a frame: otherwise it would hold up the sky.
    private const int BytesBetweenCollections = 1_000_000, LongestFrameMilliseconds = 25;

    private static readonly SkyObjectType[] _types = [SkyObjectType.Asteroid, SkyObjectType.Comet, SkyObjectType.Constellation, SkyObjectType.DeepSpace,
        SkyObjectType.Dwarf, SkyObjectType.Planet, SkyObjectType.Satellite, SkyObjectType.Star, SkyObjectType.MeteorShower, SkyObjectType.SatelliteGroup];

    private readonly ISkyObjectsInfoProvider _names = ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;
    private readonly SkyAtAMoment _sky = new(ServiceInitializer.Instance<IObjects>()!);
    private readonly List<CalendarEvent> _events = ServiceInitializer.Instance<ICalendarDataProvider>()?.GetEvents() ?? [];
    private readonly bool _isSouth = ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation.Latitude < 0;
    private readonly ManualResetEventSlim _frameEnd = new();
    private SearchLanguage? _language;
    private volatile bool _isCancelled;
    private string? _fault;
    private long _allocated;

    public SearchItems Items { get; } = known;

    /// <summary>Null until it is made.</summary>
    public SearchTable? Table { get; private set; }

    /// <summary>Main thread: tables of texts are read only here, and planets answer only here; they are few.</summary>
    public void Begin()
    {
        _allocated = GC.GetAllocatedBytesForCurrentThread();
        foreach (var table in (ReadOnlySpan<string>)["infotags", "eventTypes"])
            _ = (Localization.GetTranslations(table), Localization.GetTranslations(table, Localization.DefaultLanguage));
        SearchWords.Load();
        _language = SearchWords.Language;
        foreach (var planet in _sky.SkyObjects<PlanetSolarObject>(SkyObjectType.Planet))
            if (IsShown(planet))
                Make(planet);
    }

    /// <summary>Main thread: it has a pause now.</summary>
    public void EndFrame() => _frameEnd.Set();

    /// <summary>Nobody wants it any more: it ends within moments.</summary>
    public void Cancel() => _isCancelled = true;

    /// <summary>Any thread. One that can't be read costs only itself.</summary>
    public void Finish()
    {
        _allocated = GC.GetAllocatedBytesForCurrentThread();
        _sky.Initialize();
        foreach (var type in _types)
            if (type != SkyObjectType.Planet)
                foreach (var one in _sky.SkyObjects(type))
                    Make(one);
        var formatter = new DataFormatter(_names);
        foreach (var e in _events)
            if (e.Id is { } id)
                Guard(id, () =>
                {
                    if (Items.Events.TryGetValue(id, out var item))
                        item.Reset(e);
                    else
                        Items.Events.Add(id, item = new(e, formatter, _names, true, true, true));
                    item.Initialize(_sky, _isSouth);
                });
        foreach (var item in Items.News.Values)
            Guard(item.NewsFeedItem.ID, item.Initialize);
        Collect();
        Table = SearchTable.Of(_isCancelled ? [] : [.. Items.All.Where(static item => item.Initialized)], _language!, Collect);
        if (_fault != null)
            Log.Error(_fault);
    }

    private void Collect()
    {
        if (!Engine.IsWatched)
            return;
        _frameEnd.Reset();
        _frameEnd.Wait(LongestFrameMilliseconds);
        GC.Collect(1, GCCollectionMode.Forced, blocking: true);
        _allocated = GC.GetAllocatedBytesForCurrentThread();
    }

    private static bool IsShown(SkyObject one) => one is not SolarObject { Type: SkyObjectType.Planet, IsSelectable: false };

    private void Make(SkyObject one) => Guard(one, () =>
    {
        if (Items.Objects.TryGetValue((one.Type, one.Id), out var item))
            item.Reset(one);
        else
            Items.Objects.Add((one.Type, one.Id), item = new(one, _names, true, true, true));
        item.Initialize(_sky);
    });

    private void Guard(object what, Action act)
    {
        if (_isCancelled)
            return;
        if (GC.GetAllocatedBytesForCurrentThread() - _allocated > BytesBetweenCollections)
            Collect();
        try
        {
            act();
        }
        catch (Exception e)
        {
            _fault ??= $"Search: {what} can't be found: {e}";
        }
    }
}
