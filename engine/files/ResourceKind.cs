using System.Buffers;
using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Ostrel;

/// <summary>What a type of resource is read from: the endings that are tried in order, and the reader of a file. Readers run on any thread.</summary>
internal sealed record ResourceKind(string[] Endings, ResourceKind.Reader Read)
{
    // Bytes.
    private const int MostBorrowed = 512 * 1024;

    private static readonly string[] _texts = [".txt", ".json", ".strings", ".bytes", ""];

    private static readonly Dictionary<Type, ResourceKind> _all = new()
    {
        // Masks, normals and lookups are numbers, not colours: their files say so, and are read as they are. White pictures may hold their alpha alone.
        [typeof(Texture)] = new([".png", ".jpg", ".data.png", ".white.png"], (bytes, path) => Texture.Decode(bytes,
            isData: path.EndsWith(".data.png", StringComparison.Ordinal), isWhite: path.EndsWith(".white.png", StringComparison.Ordinal))),
        [typeof(Mesh)] = new([".mesh"], (bytes, _) => Mesh.Decode(bytes)),
        [typeof(SoundClip)] = new([".ogg", ".wav"], SoundClip.Decode),
        [typeof(string)] = new(_texts, (bytes, _) => Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes)),
        [typeof(byte[])] = new(_texts, (bytes, _) => bytes.ToArray()),
    };

    public delegate object? Reader(ReadOnlySpan<byte> bytes, string path);

    public static ResourceKind? Of(Type type) => _all.GetValueOrDefault(type);

    /// <summary>The resource's name of a file, or null when no resource is read from it.</summary>
    public static string? NameOf(string file)
    {
        var ending = _all.Values.SelectMany(kind => kind.Endings)
            .Where(ending => ending.Length > 0 && file.EndsWith(ending, StringComparison.Ordinal)).MaxBy(ending => ending.Length);
        return ending == null ? null : file[..^ending.Length];
    }

    public string? Find(string path) => Endings.Select(ending => Folders.Locate(path + ending)).FirstOrDefault(file => file != null);

    /// <summary>The resource in a file; null and a log line when it can't be read.</summary>
    public object? ReadFile(string file)
    {
        try
        {
            using var handle = File.OpenHandle(file);
            var length = checked((int)RandomAccess.GetLength(handle));
            // None of ours is empty: that is left of a full disk or a crash, and would pass for a text.
            if (length > 0 && (length > MostBorrowed ? ReadLarge(handle, length) : ReadSmall(handle, length)) is { } resource)
                return resource;
            Log.Error($"{file} is damaged");
        }
        catch (Exception e)
        {
            // Whatever a decoder throws at a damaged file: the program goes on without it.
            Log.Error($"{file} can't be read: {e.Message}");
        }

        if (file.StartsWith(Folders.BuiltContent, StringComparison.Ordinal))
            Resources.TellDamage();
        return null;

        object? ReadSmall(SafeFileHandle handle, int length)
        {
            var room = ArrayPool<byte>.Shared.Rent(length);
            try
            {
                return Read(Fill(handle, room.AsSpan(0, length)), file);
            }
            finally
            {
                ArrayPool<byte>.Shared.Return(room);
            }
        }

        // Arrays of this size would wait for the next such file for minutes, one on each thread.
        unsafe object? ReadLarge(SafeFileHandle handle, int length)
        {
            var room = NativeMemory.Alloc((nuint)length);
            try
            {
                return Read(Fill(handle, new(room, length)), file);
            }
            finally
            {
                NativeMemory.Free(room);
            }
        }
    }

    private static Span<byte> Fill(SafeFileHandle handle, Span<byte> room)
    {
        var count = 0;
        while (RandomAccess.Read(handle, room[count..], count) is > 0 and var more)
            count += more;
        return room[..count];
    }
}
