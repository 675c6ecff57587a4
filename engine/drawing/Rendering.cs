using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>The drawing part of a frame.</summary>
internal static class Rendering
{
    public static void DrawFrame()
    {
        if (!Graphics.IsOpen)
            return;
        Graphics.Gl.ClearColor(Engine.Night.R, Engine.Night.G, Engine.Night.B, 1);
        Graphics.Gl.Clear(ClearBufferMask.ColorBufferBit);
    }
}
