using SDL;
using Xunit;
using static SDL.SDL3;

namespace Ostrel.Tests;

public class WindowEventTests
{
    [Fact]
    public unsafe void The_window_systems_events_become_our_input()
    {
        using var stage = new Stage(200, 100);
        var window = Engine.Window!;
        window.ReadEvents();

        // The top row counts as 0 there, and is the highest one that is still inside here.
        Push(SDL_EventType.SDL_EVENT_MOUSE_MOTION, (ref e) => (e.motion.x, e.motion.y) = (10, 0));
        Push(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, (ref e) => (e.button.x, e.button.y, e.button.button) = (10, 99, 3));
        Push(SDL_EventType.SDL_EVENT_KEY_DOWN, (ref e) => e.key.key = SDL_Keycode.SDLK_LEFT);
        Push(SDL_EventType.SDL_EVENT_KEY_DOWN, (ref e) => (e.key.key, e.key.repeat) = (SDL_Keycode.SDLK_LEFT, true));
        Push(SDL_EventType.SDL_EVENT_MOUSE_WHEEL, (ref e) => e.wheel.y = 0.5f);
        fixed (byte* text = "か😀せい\0"u8)
        {
            var composed = text;
            Push(SDL_EventType.SDL_EVENT_TEXT_EDITING, (ref e) =>
            {
                e.edit.text = composed;
                (e.edit.start, e.edit.length) = (2, 1);
            });
            window.ReadEvents();
        }

        var expected = new InputFrame();
        expected.Move(new(10, 99));
        expected.Move(new(10, 0));
        expected.Press(1);
        expected.Press(Key.Left);
        expected.Repeat(Key.Left);
        expected.Scroll(0.5f);
        // Characters outside of the first plane take two units of our texts.
        expected.Compose(new("か😀せい", 3, 1));
        Assert.Equal(expected.Entries, window.Input.Entries);
    }

    // What X11 tells: 4 and 5 are a button's way down and up, 6 a movement, 18 a finger. Device 4 moves the pointer 2, which has pressed before.
    [Theory]
    [InlineData(4, 4, 4, 1, 0)]
    [InlineData(4, 4, 4, 8, 0)]
    [InlineData(4, 2, 4, 1, 2)]
    [InlineData(5, 2, 4, 3, 2)]
    [InlineData(5, 4, 4, 3, 2)]
    [InlineData(4, 4, 4, 4, 4)]
    [InlineData(5, 4, 4, 7, 4)]
    [InlineData(6, 4, 4, 0, 4)]
    [InlineData(18, 4, 4, 1, 4)]
    public void Of_a_click_that_comes_twice_the_pointer_presses_and_the_first_one_releases(int type, int device, int source, int button, int teller)
    {
        var pointer = 0;
        Assert.Equal(0, X11Clicks.Teller(5, 4, 4, 1, ref pointer));
        X11Clicks.Teller(4, 2, 4, 1, ref pointer);
        Assert.Equal(teller, X11Clicks.Teller(type, device, source, button, ref pointer));
    }

    private delegate void Fill(ref SDL_Event e);

    private static unsafe void Push(SDL_EventType type, Fill fill)
    {
        var e = default(SDL_Event);
        e.type = (uint)type;
        fill(ref e);
        SDL_PushEvent(&e);
    }
}
