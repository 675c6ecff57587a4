using System.IO.Compression;

namespace Ostrel;

/// <summary>Unpacks archives. Nothing is held in memory whole, and nothing is written outside the folder that was named.</summary>
/// <remarks>A file takes the place of an older one only when it came out whole; else an <see cref="InvalidDataException"/> says what is damaged.</remarks>
public static class Zip
{
    private const int BufferSize = 2048;

    /// <summary>Unpacks one gzip file, which may consist of several members; a missing one does nothing.</summary>
    public static void UnzipFile(string srcFile, string dstFile)
    {
        if (!File.Exists(srcFile))
            return;
        using var source = new MarkedGzip(File.OpenRead(srcFile));
        using var packed = new GZipStream(source, CompressionMode.Decompress);
        AtomicFile.Write(dstFile, file =>
        {
            packed.CopyTo(file, BufferSize);
            if (!source.TakeMark(file))
                throw new InvalidDataException($"{srcFile} is cut short.");
        });
    }

    /// <summary>Unpacks all files of a zip archive, but for those with ".ini" in their name.</summary>
    /// <param name="most">Bytes that they may have together; of an archive with more nothing is unpacked.</param>
    public static void ExtractFiles(string zipPathAndFile, string outputFolder, long most = long.MaxValue)
    {
        using var archive = ZipFile.OpenRead(zipPathAndFile);
        // A file that is longer than it says ends there: see Unpack.
        var room = most;
        foreach (var entry in archive.Entries)
            if (entry.Length > room)
                throw new InvalidDataException($"{zipPathAndFile} unpacks to more than {most} bytes.");
            else
                room -= entry.Length;
        if (outputFolder.Length > 0)
            Directory.CreateDirectory(outputFolder);
        var isNamed = false;
        foreach (var entry in archive.Entries)
        {
            if (entry.Name.Length == 0 || entry.FullName.Contains(".ini", StringComparison.Ordinal))
                continue;
            if (Inside(outputFolder, entry.FullName) is { } target)
            {
                AtomicFile.Write(target, file => Unpack(entry, file));
                continue;
            }

            if (!isNamed)
                Log.Warning($"{zipPathAndFile} names files outside its folder, such as \"{entry.FullName}\"; they are left out.");
            isNamed = true;
        }
    }

    /// <summary>Whether the archive and all that is in it are whole.</summary>
    public static bool TestArchive(string zipPathAndFile)
    {
        try
        {
            using var archive = ZipFile.OpenRead(zipPathAndFile);
            foreach (var entry in archive.Entries)
                Unpack(entry, Stream.Null);
            return true;
        }
        catch (Exception e) when (e is InvalidDataException or EndOfStreamException)
        {
            return false;
        }
    }

    // "/out" is a beginning of "/outside": the folder counts with its separator. A drive is outside on every system.
    private static string? Inside(string folder, string name)
    {
        if (name.Length > 1 && name[1] == ':')
            return null;
        var root = Path.GetFullPath(folder.Length > 0 ? folder : ".");
        var target = Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        return target.StartsWith(Path.EndsInDirectorySeparator(root) ? root : root + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? target : null;
    }

    /// <summary>The platform unpacks damaged bytes without a word, so length and checksum are compared here.</summary>
    private static void Unpack(ZipArchiveEntry entry, Stream target)
    {
        using var packed = entry.Open();
        Span<byte> buffer = stackalloc byte[BufferSize];
        var (length, checksum) = (0L, Crc32.Start);
        for (int read; length <= entry.Length && (read = packed.Read(buffer)) > 0; length += read)
        {
            target.Write(buffer[..read]);
            checksum = Crc32.Add(checksum, buffer[..read]);
        }

        if (length != entry.Length || Crc32.End(checksum) != entry.Crc32)
            throw new InvalidDataException($"{entry.FullName} is damaged.");
    }
}
