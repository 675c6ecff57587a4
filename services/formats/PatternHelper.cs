using System.Text.RegularExpressions;

namespace Ostrel;

/// <summary>Rules that turn the patterns of a culture into those that the program writes.</summary>
internal static partial class PatternHelper
{
    private static readonly string[] _delimiters = [".", "-", "/", " "];

    /// <summary>Drops what is left over where a part of the pattern was taken out.</summary>
    public static string ClearPattern(string pattern)
    {
        pattern = EveryYearWhole(pattern);
        foreach (var delimiter in _delimiters)
            pattern = pattern.Replace(delimiter + delimiter, delimiter);
        foreach (var delimiter in _delimiters)
            if (pattern.EndsWith(delimiter, StringComparison.Ordinal))
                pattern = pattern[..^1];
        foreach (var delimiter in _delimiters)
            if (pattern.StartsWith(delimiter, StringComparison.Ordinal))
                pattern = pattern[1..];
        return pattern;
    }

    /// <summary>"11.11." and "11. 11.": in German and Korean the dot belongs to the number before it.</summary>
    public static string ShortMonthDay(string shortDate, string language) =>
        ClearPattern(shortDate.Replace("yyyy", "")) + (language is "de" or "ko" ? "." : "");

    /// <summary>In Spanish a short month has no "de" beside it: "2 ago 2027".</summary>
    public static string MediumMonth(string pattern, string language)
    {
        pattern = pattern.Replace("MMMM", "MMM");
        return language == "es" ? pattern.Replace(" 'de' ", " ") : pattern;
    }

    public static string RemoveDayOfWeek(string pattern)
    {
        foreach (var day in (ReadOnlySpan<string>)["dddd", "ddd"])
            pattern = pattern.Replace(day + ", ", "").Replace(", " + day, "").Replace(" " + day, "").Replace(day + " ", "").Replace(day, "");
        return pattern;
    }

    /// <summary>Russian has no "г." (year) beside an era.</summary>
    public static string RemoveYearLetter(string pattern) => YearLetter().Replace(pattern, "");

    /// <summary>Whether a clock of 24 hours reads "03:52", also where the region counts to 12.</summary>
    public static bool HasTwoDigits(string language) => language is "de" or "fr" or "it" or "nl" or "pt" or "ru";

    /// <summary>Between the clocks of 12 and 24 hours. The patterns of some cultures have the designator in front, or behind a narrow blank.</summary>
    public static string Clock(string pattern, bool is12Hour, string language)
    {
        var has12 = pattern.Contains("tt");
        if (!is12Hour)
            return has12 ? Designator().Replace(pattern.Replace("h", HasTwoDigits(language) ? "HH" : "H"), "") : pattern;
        if (has12)
            return pattern;
        pattern = pattern.Replace("HH", "h").Replace('H', 'h');
        return language is "ja" or "zh" ? "tt" + pattern : pattern + " tt";
    }

    /// <summary>A whole hour by a clock of 12 hours where the designator comes first; null elsewhere.</summary>
    public static string? HourWithDesignator(string language) => language switch
    {
        "ja" => "tth時",
        "ko" => "tt h시",
        "zh" => Localization.RegionCultureInfo.Name is "zh-CN" or "zh-SG" ? "tth时" : "tth時",
        _ => null,
    };

    /// <summary>What no pattern can say: the first of a month is an ordinal in French and Portuguese, and Japanese has noon and midnight at 0.</summary>
    public static string ForMoment(string pattern, DateTime date, string language) => language switch
    {
        "fr" when date.Day == 1 => pattern.Replace("d MMM", "d'er' MMM"),
        "pt" when date.Day == 1 => pattern.Replace("d 'de' MMM", "d'º' 'de' MMM"),
        "ja" when date.Hour % 12 == 0 => pattern.Replace("tth", "tt0"),
        _ => pattern,
    };

    // Every year field outside quotes has four digits.
    private static string EveryYearWhole(string pattern) => Year().Replace(pattern, "yyyy");

    [GeneratedRegex(@"\s*tt\s*")]
    private static partial Regex Designator();

    [GeneratedRegex(@"\s*'г'\.")]
    private static partial Regex YearLetter();

    [GeneratedRegex("[yY]+(?=(?:(?:[^']*'){2})*[^']*$)")]
    private static partial Regex Year();
}
