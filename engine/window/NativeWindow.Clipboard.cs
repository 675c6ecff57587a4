using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Ostrel;

// What other programs can paste.
internal sealed unsafe partial class NativeWindow
{
    private static readonly string[] _pictureTypes = ["image/png", "image/bmp"];

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Takes the place of a text: a program that finds both pastes the text.</summary>
    public bool Copy(ClipboardPicture picture)
    {
        // Others ask for it later, any number of times, until something else is copied.
        var offer = (Offer*)NativeMemory.Alloc((nuint)(sizeof(Offer) + picture.Png.Length + picture.Bmp.Length));
        (offer->PngBytes, offer->BmpBytes) = (picture.Png.Length, picture.Bmp.Length);
        picture.Png.CopyTo(new Span<byte>(offer + 1, picture.Png.Length));
        picture.Bmp.CopyTo(new Span<byte>((byte*)(offer + 1) + picture.Png.Length, picture.Bmp.Length));
        if (SDL_SetClipboardData(&Give, &Free, (nint)offer, _pictureTypes))
            return true;
        Log.Warning($"The picture can't be copied: {SDL_GetError()}");
        return false;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static nint Give(nint user, byte* type, nuint* size)
    {
        var offer = (Offer*)user;
        var isPng = MemoryMarshal.CreateReadOnlySpanFromNullTerminated(type).SequenceEqual("image/png"u8);
        *size = (nuint)(isPng ? offer->PngBytes : offer->BmpBytes);
        return (nint)(offer + 1) + (isPng ? 0 : offer->PngBytes);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Free(nint user) => NativeMemory.Free((void*)user);

    /// <summary>Both files follow it.</summary>
    private struct Offer
    {
        public int PngBytes;
        public int BmpBytes;
    }
}
