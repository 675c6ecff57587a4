/*
 * Draws the picture as one quad, each corner of the control taking the matching corner of the UV
 * rectangle.
 */
namespace Ostrel;

/// <summary>A picture stretched over the control.</summary>
public class Sprite : SpriteBase
{
    /// <summary>
    /// Vertices 1 and 2, upper left and lower right, form the diagonal; positions and coordinates
    /// must keep this order.
    /// </summary>
    private static readonly int[] _triangles = [0, 1, 2, 2, 1, 3];

    public override void UpdateMesh()
    {
        var picture = ScaledUVSize();
        if (picture.X == 0 || picture.Y == 0 || Mesh == null)
            return;
        var (lower, upper) = Corners;
        Mesh.SetPositions([new(lower, 0), new(lower.X, upper.Y, 0), new(upper.X, lower.Y, 0), new(upper, 0)]);
        (lower, upper) = (ToUv(UvLeft, UvTop + UvHeight, picture), ToUv(UvLeft + UvWidth, UvTop, picture));
        Mesh.SetUv0([lower, new(lower.X, upper.Y), new(upper.X, lower.Y), upper]);
        Mesh.SetTriangles(_triangles);
        Mesh.ComputeBounds();
    }
}
