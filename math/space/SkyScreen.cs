namespace Ostrel;

/// <summary>The size of the sky's picture in pixels: that of the window, until someone uses another one, as a photo of the sky does.</summary>
public static class SkyScreen
{
    private static readonly List<Size> _uses = [];
    private static Size _window = new(1280, 800);

    /// <summary>Comes together with the window's own event, and at once when a use begins or ends.</summary>
    public static event Action? Changed;

    /// <summary>The sky is that of a photo: the interface, and what is kept for the user, don't follow its place, choice and colours.</summary>
    public static bool IsUsed => _uses.Count > 0;

    public static int Width => Current.Width;

    public static int Height => Current.Height;

    /// <summary>Pixels a point, by which names and lines in the picture have their size; 0 as long as it is the window's.</summary>
    public static float PixelScale => _uses.Count > 0 ? _uses[^1].PixelScale : 0;

    /// <summary>That of the window in which a photo was taken; 0 when it isn't known.</summary>
    public static float WindowScale => _uses.Count > 0 ? _uses[^1].WindowScale : 0;

    private static Size Current => _uses.Count > 0 ? _uses[^1] : _window;

    /// <summary>Gives the sky another size until the result is disposed. The latest of several uses counts.</summary>
    /// <param name="pixelScale">0 for the window's.</param>
    public static IDisposable Use(int width, int height, float pixelScale = 0, float windowScale = 0)
    {
        var size = new Size(width, height, pixelScale, windowScale);
        _uses.Add(size);
        Changed?.Invoke();
        return size;
    }

    /// <summary>For the engine: the window has this size from now on. Sizes follow at once, the event waits for <see cref="RaiseChanged"/>.</summary>
    public static void SetWindow(int width, int height) => _window = new(width, height);

    /// <summary>For the engine, when it tells of the window's change.</summary>
    public static void RaiseChanged() => Changed?.Invoke();

    /// <summary>For the engine between tests: no uses, no listeners, the first size.</summary>
    public static void Reset()
    {
        _uses.Clear();
        Changed = null;
        _window = new(1280, 800);
    }

    private sealed class Size(int width, int height, float pixelScale = 0, float windowScale = 0) : IDisposable
    {
        public int Width => width;

        public int Height => height;

        public float PixelScale => pixelScale;

        public float WindowScale => windowScale;

        public void Dispose()
        {
            if (_uses.Remove(this))
            {
                Changed?.Invoke();
            }
        }
    }
}
