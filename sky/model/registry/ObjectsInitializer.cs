using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Initializers;

/// <summary>Fills the registry while the services are built, so that all that come after it find the sky's objects.</summary>
public sealed class ObjectsInitializer
{
    public ObjectsInitializer() => ServiceInitializer.Instance<IObjects>()?.Initialize();
}
