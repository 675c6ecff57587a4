using System.Globalization;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>An answer fits its question, and what isn't known isn't told: in all languages.</summary>
public sealed class FittingAnswerTests(SearchLanguageTests.Program program) : IClassFixture<SearchLanguageTests.Program>
{
    // Kinds of things beside names that no object in the sky has.
    private static readonly Dictionary<string, (string Kinds, string Names)> _unknown = new()
    {
        ["en"] = ("comet {0}|planet {0}|star {0}|{0} galaxy|{0} nebula|constellation {0}|asteroid {0}|{0} telescope|{0} cluster"
            + "|where is the comet {0}|{0} 2028",
            "Bennett|Nibiru|Winterfell|Ramadan"),
        ["de"] = ("Komet {0}|Planet {0}|Stern {0}|{0}-Galaxie|Sternbild {0}|Asteroid {0}|{0}-Teleskop|{0} Sternhaufen|wo ist der Komet {0}|{0} 2028",
            "Bennett|Nibiru|Winterfell|Ostern"),
        ["es"] = ("cometa {0}|planeta {0}|estrella {0}|galaxia {0}|nebulosa {0}|constelación {0}|asteroide {0}|telescopio {0}"
            + "|dónde está el cometa {0}|{0} 2028",
            "Bennett|Nibiru|Winterfell|Pascua"),
        ["fr"] = ("comète {0}|planète {0}|étoile {0}|galaxie {0}|nébuleuse {0}|constellation {0}|astéroïde {0}|télescope {0}|où est la comète {0}|{0} 2028",
            "Bennett|Nibiru|Winterfell|Pâques"),
        ["it"] = ("cometa {0}|pianeta {0}|stella {0}|galassia {0}|nebulosa {0}|costellazione {0}|asteroide {0}|telescopio {0}|dov'è la cometa {0}|{0} 2028",
            "Bennett|Nibiru|Winterfell|Pasqua"),
        ["ja"] = ("{0}彗星|惑星{0}|{0}銀河|{0}星雲|小惑星{0}|{0}望遠鏡|{0}星団|{0}彗星はどこ|{0}2028年", "ラブジョイ|ニビル|ホグワーツ|イースター"),
        ["ko"] = ("{0} 혜성|행성 {0}|{0} 은하|{0} 성운|소행성 {0}|{0} 망원경|{0} 성단|{0} 혜성 어디|{0} 2028", "러브조이|니비루|호그와트|부활절"),
        ["nl"] = ("komeet {0}|planeet {0}|ster {0}|sterrenstelsel {0}|sterrenbeeld {0}|planetoïde {0}|telescoop {0}|{0} sterrenhoop"
            + "|waar is komeet {0}|{0} 2028",
            "Bennett|Nibiru|Winterfell|Pasen"),
        ["pt"] = ("cometa {0}|planeta {0}|estrela {0}|galáxia {0}|nebulosa {0}|constelação {0}|asteroide {0}|telescópio {0}|onde está o cometa {0}|{0} 2028",
            "Bennett|Nibiru|Winterfell|Páscoa"),
        ["ru"] = ("комета {0}|планета {0}|звезда {0}|галактика {0}|туманность {0}|созвездие {0}|астероид {0}|телескоп {0}|где комета {0}|{0} 2028",
            "Лавджой|Нибиру|Татуин|Пасха"),
        ["zh_CN"] = ("{0}彗星|行星{0}|{0}星系|{0}星云|小行星{0}|{0}望远镜|{0}星团|{0}彗星在哪|{0}2028年", "洛夫乔伊|尼比鲁|霍格沃茨|复活节"),
        ["zh_TW"] = ("{0}彗星|行星{0}|{0}星系|{0}星雲|小行星{0}|{0}望遠鏡|{0}星團|{0}彗星在哪|{0}2028年", "洛夫喬伊|尼比魯|霍格華茲|復活節"),
    };

