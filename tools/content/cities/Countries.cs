/*
 * Writes one string table for each of twelve locales, with the names of countries and then those
 * of the regions of four countries. Write goes through the languages once and gathers both kinds
 * of entry in one text before saving it. The pass for English also writes the catalogue of
 * regions, which isn't limited to the four countries.
 */
using System.Text;
using System.Text.Json;

namespace Ostrel.Content;

/// <summary>
/// Writes the names of countries and of some of their regions in twelve languages, under the codes that the cities have, and the English names of all regions.
/// </summary>
internal static class Countries
{
    private const string LocaleData = "cldr-localenames-full", RegionData = "cldr-subdivisions-full";

    /// <summary>
    /// The same countries for which City.RegionOf gives a code: one added only there would have
    /// regions without a name here.
    /// </summary>
    private static readonly string[] _withRegions = ["US", "GB", "CA", "AU"];

    /// <summary>The name of the string table's file, and of the locale.</summary>
    private static readonly (string File, string Locale)[] _languages =
        [("de", "de"), ("en", "en"), ("es", "es"), ("fr", "fr"), ("it", "it"), ("ja", "ja"),
            ("ko", "ko"), ("nl", "nl"), ("pt", "pt"), ("ru", "ru"), ("zh", "zh-Hant"), ("zh_CN", "zh")];

    // Their full names are those of an office ("Special Administrative Region").
    private static readonly string[] _calledShort = ["HK", "MO", "PS"];

    /// <summary>
    /// These are the files that the loop over _languages writes, and the catalogue from its English
    /// pass, so a new language has to be added in both places.
    /// </summary>
    [Step("countries", Packages = [LocaleData, RegionData], Writes =
        [
            "Localization/de_iso.strings", "Localization/en_iso.strings",
            "Localization/es_iso.strings", "Localization/fr_iso.strings", "Localization/it_iso.strings",
            "Localization/ja_iso.strings", "Localization/ko_iso.strings",
            "Localization/nl_iso.strings", "Localization/pt_iso.strings", "Localization/ru_iso.strings",
            "Localization/zh_iso.strings", "Localization/zh_CN_iso.strings", "catalogs/regions.tsv",
        ])]
    private static void Write(StepFiles files)
    {
        // File and locale differ for Chinese: "zh" gets the traditional signs of zh-Hant, "zh_CN"
        // those of zh.
        foreach (var (file, locale) in _languages)
        {
            using var data = JsonDocument.Parse(File.ReadAllText(Path.Combine(files.Package(LocaleData), "main", locale, "territories.json")));
            var names = data.RootElement.GetProperty("main").GetProperty(locale).GetProperty("localeDisplayNames").GetProperty("territories");
            var text = new StringBuilder();
            // Two characters, the first a capital, leave out numbered areas such as "001" and
            // variants such as "HK-alt-short".
            foreach (var territory in names.EnumerateObject().Where(territory => territory.Name.Length == 2 && char.IsAsciiLetterUpper(territory.Name[0])))
            {
                // "HK" takes the value of "HK-alt-short" if the locale has one, or else keeps its
                // full name.
                var name = _calledShort.Contains(territory.Name) && names.TryGetProperty(territory.Name + "-alt-short", out var known)
                    ? known
                    : territory.Value;
                text.Append($"\"iso3166_{territory.Name}\" = \"{StringHelper.GetSecureString(name.GetString()!)}\";\n");
            }

            // A language without names for them has the English ones.
            var list = Path.Combine(files.Package(RegionData), "subdivisions", locale, locale.Replace('-', '_') + ".json");
            using var regions = JsonDocument.Parse(File.ReadAllText(list));
            // Enumerated lazily from the document, but each walk starts anew, so the English pass
            // can go through it twice.
            var all = regions.RootElement.GetProperty("subdivisions").GetProperty("localeDisplayNames").GetProperty("subdivisions").EnumerateObject();
            // One line per country: its code, then the names of its regions, parted by tabs and in
            // the order of the data.
            if (file == "en")
                File.WriteAllLines(files.Write("catalogs/regions.tsv"), all.GroupBy(static region => region.Name[..2].ToUpperInvariant())
                    .Select(static its => string.Join('\t', its.Select(static region => region.Value.GetString()).Prepend(its.Key))));
            foreach (var region in all)
            {
                // The first two letters are the country, the rest the region: "usca" becomes
                // "iso3166_US-CA".
                var (country, code) = (region.Name[..2].ToUpperInvariant(), region.Name[2..].ToUpperInvariant());
                if (_withRegions.Contains(country))
                    text.Append($"\"iso3166_{country}-{code}\" = \"{StringHelper.GetSecureString(region.Value.GetString()!)}\";\n");
            }
            File.WriteAllText(files.Write($"Localization/{file}_iso.strings"), text.ToString());
        }
    }
}
