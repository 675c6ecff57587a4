using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What people type in each language, and what the real catalogue answers.</summary>
/// <remarks>One program goes from language to language: each takes it a second.</remarks>
public sealed class SearchLanguageTests(SearchLanguageTests.Program program) : IClassFixture<SearchLanguageTests.Program>
{
    private const string Eclipse = "Eclipse", Solar = "Solar", Lunar = "Lunar", Shower = "Shower", Meeting = "Meeting", Phase = "Phase", Season = "Season",
        OrionNebula = "OrionNebula", Andromeda = "AndromedaGalaxy", Pleiades = "Pleiades";

    private static readonly (string Typed, string First)[] _english =
    [
        ("mars", "Mars|Marsic"),
        ("m31", "Andromeda Galaxy"),
        ("m 31", "Andromeda Galaxy"),
        ("messier 31", "Andromeda Galaxy"),
        ("ngc 224", "Andromeda Galaxy"),
        ("M31 Andromeda", "Andromeda Galaxy"),
        ("m1", "Crab Nebula|M10|Wild Duck Cluster"),
        ("hd 48915", "Sirius"),
        ("hip32349", "Sirius"),
        ("hr 2491", "Sirius"),
        ("alpha cma", "Sirius"),
        ("alpha centauri", "Rigil Kentaurus"),
        ("β Per", "Algol"),
        ("\u00B5 Cephei", "The Garnet Star"),
        ("c/2023 a3", "C/2023 A3 (Tsuchinshan-ATLAS)"),
        ("c 2023 a3", "C/2023 A3 (Tsuchinshan-ATLAS)"),
        ("2023 a3", "C/2023 A3 (Tsuchinshan-ATLAS)"),
        ("norad 25544", "ISS"),
        ("25544", "ISS"),
        ("iss", "ISS"),
        ("bootes", "Boötes"),
        ("barnards", "Barnard’s Star"),
        ("kapteyn", "Kapteyn’s Star"),
        ("4 vesta", "Vesta"),
        ("pluto", "Pluto"),
        ("c 14", "Double Cluster|Double Cluster"),
        ("7001", "NGC 7001"),
        ("67P", "67P/Churyumov-Gerasimenko"),
        ("omega1 sco", "Jabhat Acrabi"),
        ("m31andromeda", "Andromeda Galaxy"),
    ];

    // What beginners call: Polaris twice, the Moon, the Sun, Orion's belt, the Big Dipper, the Pleiades, Venus, the Milky Way, the space station.
    private static readonly string[] _meant =
        ["Polaris", "Polaris", "Moon", "Sun", "Belt", "BigDipper", "Pleiades", "Venus", "SagittariusStarCloud", "ISS"];

    private static readonly Dictionary<string, string> _beginners = new()
    {
        ["en"] = "north star|pole star|the moon|the sun|orion's belt|big dipper|seven sisters|evening star|the milky way|space station",
        ["de"] = "nordstern|polarstern|der mond|die sonne|oriongürtel|großer wagen|siebengestirn|abendstern|die milchstraße|raumstation",
        ["es"] = "estrella del norte|estrella polar|la luna|el sol|cinturón de orión|el carro|las siete hermanas|lucero de la tarde|la vía láctea|"
            + "estación espacial",
        ["fr"] = "l’étoile du nord|l'étoile polaire|la lune|le soleil|ceinture d'orion|grande casserole|les sept soeurs|l'étoile du soir|la voie lactée|"
            + "station spatiale",
        ["it"] = "stella del nord|la stella polare|la luna|il sole|cintura di orione|il grande carro|le sette sorelle|stella della sera|la via lattea|"
            + "stazione spaziale",
        ["ja"] = "北極星|ポラリス|月|太陽|オリオンのベルト|北斗七星|すばる|宵の明星|天の川|宇宙ステーション",
        ["ko"] = "북극성|폴라리스|달|태양|오리온 허리띠|북두칠성|좀생이별|저녁별|은하수|우주정거장",
        ["nl"] = "noordster|de poolster|de maan|de zon|gordel van orion|steelpan|zevengesternte|avondster|de melkweg|ruimtestation",
        ["pt"] = "estrela do norte|estrela polar|a lua|o sol|cinturão de órion|grande carro|sete irmãs|estrela da tarde|a via láctea|estação espacial",
        ["ru"] = "северная звезда|полярная звезда|луна|солнце|пояс ориона|большой ковш|семь сестер|вечерняя звезда|млечный путь|космическая станция",
        ["zh_CN"] = "北极星|北辰|月亮|太阳|猎户座腰带|北斗七星|七姐妹|昏星|银河|空间站",
        ["zh_TW"] = "北極星|北辰|月亮|太陽|獵戶座腰帶|北斗七星|七姊妹|昏星|銀河|太空站",
    };

