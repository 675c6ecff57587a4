using SDL;
using Silk.NET.OpenGL;
using Xunit;

namespace Ostrel.Tests;

public class WindowTests
{
    [Fact]
    public void The_empty_window_is_dark_blue_and_follows_its_size()
    {
        using var stage = new Stage(64, 48);
        stage.Step();
        Assert.Equal([5, 13, 41, 255], Pixel(63, 47));

        stage.Resize(200, 150);
        stage.Step();
        Assert.Equal((200, 150), (Screen.Width, Screen.Height));
        Assert.Equal([5, 13, 41, 255], Pixel(199, 149));
    }

    [Fact]
    public void The_display_may_go_dark_unless_a_screen_keeps_it_awake()
    {
        using var stage = new Stage(64, 48);
        Assert.True(SDL3.SDL_ScreenSaverEnabled());
        Screen.KeepAwake = true;
        Assert.False(SDL3.SDL_ScreenSaverEnabled());
        Screen.KeepAwake = false;
        Assert.True(SDL3.SDL_ScreenSaverEnabled());
    }

    [Fact]
    public void The_window_opens_in_the_size_in_which_it_was_left()
    {
        using var stage = new Stage(draw: false);
        // As on a desktop, but nobody sees it.
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_VIDEO_DRIVER, "offscreen"u8, SDL_HintPriority.SDL_HINT_OVERRIDE);
        foreach (var width in new[] { 900, 640 })
            using (var window = new NativeWindow("Tavoro", width, 700, offScreen: false))
            {
                Assert.Equal((900, 700), (window.Width, window.Height));
                window.KeepSize();
            }
    }

    private static byte[] Pixel(int x, int y)
    {
        var pixel = new byte[4];
        Engine.Window!.Gl.ReadPixels(x, y, 1, 1, Silk.NET.OpenGL.PixelFormat.Rgba, PixelType.UnsignedByte, pixel.AsSpan());
        return pixel;
    }
}
