using Xunit;

namespace Ostrel.Tests;

/// <summary>Long published tables, kept outside the repository: tests that need one are skipped where it isn't there.</summary>
internal static class ReferenceData
{
    public static string[] ReadLines(string name)
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder is not null; folder = folder.Parent)
        {
            var file = Path.Combine(folder.FullName, "shared", "data", "reference", name);
            if (File.Exists(file))
            {
                return File.ReadAllLines(file);
            }
        }
        Assert.Skip($"The table {name} isn't on this machine");
        return [];
    }
}
