using Silk.NET.OpenGL;
using Xunit;

namespace Ostrel.Tests;

public class WindowTests
{
    [Fact]
    public unsafe void The_empty_window_is_dark_blue()
    {
        using var window = new NativeWindow("test", 64, 48, offScreen: true);
        Engine.Draw(window.Gl);

        Span<byte> pixel = stackalloc byte[4];
        window.Gl.ReadPixels(32, 24, 1, 1, Silk.NET.OpenGL.PixelFormat.Rgba, PixelType.UnsignedByte, pixel);

        Assert.Equal([5, 13, 41, 255], pixel.ToArray());
    }
}
