using System.Text;

namespace Ostrel;

/// <summary>Small services that every part of the program needs: files, interface scales, scene trees, texts.</summary>
/// <remarks>The operations on files may be called from any thread. Whatever they write is whole at any moment: the old file or the new one.</remarks>
public static partial class Utils
{
    private const string FileScheme = "file:";
    private const string PackageScheme = "jar:file:";

    public static string ReadAllText(string path) => File.ReadAllText(path);
    public static string ReadAllText(string path, Encoding encoding) => File.ReadAllText(path, encoding);
    public static byte[] ReadAllBytes(string path) => File.ReadAllBytes(path);
    public static void WriteAllText(string path, string contents) => AtomicFile.Write(path, contents);
    public static void WriteAllBytes(string path, ReadOnlySpan<byte> bytes) => AtomicFile.Write(path, bytes);

    // What is called Safe answers null or false in place of every failure, and leaves a line in the log. A missing file is no failure.
    public static string? ReadAllTextSafe(string? path) => ReadAllTextSafe(path, Encoding.UTF8);
    public static string? ReadAllTextSafe(string? path, Encoding encoding) => Try(path, () => File.ReadAllText(path!, encoding));
    public static byte[]? ReadAllBytesSafe(string? path) => Try(path, () => File.ReadAllBytes(path!));
    public static bool WriteAllTextSafe(string? path, string contents) => Try(path, () => AtomicFile.Write(path!, contents));
    public static bool WriteAllBytesSafe(string? path, byte[] bytes) => Try(path, () => AtomicFile.Write(path!, bytes));

    /// <summary>True also when there was no such file.</summary>
    public static bool DeleteFileSafe(string? path) => Try(path, () =>
    {
        if (File.Exists(path))
            File.Delete(path);
    });

    /// <summary>Replaces an existing file and makes the folder.</summary>
    public static bool MoveFileSafe(string? srcPath, string? dstPath) => Try(srcPath, () =>
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(dstPath!))!);
        File.Move(srcPath!, dstPath!, overwrite: true);
    });

    public static bool IsFileExists(string? path) => File.Exists(path);

    /// <summary>Null for an address, which can't be told; otherwise whether the file exists, after <paramref name="falseAction"/> when it doesn't.</summary>
    public static bool? IsFileExists(string? path, Action falseAction)
    {
        if (path is not null && IsFilePath(path))
            return null;
        if (IsFileExists(path))
            return true;
        falseAction();
        return false;
    }

    public static void CopyFileFromStreamingAssets(string sourceFilePath, string destFilePath) =>
        WriteAllBytes(destFilePath, LoadBinaryFromStreamingAssets(sourceFilePath) ?? throw new FileNotFoundException(null, sourceFilePath));

    /// <summary>A shipped file by its full path, its file address or its name below the shipped folder; null when it can't be read.</summary>
    public static byte[]? LoadBinaryFromStreamingAssets(string? path) => path is null ? null : ReadAllBytesSafe(LocalPath(path));
    public static string? LoadTextFromStreamingAssets(string? path) => path is null ? null : ReadAllTextSafe(LocalPath(path));
    public static Texture? LoadTextureFromStreamingAssets(string? path) => LoadBinaryFromStreamingAssets(path) is { } file ? Texture.Decode(file) : null;

    /// <summary>The files of a folder; none when it is missing, or can't be read, which leaves a line in the log.</summary>
    public static string[] GetDirectoryFilesSafe(string folder, string template)
    {
        try
        {
            return Directory.Exists(folder) ? Directory.GetFiles(folder, template) : [];
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"GetDirectoryFilesSafe: {folder}\nException: {e.Message}");
            return [];
        }
    }

    /// <summary>The files of the folder, then those of each folder below.</summary>
    public static List<string> GetAllFiles(string targetDirectory, string template)
    {
        var files = Directory.GetFiles(targetDirectory, template).ToList();
        foreach (var folder in Directory.GetDirectories(targetDirectory))
            files.AddRange(GetAllFiles(folder, template));
        return files;
    }

    /// <summary>The folder's files, also over those that are there, and its folders if wanted.</summary>
    public static void DirectoryCopy(string sourceDirName, string destDirName, bool copySubDirs)
    {
        var files = Directory.GetFiles(sourceDirName);
        Directory.CreateDirectory(destDirName);
        foreach (var file in files)
            File.Copy(file, Path.Combine(destDirName, Path.GetFileName(file)), overwrite: true);
        if (!copySubDirs)
            return;
        foreach (var folder in Directory.GetDirectories(sourceDirName))
            DirectoryCopy(folder, Path.Combine(destDirName, Path.GetFileName(folder)), copySubDirs);
    }

    /// <summary>The files of the first pattern, then those of the next.</summary>
    public static IEnumerable<string> GetFiles(string targetDirectory, IEnumerable<string> extensions, SearchOption option) =>
        extensions.SelectMany(pattern => Directory.EnumerateFiles(targetDirectory, pattern, option));

    public static string GetParentDirectory(string path, int parentCount)
    {
        while (parentCount-- > 0 && !string.IsNullOrEmpty(path))
            path = Path.GetDirectoryName(path) ?? "";
        return path;
    }

    public static bool IsFilePath(string path) =>
        path.StartsWith(FileScheme, StringComparison.Ordinal) || path.StartsWith(PackageScheme, StringComparison.Ordinal);
    public static string AddFileScheme(string path) => IsFilePath(path) ? path : FileScheme + "//" + path;
    public static string ChangeExtension(string path, string? ext) => string.IsNullOrEmpty(ext) ? path : Path.ChangeExtension(path, ext);

    private static string LocalPath(string path)
    {
        if (path.StartsWith(FileScheme, StringComparison.Ordinal))
            return new Uri(path).LocalPath;
        return Path.IsPathRooted(path) ? path : Paths.Shipped(path);
    }

    private static T? Try<T>(string? path, Func<T> read) where T : class
    {
        T? result = null;
        return Try(path, () => { result = read(); }) ? result : null;
    }

    private static bool Try(string? path, Action act)
    {
        try
        {
            act();
            return true;
        }
        catch (Exception e)
        {
            if (!string.IsNullOrEmpty(path) && e is not (FileNotFoundException or DirectoryNotFoundException))
                Log.Warning($"{path}: {e.Message}");
            return false;
        }
    }
}
