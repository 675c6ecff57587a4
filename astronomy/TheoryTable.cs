namespace Ostrel.Astronomy;

/// <summary>The published figures of the theories: plain text inside the program, one row a line, columns parted by a blank.</summary>
internal static class TheoryTable
{
    /// <summary>The rows of a file in <c>tables/</c>, without its comments.</summary>
    public static IEnumerable<string> Rows(string name)
    {
        var stream = typeof(TheoryTable).Assembly.GetManifestResourceStream(name) ?? throw new FileNotFoundException($"No table {name} in the program", name);
        using var reader = new StreamReader(stream);
        while (reader.ReadLine() is { } line)
        {
            if (line.Length > 0 && line[0] != '#')
            {
                yield return line;
            }
        }
    }
}
