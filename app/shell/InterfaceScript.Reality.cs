using System.Numerics;
using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// The picture of a camera behind the sky. With the sensor view it follows the device; without it the hand fits the sky to it.
public sealed partial class InterfaceScript
{
    private const float AfterPermission = 0.1f;
    private const float ShortWait = 0.3f;

    // Degrees.
    private const float Unfit = 0.1f;

    private readonly Vector2[] _fingers = new Vector2[2];
    private readonly Vector2[] _ways = new Vector2[2];
    private RealityPlane? _realityPlane;
    private bool _orvidARMode;
    private bool _needRestoreReality;
    private bool _isTurningHeading;
    private ((int, int) Size, float Field, bool IsFlying) _fitted;

    /// <summary>Covers the change between the sky and the picture. Set in the scene.</summary>
    public ARShutter? ArShutter { get; set; }

    /// <summary>The camera's picture stands behind the sky.</summary>
    public bool RealityOpened => _realityPlane is { Opened: true };

    private static SkyViewer? SkyView => SkyCoreBase.Viewer as SkyViewer;
    private bool IsOrvidOn => _orvidSwitcher is { On: true };

    // The hand has the sky, and the picture stands still behind it.
    private bool IsPictureAlone => RealityOpened && !IsOrvidOn;

    /// <summary>Opens or closes the picture, at once or behind a circle that grows or shrinks.</summary>
    public void SetRealityOpened(bool value, bool animated) => SetRealityOpened(value, animated, null);

    /// <param name="value">Open.</param>
    /// <param name="animated">Behind the shutter.</param>
    /// <param name="completion">Called in any case, whatever came of it.</param>
    public void SetRealityOpened(bool value, bool animated, Action? completion)
    {
        if (_realityPlane == null || value == RealityOpened)
        {
            completion?.Invoke();
            return;
        }

        if (animated && ArShutter != null)
        {
            ArShutter.Animate(value, WaitForReality, _ => completion?.Invoke());
            return;
        }

        _realityPlane.Opened = value;
        completion?.Invoke();
    }

    private void ConnectReality()
    {
        if ((_realityPlane = ServiceInitializer.Instance<RealityPlane>()) is not { } plane)
            return;
        plane.ErrorOccured += OnOrvidError;
        plane.RealityChanged += OnRealityChanged;
        Platform.Cameras.Changed += MainScreenControls.RefreshSkyFace;
        Platform.Sensors.Changed += MainScreenControls.RefreshSkyFace;
    }

    private void DisconnectReality()
    {
        Platform.Cameras.Changed -= MainScreenControls.RefreshSkyFace;
        Platform.Sensors.Changed -= MainScreenControls.RefreshSkyFace;
        if (!_realityPlane.IsAlive() || _realityPlane is not { } plane)
            return;
        plane.ErrorOccured -= OnOrvidError;
        plane.RealityChanged -= OnRealityChanged;
    }

    private void OnRealityChanged(bool opened)
    {
        MainScreenControls.RefreshSkyFace();
        if (!opened)
            return;
        _experienceProvider?.CompleteTutorial("Tutorial04", completeRestricted: false);

        // From now on the hand may change it.
        _fitted = default;
        FitToPicture();
    }

    /// <summary>
    /// The hand alone says how wide the camera sees. A window of another shape shows another part of its picture,
    /// and a flight opens the view: then the sky is fitted anew. Close views, as of an eclipse, stay.
    /// </summary>
    private void FitToPicture()
    {
        if (!IsPictureAlone || SkyScreen.IsUsed || SkyView is not { } viewer)
            return;
        var (before, size) = (_fitted, (SkyScreen.Width, SkyScreen.Height));
        if (before.Size != size)
            viewer.UniversalFieldOfView = _realityPlane!.FieldOfView;
        else if (before.IsFlying && !viewer.IsAnimating && _realityPlane!.FieldOfView is var fit && viewer.UniversalFieldOfView > fit + Unfit)
            viewer.UnZoom(fit);
        else if (before.Field != viewer.UniversalFieldOfView && !before.IsFlying && !viewer.IsAnimating)
            _realityPlane!.KeepFieldOfView(viewer.UniversalFieldOfView);
        _fitted = (size, viewer.UniversalFieldOfView, viewer.IsAnimating);
    }

    /// <summary>Lets the shutter wait until the camera has sent its first picture, or won't.</summary>
    private void WaitForReality(bool value, Action<bool> completion)
    {
        var plane = _realityPlane!;
        var (wasAllowed, isAwaited) = (RealityPlane.IsCameraAllowed, true);
        PerformAfterDelay(() => MainScreenControls.FloatingButton.IsWaiting |= isAwaited, ShortWait);
        plane.RealityChanged += OnChanged;
        plane.RealityImageStarted += OnStarted;
        plane.ErrorOccured += OnError;
        plane.Opened = value;

        void OnChanged(bool opened)
        {
            if (!opened || !value)
                End(opened == value);
        }

        void OnStarted() => End(true);
        void OnError(OrvidError error) => End(false);

        void End(bool success)
        {
            MainScreenControls.FloatingButton.IsWaiting = isAwaited = false;
            plane.RealityChanged -= OnChanged;
            plane.RealityImageStarted -= OnStarted;
            plane.ErrorOccured -= OnError;
            if (wasAllowed)
                completion(success);
            else
                PerformAfterDelay(() => completion(success), AfterPermission);
        }
    }

    private void OpenReality()
    {
        _orvidARMode = true;
        SetRealityOpened(true, animated: true);
    }

    private void CloseReality()
    {
        _orvidARMode = false;
        SetRealityOpened(false, animated: true);
    }

    /// <summary>A panel would lie over it, and the camera see for nobody.</summary>
    private void PutRealityAside()
    {
        _needRestoreReality = IsPictureAlone;
        SetRealityOpened(false, animated: false);
    }

    private void BringRealityBack()
    {
        if (!_needRestoreReality)
            return;
        _needRestoreReality = false;
        SetRealityOpened(true, animated: false);
    }

    /// <summary>
    /// Without a compass the sensor view begins where the sky stands. The machine's own sensors then keep the heading;
    /// nobody knows how a controller was turned while it was off.
    /// </summary>
    private void BeginHeading()
    {
        if (_orvidSwitcher is { IsCompassAvailable: true } || ServiceInitializer.Instance<ARGyroCompass>() is not { } compass || SkyView is not { } viewer
            || (compass.UserCalibrationDelta != null && !Platform.Sensors.IsController))
            return;
        compass.GyroCompass.BeginAt(QuaternionD.Inverse(SkyCoreBase.Navigator!.LookRotation(ServiceInitializer.Instance<ISkyCore>()!.TimeProvider.Jd))
            * viewer.Rotation);
    }

    /// <summary>The right button turns the heading, as two fingers side by side do.</summary>
    private void TurnHeading()
    {
        var isHeld = IsOrvidOn && IsMainScreenInteractive && Input.Button(1);
        if (isHeld && _isTurningHeading)
        {
            var way = Input.Pointer - _fingers[0];
            (_fingers[0], _fingers[1], _ways[0], _ways[1]) = (Input.Pointer, Input.Pointer, way, way);
            Viewer?.TouchMove2(_fingers, _ways);
        }
        else if (_isTurningHeading)
        {
            Viewer?.TouchEnd();
        }

        (_isTurningHeading, _fingers[0]) = (isHeld, Input.Pointer);
    }
}
