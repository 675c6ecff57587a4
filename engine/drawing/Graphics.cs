using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>The one graphics context.</summary>
internal static class Graphics
{
    private static GL? _gl;

    public static bool IsOpen => _gl != null;
    public static GL Gl => _gl ?? throw new InvalidOperationException("Nothing can be drawn without a window.");
    public static int DrawCalls { get; set; }
    public static void Open(GL gl) => _gl = gl;
    public static void Close() => _gl = null;
}
