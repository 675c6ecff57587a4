using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Decides how each change of screens looks, and gets the main screen ready for it.</summary>
public sealed partial class InterfaceScenarios : Component
{
    // In pixels. A blur that reaches less isn't seen, and would cost most.
    private const float ClosestSamples = 0.75f;

    // In which a blurred picture grows twice as large and is softened again.
    private const int SoftSteps = 2;

    private Effects? _effects;
    private NavigationManager? _navigation;
    private ICaptureScreenshotManager? _captureScreenshotManager;
    private float? _animatedPanelBorderMaxY;
    private IReadOnlyList<Control>? _controlsForMouseControlRestore;

    /// <summary>All set in the scene.</summary>
    public MainScreenControlsRoot MainScreenControls { get; set; } = null!;
    public INavigationView? NavigationView { get; set; }
    public Backdrop Background { get; set; } = null!;
    public PanelCamera PanelCamera { get; set; } = null!;

    /// <summary>Of the transitions' pictures the one that shows the sky over all of the window.</summary>
    public Sprite SkyPicture { get; set; } = null!;

    private Control? Tabs => NavigationView?.RootControl;

    public AnimationScenario CreateOpenScenario(INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        var fromMain = oldState.IsMainScreen();
        if (fromMain && newState is IntroPanelState)
            return new OpenIntroScenario { MainScreenControls = MainScreenControls, ShowBackdrop = () => Background.Show(null) };
        if (newState.IsModal)
        {
            var modal = new OpenModalPanelScenario(fromMain ? CaptureSky : null)
            {
                NavigationControl = fromMain || oldState.IsModal ? null : Tabs,
                FloatingButtonControl = MainScreenControls.FloatingButton,
            };
            return fromMain ? WithMainControls(WithBlur(modal)) : OverPanel(modal);
        }

        if (!fromMain && !oldState.IsModal)
            return OverPanel(WithFace(WithBlur(new OpenFromPanelScenario { NavigationViewPush = () => Push(oldState) }), newState));
        var open = new OpenFromMainScreenScenario(fromMain ? CaptureSky : null)
        {
            NavigationControl = Tabs,
            Arrow = MainScreenControls.PointerArrow,
            NavigationViewPush = () => Push(oldState),
        };
        WithFace(WithBlur(open), newState);
        return fromMain ? WithMainControls(open) : OverPanel(open);
    }

    public AnimationScenario CreateBackScenario(INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        var toMain = newState.IsMainScreen();
        if (oldState.IsModal)
        {
            var modal = new CloseModalPanelScenario(toMain ? CaptureSky : null)
            {
                NavigationControl = toMain || newState.IsModal ? null : Tabs,
                NavigationViewPop = () => Pop(oldState, newState),
                FloatingButtonControl = MainScreenControls.FloatingButton,
                FloatingButtonTargetAlpha = TargetAlpha(newState),
            };
            return toMain ? WithMainControls(WithBlur(modal)) : OverPanel(modal);
        }

        if (!toMain && !newState.IsModal)
            return OverPanel(WithFace(WithBlur(new CloseToPanelScenario { NavigationViewPop = () => Pop(oldState, newState) }), newState));
        var close = new CloseToMainScreenScenario(toMain ? CaptureSky : null)
        {
            NavigationControl = Tabs,
            Arrow = MainScreenControls.PointerArrow,
            NavigationViewPop = () => Pop(oldState, newState),
        };
        WithFace(WithBlur(close), newState);
        if (!toMain)
            return OverPanel(close);

        // While a direction is being chosen, the sky shows nothing but the picker.
        if (oldState is VisibleTonightViewState { DirectionSelectionStatus: not DirectionSelectionStatus.None })
            close.FloatingButtonTargetAlpha = 0;
        return WithMainControls(close);
    }

    public AnimationScenario CreateMinimizeScenario(INavigationPanel panel)
    {
        var face = Face(_navigation!.MainScreenState);
        return WithBlur(new MinimizeScenario(CaptureSky)
        {
            NavigationControl = Tabs,
            Arrow = MainScreenControls.PointerArrow,
            TimeMachine = MainScreenControls.TimeMachine,
            FloatingButtonControl = MainScreenControls.FloatingButton,
            FloatingButtonInnerAnimation = face,
            FloatingButtonTargetAlpha = TargetAlpha(_navigation.MainScreenState),
        });
    }

    public AnimationScenario CreateMaximizeScenario(INavigationPanel panel) => WithFace(
        WithBlur(new MaximizeScenario(CaptureSky)
        {
            NavigationControl = Tabs,
            Arrow = MainScreenControls.PointerArrow,
            TimeMachine = MainScreenControls.TimeMachine,
        }),
        _navigation!.OpenedStack[^1]);

