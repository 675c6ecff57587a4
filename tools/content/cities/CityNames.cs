using System.Text.Json;
using System.Text.RegularExpressions;

namespace Ostrel.Content;

/// <summary>Names cities in one language: as our own table says, as the locale data does, by the letters of the other names, and last in English.</summary>
internal sealed partial class CityNames
{
    private readonly string _language;
    private readonly Ideographs _ideographs;
    private readonly Dictionary<int, string> _known = [];

    /// <param name="localeData">The folder of the package with city names by time zone.</param>
    public CityNames(string language, List<City> cities, string ownTable, string localeData, Ideographs ideographs)
    {
        (_language, _ideographs) = (language, ideographs);
        var byName = ByName(cities);

        var (english, translated) =
            (ZoneCities(localeData, "en"), ZoneCities(localeData, Locale(language)));
        foreach (var (zone, name) in translated)
        {
            var key = SearchKey.Plain(english.GetValueOrDefault(zone) ?? zone[(zone.LastIndexOf('/') + 1)..].Replace('_', ' '));
            // Zones have been renamed since, continents not.
            var isSameContinent = (City city) => city.TimeZone.StartsWith(zone[..(zone.IndexOf('/') + 1)], StringComparison.Ordinal);
            if (byName[key].LastOrDefault(isSameContinent) is { } city)
                _known[city.Id] = name;
        }

        foreach (var (city, name) in Own(language, byName, ownTable))
            _known[city.Id] = name;

        // Where nobody else knows a name in the signs of Taiwan, that of the mainland serves.
        if (language == "zh_TW")
            foreach (var (city, name) in Own("zh_CN", byName, ownTable))
                if (Chinese(city) == null)
                    _known.TryAdd(city.Id, ideographs.Traditional(name));
    }

    /// <summary>The columns of the database.</summary>
    public static string[] Languages { get; } = ["de", "es", "fr", "it", "ja", "ko", "nl", "ru", "zh_CN", "zh_TW", "pt"];

    /// <summary>The registry's list has names of the country itself: those that English has others for get these.</summary>
    public static List<City> InEnglish(List<City> cities, string ownTable)
    {
        var names = Own("en", ByName(cities), ownTable).ToDictionary(own => own.City.Id, own => own.Name);
        return cities.ConvertAll(city => names.TryGetValue(city.Id, out var name) ? city with { Name = name } : city);
    }

    public string Of(City city) => _known.GetValueOrDefault(city.Id) ?? _language switch
    {
        "ja" => Japanese(city),
        "ko" => MostAlike(city, static letter => letter is >= '가' and <= '힣') is { } name
            ? (IsKorean(city) ? KoreanTown() : LoneKoreanTown()).Replace(name, "") : null,
        "ru" => MostAlike(city, static letter => letter is (>= 'А' and <= 'я') or 'ё' or 'Ё'),
        "zh_CN" => Chinese(city) is { } name ? _ideographs.Simplified(name) : null,
        "zh_TW" => Chinese(city),
        _ => null,
    } ?? city.Name;

    private static ILookup<string, City> ByName(List<City> cities) => cities.OrderBy(city => city.Population).ToLookup(city => SearchKey.Plain(city.Name));

    private static IEnumerable<(City City, string Name)> Own(string language, ILookup<string, City> byName, string table)
    {
        foreach (var row in new Sheet(table).Rows())
            if (row.Has(language) && row.Text(language) is { } name
                && byName[SearchKey.Plain(row["name"])].LastOrDefault(city => city.Country == row["country"]) is { } city)
                yield return (city, name);
    }

    private string? Japanese(City city) => city.Country switch
    {
        "JP" => city.OtherNames
            .Where(name => IsOf(name, static letter => Ideographs.Contains(letter) || letter is >= 'ぁ' and <= 'ヿ') && !_ideographs.HasSimplified(name))
            .Select(_ideographs.Japanese).OrderByDescending(name => name.Any(Ideographs.Contains))
            .ThenBy(name => name.Length).ThenBy(name => name, StringComparer.Ordinal).FirstOrDefault(),
        "CN" or "TW" or "HK" or "MO" => InJapaneseSigns(city) ?? Kana(city),
        "KR" or "KP" => Kana(city) ?? InJapaneseSigns(city),
        _ => Kana(city),
    };

