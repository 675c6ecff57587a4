using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>In which hours events are seen from the observer's place. Each is worked out once, for all cards, until the place changes.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class LocalEvents
{
    // With the days for which they hold: an event stays equal to itself when another zone dates it anew.
    private static readonly Dictionary<CalendarEvent, (double Start, double End, EventVisibility.Info? Hours)> Known = [];
    private static Location? _place;
    private static AstronomyTimeZoneInfo? _timeZone;

    private static Calculator? _here;

    private readonly EventVisibility _visibility;

    static LocalEvents() => Engine.OnReset(() =>
    {
        Known.Clear();
        (_place, _timeZone, _here) = (null, null, null);
    });

    /// <param name="containerName">Names the card.</param>
    public LocalEvents(string containerName, Calculator calculator) => _visibility = new(containerName, calculator);

    /// <summary>Eclipses and occultations: each place has its own hours, or none.</summary>
    public static bool DependsOnPlace(CalendarEventType type) => type.IsEclipse() || type == CalendarEventType.Occultation;

    /// <summary>Whether the Moon stands beside something: in the minute when it is nearest, both may be below the horizon.</summary>
    public static bool IsBesideMoon(CalendarEvent e) => e.Type == CalendarEventType.MoonCloseToPlanet
        || (e.Type == CalendarEventType.Conjunction && e.Objects?.Contains(CalendarEventObject.Moon) == true);

    /// <summary>Whether bodies stand beside each other. The Moon moves on within hours, and its row tells the best moment; planets stay all night.</summary>
    public static bool IsMeeting(CalendarEvent e) => IsBesideMoon(e) || e.Type is CalendarEventType.Conjunction or CalendarEventType.CloseApproach;

    /// <summary>Whether any of it is seen from a place. Where that isn't known, it is.</summary>
    public static bool IsSeen(CalendarEvent calendarEvent, SkyParams place, INavigator navigator) =>
        place.Location == null || HoursAt(calendarEvent, place, navigator) != null;

    /// <summary>The hours in which it is seen from a place; null when it isn't.</summary>
    public static EventVisibility.Info? HoursAt(CalendarEvent calendarEvent, SkyParams place, INavigator navigator)
    {
        _here ??= new(new SkyObjectCache());
        return _here.SetLocation(place.Location, place.TimeZone, navigator) ? new LocalEvents("EventCell", _here)[calendarEvent] : null;
    }

    /// <summary>The hours for its row. One that was looked for in a part of the sky brings those along in which it stands there.</summary>
    public static EventVisibility.Info? ToldHours(CalendarEvent calendarEvent, SkyParams place, INavigator navigator) =>
        calendarEvent.VisibilityInfo() is { CulminationJd: null } there ? there : HoursAt(calendarEvent, place, navigator);

    /// <summary>The moment with which its row begins.</summary>
    public static double ToldAt(CalendarEvent calendarEvent, SkyParams place, INavigator navigator) =>
        IsToldByPlace(calendarEvent) && place.Location != null && ToldHours(calendarEvent, place, navigator) is { } here
            ? (here.Covered != null || IsBesideMoon(calendarEvent) ? here.CulminationJd : null)
                ?? (here.MoonEclipse(calendarEvent.Type) == MoonEclipseHere.Partial ? here.Bitten?.Low : null) ?? here.Period.Low
            : calendarEvent.VisibilityInfo()?.Period.Low ?? calendarEvent.StartDate;

    /// <summary>
    /// Until then it is worth a look. What meets is often nearest in daylight or below the horizon, and stands beside each other in the night that follows.
    /// </summary>
    public static double LastMoment(CalendarEvent calendarEvent, SkyParams now, INavigator navigator) =>
        IsMeeting(calendarEvent) && Math.Abs(calendarEvent.EndDate - now.Jd) < 1 && HoursAt(calendarEvent, now, navigator) is { } here
            ? here.Period.High : calendarEvent.LastMoment;

    /// <summary>Nobody would call a moment by it any more. What has only a date lasts until its day is over, and the hours in which it is seen.</summary>
    public static bool IsOver(CalendarEvent calendarEvent, SkyParams at, INavigator navigator)
    {
        var (last, here) = (calendarEvent.LastMoment, HoursAt(calendarEvent, at, navigator)?.Period.High);
        return at.Jd > (calendarEvent.IsAllDay
            ? Math.Max(here ?? last, Math.Max(last, TimeUtils.StartOfDay(calendarEvent.EndDate, at.TimeZone ?? AstronomyTimeZoneInfo.Utc) + 1))
            : here ?? last);
    }

    /// <summary>Its row doesn't tell the moment that holds for all the Earth.</summary>
    public static bool IsToldByPlace(CalendarEvent calendarEvent) => DependsOnPlace(calendarEvent.Type) || IsMeeting(calendarEvent);

    /// <summary>Null when it isn't seen there.</summary>
    public EventVisibility.Info? this[CalendarEvent e]
    {
        get
        {
            var calculator = _visibility.Calculator;
            if (_place != calculator.Location || !Equals(_timeZone, calculator.TimeZoneInfo))
            {
                Known.Clear();
                (_place, _timeZone) = (calculator.Location, calculator.TimeZoneInfo);
            }

            if (!Known.TryGetValue(e, out var known) || (known.Start, known.End) != (e.StartDate, e.EndDate))
                Known[e] = known = (e.StartDate, e.EndDate, _visibility.Calc(e));
            return known.Hours;
        }
    }
}
