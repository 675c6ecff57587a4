/*
 * Searches the X library's event queue, without waiting for new events, for a window manager's
 * request to close. IsWaiting looks up the atom that marks such requests, leaves it in _close and
 * has the library run IsClose over the queued events. A match is taken out of the queue, so one
 * request gives true once and the main thread no longer finds it there.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>Finds a click on the window's X that the main thread doesn't read, because it hangs.</summary>
internal static unsafe partial class X11Close
{
    private const int ClientMessage = 33;

    // In machine words.
    private const int EventSize = 24;

    /// <summary>
    /// Set before the search, because IsClose runs while the library holds the display's lock and
    /// must not call the library itself.
    /// </summary>
    private static nint _close;

    /// <summary>Any thread. Elsewhere it is false.</summary>
    public static bool IsWaiting(SDL_Window* window)
    {
        var display = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (display == 0)
            return false;
        _close = FindAtom(display, "WM_DELETE_WINDOW", onlyKnown: true);
        // Room for a whole event of any kind, as the library copies the match here.
        var found = stackalloc nint[EventSize];
        return TakeEvent(display, found, &IsClose, 0) != 0;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int IsClose(nint display, Message* e, nint _) => e->Type == ClientMessage && e->Value == _close ? 1 : 0;

    [LibraryImport("libX11.so.6", EntryPoint = "XInternAtom", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint FindAtom(nint display, string name, [MarshalAs(UnmanagedType.Bool)] bool onlyKnown);

    [LibraryImport("libX11.so.6", EntryPoint = "XCheckIfEvent")]
    private static partial int TakeEvent(nint display, nint* found, delegate* unmanaged[Cdecl]<nint, Message*, nint, int> isWanted, nint argument);

    [StructLayout(LayoutKind.Sequential)]
    private struct Message
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public nint Window;
        public nint Kind;
        public int Format;
        public nint Value;
    }
}
