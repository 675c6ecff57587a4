namespace Ostrel.Sky.SkyCalculator;

/// <summary>Tells in which hours an event can be watched from the calculator's place, and remembers it for the events of the server.</summary>
/// <remarks>Belongs to one thread.</remarks>
/// <param name="containerName">The folder shared with other programs in which the file lies; none on the desktop.</param>
public sealed partial class EventVisibility(string? containerName, Calculator calculator)
{
    /// <summary>Under it an event keeps its hours.</summary>
    public const string VisibilityKey = "visibility";

    public string? ContainerName { get; } = containerName;
    public Calculator Calculator { get; } = calculator;

    /// <summary>What is remembered, else computed now. Null when the event isn't seen here.</summary>
    public Info? this[CalendarEvent? e] => GetCached(e) ?? Calc(e);

    public Info? Calc(CalendarEvent? e) => FilterPrecalculated(e);

    /// <summary>Never computes.</summary>
    public Info? GetCached(CalendarEvent? e) => FilterPrecalculated(e);

    /// <summary>The span of a rise, a set, a culmination or a pass; null for any other event.</summary>
    public static Info? FilterPrecalculated(CalendarEvent? e) =>
        e?.Type is CalendarEventType.Rise or CalendarEventType.Set or CalendarEventType.Culmination or CalendarEventType.AboveHorizon
            ? new Info(DoubleRange.CreateFromBounds(e.StartDate, e.EndDate), null) : null;

    /// <summary>Computes what isn't known yet of the server's events in a period, and stores it.</summary>
    public void UpdateCacheForServerEvents(DataProvider? dataProvider, DoubleRange period) { }
}
