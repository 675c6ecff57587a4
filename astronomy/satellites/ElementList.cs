namespace Ostrel.Astronomy.Satellites;

/// <summary>Reads a public list of element sets: two lines for each satellite, with or without a line for its name before them.</summary>
public static class ElementList
{
    /// <summary>One satellite of the list.</summary>
    public readonly record struct Entry(string Name, string Line1, string Line2, ElementSet Elements);

    /// <param name="text">With the line ends of any system.</param>
    /// <param name="faulty">How many sets are damaged or cut.</param>
    public static IReadOnlyList<Entry> Parse(string text, out int faulty)
    {
        faulty = 0;
        var (found, name, first) = (new List<Entry>(), "", (string?)null);
        foreach (var raw in text.AsSpan().EnumerateLines())
        {
            var line = raw.TrimEnd();
            if (line.IsEmpty)
                continue;
            if (IsElementLine(line, '2') && first != null)
            {
                var second = line.ToString();
                if (ElementSet.TryParse(name, first, second, out var elements, out _))
                    found.Add(new(name, first, second, elements));
                else
                    faulty++;
                (name, first) = ("", null);
                continue;
            }

            // Its other line is missing.
            if (first != null || IsElementLine(line, '2'))
                faulty++;
            first = IsElementLine(line, '1') ? line.ToString() : null;
            if (first == null)
                name = IsElementLine(line, '2') ? "" : (line.StartsWith("0 ") ? line[2..] : line).Trim().ToString();
        }
        if (first != null)
            faulty++;
        return found;
    }

    // A name may begin with a number too, but isn't followed by one of five digits.
    private static bool IsElementLine(ReadOnlySpan<char> line, char number) =>
        line.Length > 60 && line[0] == number && line[1] == ' ' && char.IsAsciiDigit(line[6]);
}
