using System.Numerics;
using System.Runtime.CompilerServices;

namespace Ostrel;

/// <summary>A rotation in double precision; a * b applies b first. Angles are in radians unless a name says degrees.</summary>
/// <remarks>Members that bend a rotation towards something else are in QuaternionD.Turning.cs.</remarks>
public partial struct QuaternionD(double x, double y, double z, double w)
{
    private const double Deg2Rad = 0.017453292519943295;
    private const double Rad2Deg = 57.29577951308232;

    public double X = x;
    public double Y = y;
    public double Z = z;
    public double W = w;

    public static QuaternionD Identity => new(0, 0, 0, 1);

    public readonly QuaternionD Normalized => this * (1 / Math.Sqrt(Dot(this, this)));

    /// <summary>Pitch, yaw and roll in degrees: the exact inverse of <see cref="EulerDeg"/>.</summary>
    public Vector3D EulerAnglesD
    {
        readonly get => new Vector3D(
            Math.Asin(Math.Clamp(2 * ((X * W) - (Z * Y)), -1, 1)),
            Math.Atan2(2 * ((Z * X) + (Y * W)), 1 - (2 * ((X * X) + (Y * Y)))),
            Math.Atan2(2 * ((X * Y) + (Z * W)), 1 - (2 * ((Z * Z) + (X * X))))) * Rad2Deg;
        set => this = EulerDeg(value.X, value.Y, value.Z);
    }

    /// <summary>The same in single precision, each angle from 0 to 360 degrees, as the scene shows them.</summary>
    public Vector3D EulerAngles
    {
        readonly get => ((Quaternion)this).EulerDegrees();
        set => this = Rotations.Euler((Vector3)value);
    }

    public static double Dot(QuaternionD a, QuaternionD b) => (a.X * b.X) + (a.Y * b.Y) + (a.Z * b.Z) + (a.W * b.W);

    /// <summary>How far b is turned from a: 0 to π.</summary>
    public static double Angle(QuaternionD a, QuaternionD b) => 2 * Math.Acos(Math.Min(Math.Abs(Dot(a, b)), 1));

    /// <summary>No turn when the axis has no length.</summary>
    public static QuaternionD AngleAxis(double angle, Vector3D axis)
    {
        var length = axis.Length;
        if (!(length > 0))
        {
            return Identity;
        }

        var (sin, cos) = Math.SinCos(angle / 2);
        axis *= sin / length;
        return new(axis.X, axis.Y, axis.Z, cos);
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
            (cp * cy * cr) + (sp * sy * sr)).Normalized;
    }

    public static QuaternionD EulerDeg(double pitch, double yaw, double roll) => EulerRad(pitch * Deg2Rad, yaw * Deg2Rad, roll * Deg2Rad);

    /// <summary>The inverse of a unit quaternion.</summary>
    public static QuaternionD Conjugate(QuaternionD q) => new(-q.X, -q.Y, -q.Z, q.W);

    /// <inheritdoc cref="Conjugate"/>
    public static QuaternionD Inverse(QuaternionD q) => Conjugate(q);

    /// <summary>The inverse whatever the length, zero excepted.</summary>
    public readonly QuaternionD Inverse() => Conjugate(this) * (1 / Dot(this, this));

    /// <summary>The axis, and an angle above -π and up to π; (0, 0, 1) and 0 where nothing turns.</summary>
    public readonly void GetAxisAngle(out Vector3D axis, out double angle)
    {
        axis = new(X, Y, Z);
        var length = axis.Length;
        if (!(length > 0))
        {
            (axis, angle) = (Vector3D.Forward, 0);
            return;
        }

        axis *= 1 / length;
        angle = W is <= -1 or >= 1 ? 0 : 2 * Math.Acos(W);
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
        (q.W * q1.X) + (q.X * q1.W) + (q.Y * q1.Z) - (q.Z * q1.Y),
        (q.W * q1.Y) + (q.Y * q1.W) + (q.Z * q1.X) - (q.X * q1.Z),
        (q.W * q1.Z) + (q.Z * q1.W) + (q.X * q1.Y) - (q.Y * q1.X),
        (q.W * q1.W) - (q.X * q1.X) - (q.Y * q1.Y) - (q.Z * q1.Z));

    /// <summary>The vector turned. A quaternion that isn't of unit length also scales it, by its squared length.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector3D operator *(QuaternionD q, Vector3D v)
    {
        var tx = (q.W * v.X) + (q.Y * v.Z) - (q.Z * v.Y);
        var ty = (q.W * v.Y) + (q.Z * v.X) - (q.X * v.Z);
        var tz = (q.W * v.Z) + (q.X * v.Y) - (q.Y * v.X);
        var tw = (-q.X * v.X) - (q.Y * v.Y) - (q.Z * v.Z);
        return new(
            (q.W * tx) - (q.X * tw) - (q.Z * ty) + (q.Y * tz),
            (q.W * ty) - (q.Y * tw) - (q.X * tz) + (q.Z * tx),
            (q.W * tz) - (q.Z * tw) - (q.Y * tx) + (q.X * ty));
    }

    /// <summary>The same turn as q * v.</summary>
    public static Vector3D operator *(Vector3D v, QuaternionD q) => q * v;

    public static QuaternionD operator *(QuaternionD a, double d) => new(a.X * d, a.Y * d, a.Z * d, a.W * d);

    public static QuaternionD operator *(double d, QuaternionD a) => a * d;

    public static QuaternionD operator +(QuaternionD a, QuaternionD b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z, a.W + b.W);

    public static QuaternionD operator -(QuaternionD a, QuaternionD b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z, a.W - b.W);

    public static explicit operator Quaternion(QuaternionD q) => new((float)q.X, (float)q.Y, (float)q.Z, (float)q.W);

    public static implicit operator QuaternionD(Quaternion q) => new(q.X, q.Y, q.Z, q.W);

    public override readonly string ToString() => ToString("F4");

    public readonly string ToString(string format) => $"({X.ToString(format)}, {Y.ToString(format)}, {Z.ToString(format)}, {W.ToString(format)})";
}
