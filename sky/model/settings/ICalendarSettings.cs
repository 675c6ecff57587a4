namespace Ostrel.NoctovaPro.Settings;

/// <summary>The calendar.</summary>
public interface ICalendarSettings
{
    /// <summary>Circle chart chosen in the calendar's visibility mode.</summary>
    BoolState IsCircleChartSelected { get; set; }

    /// <summary>Openings of the calendar's visibility mode since its last report.</summary>
    IntState VisibilityLaunchCount { get; }
    bool IsMondayFirstDay { get; }
}
