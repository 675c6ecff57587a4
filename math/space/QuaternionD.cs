using System.Numerics;
using System.Runtime.CompilerServices;

namespace Ostrel;

/// <summary>A rotation in double precision; a * b applies b first. Angles are in radians unless a name says degrees.</summary>
/// <remarks>Members that bend a rotation towards something else are in QuaternionD.Turning.cs.</remarks>
public partial struct QuaternionD(double x, double y, double z, double w)
{
    private const double Deg2Rad = 0.017453292519943295;
    private const double Rad2Deg = 57.29577951308232;

    public double x = x;
    public double y = y;
    public double z = z;
    public double w = w;

    public static QuaternionD identity => new(0, 0, 0, 1);

    public readonly QuaternionD normalized => this * (1 / Math.Sqrt(Dot(this, this)));

    /// <summary>Pitch, yaw and roll in degrees: the exact inverse of <see cref="EulerDeg"/>.</summary>
    public Vector3D eulerAnglesD
    {
        readonly get => new Vector3D(
            Math.Asin(Math.Clamp(2 * ((x * w) - (z * y)), -1, 1)),
            Math.Atan2(2 * ((z * x) + (y * w)), 1 - (2 * ((x * x) + (y * y)))),
            Math.Atan2(2 * ((x * y) + (z * w)), 1 - (2 * ((z * z) + (x * x))))) * Rad2Deg;
        set => this = EulerDeg(value.x, value.y, value.z);
    }

    /// <summary>The same in single precision, each angle from 0 to 360 degrees, as the scene shows them.</summary>
    public Vector3D eulerAngles
    {
        readonly get => ((Quaternion)this).EulerDegrees();
        set => this = Rotations.Euler((Vector3)value);
    }

    public static double Dot(QuaternionD a, QuaternionD b) => (a.x * b.x) + (a.y * b.y) + (a.z * b.z) + (a.w * b.w);

    /// <summary>How far b is turned from a: 0 to π.</summary>
    public static double Angle(QuaternionD a, QuaternionD b) => 2 * Math.Acos(Math.Min(Math.Abs(Dot(a, b)), 1));

    /// <summary>No turn when the axis has no length.</summary>
    public static QuaternionD AngleAxis(double angle, Vector3D axis)
    {
        var length = axis.magnitude;
        if (!(length > 0))
        {
            return identity;
        }

        var (sin, cos) = Math.SinCos(angle / 2);
        axis *= sin / length;
        return new(axis.x, axis.y, axis.z, cos);
    }

    public static QuaternionD XRotation(double r) => new(Math.Sin(r / 2), 0, 0, Math.Cos(r / 2));

    public static QuaternionD YRotation(double r) => new(0, Math.Sin(r / 2), 0, Math.Cos(r / 2));

    public static QuaternionD ZRotation(double r) => new(0, 0, Math.Sin(r / 2), Math.Cos(r / 2));

    /// <summary>Ry(yaw) · Rx(pitch) · Rz(roll).</summary>
    public static QuaternionD EulerRad(double pitch, double yaw, double roll)
    {
        var (sp, cp) = Math.SinCos(pitch / 2);
        var (sy, cy) = Math.SinCos(yaw / 2);
        var (sr, cr) = Math.SinCos(roll / 2);
        return new QuaternionD(
            (sp * cy * cr) + (cp * sy * sr),
            (cp * sy * cr) - (sp * cy * sr),
            (cp * cy * sr) - (sp * sy * cr),
            (cp * cy * cr) + (sp * sy * sr)).normalized;
    }

    public static QuaternionD EulerDeg(double pitch, double yaw, double roll) => EulerRad(pitch * Deg2Rad, yaw * Deg2Rad, roll * Deg2Rad);

    /// <summary>The inverse of a unit quaternion.</summary>
    public static QuaternionD Conjugate(QuaternionD q) => new(-q.x, -q.y, -q.z, q.w);

    /// <inheritdoc cref="Conjugate"/>
    public static QuaternionD Inverse(QuaternionD q) => Conjugate(q);

    /// <summary>The inverse whatever the length, zero excepted.</summary>
    public readonly QuaternionD Inverse() => Conjugate(this) * (1 / Dot(this, this));

    /// <summary>The axis, and an angle above -π and up to π; (0, 0, 1) and 0 where nothing turns.</summary>
    public readonly void GetAxisAngle(out Vector3D axis, out double angle)
    {
        axis = new(x, y, z);
        var length = axis.magnitude;
        if (!(length > 0))
        {
            (axis, angle) = (Vector3D.forward, 0);
            return;
        }

        axis *= 1 / length;
        angle = w is <= -1 or >= 1 ? 0 : 2 * Math.Acos(w);
        if (angle > Math.PI)
        {
            angle -= 2 * Math.PI;
        }
    }

    /// <summary>The same with the axis turned round where the angle would be negative.</summary>
    public readonly void GetAxisAngleAbs(out Vector3D axis, out double angle)
    {
        GetAxisAngle(out axis, out angle);
        if (angle < 0)
        {
            (axis, angle) = (-axis, -angle);
        }
    }

    public static QuaternionD operator *(QuaternionD q, QuaternionD q1) => new(
        (q.w * q1.x) + (q.x * q1.w) + (q.y * q1.z) - (q.z * q1.y),
        (q.w * q1.y) + (q.y * q1.w) + (q.z * q1.x) - (q.x * q1.z),
        (q.w * q1.z) + (q.z * q1.w) + (q.x * q1.y) - (q.y * q1.x),
        (q.w * q1.w) - (q.x * q1.x) - (q.y * q1.y) - (q.z * q1.z));

    /// <summary>The vector turned. A quaternion that isn't of unit length also scales it, by its squared length.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector3D operator *(QuaternionD q, Vector3D v)
    {
        var tx = (q.w * v.x) + (q.y * v.z) - (q.z * v.y);
        var ty = (q.w * v.y) + (q.z * v.x) - (q.x * v.z);
        var tz = (q.w * v.z) + (q.x * v.y) - (q.y * v.x);
        var tw = (-q.x * v.x) - (q.y * v.y) - (q.z * v.z);
        return new(
            (q.w * tx) - (q.x * tw) - (q.z * ty) + (q.y * tz),
            (q.w * ty) - (q.y * tw) - (q.x * tz) + (q.z * tx),
            (q.w * tz) - (q.z * tw) - (q.y * tx) + (q.x * ty));
    }

    /// <summary>The same turn as q * v.</summary>
    public static Vector3D operator *(Vector3D v, QuaternionD q) => q * v;

    public static QuaternionD operator *(QuaternionD a, double d) => new(a.x * d, a.y * d, a.z * d, a.w * d);

    public static QuaternionD operator *(double d, QuaternionD a) => a * d;

    public static QuaternionD operator +(QuaternionD a, QuaternionD b) => new(a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w);

    public static QuaternionD operator -(QuaternionD a, QuaternionD b) => new(a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w);

    public static explicit operator Quaternion(QuaternionD q) => new((float)q.x, (float)q.y, (float)q.z, (float)q.w);

    public static implicit operator QuaternionD(Quaternion q) => new(q.X, q.Y, q.Z, q.W);

    public override readonly string ToString() => ToString("F4");

    public readonly string ToString(string format) => $"({x.ToString(format)}, {y.ToString(format)}, {z.ToString(format)}, {w.ToString(format)})";
}
