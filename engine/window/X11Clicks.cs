using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>On X11 each click comes twice, from the device itself and from the pointer that it moves. This makes one of them.</summary>
/// <remarks>
/// The window library drops repeats. But a window manager that looks at each click first holds back only the pointer's,
/// and a short click then comes as down, up, down, up. So the device's way down never counts.
/// Its way up does: where the pointer comes into the window and presses at once, the library lets go of it, and the pointer's release
/// outside of the window never comes. Of the wheel the library reads just what the device sends.
/// </remarks>
internal static unsafe class X11Clicks
{
    private const int GenericEvent = 35;
    private const int ButtonPress = 4;
    private const int ButtonRelease = 5;
    private const int FirstWheelButton = 4;
    private const int LastWheelButton = 7;

    // Which pointer has pressed last, for the releases of its devices; 0 before the first click.
    private static int _pointer;

    /// <summary>Elsewhere it does nothing.</summary>
    public static void CountOnce()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetX11EventHook(&Filter, 0);
    }

    /// <summary>Which device counts as the source of a click or release; 0 when it doesn't count at all.</summary>
    /// <param name="type">Of the second version of the input extension, which also tells of touches and keys.</param>
    /// <param name="device">The source itself, or the pointer that it moves.</param>
    /// <param name="pointer">The one that has pressed last.</param>
    public static int Teller(int type, int device, int source, int button, ref int pointer)
    {
        if (type is not (ButtonPress or ButtonRelease) || button is >= FirstWheelButton and <= LastWheelButton)
            return device;
        if (device == source)
            return type == ButtonPress ? 0 : pointer;
        return pointer = device;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Filter(nint _, nint e)
    {
        var envelope = (Envelope*)e;
        if (envelope->Type != GenericEvent || envelope->Data == null || envelope->EventType is not (ButtonPress or ButtonRelease))
            return true;
        var click = envelope->Data;
        var teller = Teller(envelope->EventType, click->Device, click->Source, click->Button, ref _pointer);
        if (teller == 0)
            return false;
        click->Device = teller;
        return true;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Envelope
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int EventType;
        public uint Cookie;
        public Click* Data;
    }

    [StructLayout(LayoutKind.Sequential)]
    private struct Click
    {
        public int Type;
        public nuint Serial;
        public int IsSent;
        public nint Display;
        public int Extension;
        public int EventType;
        public nuint Time;
        public int Device;
        public int Source;
        public int Button;
    }
}
