/*
 * Lists the events of an object or article and marks their days in the month's grid. Show stores
 * the state, fills the list through ListEvents and starts the grid with the same events.
 * ListEvents also restarts the clock, which OnUpdate asks whether the list must be filled again.
 * Taps on rows lead to the sky, a reminder or the event's card.
 */
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Notifications;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The events of one object or article, with the days on which they fall.</summary>
public sealed class ConnectedEventsView : MonthPanel
{
    private readonly RowsClock _clock = new();
    /// <summary>
    /// Null until Show is given a state of the right kind; until then OnUpdate does nothing and a
    /// new place fills no list.
    /// </summary>
    private ConnectedEventsViewState? _state;

    // From the template.
    public SpriteText Comment { get; set; } = null!;
    public InfoEventList EventList { get; set; } = null!;
    public ConnectedEventsGridController GridController { get; set; } = null!;

    public override string PanelTag => "connected_events";

    protected override void OnCreate()
    {
        base.OnCreate();
        (EventList.TimeClicked, EventList.TimeLongPressed) = (OnTimeClicked, OnTimeLongPressed);
        (EventList.ViewInSkyClicked, EventList.ItemSelected) = (OnViewInSkyClicked, OnItemSelected);
        // A day chosen in the grid scrolls the list and does not fill it anew.
        GridController.DateChanged = EventList.ScrollToJd;
    }

    protected override void Show(IPanelState state, CalendarGridSettingsProvider settings)
    {
        GridController.Bar.TitleText.Text = Localization.Localize("CONNECTED_EVENTS");
        _state = state as ConnectedEventsViewState;
        if (_state == null)
            return;
        Comment.Text = _state.InfoViewProvider.Title;
        EventList.MaxInset = InterfaceScript.ListInset;
        var (from, events) = (_state.From, ListEvents(_state));

        // A shower's days are too many to be marked.
        GridController.Init(settings, _state, [.. events.Where(static e => e.Type != CalendarEventType.MeteorShower)],
            new(from, settings.SkyParamsProvider.Current));
    }

    protected override void LocationChanged(Location location)
    {
        if (_state != null)
            ListEvents(_state);
        GridController.UpdateParams();
    }

    /// <summary>An event that is over leaves the list, and the reader stays where he is.</summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_state == null || !_clock.IsOver(Now, EventList))
            return;
        // Both are read before the list is refilled, since the old height is lost afterwards. With
        // 1000 high, scrolled to 300, and a row of 80 gone, the new place is 300 + 920 - 1000 =
        // 220; a negative result becomes 0.
        var (place, height) = (EventList.ScrollPosition, EventList.Height);
        ListEvents(_state);
        EventList.ScrollToPos(Math.Max(0, place + EventList.Height - height), animated: false, discrete: false);
    }

    private static SkyParams Now => ServiceInitializer.Require<ISkyCore>().SkyParamsProvider().Now;

    /// <summary>
    /// An article brings its own events, each passed through DatedHere into a new array; an object
    /// is asked for those from state.From on, without a practical limit. Any other provider gives
    /// an empty list.
    /// </summary>
    private CalendarEvent[] ListEvents(ConnectedEventsViewState state)
    {
        CalendarEvent[] events = state.InfoViewProvider switch
        {
            INewsInfoProvider article => Array.ConvertAll(article.ConnectedEvents, static e => e.DatedHere()),
            IObjectInfoProvider subject => subject.RelatedEvents(state.From, int.MaxValue),
            _ => [],
        };
        var (now, navigator) = (Now, ServiceInitializer.Require<ISkyCore>().Navigator);
        EventList.Init(now, events, navigator, this);
        // List and clock share one reading of the present, and the clock is started before it is
        // given the events' ends.
        _clock.Start(now);
        foreach (var e in events)
            _clock.Await(EventsHere.Over(e, now, navigator));
        return events;
    }

    /// <summary>
    /// Needs _state, which supplies the place and day for the time rules.
    /// </summary>
    private (SkyParams Params, bool IsNow) MomentOf(CalendarEvent e) =>
        TimeRulesHelper.GetSkyParams(TimeProvider, _state!.CurrentLocation, _state.CurrentJd, e);

    /// <summary>
    /// The row's own time is taken as it is and not as the present, unlike OnViewInSkyClicked,
    /// which leaves both to MomentOf.
    /// </summary>
    private void OnTimeClicked(CalendarEvent e, SkyParams param) => ShowSky(NavigationSource.EventTime, e, (param, false));

    private void OnTimeLongPressed(CalendarEvent e, SkyParams param) => ServiceInitializer.Instance<IReminderAlertController>()?
        .CreateReminderForSave(new(Notification.OfEvent, param, e, NotificationType.Event), this, ReminderSource.EventCell);

    private void OnViewInSkyClicked(CalendarEvent e) => ShowSky(NavigationSource.EventViewInSky, e, MomentOf(e));

    private void OnItemSelected(CalendarEvent e)
    {
        // The path is built from the class name, so renaming EventInfoCard changes it; if nothing
        // is found there, the tap has no effect.
        if (Resources.Load<Template>("Templates/Panels/" + nameof(EventInfoCard)) != null)
            ServiceInitializer.Instance<NavigationManager>()?.Open(new EventInfoCardState(e, MomentOf(e), NavigationSource.Item));
    }

    private void ShowSky(NavigationSource source, CalendarEvent e, (SkyParams Params, bool IsNow) at)
    {
        _state?.Source = source;
        // The event is selected in the callback given to MinimizeTopPanel, not here, so without a
        // NavigationManager nothing is selected.
        ServiceInitializer.Instance<NavigationManager>()?.MinimizeTopPanel(() => ServiceInitializer.Instance<ISelector>()?.Select(e, at.Params, at.IsNow));
    }
}
