namespace Ostrel;

/// <summary>Where files live. Usable from any thread.</summary>
public static class Folders
{
    private const string Name = "Tavoro";
    private static readonly Lazy<string> _root = new(FindRoot);

    /// <summary>Our own shipped files. What is built for the program lies elsewhere: see <see cref="Locate"/>.</summary>
    public static string Content => Path.Combine(_root.Value, "content");

    /// <summary>Catalogues, fonts and pictures that the build makes; laid out as <see cref="Content"/> is.</summary>
    public static string BuiltContent => Path.Combine(_root.Value, "artifacts", "content");

    /// <summary>The user's settings and data.</summary>
    public static string Persistent => Made(Profile ?? Path.Combine(Home(Environment.SpecialFolder.LocalApplicationData), Name));

    /// <summary>What can be fetched or computed again.</summary>
    public static string Cache => Made(Profile != null ? Path.Combine(Profile, "cache") : UserCache());

    /// <summary>Where the user expects saved pictures.</summary>
    public static string Pictures => Made(Profile != null ? Path.Combine(Profile, "pictures") : Path.Combine(Home(Environment.SpecialFolder.MyPictures), Name));

    /// <summary>One folder that takes the place of all the user's; null stands for the usual ones.</summary>
    internal static string? Profile { get; private set; }

    /// <summary>The full path of a shipped or built file such as "fonts/x.ttf", or null when neither folder has it.</summary>
    public static string? Locate(string path)
    {
        if (!IsInside(path))
            return null;
        var own = Path.Combine(Content, path);
        if (File.Exists(own))
            return own;
        var built = Path.Combine(BuiltContent, path);
        return File.Exists(built) ? built : null;
    }

    /// <summary>Moves the user's folders; settings that were read from the old place are saved there and forgotten.</summary>
    internal static void UseProfile(string? folder)
    {
        Preferences.Forget();
        Profile = folder == null ? null : Path.GetFullPath(folder);
    }

    /// <summary>Whether a path from outside stays below the folder it is joined to, on every system.</summary>
    internal static bool IsInside(string path) =>
        path.Length > 0 && path[0] != '/' && path.AsSpan().IndexOfAny("\\:\0") < 0 && !path.Split('/').Contains("..");

    private static string FindRoot()
    {
        // The build's own folder holds a "content" too, so it is passed by.
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (folder.Name != "artifacts" && Directory.Exists(Path.Combine(folder.FullName, "content")))
                return folder.FullName;
        throw new DirectoryNotFoundException($"No folder \"content\" above {AppContext.BaseDirectory}");
    }

    private static string UserCache()
    {
        if (OperatingSystem.IsWindows())
            return Path.Combine(Home(Environment.SpecialFolder.LocalApplicationData), Name, "Cache");
        if (OperatingSystem.IsMacOS())
            return Path.Combine(Home(Environment.SpecialFolder.UserProfile), "Library", "Caches", Name);
        var set = Environment.GetEnvironmentVariable("XDG_CACHE_HOME");
        return Path.Combine(Path.IsPathRooted(set) ? set : Path.Combine(Home(Environment.SpecialFolder.UserProfile), ".cache"), Name);
    }

    /// <summary>A user without a home folder, as in some containers, still gets a place to write.</summary>
    private static string Home(Environment.SpecialFolder folder)
    {
        var path = Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);
        return path.Length > 0 ? path : Path.Combine(Path.GetTempPath(), Environment.UserName);
    }

    private static string Made(string folder)
    {
        Directory.CreateDirectory(folder);
        return folder;
    }
}
