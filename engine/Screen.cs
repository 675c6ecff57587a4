namespace Ostrel;

/// <summary>The window's picture, in device pixels.</summary>
public static class Screen
{
    /// <summary>Size, scale or safe area are new: raised once, when nothing has changed for 0.1 s.</summary>
    public static event Action? Changed;

    public static int Width { get; internal set; } = 1280;
    public static int Height { get; internal set; } = 800;
    public static float Scale { get; internal set; } = 1;
    public static float Dpi => 96 * Scale;
    public static Rect SafeArea => new(0, 0, Width, Height);
    public static bool KeepAwake { get; set; }

    internal static void RaiseChanged() => Changed?.Invoke();
}
