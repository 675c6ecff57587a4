/*
 * Writes the text of a reminder for a calendar event and works out when the reminder comes. For
 * the text, the event's kind gives the end of a localization key, a solstice also needing the
 * hemisphere; the places in the localized text are then filled one after another with objects,
 * name, time and delay. For the moment, EventFireJd follows one of three rules by kind and counts
 * in Julian days. Both sides read ShortTimeDelay, so it must hold the same value for both, or the
 * text states another delay than the one subtracted.
 */
using Ostrel.NoctovaPro.Notifications;

namespace Ostrel.Sky.SkyCalculator;

// What reminders say by themselves, and when.
public sealed partial class DataFormatter
{
    /// <summary>
    /// Julian dates count days, so 300 seconds become about 0.00347.
    /// </summary>
    public const double SecondsToDays = 1 / 86400.0;

    private const string AlertKey = "event_push_alert_";
    private const int June = 6;

    /// <summary>
    /// The values are ends of keys and follow AlertKey. A kind that isn't listed draws one of the
    /// two default texts by lot; Conjunction and Solstice can get a further ending in
    /// FormatEventAlertBody.
    /// </summary>
    private static readonly Dictionary<CalendarEventType, string> AlertTypeNames = new()
    {
        [CalendarEventType.TotalLunarEclipse] = "DefaultTime",
        [CalendarEventType.PartialLunarEclipse] = "DefaultTime",
        [CalendarEventType.PenumbralLunarEclipse] = "DefaultTime",
        [CalendarEventType.TotalSolarEclipse] = "DefaultTime",
        [CalendarEventType.PartialSolarEclipse] = "DefaultTime",
        [CalendarEventType.AnnularSolarEclipse] = "DefaultTime",
        [CalendarEventType.HybridSolarEclipse] = "DefaultTime",
        [CalendarEventType.ClosestApproach] = "ClosestApproach",
        [CalendarEventType.Conjunction] = "Conjunction",
        [CalendarEventType.MoonCloseToPlanet] = "MoonCloseToPlanet",
        [CalendarEventType.Occultation] = "Occultation",
        [CalendarEventType.Elongation] = "Elongation",
        [CalendarEventType.Opposition] = "Opposition",
        [CalendarEventType.Perihelion] = "Perihelion",
        [CalendarEventType.MoonAtApogee] = "Apogee",
        [CalendarEventType.MoonAtPerigee] = "Perigee",
        [CalendarEventType.NewMoon] = "Default0",
        [CalendarEventType.FullMoon] = "Default0",
        [CalendarEventType.FirstQuarterMoon] = "Default0",
        [CalendarEventType.LastQuarterMoon] = "Default0",
        [CalendarEventType.Equinox] = "Equinox",
        [CalendarEventType.Solstice] = "Solstice",
        [CalendarEventType.MeteorShower] = "MeteorShower",
        [CalendarEventType.MeteorShowerPeak] = "MeteorShowerPeak",
        [CalendarEventType.FarthestApproach] = "FarthestApproach",
        [CalendarEventType.Rise] = "Rise",
        [CalendarEventType.Set] = "Set",
        [CalendarEventType.Culmination] = "Culmination",
        [CalendarEventType.AboveHorizon] = "ISS",
    };

    /// <summary>
    /// The code completes the key of the delay's text: 300 seconds lead to TIME_OFFSET_5m.
    /// </summary>
    private static readonly (double Seconds, string Code)[] Delays = [(30, "30s"), (60, "1m"), (300, "5m"), (900, "15m"), (1800, "30m"), (3600, "1h"), (7200, "2h")];

    /// <summary>When reminders of the morning come: seconds after 0:00 UTC.</summary>
    public double MorningFireTime { get; set; } = 36000;

    /// <summary>When reminders of the evening come: seconds after 0:00 UTC.</summary>
    public double EveningFireTime { get; set; } = 72000;

    /// <summary>How long before an eclipse or a pass a reminder comes, in seconds.</summary>
    public double ShortTimeDelay { get; set; } = 300;

    /// <summary>One of two texts, drawn by lot.</summary>
    public static string AlertDefaultBodyPrefix() => WallClock.Utc.Millisecond % 2 == 0 ? "Default0" : "Default1";

    public string? FormatEventAlertBody(CalendarEvent? e, Location? location, AstronomyTimeZoneInfo timeZoneInfo)
    {
        if (e == null)
            return null;
        var postfix = AlertTypeNames.GetValueOrDefault(e.Type) ?? AlertDefaultBodyPrefix();
        // Three or more objects take the text Conjunction3; an event without a list of objects
        // doesn't match and keeps the plain one.
        if (e is { Type: CalendarEventType.Conjunction, Objects.Count: >= 3 })
            postfix += "3";
        if (e.Type == CalendarEventType.Solstice)
        {
            // Whether the day is long or short depends on the hemisphere, so without a place there
            // is no text at all.
            if (location == null)
                return null;
            var isJune = new AstroDate(e.StartDate, AstronomyTimeZoneInfo.Utc).month == June;
            // The comparison with 0 binds first. Latitude 50 in June gives false != true, so Long;
            // latitude -30 in June gives true != true, so Short. In any other month both turn
            // round, and latitude 0 counts as north.
            postfix += location.Latitude < 0 != isJune ? "Long" : "Short";
        }
        return FormatEventAlertBody(e, postfix, timeZoneInfo);
    }