    /// <summary>Between the two the controls of the main screen stay away.</summary>
    public (AnimationScenario Back, AnimationScenario Open) CreateBackToMainScreenThenOpenScenarios(
        INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState)
    {
        var main = _navigation!.MainScreenState;
        var (back, open) = (CreateBackScenario(oldPanel, oldState, null, main), CreateOpenScenario(null, main, newPanel, newState));
        if (back is PictureScenario leaving)
        {
            (leaving.MainButtonsControl, leaving.FastSettingsControl, leaving.TimeMachine) = (null, null, null);
            if (back is CloseToMainScreenScenario && !_navigation.IsInterfaceShown)
                (leaving.FloatingButtonControl, leaving.FloatingButtonInnerAnimation) = (null, null);
            if (back is CloseModalPanelScenario && TargetAlpha(newState) == 0)
                leaving.FloatingButtonTargetAlpha = 0;
        }

        if (open is PictureScenario coming)
        {
            (coming.MainButtonsControl, coming.FastSettingsControl) = (null, null);

            // Over a minimized panel it stands on the screen and has to leave.
            if (oldPanel is { IsMinimized: false })
                coming.TimeMachine = null;
        }

        return (back, open);
    }

    public AnimationScenario CreateShowHideInterfaceScenario(bool isShow)
    {
        var scenario = new ShowHideInterfaceScenario(isShow)
        {
            FloatingButtonControl = MainScreenControls.FloatingButton,
            FloatingButtonTargetAlpha = isShow && MainScreenControls.MainButtonsBar.Alpha != 0 ? TargetAlpha(_navigation!.MainScreenState) : 0,
        };
        scenario.Updated += (strip, progress) =>
        {
            if (strip != null)
                _animatedPanelBorderMaxY = strip.BorderMax.Y;
            if (progress >= 1)
                Dispatcher.Add(() => _animatedPanelBorderMaxY = null);
        };
        return WithMainControls(scenario);
    }

    public AnimationScenario CreateShowHideNavigationControlScenario(bool isShow, float duration) =>
        new ShowHideNavigationControlScenario(isShow, duration) { NavigationControl = Tabs };

    protected override void OnCreate()
    {
        MainScreenControls.AnimatedPanelBorderMaxY = () => _animatedPanelBorderMaxY;
        _effects = ServiceInitializer.Instance<Effects>();
        if ((_navigation = ServiceInitializer.Instance<NavigationManager>()) is not { } navigation)
            return;
        navigation.OpenStarted += OnOpenStarted;
        navigation.OpenFinished += OnOpenFinished;
        navigation.BackStarted += OnBackStarted;
        navigation.BackFinished += OnBackFinished;
        navigation.MinimizationStarted += OnMinimizationStarted;
        navigation.MinimizationFinished += OnMinimizationFinished;
        navigation.MaximizationStarted += OnMaximizationStarted;
        navigation.MaximizationFinished += OnMaximizationFinished;
        navigation.ShowHideInterfaceStarted += OnShowHideInterfaceStarted;
        navigation.ShowHideInterfaceFinished += OnShowHideInterfaceFinished;
        navigation.CreateOpenScenario = CreateOpenScenario;
        navigation.CreateBackScenario = CreateBackScenario;
        navigation.CreateMinimizeScenario = CreateMinimizeScenario;
        navigation.CreateMaximizeScenario = CreateMaximizeScenario;
        navigation.CreateBackToMainScreenThenOpenScenarios = CreateBackToMainScreenThenOpenScenarios;
        navigation.CreateShowHideInterfaceScenario = CreateShowHideInterfaceScenario;
        navigation.CreateShowHideNavigationControlScenario = CreateShowHideNavigationControlScenario;
        (Background.CaptureSky, Background.Blur) = (() => CaptureSky(null), sky => Blur(sky, 4, 1, 0.01f));
    }

    protected override void OnStart() => Background.Hide();

    /// <summary>Behind a screen or a picture of itself the sky needs no drawing.</summary>
    protected override void OnLateUpdate()
    {
        var hasPicture = SkyPicture.SceneObject.Active;
        if (_captureScreenshotManager is CaptureScreenshotManager { SkyCapture: { } sky })
            sky.IsCovered = Background.HidesSky || hasPicture;
        if (Background.SceneObject.Active)
            Background.IsCovered = hasPicture && SkyPicture.BorderMin == Vector2.Zero && SkyPicture.BorderMax == Vector2.Zero;
    }

