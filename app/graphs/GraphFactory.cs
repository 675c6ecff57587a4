using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public sealed class GraphFactory : Component, IGraphFactory
{
    public Dictionary<GraphProviderType, GraphProviderBase> Providers { get; } = [];

    public IGraphProvider? GetGraphProvider(GraphProviderType type)
    {
        if (Providers.TryGetValue(type, out var provider))
            return provider;
        Log.Error($"No providers for type {type}!");
        return null;
    }

    public void InitGraphProviders(SkyObject[] skyObjects, ITimeProvider timeProvider,
        IEventTimeItemInfoProvider eventItemInfoProvider, JdLongPressedHandler? jdLongPressed)
    {
        foreach (var (_, provider) in Providers)
        {
            provider.SetState(skyObjects, timeProvider, eventItemInfoProvider);
            provider.JdLongPressed = jdLongPressed;
        }
    }
}
