/*
 * Runs one camera feed behind the sky and tells listeners when it opens, shows its first picture,
 * closes or fails. A feed in _wct means open. Setting Opened leads, after the user's permission if
 * that is needed, through TurnCameraOn to Start; Open brings a feed from elsewhere to the same
 * Start. OnUpdate then draws the feed and watches for refusal or silence, and a running feed that
 * fails is closed through Fail.
 */
using Ostrel.Sky;

namespace Ostrel.Orvid;

/// <summary>The live picture of the machine's camera behind the sky. It runs only while it is seen.</summary>
public sealed partial class RealityPlane : Component, IRealityPlane
{
    private const string RealityLayerName = "Reality";
    private const int BehindTheStars = -20;
    private const int UsualRate = 30;

    // A camera that has sent nothing for so long won't any more.
    private const double PatienceSeconds = 5;

    private static readonly (int Width, int Height) _usualSize = (1280, 720);

    private IDeviceCamera? _deviceCamera;
    private OrvidSwitcher? _orvidSwitcher;
    private string? _deviceName;
    private ICameraFeed? _wct;
    private IReadOnlyList<CameraSize>? _sizes;
    /// <summary>
    /// The last wish, kept apart from Opened because the user's answer may come much later.
    /// </summary>
    private bool _isWanted;
    private bool _isAsking;
    /// <summary>
    /// Null while closed, false while open without a picture, true once the first has come.
    /// </summary>
    private bool? _realityImageStartedState;
    /// <summary>
    /// Real time of the last picture, or of the last frame in which the user was still being asked.
    /// </summary>
    private double _silentSince;

    public event Action<bool>? RealityChanged;
    public event Action<OrvidError>? ErrorOccured;

    /// <summary>The first picture since it was opened has come.</summary>
    public event Action? RealityImageStarted;

    /// <summary>There is one to open, as far as the machine tells.</summary>
    public static bool HasCamera => CameraFeedFactory.DeviceName != null;
    public static bool IsCameraAllowed => ServiceInitializer.Instance<IDeviceCamera>() is { IsAuthorizationGranted: true };

    public IReadOnlyList<Camera> Cameras { get; private set; } = [];

    /// <summary>Opening may ask the user first; whoever waits for it listens to the events.</summary>
    public bool Opened
    {
        get => _wct != null;
        set
        {
            // Noted before the early return: closing while the user is being asked changes nothing
            // else, yet must withdraw the wish.
            _isWanted = value;
            if (value == Opened)
                return;
            if (!value)
                TurnCameraOff();
            else if (IsCameraAllowed)
                TurnCameraOn();
            else
                AskUser();
        }
    }

    /// <summary>Shows another picture than that of the machine's camera. Whoever made the feed ends its texture.</summary>
    /// <param name="feed">It is played and stopped here.</param>
    /// <param name="sizes">Those that it can send, if it has a choice.</param>
    public void Open(ICameraFeed feed, IReadOnlyList<CameraSize>? sizes = null)
    {
        // Ends a running feed first, with its event. This also clears the wish, which is therefore
        // set afterwards.
        Opened = false;
        (_isWanted, _deviceName) = (true, "");
        Start(feed, sizes);
    }

    protected override void OnCreate()
    {
        (_deviceCamera, _orvidSwitcher) = (ServiceInitializer.Instance<IDeviceCamera>(), ServiceInitializer.Instance<OrvidSwitcher>());
        _orvidSwitcher?.OrvidDidChange += FollowSwitch;
        Platform.Cameras.Changed += FollowDevices;
        VisualState.OnStyleChanged += Tint;
        BuildScreen();
    }

    protected override void OnUpdate()
    {
        if (_wct is not { } feed)
            return;

        // First, since a new picture may end the texture before.
        var hasCome = feed.DidUpdateThisFrame;
        UpdateSceneObjects(feed);
        CameraResolutionSearchUpdate(feed, hasCome);
        // An open question to the user counts as a sign of life, so a slow answer doesn't use up
        // the five seconds.
        if (hasCome || feed.IsAllowed == null)
            _silentSince = Clock.Real;
        if (hasCome && _realityImageStartedState == false)
        {
            // Set before the event, so it is raised once for each opening.
            _realityImageStartedState = true;
            RealityImageStarted?.Invoke();
        }
        else if (feed.IsAllowed == false)
        {
            Fail(OrvidError.CameraPermissionDenied);
        }
        else if (Clock.Real - _silentSince > PatienceSeconds)
        {
            Fail(OrvidError.CameraUnavailable);
        }
    }

