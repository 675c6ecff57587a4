using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Ostrel;

/// <summary>On X11 each click comes twice, from the device itself and from the pointer that it moves. This lets one of them through.</summary>
/// <remarks>
/// The window library drops repeats. But a window manager that looks at each click first holds back only the pointer's,
/// and a short click then comes as down, up, down, up. Of the wheel the library reads just what the device sends.
/// </remarks>
internal static unsafe class X11Clicks
{
    private const int GenericEvent = 35;
    private const int ButtonPress = 4;
    private const int ButtonRelease = 5;
    private const int FirstWheelButton = 4;
    private const int LastWheelButton = 7;

    /// <summary>Elsewhere it does nothing.</summary>
    public static void CountOnce()
    {
        if (SDL_GetCurrentVideoDriver() == "x11")
            SDL_SetX11EventHook(&Filter, 0);
    }

    /// <param name="type">Of the second version of the input extension, which also tells of touches and keys.</param>
    /// <param name="device">The source itself, or the pointer that it moves.</param>
    public static bool IsRepeat(int type, int device, int source, int button) =>
        type is ButtonPress or ButtonRelease && device == source && button is < FirstWheelButton or > LastWheelButton;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Filter(nint _, nint e)
    {
        var envelope = (Envelope*)e;
        return envelope->Type != GenericEvent || envelope->Data == null
            || envelope->EventType is not (ButtonPress or ButtonRelease)
            || !IsRepeat(envelope->EventType, envelope->Data->Device, envelope->Data->Source, envelope->Data->Button);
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
