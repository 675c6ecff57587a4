/*
 * Reads, writes and deletes one text per key in the Linux desktop's store, by direct calls into
 * libsecret and GLib. Each operation goes through Try, which builds the native table naming the
 * key, hands it to the operation's own call and frees it afterwards. A null from Try means that
 * nothing was found or done, and Write then keeps the text in a dictionary that Read looks into
 * first. The lock guards only that dictionary, so a wait for the store never holds it.
 */
using System.Runtime.InteropServices;

namespace Ostrel.Service.Account;

/// <summary>Keeps secrets in the desktop's own store, where only the user's session can read them. Where there is none they live for this run.</summary>
/// <remarks>May wait for the user to unlock the store: not for the main thread.</remarks>
internal static partial class SecretStore
{
    private const string Library = "libsecret-1.so.0";
    private const string GLib = "libglib-2.0.so.0";
    private const int MostAttributes = 32;

    private static readonly Lock _gate = new();
    private static readonly Dictionary<string, string> _ofThisRun = [];

    /// <summary>
    /// Made on first use and then shared, so the native memory is allocated once however often the
    /// store is asked.
    /// </summary>
    private static readonly Lazy<nint> _schema = new(MakeSchema);

    static SecretStore() => Engine.OnReset(() =>
    {
        lock (_gate)
            _ofThisRun.Clear();
    });

    public static string? Read(string key)
    {
        lock (_gate)
            if (_ofThisRun.TryGetValue(key, out var secret))
                return secret;
        return Try(key, attributes =>
        {
            var found = Lookup(_schema.Value, attributes, 0, 0);
            if (found == 0)
                return null;
            // The library owns the memory it returns, so the text is copied into a managed string
            // before Free gives it back.
            var secret = Marshal.PtrToStringUTF8(found);
            Free(found);
            return secret;
        });
    }

    public static void Write(string key, string secret)
    {
        // The secret is returned only as a sign of success: null, from a refusal or a missing
        // library, leads on to the dictionary. A null collection means the user's default one.
        if (Try(key, attributes => Store(_schema.Value, attributes, null, ProductNameIdentifier.ProductName, secret, 0, 0) != 0 ? secret : null) != null)
            return;
        lock (_gate)
            _ofThisRun[key] = secret;
    }

    public static void Delete(string key)
    {
        lock (_gate)
            _ofThisRun.Remove(key);
        Try(key, attributes => Clear(_schema.Value, attributes, 0, 0).ToString());
    }

    /// <summary>Name, flags, attributes with their types (0: text), and room that the library reserves. It lives as long as the program.</summary>
    private static nint MakeSchema()
    {
        // On a 64-bit system this is 75 slots of 8 bytes, 600 in all. AllocHGlobal doesn't clear
        // memory, and the zeros matter: they are the flags, the text type of the one attribute,
        // and the empty name that ends the list.
        var size = (3 + (2 * MostAttributes) + 8) * nint.Size;
        var schema = Marshal.AllocHGlobal(size);
        for (var i = 0; i < size; i += nint.Size)
            Marshal.WriteIntPtr(schema, i, 0);
        Marshal.WriteIntPtr(schema, 0, Marshal.StringToCoTaskMemUTF8("com.tavoro.Account"));
        Marshal.WriteIntPtr(schema, 2 * nint.Size, Marshal.StringToCoTaskMemUTF8("key"));
        return schema;
    }

    private static string? Try(string key, Func<nint, string?> use)
    {
        // Tests have no business in the user's store.
        if (!Platform.IsOnDesktop || !OperatingSystem.IsLinux())
            return null;
        var (name, value) = (Marshal.StringToCoTaskMemUTF8("key"), Marshal.StringToCoTaskMemUTF8(key));
        nint attributes = 0;
        try
        {
            var glib = NativeLibrary.Load(GLib);
            // Hashes and compares keys by their characters. By address, the library's own "key"
            // would never match ours.
            attributes = NewTable(NativeLibrary.GetExport(glib, "g_str_hash"), NativeLibrary.GetExport(glib, "g_str_equal"));
            Insert(attributes, name, value);
            return use(attributes);
        }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException)
        {
            return null;
        }
        finally
        {
            // The table was made without functions to free its entries, so the two strings remain
            // ours. They go after the table, which still points at them.
            if (attributes != 0)
                Unref(attributes);
            Marshal.FreeCoTaskMem(name);
            Marshal.FreeCoTaskMem(value);
        }
    }

    [LibraryImport(GLib, EntryPoint = "g_hash_table_new")]
    private static partial nint NewTable(nint hash, nint equal);

    [LibraryImport(GLib, EntryPoint = "g_hash_table_insert")]
    private static partial int Insert(nint table, nint key, nint value);

    [LibraryImport(GLib, EntryPoint = "g_hash_table_unref")]
    private static partial void Unref(nint table);

    /// <summary>
    /// The variants with a "v" take the attributes as a table, where their siblings take a variable
    /// argument list.
    /// </summary>
    [LibraryImport(Library, EntryPoint = "secret_password_lookupv_sync")]
    private static partial nint Lookup(nint schema, nint attributes, nint cancellable, nint error);

    [LibraryImport(Library, EntryPoint = "secret_password_storev_sync", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Store(nint schema, nint attributes, string? collection, string label, string password, nint cancellable, nint error);

    [LibraryImport(Library, EntryPoint = "secret_password_clearv_sync")]
    private static partial int Clear(nint schema, nint attributes, nint cancellable, nint error);

    [LibraryImport(Library, EntryPoint = "secret_password_free")]
    private static partial void Free(nint password);
}
