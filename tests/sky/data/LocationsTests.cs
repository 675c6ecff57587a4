/*
 * Checks how cities are read by language and changed, on a small database of two cities. The
 * constructor fills a file with names, translations and sort places, closes it and opens it again
 * through SQLiteLocationsDB, which the tests then query. The last test needs no database: it
 * checks how a language code finds its field in the two translation objects.
 */
using Ostrel.Sky;
using Ostrel.SQLite;
using Xunit;

namespace Ostrel.Tests;

public sealed class LocationsTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly SQLiteLocationsDB _db;

    public LocationsTests()
    {
        var path = Path.Combine(Folders.Persistent, "places.sqlite");
        using (var tables = new SQLiteConnection(path))
        {
            // The sort places differ from the alphabet on purpose: in German, Wien has place 0 and
            // Aarau 1. That order can only come from the table of sort ids.
            tables.Execute("""
                CREATE TABLE Location (id INTEGER PRIMARY KEY, Name TEXT, Search TEXT, TimeZone TEXT, Country TEXT,
                    Latitude REAL, Longitude REAL, Altitude REAL, Population INTEGER, AirportType INTEGER, Region TEXT);
                CREATE TABLE LocationTranslations (id INTEGER PRIMARY KEY, de TEXT, zh_TW TEXT, zh_CN TEXT);
                CREATE TABLE LocationTranslationsSortIds (id INTEGER PRIMARY KEY, de INTEGER, zh_TW INTEGER, zh_CN INTEGER);
                INSERT INTO Location VALUES (1, 'Vienna', 'vienna', 'Europe/Vienna', 'AT', 48.2, 16.4, 171, 1691468, 0, null),
                    (2, 'Aarau', 'aarau', 'Europe/Zurich', 'CH', 47.4, 8, 400, 15501, 0, null);
                INSERT INTO LocationTranslations VALUES (1, 'Wien', '維也納', '维也纳'), (2, 'Aarau', '阿勞', '阿劳');
                INSERT INTO LocationTranslationsSortIds VALUES (1, 0, 1, 1), (2, 1, 0, 0);
                """);
        }
        _db = new SQLiteLocationsDB(path);
    }

    public void Dispose()
    {
        _db.Dispose();
        _stage.Dispose();
    }

    [Theory]
    [InlineData("en", "Aarau Vienna")]
    [InlineData("en_GB", "Aarau Vienna")]
    [InlineData("de_AT", "Wien Aarau")]
    [InlineData("zh_HK", "阿勞 維也納")]
    [InlineData("zh_CN", "阿劳 维也纳")]
    // What the file lacks, and what is no language.
    [InlineData("fr", "Aarau Vienna")]
    [InlineData("d", "Aarau Vienna")]
    [InlineData("", "Aarau Vienna")]
    [InlineData("1;--", "Aarau Vienna")]
    public void Cities_stand_in_the_order_and_the_names_of_the_language(string language, string names)
    {
        // A region falls back on its language, so de_AT reads the column de, while zh_HK reads
        // zh_TW. Without a column the plain names are used, in alphabetical order.
        var cities = _db.GetLocations(language);
        Assert.Equal(names, string.Join(' ', cities.Select(city => city.Name)));
        Assert.Equal(cities.Single(city => city.Id == 1), _db.GetLocation(1, language));
    }

    [Fact]
    public void A_city_is_changed_and_one_without_a_name_in_a_language_is_missing_there()
    {
        Assert.Equal(["de", "zh_TW", "zh_CN"], _db.GetLanguages());
        // No row has the id 3 yet, so the update has to insert one. It has no translation, so the
        // city is found without a language but is null in German, as the unknown id 4 is in
        // general.
        _db.UpdateLocation(new Location(3, "Bonn", "bonn", "Europe/Berlin", "DE", 50.7, 7.1, 60, 313125));
        Assert.Equal((("Bonn", 313125), null, null),
            ((_db.GetLocation(3)!.Name, _db.GetLocation(3)!.Population), _db.GetLocation(3, "de"), _db.GetLocation(4)));
    }

    /// <summary>Languages without a column, such as English, are nothing and change nothing.</summary>
    [Fact]
    public void A_name_has_the_column_of_its_language()
    {
        var (names, places) = (new LocationTranslations(), new LocationTranslationsSortIds());
        foreach (var language in (string[])["de", "es", "fr", "it", "ja", "ko", "nl", "ru", "zh_CN", "zh_TW", "pt", "en", "zh", "ZH_CN"])
        {
            names.Set(language, language);
            // A number that is never 0 and so can't pass for a missing one: "de" gives 2 + 100 =
            // 102.
            places.Set(language, language.Length + language[0]);
            var isKnown = language is not ("en" or "zh" or "ZH_CN");
            Assert.Equal((isKnown ? language : null, isKnown ? language.Length + language[0] : 0), (names.Get(language), places.Get(language)));
        }
        // Get and Set could agree with each other and still use the wrong field, so the properties
        // are read directly. "ZH_CN" came after "zh_CN" and didn't overwrite it.
        Assert.Equal(("zh_CN", "pt", "de"), (names.ZhCN, names.Pt, names.De));
    }
}
