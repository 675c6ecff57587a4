using System.Globalization;

namespace Ostrel;

/// <summary>Where files live. Usable from any thread.</summary>
public static class Folders
{
    private const string Name = "Tavoro";

    // Bytes. Catalogues and caches are larger, and made anew.
    private const long LargestSettings = 1_000_000;
    private const UnixFileMode OwnersRights = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    private static readonly Lazy<string> _root = new(FindRoot);

    // By the folder wanted, the one that is used.
    private static readonly Dictionary<string, string> _usable = [];
    private static string? _refuge;

    /// <summary>Our own shipped files. What is built for the program lies elsewhere: see <see cref="Locate"/>.</summary>
    public static string Content => Path.Combine(_root.Value, "content");

    /// <summary>Catalogues, fonts and pictures that the build makes; laid out as <see cref="Content"/> is.</summary>
    public static string BuiltContent => Path.Combine(_root.Value, "artifacts", "content");

    /// <summary>The user's settings and data.</summary>
    public static string Persistent => Made(PersistentOfUser, isPrivate: true);

    /// <summary>The same, whether it exists and may be written or not: for what must not seem to be kept and go with a temporary folder.</summary>
    public static string PersistentOfUser => Profile ?? Path.Combine(Home(Environment.SpecialFolder.LocalApplicationData), Name);

    /// <summary>What can be fetched or computed again.</summary>
    public static string Cache => Made(Profile != null ? Path.Combine(Profile, "cache") : UserCache());

    /// <summary>Where the user expects saved pictures, whether it exists and may be written or not: they must not land in a temporary folder.</summary>
    public static string PicturesOfUser =>
        Profile != null ? Path.Combine(Profile, "pictures") : Path.Combine(Home(Environment.SpecialFolder.MyPictures), Name);

    /// <summary>Why something that is the user's wasn't written, and may be forgotten at the end. Null as long as all is well, or again.</summary>
    public static Exception? Failure { get; internal set; }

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
        Failure = null;
        Profile = folder == null ? null : Path.GetFullPath(folder);
        lock (_usable)
        {
            _usable.Clear();
            LeaveRefuge();
        }
    }

    /// <summary>Whether the file goes at the program's end, with the folder that took the place of one that can't be written.</summary>
    internal static bool IsPassing(string? path) => _refuge is { } refuge && path?.StartsWith(refuge, StringComparison.Ordinal) == true;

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

    /// <summary>A folder that can't be written doesn't end the program: it works on a temporary one, and what the user sets lasts for this run.</summary>
    private static string Made(string folder, bool isPrivate = false)
    {
        lock (_usable)
        {
            if (_usable.TryGetValue(folder, out var usable))
                return usable;
            try
            {
                Make(folder, isPrivate);
                File.Create(Path.Combine(folder, $".{Environment.ProcessId}.part"), 1, FileOptions.DeleteOnClose).Dispose();
                AtomicFile.Tidy(folder);
                usable = folder;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                if (folder == PersistentOfUser)
                    Failure = e;
                if (_refuge == null)
                {
                    Log.Tell($"{folder} can't be written, so what you set is forgotten at the end: {e.Message}");
                    _refuge = Directory.CreateTempSubdirectory("tavoro-").FullName;
                    AppDomain.CurrentDomain.ProcessExit += static (_, _) => LeaveRefuge();
                }

                usable = Directory.CreateDirectory(Path.Combine(_refuge, _usable.Count.ToString(CultureInfo.InvariantCulture))).FullName;
                TakeSettings(folder, usable);
            }

            return _usable[folder] = usable;
        }
    }

    /// <summary>Where somebody lives, what he photographs and plans is nobody else's business.</summary>
    private static void Make(string folder, bool isPrivate)
    {
        if (!isPrivate || OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(folder);
            return;
        }

        Directory.CreateDirectory(folder, OwnersRights);

        // Earlier versions left it open. A folder that was there before the user named it keeps the rights that he gave it.
        if (Profile != null || File.GetUnixFileMode(folder) == OwnersRights)
            return;
        try
        {
            File.SetUnixFileMode(folder, OwnersRights);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Info($"{folder} stays open to others: {e.Message}");
        }
    }

    /// <summary>What the user has set before counts also where nothing new can be kept.</summary>
    private static void TakeSettings(string from, string to)
    {
        try
        {
            foreach (var file in new DirectoryInfo(from).EnumerateFiles("*.json"))
                if (file.Length <= LargestSettings)
                    file.CopyTo(Path.Combine(to, file.Name)).IsReadOnly = false;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The settings in {from} can't be read: {e.Message}");
        }
    }

    private static void LeaveRefuge()
    {
        if (_refuge == null)
            return;
        try
        {
            Directory.Delete(_refuge, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{_refuge} stays: {e.Message}");
        }

        _refuge = null;
    }
}
