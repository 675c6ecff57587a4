/*
 * Translates SDL key codes into Key with a single switch, without state. Several SDL keys may end
 * in one Key, such as the keypad's Enter and the main one in Return, so the way back isn't unique.
 */
using SDL;

namespace Ostrel;

/// <summary>The window library's keys as ours.</summary>
internal static class Keys
{
    /// <summary>
    /// The first arm also lets through codes that Key has no name for: 33 becomes (Key)33, not
    /// None. Only codes above Delete that no arm lists, such as the function keys, become None.
    /// </summary>
    public static Key From(SDL_Keycode code) => code switch
    {
        // Up to here both use ASCII.
        <= SDL_Keycode.SDLK_DELETE => (Key)code,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        SDL_Keycode.SDLK_RSHIFT => Key.RightShift,
        SDL_Keycode.SDLK_LSHIFT => Key.LeftShift,
        SDL_Keycode.SDLK_RCTRL => Key.RightControl,
        SDL_Keycode.SDLK_LCTRL => Key.LeftControl,
        SDL_Keycode.SDLK_RALT or SDL_Keycode.SDLK_MODE => Key.RightAlt,
        SDL_Keycode.SDLK_LALT => Key.LeftAlt,
        SDL_Keycode.SDLK_RGUI => Key.RightCommand,
        SDL_Keycode.SDLK_LGUI => Key.LeftCommand,
        SDL_Keycode.SDLK_PRINTSCREEN => Key.Print,
        SDL_Keycode.SDLK_APPLICATION or SDL_Keycode.SDLK_MENU => Key.Menu,
        SDL_Keycode.SDLK_KP_ENTER => Key.Return,
        SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        _ => Key.None,
    };
}
