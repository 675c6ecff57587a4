using System.Numerics;

namespace Ostrel;

/// <summary>Where a glyph's picture lies in the atlas, and where it stands about the pen: edges in pixels from the baseline, y up.</summary>
/// <param name="X">0 while the atlas has no room for it.</param>
/// <param name="Scale">More than 1 for what is too large to be kept in full.</param>
internal readonly record struct GlyphPicture(int X, int Y, int Width, int Height, float Left, float Bottom, float Scale)
{
    /// <summary>The lower left edge, and the upper right one at (1, 1).</summary>
    public Vector2 Edge(Vector2 corner) => new Vector2(Left, Bottom) + (new Vector2(Width, Height) * Scale * corner);

    /// <summary>Column 0 of the atlas stays empty, for those without room.</summary>
    public Vector2 Uv(Vector2 corner) => X == 0 ? default : (new Vector2(X, Y) + (new Vector2(Width, Height) * corner)) / GlyphAtlas.Side;
}