    /// <summary>
    /// Only the feed halts: _wct stays, so Opened remains true and the same feed plays on after the
    /// return. If the switcher was on, its own pause turns it off, and FollowSwitch closes the
    /// plane altogether.
    /// </summary>
    protected override void OnPause(bool paused)
    {
        if (_wct is not { } feed)
            return;
        // Without this a pause of a minute would count as silence, and the first frame after it
        // could close the camera.
        _silentSince = Clock.Real;
        if (paused)
            feed.Stop();
        else if (!feed.Play())
        {
            Fail(OrvidError.CameraUnavailable);
            return;
        }

        UpdateSceneObjects(feed);
    }

    protected override void OnDestroy()
    {
        _orvidSwitcher?.OrvidDidChange -= FollowSwitch;
        Platform.Cameras.Changed -= FollowDevices;
        VisualState.OnStyleChanged -= Tint;
        // Stopped directly, not through Opened, so no RealityChanged is raised while the plane
        // goes away.
        _wct?.Stop();
        _wct = null;
        EndScreen();
    }

    /// <summary>
    /// Switching on opens nothing; only switching off has an effect here.
    /// </summary>
    private void FollowSwitch(bool on)
    {
        if (!on)
            Opened = false;
    }

    private void FollowDevices()
    {
        // Other feeds than a RealCameraFeed don't match and are left alone when devices change.
        if (_wct is RealCameraFeed { IsThere: false })
            Fail(OrvidError.CameraUnavailable);
    }

    private void AskUser()
    {
        // One question at a time: a further wish meanwhile only renews _isWanted, which the
        // pending answer reads.
        if (_isAsking || _deviceCamera == null)
            return;
        _isAsking = true;
        _deviceCamera.RequestAuthorization(granted =>
        {
            _isAsking = false;
            // By now the wish may be withdrawn, or Open may have started another feed; then the
            // answer is dropped, even a refusal.
            if (!_isWanted || Opened)
                return;
            if (granted)
                TurnCameraOn();
            else
                ErrorOccured?.Invoke(OrvidError.CameraPermissionDenied);
        });
    }

    private void TurnCameraOn()
    {
        // Looked up at each opening, so a change of camera in between is followed.
        _deviceName = CameraFeedFactory.DeviceName;
        if (string.IsNullOrEmpty(_deviceName) || CameraFeedFactory.Create(_deviceName, _usualSize.Width, _usualSize.Height) is not { } feed)
            ErrorOccured?.Invoke(OrvidError.CameraUnavailable);
        else
            Start(feed, CameraFeedFactory.GetAvailableResolutions(_deviceName, true));
    }

    private void Start(ICameraFeed feed, IReadOnlyList<CameraSize>? sizes)
    {
        _sizes = sizes;
        var size = ChooseCameraResolutionAndResetSearch(sizes);
        Log.Info($"RealityPlane: {_deviceName} {size.Width} x {size.Height} on {SkyScreen.Width} x {SkyScreen.Height}");
        (feed.RequestedResolution, feed.RequestedFPS) = (size, UsualRate);
        // On failure _wct is still null, so the plane stays closed and only the error is raised.
        if (!feed.Play())
        {
            _isWanted = false;
            ErrorOccured?.Invoke(OrvidError.CameraUnavailable);
            return;
        }

        (_wct, _realityImageStartedState, _silentSince) = (feed, false, Clock.Real);
        _realityCamera.SceneObject.Active = true;
        UpdateSceneObjects(feed);
        // Last, so that listeners find Opened true and the picture's camera active.
        RealityChanged?.Invoke(true);
    }

    private void TurnCameraOff()
    {
        // The setter comes here only while a feed is open, so _wct isn't null.
        _wct!.Stop();
        (_wct, _sizes, _realityImageStartedState, _suppressCameraResolutionSearch) = (null, null, null, false);
        _realityCamera.SceneObject.Active = false;
        ShowPicture(null);
        RealityChanged?.Invoke(false);
    }

    private void Fail(OrvidError reason)
    {
        // Closes before telling: listeners get RealityChanged with false first, then the reason,
        // and find Opened false.
        Opened = false;
        ErrorOccured?.Invoke(reason);
    }
}
