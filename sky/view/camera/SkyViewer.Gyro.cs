using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Orvid;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// How the device is held turns the view, while the switch is on. On the way there and back the view blends.
public sealed partial class SkyViewer
{
    private const float GyroSeconds = 1;
    private const double FieldDegreesPerSecond = 90;

    private static readonly PropertyId _rimId = "_Rim";

    private readonly AnimatedQuaternionD _gyroStart = new();

    /// <summary>Turns the view's up back to the vertical.</summary>
    private readonly AnimatedVector3D _gyroStop = new();
    private OrvidSwitcher? _orvidSwitcher;
    private IGyroCompass? _compass;
    private IRealityPlaneState? _reality;
    private IRealityPlane? _realityPlane;
    private float? _lockedDefaultFov;
    private bool _isGyroStartDue;

    public bool GyroScopeControlling => IsGyroOn || _gyroStop.Processing;

    // Without readings there is nothing to follow: the hand keeps the view.
    private bool IsGyroOn => _orvidSwitcher is { On: true } && _compass is { IsReady: true };
    private QuaternionD GyroRotation => Navigator.LookRotation(Jd) * _compass!.OutputRotation;

    /// <summary>Keeps the field to which an open view settles, for a picture in parts; the present one when null.</summary>
    public float? LockDefaultFov(float? value) => _lockedDefaultFov = value ?? DefaultFov;
    public void UnlockDefaultFov() => _lockedDefaultFov = null;

    private void ConnectSensors()
    {
        (_orvidSwitcher, _compass, _reality) =
            (ServiceInitializer.Instance<OrvidSwitcher>(), ServiceInitializer.Instance<IGyroCompass>(), ServiceInitializer.Instance<IRealityPlaneState>());
        _realityPlane = ServiceInitializer.Instance<IRealityPlane>();
        _orvidSwitcher?.OrvidDidChange += FollowSwitch;
        _reality?.RealityChanged += ShowReality;
    }

    private void DisconnectSensors()
    {
        _orvidSwitcher?.OrvidDidChange -= FollowSwitch;
        _reality?.RealityChanged -= ShowReality;
    }

    // The live picture stands where the stars are drawn, and has an air of its own. Over a white wall lines are seen by their rim.
    private void ShowReality(bool opened)
    {
        Shader.Globals.Set(_rimId, opened ? Utils.PixelScale(0) : 0);
        StarCamera.Clear = opened ? Clear.Depth : Clear.Color;
        SkyBehind.Atmosphere?.IsHidden = opened;
    }

    private void FollowSwitch(bool on)
    {
        _isGyroStartDue = on;
        if (on)
            return;
        _gyroStart.StopAnimation();
        if (_compass is { IsReady: true } && _infoState.Fade >= 1 && !IsAnimating)
            _gyroStop.StartAnimation(Navigator.Up(Jd), Up, Curve.NonLinear, GyroSeconds);
        (_deltaAngle, _mouseDelta) = (default, default);
    }

    private void UpdateByGyro(float delta)
    {
        if (!IsGyroOn)
            return;

        // A controller sends its first reading some frames after it was switched on.
        if (_isGyroStartDue)
            _gyroStart.StartAnimation(GyroRotation, Rotation, Curve.NonLinear, GyroSeconds);
        _isGyroStartDue = false;
        var isOpen = _reality?.Opened == true;
        if (isOpen && (_lockedDefaultFov ?? _realityPlane?.FieldOfView) is { } seen)
            DefaultFov = seen;
        double target = CameraFovByUniversal(DefaultFov), now = FieldOfView;
        if (_gyroStart.Processing)
        {
            _gyroStart.Target = GyroRotation;
            Rotation = _gyroStart.Update(delta);
            var left = _gyroStart.PartLeft;
            FieldOfView = (float)(left > 0 ? Approach(now, target, Clock.Delta * Math.Abs(target - now) / left) : target);
            return;
        }
        Rotation = GyroRotation;
        if (isOpen)
            FieldOfView = (float)Approach(now, target, Clock.Delta * FieldDegreesPerSecond);
    }

    private static double Approach(double from, double to, double step) => Math.Abs(to - from) <= step ? to : from + (Math.Sign(to - from) * step);

    // While the horizon comes level again, the chosen object keeps its place, or else the middle does.
    private QuaternionD? Righted(QuaternionD rotation)
    {
        if (!_gyroStop.Processing)
            return rotation;
        var (place, direction) = (Vector3D.Zero, rotation * Vector3D.Forward);
        if (SkyCoreBase.SelectedObject?.GetDirection(this, Jd, Navigator) is { } chosen
            && MathEx.WorldToScreenCenteredPoint(chosen, rotation, Tan) is var seen && InScreen(seen))
            (place, direction) = (seen, chosen);
        return ScreenPosKeeper.RotationByDirAndScreen(this, Jd, direction, place, _gyroStop.Current.Normalized);
    }

    private void StopGyroAnimations()
    {
        if (_gyroStop.Processing)
        {
            _gyroStop.StopAnimation();
            LookAt(Forward);
        }
        if (!_gyroStart.Processing)
            return;
        _gyroStart.StopAnimation();
        Rotation = _gyroStart.Src;
    }

    /// <summary>Two fingers side by side turn the heading that the compass gives.</summary>
    private bool IsCalibrationGesture(ReadOnlySpan<Vector2> deltaPos)
    {
        const double Parallel = 0.984807753012208;
        return GyroScopeControlling && _compass != null && (_compass.IsCalibrating
            || (deltaPos.Length > 1 && deltaPos[0].Length() >= 1 && deltaPos[1].Length() >= 1
                && Vector2.Dot(Vector2.Normalize(deltaPos[0]), Vector2.Normalize(deltaPos[1])) > Parallel));
    }

    private void Calibrate(ReadOnlySpan<Vector2> pos, ReadOnlySpan<Vector2> deltaPos)
    {
        if (!IsCalibrationGesture(deltaPos))
            return;
        Experience?.CompleteTutorial("Tutorial05", completeRestricted: false);
        var (at, step) = ((pos[0] + pos[1]) / 2, (deltaPos[0] + deltaPos[1]) / 2);
        _compass!.CalibrationOnMove(double.RadiansToDegrees(AzimuthShift(new(at.X, at.Y, 1), step, Navigator.LookRotation(Jd))));
    }

    private void EndCalibration()
    {
        if (GyroScopeControlling)
            _compass?.CalibrationOnEnd();
    }
}
