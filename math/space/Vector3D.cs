using System.Numerics;

namespace Ostrel;

/// <summary>A position or direction in double precision: x right, y up, z forward, left-handed as the scene is.</summary>
/// <remarks>Single precision widens by itself; narrowing is written out. Angles are in radians.</remarks>
public struct Vector3D(double x, double y, double z) : IEquatable<Vector3D>
{
    /// <summary>Vectors whose squared distance is below this are equal: the square of 1e-5, formed in single precision.</summary>
    internal const double Tolerance = 1e-5f * 1e-5f;

    public double x = x;
    public double y = y;
    public double z = z;

    public static Vector3D zero => default;
    public static Vector3D one => new(1, 1, 1);
    public static Vector3D up => new(0, 1, 0);
    public static Vector3D down => new(0, -1, 0);
    public static Vector3D left => new(-1, 0, 0);
    public static Vector3D right => new(1, 0, 0);
    public static Vector3D forward => new(0, 0, 1);
    public static Vector3D back => new(0, 0, -1);

    public readonly double sqrMagnitude => (x * x) + (y * y) + (z * z);
    public readonly double magnitude => Math.Sqrt(sqrMagnitude);

    /// <summary>The same direction with length 1; a zero vector stays zero.</summary>
    public readonly Vector3D normalized
    {
        get
        {
            var length = magnitude;
            return length > 0 ? new(x / length, y / length, z / length) : this;
        }
    }

    /// <summary>A vector perpendicular to this one; zero for multiples of (1, -1, 1).</summary>
    public readonly Vector3D orthogonal => new(y + z, z - x, -x - y);

    public static double Magnitude(Vector3D a) => a.magnitude;

    public static double SqrMagnitude(Vector3D a) => a.sqrMagnitude;

    /// <summary>As <see cref="normalized"/>, with one division in place of three.</summary>
    public static Vector3D Normalize(Vector3D value)
    {
        var length = value.magnitude;
        return length > 0 ? value * (1 / length) : value;
    }

    public static double Dot(Vector3D lhs, Vector3D rhs) => (lhs.x * rhs.x) + (lhs.y * rhs.y) + (lhs.z * rhs.z);

    public static Vector3D Cross(Vector3D lhs, Vector3D rhs) =>
        new((lhs.y * rhs.z) - (lhs.z * rhs.y), (lhs.z * rhs.x) - (lhs.x * rhs.z), (lhs.x * rhs.y) - (lhs.y * rhs.x));

    public static Vector3D Scale(Vector3D a, Vector3D b) => new(a.x * b.x, a.y * b.y, a.z * b.z);

    public static double SqrDistance(in Vector3D a, in Vector3D b)
    {
        double x = a.x - b.x, y = a.y - b.y, z = a.z - b.z;
        return (x * x) + (y * y) + (z * z);
    }

    public static double Distance(in Vector3D a, in Vector3D b) => Math.Sqrt(SqrDistance(a, b));

    /// <summary>Radians, 0 to π (<c>SkyUtils.Angle</c> answers in degrees); exact for the smallest angles too; 0 when one of the vectors is zero.</summary>
    public static double Angle(Vector3D from, Vector3D to)
    {
        double fromLength = from.magnitude, toLength = to.magnitude;
        if (fromLength == 0 || toLength == 0)
        {
            return 0;
        }

        from *= 1 / fromLength;
        to *= 1 / toLength;
        // The cosine of a small angle has lost its last digits: there the chord is asked.
        var chord = Distance(from, to);
        return chord < 0.5 ? 2 * Math.Asin(chord / 2) : Math.Acos(Math.Clamp(Dot(from, to), -1, 1));
    }

    /// <summary><see cref="Angle"/>, negative when <paramref name="axis"/> points against from x to.</summary>
    public static double SignedAngle(Vector3D from, Vector3D to, Vector3D axis) =>
        (float)Dot(axis, Cross(from, to)) >= 0 ? Angle(from, to) : -Angle(from, to);

    public static double DistanceToSegment(Vector3D vert, Vector3D vert1, Vector3D vert2)
    {
        var (v, s) = (vert - vert1, vert2 - vert1);
        double t = Dot(v, s), whole = s.sqrMagnitude;
        return t >= whole ? Distance(vert, vert2) : t > 0 ? (v - (s * (t / whole))).magnitude : v.magnitude;
    }

    public static Vector3D operator +(Vector3D a, Vector3D b) => new(a.x + b.x, a.y + b.y, a.z + b.z);

    public static Vector3D operator -(Vector3D a, Vector3D b) => new(a.x - b.x, a.y - b.y, a.z - b.z);

    public static Vector3D operator -(Vector3D a) => new(-a.x, -a.y, -a.z);

    public static Vector3D operator *(Vector3D a, double d) => new(a.x * d, a.y * d, a.z * d);

    public static Vector3D operator *(double d, Vector3D a) => a * d;

    public static Vector3D operator /(Vector3D a, double d) => a * (1 / d);

    public static bool operator ==(Vector3D a, Vector3D b) => SqrDistance(a, b) < Tolerance;

    public static bool operator !=(Vector3D a, Vector3D b) => !(a == b);

    public static implicit operator Vector3D(Vector3 v) => new(v.X, v.Y, v.Z);

    public static implicit operator Vector3D(Vector2 v) => new(v.X, v.Y, 0);

    public static explicit operator Vector3(Vector3D v) => new((float)v.x, (float)v.y, (float)v.z);

    public static explicit operator Vector2(Vector3D v) => new((float)v.x, (float)v.y);

    public readonly bool Equals(Vector3D other) => this == other;

    public override readonly bool Equals(object? obj) => obj is Vector3D other && this == other;

    /// <summary>Exact, unlike the comparison: nearly equal vectors may differ in it.</summary>
    public override readonly int GetHashCode() => x.GetHashCode() ^ y.GetHashCode() ^ z.GetHashCode();

    public override readonly string ToString() => ToString("F4");

    public readonly string ToString(string format) => $"({x.ToString(format)}, {y.ToString(format)}, {z.ToString(format)})";
}