    /// <summary>A place in the text whose value isn't known stays.</summary>
    public string? FormatEventAlertBody(CalendarEvent? e, string postfix, AstronomyTimeZoneInfo timeZoneInfo)
    {
        if (e == null)
            return null;
        var text = Localization.Localize(AlertKey + postfix, NamesTable);
        var objects = e.Objects ?? [];
        // The perihelion text is given up for the general one when its first object has no title,
        // so that no unfilled place is shown.
        if (e.Type == CalendarEventType.Perihelion && string.IsNullOrEmpty(FormatEventObjectTitle(e, objects.FirstOrDefault())))
            text = Localization.Localize(AlertKey + "Default0", NamesTable);
        // The numbered places are looked at only when the text has no unnumbered one; a text that
        // mixes both keeps its numbers unfilled.
        if (text.Contains(ObjectFormatter.ObjectTemplate, StringComparison.Ordinal))
        {
            // The Moon may stand first in the list of these two kinds, so the other object is
            // searched for.
            var named = e.Type is CalendarEventType.MoonCloseToPlanet or CalendarEventType.Occultation ? GetNonMoon(objects) : objects.FirstOrDefault();
            text = Fill(text, ObjectFormatter.ObjectTemplate, FormatEventObjectTitle(e, named));
        }
        else if (text.Contains(ObjectFormatter.Template(1), StringComparison.Ordinal))
        {
            // The number follows the position in the list: if the second of three objects has no
            // title, %{RT_object2} stays and the third still goes to %{RT_object3}.
            // FormatEventFullName counts differently.
            for (var i = 0; i < objects.Count; i++)
                text = Fill(text, ObjectFormatter.Template(i + 1), FormatEventObjectTitle(e, objects[i]));
        }
        text = text.Replace("%{RT_NAME}", FormatEventName(e));
        // The hour is that of Start, in the given zone, and thus the beginning of visibility where
        // that is known.
        if (text.Contains("%{RT_TIME}", StringComparison.Ordinal) && TimeUtils.LocalDate(Start(e), timeZoneInfo) is { } date)
            text = text.Replace("%{RT_TIME}", DateTimeFormatter.FormatTime(date, DateTimeFormatterStyle.Short));
        return text.Contains("%%TIME_OFFSET%%", StringComparison.Ordinal) ? text.Replace("%%TIME_OFFSET%%", FormatEventDelay()) : text;

        // An empty title must not reach Replace, which would delete the place instead of keeping
        // it.
        static string Fill(string text, string template, string? title) => string.IsNullOrEmpty(title) ? text : text.Replace(template, title);
    }

    /// <summary>How long before an event a reminder comes.</summary>
    public string FormatEventDelay()
    {
        const double Same = 1e-5;
        // Without a match Find returns the default tuple, whose Code is null, and the text for 0s
        // is taken, as for a delay of 0.
        var code = Array.Find(Delays, it => Math.Abs(it.Seconds - ShortTimeDelay) < Same).Code ?? "0s";
        return Localization.Localize("TIME_OFFSET_" + code, NamesTable);
    }

    /// <summary>The Julian date at which a reminder comes by itself.</summary>
    /// <param name="e">The event.</param>
    /// <param name="calcNearestSunSetBeforeJd">0 or less when there is none.</param>
    public double EventFireJd(CalendarEvent e, Func<double, double> calcNearestSunSetBeforeJd)
    {
        static double StartOfDay(double jd) => TimeUtils.StartOfDay(jd, AstronomyTimeZoneInfo.Utc);
        var start = Start(e);
        // The comparison relies on the order in which the enum's values are declared: what stands
        // at Rise or after it is timed to the moment, like an eclipse. A new kind must be placed
        // accordingly.
        if (e.Type.IsEclipse() || e.Type >= CalendarEventType.Rise)
            return start - (ShortTimeDelay * SecondsToDays);
        // With 36000 seconds this is 10:00 UTC on the event's UTC day.
        if (e.Type is CalendarEventType.Equinox or CalendarEventType.Solstice)
            return StartOfDay(e.StartDate) + (MorningFireTime * SecondsToDays);
        var sunset = calcNearestSunSetBeforeJd(start);
        // The evening hour of the day of the sunset, but not later than the sunset itself: with
        // 72000 seconds, a sunset at 18:00 UTC gives 18:00 and one at 21:00 gives 20:00.
        var fire = StartOfDay(sunset > 0 ? sunset : start) + (EveningFireTime * SecondsToDays);
        if (sunset > 0)
            fire = Math.Min(fire, sunset);
        // Matters when no sunset is known: an event at 15:00 UTC would get 20:00 of the same day,
        // after it has begun, and so gets 20:00 of the day before.
        return fire > start ? fire - 1 : fire;
    }

    /// <summary>Those whose time of the UTC day lies in a span, given in seconds. Null for no list.</summary>
    public List<LocalNotification>? FilterByTime(IReadOnlyList<LocalNotification>? notifications, double startTimeInSeconds, double finishTimeInSeconds) => notifications?.Where(it =>
    {
        // Only local times are converted. One of unspecified kind is read as UTC, whereas
        // ToUniversalTime would take it for local.
        var seconds = (it.FireDate.Kind == DateTimeKind.Local ? it.FireDate.ToUniversalTime() : it.FireDate).TimeOfDay.TotalSeconds;
        // Both ends belong to the span, and the start must not exceed the finish: 79200 to 3600,
        // across midnight, matches nothing.
        return seconds >= startTimeInSeconds && seconds <= finishTimeInSeconds;
    }).ToList();

    /// <summary>
    /// The beginning of visibility goes before the event's own date, both for the hour in the text
    /// and for the firing time.
    /// </summary>
    private static double Start(CalendarEvent e) => e.VisibilityInfo()?.Period.Low ?? e.StartDate;
}
