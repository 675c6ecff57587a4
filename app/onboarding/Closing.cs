namespace Ostrel.NoctovaPro;

/// <summary>Lets a panel leave by itself, once, when no transition is under way. It is destroyed then: nobody needs it again.</summary>
internal sealed class Closing : Component
{
    private INavigationPanel _panel = null!;

    public static void Of(INavigationPanel panel)
    {
        var home = panel.RootControl.SceneObject;
        if (home.Get<Closing>() == null)
            home.Add<Closing>(closing => closing._panel = panel);
    }

    protected override void OnUpdate()
    {
        if (ServiceInitializer.Instance<NavigationManager>() is not { IsTransitInProgress: false } navigation || navigation.TopPanel != _panel)
            return;
        var type = _panel.GetType();
        navigation.Back(completion: () => navigation.DestroyPanel(type));
    }
}
