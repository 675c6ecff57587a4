using System.Numerics;
using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>A picture for shaders. Row 0 is the bottom; colours are multiplied by their alpha unless the picture is data.</summary>
/// <remarks>
/// Plain data until it is first drawn. From then on only the driver has it, and whoever asks for pixels again gets them back from there and a copy that stays.
/// Compressed formats count blocks of 4 x 4 pixels in place of pixels, the lowest row of blocks first.
/// </remarks>
public partial class Texture : IDisposable
{
    private readonly byte[]?[] _levels;
    private readonly PixelLayout _layout;
    private readonly Leaks.Entry? _entry;
    private string _name = "";
    private bool _keepsPixels;
    private bool _isChanged = true;
    private (int From, int To) _changedRows;
    private (Wrap, Filter)? _settled;

    public Texture(int width, int height, PixelFormat format, bool mips = false) : this(width, height, format, mips, Leaks.Add("texture")) { }

    /// <param name="entry">None for what the engine itself keeps.</param>
    private protected Texture(int width, int height, PixelFormat format, bool mips, Leaks.Entry? entry)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        (Width, Height, Format, _entry) = (width, height, format, entry);
        _layout = PixelLayout.Of(format);
        _levels = new byte[mips ? BitOperations.Log2((uint)Math.Max(width, height)) + 1 : 1][];
        if (entry != null)
            entry.Size = $"{width} x {height}";
    }

    /// <summary>How many haven't been disposed, without those that the engine itself keeps.</summary>
    public static int Living => Leaks.Count("texture");

    public string Name
    {
        get => _name;
        set
        {
            _name = value;
            if (_entry != null)
                _entry.Name = value;
        }
    }

    public int Width { get; }

    public int Height { get; }

    public PixelFormat Format { get; }

    /// <summary>1 without smaller levels.</summary>
    public int Levels => _levels.Length;

    public Wrap Wrap { get; set; }

    public Filter Filter { get; set; } = Filter.Linear;

    /// <summary>Its channels are numbers and no colours, so nothing was multiplied by alpha.</summary>
    public bool IsData { get; init; }

    internal bool IsDisposed { get; private set; }

    /// <summary>Plain data still, and nobody has changed anything since it settled.</summary>
    internal bool IsAsLoaded =>
        _settled == (Wrap, Filter) && !IsDisposed && !_isChanged && _changedRows.To == 0 && _deviceName == 0 && _levels[0] != null;

    internal int BytesHeld => _levels.Sum(static level => level?.Length ?? 0);

    /// <summary>
    /// The bytes of one level, bottom row first; <see cref="Upload"/> makes changes visible. Levels that nobody writes are made from the first.
    /// </summary>
    public Span<byte> Pixels(int mip = 0)
    {
        ObjectDisposedException.ThrowIf(IsDisposed, this);
        var pixels = _levels[mip];
        if (pixels != null && !IsTarget)
            return pixels;
        pixels ??= PixelMemory.Take(_layout.Bytes(Math.Max(1, Width >> mip), Math.Max(1, Height >> mip)));
        if (IsOnDevice)
        {
            Fetch(mip, pixels);
            _keepsPixels = true;
        }

        return _levels[mip] = pixels;
    }

    public void Upload() => (_isChanged, _ahead) = (true, default);

    /// <summary>Sends some rows only, of a large picture that changes in a small part.</summary>
    public void Upload(int firstRow, int rows)
    {
        if (_levels.Length > 1 || _layout.IsCompressed)
            Upload();
        else
            _changedRows = _changedRows.To == 0
                ? (firstRow, firstRow + rows)
                : (Math.Min(_changedRows.From, firstRow), Math.Max(_changedRows.To, firstRow + rows));
    }

    /// <summary>The colour at a place of 0 to 1, plain.</summary>
    public Color Sample(Vector2 uv)
    {
        var place = (uv * new Vector2(Width, Height)) - new Vector2(0.5f);
        if (Filter == Filter.Nearest)
            return Plain(Pixel((int)MathF.Floor(place.X + 0.5f), (int)MathF.Floor(place.Y + 0.5f)));
        var (x, y) = ((int)MathF.Floor(place.X), (int)MathF.Floor(place.Y));
        var (right, up) = (place.X - x, place.Y - y);
        return Plain(Vector4.Lerp(
            Vector4.Lerp(Pixel(x, y), Pixel(x + 1, y), right),
            Vector4.Lerp(Pixel(x, y + 1), Pixel(x + 1, y + 1), right),
            up));
    }

    /// <summary>One that the engine itself keeps.</summary>
    internal static Texture ForEngine(int width, int height, PixelFormat format, bool mips = false) => new(width, height, format, mips, null);

    /// <summary>From now on changes count. Before it is first drawn all of it goes to the driver anyway.</summary>
    internal void Settle()
    {
        if (_deviceName == 0)
            (_settled, _isChanged, _changedRows) = ((Wrap, Filter), false, default);
    }

    /// <summary>For what must outlive its window, or changes now and then.</summary>
    public void KeepPixels() => _keepsPixels = true;

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing)
    {
        if (IsDisposed)
            return;
        IsDisposed = true;
        _entry?.Remove();

        // Somebody on another thread may still be saving them, so the arrays don't serve the next picture.
        Array.Clear(_levels);
        Free();
    }

    private void DropPixels(int firstLevel = 0)
    {
        for (var level = firstLevel; level < _levels.Length; level++)
        {
            PixelMemory.Return(_levels[level]);
            _levels[level] = null;
        }
    }

    private Color Plain(Vector4 v) => IsData || v.W is 0 or 1 ? new(v.X, v.Y, v.Z, v.W) : new(v.X / v.W, v.Y / v.W, v.Z / v.W, v.W);

    private Vector4 Pixel(int x, int y)
    {
        x = Wrap == Wrap.Repeat ? ((x % Width) + Width) % Width : Math.Clamp(x, 0, Width - 1);
        y = Wrap == Wrap.Repeat ? ((y % Height) + Height) % Height : Math.Clamp(y, 0, Height - 1);
        if (_layout.IsCompressed)
            return BlockPixel(x, y);
        var pixels = Pixels();
        var index = (y * Width) + x;
        return Format switch
        {
            PixelFormat.Rgba8 => FromBytes(pixels, 4, index),
            PixelFormat.Rgb8 => FromBytes(pixels, 3, index),
            PixelFormat.R8 => FromBytes(pixels, 1, index),
            PixelFormat.White8 => new(pixels[index] / 255f),
            PixelFormat.RFloat => new(MemoryMarshal.Cast<byte, float>(pixels)[index], 0, 0, 1),
            PixelFormat.Float => MemoryMarshal.Cast<byte, Vector4>(pixels)[index],
            _ => FromHalves(MemoryMarshal.Cast<byte, Half>(pixels)[(index * 4)..]),
        };
    }

    private static Vector4 FromBytes(ReadOnlySpan<byte> pixels, int channels, int index)
    {
        var p = pixels[(index * channels)..];
        return new Vector4(p[0], channels > 1 ? p[1] : 0, channels > 2 ? p[2] : 0, channels > 3 ? p[3] : 255) / 255;
    }

    private static Vector4 FromHalves(ReadOnlySpan<Half> p) => new((float)p[0], (float)p[1], (float)p[2], (float)p[3]);
}
