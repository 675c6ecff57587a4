using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>A short list of events inside a card.</summary>
public class InfoEventList : ListControl
{
    public Template? _eventCellTemplate { get; set; }
    public EventTimeClickedHandler? TimeClicked { get; set; }
    public EventTimeClickedHandler? TimeLongPressed { get; set; }
    public EventSelectedHandler? ViewInSkyClicked { get; set; }
    public EventSelectedHandler? ItemSelected { get; set; }

    /// <summary>Points that all rows take.</summary>
    public float Height => 0;

    public void Init(SkyParams nowParam, CalendarEvent[] calendarEvents, INavigator navigator, INavigationPanel? panel) { }

    /// <summary>To the first event that begins then or later.</summary>
    public void ScrollToJd(double jd) { }
}