    // What there is to see, then a rise, a set and a highest point.
    private static readonly Dictionary<string, string> _asked = new()
    {
        ["en"] = "what can i see tonight|when does the moon rise|when does jupiter set|when is mars highest",
        ["de"] = "was sehe ich heute nacht|wann geht der mond auf|wann geht jupiter unter|wann steht der mars am höchsten",
        ["es"] = "qué puedo ver esta noche|a qué hora sale la luna|cuándo se pone júpiter|cuándo está más alto marte",
        ["fr"] = "que voir ce soir|à quelle heure se lève la lune|quand se couche jupiter|quand mars est-elle au plus haut",
        ["it"] = "cosa si vede stasera|a che ora sorge la luna|quando tramonta giove|quando marte è più alto",
        ["ja"] = "今夜何が見える|月の出は何時|木星はいつ沈む|火星が一番高いのはいつ",
        ["ko"] = "오늘 밤 뭐가 보여|달이 언제 떠|목성 언제 져|화성이 가장 높이 뜨는 시간",
        ["nl"] = "wat is er vanavond te zien|hoe laat komt de maan op|wanneer gaat jupiter onder|wanneer staat mars het hoogst",
        ["pt"] = "o que dá para ver no céu hoje|que horas a lua nasce|quando júpiter se põe|quando marte está mais alto",
        ["ru"] = "что видно на небе сегодня вечером|во сколько восходит луна|когда заходит юпитер|когда марс выше всего",
        ["zh_CN"] = "今晚能看到什么|月亮几点升起|木星什么时候落下|火星什么时候最高",
        ["zh_TW"] = "今天晚上的星空|月亮幾點升起|木星幾點落下|火星什麼時候最高",
    };

    private static readonly CalendarEventType?[] _moments = [null, CalendarEventType.Rise, CalendarEventType.Set, CalendarEventType.Culmination];

