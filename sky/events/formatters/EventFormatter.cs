namespace Ostrel.Sky.SkyCalculator;

/// <summary>Describes an event of tonight in one line.</summary>
public sealed class EventFormatter(ISkyObjectsInfoProvider infoProvider, EventFormatter.TimeZoneHandler timeZoneHandler)
{
    private const double Hour = 1 / 24.0;

    private readonly ObjectFormatter _objectFormatter = new(infoProvider);
    private readonly EventParamsFormatter _paramsFormatter = new();

    /// <summary>The zone in which hours are written; asked for each text.</summary>
    public delegate AstronomyTimeZoneInfo TimeZoneHandler();

    public string? FormatLong(CalendarEvent e, bool hasSupermoon) => Format(e, hasSupermoon, 0, 0);
    public string? FormatLong(CalendarEvent e, bool hasSupermoon, double sunSetJd, double sunRiseJd) => Format(e, hasSupermoon, sunSetJd, sunRiseJd);

    /// <summary>Null, after a log line, when something that the text names isn't known.</summary>
    /// <param name="e">The event.</param>
    /// <param name="hasSupermoon">Selects nothing yet.</param>
    /// <param name="sunSetJd">Of the night; 0 when there is none.</param>
    /// <param name="sunRiseJd">The one after it.</param>
    public string? Format(CalendarEvent e, bool hasSupermoon, double sunSetJd, double sunRiseJd)
    {
        if (FormatVariant(e, hasSupermoon, sunSetJd, sunRiseJd) is not { } key)
            return Fail("receive variant");
        var text = _objectFormatter.ReplaceObjects(Localization.Localize(key, "eventDescriptions"), e);
        if (text == null)
            return Fail("replace objects");
        if ((text = _objectFormatter.ReplaceType(text, e)) == null)
            return Fail("replace type");
        if ((text = _paramsFormatter.ReplaceStartTime(text, e, timeZoneHandler())) == null)
            return Fail("replace start time");
        if ((text = _paramsFormatter.ReplaceTime(text, e, timeZoneHandler())) == null)
            return Fail("replace time");
        return _paramsFormatter.ReplaceHours(text, e, sunSetJd, sunRiseJd) ?? Fail("replace hours");

        static string? Fail(string step)
        {
            Log.Error($"EventFormatter: can't {step}");
            return null;
        }
    }

    /// <summary>The key of its text; null for a kind without one.</summary>
    public string? FormatVariant(CalendarEvent e, bool hasSupermoon, double sunSetJd, double sunRiseJd) =>
        TagPrefix(e) is { } prefix ? prefix + TagVariant(e, hasSupermoon, sunSetJd, sunRiseJd) : null;

    public string? FormatLongVariant(CalendarEvent e, bool hasSupermoon, double sunSetJd, double sunRiseJd) =>
        FormatVariant(e, hasSupermoon, sunSetJd, sunRiseJd);
    public string? TagPrefix(CalendarEvent e) => TypeTag(e) is { } tag ? "eventShortDesc_" + tag : null;

    public string TagVariant(CalendarEvent e, bool hasSupermoon, double sunSetJd, double sunRiseJd) => e.Type switch
    {
        CalendarEventType.MoonCloseToPlanet when e.Objects?.Count > 2 => "_3obj",
        CalendarEventType.AboveHorizon => e.HasIss() ? "_01" : "_" + AboveHorizonVariant(e, sunSetJd, sunRiseJd),
        _ => "",
    };

    public string? TypeTag(CalendarEvent e) => e.Type == CalendarEventType.AboveHorizon && e.HasIss() ? "ISSAboveHorizon" : e.Type.Kind().Story;

    public string? AboveHorizonVariant(CalendarEvent e, double sunSetJd, double sunRiseJd) => AboveHorizonLongVariant(e, sunSetJd, sunRiseJd);

    /// <summary>Where in the night the pass lies: 01 to 05 from its beginning on, 06 to 11 towards its end, 07 all night.</summary>
    public string? AboveHorizonLongVariant(CalendarEvent e, double sunSetJd, double sunRiseJd)
    {
        if (e.Type != CalendarEventType.AboveHorizon)
            return null;
        var (start, end) = EventParamsFormatter.UpdateNightTime(sunSetJd, sunRiseJd);
        var (fromStart, toEnd, night) = (Math.Min(1, e.EndDate - start), Math.Min(1, end - e.StartDate), Math.Min(1, end - start));
        var overlap = Math.Max(0, Math.Min(e.EndDate, end) - Math.Max(e.StartDate, start));
        if (Math.Abs(overlap - night) < 4 * Hour)
            return "07";
        return fromStart < toEnd
            ? fromStart switch { < Hour / 2 => "01", < Hour => "04", < 2 * Hour => "02", _ => Math.Abs(fromStart - (night / 2)) < Hour ? "05" : "03" }
            : toEnd switch { < Hour / 2 => "08", < Hour => "11", < 2 * Hour => "09", _ => Math.Abs(toEnd - (night / 2)) < Hour ? "06" : "10" };
    }
}
