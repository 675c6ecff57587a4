namespace Ostrel.Sky.SkyCalculator;

/// <summary>Tells in which hours an event can be watched from the calculator's place, and remembers it for the events of the server.</summary>
/// <remarks>Belongs to one thread.</remarks>
/// <param name="containerName">The folder shared with other programs in which the file lies; none on the desktop.</param>
/// <param name="calculator">Whose place it is.</param>
public sealed partial class EventVisibility(string? containerName, Calculator calculator)
{
    /// <summary>Under it an event keeps its hours.</summary>
    public const string VisibilityKey = "visibility";

    public string? ContainerName { get; } = containerName;
    public Calculator Calculator { get; } = calculator;

    /// <summary>What is remembered, else computed now. Null when the event isn't seen here.</summary>
    public Info? this[CalendarEvent? e] => Remembered(e) is { } known ? Seen(known) : Calc(e);

    /// <summary>The span of a rise, a set, a culmination or a pass; null for any other event.</summary>
    public static Info? FilterPrecalculated(CalendarEvent? e) =>
        e?.Type is >= CalendarEventType.Rise ? Over(DoubleRange.CreateFromBounds(e.StartDate, e.EndDate)) : null;

    public Info? Calc(CalendarEvent? e)
    {
        if (e == null || (e.Type < CalendarEventType.Rise && !(e.StartDate <= e.EndDate)))
            return null;
        switch (e.Type)
        {
            case >= CalendarEventType.Rise:
                return FilterPrecalculated(e);
            case CalendarEventType.TotalLunarEclipse or CalendarEventType.PartialLunarEclipse or CalendarEventType.PenumbralLunarEclipse:
                return CalcLunarEclipseVisibilityInfo(e);
            case CalendarEventType.TotalSolarEclipse or CalendarEventType.PartialSolarEclipse
                or CalendarEventType.AnnularSolarEclipse or CalendarEventType.HybridSolarEclipse:
                return CalcSolarEclipseVisibilityInfo(e);
            case CalendarEventType.ClosestApproach or CalendarEventType.FarthestApproach:
                return CalcLocalDayVisibilityInfo(e);
            case CalendarEventType.Occultation:
                return CalcOccultationVisibilityInfo(e);
            case CalendarEventType.MoonCloseToPlanet or CalendarEventType.Conjunction when LocalEvents.IsBesideMoon(e):
                return CalcMoonCloseToPlanetVisibilityInfo(e);
            case CalendarEventType.FirstQuarterMoon or CalendarEventType.FullMoon or CalendarEventType.LastQuarterMoon
                or CalendarEventType.Supermoon or CalendarEventType.Micromoon:
                return WithLook(CalcMoonPhaseVisibilityInfo(e), e);
            case CalendarEventType.CloseApproach when e.EndDate > e.StartDate:
                return CalcShortEventNightVisibilityInfo(e);
            case CalendarEventType.Perihelion or CalendarEventType.Aphelion:
                return CalcNextLocalNightVisibilityInfo(e);
            case CalendarEventType.Equinox or CalendarEventType.Solstice:
                return CalcNearestDayVisibilityInfo(e);
            case CalendarEventType.MeteorShower:
                return CalcMeteorShowerWholeVisibilityInfo(e);
            case CalendarEventType.HighestPoint or (>= CalendarEventType.Custom and <= CalendarEventType.SpacecraftLaunch):
                return null;
            case CalendarEventType.MeteorShowerPeak when e.IsOfMeteorsByDay(Calculator.GetSkyObject):
                return null;
            default:
                return WithLook(CalcNearestNightVisibilityInfo(e), e);
        }
    }

    private static Info? Over(DoubleRange? period) => period is { } hours ? new Info(hours, null) : null;
    private static Info? Over(CalendarEvent? seen) =>
        seen == null ? null : new Info(DoubleRange.CreateFromBounds(seen.StartDate, seen.EndDate), new Dictionary<string, object?>(seen.AssociatedInfo));
}
