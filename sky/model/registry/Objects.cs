using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Core;

/// <summary>The registry: a table for each kind, filled from the catalogue and kept current.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed partial class Objects : IObjects
{
    private readonly Dictionary<SkyObjectType, Dictionary<int, SkyObject>> _objects = [];
    private readonly SkyObjectsDataProvider _provider;
    private bool _isInitialized;

    public Objects()
    {
        for (var type = SkyObjectType.Star; type < SkyObjectType.LastSkyObjectType; type++) _objects.Add(type, []);
        _provider = ServiceInitializer.Instance<SkyObjectsDataProvider>() ?? new SkyObjectsDataProvider();
        if (ServiceInitializer.Instance<Ostrel.Service.IUpdateManager>() is { } updates) updates.HourPassed += OnHourPassed;
        else Log.Error("BaseObjects: IUpdateManager doesn't exist");
    }

    public event Action<SkyObjectType, IEnumerable<SkyObject>?>? ObjectsUpdated;

    public SolarObject? Sun { get; private set; }
    public SolarObject? Moon { get; private set; }
    public SolarObject? Earth { get; private set; }
    public ISatellitesLoader? SatellitesLoader { get; set; } = new NxProSatelliteLoader(ServiceInitializer.Instance<Ostrel.Service.Core.IBaseServiceStates>());

    public void Initialize()
    {
        if (!_isInitialized)
        {
            _isInitialized = true;
            Fill();
        }
        RequestUpdate();
    }

    /// <summary>A star that isn't among the main ones comes from the catalogue and stays outside.</summary>
    public SkyObject? SkyObject(SkyObjectType type, int id)
    {
        if (_objects.TryGetValue(type, out var table) && table.TryGetValue(id, out var found)) return found;
        return type == SkyObjectType.Star ? _provider.Get<Ostrel.Sky.Data.Star>((type, id))?.Convert() : null;
    }

    public T? SkyObject<T>(SkyObjectType type, int id) where T : SkyObject => SkyObject(type, id) as T;
    public IReadOnlyCollection<SkyObject> SkyObjects(SkyObjectType type) => _objects.TryGetValue(type, out var table) ? table.Values : [];
    public IEnumerable<T> SkyObjects<T>(SkyObjectType type) where T : SkyObject => SkyObjects(type).OfType<T>();

    public IEnumerable<SolarObject> SolarObjects() =>
        ((SkyObjectType[])[SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet]).SelectMany(SkyObjects<SolarObject>);

    /// <summary>Gives a satellite the elements of another time, as a photo has kept them.</summary>
    public bool UpdateSatelliteData(SkyObjectType type, int id, Ostrel.Sky.Data.Tle tle)
    {
        if (SkyObject(type, id) is not Satellite satellite || tle is not { Line1: { } line1, Line2: { } line2 } || Earth == null) return false;
        satellite.UpdateData(satellite.name, line1, line2, Earth, tle.MinJd, tle.MaxJd);
        return true;
    }

    /// <summary>The same for an asteroid, a dwarf planet or a comet.</summary>
    public bool UpdateSmallSolarObject(SkyObjectType type, int id, Ephemeris ephemeris)
    {
        if (SkyObject(type, id) is not SmallSolarObject body || Sun == null || SolarConstructor.BodyMathOf(type, ephemeris, Sun.Orbits[0].bodyMath) is not { } model) return false;
        body.UpdateData(model);
        return true;
    }

    private void Raise(SkyObjectType type, IEnumerable<SkyObject>? objects) => ObjectsUpdated?.Invoke(type, objects);
}
