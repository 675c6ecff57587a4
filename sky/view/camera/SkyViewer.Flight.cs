using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public sealed partial class SkyViewer
{
    private const float FlightSeconds = 1;
    private const float UnZoomSeconds = 0.5f;

    // Radians: no flight turns so far in a frame.
    private const double Leap = 0.17;

    // Direction and zoom scale.
    private readonly AnimatedVector4D _flight = new();
    private readonly AnimatedFloat _zoom = new();
    private SkyObject? _targetObject;
    private Vector3D _targetStartOnScreen;

    // Over the horizon, or the view would lean while the clock runs.
    private QuaternionD _flightStart = QuaternionD.Identity;
    private Action<float>? _flightProgressed;

    public void SetObserverCamera(SkyObject obj, float scale, Action? complete = null)
    {
        _targetObject = obj;
        var direction = obj.GetDirection(Navigator.Position(Jd), Jd, Navigator);
        _targetStartOnScreen = WorldToScreenCenteredPoint(direction);
        StartFlight(direction, scale, complete);
    }

    public void SetObserverCamera(SkyObject obj, float scale, Action<float>? progressChanged, Action? complete)
    {
        SetObserverCamera(obj, scale, complete);
        _flightProgressed = progressChanged;
    }

    public void SetObserverCamera(Vector3D direction, float scale, Action? complete = null)
    {
        (_targetObject, _targetStartOnScreen) = (null, default);
        HoldZoom(scale);
        StartFlight(direction, scale, complete);
    }

    /// <summary>Eases the field of view to a new one.</summary>
    public void UnZoom(float toFov)
    {
        if (_zoom.Processing)
            _zoom.Target = ScaleByFov(toFov);
        else
            _zoom.StartAnimation(ScaleByFov(toFov), Scale, Curve.NonLinear, UnZoomSeconds);
    }

    private static Vector3D Direction(Vector4D v) => new(v.X, v.Y, v.Z);

    private void StartFlight(Vector3D direction, float scale, Action? complete)
    {
        _flightStart = OverHorizon;
        _flight.OnFinish = complete == null ? null : new(complete);
        _flightProgressed = null;

        // What a turn of the wheel had still to zoom would come on top of the new field.
        _stashTan = 0;
        _flight.StartAnimation(new(direction.X, direction.Y, direction.Z, scale), new(Forward.X, Forward.Y, Forward.Z, Scale), Curve.NonLinear, FlightSeconds);
    }

    private void Fly(float delta, Vector3D up)
    {
        // A target may move while the view is on its way.
        var to = _targetObject?.GetDirection(Navigator.Position(Jd), Jd, Navigator) ?? Direction(_flight.Target);
        var (start, arrival) = (_horizon * _flightStart, QuaternionD.LookRotation(to, up));
        var (scale, startScale) = (_flight.Target.W, _flight.Src.W);
        _flight.Target = new(to.X, to.Y, to.Z, scale);
        _flight.Update(delta);

        // Off the screen and to be zoomed in on: first the turn, then the zoom.
        var turnsFirst = !InScreen(_targetStartOnScreen) && _targetObject is { } target && target is not Constellation && scale > startScale;
        if (!turnsFirst)
            Scale = (float)_flight.Current.W;

        var progress = _flight.Progress;
        if (progress >= 1)
            Rotation = arrival;
        else if (_infoState.IsInfoMode)
            Rotation = QuaternionD.Slerp(start, arrival, progress);
        else if (!SlideOnScreen(_gyroStop.Processing ? _gyroStop.Current.Normalized : up))
            Rotation = TurnTowards(start, to, progress, up);

        if (turnsFirst && WorldToScreenCenteredPoint(to) is var seen && InScreen(seen))
        {
            var left = Math.Max(_flight.PartLeft, 0.5f);
            (_targetStartOnScreen, _flightStart) = (seen, OverHorizon);
            _flight.StartAnimation(_flight.Target, new(Forward.X, Forward.Y, Forward.Z, Scale), Curve.Linear, left);
        }
        if (_flight.Processing)
            _flightProgressed?.Invoke(turnsFirst ? 0 : progress);
        if (_infoState.FadeOf(_trackedObject) >= 1 || BadCaseRendering(_trackedObject, Jd))
            UpdateObserverNearFar();
        (_deltaAngle, _mouseDelta) = (default, default);
    }

    // Level when the view was level; as far as it was tilted, the tilt fades with the way.
    private static QuaternionD TurnTowards(QuaternionD start, Vector3D to, float progress, Vector3D up)
    {
        var from = start * Vector3D.Forward;
        var part = QuaternionD.Slerp(QuaternionD.Identity, QuaternionD.FromToRotation(from, to), progress);
        var tilt = Math.Abs(Vector3D.Dot(up, start * Vector3D.Right)) * (1 - progress);
        return QuaternionD.Slerp(QuaternionD.LookRotation(part * from, up), part * start, tilt);
    }

    // What is on the screen slides straight to the middle.
    private bool SlideOnScreen(Vector3D up)
    {
        if (!InScreen(_targetStartOnScreen))
            return false;
        var place = (_targetStartOnScreen * (1 - _flight.Progress)) + (new Vector3D(0.5, 0.5, 1) * _flight.Progress);

        // Overhead the level view that shows it there may look to another side.
        if (ScreenPosKeeper.RotationByDirAndScreen(this, Jd, Direction(_flight.Target), place, up) is not { } rotation
            || Vector3D.Angle(rotation * Vector3D.Forward, Forward) > Leap)
            return false;
        Rotation = rotation;
        return true;
    }

    /// <summary>The program is set aside: whatever is on its way arrives.</summary>
    protected override void OnPause(bool paused)
    {
        if (!paused)
            return;
        StopGyroAnimations();
        if (_flight.Processing)
        {
            var to = Direction(_flight.Target);
            _flightProgressed?.Invoke(1);
            _flight.StartAnimation(_flight.Target, _flight.Current, Curve.NonLinear, 0);
            LookAt(to);
        }
        if (!_zoom.Processing)
            return;
        var scale = _zoom.Target;
        _zoom.StopAnimation();
        Scale = scale;
    }
}
