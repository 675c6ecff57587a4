/*
 * Passes texture work to native functions that are looked up by name and called through function
 * pointers, so each signature written at a call has to match the library's. Sizes and completion
 * come back through two static callbacks, which hand them to QLoader. For one texture
 * LoadTextureData comes first, and LoadTexture follows once QLoader has made a texture of the
 * reported size. The library's handle is static, so instances share it until an engine reset.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Ostrel.NativeLoader;

/// <summary>Hands everything to the library "TextureLoaderPlugin", whose entry points are looked up at their first call.</summary>
/// <remarks>Without the library there are no textures, and one line in the log.</remarks>
public sealed unsafe class QLoaderImpl : IQLoaderImpl
{
    private const string ExtensionLib = "TextureLoaderPlugin";

    private static nint _library;
    private static bool _wasTried;

    /// <summary>
    /// Clearing the flag along with the handle lets the next lookup try to load the library again.
    /// </summary>
    static QLoaderImpl() => Engine.OnReset(static () => (Find, _library, _wasTried) = (FindInLibrary, 0, false));

    public QLoaderImpl()
    {
        if (Entry("__createQLoader") is not 0 and var create)
            ((delegate* unmanaged[Cdecl]<void>)create)();
    }

    /// <summary>The address of an entry point, 0 for none. Tests put functions of their own there.</summary>
    public static Func<string, nint> Find { get; set; } = FindInLibrary;

    public bool FileExists(string textureName) => Call("__fileExists", textureName, null) != 0;

    public void LoadTextureData(TextureLoadItem item)
    {
        // Call gives -1 when the entry point is missing. QLoader awaits a report before its queue
        // goes on, so a failed start is reported here as 0 x 0, which it turns into no texture.
        if (Call("__loadData", item.FilePath, item.DesiredSize) < 0)
            QLoader.OnDataLoadedStatic(false, 0, 0, 0);
    }

    public void LoadTextureDataSynch(TextureLoadItem item) => Call("__loadDataSynch", item.FilePath, item.DesiredSize);

    public void LoadTexture(Texture texture, bool mipmap, bool sync)
    {
        // The hash code stays the same for the life of the object, so FreeTexture later names the
        // texture by the same number.
        var id = RuntimeHelpers.GetHashCode(texture);
        if (Entry("__prepareLoadTexture") is not 0 and var prepare)
            ((delegate* unmanaged[Cdecl]<int, nint, int, int, int>)prepare)(id, texture.NativeHandle, mipmap ? 1 : 0, sync ? 1 : 0);
        // This comes after the preparation because the event carries only the number, not the
        // handle or the flags.
        RaiseRenderEvent("GetQLoaderRenderEventFunc", id);
    }

    public void FreeTexture(Texture texture)
    {
        var id = RuntimeHelpers.GetHashCode(texture);
        if (Entry("__prepareFreeTexture") is not 0 and var prepare)
            ((delegate* unmanaged[Cdecl]<int, nint, void>)prepare)(id, texture.NativeHandle);
        RaiseRenderEvent("GetQLoaderFreeEventFunc", id);
    }

    public void Reset()
    {
        if (Entry("__reset") is not 0 and var reset)
            ((delegate* unmanaged[Cdecl]<int>)reset)();
    }

    public void RegisterOnDataQLoadedCallback() =>
        Register("__setOnDataLoadedCallback", (nint)(delegate* unmanaged[Cdecl]<int, int, int, int, void>)&OnDataLoaded);
    public void RegisterOnTextureQLoadedCallback() => Register("__setOnTextureLoadedCallback", (nint)(delegate* unmanaged[Cdecl]<int, void>)&OnTextureLoaded);

    /// <summary>
    /// Such a method takes only blittable parameters, so the flag arrives as an int and not as a
    /// bool.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnDataLoaded(int sync, int width, int height, int format) => QLoader.OnDataLoadedStatic(sync != 0, width, height, format);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void OnTextureLoaded(int sync) => QLoader.OnTextureLoadedStatic(sync != 0);

    /// <summary>What the library does to textures runs on the thread that draws: this one.</summary>
    private static void RaiseRenderEvent(string function, int id)
    {
        // The entry point only returns the address of the function to run; a 0 at either step ends
        // this without a call.
        if (Entry(function) is not 0 and var get && ((delegate* unmanaged[Cdecl]<nint>)get)() is not 0 and var render)
            ((delegate* unmanaged[Cdecl]<int, void>)render)(id);
    }

    private static void Register(string entry, nint function)
    {
        if (Entry(entry) is not 0 and var register)
            ((delegate* unmanaged[Cdecl]<nint, void>)register)(function);
    }

    /// <summary>-1 without the entry point.</summary>
    private static int Call(string entry, string name, int? level)
    {
        // Without a level the answer is 0, so FileExists gives false; with one it is -1, which
        // LoadTextureData takes as a failure.
        if (Entry(entry) is not (not 0 and var function))
            return level == null ? 0 : -1;
        var text = Marshal.StringToCoTaskMemUTF8(name);
        try
        {
            return level is { } size
                ? ((delegate* unmanaged[Cdecl]<nint, int, int>)function)(text, size)
                : ((delegate* unmanaged[Cdecl]<nint, int>)function)(text);
        }
        finally
        {
            // The text lives only as long as the call, so the library can't keep the pointer for
            // later reading.
            Marshal.FreeCoTaskMem(text);
        }
    }

    private static nint Entry(string name) => Find(name);

    private static nint FindInLibrary(string name)
    {
        if (!_wasTried)
        {
            // Set before the attempt, so a failed one is neither repeated nor logged again.
            _wasTried = true;
            if (!NativeLibrary.TryLoad(ExtensionLib, out _library))
                Log.Warning($"The library {ExtensionLib} isn't there");
        }

        return _library != 0 && NativeLibrary.TryGetExport(_library, name, out var address) ? address : 0;
    }
}
