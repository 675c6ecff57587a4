/*
 * Keeps sky objects in one table for each kind, keyed by number, and answers lookups from them.
 * The constructor makes empty tables, Initialize fills that of the planets once through
 * FillObjects, and Merge later adds or replaces single objects and tells the listeners of
 * ObjectsUpdated. Derived classes can override the filling and put in whole tables through Fill,
 * which raises no event by itself.
 */
namespace Ostrel.Sky;

/// <summary>A registry that stands alone: the Sun, the Earth and the Moon, and whatever is put in.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public class SimpleObjects : IObjects
{
    public SimpleObjects()
    {
        // LastSkyObjectType is only the end mark and gets no table. For a kind without a table the
        // lookups give null or nothing, but Merge throws.
        for (var type = SkyObjectType.Star; type < SkyObjectType.LastSkyObjectType; type++)
            Tables.Add(type, []);
    }

    public event Action<SkyObjectType, IEnumerable<SkyObject>?>? ObjectsUpdated;

    public SolarObject? Sun { get; private set; }
    public SolarObject? Moon { get; private set; }
    public SolarObject? Earth { get; private set; }
    public ISatellitesLoader? SatellitesLoader { get; set; }
    public bool IsInitialized { get; private set; }

    /// <summary>One for each kind, by number.</summary>
    protected Dictionary<SkyObjectType, Dictionary<int, SkyObject>> Tables { get; } = [];

    public virtual void Initialize()
    {
        if (IsInitialized)
            return;
        // Set first, so that a call coming back from within FillObjects doesn't fill again.
        IsInitialized = true;
        FillObjects();
    }

    public virtual SkyObject? SkyObject(SkyObjectType type, int id) => Tables.TryGetValue(type, out var table) ? table.GetValueOrDefault(id) : null;
    public T? SkyObject<T>(SkyObjectType type, int id) where T : SkyObject => SkyObject(type, id) as T;
    /// <summary>
    /// A live view: a later Merge shows in it, while Fill puts in another table and leaves this one
    /// as it was.
    /// </summary>
    public IReadOnlyCollection<SkyObject> SkyObjects(SkyObjectType type) => Tables.TryGetValue(type, out var table) ? table.Values : [];
    public IEnumerable<T> SkyObjects<T>(SkyObjectType type) where T : SkyObject => SkyObjects(type).OfType<T>();
    public virtual IEnumerable<SolarObject> SolarObjects() => SkyObjects<SolarObject>(SkyObjectType.Planet);

    public virtual void RequestUpdate(SkyObjectType type) { }
    public virtual void RequestUpdate() { }

    public virtual SkyObject? Merge(SkyObject? skyObj)
    {
        if (skyObj == null)
            return null;
        // With a loader, a satellite goes there and not into the table here. Otherwise the object
        // replaces the one with its number.
        var merged = skyObj.Type == SkyObjectType.Satellite && SatellitesLoader is { } loader
            ? loader.MergeSatellite(skyObj)
            : Tables[skyObj.Type][skyObj.Id] = skyObj;
        if (merged != null)
            Raise(merged.Type, [merged]);
        return merged;
    }

    protected virtual void FillObjects()
    {
        var planets = SolarConstructor.CreateSolar(ServiceInitializer.Instance<SkyObjectsDataProvider>()?.Get<Data.Planet>(SkyObjectType.Planet) ?? []);
        FillPlanets(planets.Where(body => body.Id is BodyId.Sun or BodyId.Earth or BodyId.Moon));
    }

    protected void FillPlanets(IEnumerable<SkyObject> planets)
    {
        // Comes first, since the three properties are looked up in the new table. Two bodies with
        // one number make Table throw.
        Fill(SkyObjectType.Planet, planets);
        (Sun, Earth, Moon) = (SkyObject<SolarObject>(SkyObjectType.Planet, BodyId.Sun),
            SkyObject<SolarObject>(SkyObjectType.Planet, BodyId.Earth), SkyObject<SolarObject>(SkyObjectType.Planet, BodyId.Moon));
    }

    /// <summary>A new table: whoever walks the old one goes on.</summary>
    protected void Fill(SkyObjectType type, IEnumerable<SkyObject> objects) => Tables[type] = Table(objects);

    /// <summary>Any thread.</summary>
    protected static Dictionary<int, SkyObject> Table(IEnumerable<SkyObject> objects) => objects.ToDictionary(static one => one.Id);

    protected void Raise(SkyObjectType type, IEnumerable<SkyObject>? objects) => ObjectsUpdated?.Invoke(type, objects);
}
