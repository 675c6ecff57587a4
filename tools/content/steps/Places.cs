using System.Globalization;

namespace Ostrel.Content;

/// <summary>Where the repository keeps what steps read and write, and for which day.</summary>
internal static class Places
{
    /// <summary>The day for which the content is made, in UTC: today, or the one that CONTENT_DAY names, such as 2031-12-31.</summary>
    public static DateTime Today { get; } = Environment.GetEnvironmentVariable("CONTENT_DAY") is { Length: > 0 } day
        ? DateTime.ParseExact(day, "yyyy-MM-dd", CultureInfo.InvariantCulture) : DateTime.UtcNow.Date;

    /// <summary>The top of the repository; tests set another one.</summary>
    public static string Root { get; set; } = Path.GetDirectoryName(Folders.Content)!;
    public static string Artifacts => Path.Combine(Root, "artifacts");
    public static string Shipped => Path.Combine(Root, "content");
    public static string Built => Path.Combine(Artifacts, "content");

    /// <summary>A file or folder of the content: the shipped one, or else the built one.</summary>
    public static string? Find(string path)
    {
        var shipped = Path.Combine(Shipped, path);
        if (Path.Exists(shipped))
            return shipped;
        var built = Path.Combine(Built, path);
        return Path.Exists(built) ? built : null;
    }

    /// <summary>All files of a path that names a file or a folder.</summary>
    public static IEnumerable<string> Files(string full) =>
        File.Exists(full) ? [full] : Directory.Exists(full) ? Directory.EnumerateFiles(full, "*", SearchOption.AllDirectories) : [];

    /// <summary>Whether a named file or folder is the path, or holds it.</summary>
    public static bool Covers(string name, string path)
    {
        name = name.TrimEnd('/');
        return path == name || path.StartsWith(name + "/", StringComparison.Ordinal);
    }
}