    // What is in the sky tonight, three times, then what the Sun, the Moon and a comet do on a day, then the middle of our galaxy,
    // a kind with a word that tells what it is like, a star by its letter, an eclipse that is over, two clusters by their letters, and a star by its number.
    private static readonly Dictionary<string, string> _asked = new()
    {
        ["en"] = "planets tonight|meteor shower tonight|constellations visible tonight|sunset december 25|moonrise 3 march 2027|halley 2061"
            + "|galactic centre|colourful nebulas|delta aquarius|previous eclipse of the sun",
        ["de"] = "Planeten heute Nacht|Sternschnuppen heute Nacht|Sternbilder heute Abend|Sonnenuntergang 25. Dezember|Mondaufgang 3. März 2027|Halley 2061"
            + "|galaktisches Zentrum|bunter Nebel|Delta Wassermann|vorige Sonnenfinsternis",
        ["es"] = "planetas esta noche|lluvia de estrellas esta noche|constelaciones esta noche|puesta de sol 25 de diciembre|salida de la luna 3 de marzo"
            + "|Halley 2061|centro galáctico|nebulosas coloridas|delta acuario|eclipse solar anterior",
        ["fr"] = "planètes ce soir|étoiles filantes ce soir|constellations ce soir|coucher de soleil 25 décembre|lever de lune 3 mars 2027|Halley 2061"
            + "|centre galactique|nébuleuse colorée|delta verseau|éclipse solaire précédente",
        ["it"] = "pianeti stasera|stelle cadenti stasera|costellazioni stasera|tramonto del sole 25 dicembre|sorgere della luna 3 marzo|Halley 2061"
            + "|centro galattico|nebulose colorate|delta acquario|eclissi solare precedente",
        ["ja"] = "今夜の惑星|今夜の流星群|今夜の星座|12月25日の日の入り|月の出 3月3日|ハレー彗星 2061|銀河の中心|カラフルな星雲|みずがめ座デルタ|前回の日食",
        ["ko"] = "오늘 밤 행성|오늘 밤 유성우|오늘 밤 별자리|일몰 12월 25일|월출 3월 3일|핼리 혜성 2061|은하 중심|화려한 성운|물병자리 델타|지난 일식",
        ["nl"] = "planeten vanavond|vallende sterren vannacht|sterrenbeelden vanavond|zonsondergang 25 december|maansopkomst 3 maart|Halley 2061"
            + "|galactisch centrum|kleurrijke nevels|delta waterman|vorige zonsverduistering",
        ["pt"] = "planetas hoje à noite|chuva de meteoros hoje|constelações hoje à noite|pôr do sol 25 de dezembro|nascer da lua 3 de março|Halley 2061"
            + "|centro galáctico|nebulosas coloridas|delta aquário|eclipse solar anterior",
        ["ru"] = "планеты сегодня ночью|звездопад сегодня|созвездия сегодня ночью|закат солнца 25 декабря|восход луны 3 марта|комета Галлея 2061"
            + "|галактический центр|разноцветная туманность|дельта водолей|предыдущее затмение солнца",
        ["zh_CN"] = "今晚行星|今晚流星雨|今晚星座|12月25日日落|月出 3月3日|哈雷彗星2061年|银河中心|彩色星云|宝瓶座德尔塔|上一次日食",
        ["zh_TW"] = "今晚行星|今晚流星雨|今晚星座|12月25日日落|月出 3月3日|哈雷彗星2061年|銀河中心|彩色星雲|寶瓶座德爾塔|上一次日食",
    };

    private static readonly string[] _answers =
        ["Planet", "MeteorShower", "Constellation", "Sun", "Moon", "1PHalley", "Sgr", "OrionNebula", "Skat", "TotalSolarEclipse",
            "DoubleCluster", "DoubleCluster", "Copernicus"];

    private static ISkyObjectsInfoProvider Names => ServiceInitializer.Instance<ISkyObjectsInfoProvider>()!;

