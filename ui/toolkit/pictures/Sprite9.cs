using System.Numerics;

namespace Ostrel;

/// <summary>A picture whose borders keep their size while its middle is stretched: frames, buttons, panels.</summary>
public class Sprite9 : SpriteBase
{
    private const int Side = 4;

    // Named by the lower left vertex; the middle comes last.
    private static readonly int[] _triangles =
        [.. new[] { 0, 1, 2, 4, 6, 8, 9, 10, 5 }.SelectMany(a => (int[])[a, a + 1, a + Side, a + Side, a + 1, a + Side + 1])];

    /// <summary>In points on the screen and in design pixels of the picture, like the other three.</summary>
    public float BorderLeft { get; set; }
    public float BorderRight { get; set; }
    public float BorderTop { get; set; }
    public float BorderBottom { get; set; }

    /// <summary>All four borders.</summary>
    public float Borders
    {
        set => BorderLeft = BorderRight = BorderTop = BorderBottom = value;
    }

    public override void UpdateMesh()
    {
        var picture = ScaledUVSize();
        if (picture.X == 0 || picture.Y == 0)
        {
            Log.Info($"sprite9:{SceneObject.Name} zero size texture");
            return;
        }

        if (Mesh == null)
            return;
        if (Mesh.Triangles().Length != _triangles.Length)
            Mesh.Clear();
        var ((lower, upper), scale) = (Corners, PixelScale);
        ReadOnlySpan<float> x = [lower.X, lower.X + (BorderLeft * scale), upper.X - (BorderRight * scale), upper.X];
        ReadOnlySpan<float> y = [lower.Y, lower.Y + (BorderBottom * scale), upper.Y - (BorderTop * scale), upper.Y];
        ReadOnlySpan<float> across = [UvLeft, UvLeft + BorderLeft, UvLeft + UvWidth - BorderRight, UvLeft + UvWidth];
        ReadOnlySpan<float> down = [UvTop + UvHeight, UvTop + UvHeight - BorderBottom, UvTop + BorderTop, UvTop];
        Span<Vector3> positions = stackalloc Vector3[Side * Side];
        Span<Vector2> uvs = stackalloc Vector2[Side * Side];
        for (var i = 0; i < positions.Length; i++)
        {
            var (column, row) = (i / Side, i % Side);
            positions[i] = new(x[column], y[row], 0);
            uvs[i] = ToUv(across[column], down[row], picture);
        }

        Mesh.SetPositions(positions);
        Mesh.SetUv0(uvs);
        Mesh.SetTriangles(_triangles);
        Mesh.ComputeBounds();
    }
}
