using System.Numerics;

namespace Ostrel;

/// <summary>Single-precision functions: angles that must meet, damped steps, points in an object's space, crossing lines. Angles are in radians.</summary>
public static class Mathfx
{
    public static Quaternion Conjugate(Quaternion q) => Quaternion.Conjugate(q);

    /// <summary>The rotation of a matrix without scale.</summary>
    public static Quaternion QuaternionFromMatrix(in Matrix4 m)
    {
        static float Half(float square) => MathF.Sqrt(MathF.Max(0, square)) / 2;
        static float Signed(float size, float sign) => sign < 0 ? -size : size;
        return new(
            Signed(Half(1 + m[0, 0] - m[1, 1] - m[2, 2]), m[2, 1] - m[1, 2]),
            Signed(Half(1 - m[0, 0] + m[1, 1] - m[2, 2]), m[0, 2] - m[2, 0]),
            Signed(Half(1 - m[0, 0] - m[1, 1] + m[2, 2]), m[1, 0] - m[0, 1]),
            Half(1 + m[0, 0] + m[1, 1] + m[2, 2]));
    }

    /// <summary>From right-handed Euler angles to left-handed ones.</summary>
    public static Quaternion Rh2Lh(Quaternion q)
    {
        var angles = q.EulerDegrees();
        return Rotations.Euler(angles.X, -angles.Y, -angles.Z);
    }

