using System.Globalization;
using System.Text.RegularExpressions;

namespace Ostrel;

/// <summary>Reads a latitude, a longitude or both as people write and copy them: "-7.3806", "7,3806 W", "7°22'50\" W", "38.4436, -7.3806".</summary>
internal static partial class CoordinateText
{
    private const double MostLatitude = 90, MostLongitude = 180;

    /// <summary>Degrees, north and east positive; of a pair the part that is wanted. Null for what can't be read.</summary>
    public static double? Read(string text, bool isLongitude) =>
        ReadOne(text) is var (value, isOther) ? isOther == !isLongitude ? null : value
        : ReadPair(text) is var (latitude, longitude) ? isLongitude ? longitude : latitude
        : null;

    /// <summary>Latitude first, unless letters say otherwise.</summary>
    public static (double Latitude, double Longitude)? ReadPair(string text)
    {
        for (var i = 1; i < text.Length - 1 && ReadOne(text) == null; i++)
            if ((text[i] is ';' or ',' || char.IsWhiteSpace(text[i])) && IsBetween(text, i)
                && ReadOne(text[..i]) is var (first, isFirstLongitude) && ReadOne(text[(i + 1)..]) is var (second, isSecondLongitude)
                && (isFirstLongitude == null || isFirstLongitude != isSecondLongitude))
            {
                var (latitude, longitude) = isFirstLongitude == true || isSecondLongitude == false ? (second, first) : (first, second);
                if (Math.Abs(latitude) <= MostLatitude && Math.Abs(longitude) <= MostLongitude)
                    return (latitude, longitude);
            }

        return null;
    }

    /// <summary>A comma may also be that of a number, and a blank may stand within one.</summary>
    private static bool IsBetween(string text, int i) => text[i] == ';' || (text[i] == ',' && char.IsWhiteSpace(text[i + 1]))
        || (IsWhole(text.AsSpan(0, i)) && (text[i] == ',' || IsWhole(text.AsSpan(i + 1))));

    private static bool IsWhole(ReadOnlySpan<char> part) => part.Trim() is var its && (its.ContainsAny('.', '°', 'º') || char.IsLetter(its[^1])
        || (its.Contains(',') && !its.EndsWith(",")));

    /// <returns>Which of the two it is says only a letter.</returns>
    private static (double Value, bool? IsLongitude)? ReadOne(string text)
    {
        // The place panel writes the same angle a second time behind the first.
        var end = text.IndexOf('(', StringComparison.Ordinal);
        var match = One().Match((end > 0 ? text[..end] : text).Trim());
        if (!match.Success)
            return null;
        var value = Number("degrees") + (Number("minutes") / 60) + (Number("seconds") / 3600);
        var letter = match.Groups["before"].Value + match.Groups["after"].Value;
        if (letter.Length == 0)
            return (match.Groups["minus"].Success ? -value : value, null);
        return Side(letter) is var (isLongitude, isNegative) ? (isNegative ? -value : value, isLongitude) : null;

        double Number(string part) =>
            double.TryParse(match.Groups[part].Value.Replace(',', '.'), NumberStyles.Float, CultureInfo.InvariantCulture, out var it) ? it : 0;
    }

    /// <summary>By the letters of the language, then by the English ones: an "O" is west in Spain and east in Germany. East Asia has signs besides.</summary>
    private static (bool IsLongitude, bool IsNegative)? Side(string letter)
    {
        foreach (var language in (ReadOnlySpan<string?>)[null, Localization.DefaultLanguage])
            foreach (var (key, isLongitude, isNegative) in (ReadOnlySpan<(string, bool, bool)>)
                [("NORTH", false, false), ("SOUTH", false, true), ("EAST", true, false), ("WEST", true, true)])
                if (string.Equals(letter, Localization.Localize($"COMMON_{key}_LETTER", "common", language), StringComparison.OrdinalIgnoreCase)
                    || string.Equals(letter, Localization.Localize($"COMPASS_{key[0]}", null, language), StringComparison.OrdinalIgnoreCase))
                    return (isLongitude, isNegative);
        return null;
    }

    [GeneratedRegex("""
        ^(?<before>\p{L}*) \s*
        (?:\+|(?<minus>[-−]))? \s* (?<degrees>\d+(?:[.,]\d*)?|[.,]\d+) \s* [°º]? \s*
        (?:(?<minutes>\d+(?:[.,]\d+)?) \s* ['’′])? \s*
        (?:(?<seconds>\d+(?:[.,]\d+)?) \s* (?:["”″]|''|’’))? \s*
        (?<after>\p{L}*)$
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex One();
}
