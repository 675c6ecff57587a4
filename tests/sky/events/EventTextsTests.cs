using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>What is said of events: every kind has its words, and each place in them is filled.</summary>
public sealed class EventTextsTests : IDisposable
{
    private readonly Observatory _sky = new();
    private readonly SkyObjectsInfoProvider _titles;
    private readonly DataFormatter _words;

    public EventTextsTests()
    {
        Localization.ActiveLanguage = "en";
        ServiceInitializer.RegisterInstance<ILanguages>(new Service.Languages());
        _titles = new();
        _words = new(_titles);
    }

    public static TheoryData<string> Languages => [.. Localization.SupportedLanguages];

    public void Dispose() => _sky.Dispose();

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_event_of_the_calendar_has_its_names(string language)
    {
        Localization.ActiveLanguage = language;
        var bad = new HashSet<string>();
        foreach (var e in new CalendarDataProvider(null).GetEvents())
            foreach (var text in (string?[])[_words.FormatEventName(e), _words.FormatEventFullName(e),
                _words.FormatEventTypeName(e, false), _words.FormatEventTypeNamePlural(e, false)])
                if (!IsWhole(text))
                    bad.Add($"{e.Id}: {text}");
        Assert.Empty(bad.Take(20));
    }

    /// <summary>A server may be newer than the program.</summary>
    [Theory]
    [InlineData(CalendarEventType.Opposition)]
    [InlineData(CalendarEventType.Solstice)]
    public void Where_a_named_text_is_missing_that_of_the_kind_stands(CalendarEventType type)
    {
        Assert.Equal(Texts(type.ToString()), Texts("Fresh"));

        (string?, string?, string) Texts(string name)
        {
            var e = new CalendarEvent(type, 2461500, 2461500, [CalendarEventObject.Mars]) { TypeTag = "eventType_" + name, NameTag = "eventName_" + name };
            return (_words.FormatEventTypeName(e, false), _words.FormatEventTypeNamePlural(e, false), _words.FormatEventFullName(e));
        }
    }

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_key_that_the_code_forms_has_a_text(string language)
    {
        var kinds = Enum.GetValues<CalendarEventType>();
        var stored = kinds.Where(static kind => kind < CalendarEventType.Rise).ToList();
        var three = new List<CalendarEventObject> { CalendarEventObject.Moon, CalendarEventObject.Venus, CalendarEventObject.Mars };
        var formatter = new EventFormatter(_titles, static () => AstronomyTimeZoneInfo.Utc);
        var descriptions = kinds.SelectMany(kind =>
            new[] { 1, 2, 3 }.Select(count => formatter.FormatVariant(new(kind, 1, 1, three[..count]), false, 0, 0))).OfType<string>()
            .Concat(Enumerable.Range(1, 11).Select(static i => $"eventShortDesc_AboveHorizon_{i:00}")).Append("eventShortDesc_ISSAboveHorizon_01");
        string[] alerts = ["Conjunction3", "SolsticeLong", "SolsticeShort", "Default1"];
        foreach (var (table, keys) in ((string, IEnumerable<string>)[])
        [
            ("eventTypes", stored.SelectMany(static kind => new[] { $"eventType_{kind}", $"eventType_{kind}_PLURAL" })),
            ("eventTypes", ["eventType_Equinox_March", "eventType_Equinox_September", "eventType_Solstice_June", "eventType_Solstice_December"]),
            ("eventNames", stored.Select(static kind => $"eventName_{kind}")),
            ("eventDescriptions", descriptions),
            ("event", alerts.Select(static alert => "event_push_alert_" + alert)
                .Concat(((string[])["0s", "30s", "1m", "5m", "15m", "30m", "1h", "2h"]).Select(static code => "TIME_OFFSET_" + code))),
        ])
            Assert.DoesNotContain(keys, key => Localization.Localize(key, table, language) is var text && (text == key || text.Trim().Length == 0));

        Localization.ActiveLanguage = language;
        foreach (var kind in kinds)
        {
            var e = new CalendarEvent(kind, 2461500, 2461500, three);
            Assert.True(IsWhole(_words.FormatEventName(e)), $"{kind}: {_words.FormatEventName(e)}");
            Assert.True(IsWhole(_words.FormatEventAlertBody(e, Observatory.Greenwich, AstronomyTimeZoneInfo.Utc)),
                $"{kind}: {_words.FormatEventAlertBody(e, Observatory.Greenwich, AstronomyTimeZoneInfo.Utc)}");
        }
    }

    [Theory]
    [InlineData(CalendarEventType.Occultation, new[] { 31, 5 }, "Hidden by the Moon: Jupiter")]
    [InlineData(CalendarEventType.Conjunction, new[] { 2, 4, 5 }, "Conjunction: Venus, Mars, Jupiter")]
    [InlineData(CalendarEventType.MoonCloseToPlanet, new[] { 31 }, "Close to the Moon")]
    [InlineData(CalendarEventType.SpacecraftLaunch, new int[0], "Sky event")]
    public void Short_names_name_their_objects(CalendarEventType type, int[] bodies, string name) =>
        Assert.Equal(name, _words.FormatEventName(Of(type, bodies)));

