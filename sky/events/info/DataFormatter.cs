using System.Globalization;
using Ostrel.Service.Notification;
using static Ostrel.AstroConstants;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>The words for an event: its name, its kind, and what a reminder says.</summary>
public sealed class DataFormatter(ISkyObjectsInfoProvider? infoProvider)
{
    private const string Events = "event", EventNames = "eventNames", EventTypes = "eventTypes", June = "June";
    private const string AnyObject = "%{RT_object}", FirstObject = "%{RT_object1}",
        NameTag = "%{RT_NAME}", TimeTag = "%{RT_TIME}", OffsetTag = "%%TIME_OFFSET%%";

    private static readonly (double Seconds, string Code)[] _offsets = [(30, "30s"),
        (60, "1m"), (300, "5m"), (900, "15m"), (1800, "30m"), (3600, "1h"), (7200, "2h")];

    private readonly ISkyObjectsInfoProvider? _infoProvider = infoProvider;

    /// <summary>When reminders of the morning come: seconds after 0:00 UTC.</summary>
    public double MorningFireTime { get; set; } = 36000;

    /// <summary>When reminders of the evening come: seconds after 0:00 UTC.</summary>
    public double EveningFireTime { get; set; } = 72000;

    /// <summary>How long before an eclipse or a pass a reminder comes, in seconds.</summary>
    public double ShortTimeDelay { get; set; } = 300;

    /// <summary>New Moon 0, full Moon 4; -1 for none.</summary>
    public static int MoonPhaseIndex(MoonPhase phase) => phase is >= MoonPhase.Full and < MoonPhase.None ? ((int)phase + 4) % 8 : -1;
    public static string MoonPhaseName(MoonPhase moonPhase) =>
        Localization.Localize(string.Create(CultureInfo.InvariantCulture, $"MOON_PHASE_{MoonPhaseIndex(moonPhase)}"), "astroterms");

    /// <summary>The first object that isn't the Moon.</summary>
    public static CalendarEventObject? GetNonMoon(IReadOnlyList<CalendarEventObject>? objs) =>
        objs?.FirstOrDefault(static it => it != CalendarEventObject.Moon);

    /// <summary>One of two texts, drawn by lot. The second sends people out to look.</summary>
    public static string AlertDefaultBodyPrefix() => WallClock.Utc.Millisecond % 2 == 0 ? "Default0" : "Default1";

    public string? FormatEventObjectTitle(CalendarEvent? e, CalendarEventObject? eventObject) =>
        eventObject == null ? null : _infoProvider?.GetTitle((eventObject.Type, eventObject.Number));

    /// <summary>The short name with its objects: "Conjunction: Venus, Jupiter".</summary>
    public string? FormatEventName(CalendarEvent? e)
    {
        if (e == null)
            return null;
        var objects = e.Objects ?? [];
        var kind = e.Type.Kind();
        IEnumerable<CalendarEventObject> named = kind.Names switch
        {
            NamedObjects.First => objects.Take(1),
            NamedObjects.All => objects,

            // Of two that stand beside the Moon the first is enough.
            NamedObjects.ButMoon => objects.Where(static it => it != CalendarEventObject.Moon).Take(kind.IsBesideMoon ? 1 : objects.Count),
            _ => [],
        };
        var titles =
            string.Join(FormatUtils.ListSeparator, named.Select(it => FormatEventObjectTitle(e, it)).Where(static title => !string.IsNullOrEmpty(title)));
        var name = Localization.Localize(kind.ShortName, Events);
        return titles.Length > 0 ? name + FormatUtils.Colon + titles : name;
    }

    /// <summary>The name with its objects in the sentence: "Mars at opposition". The short one when the sentence names an object that isn't known.</summary>
    public string FormatEventFullName(CalendarEvent calendarEvent)
    {
        var tag = !string.IsNullOrEmpty(calendarEvent.FullnameTag) ? calendarEvent.FullnameTag : calendarEvent.NameTag;
        var text = string.IsNullOrEmpty(tag) ? "" : TextOf(tag, $"eventName_{calendarEvent.Type}", EventNames);
        var count = 0;
        foreach (var eventObject in calendarEvent.Objects ?? [])
            if (FormatEventObjectTitle(calendarEvent, eventObject) is { Length: > 0 } title)
                text = text.Replace(Numbered(++count), title, StringComparison.Ordinal);
        return text.Contains(ObjectFormatter.AnyObject, StringComparison.Ordinal) ? FormatEventName(calendarEvent)! : text;
    }

    /// <param name="e">The event.</param>
    /// <param name="useDefault">In English.</param>
    public string? FormatEventTypeName(CalendarEvent e, bool useDefault) =>
        string.IsNullOrEmpty(e.TypeTag) ? e.TypeTag
            : TypeText(e, e.Type is CalendarEventType.Equinox or CalendarEventType.Solstice ? "_" + Season(e) : "", useDefault);
    public string? FormatEventTypeNamePlural(CalendarEvent e, bool useDefault) => TypeText(e, "_PLURAL", useDefault);

    /// <summary>What else people call it, several names parted by commas. Null without one.</summary>
    /// <param name="e">The event.</param>
    /// <param name="isSouth">South of the equator the winter begins in June.</param>
    public string? FormatEventTypeAlternativeName(CalendarEvent e, bool isSouth = false)
    {
        var key = "syn_" + e.TypeTag;
        if (e.Type == CalendarEventType.Solstice)
            key += (Season(e) == June) != isSouth ? "_Summer" : "_Winter";
        return Localization.Localize(key, EventTypes) is var text && text != key ? text : null;
    }

