namespace Ostrel.Sky;

/// <summary>The kind of card that is shared. The names are reported.</summary>
public enum SharingTypes : byte
{
    None,
    CalendarEvents,
    CalendarMeteors,
    CalendarMoon,
    CalendarVisibilityCircleChart,
    CalendarVisibilityLineChart,
    VisibleTonight,
    EventInfo,
    EventFigures,
    ObjectInfo,
    ObjectFiguresAltitude,
    ObjectEventsAndPasses,
    ObjectAllPasses,
    SkyCurve,
    ObjectFiguresMagnitude,
    ObjectFiguresSpace,
    EventMap,
}
