using Ostrel.Orvid;

namespace Ostrel.NoctovaPro;

// On machines with motion sensors the sky can follow their attitude. Screens and drags end that; on the way back it begins again.
public sealed partial class InterfaceScript
{
    private const float HideInterfaceIdleTimeout = 8;
    private const float ShowDelay = 0.5f;

    // Points that a drag may stray before it takes the sky out of the sensors' hands.
    private const float StrayPoints = 20;

    private OrvidSwitcher? _orvidSwitcher;
    private IExperienceProvider? _experienceProvider;
    private bool _needRestoreOrvid;
    private bool _goesWithoutCompass;
    private float _idleTime;
    private bool _isShowDue;

    /// <summary>The face of the round button that was tapped. Those of the sky work here.</summary>
    public void FlbClickFallback(FLBState state)
    {
        if (!IsSkyOpen)
            return;
        if (state == FLBState.Sky && IsPictureAlone)
        {
            CloseReality();
        }
        else if (state == FLBState.AR)
        {
            if (_orvidSwitcher is { EnoughSensors: true, On: false } lifted)
            {
                // Else the picture would be there at once, without its circle.
                _orvidARMode = false;
                lifted.SetOnWithChecks(true);
            }

            OpenReality();
        }
        else if (state == FLBState.Compass && _orvidSwitcher is { } sensors)
        {
            if (sensors.On && RealityOpened)
                CloseReality();
            else
                sensors.SetOnWithChecks(!sensors.On);
        }
    }

    /// <summary>Switches the sensor view on again, as when the device is lifted.</summary>
    public void RestoreOrvid()
    {
        if (_orvidSwitcher is not { On: false } sensors || IsPictureAlone)
            return;
        var hadPicture = _orvidARMode;
        _orvidARMode = false;
        sensors.SetOnWithChecks(true);
        if (hadPicture && sensors.On)
            OpenReality();
    }

    private void ConnectSensors()
    {
        _experienceProvider = ServiceInitializer.Instance<IExperienceProvider>();
        ConnectReality();
        (MainScreenControls.RealityOpened, MainScreenControls.OrvidARMode) = (() => RealityOpened, () => _orvidARMode);
        MainScreenControls.FLBClickFallback = FlbClickFallback;
        if ((_orvidSwitcher = ServiceInitializer.Instance<OrvidSwitcher>()) is not { } sensors)
            return;
        Platform.Sensors.Changed += TakeOtherController;
        sensors.ErrorOccurred += OnOrvidError;
        sensors.OrvidDidChange += OnOrvidChanged;
        sensors.IsAllowedToOn = IsOrvidAllowedToOn;
        sensors.SetOnManuallyWhenDeviceLifted = RestoreOrvid;
    }

    private void DisconnectSensors()
    {
        DisconnectReality();
        Platform.Sensors.Changed -= TakeOtherController;
        if (!_orvidSwitcher.IsAlive() || _orvidSwitcher is not { } sensors)
            return;
        sensors.ErrorOccurred -= OnOrvidError;
        sensors.OrvidDidChange -= OnOrvidChanged;
        (sensors.IsAllowedToOn, sensors.SetOnManuallyWhenDeviceLifted) = (null, null);
    }

    private bool IsOrvidAllowedToOn(bool isLift) =>
        (IsSkyOpen || _isDirectionBeingSelected)
            && (!isLift || ServiceInitializer.Instance<Settings.IOrvidSettings>()?.ActivateOrvidByMovement.Value != false);

    private void OnOrvidChanged(bool on)
    {
        Platform.Sensors.EnableController(on);
        if (on)
            BeginHeading();
        MainScreenControls.RefreshSkyFace();
        if (!on)
            SetRealityOpened(false, animated: false);
        else if (_orvidARMode && RealityPlane.HasCamera && RealityPlane.IsCameraAllowed && !Platform.Sensors.IsController)
            SetRealityOpened(true, animated: false);
    }

