using Silk.NET.OpenGL;

namespace Ostrel;

/// <summary>The program's one loop: takes events, draws a frame, waits for the next.</summary>
public static class Engine
{
    internal static readonly Color Night = new(0.02f, 0.05f, 0.16f);

    public static void Run()
    {
        using var window = new NativeWindow("Tavoro", 1280, 800, offScreen: false);
        while (NativeWindow.ReadEvents())
        {
            Draw(window.Gl);
            window.Show();
            Thread.Sleep(1000 / 60);
        }
    }

    internal static void Draw(GL gl)
    {
        gl.ClearColor(Night.R, Night.G, Night.B, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
    }
}
