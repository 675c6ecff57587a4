using System.Numerics;

namespace Ostrel;

/// <summary>A place on a grid.</summary>
public struct Vector2I(int x, int y) : IEquatable<Vector2I>
{
    public int X = x;
    public int Y = y;

    public static Vector2I Zero => default;
    public static Vector2I One => new(1, 1);
    public static Vector2I Up => new(0, 1);
    public static Vector2I Down => new(0, -1);
    public static Vector2I Left => new(-1, 0);
    public static Vector2I Right => new(1, 0);

    public static Vector2I Scale(Vector2I a, Vector2I b) => new(a.X * b.X, a.Y * b.Y);

    public static Vector2I operator +(Vector2I a, Vector2I b) => new(a.X + b.X, a.Y + b.Y);

    public static Vector2I operator -(Vector2I a, Vector2I b) => new(a.X - b.X, a.Y - b.Y);

    public static Vector2I operator -(Vector2I a) => new(-a.X, -a.Y);

    public static Vector2I operator *(Vector2I a, int d) => new(a.X * d, a.Y * d);

    public static Vector2I operator *(int d, Vector2I a) => a * d;

    public static bool operator ==(Vector2I a, Vector2I b) => a.X == b.X && a.Y == b.Y;

    public static bool operator !=(Vector2I a, Vector2I b) => !(a == b);

    public static implicit operator Vector2(Vector2I v) => new(v.X, v.Y);

    /// <summary>Cut towards zero.</summary>
    public static explicit operator Vector2I(Vector2 v) => new((int)v.X, (int)v.Y);

    public static explicit operator Vector2I(Vector3 v) => new((int)v.X, (int)v.Y);

    public readonly bool Equals(Vector2I other) => this == other;

    public override readonly bool Equals(object? obj) => obj is Vector2I other && this == other;

    public override readonly int GetHashCode() => X ^ Y;

    public override readonly string ToString() => $"({X}, {Y})";

    public readonly string ToString(string format) => $"({X.ToString(format)}, {Y.ToString(format)})";
}
