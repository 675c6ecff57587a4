/*
 * Connects the NavigationManager to a sample's interface. AddTo builds the backdrop, background,
 * panel parent, player and tabs, and OnCreate hands the manager what it needs: the player, the
 * parent, event handlers and a factory for each kind of transition. From then on the manager
 * drives this class, whose handlers show and hide the home layer, the background, the backdrop and
 * the tabs as transitions start and finish. Moves from or to the main screen use the sky, while
 * moves between two panels use pictures of the panels laid over the backdrop. OnDestroy takes all
 * of this from the manager again and returns it to the main screen.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>What the navigation needs to open whole screens over a sample: a player and a place, the transitions, and the row of tabs that lead back.</summary>
/// <remarks>The navigation is left as it was found.</remarks>
internal sealed class MainScreen : Component
{
    /// <summary>Seconds from the begin of a transition until the tabs follow.</summary>
    public const float NavigationViewPushPopDelay = 1 / 6f;

    /// <summary>
    /// These four are set by the initializer in AddTo, and OnCreate and the handlers use them
    /// without a check.
    /// </summary>
    private SampleInterface _root = null!;
    private AnimationController _player = null!;
    private Backdrop _backdrop = null!;
    private Colored _background = null!;
    /// <summary>
    /// Optional: without this service Blur returns null.
    /// </summary>
    private Effects? _effects;

    // Set by who makes it.
    public Control RootContent { get; private set; } = null!;
    public NavigationView NavigationView { get; private set; } = null!;

    public NavigationManager Navigation { get; } = ServiceInitializer.Require<NavigationManager>();

    /// <summary>
    /// Read anew for each scenario, so a change of support counts from the next transition on.
    /// </summary>
    private static bool IsBlurEnabled => FeatureAvailability.SupportInterfaceBlur > 0;

    public static MainScreen AddTo(SampleInterface root)
    {
        var home = root.SceneObject;
        var backdrop = InterfaceRoot.AddBackdrop(home);
        var background = home.AddFilling<Sprite>("Background", ground =>
        {
            ground.ShowPlain();
            ground.ColorTag = "BackgroundColor";
        });
        // Placed relative to the backdrop, so the distance of 5 in z stays the same if the
        // backdrop is moved: at z 100 the background would be at 95.
        background.SceneObject.LocalPosition = new(0, 0, backdrop.SceneObject.LocalPosition.Z - 5);
        var content = home.AddFilling<Control>("Panels");
        var player = InterfaceRoot.AddPlayer(home);
        var tabs = Resources.Load<Template>("Templates/Navigation/Tabs")!.Create(root.Overlay).Get<NavigationView>()!;
        // The fields are filled in the initializer and not after Add returns, because OnCreate
        // already subscribes to the tabs and passes the player and the panel parent to the
        // navigation.
        var made = home.Add<MainScreen>(it =>
        {
            (it._root, it._player, it._backdrop, it._background) = (root, player, backdrop, background);
            (it.RootContent, it.NavigationView) = (content, tabs);
        });
        root.RefreshColors();

        // The first transition may begin at once, and wants to know the size of things.
        root.Layout(null);
        return made;
    }

    public void Open(IPanelState state) => Navigation.Open(state);

    /// <summary>A softer copy.</summary>
    public Texture? Blur(Texture tex, int downsample, int blurIterations, float blurSize) =>
        _effects?.Blur(tex, isTempResult: true, downsample, blurIterations, blurSize, respectAlpha: false);

    /// <summary>None where no sky is drawn.</summary>
    public static Texture? CaptureSky() => SceneObject.FindAny<SkyCapture>()?.CaptureSky();

    /// <summary>
    /// Whatever is attached to the navigation here has to be detached in OnDestroy. When you add a
    /// handler or a factory, add its counterpart there.
    /// </summary>
    protected override void OnCreate()
    {
        _effects = ServiceInitializer.Instance<Effects>();
        (Navigation.AnimationController, Navigation.PanelsParent) = (_player, RootContent.SceneObject);
        Navigation.OpenStarted += OnOpenStarted;
        Navigation.OpenFinished += OnOpenFinished;
        Navigation.BackStarted += OnBackStarted;
        Navigation.BackFinished += OnBackFinished;
        Navigation.MinimizationStarted += OnMinimizationStarted;
        Navigation.MinimizationFinished += OnMinimizationFinished;
        Navigation.MaximizationFinished += OnMaximizationFinished;
        // An opening is chosen by the state it starts from and a way back by the state it leads
        // to, since in both cases the question is whether the main screen is at that end.
        Navigation.CreateOpenScenario = (_, oldState, _, _) => OpenScenario(oldState);
        Navigation.CreateBackScenario = (_, _, _, newState) => BackScenario(newState);
        Navigation.CreateMinimizeScenario = _ => WithBlur(new MinimizeScenario(TakeSky) { NavigationControl = NavigationView });
        Navigation.CreateMaximizeScenario = _ => WithBlur(new MaximizeScenario(TakeSky) { NavigationControl = NavigationView });
        // A pair for going home and then opening something else. Both halves get the main screen's
        // state, the first as its goal and the second as its start.
        Navigation.CreateBackToMainScreenThenOpenScenarios = (_, _, _, _) =>
            (BackScenario(Navigation.MainScreenState), OpenScenario(Navigation.MainScreenState));
        NavigationView.ElementClicked += OnElementClicked;
        (_backdrop.CaptureSky, _backdrop.Blur) = (CaptureSky, sky => Blur(sky, 4, 1, 0.01f));
        // The interface asks GoBack when the user wants to go back; its result tells whether the
        // request was used up.
        _root.AddBack(GoBack);
    }

    protected override void OnStart()
    {
        // The plain background is needed only during a transition between two panels, so it starts
        // hidden.
        _background.SetActive(false);
        // The main screen is itself the first entry of the stack, so fewer than two entries mean
        // that no panel is open and the backdrop has nothing to lie behind.
        if (Navigation.OpenedStack.Count < 2)
            _backdrop.Hide();
    }

    /// <summary>
    /// Places the tabs in each frame without a transition, so they follow a new window width.
    /// During a transition they are left alone. While the top panel is minimized, the player's left
    /// picture is passed along as well, otherwise null.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (!Navigation.IsTransitInProgress)
            AnimationScenarioHelper.PlaceTabs(NavigationView, _root.Size(inPoints: true).X,
                Navigation.TopPanel is { IsMinimized: true } ? _player.LeftPicture : null);
    }

    protected override void OnDestroy()
    {
        NavigationView.ElementClicked -= OnElementClicked;
        // The manager may be gone before this component, and then there is nothing left to detach
        // from.
        if (!Navigation.IsAlive())
            return;
        Navigation.OpenStarted -= OnOpenStarted;
        Navigation.OpenFinished -= OnOpenFinished;
        Navigation.BackStarted -= OnBackStarted;
        Navigation.BackFinished -= OnBackFinished;
        Navigation.MinimizationStarted -= OnMinimizationStarted;
        Navigation.MinimizationFinished -= OnMinimizationFinished;
        Navigation.MaximizationFinished -= OnMaximizationFinished;
        (Navigation.CreateOpenScenario, Navigation.CreateBackScenario) = (null, null);
        (Navigation.CreateMinimizeScenario, Navigation.CreateMaximizeScenario, Navigation.CreateBackToMainScreenThenOpenScenarios) = (null, null, null);

        // Without a player it goes back at once.
        (Navigation.AnimationController, Navigation.PanelsParent) = (null, null);
        // Comes last: the handlers are already removed, so this return does not reach the home
        // layer, the backdrop or the tabs, which may be on their way out too.
        Navigation.BackToMainScreen();
    }

    /// <summary>
    /// Fits the signature the scenarios ask for. The control makes no difference, as the picture is
    /// always of the sky.
    /// </summary>
    private static Texture? TakeSky(Control? ignored) => CaptureSky();

    private PictureScenario OpenScenario(IPanelState from) => from.IsMainScreen()
        ? WithBlur(new OpenFromMainScreenScenario(TakeSky) { NavigationControl = NavigationView })
        : OverPanel(new OpenFromPanelScenario());

    private PictureScenario BackScenario(IPanelState to) => to.IsMainScreen()
        ? WithBlur(new CloseToMainScreenScenario(TakeSky) { NavigationControl = NavigationView })
        : OverPanel(new CloseToPanelScenario());

    /// <summary>
    /// Changes the scenario it is given and returns the same one, so that it can wrap a constructor
    /// call. Where blur is not supported, Blur is set to null, but the backdrop still receives the
    /// picture to keep.
    /// </summary>
    private PictureScenario WithBlur(PictureScenario scenario)
    {
        (scenario.Blur, scenario.KeepBlurred) = (IsBlurEnabled ? Blur : null, _backdrop.Show);
        return scenario;
    }

    /// <summary>Of two panels that pass each other none may shine through the other.</summary>
    private PictureScenario OverPanel(PictureScenario scenario)
    {
        // WithBlur sets KeepBlurred to the backdrop's Show, so it has to be cleared afterwards.
        // Otherwise a picture from this transition could replace the sky in the backdrop.
        WithBlur(scenario).KeepBlurred = null;
        scenario.CustomFromCapture = scenario.CustomToCapture = panel => _backdrop.Under(_player.PanelCamera.Capture(panel));
        return scenario;
    }

    /// <summary>
    /// Adds the tab for the new panel. Coming from the main screen it is pushed with delay 0 and
    /// without animation; coming from another panel it follows after 1/6 of a second, animated, and
    /// the background is shown for the length of the transition. A modal state gets no tab and no
    /// background.
    /// </summary>
    private void OnOpenStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        // What has to be answered is no place to come back to.
        if (newState.IsModal)
            return;

        // A new window size may end the transition before the tab comes, and then the stack is higher by one.
        var (key, isFirst) = (sender.OpenedStack.Count - 1, oldState.IsMainScreen());
        _root.PerformAfterDelay(() => NavigationView.Push(key, newState, null, animated: !isFirst), isFirst ? 0 : NavigationViewPushPopDelay);
        if (!isFirst)
            _background.SetActive(true);
    }

    /// <summary>
    /// The home layer is switched off only now, because until the end of the opening it can still
    /// be seen behind the panel. Between two panels it is the background that is no longer needed.
    /// </summary>
    private void OnOpenFinished(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (oldState.IsMainScreen())
            _root.Home.SetActive(false);
        else
            _background.SetActive(false);
    }

    /// <summary>
    /// On the way to the main screen the home layer has to be active before the panel uncovers it,
    /// and the tabs stay until OnBackFinished. On the way to another panel the tabs are popped
    /// after the short delay.
    /// </summary>
    private void OnBackStarted(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (newState.IsMainScreen())
        {
            _root.Home.SetActive(true);
            return;
        }

        // Looked up now and not in the delayed call, for the stack may have changed by then.
        var key = sender.FindIndex(newState);
        _root.PerformAfterDelay(() => NavigationView.Pop(key, null), NavigationViewPushPopDelay);
        _background.SetActive(true);
    }

    private void OnBackFinished(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        if (!newState.IsMainScreen())
        {
            _background.SetActive(false);
            return;
        }

        // With the main screen reached, the tabs go without animation, and the backdrop is hidden
        // because the home layer shows again.
        NavigationView.Pop(sender.FindIndex(newState), null, animated: false);
        _backdrop.Hide();
    }

    /// <summary>
    /// A minimized panel leaves the home layer in view, so it is active from the start of
    /// minimizing until maximizing has finished.
    /// </summary>
    private void OnMinimizationStarted(NavigationManager sender, INavigationPanel panel) => _root.Home.SetActive(true);

    private void OnMinimizationFinished(NavigationManager sender, INavigationPanel panel) => _backdrop.Hide();

    private void OnMaximizationFinished(NavigationManager sender, INavigationPanel panel) => _root.Home.SetActive(false);

    /// <summary>
    /// The key given to Push serves here as an index into the stack, so keys and stack positions
    /// must keep matching.
    /// </summary>
    private void OnElementClicked(int key, IPanelState state) => Navigation.Back(Navigation.OpenedStack[key]);

    /// <summary>
    /// Returns true when the request is used up and false when others may handle it. The order
    /// matters: a running transition swallows it, then the top panel may take an inner step, and
    /// only then is the stack looked at.
    /// </summary>
    private bool GoBack()
    {
        if (Navigation.IsTransitInProgress || (Navigation.TopPanel as IInnerBack)?.TryInnerBack() == true)
            return true;
        // With only the main screen on the stack, or a top state that has no way back, nothing is
        // done here.
        if (Navigation.OpenedStack.Count < 2 || !Navigation.OpenedStack[^1].HasWayBack)
            return false;
        // A minimized panel is brought up again first; it takes another request to close it.
        if (Navigation.TopPanel is { IsMinimized: true })
            Navigation.MaximizeTopPanel();
        else
            Navigation.Back();
        return true;
    }
}
