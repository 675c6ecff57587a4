using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.UI.Controls.LocationPanel;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What people type for a city, also to tell it from its namesakes.</summary>
public sealed class CitySearchTests : IClassFixture<RunningProgram>, IDisposable
{
    private const int LargeCity = 50_000, VeryLargeCity = 400_000;

    private readonly RunningProgram _program;

    public CitySearchTests(RunningProgram program) => (_program, _) = (program, program.Begin());

    public void Dispose() => _program.End();

    [Fact]
    public void Cities_are_found_by_name_and_by_what_tells_them_apart()
    {
        var (cities, find) = Speak("en");
        var wrong = new List<string>();
        var count = 0;
        foreach (var city in cities.Where(static city => city.Population >= (city.Country == "US" ? LargeCity : VeryLargeCity)))
            foreach (var text in (string[])(city.Country == "US"
                ? [$"{city.Name} {city.Region}", $"{city.Name}, {CitySearch.RegionName(city)}"] : [$"{city.Name}, {CitySearch.CountryName(city.Country)}"]))
            {
                count++;
                var first = find(text);
                if ((first?.Name, first?.Region, first?.Country) != (city.Name, city.Region, city.Country))
                    wrong.Add($"{text}: {first?.Name} {first?.Region} {first?.Country}");
            }
        Assert.True(wrong.Count <= count / 100, $"{wrong.Count} of {count}: {string.Join("; ", wrong)}");
    }

    [Theory]
    [InlineData("en", "paris texas", "Paris US-TX")]
    [InlineData("en", "perth scotland", "Perth GB-SCT")]
    [InlineData("en", "perth", "Perth AU-WA")]
    [InlineData("en", "boston uk", "Boston GB-ENG")]
    [InlineData("en", "Napa CA", "Napa US-CA")]
    [InlineData("en", "Vancouver WA", "Vancouver US-WA")]
    [InlineData("en", "london ontario", "London CA-ON")]
    [InlineData("en", "newcastle nsw", "Newcastle AU-NSW")]
    [InlineData("en", "cambridge, ma, usa", "Cambridge US-MA")]
    [InlineData("en", "st john's newfoundland", "St. John's CA-NL")]
    [InlineData("ja", "大阪市", "大阪 JP")]
    [InlineData("zh_CN", "北京市", "北京 CN")]
    [InlineData("ko", "서울시", "서울 KR")]
    [InlineData("ru", "г. Москва", "Москва RU")]
    [InlineData("de", "münchen deutschland", "München DE")]
    [InlineData("fr", "Londres Angleterre", "Londres GB-ENG")]
    [InlineData("es", "Córdoba Argentina", "Córdoba AR")]
    [InlineData("es", "Toledo", "Toledo ES")]
    [InlineData("en", "Toledo", "Toledo US-OH")]
    [InlineData("de", "Florenz Toskana", "Florenz IT")]
    [InlineData("en", "Leeds Yorkshire", "Leeds GB-ENG")]
    [InlineData("ja", "ろんどん", "ロンドン GB-ENG")]
    public void A_region_or_a_country_leads_to_the_namesake(string language, string typed, string expected)
    {
        var first = Speak(language).Find(typed);
        Assert.Equal(expected, $"{first?.Name} {first?.Country}{(first?.Region == null ? "" : "-" + first.Region)}");
    }

    /// <summary>Also one that is called so at home, before small towns with just these letters; but who has typed all of a name means that.</summary>
    [Theory]
    [InlineData("en", "munch; munc; mosk; bos; dort; ath; chi; san", "Munich; Munich; Moscow; Boston; Dortmund; Athens; Chicago; Santiago")]
    [InlineData("en", "bath; lund; york; bern; hof; ulm; dali; alma; baker; albert", "Bath; Lund; York; Bern; Hof; Ulm; Dali; Alma; Baker; Albert")]
    [InlineData("en", "toro; kara; bar", "Toronto; Karachi; Barcelona")]
    [InlineData("de", "flore; mail; prah; londo", "Florenz; Mailand; Prag; London")]
    public void While_one_types_the_largest_city_comes_first(string language, string typed, string expected)
    {
        var find = Speak(language).Find;
        Assert.Equal(expected, string.Join("; ", typed.Split("; ").Select(text => find(text)?.Name)));
    }

    /// <summary>However many there are whose names only begin so.</summary>
    [Theory]
    [InlineData("en", "Toro; Bar; Ath; San; Ål")]
    [InlineData("fr", "Au; San; Ho")]
    public void A_name_that_is_typed_in_full_stands_behind_one_city_at_most(string language, string names)
    {
        Localization.ActiveLanguage = language;
        var cities = ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.Locations(language)!;
        var (search, found) = (new CitySearch(cities), new List<int>());
        Assert.All(names.Split("; "), name =>
        {
            search.Find(name, found);
            Assert.Contains(name, found.Take(2).Select(place => cities[place].Name));
        });
    }

