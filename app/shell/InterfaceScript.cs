using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The root of all controls, and the sky under them: what no control takes turns, zooms and selects in the sky.</summary>
/// <remarks>It joins the main screen with the navigation, and knows what Escape means.</remarks>
public sealed partial class InterfaceScript : BaseInterface
{
    /// <summary>The share of a wide window that the controls take.</summary>
    public const float LandscapeInterfacePartRatio = 0.5f;

    internal const int OverlayOrder = 500;

    private NavigationManager? _navigation;
    private ISelection? _selection;
    private bool _firstUpdate = true;

    /// <summary>All set in the scene.</summary>
    public Camera OverlayCamera { get; set; } = null!;
    public AnimationController AnimationController { get; set; } = null!;

    /// <summary>Panels are made below it.</summary>
    public Control RootContent { get; set; } = null!;
    public MainScreenControlsRoot MainScreenControls { get; set; } = null!;
    public INavigationView? NavigationView { get; set; }

    /// <summary>The sky is seen and may be touched: nothing is open over it but a strip.</summary>
    public bool IsMainScreenInteractive =>
        _navigation is not { } navigation || navigation.OpenedStack.Count < 2 || navigation.TopPanel is { IsMinimized: true };

    /// <summary>Makes an object the root, with the cameras for the interface and for what lies over lists.</summary>
    internal static void Equip(SceneObject root, Action<InterfaceScript> before)
    {
        var overlay = AddCamera(root, "OverlayCamera", Layer.Named(InterfaceRoot.Overlay), OverlayOrder);
        AddTo<InterfaceScript>(root, it =>
        {
            (it.OverlayCamera, it.MouseControl) = (overlay, true);
            before(it);
        });
    }

    protected override SceneObject QuestionHome => SceneObject.Find(InterfaceRoot.Overlay)!;

    public override void OnLayout()
    {
        base.OnLayout();
        PlaceNavigationView();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Accessibility.PreferredContentSizeChanged += OnPreferredContentSizeChanged;
        HardwareInputManager.BackPressed += OnBackButtonPressed;
        LocationManager.Instance?.OnError += OnLocationManagerError;
        ConnectNavigation();
        ConnectLinks();
        ConnectPhotos();
    }

    protected override void OnStart()
    {
        base.OnStart();
        ConnectSensors();
    }

    protected override void OnUpdate()
    {
        ConnectSelection();
        OverlayCamera.HalfHeight = Screen.Height / 2f;
        base.OnUpdate();
        GoBackWhenDue();
        UpdateHold();
        UpdateIdleTime();
        TurnHeading();
        FitToPicture();
        NoticeFoundObject();
        RestyleWhenDue();
        RenewWhenMoved();
        TellFailure();
        if (!_firstUpdate)
            _links?.Update();
        // The sky may stand later than the interface.
        if (!_firstUpdate || ServiceInitializer.Instance<ISkyCore>() == null || SkyCoreBase.Viewer == null)
            return;
        _firstUpdate = false;
        SetStartCoordinates();
        if (AskNewcomer())
            return;
        InitAds();
        CheckAutoNotifications();
        Alerts?.ShowServerAlert("launch");
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Accessibility.PreferredContentSizeChanged -= OnPreferredContentSizeChanged;
        HardwareInputManager.BackPressed -= OnBackButtonPressed;
        if (LocationManager.HasInstance)
            LocationManager.Instance?.OnError -= OnLocationManagerError;
        _interstitialsController?.Destroy();
        DisconnectLinks();
        DisconnectPhotos();
        DisconnectNavigation();
        DisconnectSensors();
        _selection?.OnSelectedCaptionClick = null;
        _place?.CurrentLocationChanged -= OnLocationChanged;
    }

    // It comes with the sky, which may stand later than the interface.
    private void ConnectSelection()
    {
        if (_selection != null || ServiceInitializer.Instance<ISelector>()?.Selection is not { } selection)
            return;
        _selection = selection;
        selection.OnSelectedCaptionClick = OnCaptionClick;
    }
}
