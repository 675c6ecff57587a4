using System.IO.Compression;

namespace Ostrel;

/// <summary>Unpacks archives. Nothing is held in memory whole, and nothing is written outside the folder that was named.</summary>
public static class Zip
{
    private const int BufferSize = 2048;

    /// <summary>Unpacks one gzip file; a missing one does nothing.</summary>
    public static void UnzipFile(string srcFile, string dstFile)
    {
        if (!File.Exists(srcFile))
            return;
        using var packed = new GZipStream(File.OpenRead(srcFile), CompressionMode.Decompress);
        Write(packed, dstFile);
    }

    /// <summary>Unpacks all files of a zip archive, but for those with ".ini" in their name.</summary>
    public static void ExtractFiles(string zipPathAndFile, string outputFolder)
    {
        using var archive = ZipFile.OpenRead(zipPathAndFile);
        if (outputFolder.Length > 0)
            Directory.CreateDirectory(outputFolder);
        foreach (var entry in archive.Entries)
        {
            if (entry.Name.Length == 0 || entry.FullName.Contains(".ini", StringComparison.Ordinal))
                continue;
            if (Inside(outputFolder, entry.FullName) is not { } target)
                continue;
            using var packed = entry.Open();
            Write(packed, target);
        }
    }

    /// <summary>Whether the archive and all that is in it are whole.</summary>
    public static bool TestArchive(string zipPathAndFile)
    {
        try
        {
            using var archive = ZipFile.OpenRead(zipPathAndFile);
            foreach (var entry in archive.Entries)
            {
                using var packed = entry.Open();
                packed.CopyTo(Stream.Null, BufferSize);
            }
            return true;
        }
        catch (Exception e) when (e is InvalidDataException or EndOfStreamException)
        {
            return false;
        }
    }

    // "/out" is a beginning of "/outside": the folder counts with its separator.
    private static string? Inside(string folder, string name)
    {
        var root = Path.GetFullPath(folder.Length > 0 ? folder : ".");
        var target = Path.GetFullPath(Path.Combine(root, name.Replace('\\', '/')));
        return target.StartsWith(Path.EndsInDirectorySeparator(root) ? root : root + Path.DirectorySeparatorChar, StringComparison.Ordinal) ? target : null;
    }

    private static void Write(Stream packed, string target)
    {
        if (Path.GetDirectoryName(target) is { Length: > 0 } folder)
            Directory.CreateDirectory(folder);
        using var file = File.Create(target);
        packed.CopyTo(file, BufferSize);
    }
}
