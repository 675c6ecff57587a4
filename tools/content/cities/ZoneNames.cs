using System.Globalization;
using System.Text;

namespace Ostrel.Content;

/// <summary>Writes what each language calls the cities of the time zones, where that isn't their English name.</summary>
internal static class ZoneNames
{
    private const string LocaleData = "cldr-dates-full";

    /// <summary>The locale data keeps the first spelling of a zone for ever. The database has that and the present one.</summary>
    private static readonly (string Old, string Present)[] _renamed =
    [
        ("Africa/Asmera", "Africa/Asmara"), ("America/Buenos_Aires", "America/Argentina/Buenos_Aires"), ("America/Catamarca", "America/Argentina/Catamarca"),
        ("America/Coral_Harbour", "America/Atikokan"), ("America/Cordoba", "America/Argentina/Cordoba"), ("America/Godthab", "America/Nuuk"),
        ("America/Indianapolis", "America/Indiana/Indianapolis"), ("America/Jujuy", "America/Argentina/Jujuy"),
        ("America/Louisville", "America/Kentucky/Louisville"), ("America/Mendoza", "America/Argentina/Mendoza"), ("Asia/Calcutta", "Asia/Kolkata"),
        ("Asia/Katmandu", "Asia/Kathmandu"), ("Asia/Rangoon", "Asia/Yangon"), ("Asia/Saigon", "Asia/Ho_Chi_Minh"), ("Atlantic/Faeroe", "Atlantic/Faroe"),
        ("Europe/Kiev", "Europe/Kyiv"), ("Pacific/Enderbury", "Pacific/Kanton"), ("Pacific/Ponape", "Pacific/Pohnpei"), ("Pacific/Truk", "Pacific/Chuuk"),
    ];

    [Step("zone-names", Packages = [LocaleData], Code = ["tools/content/cities/CityNames.cs"], Writes =
        [
            "Localization/de_zone.strings", "Localization/es_zone.strings", "Localization/fr_zone.strings", "Localization/it_zone.strings",
            "Localization/ja_zone.strings", "Localization/ko_zone.strings", "Localization/nl_zone.strings", "Localization/pt_zone.strings",
            "Localization/ru_zone.strings", "Localization/zh_zone.strings", "Localization/zh_CN_zone.strings",
        ])]
    private static void Write(StepFiles files)
    {
        foreach (var language in CityNames.Languages)
        {
            var text = new StringBuilder();
            foreach (var (zone, name) in Names(CityNames.ZoneCities(files.Package(LocaleData), CityNames.Locale(language))))
                text.Append($"\"{zone}\" = \"{StringHelper.GetSecureString(name)}\";\n");
            File.WriteAllText(files.Write($"Localization/{Localization.LanguagePath(language)}_zone.strings"), text.ToString());
        }
    }

    /// <summary>The old spelling stands behind the name, or the two zones would look the same. Those that differ by accents only may do so.</summary>
    private static SortedDictionary<string, string> Names(Dictionary<string, string> names)
    {
        var all = new SortedDictionary<string, string>(names, StringComparer.Ordinal);
        all.Remove("Etc/Unknown");
        foreach (var (old, present) in _renamed)
            if (names.TryGetValue(old, out var name))
                (all[present], all[old]) =
                    (name, old[(old.LastIndexOf('/') + 1)..].Replace('_', ' ') is var spelling && IsSame(name, spelling) ? name : $"{name} ({spelling})");
        return all;

        static bool IsSame(string a, string b) =>
            CultureInfo.InvariantCulture.CompareInfo.Compare(a, b, CompareOptions.IgnoreCase | CompareOptions.IgnoreNonSpace) == 0;
    }
}