    private string? InJapaneseSigns(City city) => Chinese(city) is { } name ? _ideographs.Japanese(name) : null;
    private static string? Kana(City city) => MostAlike(city, static letter => letter is >= 'ァ' and <= 'ヿ' or '＝');

    /// <summary>In the signs of Taiwan.</summary>
    private string? Chinese(City city)
    {
        var town = IsKorean(city) ? ChineseTownInKorea() : ChineseTown();
        var names = city.OtherNames.Where(name => name.Length > 1 && IsOf(name, Ideographs.Contains)).Select(name => town.Replace(name, "")).ToList();
        // The same name stands there in several forms, with and without the word for "town".
        var forms = names.GroupBy(_ideographs.Simplified)
            .OrderByDescending(group => names.Count(name => _ideographs.Simplified(name).StartsWith(group.Key, StringComparison.Ordinal)))
            .ThenBy(group => group.Key.Length).ThenBy(group => group.Key, StringComparer.Ordinal).FirstOrDefault();
        return forms?.FirstOrDefault(name => name != forms.Key && !_ideographs.HasSimplified(name) && !_ideographs.HasJapanese(name))
            ?? (forms == null ? null : _ideographs.Traditional(forms.Key));
    }

    private static string? MostAlike(City city, Func<char, bool> isOfScript)
    {
        var latin = SearchKey.Plain(city.Name);
        return city.OtherNames.Where(name => IsOf(name, isOfScript))
            .OrderBy(name => Sound.Difference(name, latin) + Strangeness(name)).ThenBy(name => name.Length)
            .ThenBy(name => name, StringComparer.Ordinal).FirstOrDefault();
    }

    /// <summary>Several languages write in Cyrillic. What Russian has and others lack speaks for a name, and the other way round.</summary>
    private static double Strangeness(string name) => (name.Contains('ъ') || name.Contains("ьо") ? 2 : 0)
        + (name.Contains(' ') ? 0.2 : 0) - (name.AsSpan().ContainsAny("ыэё") || name.EndsWith('ь') ? 0.5 : 0);

    private static bool IsOf(string name, Func<char, bool> isOfScript) =>
        name.Length > 0 && isOfScript(name[0]) && name.All(letter => isOfScript(letter) || letter is ' ' or '-' or '・');

    private static bool IsKorean(City city) => city.Country is "KR" or "KP";

    // The word for "town" behind the name: always in Korea, elsewhere only where it stands alone, since names such as that of Kumasi end like it.
    [GeneratedRegex("(?<=..)(특별시|광역시|시)$| [시구군]$")]
    private static partial Regex KoreanTown();

    [GeneratedRegex(" [시구군]$")]
    private static partial Regex LoneKoreanTown();

    [GeneratedRegex("(特别市|特別市|广域市|廣域市|広域市)$")]
    private static partial Regex ChineseTown();

    [GeneratedRegex("(特别市|特別市|广域市|廣域市|広域市|(?<=..)市)$")]
    private static partial Regex ChineseTownInKorea();

    /// <summary>As the packages call a language of the database.</summary>
    internal static string Locale(string language) => language switch { "zh_CN" => "zh", "zh_TW" => "zh-Hant", _ => language };

    /// <summary>The city that stands for each time zone.</summary>
    internal static Dictionary<string, string> ZoneCities(string localeData, string language)
    {
        var cities = new Dictionary<string, string>();
        using var json = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(localeData, "main", language, "timeZoneNames.json")));
        Collect(json.RootElement.GetProperty("main").GetProperty(language).GetProperty("dates").GetProperty("timeZoneNames").GetProperty("zone"), "");
        return cities;

        // Names of zones have two or three parts.
        void Collect(JsonElement parts, string path)
        {
            foreach (var part in parts.EnumerateObject())
            {
                if (part.Value.ValueKind != JsonValueKind.Object)
                    continue;
                if (!part.Value.TryGetProperty("exemplarCity", out var city))
                    Collect(part.Value, path + part.Name + "/");
                else
                    cities[path + part.Name] = city.GetString()!.Replace("\u00AD", "");
            }
        }
    }
}
