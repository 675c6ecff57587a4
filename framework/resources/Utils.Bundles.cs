namespace Ostrel;

// Where pictures and meshes lie. Names come from catalogues and servers too, so only these few functions make paths of them.
public static partial class Utils
{
    /// <summary>The ending of a file with one picture or one mesh in it.</summary>
    public const string BundleExtension = "bundle";

    /// <summary>The folder of the program's own bundles, all of which the build makes.</summary>
    public static string StreamingAssetBundlePath => Folders.BuiltContent;

    public static string AddAssetBundlePrefix(string path) => AddFileScheme(path);

    /// <summary>The shipped bundle of that name, or the one that the build makes; null for a name that leaves their folder.</summary>
    public static string? GetAssetBundlesPath(string path) => ShippedPath($"{path}.{BundleExtension}");

    /// <summary>A path below the folder; null, and a line in the log, when the name leads out of it.</summary>
    public static string? ResolveName(string folder, string? name)
    {
        if (IsNameInside(name))
            return Path.Combine(folder, name!);
        Log.Error($"\"{name}\" isn't a name of a resource.");
        return null;
    }

    /// <summary>The same in the folder of shipped files, or in that of built ones.</summary>
    public static string? ShippedPath(string? name) => ResolveName(Paths.StreamingAssetsPath, name) == null ? null : Paths.Shipped(name!);

    /// <summary>Whether a full path lies in one of the program's own folders.</summary>
    public static bool IsOwnPath(string path)
    {
        var full = Path.GetFullPath(path);
        foreach (var folder in (ReadOnlySpan<string>)[Paths.StreamingAssetsPath, Folders.BuiltContent, Paths.PersistentDataPath, Paths.TemporaryCachePath])
        {
            if (full.StartsWith(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar, StringComparison.Ordinal))
                return true;
        }

        return false;
    }

    /// <summary>On every system, not only on the one where it runs: what is stored here may be read there.</summary>
    private static bool IsNameInside(string? name) =>
        !string.IsNullOrEmpty(name) && name[0] != '/' && name.AsSpan().IndexOfAny("\\:\0") < 0 && !name.Split('/').Contains("..");
}
