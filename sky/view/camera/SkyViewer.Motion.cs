using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public sealed partial class SkyViewer
{
    /// <summary>How far the view may be lifted, and what of it is forgiven. Radians.</summary>
    public const double LiftLimit = 1.5706217938696971;
    public const double LiftGap = 0.00017453292519943296;

    // Easing constants count for a frame: there are always 60 a second.
    private const double RubberZoomStep = 0.2;
    private const double RubberRotationStep = 0.1;
    private const double SpeedDecrease = 0.9;
    private const float LongestStep = 0.025f;
    private const double StillPixels = 0.005;
    private const double StarLimit = 0.007;
    private const double SatellitePathLimit = 0.005;
    private const double WheelRestSeconds = 0.25;

    /// <summary>Zoom still to come, as a tangent of half the field.</summary>
    private double _stashTan;

    /// <summary>Turn still to come, in radians: azimuth and lift.</summary>
    private Vector3D _deltaAngle;

    public bool IsAnimating => _flight.Processing || _zoom.Processing || IsAnimatingTrajectoryMovement;

    /// <summary>Radians by which a view looks past the zenith or the nadir.</summary>
    public static double RotationLiftExcess(QuaternionD rotation, QuaternionD navigatorRotation)
    {
        var lift = MathEx.RotationLiftOverHorizont(rotation, navigatorRotation);
        return Math.Max(Math.Abs(lift) - LiftLimit, 0);
    }

    protected override void OnUpdate()
    {
        Move();
        Rest();
    }

    private void Move()
    {
        var delta = Math.Min(Clock.Delta, LongestStep);
        var selected = SkyCoreBase.SelectedObject;
        if (_settings.TemporarilyDisableEffects.Value)
        {
            UpdateSolarPixelSize();
            UpdateCameraEffects();
            UpdateTrackedObject(selected);
            UpdateObserverNearFar();
            ProcessInteractiveTrajectory();
            return;
        }

        UniversalFieldOfView = _universalFov;
        GoWithTheHorizon();
        UpdateByGyro(delta);
        UpdateSolarPixelSize();
        UpdateCameraEffects();
        var up = Navigator.Up(Jd);
        if (_gyroStop.Processing)
        {
            _gyroStop.Target = up;
            _gyroStop.Update(delta);
        }

        if (_flight.Processing)
        {
            Fly(delta, up);
            return;
        }
        if (_zoom.Processing)
            Scale = _zoom.Update(delta);
        if (_infoState.Fade < 1)
            return;
        UpdateTrackedObject(selected);
        Zoom(selected);
        UpdateObserverNearFar();
        ProcessInteractiveTrajectory();
        if (!IsGyroOn)
            Turn(up);
    }

    protected override void OnLateUpdate() => ScreenPosKeeper.Remember(this, Jd, _timeManager);

    private void UpdateCameraEffects()
    {
        if (CameraEffects is not { } effects)
            return;
        effects.UpdateNeededEffects();
        if (effects.SceneObject.Active != effects.AnyEffectIsNeeded)
            effects.SceneObject.Active = effects.AnyEffectIsNeeded;
    }

    private void UpdateSolarPixelSize() => _maxSolarPixelSize = Height * 0.009745063456807944 / Tan;

    // Whatever clock and place have done since the last frame, the view keeps its direction over the horizon, or else its object its pixel.
    private void GoWithTheHorizon()
    {
        if (_infoState.Fade < 1)
            return;
        TurnTo(Carried());
        if (!GyroScopeControlling)
            ScreenPosKeeper.Apply(this, Jd);
    }

    private void Zoom(SkyObject? selected)
    {
        var (low, high) = ZoomLimits(selected);
        SettleOpenView(high);
        var asked = ObjectViewer.ClampedTan(UniversalTan + _stashTan, low, high);
        var tan = ((1 - RubberZoomStep) * UniversalTan) + (RubberZoomStep * asked);
        _stashTan -= tan - UniversalTan;
        if (tan != UniversalTan)
        {
            if ((_pointOfWheel ?? _pointBetweenFingers) is { } still && !ObjectInScreen(selected, Jd, tan > UniversalTan))
                ScreenPosKeeper.RememberZoomDirection(this, still - (new Vector2(SkyScreen.Width, SkyScreen.Height) / 2));
            var change = tan / UniversalTan;
            UniversalFieldOfView = (float)double.RadiansToDegrees(2 * Math.Atan(tan));
            (_deltaAngle, _mouseDelta) = (_deltaAngle * change, _mouseDelta * change);
            if (!GyroScopeControlling)
                ScreenPosKeeper.Apply(this, Jd);
        }
        if (!_touched)
            _stashTan = ((1 - RubberZoomStep) * asked) + (RubberZoomStep * Math.Clamp(asked, low, high)) - tan;
    }

    private (double Low, double High) ZoomLimits(SkyObject? selected)
    {
        var limit = NoSelectionLimit;
        var tan = HalfTan(limit);
        if (UniversalTan + _stashTan < tan)
        {
            if (selected != null)
                limit = Math.Min(limit, ClosestFov(selected));
            if (_trackedObject != null)
                limit = Math.Min(limit, ClosestFov(_trackedObject));
            if (selected is Star)
                limit = StarLimit;
            foreach (var type in _bodyTypes)
                limit = BetterThreshold(type, limit);
            if (_settings.ArtificialSatellites.Value != SatelliteModeType.Off)
                limit = BetterThreshold(SkyObjectType.Satellite, limit);
            if (selected is Satellite && _settings.TrajectoryVisible.Value == TrajectoryVisibility.RelativeToObserver)
                limit = Math.Max(limit, SatellitePathLimit);
            tan = Math.Min(tan, HalfTan(limit));
        }
        var least = HalfTan(MinFov);
        return (Math.Max(Math.Min(tan, _givenTan), least), Math.Max(HalfTan(MaxFov), least));
    }

    // An open view rests at 60 or at 90 degrees. A wheel that still turns is a hand on the sky.
    private void SettleOpenView(double widest)
    {
        var asked = UniversalTan + _stashTan;
        var usual = HalfTan(DefaultFov);
        if (_touched || _gyroStart.Processing || _reality?.Opened == true || Clock.Game - _wheelTime < WheelRestSeconds || asked <= usual || asked >= widest)
            return;
        _stashTan = (asked > (widest + usual) / 2 ? widest : usual) - UniversalTan;
    }

    private void Turn(Vector3D up)
    {
        var look = Navigator.LookRotation(Jd);
        var azimuth = AzimuthShift(_mousePos, _mouseDelta, look);
        var lift = LiftShift(_mousePos, _mouseDelta);
        _mouseDelta *= SpeedDecrease;

        double half = double.DegreesToRadians(_universalFov / 2), still = double.DegreesToRadians(_universalFov * 0.0005);
        var height = MathEx.RotationLiftOverHorizont(Rotation, look);
        var wanted = Math.Clamp(height + _deltaAngle.Y + lift, -LiftLimit - half, LiftLimit + half);
        var excess = Math.Abs(wanted) - LiftLimit;
        var rise = wanted - height - _deltaAngle.Y;
        if (excess > 0)
        {
            var limit = height > 0 ? LiftLimit : -LiftLimit;
            if (_touched)
                rise *= 1 - Math.Min(1, 2 * excess / half);
            else if (Math.Abs(wanted - limit) > still)
                rise = ((1 - RubberRotationStep) * wanted) + (RubberRotationStep * limit) - height - _deltaAngle.Y;
            else
                (_deltaAngle.Y, rise) = (limit - height, 0);
        }

        // Near the pole of the sky a small move would spin the view.
        var pole = MathEx.WorldToScreenPoint(height > 0 ? up : -up, Rotation, Tan);
        var damping = pole.Z > 0 ? Math.Clamp(2 * (pole - _mousePos).Length / Math.Min(SkyScreen.Width, SkyScreen.Height), 0, 1) : 1;
        _deltaAngle = new(MathEx.ToPI(_deltaAngle.X + (azimuth * damping)), _deltaAngle.Y + rise, 0);

        var step = _deltaAngle.Length > still ? _deltaAngle * RubberRotationStep : _deltaAngle;
        _deltaAngle -= step;
        if (_mouseDelta.Length < StillPixels)
            _isSliding = false;
        if (!_isSliding)
            _mouseDelta = default;
        if (step.X == 0 && step.Y == 0 && !_gyroStop.Processing)
            return;
        if (Righted(QuaternionD.AngleAxis(step.X, up) * QuaternionD.AngleAxis(step.Y, Rotation * Vector3D.Left) * Rotation) is { } turned)
            Rotation = turned;
    }

    /// <summary>Radians by which a finger's way across turns the view.</summary>
    private double AzimuthShift(Vector3D mousePosition, Vector3D mouseShift, QuaternionD navigatorRotation)
    {
        if (mouseShift.X == 0)
            return 0;
        var inverse = QuaternionD.Conjugate(navigatorRotation);
        var before = inverse * MathEx.ScreenToWorldPoint(mousePosition - new Vector3D(mouseShift.X, 0, 0), Rotation, Tan);
        var after = inverse * MathEx.ScreenToWorldPoint(mousePosition, Rotation, Tan);
        return MathEx.ToPI(Math.Atan2(before.X, before.Z) - Math.Atan2(after.X, after.Z));
    }

    private double LiftShift(Vector3D mousePosition, Vector3D mouseShift)
    {
        if (mouseShift.X == 0 && mouseShift.Y == 0)
            return 0;
        var before = MathEx.ScreenToWorldPoint(mousePosition - mouseShift, QuaternionD.Identity, Tan).Normalized;
        var after = MathEx.ScreenToWorldPoint(mousePosition, QuaternionD.Identity, Tan).Normalized;
        return Math.Asin(before.Y) - Math.Asin(after.Y);
    }
}
