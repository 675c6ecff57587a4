using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The objects as they stood in the registry when it was made, for another thread.</summary>
internal sealed class SkyAtAMoment(IObjects objects) : IObjects
{
    private readonly Dictionary<SkyObjectType, SkyObject[]> _all =
        Enum.GetValues<SkyObjectType>().ToDictionary(static type => type, type => objects.SkyObjects(type).ToArray());

    private readonly Dictionary<(SkyObjectType, int), SkyObject> _byNumber = [];

    public event Action<SkyObjectType, IEnumerable<SkyObject>?>? ObjectsUpdated { add { } remove { } }

    public SolarObject? Sun { get; } = objects.Sun;
    public SolarObject? Moon { get; } = objects.Moon;
    public SolarObject? Earth { get; } = objects.Earth;
    public ISatellitesLoader? SatellitesLoader => null;

    /// <summary>Makes it ready. Any thread.</summary>
    public void Initialize()
    {
        foreach (var one in _all.Values.SelectMany(static some => some))
            _byNumber[(one.Type, one.Id)] = one;
    }

    public SkyObject? SkyObject(SkyObjectType type, int id) => _byNumber.GetValueOrDefault((type, id));
    public T? SkyObject<T>(SkyObjectType type, int id) where T : SkyObject => SkyObject(type, id) as T;
    public IReadOnlyCollection<SkyObject> SkyObjects(SkyObjectType type) => _all.GetValueOrDefault(type) ?? [];
    public IEnumerable<T> SkyObjects<T>(SkyObjectType type) where T : SkyObject => SkyObjects(type).OfType<T>();
    public IEnumerable<SolarObject> SolarObjects() => _all.Values.SelectMany(static some => some).OfType<SolarObject>();
    public void RequestUpdate(SkyObjectType type) { }
    public void RequestUpdate() { }
    public SkyObject? Merge(SkyObject? skyObj) => null;
}
