using System.Numerics;

namespace Ostrel.Sky.Atlas;

/// <summary>The letters of names, with the distance from the nearest outline in place of light: so they are sharp in all sizes, and one look tells letter and edge.</summary>
internal sealed class LetterPicture : IDisposable
{
    /// <summary>Pixels round a letter, and the largest distance that is told: then the picture holds 0 or 255.</summary>
    public const int Reach = 8;

    private const int Width = 1024, Height = 512;

    private readonly Texture _font;
    private readonly int _rowHeight;
    private readonly Dictionary<char, Vector2> _places = [];
    private float[] _outside = [], _inside = [], _spread = [];
    private int _x, _y;

    /// <param name="font">The glyphs as they are drawn.</param>
    /// <param name="fontSize">Theirs.</param>
    public LetterPicture(Texture font, int fontSize)
    {
        (_font, _rowHeight) = (font, (fontSize * 5 / 4) + (2 * Reach));
        Texture.KeepPixels();
    }

    public static Vector2 Size => new(Width, Height);

    public Texture Texture { get; } = new(Width, Height, PixelFormat.R8) { Name = "letters", Wrap = Wrap.Clamp, IsData = true };

    public void Dispose() => Texture.Dispose();

    /// <summary>Where a letter's lower left corner lies here, in pixels; null when there is no room.</summary>
    /// <param name="letter">Drawn at its first use.</param>
    /// <param name="low">Its corners in the font's picture, in pixels.</param>
    /// <param name="high">The upper right one.</param>
    public Vector2? Place(char letter, Vector2 low, Vector2 high)
    {
        if (_places.TryGetValue(letter, out var place))
            return place;
        var (width, height) = ((int)MathF.Round(high.X - low.X) + (2 * Reach), (int)MathF.Round(high.Y - low.Y) + (2 * Reach));
        if (_x + width > Width)
            (_x, _y) = (0, _y + _rowHeight);
        if (_y + _rowHeight > Height || height > _rowHeight)
            return null;
        Draw((int)MathF.Round(low.X), (int)MathF.Round(low.Y), width, height);
        place = new(_x + Reach, _y + Reach);
        _places.Add(letter, place);
        _x += width;
        return place;
    }

    /// <summary>The squares of the distances are spread along the rows, then along the columns.</summary>
    private void Draw(int left, int bottom, int width, int height)
    {
        const float Far = 1e6f;
        var glyphs = _font.Pixels();
        var (stride, rows) = (width + (2 * Reach), height + (2 * Reach));
        var count = stride * rows;
        if (_outside.Length < count)
            (_outside, _inside, _spread) = (new float[count], new float[count], new float[count]);
        _outside.AsSpan(0, count).Fill(Far);
        _inside.AsSpan(0, count).Clear();
        for (var y = Reach; y < height - Reach; y++)
        {
            for (var x = Reach; x < width - Reach; x++)
            {
                // The outline runs through the pixels that are covered in part.
                var cover = glyphs[((bottom + y - Reach) * _font.Width) + left + x - Reach] / 255f;
                var at = ((y + Reach) * stride) + x + Reach;
                _outside[at] = cover <= 0 ? Far : Square(Math.Max(0.5f - cover, 0));
                _inside[at] = cover >= 1 ? Far : Square(Math.Max(cover - 0.5f, 0));
            }
        }
        foreach (var squares in (ReadOnlySpan<float[]>)[_outside, _inside])
        {
            Spread(squares, _spread, 1, count);
            Spread(_spread, squares, stride, count);
        }

        var pixels = Texture.Pixels();
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                var at = ((y + Reach) * stride) + x + Reach;
                var distance = MathF.Sqrt(_inside[at]) - MathF.Sqrt(_outside[at]);
                pixels[((_y + y) * Width) + _x + x] = (byte)Math.Clamp(127.5f + (distance * 127.5f / Reach), 0, 255);
            }
        }
        Texture.Upload(_y, height);
    }

    /// <summary>Each place gets the least of what its neighbours have, and the square of the way to them.</summary>
    private static void Spread(float[] from, float[] to, int step, int count)
    {
        from.AsSpan(0, count).CopyTo(to);
        for (var way = 1; way <= Reach; way++)
        {
            var (first, more) = (way * step, new Vector<float>(way * way));
            var at = 0;
            for (; at + first + Vector<float>.Count <= count; at += Vector<float>.Count)
            {
                Vector.Min(new Vector<float>(to, at), new Vector<float>(from, at + first) + more).CopyTo(to, at);
                Vector.Min(new Vector<float>(to, at + first), new Vector<float>(from, at) + more).CopyTo(to, at + first);
            }
        }
    }

    private static float Square(float value) => value * value;
}
