namespace Ostrel.Content;

/// <summary>A text of the news in one language: lines "name: value", an empty line, then the text itself with its marks.</summary>
internal sealed class NewsText
{
    private readonly string _path;
    private readonly Dictionary<string, string> _values = [];

    private NewsText(string path) => _path = path;

    /// <summary>Without the lines above it.</summary>
    public string Body { get; private set; } = "";

    /// <param name="names">All that may stand above the text, or their beginnings.</param>
    public static NewsText Read(string path, params ReadOnlySpan<string> names)
    {
        var text = new NewsText(path);
        var lines = File.ReadAllLines(path);
        var end = Array.IndexOf(lines, "");
        foreach (var line in end < 0 ? lines : lines[..end])
        {
            if (line.IndexOf(": ", StringComparison.Ordinal) is not (> 0 and var colon) || !Knows(names, line[..colon]))
                throw new StepException($"{path}: \"{line}\" stands above the text, where only {string.Join(", ", names)} can");
            text._values[line[..colon]] = line[(colon + 2)..].Trim();
        }
        text.Body = end < 0 ? "" : string.Join('\n', lines[(end + 1)..]).Trim();
        return text;
    }

    public string this[string name] => Find(name) ?? throw new StepException($"{_path}: a line \"{name}: ...\" is missing above the text");

    public string? Find(string name) => _values.GetValueOrDefault(name);

    private static bool Knows(ReadOnlySpan<string> names, string name)
    {
        foreach (var known in names)
            if (known == name || (known.EndsWith(' ') && name.StartsWith(known, StringComparison.Ordinal)))
                return true;
        return false;
    }
}
