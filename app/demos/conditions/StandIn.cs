namespace Ostrel;

/// <summary>Puts the program's own service back in its place when the scene ends.</summary>
internal sealed class StandIn : Component
{
    private Action? _putBack;

    /// <summary>Lets an object serve in place of another for as long as the scene lasts.</summary>
    public static void Register<T>(T instead) where T : class
    {
        // The first one that is registered stays.
        var own = ServiceInitializer.Instance<T>();
        if (own != null)
            ServiceInitializer.UnregisterInstance(own);
        ServiceInitializer.RegisterInstance(instead);
        new SceneObject("StandIn").Add<StandIn>(it => it._putBack = () =>
        {
            ServiceInitializer.UnregisterInstance(instead);
            if (own != null)
                ServiceInitializer.RegisterInstance(own);
        });
    }

    protected override void OnDestroy() => _putBack?.Invoke();
}
