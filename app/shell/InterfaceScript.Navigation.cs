using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Between the main screen and the others.
public sealed partial class InterfaceScript
{
    private AlertManager? _alerts;

    /// <summary>Escape: what lies on top goes first.</summary>
    public void OnBackButtonPressed()
    {
        if ((_alerts ??= ServiceInitializer.Instance<AlertManager>() ?? SceneObject.FindAny<AlertManager>())?.OnBackButtonPressed() == true)
            return;
        if (_navigation is not { IsTransitInProgress: false } navigation)
            return;
        if (IsMainScreenInteractive && MainScreenControls.TryFold())
            return;
        if (navigation.OpenedStack.Count < 2 || navigation.OpenedStack[^1].PanelType?.Name == "IntroPanel")
            ApplicationExtensions.Quit();
        else if (navigation.TopPanel is { IsMinimized: true })
            navigation.MaximizeTopPanel();
        else
            navigation.Back();
    }

    private void ConnectNavigation()
    {
        if ((_navigation = ServiceInitializer.Instance<NavigationManager>()) is not { } navigation)
            return;
        (navigation.AnimationController, navigation.PanelsParent) = (AnimationController, RootContent.SceneObject);
        navigation.MainScreenState.IconTemplate = ServiceInitializer.Instance<ElementIcons>()?.SkyTemplate;
        NavigationView?.ElementClicked += OnTabClicked;
        MainScreenControls.IsMainScreenInteractive = () => IsMainScreenInteractive;
    }

    private void DisconnectNavigation()
    {
        NavigationView?.ElementClicked -= OnTabClicked;
        if (_navigation.IsAlive())
            (_navigation!.AnimationController, _navigation.PanelsParent) = (null, null);
    }

    private void OnTabClicked(int key, IPanelState state) => _navigation?.Back(_navigation.OpenedStack[key]);

    /// <summary>The tabs keep to the half of the controls.</summary>
    private void PlaceNavigationView()
    {
        if (NavigationView?.RootControl is not { } tabs)
            return;
        var half = Device.IsPortrait ? 0 : LandscapeInterfacePartRatio * Screen.Width / tabs.PixelScale;
        var isLeft = AnimationScenarioHelper.IsInterfaceLeft;
        (tabs.BorderMin, tabs.BorderMax) = (tabs.BorderMin with { X = isLeft ? 0 : half }, tabs.BorderMax with { X = isLeft ? half : 0 });
    }

    private void OnCaptionClick(SkyObject obj)
    {
    }

    private void OnPreferredContentSizeChanged()
    {
        Styles.Instance.FontSizeModifier = FontSizeAccessibility.Modifier;
        RefreshColors();
    }
}
