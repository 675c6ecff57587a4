using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Holds the controls of the main screen over the sky, keeps each at its place, and does what they are there for.</summary>
/// <remarks>All but the round button, which stands over the other screens too, hide with it. In a wide window they keep to the outer half.</remarks>
public sealed partial class MainScreenControlsRoot : Control
{
    private const float Nothing = 1e-10f;

    private readonly List<Action> _unsubscribe = [];
    private NavigationManager? _navigationManager;
    private IUISettings? _uiSettings;
    private ISkyCurveSettings? _skyCurveSettings;
    private ISkyCurveManager? _skyCurveManager;
    private ISelection? _selection;
    private ITimeProvider? _timeProvider;
    private OrvidSwitcher? _orvidSwitcher;
    private Vector2 _prevSize;
    private float _prevScale;

    public MainButtonsBar MainButtonsBar { get; set; } = null!;
    public FastSettings FastSettings { get; set; } = null!;
    public TimeMachine TimeMachine { get; set; } = null!;
    public FloatingButton FloatingButton { get; set; } = null!;
    public PointerArrow? PointerArrow { get; set; }

    /// <summary>The half of a wide window in which they stand.</summary>
    public Control InterfacePart { get; set; } = null!;

    /// <summary>The upper edge of a minimized panel while it is moved: what stands over it keeps clear.</summary>
    public Func<float?>? AnimatedPanelBorderMaxY { get; set; }

    /// <summary>The sky may be touched.</summary>
    public Func<bool>? IsMainScreenInteractive { get; set; }
    public Func<bool>? OrvidARMode { get; set; }

    /// <summary>The camera's picture stands behind the sky.</summary>
    public Func<bool>? RealityOpened { get; set; }

    /// <summary>Comes after every tap on the round button, for the faces that belong to the sky.</summary>
    public Action<FLBState>? FLBClickFallback { get; set; }

    internal static (SkyParams, bool Now)? Moment =>
        ServiceInitializer.Instance<ISkyCore>() is { } core ? (core.SkyParamsProvider().Current, core.TimeProvider.Now) : null;

    private static IInfoNoticeController? Notices => ServiceInitializer.Instance<IInfoNoticeController>();

    /// <summary>Folds what is unfolded over the sky, then takes its curve away. False when there is nothing of that.</summary>
    public bool TryFold()
    {
        if (FastSettings.IsOpen)
            FastSettings.Compact(false, null);
        else if (TimeMachine.Animator.Progress > 0)
            TimeMachine.Animator.ToCompactView(false, false);
        else if (_skyCurveManager is { State: not SkyCurveState.None } curves)
            curves.ResetCurve();
        else
            return false;
        return true;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        // A display of another density may leave the window as many pixels.
        if (PixelSize.LengthSquared() >= Nothing && ((PixelSize - _prevSize).LengthSquared() >= Nothing || PixelScale != _prevScale))
        {
            (_prevSize, _prevScale) = (PixelSize, PixelScale);
            UpdateBorders();
        }

        // The observing tools in the sky's middle keep clear of it.
        if (_uiSettings != null && Math.Abs(_uiSettings.TimeMachineOffset - TimeMachine.Height) > 0.01f)
            _uiSettings.TimeMachineOffset = TimeMachine.Height;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _navigationManager = ServiceInitializer.Instance<NavigationManager>();
        if (_navigationManager != null)
            FollowWayBack(_navigationManager);
        TimeMachine.NotificationSet += HandleNotificationSet;
        TimeMachine.NotificationDisabled += HandleNotificationDisabled;
    }

    protected override void OnStart()
    {
        (_uiSettings, _skyCurveSettings) = (ServiceInitializer.Instance<IUISettings>(), ServiceInitializer.Instance<ISkyCurveSettings>());
        _orvidSwitcher = ServiceInitializer.Instance<OrvidSwitcher>();
        ConnectClock();
        PointerArrow ??= SceneObject.FindAny<PointerArrow>();
        if (PointerArrow != null)
        {
            PointerArrow.SceneObject.SetParent(SceneObject);
            PointerArrow.CalcPointerPosition = CalcPointerPosition;
        }

        if (_uiSettings is { } settings)
            On(() => settings.FLBPlace.ValueChanged += OnSideChanged, () => settings.FLBPlace.ValueChanged -= OnSideChanged);
        if (_orvidSwitcher is { } sensors)
            On(() => sensors.OrvidDidChange += OnOrvidDidChange, () => sensors.OrvidDidChange -= OnOrvidDidChange);
        if (Orientation.Instance is { } orientation)
            On(() => orientation.OrientationChanged += UpdateFloatingButtonBorders, () => orientation.OrientationChanged -= UpdateFloatingButtonBorders);
        FastSettings.AnimationControl.AnimationUpdated += OnFastSettingsAnimationUpdated;
        TimeMachine.TimeChanged += OnTimeMachineTimeChanged;
        FloatingButton.OnButtonClick = OnFloatingButtonClick;
        ConnectButtons();
        ShowSkyFace();
        UpdateBorders();
    }

    // Clock, curves and selection come with the sky, which may stand later than the interface.
    protected override void OnUpdate()
    {
        if (_timeProvider == null)
            ConnectClock();
        if (_selection == null && ServiceInitializer.Instance<ISelector>()?.Selection is { } selection)
            Connect(selection);
        TakeClickOnWayBack();
    }

    private void Connect(ISelection selection)
    {
        _selection = selection;
        _skyCurveManager = ServiceInitializer.Instance<ISkyCurveManager>();
        ConnectCurves();
        ConnectNames();
        On(() => selection.SelectionChanged += OnSelectionChanged, () => selection.SelectionChanged -= OnSelectionChanged);
        OnSelectionChanged(selection.SelectedObject);
        if (ServiceInitializer.Instance<IObjects>()?.SatellitesLoader is { } satellites)
            On(() => satellites.CategoryUpdated += OnElementsUpdated, () => satellites.CategoryUpdated -= OnElementsUpdated);
    }

    // Under a screen nothing here is laid out: the window may get another shape and its old one again unnoticed.
    private void OnSideChanged()
    {
        _prevSize = default;
        UpdateBorders();
    }

    private void ConnectClock()
    {
        if (ServiceInitializer.Instance<ISkyCore>()?.TimeProvider is not { } clock)
            return;
        _timeProvider = TimeMachine.TimeProvider = clock;
        On(() => clock.TimeChanged += OnTimeChanged, () => clock.TimeChanged -= OnTimeChanged);
        On(() => clock.RangeOutlived += OnRangeOutlived, () => clock.RangeOutlived -= OnRangeOutlived);
    }

    protected override void OnDestroy()
    {
        _unsubscribe.ForEach(each => each());
        base.OnDestroy();
    }

    private void On(Action subscribe, Action unsubscribe)
    {
        subscribe();
        _unsubscribe.Add(unsubscribe);
    }
}
