/*
 * Makes sky objects on demand and keeps them by type and number. Get looks in the dictionary
 * first, loads planets or constellations as a whole kind through Fetch, and falls back to Create
 * for a single key. Create doesn't store its own result, but satellites and their groups ask Get
 * for the Earth or the leading satellite, which are then kept.
 */
namespace Ostrel.Sky.SkyCalculator;

/// <summary>Objects of its owner's own, made when they are asked for: a worker may move them through time without disturbing the sky that is shown.</summary>
/// <remarks>Belongs to one thread.</remarks>
public sealed class SkyObjectCache
{
    private readonly SkyObjectsDataProvider? _provider = ServiceInitializer.Instance<SkyObjectsDataProvider>();

    // What can't be made is kept as null, so that nobody tries again.
    private readonly Dictionary<(SkyObjectType, int), SkyObject?> _objects = [];
    /// <summary>
    /// Set by Fetch once a kind has been loaded, so that later requests for it skip the bulk load.
    /// </summary>
    private bool _hasPlanets;
    private bool _hasConstellations;
    private bool _hasMainStars;

    public SkyObject? Get(CalendarEventObject? eventObject) => eventObject == null ? null : Get((eventObject.Type, eventObject.Number));

    /// <summary>Null for what no catalogue has.</summary>
    public SkyObject? Get((SkyObjectType Type, int Id) key)
    {
        // A hit may be a kept null, which is returned without another attempt.
        if (_objects.TryGetValue(key, out var known))
            return known;
        if (key.Type == SkyObjectType.Constellation)
            FetchConstellations();
        else if (key.Type == SkyObjectType.Planet)
            FetchPlanetObjects();
        // The second lookup finds what a bulk load has just added. Only a key still absent is
        // created singly, and the result is stored even when null.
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
        SkyObjectType.Satellite => CreateSatellite(key),
        SkyObjectType.SatelliteGroup => _provider?.Get<Data.SatelliteGroup>(key) is { } group && SatelliteGroup.LeadingSatelliteId(group) is { } leader
            && Get((SkyObjectType.Satellite, leader)) is Satellite first ? new SatelliteGroup(group.Id, group.Name, group.SatelliteIds!, first) : null,
        SkyObjectType.Star or SkyObjectType.Constellation or SkyObjectType.DeepSpace or SkyObjectType.MeteorShower =>
            _provider?.Get<Data.SkyObject>(key)?.ConvertStatic(),
        _ => null,
    };

    public void Clear()
    {
        // Objects and flags go together: with a flag left set, Fetch would return at once and the
        // emptied kind would no longer be loaded as a whole.
        _objects.Clear();
        _hasPlanets = _hasConstellations = _hasMainStars = false;
    }

    public static List<TObject>? Convert<TRecord, TObject>(IReadOnlyList<TRecord>? records, Func<TRecord, TObject>? converter) =>
        records == null || converter == null ? null : [.. records.Select(converter)];

    /// <summary>On the elements that the shown one has, which may be newer than the catalogue's.</summary>
    private Satellite? CreateSatellite((SkyObjectType Type, int Id) key)
    {
        // The Earth comes from this cache, so a satellite is tied to the owner's Earth and not to
        // the one on display.
        if (Get(CalendarEventObject.Earth) is not SolarObject earth)
            return null;
        var record = _provider?.Get<Data.Satellite>(key);
        // Without shown elements the catalogue's record alone decides, and without that too there
        // is no satellite.
        if (ServiceInitializer.Instance<IObjects>()?.SatellitesLoader?.RawData(key.Id) is not { } shown)
            return record == null ? null : SatelliteFactory.Create(record, earth);
        // Both lines must match for the record to be used as it stands; one differing line leads
        // to the merged record below.
        if (record?.Tle?.Line1 == shown.Tle1 && record.Tle?.Line2 == shown.Tle2)
            return SatelliteFactory.Create(record, earth);
        // Orbit, its validity range and NORAD number come from the shown satellite, the rest from
        // the catalogue, where a missing record leaves those fields null.
        return SatelliteFactory.Create(new Data.Satellite
        {
            Id = key.Id,
            Name = record?.Name,
            NoradId = shown.NoradId.ToString(System.Globalization.CultureInfo.InvariantCulture),
            CosparId = record?.CosparId,
            IntrinsicMagnitude = record?.IntrinsicMagnitude,
            Model = record?.Model,
            SatelliteGroupIds = record?.SatelliteGroupIds,
            Tle = new(shown.Tle1, shown.Tle2, shown.MinValidJd, shown.MaxValidJd),
        }, earth);
    }

    private void Fetch<T>(ref bool isDone, Func<SkyObjectsDataProvider, List<T>?> make) where T : SkyObject
    {
        // A null or empty result leaves the flag unset, so the next call tries again.
        if (isDone || _provider == null || make(_provider) is not { Count: > 0 } made)
            return;
        // Overwrites what is already held under the same key, a kept null included.
        foreach (var one in made)
            _objects[(one.Type, one.Id)] = one;
        isDone = true;
    }
}
