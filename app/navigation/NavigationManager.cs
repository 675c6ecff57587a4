using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Opens and closes every screen above the sky, one transition at a time.</summary>
/// <remarks>
/// It keeps the states of all that is open and one live panel, the top one. How a transition looks is up to who fills the hooks.
/// A request during a transition is dropped, and its completion never runs.
/// </remarks>
public sealed partial class NavigationManager : Component
{
    private readonly List<IPanelState> _openedStack = [];

    public delegate AnimationScenario CreateOpenBackScenarioDelegate(INavigationPanel? oldPanel, IPanelState oldPanelState, INavigationPanel? newPanel, IPanelState newPanelState);
    public delegate AnimationScenario CreateMinimizeMaximizeScenarioDelegate(INavigationPanel panel);
    public delegate (AnimationScenario Back, AnimationScenario Open) CreateBackToMainScreenThenOpenScenariosDelegate(
        INavigationPanel? oldPanel, IPanelState oldPanelState, INavigationPanel? newPanel, IPanelState newPanelState);
    public delegate AnimationScenario CreateShowHideInterfaceScenarioDelegate(bool isShow);
    public delegate AnimationScenario CreateShowHideNavigationControlScenarioDelegate(bool isShow, float duration);

    /// <summary>A missing panel is the main screen.</summary>
    public delegate void OpenBackDelegate(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldPanelState, INavigationPanel? newPanel, IPanelState newPanelState);
    public delegate void MinimizeMaximizeDelegate(NavigationManager sender, INavigationPanel panel);
    public delegate void ShowHideInterfaceDelegate(NavigationManager sender, bool isShow);

    public event OpenBackDelegate? OpenStarted;
    public event OpenBackDelegate? OpenFinished;
    public event OpenBackDelegate? BackStarted;
    public event OpenBackDelegate? BackFinished;
    public event MinimizeMaximizeDelegate? MinimizationStarted;
    public event MinimizeMaximizeDelegate? MinimizationFinished;
    public event MinimizeMaximizeDelegate? MaximizationStarted;
    public event MinimizeMaximizeDelegate? MaximizationFinished;
    public event ShowHideInterfaceDelegate? ShowHideInterfaceStarted;
    public event ShowHideInterfaceDelegate? ShowHideInterfaceFinished;

    public CreateOpenBackScenarioDelegate? CreateOpenScenario { get; set; }
    public CreateOpenBackScenarioDelegate? CreateBackScenario { get; set; }
    public CreateMinimizeMaximizeScenarioDelegate? CreateMinimizeScenario { get; set; }
    public CreateMinimizeMaximizeScenarioDelegate? CreateMaximizeScenario { get; set; }
    public CreateBackToMainScreenThenOpenScenariosDelegate? CreateBackToMainScreenThenOpenScenarios { get; set; }
    public CreateShowHideInterfaceScenarioDelegate? CreateShowHideInterfaceScenario { get; set; }
    public CreateShowHideNavigationControlScenarioDelegate? CreateShowHideNavigationControlScenario { get; set; }

    /// <summary>New panels are made below it.</summary>
    public SceneObject? PanelsParent { get; set; }
    public AnimationController? AnimationController { get; set; }

    /// <summary>The main screen has no panel, so this is none.</summary>
    public INavigationPanel? MainScreen { get; private set; }

    /// <summary>None while the main screen is on top.</summary>
    public INavigationPanel? TopPanel { get; private set; }

    /// <summary>The main screen first, what is on top last.</summary>
    public IReadOnlyList<IPanelState> OpenedStack => _openedStack;
    public MainScreenPanelState MainScreenState { get; } = new();
    public bool IsTransitInProgress { get; private set; }

    /// <summary>The buttons and bars of the main screen.</summary>
    public bool IsInterfaceShown { get; private set; } = true;

    /// <param name="backToMainScreenThenOpen">All that is open is closed first. Over a minimized panel that is always so.</param>
    public void Open(IPanelState? state, bool backToMainScreenThenOpen = false, Action? completion = null) => throw new NotImplementedException();

    /// <param name="to">One of <see cref="OpenedStack"/>; one level down when none is given.</param>
    /// <param name="slide">The way in the last frame of the gesture that asked for it, in pixels.</param>
    public void Back(IPanelState? to = null, Vector2 slide = default, Action? completion = null) => throw new NotImplementedException();
    public void BackToMainScreen(Vector2 slide = default, Action? completion = null) => throw new NotImplementedException();
    public void MinimizeTopPanel(Action? completion = null) => throw new NotImplementedException();
    public void MaximizeTopPanel(Vector2 slide = default, Action? completion = null) => throw new NotImplementedException();
    public void ShowHideInterface(bool isShow, Action? completion = null) => throw new NotImplementedException();

    /// <param name="duration">Seconds.</param>
    public void ShowHideNavigationControl(bool isShow, float duration, Action? completion = null) => throw new NotImplementedException();

    /// <summary>For panels whose template isn't registered under "Templates/Panels/" and the name of their class.</summary>
    public void SetPanelTemplate<T>(Template template) where T : INavigationPanel => throw new NotImplementedException();
    public void ClearPanelPool() => throw new NotImplementedException();

    /// <summary>Destroys the hidden panels of exactly this class.</summary>
    public void DestroyPanel(Type panelType) => throw new NotImplementedException();

    private void OnOpenStarted(INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState) =>
        OpenStarted?.Invoke(this, oldPanel, oldState, newPanel, newState);
    private void OnOpenFinished(INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState) =>
        OpenFinished?.Invoke(this, oldPanel, oldState, newPanel, newState);
    private void OnBackStarted(INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState) =>
        BackStarted?.Invoke(this, oldPanel, oldState, newPanel, newState);
    private void OnBackFinished(INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState) =>
        BackFinished?.Invoke(this, oldPanel, oldState, newPanel, newState);
    private void OnMinimizationStarted(INavigationPanel panel) => MinimizationStarted?.Invoke(this, panel);
    private void OnMinimizationFinished(INavigationPanel panel) => MinimizationFinished?.Invoke(this, panel);
    private void OnMaximizationStarted(INavigationPanel panel) => MaximizationStarted?.Invoke(this, panel);
    private void OnMaximizationFinished(INavigationPanel panel) => MaximizationFinished?.Invoke(this, panel);
    private void OnShowHideInterfaceStarted(bool isShow) => ShowHideInterfaceStarted?.Invoke(this, isShow);
    private void OnShowHideInterfaceFinished(bool isShow) => ShowHideInterfaceFinished?.Invoke(this, isShow);

    /// <summary>The one state without a panel.</summary>
    public sealed class MainScreenPanelState : IPanelState
    {
        public Template? IconTemplate { get; set; }
        public Type? PanelType => null;
        public NavigationSource Source => NavigationSource.None;
    }
}