    public static TheoryData<string> Languages => SearchLanguageTests.Languages;

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_language_gets_what_it_asks_for_or_nothing(string language)
    {
        var search = program.Speak(language);
        var (kinds, names) = _unknown[language];
        var answered = from kind in kinds.Split('|')
                       from name in names.Split('|')
                       let typed = string.Format(null, kind, name)
                       let found = Found(search, typed)
                       where found.Exists(static row => row is not NewsSearchItem)
                       select $"{typed}: {search.Name(found[0])}";
        var asked = _asked[language].Split('|').Concat(["h persei", "h and chi persei", "55 cancri"])
            .Zip(_answers, (typed, wanted) => (typed, wanted, First: KindTonight(search, typed) ?? First(search, typed)))
            .Where(static it => it.First != it.wanted).Select(static it => $"{it.typed}: {it.First}");
        string[] wrong = [.. answered, .. asked];
        Assert.Empty(wrong);
    }

    [Theory]
    [InlineData("en", "sat", "Saturn")]
    [InlineData("en", "alpha cap", "Algedi")]
    [InlineData("de", "alpha orion", "Betelgeuse")]
    [InlineData("ja", "みずがめ座δ", "Skat")]
    [InlineData("ja", "すぴか", "Spica")]
    [InlineData("ja", "べてるぎうすはどこ", "Betelgeuse")]
    [InlineData("ja", "ベテルギスウ", "Betelgeuse")]
    [InlineData("ko", "안드로매다 은하", "AndromedaGalaxy")]
    [InlineData("zh_CN", "天狠星", "Sirius")]
    [InlineData("ru", "когда будет солничное затмение", "AnnularSolarEclipse")]
    [InlineData("en", "dark side of the moon", "Moon")]
    [InlineData("en", "lunar eclipse portugal", "PenumbralLunarEclipse")]
    [InlineData("en", "solar eclipse 2027 luxor", "TotalSolarEclipse")]
    [InlineData("en", "when will there be another eclipse", "AnnularSolarEclipse")]
    [InlineData("en", "tell me about the next full moon please", "FullMoon")]
    [InlineData("es", "quiero ver un eclipse", "AnnularSolarEclipse")]
    [InlineData("zh_CN", "我想看日食", "AnnularSolarEclipse")]
    [InlineData("ja", "夕食", null)]
    [InlineData("en", "eclipse new york", "PenumbralLunarEclipse")]
    [InlineData("en", "i want to see a comet", "1PHalley")]
    [InlineData("en", "jupiter march 3", "Jupiter")]
    [InlineData("en", "jupiter january 23", "MoonCloseToPlanet")]
    [InlineData("en", "moon jupiter march 3", "MoonCloseToPlanet")]
    [InlineData("en", "moon phase march 1 2027", "Moon")]
    [InlineData("en", "moon phase december 24", "Moon")]
    [InlineData("en", "moon phase january 22", "FullMoon")]
    [InlineData("en", "easter 2028", null)]
    [InlineData("de", "Sternbild Teleskop", "Tel")]
    [InlineData("en", "closest galaxy", "AndromedaGalaxy")]
    [InlineData("en", "cool galaxies", "AndromedaGalaxy")]
    [InlineData("en", "red dwarf", null)]
    [InlineData("de", "roter Stern", "Arcturus")]
    [InlineData("es", "cometa brillante", "1PHalley")]
    [InlineData("en", "alpha centaurus", "RigilKentaurus")]
    [InlineData("zh_CN", "卢克索日食", "TotalSolarEclipse")]
    [InlineData("zh_TW", "路克索日食", "TotalSolarEclipse")]
    [InlineData("en", "is there a comet worth getting up for", "1PHalley")]
    [InlineData("en", "planet for kids", null)]
    [InlineData("en", "58 orionis", "Betelgeuse")]
    [InlineData("ja", "オリオン座58番星", "Betelgeuse")]
    [InlineData("en", "lunar eclipse decmber", "TotalLunarEclipse")]
    [InlineData("en", "eclipse augusta", "PenumbralLunarEclipse")]
    [InlineData("de", "wo steht eigentlich der große Hund", "CMa")]
    [InlineData("ko", "신월동", null)]
    [InlineData("en", "when does the space station fly over", "ISS")]
    [InlineData("nl", "nu", NxProSearchProvider.TONIGHT)]
    [InlineData("en", "what can you see tomorrow", NxProSearchProvider.TONIGHT)]
    [InlineData("en", "moon last night", "Moon")]
    [InlineData("en", "last night's moon", "Moon")]
    [InlineData("en", "last sunset", "Sun")]
    public void The_thing_that_is_meant_comes_first(string language, string typed, string? expected) =>
        Assert.Equal(expected, First(program.Speak(language), typed));