    // What the first row is about: an object by its tag, or the kind of an event.
    private static readonly (string Language, string Typed, string? First)[] _meantByMany =
    [
        ("en", "halley's comet", "1PHalley"),
        ("en", "eta carinae", "CarinaNebula"),
        ("en", "lmc", "LargeMagellanicCloud"),
        ("en", "dog star", "Sirius"),
        ("en", "t crb", "BlazeStar"),
        ("en", "cassiopeia", "Cas"),
        ("en", "planets", "Mercury"),
        ("en", "winter solstice", "Solstice"),
        ("en", "moon and venus", "MoonCloseToPlanet"),
        ("en", "opposition of mars", "Opposition"),
        ("en", "when is the next full moon", "FullMoon"),
        ("en", "moon jupiter", "MoonCloseToPlanet"),
        ("en", "jupiter's moons", "Callisto"),
        ("en", "moons of jupiter", "Callisto"),
        ("en", "sunset", "Sun"),
        ("en", "moonrise", "Moon"),
        ("en", "ngc 99999", null),
        ("en", "m 111", null),
        ("en", "m111", null),
        ("en", "c/2050 x9", null),
        ("en", "sn 1987a", null),
        ("en", "venus after sunset", "Venus"),
        ("en", "which planet is next to the moon", "MoonCloseToPlanet"),
        ("en", "in which constellation is jupiter", "Jupiter"),
        ("de", "halleyscher komet", "1PHalley"),
        ("de", "nordkrone", "CrB"),
        ("de", "cassiopeia", "Cas"),
        ("de", "planeten", "Mercury"),
        ("de", "sommersonnenwende", "Solstice"),
        ("de", "nächster vollmond", "FullMoon"),
        ("de", "hellster stern im orion", "Rigel"),
        ("ru", "венера и юпитер", "Conjunction"),
        ("ru", "противостояние марса", "Opposition"),
        ("ru", "спутники юпитера", "Ganymede"),
        ("fr", "comète de halley", "1PHalley"),
        ("fr", "éclipse solaire", "AnnularSolarEclipse"),
        ("fr", "éclipse lunaire", "PenumbralLunarEclipse"),
        ("ja", "日食", "AnnularSolarEclipse"),
        ("ja", "月食", "PenumbralLunarEclipse"),
        ("ja", "織姫", "Vega"),
        ("ja", "彦星", "Altair"),
        ("ja", "蠍座", "Sco"),
        ("ja", "乙女座", "Vir"),
        ("ja", "Ｍ３１", "AndromedaGalaxy"),
        ("ko", "오리온자리에서 가장 밝은 별", "Rigel"),
    ];

    // People who don't know how observers call it.
    private static readonly (string Language, (string Typed, string First)[] Cases)[] _kinds =
    [
        ("en", [("eclipse", Eclipse), ("falling stars", Shower), ("moon phases", Phase), ("seasons", Season), ("nebula", OrionNebula), ("galaxy", Andromeda)]),
        ("de", [("finsternis", Eclipse), ("sofi", Solar), ("mofi", Lunar), ("strom", Shower), ("sternschnuppen", Shower), ("meteore", Shower),
            ("treffen", Meeting), ("nebel", OrionNebula), ("galaxie", Andromeda), ("sternhaufen", Pleiades)]),
        ("es", [("eclipse", Eclipse), ("lluvia de estrellas", Shower), ("nebulosa", OrionNebula)]),
        ("fr", [("éclipse", Eclipse), ("étoiles filantes", Shower), ("nébuleuse", OrionNebula)]),
        ("it", [("eclissi", Eclipse), ("galassia", Andromeda), ("stelle cadenti", Shower), ("nebulosa", OrionNebula)]),
        ("nl", [("verduistering", Eclipse), ("zwerm", Shower), ("vallende sterren", Shower), ("nevel", OrionNebula)]),
        ("pt", [("eclipse", Eclipse), ("chuva de estrelas", Shower), ("nebulosa", OrionNebula)]),
        ("ru", [("затмение", Eclipse), ("звездопад", Shower), ("метеоры", Shower), ("туманность", OrionNebula)]),
        ("ja", [("日食", Solar), ("月食", Lunar), ("流れ星", Shower), ("星雲", OrionNebula)]),
        ("ko", [("일식", Solar), ("월식", Lunar), ("별똥별", Shower), ("성운", OrionNebula)]),
        ("zh_CN", [("日食", Solar), ("月食", Lunar), ("流星", Shower), ("星云", OrionNebula)]),
        ("zh_TW", [("日食", Solar), ("月食", Lunar), ("流星", Shower), ("星雲", OrionNebula)]),
    ];

    private static ISkyObjectsInfoProvider Names => ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;

    public static TheoryData<string> Languages => [.. Localization.SupportedLanguages];

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_language_finds_what_it_calls_by_many_names(string language)
    {
        var search = program.Speak(language);
        string[] wrong =
            [.. NotFoundByName(search), .. NotMeant(search, language), .. NotMeantByMany(search, language), .. NotOfTheirKind(search, language),
                .. NotAnswered(search, language)];
        Assert.Empty(wrong);

        // Of both solstices of a year the one that is meant.
        if (language == "en")
            Assert.Equal("Solstice 2027-12-22", search.Find("winter solstice")[0]);
    }

