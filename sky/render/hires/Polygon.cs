using System.Numerics;

namespace Ostrel.Sky.HiRes;

/// <summary>A quad on the screen, which reaches from 0 to 1 both ways. Its corners come as those of a tile.</summary>
public readonly struct Polygon(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3)
{
    /// <summary>As a share of the screen.</summary>
    public float Square => (MathF.Abs(Cross(p0 - p1, p1 - p3)) + MathF.Abs(Cross(p2 - p0, p3 - p2))) / 2;

    /// <summary>Whether it touches the screen: no line lies between them.</summary>
    public bool EQuadCollision =>
        !Separates(Vector2.UnitX) && !Separates(Vector2.UnitY) && !IsEdgeBetween(p0 - p1) && !IsEdgeBetween(p2 - p0) && !IsEdgeBetween(p3 - p2)
        && !IsEdgeBetween(p1 - p3);

    private static float Cross(Vector2 a, Vector2 b) => (a.X * b.Y) - (a.Y * b.X);

    private bool IsEdgeBetween(Vector2 edge) => Separates(new(-edge.Y, edge.X));

    private bool Separates(Vector2 axis)
    {
        var (a, b, c, d) = (Vector2.Dot(p0, axis), Vector2.Dot(p1, axis), Vector2.Dot(p2, axis), Vector2.Dot(p3, axis));
        var low = Math.Min(0, axis.X) + Math.Min(0, axis.Y);
        var high = Math.Max(0, axis.X) + Math.Max(0, axis.Y);
        return Math.Max(Math.Max(a, b), Math.Max(c, d)) < low || Math.Min(Math.Min(a, b), Math.Min(c, d)) > high;
    }
}
