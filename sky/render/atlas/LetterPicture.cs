using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Ostrel.Sky.Atlas;

/// <summary>
/// The letters of names, with the distance from the nearest outline in place of light: so they are sharp in all sizes, and one look tells letter and edge.
/// </summary>
internal sealed class LetterPicture : IDisposable
{
    /// <summary>Pixels round a letter, and the largest distance that is told: then the picture holds 0 or 255.</summary>
    public const int Reach = 8;

    private const int Width = 1024, Height = 512, Most = 256;

    private readonly Texture _font;
    private readonly int _rowHeight;
    private readonly Vector2[] _places = new Vector2[Most];
    private float[] _outside = [], _inside = [], _spread = [];
    private int _x, _y;

    /// <summary>Those that are there, in the order of their places.</summary>
    private string _all = "";

    /// <param name="font">The glyphs as they are drawn.</param>
    /// <param name="fontSize">Theirs.</param>
    public LetterPicture(Texture font, int fontSize)
    {
        (_font, _rowHeight) = (font, (fontSize * 5 / 4) + (2 * Reach));
        Texture.KeepPixels();

        // Compiled on another thread until the first letters are wanted, which hold up a frame.
        Task.Run(static () => Spread(new float[1], new float[1], 1, 0));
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
        var known = _all.IndexOf(letter, StringComparison.Ordinal);
        if (known >= 0)
            return _places[known];
        var (width, height) = ((int)MathF.Round(high.X - low.X) + (2 * Reach), (int)MathF.Round(high.Y - low.Y) + (2 * Reach));
        if (_x + width > Width)
            (_x, _y) = (0, _y + _rowHeight);
        if (_y + _rowHeight > Height || height > _rowHeight || _all.Length == Most)
            return null;
        Draw((int)MathF.Round(low.X), (int)MathF.Round(low.Y), width, height);
        var place = new Vector2(_x + Reach, _y + Reach);
        _places[_all.Length] = place;
        _all += letter;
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
        if (_outside.Length < count + Vector128<float>.Count)
        {
            // The last vector reaches beyond the last place.
            var room = count + Vector128<float>.Count;
            (_outside, _inside, _spread) = (new float[room], new float[room], new float[room]);
        }
        _outside.AsSpan(0, count).Fill(Far);
        _inside.AsSpan(0, count).Clear();
        for (var y = Reach; y < height - Reach; y++)
        {
            for (var x = Reach; x < width - Reach; x++)
            {
                // The outline runs through the pixels that are covered in part.
                var cover = glyphs[((bottom + y - Reach) * _font.Width) + left + x - Reach] / 255f;
                var at = ((y + Reach) * stride) + x + Reach;
                _outside[at] = cover <= 0 ? Far : MathEx.Square(Math.Max(0.5f - cover, 0));
                _inside[at] = cover >= 1 ? Far : MathEx.Square(Math.Max(cover - 0.5f, 0));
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
    /// <remarks>Compiled at its best at once: otherwise the first letters would take ten times as long.</remarks>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Spread(float[] from, float[] to, int step, int count)
    {
        ref var first = ref from[0];
        for (var at = Reach * step; at < count - (Reach * step); at += Vector128<float>.Count)
        {
            var least = Vector128.LoadUnsafe(ref first, (nuint)at);
            for (var way = 1; way <= Reach; way++)
            {
                var nearer = Vector128.MinNative(Vector128.LoadUnsafe(ref first, (nuint)(at - (way * step))),
                    Vector128.LoadUnsafe(ref first, (nuint)(at + (way * step))));
                least = Vector128.MinNative(least, nearer + Vector128.Create((float)(way * way)));
            }
            least.StoreUnsafe(ref to[at]);
        }
    }
}
