using System.Numerics;

namespace Ostrel;

/// <summary>Where a glyph's picture lies in the atlas, and where it stands about the pen: edges in pixels from the baseline, y up.</summary>
internal readonly record struct GlyphPicture(int X, int Y, int Width, int Height, float Left, float Bottom, float Scale)
{
    public bool IsEmpty => Width == 0;

    public Glyph Glyph(float advance)
    {
        if (IsEmpty)
            return new Glyph(0, 0, 0, 0, advance, default, default, default, default);
        const float unit = 1f / GlyphAtlas.Side;
        float left = X * unit, right = (X + Width) * unit, bottom = Y * unit, top = (Y + Height) * unit;
        return new Glyph(Left, Bottom, Left + Width * Scale, Bottom + Height * Scale, advance, new(left, bottom), new(left, top), new(right, bottom), new(right, top));
    }
}
