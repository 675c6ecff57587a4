/*
 * Blends colours linearly between stops, and can bake the blend into a texture of 64 rows by
 * evaluating it row by row. The stops must come in ascending order of place, and there must be at
 * least one.
 */
namespace Ostrel.Sky;

/// <summary>Colours along a way from 0 to 1, blended between their places.</summary>
public sealed class ColorGradient(params (float Place, Color Color)[] stops)
{
    public Color Evaluate(float place)
    {
        var after = Array.FindIndex(stops, stop => stop.Place >= place);
        if (after < 0)
            return stops[^1].Color;
        if (after == 0)
            return stops[0].Color;
        var ((from, a), (to, b)) = (stops[after - 1], stops[after]);
        // The stop before lies strictly below place, so the divisor stays above zero even where
        // two stops share a place. Between 0.2 and 0.6, a place of 0.3 gives 0.25.
        var t = (place - from) / (to - from);
        return new Color(float.Lerp(a.R, b.R, t), float.Lerp(a.G, b.G, t), float.Lerp(a.B, b.B, t), float.Lerp(a.A, b.A, t));
    }

    /// <summary>A lookup texture, one pixel wide. Its last row has the colour at 63/64.</summary>
    public Texture ToTexture(string name, bool whiteEnd = false)
    {
        const int Rows = 64;
        var texture = new Texture(1, Rows, PixelFormat.Rgba8) { Name = name, Wrap = Wrap.Clamp };
        var pixels = texture.Pixels();
        for (var row = 0; row < Rows; row++)
        {
            var color = whiteEnd && row == Rows - 1 ? new Color(1, 1, 1) : Evaluate(row / (float)Rows);
            var at = pixels[(row * 4)..];
            (at[0], at[1], at[2], at[3]) = (Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));
        }
        texture.Upload();
        return texture;
    }

    /// <summary>
    /// Rounds halves up: 0.5 becomes 127.5 and is stored as 128.
    /// </summary>
    private static byte Byte(float share) => (byte)MathF.Floor((Math.Clamp(share, 0, 1) * 255) + 0.5f);
}
