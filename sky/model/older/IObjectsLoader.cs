namespace Ostrel.Sky;

/// <summary>Asks a server for objects, and tells when they are there.</summary>
public interface IObjectsLoader
{
    void RequestUpdate();
    void RequestUpdate(SkyObjectType type);
    void RequestUpdate(SkyObject skyObject);

    /// <summary>The end of a question for one object: with it, or with none.</summary>
    event Action<SkyObject?>? ObjectUpdated;

    /// <summary>A kind and its objects, which are none after a failure.</summary>
    event Action<SkyObjectType, IEnumerable<SkyObject>?>? ObjectsUpdated;
}
