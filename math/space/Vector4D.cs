using System.Numerics;

namespace Ostrel;

/// <summary>Four numbers in double precision, with the same rules as <see cref="Vector3D"/>.</summary>
public struct Vector4D(double x, double y, double z, double w)
{
    public double X = x;
    public double Y = y;
    public double Z = z;
    public double W = w;

    public Vector4D(Vector3D v, double w)
        : this(v.X, v.Y, v.Z, w)
    {
    }

    public static Vector4D Zero => default;
    public static Vector4D One => new(1, 1, 1, 1);

    public readonly double LengthSquared => Dot(this, this);
    public readonly double Length => Math.Sqrt(LengthSquared);
    public readonly Vector4D Normalized => Normalize(this);

    public static double Magnitude(Vector4D a) => a.Length;

    public static double SqrMagnitude(Vector4D a) => a.LengthSquared;

    public static Vector4D Normalize(Vector4D value)
    {
        var length = value.Length;
        return length > 0 ? value * (1 / length) : value;
    }

    public static double Dot(Vector4D lhs, Vector4D rhs) => (lhs.X * rhs.X) + (lhs.Y * rhs.Y) + (lhs.Z * rhs.Z) + (lhs.W * rhs.W);

    public static double Distance(Vector4D a, Vector4D b) => (a - b).Length;

    public static double Angle(Vector4D from, Vector4D to)
    {
        double fromLength = from.Length, toLength = to.Length;
        if (fromLength == 0 || toLength == 0)
        {
            return 0;
        }

        from *= 1 / fromLength;
        to *= 1 / toLength;
        var chord = Distance(from, to);
        return chord < 0.5 ? 2 * Math.Asin(chord / 2) : Math.Acos(Math.Clamp(Dot(from, to), -1, 1));
    }

    public static double DistanceToSegment(Vector4D vert, Vector4D vert1, Vector4D vert2)
    {
        var (v, s) = (vert - vert1, vert2 - vert1);
        double t = Dot(v, s), whole = s.LengthSquared;
        return t >= whole ? Distance(vert, vert2) : t > 0 ? (v - (s * (t / whole))).Length : v.Length;
    }

    public static Vector4D operator +(Vector4D a, Vector4D b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z, a.W + b.W);

    public static Vector4D operator -(Vector4D a, Vector4D b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z, a.W - b.W);

    public static Vector4D operator -(Vector4D a) => new(-a.X, -a.Y, -a.Z, -a.W);

    public static Vector4D operator *(Vector4D a, double d) => new(a.X * d, a.Y * d, a.Z * d, a.W * d);

    public static Vector4D operator *(double d, Vector4D a) => a * d;

    public static Vector4D operator /(Vector4D a, double d) => a * (1 / d);

    public static bool operator ==(Vector4D a, Vector4D b) => (a - b).LengthSquared < Vector3D.Tolerance;

    public static bool operator !=(Vector4D a, Vector4D b) => !(a == b);

    public static explicit operator Vector3D(Vector4D v) => new(v.X, v.Y, v.Z);

    public static implicit operator Vector4D(Vector3D v) => new(v, 0);

    public static explicit operator Vector3(Vector4D v) => new((float)v.X, (float)v.Y, (float)v.Z);

    public static implicit operator Vector4D(Vector3 v) => new(v, 0);

    public static implicit operator Vector4D(Vector2 v) => new(v, 0);

    public override readonly bool Equals(object? obj) => obj is Vector4D other && this == other;

    public override readonly int GetHashCode() => X.GetHashCode() ^ Y.GetHashCode() ^ Z.GetHashCode() ^ W.GetHashCode();

    public override readonly string ToString() => ToString("F4");

    public readonly string ToString(string format) => $"({X.ToString(format)}, {Y.ToString(format)}, {Z.ToString(format)}, {W.ToString(format)})";
}
