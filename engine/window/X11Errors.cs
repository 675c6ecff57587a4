using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>Where a display refuses a request, its library ends the whole program at once, unless it is told to leave that to who has asked.</summary>
internal static unsafe partial class X11Errors
{
    private static delegate* unmanaged[Cdecl]<nint, nint, int> _before;

    /// <summary>On another kind of display both do nothing.</summary>
    public static void Outlive()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            _before = SetHandler(&Ignore);
    }

    public static void EndAgain()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            SetHandler(_before);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Ignore(nint display, nint error) => 0;

    [LibraryImport("libX11.so.6", EntryPoint = "XSetErrorHandler")]
    private static partial delegate* unmanaged[Cdecl]<nint, nint, int> SetHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);
}
