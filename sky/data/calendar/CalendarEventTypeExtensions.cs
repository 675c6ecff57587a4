/*
 * Answers yes-or-no questions about an event's type. Eclipses and occultations are recognised by
 * the Seen member of their row in EventKinds, meteors and Moon phases by the types listed here.
 */
namespace Ostrel.Sky.SkyCalculator;

public static class CalendarEventTypeExtensions
{
    public static bool IsEclipse(this CalendarEventType type) => type.IsLunarEclipse() || type.IsSolarEclipse();
    public static bool IsLunarEclipse(this CalendarEventType type) => type.Kind().Seen == EventSeen.LunarEclipse;
    public static bool IsSolarEclipse(this CalendarEventType type) => type.Kind().Seen == EventSeen.SolarEclipse;

    /// <summary>Eclipses and occultations: each place has its own hours, or none.</summary>
    public static bool DependsOnPlace(this CalendarEventType type) => type.IsEclipse() || type.Kind().Seen == EventSeen.Occultation;

    /// <summary>A shower or its peak.</summary>
    public static bool IsOfMeteors(this CalendarEventType type) => type is CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak;

    /// <summary>
    /// A new type of phase must be added here by hand; a row in EventKinds doesn't make it one.
    /// </summary>
    public static bool IsMoonPhase(this CalendarEventType type) => type is CalendarEventType.NewMoon or CalendarEventType.FirstQuarterMoon
        or CalendarEventType.FullMoon or CalendarEventType.LastQuarterMoon;
}
