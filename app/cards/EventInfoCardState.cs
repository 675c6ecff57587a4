using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The card of an event as the user left it: its tab, its moment.</summary>
public sealed class EventInfoCardState : ViewPanelState<EventInfoCard>
{
    public EventInfoCardState(CalendarEvent calendarEvent, (SkyParams, bool Now) skyParams, NavigationSource source) : base(source, skyParams) =>
        Init(calendarEvent);

    public EventInfoCardState(CalendarEvent calendarEvent, NavigationSource source) : base(source) => Init(calendarEvent);

    public CalendarEvent CalendarEvent { get; private set; } = null!;
    public string TabName { get; set; } = "0";

    public static string GetTabName(EventInfoCardTab tab) => tab == EventInfoCardTab.Figures ? "1" : "0";
    public static EventInfoCardTab GetTabByName(string? name) => name == "1" ? EventInfoCardTab.Figures : EventInfoCardTab.Banner;

    private void Init(CalendarEvent calendarEvent)
    {
        CalendarEvent = calendarEvent;
        TabName = GetTabName(ServiceInitializer.Instance<IUISettings>()?.LastActiveTabForEventInfoCard ?? default);
        IconTemplate = ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(calendarEvent);
    }
}
