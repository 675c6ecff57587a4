using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The row of an event: its icon, its name, what takes part, when it is, and what it takes to see it.</summary>
public class EventCell : Control
{
    public FavoriteCell? FavoriteCell { get; set; }

    /// <summary>Points of a row that its content leaves free below.</summary>
    public float ContentBorder => 0;
    public EventSelectedHandler? ViewInSkyClicked { get; set; }
    public EventSelectedHandler? ItemSelected { get; set; }
    public EventTimeClickedHandler? TimeClicked { set { } }
    public EventTimeClickedHandler? TimeLongPressed { set { } }

    public void Init(CalendarEvent calendarEvent, DataFormatter dataFormatter, INavigator navigator, IObjects objects, SkyParams nowParam, string? commentText, string? nameTextColorTag) { }

    /// <param name="magnitudeParam">The moment for which the visibility marks hold.</param>
    public void Init(CalendarEvent calendarEvent, DataFormatter dataFormatter, INavigator navigator, IObjects objects, SkyParams nowParam, SkyParams magnitudeParam,
        string? commentText, string? nameTextColorTag)
    { }

    public void UpdateMagnitudeIcons(CalendarEvent calendarEvent, IObjects objects, SkyParams param, INavigator navigator) { }
    public void Clear() { }
}
