namespace Ostrel;

/// <summary>Names and copies of pictures that the user keeps.</summary>
public static class PictureFiles
{
    private const string Ending = ".png", Nameless = "Tavoro";

    // Those that no system takes, wherever the folder is copied to later.
    private static readonly HashSet<char> _forbidden = [.. "\\/:*?\"<>|", .. Enumerable.Range(0, 32).Select(static code => (char)code)];

    /// <summary>A path in the folder that no file has: "Jupiter.png", "Jupiter (2).png".</summary>
    public static string NewPath(string folder, string? title)
    {
        var start = Path.Combine(folder, Clean(title));
        var path = start + Ending;
        for (var i = 2; File.Exists(path); i++)
            path = $"{start} ({i}){Ending}";
        return path;
    }

    /// <summary>"Jupiter.png".</summary>
    public static string NameOf(string title) => Clean(title) + Ending;

    /// <summary>Saves a picture among the user's.</summary>
    /// <returns>Where it is.</returns>
    /// <exception cref="IOException">The disk is full, or the like.</exception>
    /// <exception cref="UnauthorizedAccessException">The folder may not be written.</exception>
    public static string Save(string title, ReadOnlySpan<byte> picture)
    {
        var path = NewPath(Folders.PicturesOfUser, title);
        AtomicFile.Write(path, picture);
        return path;
    }

    private static string Clean(string? title)
    {
        var name = new string([.. (title ?? "").Where(static c => !_forbidden.Contains(c))]).Trim(' ', '.');
        return name.Length > 0 ? name : Nameless;
    }
}
