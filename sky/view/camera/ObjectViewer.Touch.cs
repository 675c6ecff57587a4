using System.Numerics;

namespace Ostrel.NoctovaPro;

public sealed partial class ObjectViewer
{
    private Vector3D Center => new(0, 0, CameraDistance);

    /// <summary>The tangent under which the sphere's edge is seen.</summary>
    private double Silhouette => Math.Tan(Math.Asin(Math.Min(ColliderRadius / CameraDistance, 1)));
    private static Vector2 Middle => new(SkyScreen.Width / 2f, SkyScreen.Height / 2f);

    public void OnBegin(Vector2 pos)
    {
        (_touched, _mouseScale, _mousePos) = (true, 1, pos);
        ForgetMovement();
        if (HitTestOnSphere(pos, out var point, 1))
            return;
        // A finger beside the object holds its edge.
        _mouseScale = CameraDistance * Silhouette / (point - Center).Length;
    }

    public void OnEnd() => _touched = false;

    public void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        if (!_turn.Processing)
            (_mousePos, _mouseDelta) = (pos, deltaPos);
    }

    public void OnSlide(Vector2 pos, Vector2 deltaPos) => OnMove(pos, deltaPos);

    public void OnWheel(float wheel)
    {
        if (!_zoom.Processing)
            _targetTan *= Math.Pow(2, -wheel);
    }

    /// <summary>Two fingers zoom by their distance and turn by their direction.</summary>
    public void OnMove2(ReadOnlySpan<Vector2> pos, ReadOnlySpan<Vector2> deltaPos)
    {
        var (before0, before1) = (pos[0] - deltaPos[0], pos[1] - deltaPos[1]);
        if (!_zoom.Processing)
        {
            var (before, now) = (Vector3D.Angle(Seen(before0), Seen(before1)), Vector3D.Angle(Seen(pos[0]), Seen(pos[1])));
            if (now > 0)
                _targetTan *= before / now;
        }
        if (_turn.Processing || Axis != null)
            return;
        _pendingTurn = QuaternionD.FromToRotation(Rotation * Across(pos[0], pos[1]), Rotation * Across(before0, before1)) * _pendingTurn;
    }

    /// <summary>The point of the sphere under a place of the screen; beside the sphere the point of the plane through its middle.</summary>
    public bool HitTestOnSphere(Vector2 pos, out Vector3D point, double scale)
    {
        var p = (pos - Middle) * (float)scale;
        var w = MathEx.ScreenCenteredToWorldPoint(new(p.X, p.Y, 0), QuaternionD.Identity, CalculateScreenTan(1));
        w *= CameraDistance / w.Z;
        var (aside, depth) = ((w.X * w.X) + (w.Y * w.Y), CameraDistance * CameraDistance);
        var hit = (ColliderRadius * ColliderRadius * (depth + aside)) - (aside * depth);
        point = hit >= 0 ? w * ((depth - Math.Sqrt(hit)) / (depth + aside)) : w;
        return hit >= 0;
    }

    private static Vector3D Across(Vector2 to, Vector2 from)
    {
        const float TooClose = 1e-5f;
        var v = to - from;
        return v.Length() < TooClose ? default : Vector2.Normalize(v);
    }

    private Vector3D Seen(Vector2 pos) => MathEx.ScreenToWorldPoint(new(pos.X, pos.Y, 1), QuaternionD.Identity, ScreenTan);

    // Where the finger holds the sphere now and where it held it before, from the middle.
    private (Vector3D Now, Vector3D Before) TouchedPoints(Vector2 pos, Vector2 delta)
    {
        if (Axis == null && delta != Vector2.Zero)
        {
            var way = Vector2.Normalize(delta);
            var off = pos - Middle;
            var along = way * Vector2.Dot(way, off);
            if (along != Vector2.Zero)
                pos = Middle + (Vector2.Normalize(along) * off.Length());
        }
        return (Held(pos), Held(pos - delta));
    }

    /// <summary>Towards the point of the sphere that a finger holds, from its middle.</summary>
    /// <remarks>Where the surface is seen at a slant, and beside it, it rolls on steadily: at the edge itself the smallest move would spin it.</remarks>
    private Vector3D Held(Vector2 pos)
    {
        // In radii as seen, and in radians for each of them.
        const double Slant = 0.7, Roll = 1.4;
        var radius = Silhouette / CalculateScreenTan(1) * SkyScreen.Height / 2;
        var reach = Vector2.Distance(pos, Middle) * _mouseScale / radius;
        HitTestOnSphere(pos, out var point, _mouseScale * Math.Min(1, Slant / reach));
        var held = (point - Center).Normalized;
        if (reach <= Slant)
            return held;
        var angle = Vector3D.Angle(Vector3D.Back, held) + (Roll * (reach - Slant));
        var aside = new Vector3D(held.X, held.Y, 0).Normalized;
        return (Math.Cos(angle) * Vector3D.Back) + (Math.Sin(angle) * aside);
    }
}
