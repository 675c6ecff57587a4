using System.Globalization;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>Puts an event's times into a text.</summary>
/// <remarks>Null when the text asks for a time that isn't known.</remarks>
public sealed class EventParamsFormatter
{
    public string? ReplaceStartTime(string? phrase, CalendarEvent e, AstronomyTimeZoneInfo timeZone) =>
        Replace(phrase, "%{RT_start_time}", () => StartTime(e, timeZone));
    public string? ReplaceTime(string? phrase, CalendarEvent e, AstronomyTimeZoneInfo timeZone) => Replace(phrase, "%{RT_time}", () => Time(e, timeZone));
    public string? ReplaceHours(string? phrase, CalendarEvent e, double sunSetJd, double sunRiseJd) =>
        Replace(phrase, "%{RT_hours}", () => Hours(e, sunSetJd, sunRiseJd));

    /// <summary>Of an eclipse: when it begins to be seen here.</summary>
    public string? StartTime(CalendarEvent e, AstronomyTimeZoneInfo timeZone) =>
        (e.Type.IsEclipse() ? EventHere.StoredWith(e)?.Hours?.Low : e.StartDate) is { } jd ? FormatTime(jd, timeZone) : null;

    /// <summary>The moment that matters most.</summary>
    public string? Time(CalendarEvent e, AstronomyTimeZoneInfo timeZone)
    {
        double? jd = e.Type.IsEclipse() ? EventHere.StoredWith(e) is { } here ? here.CoveredAt ?? here.Best : null
            : e.Type.Kind().IsMeeting ? e.StartDate
            : e.Type == CalendarEventType.AboveHorizon && e.HasIss() ? (e.StartDate + e.EndDate) / 2 : null;
        return jd is { } at ? FormatTime(at, timeZone) : null;
    }

    /// <summary>Whole hours of the night in which it is up.</summary>
    public string? Hours(CalendarEvent e, double sunSetJd, double sunRiseJd)
    {
        if (e.Type != CalendarEventType.AboveHorizon)
            return null;
        var (start, end) = UpdateNightTime(sunSetJd, sunRiseJd);
        return ((int)(24 * Math.Min(Math.Min(1, e.EndDate - start), Math.Min(1, end - e.StartDate)))).ToString(CultureInfo.InvariantCulture);
    }

    public string FormatTime(double jd, AstronomyTimeZoneInfo timeZone) => AstroDateFormatter.FormatTime(new(jd, timeZone), DateTimeFormatterStyle.Short);

    /// <summary>A night without a beginning or an end is open there.</summary>
    public static (double Start, double End) UpdateNightTime(double sunSetJd, double sunRiseJd) =>
        (Math.Max(sunSetJd, 0), sunRiseJd > 0 ? sunRiseJd : sunSetJd > 0 ? double.MaxValue : 1);

    private static string? Replace(string? phrase, string template, Func<string?> value) =>
        phrase == null || !phrase.Contains(template, StringComparison.Ordinal) ? phrase : value() is { } text ? phrase.Replace(template, text) : null;
}
