using System.Numerics;

namespace Ostrel;

/// <summary>A picture for shaders. Row 0 is the bottom; colours are multiplied by their alpha unless the picture is data.</summary>
public class Texture : IDisposable
{
    public Texture(int width, int height, PixelFormat format, bool mips = false) => throw new NotImplementedException();

    public string Name { get; set; } = "";
    public int Width => throw new NotImplementedException();
    public int Height => throw new NotImplementedException();
    public Wrap Wrap { get; set; }
    public Filter Filter { get; set; } = Filter.Linear;

    /// <summary>The colour at a place of 0 to 1, plain.</summary>
    public Color Sample(Vector2 uv) => throw new NotImplementedException();
    public static Texture? Decode(ReadOnlySpan<byte> file, bool isData = false) => throw new NotImplementedException();
    public byte[] Encode(PictureFormat format) => throw new NotImplementedException();

    /// <summary>The bytes of one level, bottom row first; <see cref="Upload"/> makes changes visible.</summary>
    public Span<byte> Pixels(int mip = 0) => throw new NotImplementedException();
    public void Upload() => throw new NotImplementedException();

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    protected virtual void Dispose(bool disposing) => throw new NotImplementedException();
}