    public string? FormatEventAlertBody(CalendarEvent? e, Location? location, AstronomyTimeZoneInfo timeZoneInfo)
    {
        if (e == null)
            return null;
        var postfix = e.Type.Kind().Alert ?? AlertDefaultBodyPrefix();
        if (postfix == nameof(CalendarEventType.Conjunction) && e.Objects?.Count > 2)
            postfix += "3";
        if (e.Type == CalendarEventType.Solstice)
        {
            if (location == null)
                return null;
            postfix += location.Latitude < 0 != (Season(e) == June) ? "Long" : "Short";
        }
        return FormatEventAlertBody(e, postfix, timeZoneInfo);
    }

    /// <param name="e">The event.</param>
    /// <param name="postfix">Of the text's key.</param>
    /// <param name="timeZoneInfo">In which the time is written.</param>
    public string? FormatEventAlertBody(CalendarEvent? e, string postfix, AstronomyTimeZoneInfo timeZoneInfo)
    {
        if (e == null)
            return null;
        var first = FormatEventObjectTitle(e,
            e.Type.Kind().Names == NamedObjects.ButMoon ? GetNonMoon(e.Objects) : e.Objects?.FirstOrDefault());
        if (e.Type == CalendarEventType.Perihelion && string.IsNullOrEmpty(first))
            postfix = "Default0";
        var text = Localization.Localize("event_push_alert_" + postfix, Events);

        if (text.Contains(AnyObject, StringComparison.Ordinal))
            text = string.IsNullOrEmpty(first) ? text : text.Replace(AnyObject, first, StringComparison.Ordinal);
        else if (text.Contains(FirstObject, StringComparison.Ordinal))
            for (var i = 0; i < (e.Objects?.Count ?? 0); i++)
                if (FormatEventObjectTitle(e, e.Objects![i]) is { Length: > 0 } title)
                    text = text.Replace(Numbered(i + 1), title, StringComparison.Ordinal);
        // The sentence names an object that isn't known.
        if (text.Contains(ObjectFormatter.AnyObject, StringComparison.Ordinal))
            text = Localization.Localize("event_push_alert_Default0", Events);

        if (text.Contains(NameTag, StringComparison.Ordinal))
            text = text.Replace(NameTag, FormatEventFullName(e) is { Length: > 0 } sentence ? sentence : FormatEventName(e), StringComparison.Ordinal);
        if (text.Contains(TimeTag, StringComparison.Ordinal) && TimeUtils.LocalDate(Start(e), timeZoneInfo) is { } date)
            text = text.Replace(TimeTag, DateTimeFormatter.FormatTime(date, DateTimeFormatterStyle.Short), StringComparison.Ordinal);
        return text.Contains(OffsetTag, StringComparison.Ordinal) ? text.Replace(OffsetTag, FormatEventDelay(), StringComparison.Ordinal) : text;
    }

    /// <summary>How long before the event a reminder comes.</summary>
    public string FormatEventDelay() =>
        Localization.Localize("TIME_OFFSET_" + (Array.Find(_offsets, it => Math.Abs(it.Seconds - ShortTimeDelay) < 1e-5).Code ?? "0s"), Events);

    /// <summary>The Julian date at which a reminder comes by itself.</summary>
    /// <param name="e">The event.</param>
    /// <param name="calcNearestSunSetBeforeJd">0 or less when there is none.</param>
    public double EventFireJd(CalendarEvent e, Func<double, double> calcNearestSunSetBeforeJd)
    {
        var start = Start(e);
        var seen = e.Type.Kind().Seen;
        if (seen is EventSeen.LunarEclipse or EventSeen.SolarEclipse or EventSeen.Pass)
            return start - (ShortTimeDelay * Second);
        if (seen == EventSeen.ByDay)
            return StartOfUtcDay(e.StartDate) + (MorningFireTime * Second);

        // In the evening, and at sunset where that is earlier; never after the event.
        var sunset = calcNearestSunSetBeforeJd(start);
        var fire = StartOfUtcDay(sunset > 0 ? sunset : start) + (EveningFireTime * Second);
        if (sunset > 0)
            fire = Math.Min(fire, sunset);
        return fire > start ? fire - 1 : fire;
    }

    /// <summary>Those whose time of the UTC day lies in a span, given in seconds. Null for no list.</summary>
    public List<LocalNotification>? FilterByTime(IReadOnlyList<LocalNotification>? notifications, double startTimeInSeconds, double finishTimeInSeconds) =>
        notifications?.Where(it =>
            it.FireDate.TimeOfDay.TotalSeconds is var seconds && seconds >= startTimeInSeconds && seconds <= finishTimeInSeconds).ToList();

    private static string Numbered(int i) => string.Create(CultureInfo.InvariantCulture, $"%{{RT_object{i}}}");
    private static string TypeText(CalendarEvent e, string form, bool useDefault) =>
        TextOf(e.TypeTag + form, $"eventType_{e.Type}{form}", EventTypes, useDefault ? Localization.DefaultLanguage : null);

    /// <summary>A server may be newer than the program, and name texts that this one lacks. Then those of the event's kind stand there.</summary>
    private static string TextOf(string key, string usual, string table, string? language = null) =>
        Localization.Localize(key, table, language) is var text && text != key ? text : Localization.Localize(usual, table, language);

    // Far from today the months of the old calendar drift.
    private static string Season(CalendarEvent e) => (e.Type, new AstroDate(e.StartDate, AstronomyTimeZoneInfo.Utc).Month) switch
    {
        (CalendarEventType.Equinox, < 7) => "March",
        (CalendarEventType.Equinox, _) => "September",
        (_, > 3 and < 10) => June,
        _ => "December",
    };

    private static double Start(CalendarEvent e) => EventHere.StoredWith(e)?.Hours?.Low ?? e.StartDate;
    private static double StartOfUtcDay(double jd) => TimeUtils.StartOfDay(jd, AstronomyTimeZoneInfo.Utc);
}
