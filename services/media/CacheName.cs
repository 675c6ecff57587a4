namespace Ostrel.Service.Media;

/// <summary>Ids and names from a server become names of files in a cache.</summary>
public static class CacheName
{
    // Far below what any file system allows, also with a part in front and an ending behind.
    private const int LongestPlain = 100;

    /// <summary>A plain name as it is, any other as its digest.</summary>
    public static string Of(string name) => IsPlain(name) ? name : name.Sha256Hash();

    private static bool IsPlain(string name) =>
        name.Length is > 0 and <= LongestPlain && name[0] != '.' && name[^1] != '.'
        && name.All(static sign => char.IsAsciiLetterOrDigit(sign) || sign is '-' or '_' or '.');
}
