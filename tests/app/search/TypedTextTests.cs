using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What one types, and what the real catalogue answers.</summary>
public sealed class TypedTextTests
{
    private static readonly (string Typed, string First)[] _table =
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
        ("c/2023 a3", "C/2023 A3 (Tsuchinshan-ATLAS)"),
        ("c 2023 a3", "C/2023 A3 (Tsuchinshan-ATLAS)"),
        ("2023 a3", "C/2023 A3 (Tsuchinshan-ATLAS)"),
        ("norad 25544", "ISS"),
        ("25544", "ISS"),
        ("iss", "ISS"),
        ("bootes", "Boötes"),
        ("barnards", "Barnard's Star"),
        ("kapteyn", "Kapteyn's Star"),
        ("4 vesta", "Vesta"),
        ("pluto", "Pluto"),
        ("c 14", "Double Cluster|Double Cluster"),
        ("7001", "NGC 7001"),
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
        ("en", "ngc 99999", null),
        ("en", "m 111", null),
        ("en", "m111", null),
        ("en", "c/2050 x9", null),
        ("de", "halleyscher komet", "1PHalley"),
        ("de", "nordkrone", "CrB"),
        ("de", "cassiopeia", "Cas"),
        ("de", "planeten", "Mercury"),
        ("de", "sommersonnenwende", "Solstice"),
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
    ];

    [Theory]
    [InlineData("en-US", "20 March 2027", "2027 03 20")]
    [InlineData("en-US", "Mar 20, 2027, 17:58", "2027 03 20")]
    [InlineData("en-US", "March 2027", "2027 03")]
    [InlineData("en-US", "3/20/2027", "2027 03 20")]
    [InlineData("en-US", "3/4/2027", "2027 03 04")]
    [InlineData("en-GB", "3/4/2027", "2027 04 03")]
    [InlineData("en-US", "2027-3-4", "2027 03 04")]
    [InlineData("de-DE", "20. März 2027", "2027 03 20")]
    [InlineData("de-DE", "4.3.2027", "2027 03 04")]
    [InlineData("es-ES", "20 de marzo de 2027", "2027 03 20")]
    [InlineData("fr-FR", "1er août 2027", "2027 08 01")]
    [InlineData("ru-RU", "20 марта 2027 г.", "2027 03 20")]
    [InlineData("ja-JP", "2027年3月20日", "2027 03 20")]
    [InlineData("ko-KR", "2027년 3월 20일", "2027 03 20")]
    [InlineData("en-US", "30 February 2027", null)]
    [InlineData("en-US", "C/2023 A3", null)]
    [InlineData("en-US", "mars 2027", null)]
    [InlineData("en-US", "2027", null)]
    [InlineData("en-US", "aug 12", "2027 08 12")]
    [InlineData("en-US", "February 7", "2028 02 07")]
    [InlineData("en-US", "29 feb", "2028 02 29")]
    [InlineData("de-DE", "2. August", "2027 08 02")]
    [InlineData("fr-FR", "12 août", "2027 08 12")]
    [InlineData("en-US", "31 april", null)]
    [InlineData("en-US", "august", null)]
    public void A_day_is_read_as_rows_and_people_write_it(string culture, string text, string? expected) =>
        Assert.Equal(expected, SearchDates.Read(text, CultureInfo.GetCultureInfo(culture), new AstroDate(2027, 2, 8, AstronomyTimeZoneInfo.Utc)));

    [Fact]
    public void Everything_is_found_as_people_type_it()
    {
        using var search = new SearchStage();
        var wrong = new List<string>();
        foreach (var (typed, first) in _table)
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
        Assert.Empty(search.Find(string.Concat(Enumerable.Repeat("lorem ipsum ", 850))));
        Assert.DoesNotContain("PlutoSystem", search.Find("pluto"));
    }

    [Fact]
    public void People_find_what_they_call_by_other_names()
    {
        using var search = new SearchStage();
        var (names, tab) = (ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!, search.Provider.ResultsTab);
        var wrong = new List<string>();
        foreach (var rows in _meantByMany.GroupBy(static row => row.Language))
        {
            Localization.activeLanguage = rows.Key;
            search.Provider.CreateInitialSearchItems();
            search.Settle();
            foreach (var (_, typed, first) in rows)
            {
                tab.SearchText = typed;
                var found = tab.ResultsItems.FirstOrDefault() switch
                {
                    ObjectSearchItem its => names.GetMainTag(its.SkyObject),
                    EventSearchItem its => its.CalendarEvent.Type.ToString(),
                    _ => null,
                };

                // For a number that no catalogue has there are no names like it either.
                var hasOthers = first == null && tab.NumSections > 2 && tab[2].NumItems > 0;
                if (found != first || hasOthers)
                    wrong.Add($"{rows.Key} {typed}: {found} {hasOthers}");
            }
        }
        Assert.Empty(wrong);

        // Of both solstices of a year the one that is meant.
        Localization.activeLanguage = "en";
        search.Provider.CreateInitialSearchItems();
        search.Settle();
        Assert.Equal("Solstice 2027-12-22", search.Find("winter solstice")[0]);
    }

    /// <summary>Only what finds nothing leads to them, whole words and their beginnings.</summary>
    [Fact]
    public void A_slip_of_the_pen_leads_to_the_nearest_names()
    {
        using var search = new SearchStage();
        var tab = search.Provider.ResultsTab;
        foreach (var (typed, meant) in ((string, string?)[])[("betelguese", "Betelgeuse"), ("jupitr", "Jupiter"), ("Andromida", "Andromeda"),
            ("satrn", "Saturn"), ("casiopea", "Cassiopeia"), ("jupiter", null), ("xqzwvk", null)])
        {
            tab.SearchText = typed;
            Assert.Equal(meant, tab.NumSections > 2 && tab[2].NumItems > 0 ? tab[2][0].displayName : null);
        }
    }

    [Fact]
    public void Eclipses_to_come_stand_before_those_that_are_over()
    {
        using var search = new SearchStage();
        WallClock.Utc = new(2027, 9, 1, 12, 0, 0, DateTimeKind.Utc);
        search.Stage.Step(3);
        var days = search.Find("solar eclipse").Where(name => name.Contains("solar eclipse", StringComparison.OrdinalIgnoreCase))
            .Select(name => name[^10..]).ToList();
        Assert.Equal(["2028-01-26", "2028-07-22", "2029-01-14"], days.Take(3));
        Assert.True(days.IndexOf("2027-08-02") is > 3 and var total && days.IndexOf("2027-02-06") == total + 1, string.Join(' ', days));
    }

    [Fact]
    public void More_stars_come_from_the_whole_catalogue()
    {
        using var search = new SearchStage();
        var tab = search.Provider.ResultsTab;
        tab.SearchText = "7001";
        Assert.Equal(NxProSearchProvider.FIND_ON_SERVER, tab[1][0].name);
        var before = tab.ResultsItems.Count;
        foreach (var (count, marker) in ((int, string)[])[(10, NxProSearchProvider.FIND_ON_SERVER), (14, NxProSearchProvider.NO_MORE_ITEMS)])
        {
            search.Provider.OnFindMoreItemClicked();
            Assert.True(search.Stage.StepUntil(() => tab.ExternalSearchSource!.IsSearching == false, 3));
            search.Stage.Step(2);
            Assert.Equal((before + count, marker), (tab.ResultsItems.Count, tab[1][0].name));
        }
        Assert.Contains("Vega", tab.ResultsItems.Select(item => item.displayName));
    }

    /// <summary>The same New Moon is a day later on Kiritimati, where the day begins first.</summary>
    [Fact]
    public void Events_are_found_by_the_days_of_the_place()
    {
        using var search = new SearchStage();
        Assert.DoesNotContain("New Moon 2027-08-02", search.Find("2027 08 03"));

        search.Provider.LocationProvider.CurrentLocation = new(0, "Kiritimati", "kiritimati", "Pacific/Kiritimati", "KI", 1.9, -157.4, 0);
        search.Provider.CreateInitialSearchItems();
        Assert.Contains("New Moon 2027-08-02", search.Find("2027 08 03"));
        Assert.DoesNotContain("New Moon 2027-08-02", search.Find("2027 08 02"));
    }

    /// <summary>By the name of the language, by the English one, and without accents; and what beginners type leads to the first row.</summary>
    [Fact]
    public void Every_language_finds_its_names()
    {
        using var search = new SearchStage();
        var (objects, names) = (search.Provider.Objects, ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!);
        var known = objects.SkyObjects<PlanetSolarObject>(SkyObjectType.Planet).Where(one => one.id is <= 8 or 31).Cast<SkyObject>()
            .Concat(objects.SkyObjects<Constellation>(SkyObjectType.Constellation).Where(one => one.IsRegular))
            .Concat(objects.SkyObjects<Star>(SkyObjectType.Star).Where(star => names.GetTags(star)![0].Length > 4
                && !char.IsAsciiDigit(names.GetTags(star)![0][^1])).OrderBy(star => star.magnitude).Take(100)).ToList();
        // Both halves of the Serpent count.
        Assert.Equal(10 + 89 + 100, known.Count);
        foreach (var language in Localization.SupportedLanguages)
        {
            Localization.activeLanguage = language;
            search.Provider.CreateInitialSearchItems();
            search.Settle();
            Assert.Equal(known.Count, known.Select(one => (names.GetTitle(one), one.Comment(names, header: false))).Distinct().Count());
            foreach (var one in known)
                foreach (var name in (string?[])[names.GetTitle(one), names.GetEnglishTitle(one),
                    SearchEngine.PlainString(SearchEngine.PrepareString(names.GetTitle(one)!, true))])
                {
                    var (result, texts) = (new List<SearchItem>(), new Dictionary<SearchItem, SearchItem.SearchText>());
                    search.Provider.FilterItems(name!, ref result, ref texts);
                    Assert.True(result.Exists(item => item is ObjectSearchItem its && its.SkyObject.IsEqualTo(one)), $"{language}: {name}");
                }
            foreach (var (text, tag) in _beginners[language].Split('|').Zip(_meant).Append(("mars", "Mars")))
            {
                var (result, texts) = (new List<SearchItem>(), new Dictionary<SearchItem, SearchItem.SearchText>());
                search.Provider.FilterItems(text, ref result, ref texts);
                Assert.True(result is [ObjectSearchItem { SkyObject: var first }, ..] && names.GetMainTag(first) == tag, $"{language}: {text}");
            }
        }
    }
}
