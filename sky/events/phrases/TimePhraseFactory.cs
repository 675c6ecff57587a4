using Ostrel.NoctovaPro.UI.CompositeDateMessage;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Decorators;
using Ostrel.NoctovaPro.UI.CompositeDateMessage.Localized;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Says when something happens, as one says it at the moment that is shown. Each time is a link to its moment.</summary>
public static partial class TimePhraseFactory
{
    private const DateTimeFormatterStyle Short = DateTimeFormatterStyle.Short;
    private const string Shared = "share";

    /// <summary>The next rise, set or highest moment.</summary>
    /// <param name="kind">Which of them.</param>
    /// <param name="start">Julian date 0 when there is none.</param>
    /// <param name="now">The moment that is shown.</param>
    public static TimePhraseInfo ObjectCellDateTimePhrase(CalendarEventType kind, SkyParams start, SkyParams now)
    {
        if (start.Jd == 0)
            return new(Localization.Localize(kind == CalendarEventType.Rise ? "ALWAYS_BELOW_HORIZON" : "ALWAYS_ABOVE_HORIZON"), []);
        var date = new AstroDate(start.Jd, Zone(now));
        var day = Inside(new AstroDateComponents(now).TodayTomorrowYearConsideredDate(date, Short));
        var dateTime = DateTimeHref(day, AstroDateFormatter.FormatTime(date, Short));
        var frame = kind switch { CalendarEventType.Rise => "RISE_TIME", CalendarEventType.Set => "SET_TIME", _ => "HIGHEST_TIME" };
        return new(new LocalizedMessage(Localization.Localize(frame), ("%{RT_DATE_TIME}", dateTime)).Phrase(), [start]);
    }

    /// <summary>A span in which something can be seen. One that ends at midnight belongs to the day before.</summary>
    public static TimePhraseInfo ObjectCellDateTimeIntervalPhrase(SkyParams start, SkyParams end, SkyParams now, bool compactTag)
    {
        var (zone, endJd) = (Zone(now), end.Jd);
        if (IsSame(endJd, TimeUtils.StartOfDay(endJd, zone)))
            endJd -= AstroDate.Millisecond;
        end = new(endJd, now);
        var (from, to) = (new AstroDate(start.Jd, zone), new AstroDate(endJd, zone));
        if (!IsSame(from.Date.Jd, to.Date.Jd))
            return ObjectCellDateTimeDateTimePhrase(start, end, now, compactTag);
        var date = new AstroDateComponents(now).YearConsideredDate(from, DateStyle(compactTag));
        var (begin, finish) = (AstroDateFormatter.FormatTime(from, Short), AstroDateFormatter.FormatTime(to, Short));
        return new(DateTimeTimeHref(date, begin, finish, compactTag).Phrase(), [start, end]);
    }

    public static TimePhraseInfo ObjectCellDateTimeDateTimePhrase(SkyParams start, SkyParams end, SkyParams now, bool compactTag)
    {
        var (from, to) = (new AstroDate(start.Jd, Zone(now)), new AstroDate(end.Jd, Zone(now)));
        var (components, style) = (new AstroDateComponents(now), DateStyle(compactTag));
        var message = new RtDateTimeDateTime(Template("DATE_TIME_DATE_TIME", compactTag),
            new Message(components.YearConsideredDate(from, style)), new Href(0, new Message(AstroDateFormatter.FormatTime(from, Short))),
            new Message(components.YearConsideredDate(to, style)), new Href(1, new Message(AstroDateFormatter.FormatTime(to, Short))));
        return new(message.Phrase(), [start, end]);
    }

    /// <summary>The day of a reminder and its new time, which stands out.</summary>
    /// <param name="date">As it is written.</param>
    /// <param name="time">As it is written.</param>
    /// <param name="color">A key of the styles.</param>
    public static TimePhraseInfo AlertReminderIntervalPhrase(string date, string time, string color)
    {
        var dateTime = new Message(new RtDateTime(Localization.Localize("DATE_TIME"), new Message(date), new Bold(new HexColored(color, new Message(time)))));
        return new(new LocalizedMessage(Localization.Localize("REMINDER_ALERT_INTERVAL", "alerts"), ("%{RT_DATE_TIME}", dateTime)).Phrase(), []);
    }

