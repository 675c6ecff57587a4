using System.Collections.Concurrent;
using System.Globalization;
using System.Text;

namespace Ostrel.Sky.HiRes;

/// <summary>Reads tiles from the archive of a body: an index of places and lengths, and a file with the pictures.</summary>
/// <remarks>Any thread. An archive that is damaged is told of once; whatever else is in it goes on.</remarks>
public static class HDImageLoaderImpl
{
    private const int DeepestPossible = 15;
    private const int MostNames = 64;
    private const int RecordBytes = 16;
    private const int TilePixels = 256;

    private static readonly ConcurrentDictionary<string, bool> _told = [];

    // Those without an archive too: the camera asks in each frame.
    private static readonly ConcurrentDictionary<string, int> _deepest = [];

    static HDImageLoaderImpl() => Engine.OnReset(() =>
    {
        _told.Clear();
        _deepest.Clear();
    });

    /// <summary>How large a body has to be for its finest tiles to be seen as they are; 0 without an archive.</summary>
    public static int PixelsAcross(string body) => DeepestLevel(body) is var level and >= 0 ? TilePixels << level : 0;

    /// <summary>The deepest level that a body has; negative without an archive that can be read.</summary>
    public static int DeepestLevel(string body) => _deepest.GetOrAdd(body, static body =>
    {
        if (Find(body) is not { } archive)
            return -1;
        try
        {
            using var index = new BinaryReader(File.OpenRead(archive + ".index"));
            return ReadDeepest(index);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            Tell(archive, e.Message.TrimEnd('.'));
            return -1;
        }
    });

    /// <summary>
    /// The deepest level at which a face has pictures of a kind; negative without any. Asking for deeper ones would hold up those that are there.
    /// </summary>
    public static int DeepestPicture(string archive, string face, string texType)
    {
        try
        {
            using var index = new BinaryReader(File.OpenRead(archive + ".index"));
            var (tiles, begin) = FindTiles(index, face, texType);
            index.BaseStream.Position = begin;
            var level = -1;
            for (var i = 0; i < tiles; i++)
            {
                index.ReadInt64();
                if (index.ReadInt64() == 0)
                    continue;
                while (TilesAbove(level + 1) <= i)
                    level++;
            }

            return level;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            // Whoever loads them tells the reason.
            return DeepestPossible;
        }
    }

    /// <summary>Where the archive of a body lies, without its endings: with the user's data, or with what is built. Null without one.</summary>
    public static string? Find(string body)
    {
        var own = Path.Combine(Folders.Persistent, "Storage", body);
        return File.Exists(own + ".index") ? own
            : Folders.Locate($"Storage/{body}.index") is { } built ? Path.ChangeExtension(built, null) : null;
    }

    /// <param name="texPath">The archive, then face, kind and "level_column_row.jpeg".</param>
    /// <returns>Null for a tile that isn't there, which keeps the coarser picture.</returns>
    public static Texture? Load(string texPath)
    {
        var parts = texPath.Split('/');
        var archive = string.Join('/', parts[..^3]);
        try
        {
            var file = ReadHDFiles(archive, parts[^3], parts[^2], parts[^1]);
            return file.Length == 0 ? null : Texture.Decode(file) ?? throw new InvalidDataException($"the picture {string.Join(' ', parts[^3..])} is damaged");
        }
        catch (Exception e)
        {
            Tell(archive, e.Message.TrimEnd('.'));
            return null;
        }
    }

    private static byte[] ReadHDFiles(string archive, string face, string texType, string name)
    {
        using var index = new BinaryReader(File.OpenRead(archive + ".index"));
        var (tiles, begin) = FindTiles(index, face, texType);
        var place = name.Split('.')[0].Split('_');
        var (level, x, y) = (Number(place[0]), Number(place[1]), Number(place[2]));
        if (TilesAbove(level) >= tiles)
            return [];
        index.BaseStream.Position = begin + (RecordBytes * (TilesAbove(level) + ((long)x << level) + y));
        var (tilePos, tileSize) = (index.ReadInt64(), index.ReadInt64());
        if (tileSize == 0)
            return [];

        using var data = File.OpenRead(archive + ".data");
        if (tilePos < 0 || tileSize < 0 || tilePos > data.Length || tileSize > data.Length - tilePos || tileSize > Array.MaxLength)
            throw new InvalidDataException($"{face} {texType} {name} lies beyond the end of the data");
        var file = new byte[tileSize];
        data.Position = tilePos;
        data.ReadExactly(file);
        return file;
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>How many tiles of one face lie above a level.</summary>
    private static long TilesAbove(int level) => ((1L << (2 * level)) - 1) / 3;

    /// <summary>How many tiles a face may have of a kind, coarse ones first, and where the first of them stands.</summary>
    private static (long Count, long Begin) FindTiles(BinaryReader index, string face, string texType)
    {
        var count = TilesAbove(ReadDeepest(index) + 1);
        var (faceIndex, faces) = FindName(index, face);
        var (typeIndex, types) = FindName(index, texType);
        var head = index.BaseStream.Position;
        return index.BaseStream.Length < head + (faces * types * count * RecordBytes) ? throw new InvalidDataException("the index is cut short")
            : (count, head + (((faceIndex * types) + typeIndex) * count * RecordBytes));
    }

    private static int ReadDeepest(BinaryReader index)
    {
        var level = index.ReadInt32();
        return level is >= 0 and <= DeepestPossible ? level : throw new InvalidDataException($"it can't have {level} levels");
    }

    /// <summary>The place of a name in a list of the head, and how many there are.</summary>
    private static (int Index, int Count) FindName(BinaryReader index, string wanted)
    {
        var count = index.ReadInt32();
        if (count is < 0 or > MostNames)
            throw new InvalidDataException($"it can't have {count} names");
        var found = -1;
        for (var i = 0; i < count; i++)
        {
            if (Encoding.UTF8.GetString(index.ReadBytes(index.ReadByte())) == wanted)
                found = i;
        }

        return found >= 0 ? (found, count) : throw new InvalidDataException($"it has no {wanted}");
    }

    private static void Tell(string archive, string reason)
    {
        if (_told.TryAdd(archive, true))
            Log.Warning($"{archive}: {reason}. The coarser picture stays.");
    }
}
