/*
 * Numbers the keys that InputFrame stores as plain integers. Up to Delete they are ASCII codes,
 * letters in lower case (A = 97 to Z = 122); the keys from Up on lie above that range. Members
 * without a number count on from the one before, so inserting one shifts those after it.
 */
namespace Ostrel;

/// <summary>Keys by what stands on them, with the numbers that the application's key tables use.</summary>
public enum Key
{
    None = 0,
    Backspace = 8, Tab = 9, Return = 13, Escape = 27,
    Space = 32, Quote = 39, Plus = 43, Comma = 44, Minus = 45, Period = 46, Slash = 47,
    Digit0 = 48, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Semicolon = 59, Equals = 61, LeftBracket = 91, Backslash = 92, RightBracket = 93, Backquote = 96,
    A = 97, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Up = 273, Down = 274, Right = 275, Left = 276, Home = 278, End = 279, PageUp = 280, PageDown = 281,
    RightShift = 303, LeftShift = 304, RightControl = 305, LeftControl = 306, RightAlt = 307, LeftAlt = 308, RightCommand = 309, LeftCommand = 310,
    Print = 316, Menu = 319,
}
