namespace Ostrel;

/// <summary>The window's picture, in device pixels.</summary>
public static class Screen
{
    private const int FirstWidth = 1280;
    private const int FirstHeight = 800;
    private const double QuietSeconds = 0.1;

    private static (int Width, int Height, float Scale)? _next;
    private static bool _isNew;
    private static double _quietSeconds;
    private static bool _keepAwake;

    static Screen() => Engine.OnReset(() =>
    {
        (Width, Height, Scale) = (FirstWidth, FirstHeight, 1);
        (_next, _isNew, _keepAwake) = (null, false, false);
        Changed = null;
        SkyScreen.Reset();
    });

    /// <summary>Size, scale or safe area are new: raised once, when nothing has changed for 0.1 s.</summary>
    public static event Action? Changed;

    public static int Width { get; private set; } = FirstWidth;

    public static int Height { get; private set; } = FirstHeight;

    public static float Scale { get; private set; } = 1;

    public static float Dpi => DpiOf(Scale);
    public static float DpiOf(float scale) => 96 * scale;

    public static Rect SafeArea => new(0, 0, Width, Height);

    /// <summary>Degrees by which the system has turned the picture against the display's own orientation: 0, 90, 180 or -90.</summary>
    public static int Turn => Engine.Window?.Turn ?? 0;

    /// <summary>Pixels of the whole display on which the window stands.</summary>
    public static (int Width, int Height) Display => Engine.Window?.DisplaySize ?? (Width, Height);

    /// <summary>The display doesn't go dark while nobody touches the machine.</summary>
    public static bool KeepAwake
    {
        get => _keepAwake;
        set
        {
            if (_keepAwake == value)
                return;
            _keepAwake = value;
            Engine.Window?.KeepAwake(value);
        }
    }

    // Holds at once; the event waits until the user is done.
    private static void Set(int width, int height, float scale)
    {
        if ((width, height, scale) == (Width, Height, Scale))
            return;
        (Width, Height, Scale) = (width, height, scale);
        SkyScreen.SetWindow(width, height);
        _isNew = true;
        _quietSeconds = 0;
    }

    /// <summary>The size that the program begins with is no news.</summary>
    internal static void Begin(int width, int height, float scale)
    {
        Set(width, height, scale);
        _isNew = false;
    }

    /// <summary>The window has this size from the next frame on.</summary>
    internal static void Tell(int width, int height, float scale) => _next = (width, height, scale);

    internal static void Advance(double seconds)
    {
        _quietSeconds += seconds;
        if (_next is not { } next)
            return;
        _next = null;
        Set(next.Width, next.Height, next.Scale);
    }

    internal static void RaiseChanged()
    {
        // The sum of six sixtieths falls a hair short of a tenth.
        if (!_isNew || _quietSeconds < QuietSeconds - 1e-6)
            return;
        _isNew = false;
        foreach (var listener in Delegate.EnumerateInvocationList(Changed))
            PostedActions.Call(listener);
        PostedActions.Call(SkyScreen.RaiseChanged);
    }
}
