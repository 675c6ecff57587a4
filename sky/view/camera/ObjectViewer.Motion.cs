/*
 * Moves the view of an object by one frame: zoom first, then rotation. Drags are gathered as a
 * pending turn, of which each frame carries out a part, so the view trails the pointer and glides
 * on after release. FreeStep does this for any direction, while AxisStep keeps to an axis and
 * limits the lift. A running animation in _zoom or _turn takes precedence, though drags still
 * shift the turn.
 */
namespace Ostrel.NoctovaPro;

public sealed partial class ObjectViewer
{
    private const double FramesPerSecondOfStep = 50;

    /// <summary>One frame.</summary>
    public void Update()
    {
        // Slow frames take a larger share: at 25 frames a second the factor is 50 * 0.04 = 2, and
        // from 50 frames upwards it stays 1. The limit of 1 prevents overshooting.
        var share = Math.Min(1, RubberStep * Math.Max(1, FramesPerSecondOfStep * Clock.Delta));
        Zoom(share);
        var step = Axis is { } axis && !_turn.Processing ? AxisStep(axis) : FreeStep(share);
        if (_turn.Processing)
        {
            // The animation overwrites _userRotation, so the user's step has to go into its
            // starting point to have an effect.
            _turn.Src = step * _turn.Src;
            _userRotation = _turn.Update(Clock.Delta);
        }
        else
            _userRotation = step * _userRotation;
        // Used up, so that a pointer at rest does not repeat its last move.
        _mouseDelta = default;
        if (!_touched && BaseSpeed != 0)
            _userRotation = QuaternionD.AngleAxis(BaseSpeed * Clock.Delta, Axis ?? (Rotation * Vector3D.Up)) * _userRotation;
    }

    private void Zoom(double share)
    {
        if (_zoom.Processing)
        {
            _userTan = _zoom.Update(Clock.Delta);
            return;
        }
        _userTan = double.Lerp(_userTan, ClampedTan(_targetTan, MinUserTan, MaxUserTan), share);
        // A target beyond the limits is drawn back only after release: with a maximum of 1 and a
        // share of 0.2, 1.5 becomes 1.4.
        if (!_touched)
            _targetTan = double.Lerp(_targetTan, Math.Clamp(_targetTan, MinUserTan, MaxUserTan), share);
    }

    // What is left of a flick first grows a little and then gives a part of itself: so the object keeps turning and slows down.
    private QuaternionD FreeStep(double share)
    {
        QuaternionD more;
        if (_touched)
        {
            var (now, before) = TouchedPoints(_mousePos, _mouseDelta);
            // Turning from the new point to the old one keeps the grabbed direction under the
            // pointer.
            more = QuaternionD.FromToRotation(Rotation * now, Rotation * before);
        }
        else
            more = QuaternionD.Slerp(QuaternionD.Identity, _pendingTurn, RubberStep * SpeedDecrease);
        var pending = more * _pendingTurn;
        // A quaternion and its negative are the same rotation; a positive W selects the one of at
        // most half a turn.
        if (pending.W < 0)
            pending *= -1;
        var sine = new Vector3D(pending.X, pending.Y, pending.Z);
        var angle = 2 * Math.Atan2(sine.Length, pending.W);
        // The tiny rest is given whole, which ends the motion and avoids normalizing a vector of
        // almost no length.
        if (angle <= SmallestTurn)
        {
            _pendingTurn = QuaternionD.Identity;
            return pending;
        }
        var axis = sine.Normalized;
        // With 10 degrees pending and a share of 0.2, 2 are turned now and 8 remain.
        _pendingTurn = QuaternionD.AngleAxis((1 - share) * angle, axis);
        return QuaternionD.AngleAxis(share * angle, axis);
    }

    private QuaternionD AxisStep(Vector3D axis)
    {
        // Uses another helper when the axis lies close to X, since the cross product of parallel
        // vectors has no direction.
        var across = Vector3D.Cross(axis, Math.Abs(axis.X) < 0.9 * axis.Length ? Vector3D.Right : Vector3D.Up).Normalized;
        var frame = QuaternionD.LookRotation(across, axis);
        var lift = MathEx.RotationLiftOverHorizont(Rotation, frame);
        var (x, y) = (RubberStep * SpeedDecrease * _pendingAngle.X, RubberStep * SpeedDecrease * _pendingAngle.Y);
        if (_touched)
        {
            var (now, before) = TouchedPoints(_mousePos, _mouseDelta);
            var local = QuaternionD.Conjugate(frame) * Rotation;
            var (u1, u2) = (local * now, local * before);
            // Near a pole a small move would spin it.
            var calm = Math.Clamp((Math.Cos(Math.PI / 100) - Math.Max(Math.Abs(u1.Y), Math.Abs(u2.Y))) * 10 / _userTan, 0, 1);
            x = MathEx.ToPI(Math.Atan2(u2.X, u2.Z) - Math.Atan2(u1.X, u1.Z)) * calm;
            y = Math.Asin(Math.Clamp(now.Y, -1, 1)) - Math.Asin(Math.Clamp(before.Y, -1, 1));
        }
        var highest = MinCameraLift is { } limit ? Math.Clamp(limit, -LargestLift, LargestLift) : LargestLift;
        // Counts the present lift in, so what is pending cannot end past a limit: at 80 degrees
        // with 85 allowed, at most 5 may wait.
        _pendingAngle = new(MathEx.ToPI(_pendingAngle.X + x), Math.Clamp(_pendingAngle.Y + y, -LargestLift - lift, highest - lift), 0);
        // Below a threshold that shrinks with the field, the whole rest is taken at once, so the
        // glide comes to an end.
        var step = _pendingAngle.Length > 0.0005 * double.DegreesToRadians(FieldOfView) ? _pendingAngle * RubberStep : _pendingAngle;
        _pendingAngle -= step;
        return QuaternionD.AngleAxis(step.X, axis) * QuaternionD.AngleAxis(step.Y, Rotation * Vector3D.Left);
    }
}