    /// <summary>Over London, two days before Mercury passes behind the Sun. The Southern Cross never rises there.</summary>
    [Fact]
    public void What_is_not_up_tonight_comes_last()
    {
        var search = program.Speak("en", new(2026, 12, 30, 17, 0, 0, DateTimeKind.Utc));
        var planets = search.Find("planets tonight");
        Assert.Equal(["Venus", "Mars", "Jupiter", "Saturn", "Uranus", "Neptune", NxProSearchProvider.TONIGHT], planets.Take(7));
        Assert.True(planets.IndexOf("Mercury") > planets.IndexOf("Neptune"));
        var constellations = search.Find("constellations tonight");
        Assert.True(constellations.IndexOf("Crux") > constellations.IndexOf("Ursa Minor"));
        Assert.Equal("Quadrantids", search.Find("meteor shower tonight")[0]);
    }

    /// <summary>The α-Centaurids never rise over London.</summary>
    [Theory]
    [InlineData("2027-01-04", "meteors tonight", "Quadrantids")]
    [InlineData("2027-01-04", "meteor shower", "Quadrantids")]
    [InlineData("2027-02-08", "meteors tonight", "Lyrids")]
    [InlineData("2027-02-08", "meteor shower", "Lyrids")]
    [InlineData("2027-08-14", "meteor shower", "Perseids")]
    public void The_next_shower_that_is_seen_here_comes_first(string day, string typed, string expected)
    {
        var search = program.Speak("en", DateTime.SpecifyKind(DateTime.Parse(day, CultureInfo.InvariantCulture).AddHours(20), DateTimeKind.Utc));
        Assert.Equal(expected, search.Find(typed).First(static row => row != NxProSearchProvider.TONIGHT));
    }

    /// <summary>Its row tells the hours of that day.</summary>
    [Theory]
    [InlineData("en", "sunset december 25", "2027-12-25")]
    [InlineData("en", "sunset", null)]
    [InlineData("en", "uranus february 9", "2027-02-09")]
    [InlineData("en", "uranus tomorrow night", "2027-01-02")]
    [InlineData("de", "Sonnenaufgang heute Morgen", null)]
    [InlineData("es", "venus en la mañana", null)]
    [InlineData("zh_CN", "明晚天王星", "2027-01-02")]
    [InlineData("en", "does c/2024 t5 rise", null)]
    public void A_day_belongs_to_the_thing_that_is_asked_for(string language, string typed, string? day)
    {
        var provider = program.Speak(language).Provider;
        provider.ResultsTab.SearchText = typed;
        Assert.Equal(day, provider.AskedFrom is { } from ? AskedSky.Day(from) : null);
    }

    /// <summary>The star sets today before Mars rises, and on that day after Mars has set.</summary>
    [Theory]
    [InlineData("mars", "Marsic")]
    [InlineData("mars february 9", "Mars")]
    public void By_time_rows_stand_as_they_tell_it(string typed, string first)
    {
        var search = program.Speak("en");
        var provider = search.Provider;
        provider.ResultsTab.SearchText = typed;
        provider.SortList("2", provider.ResultsTab.ResultsItems);
        Assert.True(search.Stage.StepUntil(() => !provider.IsSorting, 5));
        var rows = provider.ResultsTab.Items.Select(static item => item.DisplayName).ToList();
        provider.ResetSortingType();
        Assert.Equal(first, rows.Find(static name => name is "Mars" or "Marsic"));
    }