    [Fact]
    public void Everything_is_found_as_people_type_it()
    {
        var search = program.Speak("en");
        var wrong = new List<string>();
        foreach (var (typed, first) in _english)
            foreach (var text in (string[])[typed, typed.ToUpperInvariant()])
                if (string.Join('|', search.Find(text).Take(first.Split('|').Length)) is var found && found != first)
                    wrong.Add($"{text}: {found}");
        Assert.Empty(wrong);

        // What goes on then stands behind what begins or ends that day.
        foreach (var day in (string[])["2027 08 02", "2027/08/02", "2 August 2027"])
        {
            var found = search.Find(day);
            Assert.Equal(["Lunar perigee 2027-08-02", "Total solar eclipse 2027-08-02", "New Moon 2027-08-02"], found.Take(3));
            Assert.Contains(found.Skip(3), name => name.StartsWith("Meteor shower 2027-07", StringComparison.Ordinal));
        }
        Assert.Empty(search.Find(" "));
        Assert.Empty(search.Find("(("));
        foreach (var (unknown, why) in (ReadOnlySpan<(string, string)>)
            [("eclipse march 2027", "Nothing was found"), ("eclipse 2101", "Eclipses are known from 1900 to 2100"), ("eclipse 1850", "Eclipses are known")])
        {
            Assert.Empty(search.Shown(unknown));
            Assert.StartsWith(why, search.Provider.WhyNothing);
        }
        Assert.Empty(search.Find(string.Concat(Enumerable.Repeat("lorem ipsum ", 850))));
        Assert.DoesNotContain("PlutoSystem", search.Find("pluto"));
    }

    [Theory]
    [InlineData("en", "eclipse august 2027", "2027-08-02 2027-08-17")]
    [InlineData("en", "solar eclipse 2 August", "2027-08-02")]
    [InlineData("en", "eclipse on 22 july", "2028-07-22")]
    [InlineData("en", "August 2027 eclipse", "2027-08-02 2027-08-17")]
    [InlineData("en", "full moon in march", "2027-03-22 2028-03-11")]
    [InlineData("en", "eclipse2027august", "2027-08-02 2027-08-17")]
    [InlineData("de", "Vollmond im März 2027", "2027-03-22")]
    [InlineData("de", "Sonnenfinsternis August 1999", "1999-08-11")]
    [InlineData("de", "finsternis august 2045", "2045-08-12 2045-08-27")]
    [InlineData("es", "eclipse del 2 de agosto de 2027", "2027-08-02")]
    [InlineData("fr", "éclipse du 2 août", "2027-08-02")]
    [InlineData("ja", "日食 2027年8月", "2027-08-02")]
    [InlineData("ja", "三月の満月", "2027-03-22")]
    [InlineData("zh_TW", "三月滿月", "2027-03-22")]
    public void Events_are_found_by_name_and_date_at_once(string language, string typed, string days)
    {
        var found = program.Speak(language).Find(typed).ConvertAll(static name => name[^10..]);
        Assert.Equal(days, string.Join(' ', found.Take(days.Split(' ').Length)));
        Assert.All(found, day => Assert.Equal(days[5..7], day[5..7]));
    }

    /// <summary>One shower is called by its month, another one is the best of the year.</summary>
    [Fact]
    public void A_month_finds_all_its_showers()
    {
        var search = program.Speak("en");
        Assert.Contains("Meteor shower peak 2027-12-14", search.Find("meteor shower peak december"));
        Assert.Equal("December Monocerotids", search.Find("december monocerotids")[0]);
        Assert.Equal("Moon close to a planet", search.Find("moon mars")[0][..^11]);
    }

