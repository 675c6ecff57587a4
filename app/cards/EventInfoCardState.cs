using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro;

/// <summary>The card of an event as the user left it: its tab, its moment.</summary>
public sealed class EventInfoCardState : ViewPanelState<EventInfoCard>
{
    /// <summary>When the event was worth a look, from where the card was shown last.</summary>
    private (Location Place, double Jd)? _bestThere;

    public EventInfoCardState(CalendarEvent calendarEvent, (SkyParams, bool Now) skyParams, NavigationSource source) : base(source, skyParams) =>
        Init(calendarEvent);

    /// <summary>At the moment of the event, as seen from today.</summary>
    public EventInfoCardState(CalendarEvent calendarEvent, NavigationSource source) : this(calendarEvent, MomentOf(calendarEvent), source)
    {
    }

    public CalendarEvent CalendarEvent
    {
        get => field.DatedHere();
        private set;
    } = null!;
    public string TabName { get; set; } = "0";

    public static string GetTabName(EventInfoCardTab tab) => tab == EventInfoCardTab.Figures ? "1" : "0";
    public static EventInfoCardTab GetTabByName(string? name) => name == "1" ? EventInfoCardTab.Figures : EventInfoCardTab.Banner;

    /// <summary>Once the clock is bound: a card that stands at the moment of its event does so at another place too, and its sign
    /// leans as the Moon does there.</summary>
    public void FollowPlace()
    {
        var (best, isNow) = MomentOf(CalendarEvent);
        if (_bestThere is var (place, jd) && !place.Equals(CurrentLocation) && !IsNow && Math.Abs(CurrentJd - jd) < Second)
        {
            if (isNow)
                TimeProvider!.Now = true;
            else
                TimeProvider!.Jd = best.Jd;
        }

        _bestThere = (CurrentLocation, best.Jd);
        IconTemplate = ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(CalendarEvent, CurrentParams);
    }

    private static (SkyParams Params, bool IsNow) MomentOf(CalendarEvent calendarEvent)
    {
        var sky = ServiceInitializer.Require<ISkyCore>();
        return TimeRulesHelper.GetSimpleSkyParams(sky.TimeProvider, sky.LocationProvider.CurrentLocation, sky.TimeProvider.NowJd, calendarEvent.DatedHere());
    }

    private void Init(CalendarEvent calendarEvent)
    {
        CalendarEvent = calendarEvent;
        TabName = GetTabName(ServiceInitializer.Instance<IUISettings>()?.LastActiveTabForEventInfoCard ?? default);
        IconTemplate = ServiceInitializer.Instance<ElementIcons>()?.GetPanelIconTemplate(calendarEvent);
    }
}