    [Theory]
    [InlineData(CalendarEventType.Equinox, 2461120.1, "春分")]
    [InlineData(CalendarEventType.Solstice, 2461212.9, "夏至")]
    [InlineData(CalendarEventType.Equinox, 2461306.5, "秋分")]
    [InlineData(CalendarEventType.Solstice, 2461396.4, "冬至")]
    public void Each_turn_of_the_seasons_has_its_own_name_in_Japanese(CalendarEventType type, double jd, string name)
    {
        Localization.ActiveLanguage = "ja";
        Assert.Equal(name, _words.FormatEventTypeName(new(type, jd, jd, null) { TypeTag = $"eventType_{type}" }, false));
    }

    [Fact]
    public void A_sentence_about_an_unknown_object_gives_way_to_a_shorter_one()
    {
        var e = new CalendarEvent(CalendarEventType.Conjunction, 1, 1,
            [new(SkyObjectType.Star, -7), CalendarEventObject.Mars])
        { NameTag = "eventName_Conjunction" };
        Assert.Equal("Conjunction: Mars", _words.FormatEventFullName(e));
        Assert.Equal("In the sky today: Conjunction: Mars.", _words.FormatEventAlertBody(e, Observatory.Greenwich, AstronomyTimeZoneInfo.Utc));
        Assert.Equal("In the sky today: Opposition.",
            _words.FormatEventAlertBody(Of(CalendarEventType.Opposition), Observatory.Greenwich, AstronomyTimeZoneInfo.Utc));
        Assert.Null(_words.FormatEventTypeAlternativeName(new(CalendarEventType.Equinox, 1, 1, null) { TypeTag = "eventType_Equinox" }));
        Assert.Equal("Blood Moon",
            _words.FormatEventTypeAlternativeName(new(CalendarEventType.TotalLunarEclipse, 1, 1, null) { TypeTag = "eventType_TotalLunarEclipse" }));
    }

    /// <summary>An alert without a text of its own says what happens.</summary>
    [Theory]
    [InlineData(CalendarEventType.Aphelion, 3, "In the sky today: Earth at aphelion.")]
    [InlineData(CalendarEventType.SolarConjunction, 5, "In the sky today: Jupiter in conjunction with the Sun.")]
    [InlineData(CalendarEventType.FullMoon, 31, "In the sky today: Full Moon.")]
    public void An_alert_names_the_event(CalendarEventType type, int body, string text)
    {
        var e = Of(type, body);
        e.NameTag = $"eventName_{type}";
        Assert.Equal(text, _words.FormatEventAlertBody(e, Observatory.Greenwich, AstronomyTimeZoneInfo.Utc));
    }

    /// <summary>A night from 0.75 to 1.25, in days: which text a pass in it gets.</summary>
    [Theory]
    [InlineData(0.5, 0.76, "01")]
    [InlineData(0.5, 0.79, "04")]
    [InlineData(0.5, 0.82, "02")]
    [InlineData(0.5, 0.9, "03")]
    [InlineData(0.5, 1.01, "05")]
    [InlineData(0.7, 1.2, "07")]
    [InlineData(1.01, 1.6, "06")]
    [InlineData(1.1, 1.6, "10")]
    [InlineData(1.18, 1.6, "09")]
    [InlineData(1.22, 1.6, "11")]
    [InlineData(1.24, 1.6, "08")]
    public void A_pass_is_told_by_its_part_of_the_night(double from, double to, string variant) =>
        Assert.Equal(variant, new EventFormatter(_titles, static () => AstronomyTimeZoneInfo.Utc)
            .AboveHorizonVariant(new(CalendarEventType.AboveHorizon, from, to, [CalendarEventObject.Mars]), 0.75, 1.25));

    [Fact]
    public void A_description_says_all_or_nothing()
    {
        var formatter = new EventFormatter(_titles, static () => AstronomyTimeZoneInfo.Utc);
        var eclipse = Of(CalendarEventType.TotalSolarEclipse, 0);
        using var log = new LogLines();
        Assert.Null(formatter.FormatLong(eclipse, false));
        Assert.Equal(["EventFormatter: can't replace start time"], log.Errors);
        eclipse.AssociatedInfo["visibility"] = new Dictionary<string, object?>
        {
            ["StartJd"] = "2461619.5",
            ["FinishJd"] = 2461620.0,
            ["CulminationJd"] = 2461619.75
        };
        string Clock(double jd) => new EventParamsFormatter().FormatTime(jd, AstronomyTimeZoneInfo.Utc);
        Assert.Contains($"from {Clock(2461619.5)}, most of it at {Clock(2461619.75)}", formatter.FormatLong(eclipse, false));
        Assert.Null(formatter.FormatLong(Of(CalendarEventType.Conjunction, 4), false));
        Assert.Equal("Mars is opposite the Sun: bright, and up all night.", formatter.FormatLong(Of(CalendarEventType.Opposition, 4), false));
    }

    private static CalendarEvent Of(CalendarEventType type, params int[] bodies) =>
        new(type, 2461500, 2461500, [.. bodies.Select(static id => new CalendarEventObject(SkyObjectType.Planet, id))]);
    private static bool IsWhole(string? text) => !string.IsNullOrWhiteSpace(text) && !text.Contains("%", StringComparison.Ordinal) && !text.Contains('_');
}
