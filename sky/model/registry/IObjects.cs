namespace Ostrel.Sky;

/// <summary>All objects of the running sky, by kind and number.</summary>
public interface IObjects
{
    SolarObject? Sun { get; }
    SolarObject? Moon { get; }
    SolarObject? Earth { get; }
    ISatellitesLoader? SatellitesLoader { get; }

    /// <summary>The kind, and the objects that are new or changed.</summary>
    event Action<SkyObjectType, IEnumerable<SkyObject>?>? ObjectsUpdated;

    /// <summary>Fills the registry, once.</summary>
    void Initialize();
    SkyObject? SkyObject(SkyObjectType type, int id);
    T? SkyObject<T>(SkyObjectType type, int id) where T : SkyObject;
    IReadOnlyCollection<SkyObject> SkyObjects(SkyObjectType type);
    IEnumerable<T> SkyObjects<T>(SkyObjectType type) where T : SkyObject;

    /// <summary>Planets, moons and small bodies.</summary>
    IEnumerable<SolarObject> SolarObjects();
    void RequestUpdate(SkyObjectType type);

    /// <summary>Asks the server for everything that has changed.</summary>
    void RequestUpdate();

    /// <summary>Puts an object in and answers the one that now stands for it.</summary>
    SkyObject? Merge(SkyObject? skyObj);
}
