namespace Ostrel.Sky;

/// <summary>Names from catalogues, satellites and servers that become parts of paths.</summary>
public static class PlainName
{
    private static readonly HashSet<string> _refused = [];

    static PlainName() => Engine.OnReset(_refused.Clear);

    /// <summary>Whether it names a file and nothing else. What isn't one is told once.</summary>
    public static bool Is(string? name)
    {
        if (string.IsNullOrEmpty(name))
            return false;
        var isPlain = name[0] != '.';
        foreach (var letter in name)
            isPlain &= char.IsLetterOrDigit(letter) || letter is '+' or '-' or '_' or '.' or ' ' or '(' or ')' or '\'';
        if (!isPlain && _refused.Add(name))
            Log.Error($"\"{name}\" is no name of a picture");
        return isPlain;
    }
}
