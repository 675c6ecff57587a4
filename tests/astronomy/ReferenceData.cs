namespace Ostrel.Tests;

/// <summary>Long published tables in tests/reference, whose README names their sources, and the built content.</summary>
internal static class ReferenceData
{
    public static string[] ReadLines(string name) => File.ReadAllLines(Find(Path.Combine("tests", "reference", name)));

    /// <summary>A file that the program ships.</summary>
    public static IEnumerable<string> ReadShipped(string name) => File.ReadLines(Find(Path.Combine("artifacts", "content", name)));

    private static string Find(string name)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
            if (Path.Combine(folder.FullName, name) is var path && File.Exists(path))
                return path;
        throw new FileNotFoundException($"There is no {name} above the tests.");
    }
}
