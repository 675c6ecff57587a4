/*
 * Carries the event from the caller to the panel, whose SetState reads it from here, and picks the
 * icon that belongs to the event, if the icon service exists.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The map of an event.</summary>
public sealed class EventVisibilityMapPanelState : ViewPanelState<EventVisibilityMapPanel>
{
    public EventVisibilityMapPanelState(CalendarEvent calendarEvent, NavigationSource source) : base(source)
    {
        CalendarEvent = calendarEvent;
        IconTemplate = ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(calendarEvent);
    }

    public CalendarEvent CalendarEvent { get; }
}
