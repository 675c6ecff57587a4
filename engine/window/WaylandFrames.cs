using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text;

namespace Ostrel;

/// <summary>Whether a window gets a frame with which it can be moved and closed by the mouse. On X11 it always does; on Wayland some desktops leave it to
/// the programs, and those to a library that may be missing.</summary>
internal static class WaylandFrames
{
    private const string Library = "libdecor-0.so.0", FramesOfDesktop = "zxdg_decoration_manager_v1";
    private const int MillisecondsToAnswer = 500, HeadBytes = 8;

    // The numbers of the objects in the talk with the desktop: the first is always there.
    private const uint Display = 1, Registry = 2, Callback = 3;

    /// <summary>Asks the desktop only where the library is missing.</summary>
    public static bool AreMissing()
    {
        if (string.IsNullOrEmpty(Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")))
            return false;
        if (NativeLibrary.TryLoad(Library, out var found))
        {
            NativeLibrary.Free(found);
            return false;
        }

        try
        {
            return !Offers(FramesOfDesktop);
        }
        catch (Exception e) when (e is SocketException or IOException)
        {
            // Then there is no Wayland either.
            return false;
        }
    }

    /// <summary>Lets the desktop list what it offers, in its own byte order and by its own protocol: a number, size and kind, and the contents.</summary>
    private static bool Offers(string name)
    {
        var path = Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "", Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")!);
        using var socket = new Socket(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified) { ReceiveTimeout = MillisecondsToAnswer };
        socket.Connect(new UnixDomainSocketEndPoint(path));
        using var stream = new NetworkStream(socket);

        // "sync" is answered after the list.
        const uint Size = 12 << 16, Sync = 0, GetRegistry = 1;
        stream.Write(MemoryMarshal.AsBytes<uint>([Display, Size | GetRegistry, Registry, Display, Size | Sync, Callback]));
        var head = new byte[HeadBytes];
        while (true)
        {
            stream.ReadExactly(head);
            var (sender, size) = (BitConverter.ToUInt32(head), BitConverter.ToUInt32(head, 4) >> 16);
            var contents = new byte[Math.Max(0, (int)size - HeadBytes)];
            stream.ReadExactly(contents);
            if (sender != Registry)
                return false;
            if (Encoding.ASCII.GetString(contents).Contains(name, StringComparison.Ordinal))
                return true;
        }
    }
}
