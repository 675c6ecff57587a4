using System.Numerics;

namespace Ostrel;

/// <summary>Four numbers in double precision, with the same rules as <see cref="Vector3D"/>.</summary>
public struct Vector4D(double x, double y, double z, double w)
{
    public double x = x;
    public double y = y;
    public double z = z;
    public double w = w;

    public Vector4D(Vector3D v, double w)
        : this(v.x, v.y, v.z, w)
    {
    }

    public static Vector4D zero => default;
    public static Vector4D one => new(1, 1, 1, 1);

    public readonly double sqrMagnitude => Dot(this, this);
    public readonly double magnitude => Math.Sqrt(sqrMagnitude);
    public readonly Vector4D normalized => Normalize(this);

    public static double Magnitude(Vector4D a) => a.magnitude;

    public static double SqrMagnitude(Vector4D a) => a.sqrMagnitude;

    public static Vector4D Normalize(Vector4D value)
    {
        var length = value.magnitude;
        return length > 0 ? value * (1 / length) : value;
    }

    public static double Dot(Vector4D lhs, Vector4D rhs) => (lhs.x * rhs.x) + (lhs.y * rhs.y) + (lhs.z * rhs.z) + (lhs.w * rhs.w);

    public static double Distance(Vector4D a, Vector4D b) => (a - b).magnitude;

    public static double Angle(Vector4D from, Vector4D to)
    {
        double fromLength = from.magnitude, toLength = to.magnitude;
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
        double t = Dot(v, s), whole = s.sqrMagnitude;
        return t >= whole ? Distance(vert, vert2) : t > 0 ? (v - (s * (t / whole))).magnitude : v.magnitude;
    }

    public static Vector4D operator +(Vector4D a, Vector4D b) => new(a.x + b.x, a.y + b.y, a.z + b.z, a.w + b.w);

    public static Vector4D operator -(Vector4D a, Vector4D b) => new(a.x - b.x, a.y - b.y, a.z - b.z, a.w - b.w);

    public static Vector4D operator -(Vector4D a) => new(-a.x, -a.y, -a.z, -a.w);

    public static Vector4D operator *(Vector4D a, double d) => new(a.x * d, a.y * d, a.z * d, a.w * d);

    public static Vector4D operator *(double d, Vector4D a) => a * d;

    public static Vector4D operator /(Vector4D a, double d) => a * (1 / d);

    public static bool operator ==(Vector4D a, Vector4D b) => (a - b).sqrMagnitude < Vector3D.Tolerance;

    public static bool operator !=(Vector4D a, Vector4D b) => !(a == b);

    public static explicit operator Vector3D(Vector4D v) => new(v.x, v.y, v.z);

    public static implicit operator Vector4D(Vector3D v) => new(v, 0);

    public static explicit operator Vector3(Vector4D v) => new((float)v.x, (float)v.y, (float)v.z);

    public static implicit operator Vector4D(Vector3 v) => new(v, 0);

    public static implicit operator Vector4D(Vector2 v) => new(v, 0);

    public override readonly bool Equals(object? obj) => obj is Vector4D other && this == other;

    public override readonly int GetHashCode() => x.GetHashCode() ^ y.GetHashCode() ^ z.GetHashCode() ^ w.GetHashCode();

    public override readonly string ToString() => ToString("F4");

    public readonly string ToString(string format) => $"({x.ToString(format)}, {y.ToString(format)}, {z.ToString(format)}, {w.ToString(format)})";
}
