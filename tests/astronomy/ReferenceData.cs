namespace Ostrel.Tests;

/// <summary>Long published tables in tests/reference, whose README names their sources.</summary>
internal static class ReferenceData
{
    public static string[] ReadLines(string name)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var tables = Path.Combine(folder.FullName, "tests", "reference");
            if (Directory.Exists(tables))
                return File.ReadAllLines(Path.Combine(tables, name));
        }

        throw new DirectoryNotFoundException("There is no folder tests/reference above the tests.");
    }
}