    public static Quaternion Rh2Lh2(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    public static Quaternion Rh2LhAndConjugate(Quaternion q) => new(-q.X, q.Y, q.Z, q.W);

    /// <summary>Not limited to what lies between.</summary>
    public static double Lerp(double start, double end, float value) => (value * end) + ((1 - value) * start);

    public static double Clamp(double v, double min, double max) => v < min ? min : v > max ? max : v;

    /// <summary>The angle equal to <paramref name="fromAngle"/>, give or take full turns, that lies next to <paramref name="toAngle"/>.</summary>
    public static float CorrectFromAngle(float fromAngle, float toAngle)
    {
        var up = MathEx.CircleRemainder(toAngle - fromAngle);
        var down = MathEx.CircleRemainder(fromAngle - toAngle);
        return up < down ? toAngle - up : toAngle + down;
    }

    /// <summary>The shorter turn that leads from one angle to the other, with its sign.</summary>
    public static float CorrectFromAngle2(float fromAngle, float toAngle)
    {
        var turn = MathEx.CircleRemainder(toAngle) - MathEx.CircleRemainder(fromAngle);
        return MathF.Abs(turn) <= MathF.PI ? turn : turn > 0 ? turn - MathF.Tau : turn + MathF.Tau;
    }

    /// <summary><paramref name="toAngle"/>, moved by a full turn where the way from the other angle would lead round the long side.</summary>
    public static float FindNearestAngle(float fromAngle, float toAngle)
    {
        var (a, b) = (MathEx.CircleRemainder(toAngle), MathEx.CircleRemainder(fromAngle));
        return MathF.Abs(a - b) <= MathF.PI ? toAngle : a > b ? toAngle - MathF.Tau : toAngle + MathF.Tau;
    }

    /// <summary>1 when the shorter turn increases the angle, else -1.</summary>
    public static int RotateDirection(float fromAngle, float toAngle)
    {
        var (a, b) = (MathEx.CircleRemainder(toAngle), MathEx.CircleRemainder(fromAngle));
        var isIncrease = a > b;
        return MathF.Abs(a - b) > MathF.PI != isIncrease ? 1 : -1;
    }

    /// <summary>A mean of two angles in degrees along the shorter arc; <paramref name="coef"/> is the weight of the first.</summary>
    public static float RecalcMediumAngleInDegrees(float a1, float a2, float coef)
    {
        var a = MathEx.CircleRemainder(a1 * Rotations.Degree);
        var b = MathEx.CircleRemainder(a2 * Rotations.Degree);
        if (a < b)
        {
            a += MathF.Tau;
        }

        if (a - b > MathF.PI)
        {
            b += MathF.Tau;
        }

        return MathEx.CircleRemainder((a * coef) + ((1 - coef) * b)) * 57.29578f;
    }

    public static float RandomNumber(Random random, float min, float max) => ((max - min) * random.Next(0, 100000) / 100000) + min;

    /// <summary>
    /// A critically damped step to the target: faster the nearer it is in proportion,
    /// and onto it within a hundredth. True when it was there already.
    /// </summary>
    /// <param name="time">Seconds for about two thirds of a way that begins at zero.</param>
    /// <param name="deltaTime">Seconds of this frame.</param>
    public static bool SmoothDamp(ref float val, float target, ref float speed, float time, float deltaTime)
    {
        if (val == target)
        {
            speed = 0;
            return true;
        }

        var rest = target == 0 ? val : MathF.Abs(val - target) / MathF.Max(MathF.Abs(val), MathF.Abs(target));
        val = rest > 0.01f ? Damp(val, target, ref speed, MathF.Max(rest * time, 1e-4f), deltaTime) : target;
        return false;
    }

    /// <summary>Not limited to either range.</summary>
    public static float RemapToRange(float val, float old_min, float old_max, float min, float max) =>
        ((val - old_min) / (old_max - old_min) * (max - min)) + min;

    public static Vector3 TransformPoint(Vector3 point, Vector3 position, Quaternion rotation, Vector3 lossyScale) =>
        position + Vector3.Transform(point * lossyScale, rotation);

    public static Vector3 InverseTransformPoint(Vector3 point, Vector3 position, Quaternion rotation, Vector3 lossyScale) =>
        Vector3.Transform(point - position, Quaternion.Inverse(rotation)) / lossyScale;

    /// <summary>Whether the lines from p1 to p2 and from p3 to p4 cross; parallel ones don't.</summary>
    public static bool FasterLineSegmentIntersection(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4) => Cross(p1, p2, p3, p4, out _, out _);

    /// <summary>The same with the crossing point, which is moved by half a unit away from p1: it is meant for whole pixels.</summary>
    public static bool LineIntersection(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4, ref Vector2 intersection)
    {
        if (!Overlap(p1.X, p2.X, p3.X, p4.X) || !Overlap(p1.Y, p2.Y, p3.Y, p4.Y) || !Cross(p1, p2, p3, p4, out var f, out var alpha))
        {
            return false;
        }

        var way = (p2 - p1) * alpha;
        intersection = p1 + new Vector2(Halved(way.X, f), Halved(way.Y, f));
        return true;
    }

    public static bool SameSign(float a, float b) => a * b >= 0;

    private static float Damp(float value, float target, ref float speed, float smoothTime, float deltaTime)
    {
        // The exact motion of a critically damped spring whose force is constant over the frame.
        var omega = 2 / smoothTime;
        var decay = MathF.Exp(-omega * deltaTime);
        var distance = value - target;
        var push = (speed + (omega * distance)) * deltaTime;
        speed = (speed - (omega * push)) * decay;
        var next = target + ((distance + push) * decay);
        if (distance < 0 != next > target)
        {
            return next;
        }

        speed = 0;
        return target;
    }

    private static bool Cross(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4, out float f, out float alpha)
    {
        var (a, b, c) = (p2 - p1, p3 - p4, p1 - p3);
        f = (a.Y * b.X) - (a.X * b.Y);
        alpha = (b.Y * c.X) - (b.X * c.Y);
        var beta = (a.X * c.Y) - (a.Y * c.X);
        return f > 0 ? alpha >= 0 && alpha <= f && beta >= 0 && beta <= f : f < 0 && alpha <= 0 && alpha >= f && beta <= 0 && beta >= f;
    }

    private static bool Overlap(float a1, float a2, float b1, float b2) =>
        MathF.Max(a1, a2) >= MathF.Min(b1, b2) && MathF.Max(b1, b2) >= MathF.Min(a1, a2);

    private static float Halved(float way, float f) => (way + (f * way >= 0 ? f / 2 : -f / 2)) / f;
}
