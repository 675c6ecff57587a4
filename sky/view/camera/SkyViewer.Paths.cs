using System.Collections;
using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// A finger that rests on a drawn path takes hold of it: time moves to the pressed point, and the object can be pulled along.
public sealed partial class SkyViewer
{
    private const float HoldSeconds = 0.5f;
    private const float MinimalMoveInches = 0.005f;
    private const float ClickRadiusInches = 0.2f;
    private const float MoveRadiusInches = 1;
    private const float BorderInches = 0.4f;
    private const float MovementSeconds = 0.2f;
    private const float FeedbackDelaySeconds = 0.1f;

    /// <summary>Stands for "still moving" until the next frame has taken a step.</summary>
    private const double PendingShift = 1e-10;

    private ITrajectoryManager? _trajectoryManager;
    private ITrajectory? _activePath;
    private IEnumerator? _movement;
    private Vector2? _movementStart;
    private Vector2 _pathPos;
    private double _heldSeconds;
    private double _jdShift;
    private double _jdCorrection;
    private double _scrollShift;
    private double? _quantizedJd;
    private bool _canPull;
    private bool _isHeld;

    public ITrajectoryObject? InteractiveTrajectoryObject => _heldSeconds >= HoldSeconds ? _activePath?.TrajectoryObject : null;
    public double InteractiveTrajectoryTime => _heldSeconds - HoldSeconds;
    public bool IsAnimatingTrajectoryMovement => _isHeld || _movement != null;

    private static float ClickRadius => ClickRadiusInches * Device.Dpi;

    public bool TrajectoryHitTest(Vector2 pos) => _trajectoryManager?.HitTest(pos, ClickRadius, out _, out _) == true;

    /// <summary>The end of a hold is no click, wherever the path has gone meanwhile.</summary>
    public bool TrajectoryClick(Vector2 pos) => _isHeld;

    private void TrajectoryBegin(Vector2 pos)
    {
        (_activePath, _canPull, _pathPos, _isHeld) = (null, false, pos, false);
        _heldSeconds = 0;
        _jdShift = 0;
        _jdCorrection = 0;
        _scrollShift = 0;
        _quantizedJd = null;
        _movementStart = null;
        if (InputWrapper.TouchCount > 1 || (GyroScopeControlling && _settings.TrajectoryVisible.Value == TrajectoryVisibility.Classic))
            return;
        if (_trajectoryManager?.HitTest(pos, ClickRadius, out _, out _activePath) != true)
            return;
        _canPull = IsNearObject(pos) && _activePath!.TrajectoryObject is RelativeTrajectoryObject;
    }

    private void ReleasePath() => (_activePath, _isHeld) = (null, false);

    /// <summary>Whether the move belongs to the path; else the sky turns.</summary>
    private bool TrajectoryMove(Vector2 pos, Vector2 deltaPos)
    {
        if (_activePath == null)
            return false;
        if (_heldSeconds < HoldSeconds)
        {
            if (deltaPos.Length() > MinimalMoveInches * Device.Dpi)
                _activePath = null;
            return false;
        }
        if (!_canPull)
            return false;
        _pathPos = pos;
        if (_jdShift != 0)
            return true;
        var reach = MoveRadiusInches * Device.Dpi;
        if (!_activePath.HitTest(pos - deltaPos, out var from, out var fromDistance)
            || !_activePath.HitTest(pos, out var to, out var toDistance) || fromDistance >= reach || toDistance >= reach)
        {
            _activePath = null;
            return false;
        }
        _timeManager.NowMode = false;
        (_jdShift, _jdCorrection) = (to - from, from - Jd);
        // As far as a finger goes that moves an inch a second.
        if (deltaPos != Vector2.Zero)
            _scrollShift = _jdShift * (Device.Dpi / 60) / deltaPos.Length();
        return true;
    }

    private void ProcessInteractiveTrajectory()
    {
        // The finger still holds the path at its end, and may pull it then.
        if (_movement?.MoveNext() == false)
            _movement = null;
        if (_activePath?.TrajectoryObject is not { } source)
            return;
        _heldSeconds += Clock.Delta;
        if ((_canPull || _isHeld) && (_jdShift != 0 || _jdCorrection != 0))
            Pull(source);
        else if (_heldSeconds >= HoldSeconds && (!_canPull || _isHeld))
            MoveToFinger(source);
        else if (_heldSeconds >= HoldSeconds && _canPull)
            ConfirmHold();
    }

    private void Pull(ITrajectoryObject source)
    {
        StopMovement();
        if (IsScrollingNeeded(source) && SetTimeAndKeepScreenPos(GetQuantizedJD(_scrollShift, source), source))
            (_jdShift, _jdCorrection) = (PendingShift, 0);
        else
        {
            var part = _jdCorrection * Math.Min(LongestStep, Clock.Delta) * 2;
            _jdCorrection -= part;
            SetTimeAndKeepDirection(GetQuantizedJD(part + _jdShift, source));
            _jdShift = 0;
        }
        _activePath?.Update(true, Jd);
    }

    private void MoveToFinger(ITrajectoryObject source)
    {
        if (_movementStart is { } start && Vector2.DistanceSquared(start, _pathPos) < Device.Dpi)
            return;
        StopMovement();
        _movementStart = _pathPos;
        _canPull = source is RelativeTrajectoryObject;
        if (_activePath!.HitTest(_pathPos, out var jd, out var distance) && distance < ClickRadius && (_canPull || !IsNearObject(_pathPos)) && jd != Jd)
            _movement = Movement(_activePath, jd - Jd, _pathPos);
        ConfirmHold();
    }

