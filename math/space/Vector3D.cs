using System.Numerics;

namespace Ostrel;

/// <summary>A position or direction in double precision: x right, y up, z forward, left-handed as the scene is.</summary>
/// <remarks>Single precision widens by itself; narrowing is written out. Angles are in radians.</remarks>
public struct Vector3D(double x, double y, double z) : IEquatable<Vector3D>
{
    /// <summary>Vectors whose squared distance is below this are equal: the square of 1e-5, formed in single precision.</summary>
    internal const double Tolerance = 1e-5f * 1e-5f;

    public double X = x;
    public double Y = y;
    public double Z = z;

    public static Vector3D Zero => default;
    public static Vector3D One => new(1, 1, 1);
    public static Vector3D Up => new(0, 1, 0);
    public static Vector3D Down => new(0, -1, 0);
    public static Vector3D Left => new(-1, 0, 0);
    public static Vector3D Right => new(1, 0, 0);
    public static Vector3D Forward => new(0, 0, 1);
    public static Vector3D Back => new(0, 0, -1);

    public readonly double LengthSquared => (X * X) + (Y * Y) + (Z * Z);
    public readonly double Length => Math.Sqrt(LengthSquared);

    /// <summary>The same direction with length 1; a zero vector stays zero.</summary>
    public readonly Vector3D Normalized
    {
        get
        {
            var length = Length;
            return length > 0 ? new(X / length, Y / length, Z / length) : this;
        }
    }

    /// <summary>A vector perpendicular to this one; zero for multiples of (1, -1, 1).</summary>
    public readonly Vector3D Orthogonal => new(Y + Z, Z - X, -X - Y);

    public static double Magnitude(Vector3D a) => a.Length;

    public static double SqrMagnitude(Vector3D a) => a.LengthSquared;

    /// <summary>As <see cref="Normalized"/>, with one division in place of three.</summary>
    public static Vector3D Normalize(Vector3D value)
    {
        var length = value.Length;
        return length > 0 ? value * (1 / length) : value;
    }

    public static double Dot(Vector3D lhs, Vector3D rhs) => (lhs.X * rhs.X) + (lhs.Y * rhs.Y) + (lhs.Z * rhs.Z);

    public static Vector3D Cross(Vector3D lhs, Vector3D rhs) =>
        new((lhs.Y * rhs.Z) - (lhs.Z * rhs.Y), (lhs.Z * rhs.X) - (lhs.X * rhs.Z), (lhs.X * rhs.Y) - (lhs.Y * rhs.X));

    public static Vector3D Scale(Vector3D a, Vector3D b) => new(a.X * b.X, a.Y * b.Y, a.Z * b.Z);

    public static double SqrDistance(in Vector3D a, in Vector3D b)
    {
        double x = a.X - b.X, y = a.Y - b.Y, z = a.Z - b.Z;
        return (x * x) + (y * y) + (z * z);
    }

    public static double Distance(in Vector3D a, in Vector3D b) => Math.Sqrt(SqrDistance(a, b));

    /// <summary>Radians, 0 to π (<c>SkyUtils.Angle</c> answers in degrees); exact for the smallest angles too; 0 when one of the vectors is zero.</summary>
    public static double Angle(Vector3D from, Vector3D to)
    {
        double fromLength = from.Length, toLength = to.Length;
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
        double t = Dot(v, s), whole = s.LengthSquared;
        return t >= whole ? Distance(vert, vert2) : t > 0 ? (v - (s * (t / whole))).Length : v.Length;
    }

    public static Vector3D operator +(Vector3D a, Vector3D b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);

    public static Vector3D operator -(Vector3D a, Vector3D b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);

    public static Vector3D operator -(Vector3D a) => new(-a.X, -a.Y, -a.Z);

    public static Vector3D operator *(Vector3D a, double d) => new(a.X * d, a.Y * d, a.Z * d);

    public static Vector3D operator *(double d, Vector3D a) => a * d;

    public static Vector3D operator /(Vector3D a, double d) => a * (1 / d);

    public static bool operator ==(Vector3D a, Vector3D b) => SqrDistance(a, b) < Tolerance;

    public static bool operator !=(Vector3D a, Vector3D b) => !(a == b);

    public static implicit operator Vector3D(Vector3 v) => new(v.X, v.Y, v.Z);

    public static implicit operator Vector3D(Vector2 v) => new(v.X, v.Y, 0);

    public static explicit operator Vector3(Vector3D v) => new((float)v.X, (float)v.Y, (float)v.Z);

    public static explicit operator Vector2(Vector3D v) => new((float)v.X, (float)v.Y);

    public readonly bool Equals(Vector3D other) => this == other;

    public override readonly bool Equals(object? obj) => obj is Vector3D other && this == other;

    /// <summary>Exact, unlike the comparison: nearly equal vectors may differ in it.</summary>
    public override readonly int GetHashCode() => X.GetHashCode() ^ Y.GetHashCode() ^ Z.GetHashCode();

    public override readonly string ToString() => ToString("F4");

    public readonly string ToString(string format) => $"({X.ToString(format)}, {Y.ToString(format)}, {Z.ToString(format)})";
}
