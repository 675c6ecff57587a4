namespace Ostrel.Sky.SkyCalculator;

/// <summary>Objects of its owner's own, made when they are asked for: a worker may move them through time without disturbing the sky that is shown.</summary>
/// <remarks>Belongs to one thread.</remarks>
public sealed class SkyObjectCache
{
    private readonly SkyObjectsDataProvider? _provider = ServiceInitializer.Instance<SkyObjectsDataProvider>();

    // What can't be made is kept as null, so that nobody tries again.
    private readonly Dictionary<(SkyObjectType, int), SkyObject?> _objects = [];
    private bool _hasPlanets;
    private bool _hasConstellations;
    private bool _hasMainStars;

    public SkyObject? Get(CalendarEventObject? eventObject) => eventObject == null ? null : Get((eventObject.Type, eventObject.Number));

    /// <summary>Null for what no catalogue has.</summary>
    public SkyObject? Get((SkyObjectType Type, int Id) key)
    {
        if (_objects.TryGetValue(key, out var known))
            return known;
        if (key.Type == SkyObjectType.Constellation)
            FetchConstellations();
        else if (key.Type == SkyObjectType.Planet)
            FetchPlanetObjects();
        return _objects.TryGetValue(key, out known) ? known : _objects[key] = Create(key);
    }

    public void FetchPlanetObjects() => Fetch(ref _hasPlanets, static _ => SolarConstructor.Detached.CreatePlanetObjects());
    public void FetchConstellations() =>
        Fetch(ref _hasConstellations, static provider => Convert(provider.Get<Data.Constellation>(SkyObjectType.Constellation), DataExtensions.Convert));
    public void FetchMainStars() => Fetch(ref _hasMainStars, static provider => Convert(provider.Get<Data.Star>(SkyObjectType.Star), DataExtensions.Convert));

    /// <summary>A new one each time.</summary>
    public SkyObject? Create((SkyObjectType Type, int Id) key) => key.Type switch
    {
        SkyObjectType.Planet => SolarConstructor.Detached.CreatePlanetObject(key.Id),
        SkyObjectType.Asteroid => SolarConstructor.Detached.CreateAsteroid(key.Id),
        SkyObjectType.Dwarf => SolarConstructor.Detached.CreateDwarf(key.Id),
        SkyObjectType.Comet => SolarConstructor.Detached.CreateComet(key.Id),
        SkyObjectType.Satellite => _provider?.Get<Data.Satellite>(key) is { } satellite && Get(CalendarEventObject.Earth) is SolarObject earth
            ? SatelliteFactory.Create(satellite, earth)
            : null,
        SkyObjectType.SatelliteGroup => _provider?.Get<Data.SatelliteGroup>(key) is { } group && SatelliteGroup.LeadingSatelliteId(group) is { } leader
            && Get((SkyObjectType.Satellite, leader)) is Satellite first ? new SatelliteGroup(group.Id, group.Name, group.SatelliteIds!, first) : null,
        SkyObjectType.Star or SkyObjectType.Constellation or SkyObjectType.DeepSpace or SkyObjectType.MeteorShower =>
            _provider?.Get<Data.SkyObject>(key)?.ConvertStatic(),
        _ => null,
    };

    public void Clear()
    {
        _objects.Clear();
        _hasPlanets = _hasConstellations = _hasMainStars = false;
    }

    public static List<TObject>? Convert<TRecord, TObject>(IReadOnlyList<TRecord>? records, Func<TRecord, TObject>? converter) =>
        records == null || converter == null ? null : [.. records.Select(converter)];

    private void Fetch<T>(ref bool isDone, Func<SkyObjectsDataProvider, List<T>?> make) where T : SkyObject
    {
        if (isDone || _provider == null || make(_provider) is not { Count: > 0 } made)
            return;
        foreach (var one in made)
            _objects[(one.type, one.id)] = one;
        isDone = true;
    }
}