    /// <param name="startDate">Julian date.</param>
    /// <param name="endDate">Julian date.</param>
    /// <param name="now">The moment that is shown.</param>
    /// <param name="dayOnly">No times.</param>
    /// <param name="compact">Months as numbers.</param>
    /// <param name="compactTag">The shorter wording.</param>
    /// <param name="isDayKnown">A list of one night names its date above, and the rows have only hours.</param>
    public static TimePhraseInfo EventCellDatePhrase(double startDate, double endDate, SkyParams now, bool dayOnly, bool compact, bool compactTag,
        bool isDayKnown = false)
    {
        var e = new EventMessageUtils(startDate, endDate, now, dayOnly, compact);
        var (dateFrom, dateTo, timeFrom, timeTo) = e.Texts;
        var frame = Localization.Localize("EVENT_ITEM_DATETIME");
        ICompositeMessage message = e.Case switch
        {
            EventMessageCase.DayOnlySeveralDays => new RtDate(frame, DateDateHref(dateFrom, dateTo)),
            EventMessageCase.DayOnlyOneDay => new Href(0, new RtDate(frame, new Message(dateFrom))),
            EventMessageCase.Culmination when isDayKnown => new Href(0, Time(timeFrom)),
            EventMessageCase.Culmination => new RtDate(frame, DateTimeHref(dateFrom, timeFrom)),

            // From noon to noon, in a polar night.
            _ when isDayKnown && timeFrom == timeTo => new Message(Localization.Localize("ALWAYS_ABOVE_HORIZON")),
            _ when isDayKnown =>
                new RtTimeTime(Template("TIME_TIME", compactTag), new Href(0, new Message(timeFrom)), new Href(1, new Message(timeTo))),
            _ => new RtDate(frame, DateTimeTimeHref(dateFrom, timeFrom, timeTo, compactTag)),
        };
        return new(message.Phrase(), Links(e));
    }

    /// <summary>For a picture that shows the day already: without links.</summary>
    public static TimePhraseInfo EventCellDateSharingPhrase(double startDate, double endDate, SkyParams now, bool dayOnly, bool compact, bool compactTag)
    {
        var e = new EventMessageUtils(startDate, endDate, now, dayOnly, compact);
        var (dateFrom, dateTo, timeFrom, timeTo) = e.Texts;
        var message = e.Case switch
        {
            EventMessageCase.DayOnlySeveralDays => DateDate(dateFrom, dateTo),
            EventMessageCase.DayOnlyOneDay => new Message(dateFrom),
            EventMessageCase.Culmination => Time(timeFrom),
            _ => TimeTime(timeFrom, timeTo, compactTag),
        };
        return new(message.Phrase(), Links(e));
    }

    /// <param name="range">Julian dates.</param>
    /// <param name="now">The moment that is shown.</param>
    /// <param name="dayOnly">No times.</param>
    /// <param name="prefix">Stands before the phrase as it is.</param>
    /// <param name="prefixColorTag">A key of the styles.</param>
    /// <param name="compactTag">The shorter wording.</param>
    public static TimePhraseInfo EventCardPhrase(DoubleRange range, SkyParams now, bool dayOnly, string prefix, string prefixColorTag, bool compactTag)
    {
        var e = new EventMessageUtils(range, now, dayOnly);
        var (dateFrom, dateTo, timeFrom, timeTo) = e.Texts;
        var frame = Localization.Localize("EVENT_INFO_DATETIME");
        ICompositeMessage message = e.Case switch
        {
            EventMessageCase.DayOnlySeveralDays => new RtDate(frame, DateDateHref(dateFrom, dateTo)),
            EventMessageCase.DayOnlyOneDay => new Href(0, new RtDate(frame, new Message(dateFrom))),
            EventMessageCase.Culmination => new RtDate(frame, DateTimeHref(dateFrom, timeFrom)),
            _ when e.IsWithinDay => new RtDate(frame, DateTimeTimeHref(dateFrom, timeFrom, timeTo, compactTag)),
            _ => new RtDate(frame, new RtDateDate(Localization.Localize("DATE_DATE"), DateTimeHref(dateFrom, timeFrom), DateTimeHref(dateTo, timeTo, 1))),
        };
        return new(new HexColored(prefixColorTag, new Message(prefix)).Phrase() + message.Phrase(), Links(e));
    }