    /// <summary>Only what finds nothing leads to them, whole words and their beginnings.</summary>
    [Fact]
    public void A_slip_of_the_pen_leads_to_the_nearest_names()
    {
        var search = program.Speak("en");
        var tab = search.Provider.ResultsTab;
        foreach (var (typed, meant) in ((string, string?)[])[("betelguese", "Betelgeuse"), ("jupitr", "Jupiter"), ("Andromida", "Andromeda"),
            ("satrn", "Saturn"), ("casiopea", "Cassiopeia"), ("is it worth watching shooting stars tonight", "Quadrantids"),
            ("jupiter", null), ("xqzwvk", null)])
        {
            tab.SearchText = typed;
            Assert.Equal(meant, tab.NumSections > 2 && tab[2].NumItems > 0 ? tab[2][0].DisplayName : null);
        }
    }

    /// <summary>Where the names are in other letters, a row shows by which word it was found: one that people write, not one of the program's own.</summary>
    [Theory]
    [InlineData("sat", SkyObjectType.SatelliteGroup, "Satellite groups")]
    [InlineData("deep", SkyObjectType.DeepSpace, "Deep-sky objects")]
    [InlineData("meteor", SkyObjectType.MeteorShower, "Meteor")]
    [InlineData("sun", SkyObjectType.Planet, "Sun")]
    public void Rows_tell_in_whole_words_why_they_were_found(string typed, SkyObjectType kind, string told)
    {
        var (result, texts) = (new List<SearchItem>(), new Dictionary<SearchItem, SearchItem.SearchText>());
        program.Speak("ja").Provider.FilterItems(typed, ref result, ref texts);
        var found = result.OfType<ObjectSearchItem>().First(item => item.SkyObject.Type == kind);
        Assert.Equal(told, texts[found].Original);
    }

    /// <summary>Each constellation has an object that is called so. By the name of one it is still found.</summary>
    [Theory]
    [InlineData("ngc", "")]
    [InlineData("ng", "")]
    [InlineData("betelgeuse", "Orion, Winter Triangle")]
    public void The_name_of_a_catalogue_finds_no_constellations(string typed, string constellations) =>
        Assert.Equal(constellations, string.Join(", ", Rows(program.Speak("en"), typed)
            .Where(static item => item is ObjectSearchItem { SkyObject: Constellation }).Select(static item => item.DisplayName)));

    [Fact]
    public void Eclipses_to_come_stand_before_those_that_are_over()
    {
        var search = program.Speak("en");
        WallClock.Utc = new(2027, 9, 1, 12, 0, 0, DateTimeKind.Utc);
        search.Stage.Step(3);
        var days = search.Find("solar eclipse").Where(name => name.Contains("solar eclipse", StringComparison.OrdinalIgnoreCase))
            .Select(name => name[^10..]).ToList();
        Assert.Equal(["2028-01-26", "2028-07-22", "2029-01-14"], days.Take(3));
        Assert.True(days.IndexOf("2027-08-02") is > 3 and var total && days.IndexOf("2027-02-06") == total + 1, string.Join(' ', days));
    }

    /// <summary>By the name of the language, by the English one, and without accents.</summary>
    private static IEnumerable<string> NotFoundByName(SearchStage search)
    {
        var objects = search.Provider.Objects;
        var known = objects.SkyObjects<PlanetSolarObject>(SkyObjectType.Planet).Where(one => one.Id is <= 8 or 31).Cast<SkyObject>()
            .Concat(objects.SkyObjects<Constellation>(SkyObjectType.Constellation).Where(one => one.IsRegular))
            .Concat(objects.SkyObjects<Star>(SkyObjectType.Star).Where(star => Names.GetTags(star)![0].Length > 4
                && !char.IsAsciiDigit(Names.GetTags(star)![0][^1])).OrderBy(star => star.Magnitude).Take(100)).ToList();

        // Both halves of the Serpent count.
        Assert.Equal(10 + 89 + 100, known.Count);
        Assert.Equal(known.Count, known.Select(one => (Names.GetTitle(one), one.Comment(Names, header: false))).Distinct().Count());
        return
            from one in known
            from name in (string?[])[Names.GetTitle(one), Names.GetEnglishTitle(one),
                PlainWords.Of(Names.GetTitle(one)!)]
            where !Rows(search, name!).Exists(item => item is ObjectSearchItem its && its.SkyObject.IsEqualTo(one))
            select name;
    }

