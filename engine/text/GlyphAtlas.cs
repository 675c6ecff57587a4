namespace Ostrel;

/// <summary>One texture with the glyphs of all faces and sizes: coverage only.</summary>
/// <remarks>
/// When it is full, the glyphs that don't fit stay away for one frame; before the next one everything is packed anew and <see cref="Font.AtlasChanged"/>
/// raised. So nothing is ever drawn with corners that point at something else.
/// </remarks>
internal static class GlyphAtlas
{
    public const int Side = 2048;

    /// <summary>Glyphs are drawn at quarters of a pixel, or the spaces between small letters become uneven.</summary>
    public const int Phases = 4;

    /// <summary>Larger ones are stretched.</summary>
    private const int LargestSize = 256;

    private static readonly Dictionary<ulong, GlyphPicture> _pictures = [];
    private static readonly List<Shelf> _shelves = [];
    private static readonly GlyphRaster _raster = new();
    private static Texture? _texture;
    private static Material? _material;
    private static bool _isFull;

    static GlyphAtlas() => Engine.OnReset(() =>
    {
        Rows = Side;
        Empty();
    });

    public static Texture Texture => _texture ??= MakeTexture();
    public static Material Material => _material ??= MakeMaterial();

    /// <summary>How many of the texture's rows are used; tests make it small.</summary>
    public static int Rows { get; set; } = Side;

    /// <summary>Raised by one whenever everything has moved.</summary>
    public static int Version { get; private set; }

    public static GlyphPicture Picture(Typeface face, ushort id, int size, int phase)
    {
        var key = id | ((ulong)face.Index << 16) | ((ulong)phase << 24) | ((ulong)size << 32);
        if (_pictures.TryGetValue(key, out var picture))
            return picture;
        if (face.Picture == null || size <= 0)
            return default;

        var scale = Math.Max(1, size / (float)LargestSize);
        var shift = phase / (float)Phases;
        var box = _raster.Measure(face, id, size / scale, shift);
        picture = new GlyphPicture(0, 0, box.Width, box.Height, box.Left * scale, -box.Bottom * scale, scale);
        if (box.Width > 0)
        {
            if (!TakeRoom(box.Width, box.Height, out var x, out var y))
                return picture;
            Copy(_raster.Draw(id, shift, box, out var rowBytes), rowBytes, box.Width, box.Height, x, y);
            picture = picture with { X = x, Y = y };
        }
        _pictures.Add(key, picture);
        return picture;
    }

    private static Texture MakeTexture()
    {
        var texture = Texture.ForEngine(Side, Side, PixelFormat.R8);
        (texture.Name, texture.Wrap) = ("glyphs", Wrap.Clamp);
        texture.KeepPixels();
        return texture;
    }

    private static Material MakeMaterial()
    {
        var material = Material.ForEngine("text");
        material.Set("_MainTex", Texture);
        return material;
    }

    private static void Empty()
    {
        _isFull = false;
        _pictures.Clear();
        _shelves.Clear();
        _texture?.Pixels().Clear();
        _texture?.Upload();
        Version++;
    }

    /// <summary>Glyphs stand in rows of nearly even height.</summary>
    private static bool TakeRoom(int width, int height, out int x, out int y)
    {
        // An empty pixel between neighbours, so that a filter never reads both.
        width++;
        height = (height + 4) & ~3;
        for (var i = 0; i < _shelves.Count; i++)
        {
            var shelf = _shelves[i];
            if (shelf.Height < height || shelf.Height > height + 4 || shelf.X + width > Side)
                continue;
            (x, y) = (shelf.X, shelf.Y);
            _shelves[i] = shelf with { X = shelf.X + width };
            return true;
        }
        (x, y) = (1, _shelves.Count == 0 ? 0 : _shelves[^1].Y + _shelves[^1].Height);
        if (y + height > Rows || x + width > Side)
        {
            AskForRoom();
            return false;
        }
        _shelves.Add(new Shelf(y, height, x + width));
        return true;
    }

    private static void AskForRoom()
    {
        if (_isFull)
            return;
        _isFull = true;
        PostedActions.Add(() =>
        {
            Empty();
            Font.RaiseAtlasChanged();
        });
    }

    /// <summary>The raster counts rows from the top, textures from the bottom.</summary>
    private static void Copy(ReadOnlySpan<byte> rows, int rowBytes, int width, int height, int x, int y)
    {
        var pixels = Texture.Pixels();
        for (var row = 0; row < height; row++)
            rows.Slice(row * rowBytes, width).CopyTo(pixels[(((y + height - 1 - row) * Side) + x)..]);
        Texture.Upload(y, height);
    }

    private readonly record struct Shelf(int Y, int Height, int X);
}
