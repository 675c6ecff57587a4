namespace Ostrel;

/// <summary>A picture that cameras draw into, taken from a pool. It holds old contents until cleared.</summary>
public sealed class RenderTarget : Texture
{
    private RenderTarget(int width, int height, PixelFormat format) : base(width, height, format) { }

    /// <summary>How many are taken and not yet returned.</summary>
    public static int InUse => throw new NotImplementedException();
    public static RenderTarget Take(int width, int height, int depthBits = 24, PixelFormat format = PixelFormat.Rgba8) => throw new NotImplementedException();
    public void Return() => throw new NotImplementedException();
    public Texture Read(PixelFormat format) => throw new NotImplementedException();

    internal static IEnumerable<string> Forgotten() => [];
    internal static void Reset() { }
}
