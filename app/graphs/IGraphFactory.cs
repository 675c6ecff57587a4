using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Has a provider for each kind of graph.</summary>
public interface IGraphFactory
{
    IGraphProvider? GetGraphProvider(GraphProviderType type);
    void InitGraphProviders(SkyObject[] skyObjects, ITimeProvider timeProvider,
        IEventTimeItemInfoProvider eventItemInfoProvider, JdLongPressedHandler? jdLongPressed);
}