    private void ConfirmHold()
    {
        if (_isHeld)
            return;
        _isHeld = true;
        FeedbackEngine.Prepare();
        Run(GiveFeedback());
    }

    private static IEnumerator GiveFeedback()
    {
        yield return Wait.Seconds(FeedbackDelaySeconds);
        FeedbackController.Feedback(FeedbackSources.InteractiveTrajectory);
    }

    // One step a frame, at the same point of it as all else that sets the clock. An orbit turns and shifts with the date: its body doesn't come
    // where the orbit has shown it, so it is led to the finger.
    private IEnumerator Movement(ITrajectory path, double days, Vector2 finger)
    {
        var to = new Vector3D(finger.X - (Width / 2), finger.Y - (Height / 2), 1);
        var from = path.TrajectoryObject is { } its ? WorldToScreenCenteredPoint(Drawn(its, Jd, Jd) - Position) : default;
        if (from.Z <= 0)
            from = to;
        if (path.TrajectoryObject is { } orbit && GoesByDays(orbit))
            days = Math.Round(days);
        for (double seconds = 0, part = 0; part < 1 && path.TrajectoryObject is { } source;)
        {
            seconds += Clock.Delta;
            var next = Math.Min(1, seconds / MovementSeconds);
            SetTimeAndKeepDirection(GetQuantizedJD(days * (next - part), source));
            part = next;
            if (source is not RelativeTrajectoryObject)
                Bring(Drawn(source, Jd, Jd) - Position, (from * (1 - part)) + (to * part));
            path.Update(true, Jd);
            yield return null;
        }
    }

    private void StopMovement()
    {
        if (_movement != null)
            (_movement, _movementStart) = (null, null);
    }

    private bool IsNearObject(Vector2 pos)
    {
        if (_activePath?.TrajectoryObject is not { } source)
            return false;
        var place = Drawn(source, Jd, Jd);
        var screen = MathEx.WorldToScreenPoint(place - Position, Rotation, Tan);
        var size = SkyUtils.PixelSizeByRadius(Height, Tan, source.TrajectoryObjectSize(Jd, this, false), place.Length);
        return screen.Z > 0 && Vector2.Distance((Vector2)screen, pos) < size + ClickRadius;
    }

    // At the edge of the window the sky goes on under the resting finger, as long as the object would otherwise leave.
    private bool IsScrollingNeeded(ITrajectoryObject source)
    {
        var border = BorderInches * Device.Dpi;
        if (_scrollShift == 0 || ToBorder(_pathPos) >= border)
            return false;
        var now = ObjectToBorder(source, Jd);
        return now < border && now < ObjectToBorder(source, Jd - _scrollShift);
    }

    private float ObjectToBorder(ITrajectoryObject source, double jd)
    {
        var screen = MathEx.WorldToScreenPoint(Drawn(source, Jd, jd) - Position, Rotation, Tan);
        return screen.Z <= 0 ? float.MaxValue : ToBorder((Vector2)screen);
    }

    private static float ToBorder(Vector2 pos)
    {
        var insets = SafeZones.GetInterfaceSafeZoneInsets();
        return Math.Min(Math.Min(pos.X - insets.Left, SkyScreen.Width - insets.Right - pos.X),
            Math.Min(pos.Y - insets.Bottom, SkyScreen.Height - insets.Top - pos.Y));
    }

    /// <summary>On long paths time goes by whole days, sidereal days or years, or the stars would flicker past.</summary>
    public double GetQuantizedJD(double shift, ITrajectoryObject source)
    {
        const double SiderealDay = 0.9972695663290856;
        if (!GoesByDays(source))
        {
            _quantizedJd = null;
            return Jd + shift;
        }
        var days = DaysInScreen(source);
        _quantizedJd = (_quantizedJd ?? Jd) + shift;
        var offset = _quantizedJd.Value - Jd;
        if (days < 365)
            return Jd + Whole(offset);
        if (days > 3650)
            return Jd + (365 * Whole(offset / 365));
        var date = Jd + (SiderealDay * Whole(offset / SiderealDay));
        return date - (Vector3D.SignedAngle(Level(source, Jd), Level(source, date), Vector3D.Up) * SiderealDay / (2 * Math.PI));
    }

    // Hours would turn the landscape round the observer. Close by, nobody sees it.
    private bool GoesByDays(ITrajectoryObject source) => source is not RelativeTrajectoryObject && DaysInScreen(source) > 1;

    // Small parts may add up to a hair less.
    private static double Whole(double units) => Math.Truncate(units + Math.CopySign(1e-6, units));

    // Along the ecliptic. Places are counted from the Earth.
    private Vector3D Level(ITrajectoryObject source, double jd)
    {
        var v = Drawn(source, jd, jd);
        return new(v.X, 0, v.Z);
    }

    private double DaysInScreen(ITrajectoryObject source)
    {
        var step = source.TrajectoryPeriod(Jd) / 360;
        var observer = Navigator.Position(Jd);
        var angle = double.RadiansToDegrees(Vector3D.Angle(Drawn(source, Jd, Jd) - observer, Drawn(source, Jd, Jd + step) - observer));
        return _universalFov / (angle / step) * Math.Min(SkyScreen.Width, SkyScreen.Height) / UniversalHeight;
    }
}