    protected override void OnDestroy()
    {
        if (!_navigation.IsAlive() || _navigation is not { } navigation)
            return;
        navigation.OpenStarted -= OnOpenStarted;
        navigation.OpenFinished -= OnOpenFinished;
        navigation.BackStarted -= OnBackStarted;
        navigation.BackFinished -= OnBackFinished;
        navigation.MinimizationStarted -= OnMinimizationStarted;
        navigation.MinimizationFinished -= OnMinimizationFinished;
        navigation.MaximizationStarted -= OnMaximizationStarted;
        navigation.MaximizationFinished -= OnMaximizationFinished;
        navigation.ShowHideInterfaceStarted -= OnShowHideInterfaceStarted;
        navigation.ShowHideInterfaceFinished -= OnShowHideInterfaceFinished;
        (navigation.CreateOpenScenario, navigation.CreateBackScenario) = (null, null);
        (navigation.CreateMinimizeScenario, navigation.CreateMaximizeScenario, navigation.CreateBackToMainScreenThenOpenScenarios) = (null, null, null);
        (navigation.CreateShowHideInterfaceScenario, navigation.CreateShowHideNavigationControlScenario) = (null, null);
    }

    private static bool IsBlurEnabled => FeatureAvailability.SupportInterfaceBlur > 0;

    private RenderTarget? CaptureSky(Control? ignored) =>
        (_captureScreenshotManager ??= ServiceInitializer.Instance<ICaptureScreenshotManager>())?.CaptureSky();

    /// <summary>Panels keep what is clear in their pictures, so the blur has to respect it.</summary>
    private RenderTarget? Blur(Texture tex, int downsample, int blurIterations, float blurSize)
    {
        if (_effects is not { } effects)
            return null;
        var (picture, reach) = (tex, blurSize * Math.Min(tex.Width, tex.Height));
        if (reach <= ClosestSamples)
            return null;

        // Samples that lie far apart would draw every line several times: the picture gets smaller until they are neighbours.
        for (; reach > ClosestSamples && Math.Min(picture.Width, picture.Height) > 2; reach /= 2)
        {
            var half = effects.Blur(picture, isTempResult: true, 2, 0, 0, respectAlpha: true, isFine: picture != tex);
            if (picture != tex)
                ((RenderTarget)picture).Return();
            picture = half!;
        }

        var blurred =
            effects.Blur(picture, isTempResult: true, 1, blurIterations + 1, reach / Math.Min(picture.Width, picture.Height), respectAlpha: true, isFine: true);
        ((RenderTarget)picture).Return();

        // Stretched over the window at once, each pixel would be seen as a square.
        for (var i = 0; i < SoftSteps && blurred != null && blurred.Width < tex.Width; i++)
        {
            var larger = effects.Blur(blurred, isTempResult: true, 0.5f, 1, 0.5f / Math.Min(blurred.Width, blurred.Height), respectAlpha: true, isFine: true);
            blurred.Return();
            blurred = larger;
        }
        return blurred;
    }

    /// <summary>Of two panels that pass each other none may shine through the other.</summary>
    private T OverPanel<T>(T scenario) where T : PictureScenario
    {
        scenario.CustomFromCapture = scenario.CustomToCapture = panel => Background.Under(PanelCamera.Capture(panel));
        scenario.KeepBlurred = null;
        return scenario;
    }

    private T WithBlur<T>(T scenario) where T : PictureScenario
    {
        (scenario.Blur, scenario.KeepBlurred) = (IsBlurEnabled ? Blur : null, Background.Show);
        return scenario;
    }

    private T WithMainControls<T>(T scenario) where T : PictureScenario
    {
        var main = MainScreenControls;
        (scenario.MainButtonsControl, scenario.FastSettingsControl, scenario.TimeMachine) = (main.MainButtonsBar, main.FastSettings, main.TimeMachine);
        return scenario;
    }

    /// <summary>The round button comes along with the face of a screen, or leaves where that has none for it.</summary>
    private T WithFace<T>(T scenario, IPanelState state) where T : PictureScenario
    {
        scenario.FloatingButtonControl = MainScreenControls.FloatingButton;
        (scenario.FloatingButtonTargetAlpha, scenario.FloatingButtonInnerAnimation) = (TargetAlpha(state), Face(state));

        // One that isn't seen yet comes with the right face.
        if (MainScreenControls.FloatingButton.Alpha == 0 && MainScreenControls.FloatingButtonState(state) is { } face)
            MainScreenControls.FloatingButton.SetStateImmediately(face);
        return scenario;
    }

    private float TargetAlpha(IPanelState state) => MainScreenControls.FloatingButtonState(state) != null ? 1 : 0;

    private Action? Face(IPanelState state) =>
        MainScreenControls.FloatingButtonState(state) is { } face ? () => MainScreenControls.FloatingButton.SetState(face) : null;
}
