using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Between the main screen and the others.
public sealed partial class InterfaceScript
{
    private AlertManager? _alerts;
    private bool _isRestyleDue;
    private bool _hasMoved;

    // A link leads from one screen to the next: what the first one has put aside waits for the end of both.
    private bool _isLedOn;

    private AlertManager? Alerts => _alerts.IsAlive() ? _alerts : _alerts = ServiceInitializer.Instance<AlertManager>() ?? SceneObject.FindAny<AlertManager>();

    /// <summary>The picture of a minimized panel.</summary>
    private Sprite? Strip => _navigation?.TopPanel is { IsMinimized: true } ? AnimationController.LeftPicture : null;

    private void ConnectNavigation()
    {
        MainScreenControls.IsMainScreenInteractive = () => IsMainScreenInteractive;
        MouseManager.MustWait = () => AnimationController.IsAboutToFinish;
        if ((_navigation = ServiceInitializer.Instance<NavigationManager>()) is not { } navigation)
            return;
        (navigation.AnimationController, navigation.PanelsParent) = (AnimationController, RootContent.SceneObject);
        navigation.MainScreenState.IconTemplate = ServiceInitializer.Instance<ElementIcons>()?.SkyTemplate;
        navigation.OpenStarted += OnOpenStarted;
        navigation.OpenFinished += OnOpenFinished;
        navigation.BackStarted += OnBackStarted;
        navigation.BackFinished += OnBackFinished;
        navigation.MinimizationFinished += OnMinimizationFinished;
        navigation.MaximizationStarted += OnMaximizationStarted;
        navigation.MaximizationFinished += OnMaximizationFinished;
        NavigationView?.ElementClicked += OnTabClicked;
        ServiceInitializer.Instance<IAggregator>()?.NavigationManager = navigation;
    }

    private void DisconnectNavigation()
    {
        MouseManager.MustWait = null;
        NavigationView?.ElementClicked -= OnTabClicked;
        if (!_navigation.IsAlive() || _navigation is not { } navigation)
            return;
        (navigation.AnimationController, navigation.PanelsParent) = (null, null);
        navigation.OpenStarted -= OnOpenStarted;
        navigation.OpenFinished -= OnOpenFinished;
        navigation.BackStarted -= OnBackStarted;
        navigation.BackFinished -= OnBackFinished;
        navigation.MinimizationFinished -= OnMinimizationFinished;
        navigation.MaximizationStarted -= OnMaximizationStarted;
        navigation.MaximizationFinished -= OnMaximizationFinished;
    }

    private void OnTabClicked(int key, IPanelState state) => _navigation?.Back(_navigation.OpenedStack[key]);

    private void OnOpenStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        EndHold();
        PhotoAnimations.StopPreviewAnimation();
        if (_isDirectionBeingSelected)
            return;
        if (oldPanel == null && !_isLedOn)
        {
            _needRestoreOrvid = _orvidSwitcher is { On: true };
            PutRealityAside();
        }

        EndSensorView();
    }

    private void OnOpenFinished(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (oldState.IsMainScreen())
            DisableDirectionSelection();
        if (newPanel is ObjectInfoCard or EventInfoCard or SpaceInfoCard or NewsInfoCard)
            AlertManager.RateCenter.ShowContent();
    }

    private void OnBackStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (oldState is VisibleTonightViewState { DirectionSelectionStatus: not DirectionSelectionStatus.None })
            EnableDirectionSelection();
        if (newState.IsMainScreen() && oldState is IntroPanelState or LocationCheckerState)
            BeginUnderOwnSky();
    }

    private void OnBackFinished(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        LeadKeyboardBack(newPanel?.RootControl);
        if (oldState is LocationCheckerState)
            CheckAutoNotifications();
        _isLedOn = newPanel == null && oldPanel is { IsMinimized: false } && _links is { IsOpeningPanel: true };

        // A strip has had its moment when it became one, and often it closes for the next screen.
        if (oldPanel is null or { IsMinimized: true } || oldState.IsSilent || _isDirectionBeingSelected || _links is { IsOpeningPanel: true }
            || ServiceInitializer.Instance<Settings.ISkySettings>()?.NightMode.Value == true)
            return;
        if (ShowServerAlert(oldPanel))
            return;
        OfferAdAfterBack(oldPanel, newPanel);
        if (newPanel == null)
            ContinueSensorView();
    }

    private bool ShowServerAlert(INavigationPanel panel) => panel is IPanelTag tagged && Alerts?.ShowServerAlert(tagged.PanelTag) == true;

    private void ContinueSensorView()
    {
        BringRealityBack();
        if (!_needRestoreOrvid)
            return;
        _needRestoreOrvid = false;
        RestoreOrvid();
    }

    private void PlaceNavigationView()
    {
        if (NavigationView?.RootControl is { } tabs && _navigation is not { IsTransitInProgress: true })
            AnimationScenarioHelper.PlaceTabs(tabs, Size(inPoints: true).X, Strip);
    }

    /// <summary>The name of the chosen object leads to its card; one that waits at the lower edge comes up with the sky's moment.</summary>
    private void OnCaptionClick(SkyObject obj)
    {
        _experienceProvider?.CompleteTutorial("Tutorial02", completeRestricted: false);
        if (_navigation is not { } navigation || ServiceInitializer.Instance<ISkyCore>() is not { } core)
            return;
        MainScreenControls.TimeMachine.Halt();
        if (navigation.TopPanel is { IsMinimized: true } && navigation.OpenedStack[^1] is ObjectInfoCardState card && card.Object.IsEqualTo(obj))
        {
            _momentOfStrip = null;
            navigation.MaximizeTopPanel();
        }
        else if (Resources.Load<Template>("Templates/Panels/" + nameof(ObjectInfoCard)) != null)
        {
            navigation.Open(new ObjectInfoCardState(obj, (core.SkyParamsProvider().Current, core.TimeProvider.Now), NavigationSource.Sky));
        }
    }

    /// <summary>Screens are measured for one text size: they close before it changes, once the transition that runs has ended.</summary>
    private void OnPreferredContentSizeChanged() => _isRestyleDue = true;

    /// <summary>Cards and lists that are open tell what is seen from here. A month's page and the passes follow by themselves.</summary>
    private void RenewWhenMoved()
    {
        if (!_hasMoved || _navigation is not { IsTransitInProgress: false } navigation)
            return;
        _hasMoved = false;

        // The place may have come while the panel was on its way down.
        if (navigation.TopPanel is { IsMinimized: true })
            _placeOfStrip = default;
        else if (navigation.TopPanel is ObjectInfoCard or EventInfoCard or SpaceInfoCard or VisibleTonightView)
            navigation.RenewTopPanel();
    }

    private void RestyleWhenDue()
    {
        if (!_isRestyleDue || _navigation is { IsTransitInProgress: true })
            return;
        _isRestyleDue = false;
        if (_navigation is { OpenedStack.Count: > 1 } navigation)
            navigation.BackToMainScreen(completion: Restyle);
        else
            Restyle();
    }

    private void Restyle()
    {
        _navigation?.ClearPanelPool();
        Styles.Instance.FontSizeModifier = FontSizeAccessibility.Modifier;
        RefreshColors();
    }

    private void OnLocationManagerError(LocationError error)
    {
        if (error == LocationError.PermissionDenied)
            ServiceInitializer.Instance<ILocationAlertController>()?.LocationPermission();
        else if (IsMainScreenInteractive)
            LocationNotice.Show(error, InfoNoticeType.MainScreen, MainScreenControls.TimeMachine);
    }
}
