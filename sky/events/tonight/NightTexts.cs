/*
 * Turns a stored night into texts and picture names beside its raw numbers. Add reads the map into
 * a TodayData, then takes the event lists out of the map and puts the finished texts in. Planet
 * builds the entry of one planet, with EventTime for its times and the Picture methods for its
 * images. Times that are 0 become null instead of a text.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Writes times and names of a night, ready to be shown by programs that know nothing of the sky.</summary>
internal static class NightTexts
{
    /// <summary>Puts "format" in the place of the events.</summary>
    public static Dictionary<string, object?> Add(TodayData data, Dictionary<string, object?> map)
    {
        // This must come before the keys are removed: the planet events written below are read
        // from the map here. The caller's own map is changed and handed back.
        data.FromDictionary(map);
        var (zone, night) = (data.Calculator.TimeZoneInfo ?? AstronomyTimeZoneInfo.Utc, data.LocalNightJd);
        foreach (var key in (ReadOnlySpan<string>)["planetEvents", "issEvents", "calendarEvents"])
            map.Remove(key);
        map["format"] = new Dictionary<string, object?>
        {
            ["sun_rise_time"] = Time(data.SunRiseTime, zone),
            ["sun_set_time"] = Time(data.SunSetTime, zone),
            ["sun_next_rise_time"] = Time(data.SunNextRiseTime, zone),
            ["sun_next_set_time"] = Time(data.SunNextSetTime, zone),
            ["moon_phase"] = Calculator.MoonPhaseFunction(data.MoonPhaseAngle),
            ["moon_phase_name"] = DataFormatter.MoonPhaseName(data.MoonPhase),
            ["watch_planet_events"] = (data.PlanetEvents ?? []).Select(it => Planet(it.Key, it.Value, night, zone)).OfType<object>().ToList(),
        };
        return map;
    }

    /// <summary>A clock time on the two days of a night, else the date. Null for what doesn't happen.</summary>
    internal static string? EventTime(double jd, double night, bool isAllDay, AstronomyTimeZoneInfo zone)
    {
        // Written as a negation so that NaN is turned away along with 0 and negative dates.
        if (!(jd > 0))
            return null;
        if (jd < night + 2 && !isAllDay)
            return Time(jd, zone);
        // Only whole-day events and those two days or more after the night's midnight get here. A
        // whole-day event at night + 0.6 is today, one at night + 1.4 tomorrow, and one at night +
        // 3 gets its date.
        return (jd - night) switch
        {
            > 0 and <= 1 => Localization.Localize("COMMON_TODAY", "common"),
            > 1 and < 2 => Localization.Localize("COMMON_TOMORROW", "common"),
            _ => AstroDateFormatter.FormatMonthDay(new AstroDate(jd, zone), DateTimeFormatterStyle.Long),
        };
    }

    /// <summary>
    /// The picture of the event's kind goes first; only without one do the objects decide, a comet
    /// before an asteroid. Missing objects end at the default.
    /// </summary>
    internal static string Picture(CalendarEvent e) => e.Type.Kind().NightPicture ?? e.Objects switch
    {
        { } its when its.Exists(static it => it.Type == SkyObjectType.Comet) => "Comet",
        { } its when its.Exists(static it => it.Type == SkyObjectType.Asteroid) => "Asteroid",
        _ => "Default",
    };

    /// <summary>
    /// Add calls this directly with the Sun's times, which are 0 where it doesn't rise or set, so
    /// the test stands here as well as in EventTime.
    /// </summary>
    private static string? Time(double jd, AstronomyTimeZoneInfo zone)
    {
        if (!(jd > 0))
            return null;
        var text = AstroDateFormatter.FormatTime(new AstroDate(jd, zone), DateTimeFormatterStyle.Short);
        if (Localization.ActiveLanguage != "ja")
            return text;

        // Small Japanese screens need a blank between the half of the day and its hour.
        var halves = Localization.RegionCultureInfo.DateTimeFormat;
        // Every text starts with an empty designator, so without the length test a stray blank
        // could be put in front. With the designator 午後, "午後3:05" becomes "午後 3:05".
        foreach (var half in (ReadOnlySpan<string>)[halves.AMDesignator, halves.PMDesignator])
            if (half.Length > 0 && text.StartsWith(half, StringComparison.Ordinal))
                return $"{half} {text[half.Length..]}";
        return text;
    }

    // Null for one that neither rises nor sets.
    private static Dictionary<string, object?>? Planet(CalendarEventObject planet, List<CalendarEvent> events, double night, AstronomyTimeZoneInfo zone)
    {
        var (rise, set) = (Start(CalendarEventType.Rise), Start(CalendarEventType.Set));
        // Add drops the null. With only one of the two missing, its text is null and its number 0.
        // Events without stored hours keep their entry, as "var" matches null too, and give their
        // own start and end instead.
        return rise == 0 && set == 0 ? null : new()
        {
            ["start_time"] = EventTime(rise, night, false, zone),
            ["finish_time"] = EventTime(set, night, false, zone),
            ["start_jd"] = rise,
            ["finish_jd"] = set,
            ["image"] = Picture(planet),
            ["events"] = events.ConvertAll(object? (e) => EventHere.StoredWith(e)?.Hours is var period ? new Dictionary<string, object?>
            {
                ["time"] = EventTime(e.StartDate, night, e.IsAllDay, zone),
                ["start_jd"] = period?.Low ?? e.StartDate,
                ["finish_jd"] = period?.High ?? e.EndDate,
                ["image"] = Picture(e),
            } : null),
        };

        double Start(CalendarEventType type) => events.Find(e => e.Type == type)?.StartDate ?? 0;
    }

    private static string Picture(CalendarEventObject planet) => planet.Number switch
    {
        BodyId.Sun => "Sun",
        BodyId.Mercury => "Mercury",
        BodyId.Venus => "Venus",
        BodyId.Mars => "Mars",
        BodyId.Jupiter => "Jupiter",
        BodyId.Saturn => "Saturn",
        BodyId.Uranus => "Uranus",
        BodyId.Neptune => "Neptune",
        BodyId.Moon => "Moon",
        BodyId.Pluto => "Pluto",
        _ => "",
    };
}