    /// <summary>Small towns too: in other languages and letters, by one of two names, and as both kinds of Chinese write them.</summary>
    [Theory]
    [InlineData("en", "Galway; Lucerne; San Sebastian; Aspen; Cortina d'Ampezzo; Rothenburg ob der Tauber; Delphi; Taitung", "IE CH ES US IT DE GR TW")]
    [InlineData("de", "Budweis; Karlsbad; Brixen; Ödenburg; Biel; Thorn", "CZ CZ IT HU CH PL")]
    [InlineData("es", "Lucerna; San Galo; Carcasona; Bayona; Lérida; Gerona", "CH CH FR FR ES ES")]
    [InlineData("fr", "Saint-Gall; Courtrai; Bienne; Malines; Chamonix", "CH BE CH BE FR")]
    [InlineData("it", "San Gallo; Coira; Capodistria; Spalato", "CH CH SI HR")]
    [InlineData("nl", "Doornik; Duinkerke; Kleef; Rijsel", "BE FR DE FR")]
    [InlineData("pt", "Lucerna; Óbidos Portugal; Ratisbona; São Sebastião Espanha", "CH PT DE ES")]
    [InlineData("ru", "Люцерн; Кортрейк; Сан-Себастьян; Шамони; г. Суздаль", "CH BE ES FR RU")]
    [InlineData("ja", "ルツェルン; バーデンバーデン; 臺北; 大阪市", "CH DE TW JP")]
    [InlineData("ko", "루체른; 바덴바덴; 코르트레이크", "CH DE BE")]
    [InlineData("zh_CN", "卢塞恩; 臺北; 特里尔", "CH TW DE")]
    [InlineData("zh_TW", "特里爾; 台北; 臺中; 科特賴克; 路克索; 拿坡里; 蒙特婁; 杜哈; 休士頓; 華盛頓; 皇后鎮", "DE TW TW BE EG IT CA QA US US NZ")]
    public void Towns_are_found_by_their_names_in_the_users_language(string language, string typed, string countries)
    {
        var find = Speak(language).Find;
        Assert.Equal(countries, string.Join(' ', typed.Split("; ").Select(name => find(name)?.Country ?? "-")));
    }

    /// <summary>The field asks for a city or a country.</summary>
    [Theory]
    [InlineData("en", "spain; France; canada; Peru; india; Georgia; uk; Mexico; Niger; Lebanon", "ES FR CA PE IN GE GB MX NE LB")]
    [InlineData("en", "Washington; Singapore; Luxembourg; Monaco; New York; Quebec", "US SG LU MC US CA")]
    [InlineData("es", "Granada; Chile; China; Cuba; Guadalupe", "ES CL CN CU MX")]
    [InlineData("de", "Schweiz; Österreich; Kanada; Island", "CH AT CA IS")]
    [InlineData("ja", "日本; フランス; チリ; タイ", "JP FR CL TH")]
    [InlineData("zh_TW", "日本; 西班牙; 墨西哥", "JP ES MX")]
    public void A_country_means_its_cities(string language, string typed, string countries) =>
        Towns_are_found_by_their_names_in_the_users_language(language, typed, countries);

    [Theory]
    [InlineData("quito", "Quito", "Silverton")]
    [InlineData("madrid", "Madrid", "Waupun")]
    [InlineData("peking", "Beijing", "Kosciusko")]
    public void A_small_town_that_was_called_like_a_large_one_once_is_not_meant(string typed, string meant, string town)
    {
        Localization.ActiveLanguage = "en";
        var cities = ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.Locations("en")!;
        var found = new List<int>();
        new CitySearch(cities).Find(typed, found);
        Assert.Equal(meant, cities[found[0]].Name);
        Assert.DoesNotContain(town, found.Select(place => cities[place].Name));
    }

    /// <summary>The name is never left out for the sake of what stands beside it.</summary>
    [Theory]
    [InlineData("en", "Green Bank Observatory; Cherry Springs; Castel del Monte; Winterfell ob der Tauber; Twin Peaks Valley; Winterfell, Brazil; "
        + "San Pedro de Atacama; London Colney; Cambridge Springs; Vienna Woods; Lisbon Falls; Paris Crossing; Boston Heights; "
        + "Santa Cruz del Islote; McDonald Observatory")]
    [InlineData("es", "Roque de los Muchachos; Villarriba del Monte; San Pedro de Atacama; Santiago de Alcántara; San Juan de la Peña; Granada de Abajo")]
    [InlineData("fr", "Pic du Midi; Mont Ventoux; Trou-en-Bois; San Pedro de Atacama; Saint-Michel l'Observatoire")]
    [InlineData("ru", "Сан-Педро-де-Атакама")]
    public void What_is_not_there_is_not_found(string language, string typed)
    {
        var find = Speak(language).Find;
        Assert.All(typed.Split("; "), name => Assert.Null(find(name)));
    }

    [Theory]
    [InlineData("Florence Tuscany", "IT")]
    [InlineData("near Boston", "US")]
    [InlineData("Munich airport", "DE")]
    [InlineData("Kyoto Kansai", "JP")]
    [InlineData("Orlando Disney", "US")]
    [InlineData("Toulouse le Mirail", "FR")]
    [InlineData("San Diego Beach", "US")]
    public void What_only_stands_beside_a_name_may_be_left_out(string typed, string country) => Assert.Equal(country, Speak("en").Find(typed)?.Country);

    private static (IReadOnlyList<Location> Cities, Func<string, Location?> Find) Speak(string language)
    {
        Localization.ActiveLanguage = language;
        var cities = ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.Locations(language)!;
        var (search, found) = (new CitySearch(cities), new List<int>());
        return (cities, text =>
        {
            search.Find(text, found);
            return found.Count > 0 ? cities[found[0]] : null;
        }
        );
    }
}