    /// <summary>The one in use was pulled out, and another one lies ready: the sky goes on from where it is.</summary>
    private void TakeOtherController()
    {
        if (!IsOrvidOn || !Platform.Sensors.IsController)
            return;
        Platform.Sensors.EnableController(true);
        BeginHeading();
    }

    private void OnOrvidError(OrvidError error)
    {
        if (error == OrvidError.CameraPermissionDenied && _isDirectionBeingSelected)
            return;
        if (error == OrvidError.NoCompass && _goesWithoutCompass)
        {
            _orvidSwitcher?.On = true;
            return;
        }

        ServiceInitializer.Instance<IOrvidAlertController>()?.OrvidError(error, (which, confirmed) =>
        {
            if (which is OrvidError.CameraUnavailable or OrvidError.CameraPermissionDenied)
                _orvidARMode = false;
            else if (which == OrvidError.NoCompass && confirmed)
                GoWithoutCompass();
        });
    }

    /// <summary>The live picture shows the hand where the sky has to be turned to.</summary>
    private void GoWithoutCompass()
    {
        _orvidSwitcher?.On = _goesWithoutCompass = true;
        if (!IsOrvidOn || !RealityPlane.HasCamera || Platform.Sensors.IsController)
            return;
        _orvidARMode = true;
        SetRealityOpened(true, animated: false);
    }

    /// <summary>The hand wants to turn the sky itself. Whoever was about to take a photo only gives that up.</summary>
    private void TakeFromSensors()
    {
        if (IsOrvidOn && !PhotoAnimations.Wheel.IsAnimating)
            SetRealityOpened(false, animated: true, EndSensorView);
    }

    private void EndSensorView()
    {
        if (_orvidSwitcher is { On: true } sensors)
            sensors.On = false;
    }

    // Whoever only looks wants to see the sky alone; the first touch brings the controls back.
    private void UpdateIdleTime()
    {
        if (_orvidSwitcher is not { On: true } || IsAdInProgress || _navigation is not { } navigation)
        {
            _idleTime = 0;
            if (_navigation is { IsInterfaceShown: false, IsTransitInProgress: false } && !_isDirectionBeingSelected)
                _navigation.ShowHideInterface(true);
            return;
        }

        var isTouched = Input.Touches.Count > 0 || Input.Button(0) || Input.Button(1) || Input.AnyHeld || Input.AnyDown;
        var hasCurve = (_skyCurveManager ??= ServiceInitializer.Instance<SkyCurves.ISkyCurveManager>()) is { State: not SkyCurves.SkyCurveState.None };
        _idleTime = isTouched || hasCurve ? 0 : _idleTime + Clock.Delta;
        if (!IsMainScreenInteractive || _isDirectionBeingSelected || navigation.IsTransitInProgress)
            return;
        if (navigation.IsInterfaceShown && _idleTime > HideInterfaceIdleTimeout)
        {
            navigation.ShowHideInterface(false);
        }
        else if (!navigation.IsInterfaceShown && isTouched && !_isShowDue)
        {
            _isShowDue = true;
            PerformAfterDelay(ShowInterface, ShowDelay);
        }
    }

    private void ShowInterface()
    {
        _isShowDue = false;
        _navigation?.ShowHideInterface(true);
    }

    /// <summary>Whoever holds the device towards the chosen object has understood it.</summary>
    private void NoticeFoundObject()
    {
        if (_experienceProvider == null || _orvidSwitcher is not { On: true } || _selection?.SelectedObject is not { } chosen)
            return;
        var (place, depth) = _selection.CalcObjectScreenPositionAndDepth(chosen);
        if (depth > 0 && Math.Abs(place.X) < Screen.Width / 2f && Math.Abs(place.Y) < Screen.Height / 2f)
            _experienceProvider.CompleteTutorial("Tutorial03", completeRestricted: false);
    }
}
