using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>When the display goes, as with the desktop's session, its library ends the whole program at once: these are its last words.</summary>
internal static unsafe partial class X11End
{
    private static Action? _last;

    /// <summary>On another kind of display it does nothing: that tells the window to close.</summary>
    /// <param name="last">May run on any thread, and asks nothing of the display.</param>
    public static void Prepare(SDL_Window* window, Action last)
    {
        if (SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0) == 0)
            return;
        _last = last;
        SetHandler(&OnLost);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int OnLost(nint display)
    {
        try
        {
            // Several threads may find out.
            Interlocked.Exchange(ref _last, null)?.Invoke();
        }
        catch (Exception e)
        {
            Log.Error("The display is gone", e);
        }

        return 0;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XSetIOErrorHandler")]
    private static partial nint SetHandler(delegate* unmanaged[Cdecl]<nint, int> handler);
}
