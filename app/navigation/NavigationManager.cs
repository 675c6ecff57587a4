namespace Ostrel.NoctovaPro;

/// <summary>Opens and closes every screen above the sky, one transition at a time.</summary>
/// <remarks>
/// It keeps the states of all that is open and one live panel, the top one. How a transition looks is up to who fills the hooks.
/// A request during a transition is dropped, and its completion never runs.
/// </remarks>
public sealed partial class NavigationManager : Component
{
    private readonly List<IPanelState> _openedStack = [];
    private readonly ScrollPlaces _scrollPlaces = new();
    private readonly Dictionary<INavigationPanel, IPanelState> _states = [];

    public delegate AnimationScenario CreateOpenBackScenarioDelegate(INavigationPanel? oldPanel,
        IPanelState oldPanelState, INavigationPanel? newPanel, IPanelState newPanelState);
    public delegate AnimationScenario CreateMinimizeMaximizeScenarioDelegate(INavigationPanel panel);
    public delegate (AnimationScenario Back, AnimationScenario Open) CreateBackToMainScreenThenOpenScenariosDelegate(
        INavigationPanel? oldPanel, IPanelState oldPanelState, INavigationPanel? newPanel, IPanelState newPanelState);
    public delegate AnimationScenario CreateShowHideInterfaceScenarioDelegate(bool isShow);
    public delegate AnimationScenario CreateShowHideNavigationControlScenarioDelegate(bool isShow, float duration);

    /// <summary>A missing panel is the main screen.</summary>
    public delegate void OpenBackDelegate(NavigationManager sender, INavigationPanel? oldPanel,
        IPanelState oldPanelState, INavigationPanel? newPanel, IPanelState newPanelState);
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
    public ScreenChoices Choices { get; } = new();
    public bool IsTransitInProgress { get; private set; }

    /// <summary>The buttons and bars of the main screen.</summary>
    public bool IsInterfaceShown { get; private set; } = true;

    /// <summary>What a panel shows, or showed last.</summary>
    public IPanelState? StateOf(INavigationPanel panel) => _states.GetValueOrDefault(panel);

    /// <summary>The place of this very state in <see cref="OpenedStack"/>; -1 when it isn't open.</summary>
    public int FindIndex(IPanelState state) => _openedStack.FindIndex(one => ReferenceEquals(one, state));

    /// <summary>Hidden panels are destroyed; while a transition runs they are needed.</summary>
    public void ClearPanelPool() => ClearPanelPool(force: false);

    protected override void OnCreate() => _openedStack.Add(MainScreenState);

    protected override void OnUpdate()
    {
        _scrollPlaces.Update();
        LetHiddenPanelsGo();
    }

    protected override void OnDestroy()
    {
        if (TopPanel?.RootControl is { } root && root.IsAlive())
            root.SceneObject.Destroy();
        TopPanel = null;
        ClearPanelPool(force: true);
        _openedStack.Clear();
    }

    /// <summary>The one state without a panel.</summary>
    public sealed class MainScreenPanelState : IPanelState
    {
        public Template? IconTemplate { get; set; }
        public Type? PanelType => null;
        public NavigationSource Source => NavigationSource.None;
    }
}
