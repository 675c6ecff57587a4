using System.Numerics;

namespace Ostrel;

/// <summary>The rectangle that the engine itself draws with.</summary>
internal static class Quads
{
    /// <summary>Two triangles for the corners lower left, upper left, lower right, upper right.</summary>
    public static ReadOnlySpan<int> Triangles => [0, 1, 2, 2, 1, 3];

    public static readonly Vector2[] Corners = [new(0, 0), new(0, 1), new(1, 0), new(1, 1)];

    /// <summary>From 0 to 1.</summary>
    public static Mesh Unit { get; } = Make();

    private static Mesh Make()
    {
        var mesh = Mesh.ForEngine("quad");
        mesh.SetPositions([new(0, 0, 0), new(0, 1, 0), new(1, 0, 0), new(1, 1, 0)]);
        mesh.SetUv0(Corners);
        mesh.SetTriangles(Triangles);
        return mesh;
    }
}
