using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

// What the window system tells: about the window itself, and the user's input.
internal sealed unsafe partial class NativeWindow
{
    // The window system's fingers have long numbers; ours count from 0.
    private readonly List<SDL_FingerID?> _fingers = [];

    /// <summary>The input that came with the last <see cref="ReadEvents"/>.</summary>
    public InputFrame Input { get; } = new();

    /// <summary>Minimised or hidden. Another window in front of it doesn't count.</summary>
    public bool IsHidden { get; private set; }

    public bool IsClosed { get; private set; }

    public void ReadEvents()
    {
        Input.Entries.Clear();
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Read(e);
    }

    private static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    private void Read(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                IsClosed = true;
                break;
            case SDL_EventType.SDL_EVENT_DISPLAY_ORIENTATION or SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED
                or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                ReadSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED:
                ReadSize();
                JoinBeat();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                IsHidden = !_isGone;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                IsHidden = false;
                _isMaximized = e.Type == SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                IsHidden = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Input.ReleaseAll();
                break;

            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.Move(FromTop(e.motion.x, e.motion.y));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                Input.Move(FromTop(e.button.x, e.button.y));
                Input.Press(Button(e.button.Button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                Input.Move(FromTop(e.button.x, e.button.y));
                Input.Release(Button(e.button.Button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.Scroll(e.wheel.y);
                break;

            case SDL_EventType.SDL_EVENT_CAMERA_DEVICE_ADDED or SDL_EventType.SDL_EVENT_CAMERA_DEVICE_REMOVED:
                Platform.Cameras.Refresh();
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED or SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                Platform.Sensors.FollowControllers();
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_SENSOR_UPDATE:
                Platform.Sensors.Read(e.gsensor);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION
                or SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                ReadFinger(e.tfinger);
                break;

            case SDL_EventType.SDL_EVENT_KEY_DOWN when e.key.repeat:
                Input.Repeat(Keys.From(e.key.key));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                Input.Press(Keys.From(e.key.key));
                if (!SDL_TextInputActive(_window) && Letter(e.key) is { } letter)
                    Input.Type(letter);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Input.Release(Keys.From(e.key.key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Type(Text(e.text.text));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                ReadComposition(e.edit);
                break;
        }
    }

    /// <summary>The letter on a key, which the window system tells only while a text is being typed.</summary>
    private static string? Letter(in SDL_KeyboardEvent key)
    {
        const SDL_Keymod Commands = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_LALT | SDL_Keymod.SDL_KMOD_GUI;
        var code = (uint)SDL_GetKeyFromScancode(key.scancode, key.mod, false);
        return (key.mod & Commands) == 0 && Rune.TryCreate(code, out var letter) && !Rune.IsControl(letter) ? letter.ToString() : null;
    }

    /// <summary>Row 0 from the top is the highest row from the bottom, not one above it: so the edge of the screen still belongs to the window.</summary>
    private Vector2 FromTop(float x, float y)
    {
        var density = Density;
        return new(x * density, Height - 1 - (y * density));
    }

    private static int Button(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => 0,
        SDLButton.SDL_BUTTON_RIGHT => 1,
        SDLButton.SDL_BUTTON_MIDDLE => 2,
        _ => (int)button - 1,
    };

    private void ReadFinger(in SDL_TouchFingerEvent e)
    {
        // A touchpad moves the mouse instead.
        if (SDL_GetTouchDeviceType(e.touchID) != SDL_TouchDeviceType.SDL_TOUCH_DEVICE_DIRECT)
            return;
        var id = e.fingerID;
        var finger = _fingers.FindIndex(f => f == id);
        var isLeaving = e.type is SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED;
        if (isLeaving)
        {
            if (finger < 0)
                return;
            _fingers[finger] = null;
            if (e.type == SDL_EventType.SDL_EVENT_FINGER_UP)
                Input.Lift(finger);
            else
                Input.Cancel(finger);
            return;
        }

        if (finger < 0)
        {
            finger = _fingers.IndexOf(null);
            if (finger < 0)
            {
                finger = _fingers.Count;
                _fingers.Add(null);
            }

            _fingers[finger] = id;
        }

        // From 0 to 1 over the window, from the top.
        Input.Touch(finger, new(e.x * (Width - 1), (1 - e.y) * (Height - 1)), e.pressure);
    }

    /// <summary>The window system counts characters, our texts count UTF-16 units.</summary>
    private void ReadComposition(in SDL_TextEditingEvent e)
    {
        var text = Text(e.text);
        var start = Units(text, Math.Max(e.start, 0));
        Input.Compose(new(text, start, Units(text, Math.Max(e.start, 0) + Math.Max(e.length, 0)) - start));
    }

    private static int Units(string text, int characters)
    {
        var units = 0;
        for (; characters > 0 && units < text.Length; characters--)
            units += char.IsSurrogatePair(text, units) ? 2 : 1;
        return units;
    }
}