    /// <summary>Plain text for a shared card.</summary>
    /// <param name="isYearKnown">The card tells its day elsewhere. Else it has the year, also in that year: pictures are looked at for long.</param>
    public static string EventCardSharingPhrase(DoubleRange range, SkyParams now, bool dayOnly, string prefix, bool isYearKnown)
    {
        var e = new EventMessageUtils(range, now, dayOnly);
        var (dateFrom, dateTo, timeFrom, timeTo) = e.Texts;
        if (!isYearKnown)
            (dateFrom, dateTo) = (AstroDateFormatter.FormatDate(e.DatetimeFrom, DateTimeFormatterStyle.Medium),
                AstroDateFormatter.FormatDate(e.DatetimeTo, DateTimeFormatterStyle.Medium));
        ICompositeMessage inside = e.Case switch
        {
            EventMessageCase.DayOnlySeveralDays => Days(new Message(dateFrom), new Message(dateTo)),
            EventMessageCase.DayOnlyOneDay => new Message(dateFrom),
            EventMessageCase.Culmination => DateAndTime(dateFrom, timeFrom),
            _ when e.IsWithinDay =>
                new RtDateTimeTime(Localization.Localize("SHARING_DATE_TIME_TIME", Shared), new Message(dateFrom), new Message(timeFrom), new Message(timeTo)),
            _ => Days(DateAndTime(dateFrom, timeFrom), DateAndTime(dateTo, timeTo)),
        };
        return prefix + new RtDate(Localization.Localize("SHARING_EVENT_INFO_DATETIME", Shared), inside).Phrase();

        static RtDateDate Days(ICompositeMessage from, ICompositeMessage to) => new(Localization.Localize("SHARING_DATE_DATE", Shared), from, to);
        static RtDateTime DateAndTime(string date, string time) =>
            new(Localization.Localize("SHARING_DATE_TIME", Shared), new Message(date), new Message(time));
    }

    public static ICompositeMessage DateDateHref(string dateFrom, string dateTo) =>
        new RtDateDate(Localization.Localize("DATE_DATE"), new Href(0, new Message(dateFrom)), new Href(1, new Message(dateTo)));

    public static ICompositeMessage DateDate(string dateFrom, string dateTo) =>
        new RtDateDate(Localization.Localize("DATE_DATE"), new Message(dateFrom), new Message(dateTo));
    public static ICompositeMessage DateTimeHref(string dateFrom, string timeFrom) => DateTimeHref(dateFrom, timeFrom, 0);
    public static ICompositeMessage Time(string timeFrom) => new RtTime(Localization.Localize("TIME"), new Message(timeFrom));

    public static ICompositeMessage DateTimeTimeHref(string dateFrom, string timeFrom, string timeTo, bool compactTag) =>
        new RtDateTimeTime(Template("DATE_TIME_TIME", compactTag), new Message(dateFrom), new Href(0, new Message(timeFrom)), new Href(1, new Message(timeTo)));

    public static ICompositeMessage TimeTime(string timeFrom, string timeTo, bool compactTag) =>
        new RtTimeTime(Template("TIME_TIME", compactTag), new Message(timeFrom), new Message(timeTo));

    private static Href DateTimeHref(string date, string time, int index) =>
        new(index, new RtDateTime(Localization.Localize("DATE_TIME"), new Message(date), new Message(time)));

    // Behind a colon only English keeps the capital of "Tomorrow".
    private static string Inside(string day) =>
        Localization.ActiveLanguage == "en" || day.Length == 0 ? day : char.ToLower(day[0], Localization.RegionCultureInfo) + day[1..];

    private static SkyParams[] Links(EventMessageUtils e)
    {
        var (from, to, fromDay, toDay) = e.Params;
        return e.Case switch
        {
            EventMessageCase.DayOnlySeveralDays => [fromDay, toDay],
            EventMessageCase.DayOnlyOneDay => [fromDay],
            EventMessageCase.Culmination => [from],
            _ => [from, to],
        };
    }

    private static string Template(string key, bool compactTag) => Localization.Localize(compactTag ? key + "_COMPACT" : key);
    private static DateTimeFormatterStyle DateStyle(bool compactTag) => compactTag ? Short : DateTimeFormatterStyle.Medium;
    private static AstronomyTimeZoneInfo Zone(SkyParams moment) => moment.TimeZone ?? AstronomyTimeZoneInfo.Utc;
    private static bool IsSame(double jd, double other) => Math.Abs(jd - other) < AstroDate.Millisecond;
}