    /// <summary>On New Year's Day.</summary>
    [Theory]
    [InlineData("en", "new moon next month", "2027-02-06")]
    [InlineData("fr", "nouvelle lune le mois prochain", "2027-02-06")]
    [InlineData("en", "total eclipse next month", "2027-08-02")]
    [InlineData("en", "lunar eclipse next year", "2028-01-12")]
    [InlineData("de", "Mondfinsternis letztes Jahr", "2026-08-28")]
    [InlineData("en", "how long does a lunar eclipse last", "2027-02-20")]
    [InlineData("pt", "último quarto", "2027-01-29")]
    [InlineData("fr", "dernier croissant", "2027-01-29")]
    public void A_month_or_a_year_is_counted_from_today(string language, string typed, string day) =>
        Assert.EndsWith(day, program.Speak(language).Find(typed)[0], StringComparison.Ordinal);

    /// <summary>The Moon's row and what it leads to tell the same phase; a new text asks for none.</summary>
    [Fact]
    public void The_phase_of_a_day_is_told()
    {
        var provider = program.Speak("en").Provider;
        foreach (var (typed, phase) in ((string, string)[])[("moon phase march 1 2027", "Waning crescent, 40%"), ("moon march 1 2027", "Waning crescent, 40%"),
            ("moon phase today", "Waning crescent, 35%")])
        {
            provider.ResultsTab.SearchText = typed;
            Assert.Equal(phase, provider.PhaseText);
            Assert.InRange(provider.PhaseMoment!.Value, provider.AskedFrom!.Value, provider.AskedFrom!.Value + 1);
        }
        provider.ResultsTab.SearchText = "moon";
        Assert.Null(provider.PhaseText);
    }

    /// <summary>Over London one occultation of the next four years is seen.</summary>
    [Fact]
    public void Occultations_that_are_seen_from_here_come_first()
    {
        var search = program.Speak("en");
        var now = search.Provider.SkyParamsProvider.Now;
        var seen = search.Shown("occultation").OfType<EventSearchItem>().Where(item => item.CalendarEvent.EndDate > now.Jd)
            .Select(item => Sky.SkyCalculator.EventsHere.Of(item.CalendarEvent, now, search.Provider.Navigator).IsSeen).ToList();
        Assert.Equal(seen.OrderDescending(), seen);
        Assert.Contains(true, seen);
        Assert.Contains(false, seen);
    }

    /// <summary>Without what is only offered as perhaps meant.</summary>
    private static List<SearchItem> Found(SearchStage search, string typed)
    {
        search.Provider.ResultsTab.SearchText = typed;
        return search.Provider.ResultsTab.ResultsItems;
    }

    /// <summary>What stands beside the row that leads to Tonight; null without that.</summary>
    private static string? KindTonight(SearchStage search, string typed) => Found(search, typed) is var found
        && found.Exists(static row => row.Name == NxProSearchProvider.TONIGHT)
            ? found.OfType<ObjectSearchItem>().FirstOrDefault()?.SkyObject.Type.ToString() : null;

    /// <summary>An object by its tag, an event by its kind, or the row that leads to Tonight.</summary>
    private static string? First(SearchStage search, string typed)
    {
        search.Shown(typed);
        return search.Provider.ResultsTab.Items.FirstOrDefault(static item => item is ObjectSearchItem or EventSearchItem
            || item.Name == NxProSearchProvider.TONIGHT) switch
        {
            ObjectSearchItem its => Names.GetMainTag(its.SkyObject),
            EventSearchItem its => its.CalendarEvent.Type.ToString(),
            var row => row?.Name,
        };
    }
}
