/*
 * Carries a text to PanelB and picks the tab's icon template from a random calendar event.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel;

/// <summary>Its tab shows an event of the calendar, any of them.</summary>
internal sealed class PanelBState : BasePanelState<PanelB>, ISamplePanelState
{
    public PanelBState(string text) : base(NavigationSource.None)
    {
        Text = text;
        // Null and an empty list are both ruled out here, since there must be an event to draw.
        if (ServiceInitializer.Instance<ICalendarDataProvider>()?.GetEvents() is { Count: > 0 } events)
            IconTemplate = ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(events[RandomSource.Range(0, events.Count)]);
    }

    public string Text { get; set; }

    protected override string Icon => "list";
}