    /// <summary>What beginners type leads to the first row.</summary>
    private static IEnumerable<string> NotMeant(SearchStage search, string language) =>
        from word in (_beginners[language] + "|mars").Split('|').Zip([.. _meant, "Mars"])
        where Rows(search, word.First) is not [ObjectSearchItem { SkyObject: var first }, ..] || Names.GetMainTag(first) != word.Second
        select word.First;

    private static IEnumerable<string> NotMeantByMany(SearchStage search, string language)
    {
        var tab = search.Provider.ResultsTab;
        foreach (var (_, typed, first) in _meantByMany.Where(row => row.Language == language))
        {
            tab.SearchText = typed;
            var found = tab.ResultsItems.FirstOrDefault() switch
            {
                ObjectSearchItem its => Names.GetMainTag(its.SkyObject),
                EventSearchItem its => its.CalendarEvent.Type.ToString(),
                _ => null,
            };

            // For a number that no catalogue has there are no names like it either.
            var hasOthers = first == null && tab.NumSections > 2 && tab[2].NumItems > 0;
            if (found != first || hasOthers)
                yield return $"{typed}: {found} {hasOthers}";
        }
    }

    private static IEnumerable<string> NotOfTheirKind(SearchStage search, string language) =>
        from word in _kinds.Single(row => row.Language == language).Cases
        let found = Rows(search, word.Typed)
        where found is not [var first, ..] || !IsOfKind(first, word.First)
        select $"{word.Typed}: {string.Join(", ", found.Take(5).Select(search.Name))}";

    private static IEnumerable<string> NotAnswered(SearchStage search, string language) =>
        from question in _asked[language].Split('|').Zip(_moments)
        let first = Rows(search, question.First).FirstOrDefault()
        where search.Provider.AskedMoment != question.Second
            || (question.Second == null ? first?.Name != NxProSearchProvider.TONIGHT : first is not ObjectSearchItem { SkyObject: PlanetSolarObject })
        select $"{question.First}: {search.Provider.AskedMoment} {first?.Name}";

    private static List<SearchItem> Rows(SearchStage search, string typed)
    {
        var (result, texts) = (new List<SearchItem>(), new Dictionary<SearchItem, SearchItem.SearchText>());
        search.Provider.FilterItems(typed, ref result, ref texts);
        return result;
    }

    private static bool IsOfKind(SearchItem item, string kind) => item is ObjectSearchItem its
        ? Names.GetMainTag(its.SkyObject) == kind || (kind == Shower && its.SkyObject.Type == SkyObjectType.MeteorShower)
        : item is EventSearchItem { CalendarEvent.Type: var type } && kind switch
        {
            Eclipse => type.IsEclipse(),
            Solar => type.IsSolarEclipse(),
            Lunar => type.IsLunarEclipse(),
            Shower => type is CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak,
            Meeting => type is CalendarEventType.Conjunction or CalendarEventType.CloseApproach or CalendarEventType.MoonCloseToPlanet,
            Phase => type.IsMoonPhase(),
            Season => type is CalendarEventType.Equinox or CalendarEventType.Solstice,
            _ => false,
        };

    public sealed class Program : IDisposable
    {
        private SearchStage? _search;

        internal SearchStage Speak(string language, DateTime? today = null)
        {
            _search ??= new(isFilled: false);
            (Localization.ActiveLanguage, WallClock.Utc) = (language, today ?? SearchStage.NewYear);
            _search.Settle();
            return _search;
        }

        public void Dispose() => _search?.Dispose();
    }
}
