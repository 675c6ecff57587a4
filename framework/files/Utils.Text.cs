using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Ostrel;

// Greek letters and raised digits, of which the names of stars are made.
public static partial class Utils
{
    private const string SuperscriptDigits = "⁰¹²³⁴⁵⁶⁷⁸⁹";
    private const char SmallestGreek = 'α';
    private const char LargestGreek = 'ω';

    private static readonly string[] _sizeNames = ["b", "kb", "mb", "gb", "tb"];

    // In the order of their codes; the second s, which only ends words, has no name.
    private static readonly string?[] _greekNames =
    [
        "Alpha", "Beta", "Gamma", "Delta", "Epsilon", "Zeta", "Eta", "Theta", "Iota", "Kappa", "Lambda", "Mu", "Nu", "Xi", "Omicron", "Pi", "Rho",
        null, "Sigma", "Tau", "Upsilon", "Phi", "Chi", "Psi", "Omega",
    ];

    /// <summary>Whether a word of the text begins like this, whatever the case.</summary>
    /// <param name="search">A pattern.</param>
    public static bool SearchFunction(string text, string search) =>
        Regex.IsMatch(text, @"(\s|^)" + search, RegexOptions.IgnoreCase | RegexOptions.NonBacktracking);

    public static bool IsGreek(char c) => c >= SmallestGreek && c <= LargestGreek;
    public static bool IsSuperscript(char c) => SuperscriptDigits.Contains(c);

    /// <summary>Speaks the letter and the number with which the name of a star may begin.</summary>
    public static string LocalizeGreekAndSuperscript(string text, bool useDefault)
    {
        if (text.Length == 0)
            return text;
        var first = GreekName(text[0]) is { } name ? LocalizeName(name, useDefault) : text[..1];
        var second = text.Length > 1 ? SuperscriptDigits.IndexOf(text[1]) : -1;
        return second < 0 ? first + text[1..] : string.Create(CultureInfo.InvariantCulture, $"{first}{second}{text.AsSpan(2)}");
    }

    /// <summary>Speaks every Greek letter.</summary>
    public static string LocalizeGreek(string text)
    {
        if (!text.Any(IsGreek))
            return text;
        var spoken = new StringBuilder();
        foreach (var c in text)
        {
            if (GreekName(c) is { } name)
                spoken.Append(LocalizeName(name, useDefault: false));
            else
                spoken.Append(c);
        }
        return spoken.ToString();
    }

    public static string ConvertToSuperscript(int value, bool usePlusSign)
    {
        var raised = new StringBuilder(value < 0 ? "⁻" : usePlusSign ? "⁺" : "");
        foreach (var digit in Math.Abs((long)value).ToString(CultureInfo.InvariantCulture))
            raised.Append(SuperscriptDigits[digit - '0']);
        return raised.ToString();
    }

    /// <summary>"1.5 mb"; a whole next unit is still written in the smaller one.</summary>
    public static string GetSizeString(long size)
    {
        size = Math.Max(size, 0);
        var (unit, value) = (0, (double)size);
        while (unit < _sizeNames.Length - 1 && size >> (10 * unit) > 1024)
            value = (size >> (10 * unit++)) / 1024.0;
        return string.Create(CultureInfo.InvariantCulture, $"{value:0.0} {_sizeNames[unit]}");
    }

    private static string? GreekName(char c) => IsGreek(c) ? _greekNames[c - SmallestGreek] : null;
    private static string LocalizeName(string name, bool useDefault) => ServiceInitializer.Instance<ILanguages>()?.Localize(name, useDefault, "name") ?? name;
}
