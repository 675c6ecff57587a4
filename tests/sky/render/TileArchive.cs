/*
 * Writes an index file and a data file in a temporary folder, for tests that need tiles, whole or
 * damaged. Put collects pictures in memory, Save writes both files, and Dispose deletes the
 * folder, so the archive must outlive what reads it.
 */
namespace Ostrel.Tests;

/// <summary>A small archive of tiles in a folder of its own.</summary>
internal sealed class TileArchive : IDisposable
{
    /// <summary>
    /// The order gives the record numbers: the tiles of zm come first, then those of xp.
    /// </summary>
    private static readonly string[] _faces = ["zm", "xp", "zp", "xm", "yp", "ym"];

    private readonly string _folder = Directory.CreateTempSubdirectory("tavoro-").FullName;
    private readonly int _deepest;
    private readonly string[] _kinds;
    private readonly (long Offset, long Length)[] _records;
    private readonly MemoryStream _data = new();

    public TileArchive(int deepest, params string[] kinds)
    {
        (_deepest, _kinds) = (deepest, kinds);
        // A face has 1 + 4 + 16 ... tiles down to the deepest level, which is (4^(deepest + 1) -
        // 1) / 3: 5 for a deepest level of 1, 341 for 4.
        _records = new (long, long)[_faces.Length * kinds.Length * (((1 << (2 * (deepest + 1))) - 1) / 3)];
    }

    public string Name => Path.Combine(_folder, "Globe");

    public static byte[] Picture()
    {
        using var picture = new Texture(256, 256, PixelFormat.Rgba8);
        picture.Pixels().Fill(200);
        return picture.Encode(PictureFormat.Jpeg);
    }

    /// <param name="record">Counted from the first one.</param>
    /// <param name="file">The bytes of the picture.</param>
    /// <param name="length">As the index tells it.</param>
    public TileArchive Put(int record, byte[] file, long? length = null)
    {
        // The offset is the length of the data so far, so it has to be taken before the write.
        // Records without a Put stay at offset 0 and length 0, which stands for no picture.
        _records[record] = (_data.Length, length ?? file.Length);
        _data.Write(file);
        return this;
    }

    public TileArchive Save(int cutData = 0, int cutIndex = 0)
    {
        using var index = new MemoryStream();
        using var writer = new BinaryWriter(index);
        writer.Write(_deepest);
        foreach (var names in new[] { _faces, _kinds })
        {
            writer.Write(names.Length);
            foreach (var name in names)
                writer.Write(name);
        }

        foreach (var (offset, length) in _records)
        {
            writer.Write(offset);
            writer.Write(length);
        }

        // Cuts bytes off the end, so damage hits the picture that was put last; 0 leaves the file
        // whole.
        File.WriteAllBytes(Name + ".index", index.ToArray()[..^cutIndex]);
        File.WriteAllBytes(Name + ".data", _data.ToArray()[..^cutData]);
        return this;
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
