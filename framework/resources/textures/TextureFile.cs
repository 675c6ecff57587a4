/*
 * Reaches texture files by path, either on the disk or inside a zip package. Exists and Open test
 * for the package scheme first, since such paths must go through Split, while Plain serves the
 * rest. Nothing is kept between calls: each one opens the archive anew and closes it before
 * returning.
 */
using System.IO.Compression;

namespace Ostrel.EngineRawLoader;

/// <summary>Opens plain paths, "file://" addresses, and "jar:file://ARCHIVE!/ENTRY" for files inside a package. Any thread.</summary>
internal static class TextureFile
{
    private const string FileScheme = "file://";
    private const string PackageScheme = "jar:file://";

    public static bool Exists(string path)
    {
        if (!path.StartsWith(PackageScheme, StringComparison.Ordinal))
            return File.Exists(Plain(path));
        var (package, entry) = Split(path);
        if (!File.Exists(package))
            return false;
        using var archive = ZipFile.OpenRead(package);
        return archive.GetEntry(entry) != null;
    }

    /// <summary>A stream that can be sought in.</summary>
    public static Stream Open(string path)
    {
        if (!path.StartsWith(PackageScheme, StringComparison.Ordinal))
            return File.OpenRead(Plain(path));
        var (package, entry) = Split(path);
        using var archive = ZipFile.OpenRead(package);
        using var packed = (archive.GetEntry(entry) ?? throw new FileNotFoundException("zEntry not found")).Open();
        // The archive closes on return and an unpacking stream can't seek, so the entry is copied
        // whole into memory.
        var bytes = new MemoryStream();
        packed.CopyTo(bytes);
        bytes.Position = 0;
        return bytes;
    }

    private static string Plain(string path) => path.StartsWith(FileScheme, StringComparison.Ordinal) ? path[FileScheme.Length..] : path;

    private static (string Package, string Entry) Split(string path)
    {
        var end = path.IndexOf("!/", StringComparison.Ordinal);
        return end < 0 ? (path[PackageScheme.Length..], "") : (path[PackageScheme.Length..end], path[(end + 2)..]);
    }
}
