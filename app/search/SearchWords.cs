using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The words by which people look for things besides their names: those of the language, and the English ones.</summary>
internal static class SearchWords
{
    private const string Table = "search";
    private const int June = 6, September = 9, HarvestMonth = 8;

    // From this day of a month on a full Moon is its second one.
    private const double SecondFullMoon = 30.53;

    private static readonly ChineseLunisolarCalendar _moonCalendar = new();

    /// <summary>Words and endings that a question is read with.</summary>
    public static SearchLanguage Language => new(
    [
        (SearchAsks.Little, Of("little_words")), (SearchAsks.When, Of("when_words")), (SearchAsks.Fact, Of("fact_words")),
        (SearchAsks.Tonight, Of("tonight_words")), (SearchAsks.Now, Of("now_words")), (SearchAsks.Rise, Of("rise_words")), (SearchAsks.Set, Of("set_words")),
        (SearchAsks.Highest, Of("highest_words")), (SearchAsks.Last, Of("last_words")), (SearchAsks.Tomorrow, Of("tomorrow_words")),
        (SearchAsks.TomorrowNight, Of("tomorrow_night_words")),
        (SearchAsks.NextMonth, Of("next_month_words")), (SearchAsks.NextYear, Of("next_year_words")), (SearchAsks.LastYear, Of("last_year_words")),
    ], Of("endings"), Of("here_words"))
    { DescribingWords = Of("describing_words") };

    /// <summary>What people write beside the name of a city, as "near" and "city".</summary>
    public static IEnumerable<string> BesideCities => Of("beside_cities");

    /// <summary>With these behind the name of a city towns far from it are called: "Lisbon Falls".</summary>
    public static IEnumerable<string> OfOtherTowns => Of("other_towns");

    /// <summary>Main thread: reads the tables, so that others can ask.</summary>
    public static void Load()
    {
        _ = (Localization.GetTranslations(Table), Localization.GetTranslations(Table, Localization.DefaultLanguage));
        StarLetters.Load();
    }

    /// <summary>What only this object is called.</summary>
    public static IEnumerable<string> OfObject(string? tag) => Of("object_" + tag);

    /// <summary>What an object is.</summary>
    /// <param name="tag">Its own.</param>
    public static IEnumerable<string> OfKind(SkyObject one, string? tag) => Kinds(one).Append(tag).SelectMany(static kind => Of("kind_" + kind));

    /// <summary>Whether many things are called so, whatever they are.</summary>
    public static bool IsKind(string name) => (Localization.GetTranslations(Table) ?? []).Any(row =>
        row.Key.StartsWith("kind_", StringComparison.Ordinal) && row.Value.Split(',').Contains(name, StringComparer.OrdinalIgnoreCase));

    /// <param name="isSouth">Of the equator the winter begins in June.</param>
    public static IEnumerable<string> OfEvent(CalendarEvent e, bool isSouth) => Kinds(e, isSouth).SelectMany(kind => Of($"event_{e.Type}{kind}"));

    /// <summary>Whether a kind of events is called so whatever phase the Moon has then: "Moon phase".</summary>
    public static bool IsAnyPhase(IEnumerable<string> plainTexts) =>
        Of("event_NewMoon").Intersect(Of("event_FullMoon")).Select(PlainWords.Of).Intersect(plainTexts).Any();

    /// <summary>What a country is called besides its name.</summary>
    public static IEnumerable<string> OfCountry(string? code) => Of("country_" + code);

    private static IEnumerable<string> Of(string thing)
    {
        foreach (var language in (string[])[Localization.ActiveLanguage, Localization.DefaultLanguage])
            if (Localization.GetTranslations(Table, language)?.TryGetValue(thing, out var words) == true)
                foreach (var word in words.Split(','))
                    yield return word;
    }

    private static IEnumerable<string?> Kinds(SkyObject one) => one switch
    {
        // Ours is no satellite to anybody.
        PlanetSolarObject { Id: BodyId.Moon or BodyId.Pluto } => [],

        // Where "moon" is the name of ours too, only the planet's name before it tells that its own are meant.
        PlanetSolarObject { IsMoon: true } moon => ["PlanetMoon", "MoonOf" + moon.ParentName(AstroConstants.J2000)],
        Constellation { IsAsterism: true } => ["Asterism"],
        DeepSpaceObject its => ["DeepSpace", its.DeepSpaceType.ToString(), its.GlobalObjectType.ToString()],
        _ => [one.Type.ToString()],
    };

    /// <summary>Equinoxes and full Moons also have names of their own: by the season, by the month, and by the Moon's calendar.</summary>
    private static IEnumerable<string> Kinds(CalendarEvent e, bool isSouth)
    {
        yield return "";
        var date = new AstroDate(e.StartDate, AstronomyTimeZoneInfo.Utc);
        yield return string.Create(CultureInfo.InvariantCulture, $"_{date.Month}");
        if (e.Type == CalendarEventType.Equinox)
            yield return date.Month < June != isSouth ? "_Spring" : "_Autumn";
        else if (e.Type == CalendarEventType.Solstice)
            yield return date.Month < September != isSouth ? "_Summer" : "_Winter";
        else if (e.Type == CalendarEventType.FullMoon)
        {
            if (MoonMonth(date) is 1 or HarvestMonth)
                yield return MoonMonth(date) == 1 ? "_FirstOfYear" : "_Harvest";
            if (date.Day + (date.Hour / 24.0) > SecondFullMoon)
                yield return "_Blue";
        }
    }

    /// <summary>In the calendar by which East Asia has its feasts; 0 for years that it doesn't have.</summary>
    private static int MoonMonth(AstroDate date)
    {
        if (date.Year <= _moonCalendar.MinSupportedDateTime.Year || date.Year >= _moonCalendar.MaxSupportedDateTime.Year)
            return 0;
        const int HoursInChina = 8;
        var day = new DateTime(date.Year, date.Month, date.Day, date.Hour, 0, 0, DateTimeKind.Utc).AddHours(HoursInChina);
        var (month, leap) = (_moonCalendar.GetMonth(day), _moonCalendar.GetLeapMonth(_moonCalendar.GetYear(day)));
        return leap > 0 && month >= leap ? month - 1 : month;
    }
}
