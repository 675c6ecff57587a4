namespace Ostrel.NoctovaPro;

public sealed partial class ObjectViewer
{
    private const double FramesPerSecondOfStep = 50;

    /// <summary>One frame.</summary>
    public void Update()
    {
        var share = Math.Min(1, RubberStep * Math.Max(1, FramesPerSecondOfStep * Clock.Delta));
        Zoom(share);
        var step = Axis is { } axis && !_turn.Processing ? AxisStep(axis) : FreeStep(share);
        if (_turn.Processing)
        {
            _turn.src = step * _turn.src;
            _userRotation = _turn.Update(Clock.Delta);
        }
        else
            _userRotation = step * _userRotation;
        _mouseDelta = default;
        if (!_touched && BaseSpeed != 0)
            _userRotation = QuaternionD.AngleAxis(BaseSpeed * Clock.Delta, Axis ?? (Rotation * Vector3D.up)) * _userRotation;
    }

    private void Zoom(double share)
    {
        if (_zoom.Processing)
        {
            _userTan = _zoom.Update(Clock.Delta);
            return;
        }
        _userTan = double.Lerp(_userTan, ClampedTan(_targetTan, MinUserTan, MaxUserTan), share);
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
            more = QuaternionD.FromToRotation(Rotation * now, Rotation * before);
        }
        else
            more = QuaternionD.Slerp(QuaternionD.identity, _pendingTurn, RubberStep * SpeedDecrease);
        var pending = more * _pendingTurn;
        if (pending.w < 0)
            pending *= -1;
        var sine = new Vector3D(pending.x, pending.y, pending.z);
        var angle = 2 * Math.Atan2(sine.magnitude, pending.w);
        if (angle <= SmallestTurn)
        {
            _pendingTurn = QuaternionD.identity;
            return pending;
        }
        var axis = sine.normalized;
        _pendingTurn = QuaternionD.AngleAxis((1 - share) * angle, axis);
        return QuaternionD.AngleAxis(share * angle, axis);
    }

    private QuaternionD AxisStep(Vector3D axis)
    {
        var across = Vector3D.Cross(axis, Math.Abs(axis.x) < 0.9 * axis.magnitude ? Vector3D.right : Vector3D.up).normalized;
        var frame = QuaternionD.LookRotation(across, axis);
        var lift = MathEx.RotationLiftOverHorizont(Rotation, frame);
        var (x, y) = (RubberStep * SpeedDecrease * _pendingAngle.x, RubberStep * SpeedDecrease * _pendingAngle.y);
        if (_touched)
        {
            var (now, before) = TouchedPoints(_mousePos, _mouseDelta);
            var local = QuaternionD.Conjugate(frame) * Rotation;
            var (u1, u2) = (local * now, local * before);
            // Near a pole a small move would spin it.
            var calm = Math.Clamp((Math.Cos(Math.PI / 100) - Math.Max(Math.Abs(u1.y), Math.Abs(u2.y))) * 10 / _userTan, 0, 1);
            x = MathEx.toPI(Math.Atan2(u2.x, u2.z) - Math.Atan2(u1.x, u1.z)) * calm;
            y = Math.Asin(Math.Clamp(now.y, -1, 1)) - Math.Asin(Math.Clamp(before.y, -1, 1));
        }
        var highest = MinCameraLift is { } limit ? Math.Clamp(limit, -LargestLift, LargestLift) : LargestLift;
        _pendingAngle = new(MathEx.toPI(_pendingAngle.x + x), Math.Clamp(_pendingAngle.y + y, -LargestLift - lift, highest - lift), 0);
        var step = _pendingAngle.magnitude > 0.0005 * double.DegreesToRadians(FieldOfView) ? _pendingAngle * RubberStep : _pendingAngle;
        _pendingAngle -= step;
        return QuaternionD.AngleAxis(step.x, axis) * QuaternionD.AngleAxis(step.y, Rotation * Vector3D.left);
    }
}
