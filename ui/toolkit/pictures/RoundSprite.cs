/*
 * Draws the picture as a fan of triangles around a middle vertex, edged by a strip one pixel wide
 * that fades out. UpdateMesh lays out the middle, then the inner ring, then the outer, and maps
 * each vertex to the picture by its place. UpdateColors relies on that order to clear just the
 * outer ring, so it has to run after UpdateMesh.
 */
using System.Numerics;

namespace Ostrel;

/// <summary>A picture with round corners, whose edge is smooth.</summary>
public class RoundSprite : Sprite
{
    private const int Steps = 6, Ring = 4 * (Steps + 1);

    // Half a pixel on both sides of the edge, the light falls to nothing.
    private const float Soft = 0.5f;

    // The middle, the ring inside the edge, the ring outside.
    private static readonly int[] _triangles = [.. Enumerable.Range(0, Ring).SelectMany(static i =>
    {
        var (inner, next) = (1 + i, 1 + ((i + 1) % Ring));
        return (int[])[0, inner, next, inner, inner + Ring, next + Ring, inner, next + Ring, next];
    })];

    /// <summary>Points.</summary>
    public float Radius { get; set; } = 16;

    public override void UpdateMesh()
    {
        var picture = ScaledUVSize();
        if (picture.X == 0 || picture.Y == 0 || Mesh == null || PixelSize.X <= 0 || PixelSize.Y <= 0)
            return;
        var half = PixelSize / 2;
        // At most half the shorter side, or opposite corners would overlap: 100 by 20 pixels with
        // 16 points at scale 1 give 10.
        var radius = Math.Min(Radius * PixelScale, Math.Min(half.X, half.Y));
        Span<Vector3> positions = stackalloc Vector3[1 + (2 * Ring)];
        Span<Vector2> uvs = stackalloc Vector2[positions.Length];
        for (var i = 0; i < Ring; i++)
        {
            var corner = i / (Steps + 1);
            // Both ends of the quarter turn count: i = 6 and i = 7 both point to 90 degrees, but
            // from two corners' middles, and the straight edge runs between them.
            var (sin, cos) = MathF.SinCos((corner + ((i % (Steps + 1)) / (float)Steps)) * MathF.PI / 2);
            var middle = new Vector2((half.X - radius) * (corner is 0 or 3 ? 1 : -1), (half.Y - radius) * (corner < 2 ? 1 : -1));
            positions[1 + i] = new(middle + (new Vector2(cos, sin) * (radius - Soft)), 0);
            positions[1 + Ring + i] = new(middle + (new Vector2(cos, sin) * (radius + Soft)), 0);
        }
        for (var i = 0; i < positions.Length; i++)
        {
            var (x, y) = ((positions[i].X / PixelSize.X) + 0.5f, (positions[i].Y / PixelSize.Y) + 0.5f);
            uvs[i] = ToUv(UvLeft + (UvWidth * x), UvTop + (UvHeight * (1 - y)), picture);
        }
        if (Mesh.Triangles().Length != _triangles.Length)
            Mesh.Clear();
        Mesh.SetPositions(positions);
        Mesh.SetUv0(uvs);
        Mesh.SetTriangles(_triangles);
        Mesh.ComputeBounds();
    }

    public override void UpdateColors()
    {
        base.UpdateColors();
        // Until UpdateMesh has built both rings the count differs, and the base's single colour
        // stays.
        if (Mesh is not { VertexCount: 1 + (2 * Ring) })
            return;
        Span<Color> colors = stackalloc Color[1 + (2 * Ring)];
        colors.Fill(FinalColor);
        colors[(1 + Ring)..].Fill(FinalColor with { A = 0 });
        Mesh.SetColors(colors);
    }
}
