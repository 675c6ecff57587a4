using System.Globalization;

namespace Ostrel.NoctovaPro;

/// <summary>How people write the letter or number by which a star is called, besides the way of astronomers.</summary>
internal static class StarLetters
{
    private const string Names = "name", Genitive = "_star";

    // How a constellation is called by itself, by the form that it has behind a letter.
    private static ILookup<string, string> _constellations = Array.Empty<string>().ToLookup(static name => name);

    // "58 Ori", by the Hipparcos number of Betelgeuse.
    private static Dictionary<int, string> _numbers = [];

    /// <summary>Main thread: reads the names of the constellations in the user's language, and in English, and the numbers of stars.</summary>
    public static void Load()
    {
        _constellations = ((string[])[Localization.ActiveLanguage, Localization.DefaultLanguage])
            .Select(static language => Localization.GetTranslations(Names, language)).OfType<StringList>()
            .SelectMany(static names => names.Where(static row => row.Key.EndsWith(Genitive, StringComparison.Ordinal))
                .Select(row => (Genitive: row.Value, Name: names[row.Key[..^Genitive.Length]])))
            .Distinct().ToLookup(static it => it.Genitive, static it => it.Name);
        _numbers = (Resources.Load<string>("catalogs/star_numbers") ?? "").Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(static line => line.TrimEnd('\r').Split(' ', 2))
            .ToDictionary(static star => int.Parse(star[0], CultureInfo.InvariantCulture), static star => star[1]);
    }

    /// <summary>The number in its constellation of a star that is called by a letter; null for others.</summary>
    public static string? NumberOf(int star) => _numbers.GetValueOrDefault(star);

    /// <summary>"Delta Aquarius" for "Delta Aquarii", and "みずがめ座デルタ" for "みずがめ座δ星".</summary>
    public static IEnumerable<string> Written(string name)
    {
        if (PlainWords.IsUnparted(name[0]))
            return name.Any(Utils.IsGreek) ? [Utils.LocalizeGreek(name).TrimEnd('星')] : [];
        var letter = name.IndexOf(' ') + 1;
        return _constellations[name[letter..]].Select(constellation => name[..letter] + constellation);
    }
}
