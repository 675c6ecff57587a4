using System.Text.RegularExpressions;

namespace Ostrel;

/// <summary>Rules that turn the patterns of a culture into those that the program writes.</summary>
internal static partial class PatternHelper
{
    private static readonly string[] Delimiters = [".", "-", "/", " "];

    /// <summary>Drops what is left over where a part of the pattern was taken out.</summary>
    public static string ClearPattern(string pattern)
    {
        pattern = EveryYearWhole(pattern);
        foreach (var delimiter in Delimiters)
            pattern = pattern.Replace(delimiter + delimiter, delimiter);
        foreach (var delimiter in Delimiters)
            if (pattern.EndsWith(delimiter, StringComparison.Ordinal))
                pattern = pattern[..^1];
        foreach (var delimiter in Delimiters)
            if (pattern.StartsWith(delimiter, StringComparison.Ordinal))
                pattern = pattern[1..];
        return pattern;
    }

    public static string MediumMonth(string pattern) => pattern.Replace("MMMM", "MMM");

    public static string RemoveDayOfWeek(string pattern)
    {
        foreach (var day in (ReadOnlySpan<string>)["dddd", "ddd"])
            pattern = pattern.Replace(day + ", ", "").Replace(", " + day, "").Replace(" " + day, "").Replace(day + " ", "").Replace(day, "");
        return pattern;
    }

    /// <summary>Between the clocks of 12 and 24 hours. The patterns of some cultures have the designator in front, or behind a narrow blank.</summary>
    public static string Clock(string pattern, bool is12Hour)
    {
        var has12 = pattern.Contains("tt");
        if (is12Hour)
            return has12 ? pattern : pattern.Replace('H', 'h') + " tt";
        return has12 ? Designator().Replace(pattern.Replace('h', 'H'), "") : pattern;
    }

    // Every year field outside quotes has four digits.
    private static string EveryYearWhole(string pattern) => Year().Replace(pattern, "yyyy");

    [GeneratedRegex(@"\s*tt\s*")]
    private static partial Regex Designator();

    [GeneratedRegex("[yY]+(?=(?:(?:[^']*'){2})*[^']*$)")]
    private static partial Regex Year();
}
