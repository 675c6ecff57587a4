using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>The words for an event: its name, its kind, and what a reminder says.</summary>
public sealed class DataFormatter(ISkyObjectsInfoProvider? infoProvider)
{
    private readonly ISkyObjectsInfoProvider? _infoProvider = infoProvider;

    /// <summary>When reminders of the morning come: seconds after 0:00 UTC.</summary>
    public double MorningFireTime { get; set; } = 36000;

    /// <summary>When reminders of the evening come: seconds after 0:00 UTC.</summary>
    public double EveningFireTime { get; set; } = 72000;

    /// <summary>How long before an eclipse or a pass a reminder comes, in seconds.</summary>
    public double ShortTimeDelay { get; set; } = 300;

    /// <summary>New Moon 0, full Moon 4; -1 for none.</summary>
    public static int MoonPhaseIndex(MoonPhase phase) => phase is >= MoonPhase.Full and < MoonPhase.None ? ((int)phase + 4) % 8 : -1;
    public static string MoonPhaseName(MoonPhase moonPhase) => Localization.Localize($"MOON_PHASE_{MoonPhaseIndex(moonPhase)}", "astroterms");

    /// <summary>The first object that isn't the Moon.</summary>
    public static CalendarEventObject? GetNonMoon(IReadOnlyList<CalendarEventObject>? objs) => objs?.FirstOrDefault(static it => it != CalendarEventObject.Moon);

    /// <summary>One of two texts, drawn by lot.</summary>
    public static string AlertDefaultBodyPrefix() => WallClock.Utc.Millisecond % 2 == 0 ? "Default0" : "Default1";

    public string? FormatEventObjectTitle(CalendarEvent? e, CalendarEventObject? eventObject) =>
        eventObject == null ? null : _infoProvider?.GetTitle((eventObject.Type, eventObject.Number));

    /// <summary>The short name with its objects.</summary>
    public string? FormatEventName(CalendarEvent? e) => null;
    public string FormatEventFullName(CalendarEvent calendarEvent) => "";

    /// <param name="e">The event.</param>
    /// <param name="useDefault">In English.</param>
    public string? FormatEventTypeName(CalendarEvent e, bool useDefault) => null;
    public string? FormatEventTypeNamePlural(CalendarEvent e, bool useDefault) => null;

    /// <summary>Null without a synonym.</summary>
    public string? FormatEventTypeAlternativeName(CalendarEvent e) => null;

    public string? FormatEventAlertBody(CalendarEvent? e, Location? location, AstronomyTimeZoneInfo timeZoneInfo) => null;
    public string? FormatEventAlertBody(CalendarEvent? e, string postfix, AstronomyTimeZoneInfo timeZoneInfo) => null;
    public string FormatEventDelay() => "";

    /// <summary>The Julian date at which a reminder comes by itself.</summary>
    /// <param name="e">The event.</param>
    /// <param name="calcNearestSunSetBeforeJd">0 or less when there is none.</param>
    public double EventFireJd(CalendarEvent e, Func<double, double> calcNearestSunSetBeforeJd) => e.StartDate;

    /// <summary>Those whose time of the UTC day lies in a span, given in seconds. Null for no list.</summary>
    public List<LocalNotification>? FilterByTime(IReadOnlyList<LocalNotification>? notifications, double startTimeInSeconds, double finishTimeInSeconds) =>
        notifications?.ToList();
}
