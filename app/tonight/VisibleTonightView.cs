/*
 * Shows tonight's list with its settings sheet and the stargazing conditions, and puts either the
 * tick disk, the list or a text about why it is empty in the middle. Show hands a state to the
 * controller, the sheet and the list, attaches the handlers once and starts the first request; the
 * controller's events then lead to OnEventsRequested and OnEventsUpdated. In each frame
 * FollowClock looks whether the rows have gone out of date and has them renewed. _isRequested and
 * _isRenewing tell a request behind the tick disk from one behind a list that stays.
 */
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>What is worth seeing tonight, and how good the night is.</summary>
public sealed class VisibleTonightView : BaseItemListPanel, IInnerBack
{
    /// <summary>
    /// Time granted to new rows in each frame, 4 ms, so that a long list is built over several
    /// frames without holding up the drawing.
    /// </summary>
    private const double SecondsForRows = 0.004;

    private readonly RowsClock _clock = new();

    private VisibleTonightViewState? _viewState;
    private NavigationManager? _navigation;
    private bool _isRequested;
    private bool _initDelegates;
    private bool _isNewList;
    private bool _isRenewing;

    // From the template.
    public SettingsControl SettingsControl { get; set; } = null!;
    public VisibleTonightController VisibleTonightController { get; set; } = null!;
    public StargazingConditionControl Stargazing { get; set; } = null!;
    public TickDiskControl TickDisk { get; set; } = null!;
    public VisibleTonightList VisibleTonightList { get; set; } = null!;

    /// <summary>Stands in the list's place when there is nothing to list.</summary>
    public Control EmptyBlock { get; set; } = null!;

    /// <summary>Says why.</summary>
    public SpriteText EmptyText { get; set; } = null!;

    public override string PanelTag => "visible_tonight";

    private static SkyParams Now => ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now;

    public override void SetStateSource(NavigationSource source) => _viewState?.Source = source;
    public override (SkyParams Params, bool IsNow) GetStateParams() => (_viewState!.CurrentParams, _viewState.IsNow);
    public override (ITimeProvider TimeProvider, double Jd) GetStateTimeProvider() => (_viewState!.TimeProvider!, _viewState.CurrentJd);

    public override void SetState(IPanelState panelState, Action ready)
    {
        if (panelState is VisibleTonightViewState state && VisibleTonightController.LocationProvider is { } place)
            Show(state, place);
        else
            Log.Error("Tonight's list has no state or no sky to show");
        // Called after a failure too, so whoever waits for the panel isn't left waiting.
        ready();
    }

    /// <summary>The sheet closes before the panel.</summary>
    public bool TryInnerBack()
    {
        var isOpen = SettingsControl.IsFull;
        SettingsControl.Animate(toFullView: false, immediately: false, force: false);
        return isOpen;
    }

    /// <summary>A row of each kind, in place of those that are still being worked out.</summary>
    public void ShowExamples()
    {
        var now = ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now;
        List<CalendarEvent> examples = [new(CalendarEventType.FullMoon, now.Jd, now.Jd, [CalendarEventObject.Moon])];
        // The hours have to differ, or IsWithoutHours would take the examples for objects whose
        // hours nobody knows. A kind without objects gets no row.
        foreach (var kind in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Planet, SkyObjectType.Star, SkyObjectType.Constellation, SkyObjectType.DeepSpace])
            if (ServiceInitializer.Instance<IObjects>()?.SkyObjects(kind).FirstOrDefault() is { } one)
                examples.Add(new(CalendarEventType.AboveHorizon, now.Jd, now.Jd + 0.5, [new(kind, one.Id)]));
        ShowOnly(VisibleTonightList);
        VisibleTonightList.SetState(_viewState, now, null, examples);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Title?.Text = Localization.Localize("VISIBLE_TONIGHT");
        var list = VisibleTonightList;
        (list.ObjectTimeClicked, list.ObjectTimeLongPressed) = (OnObjectTimeClicked, OnObjectTimeLongPressed);
        (list.EventTimeClicked, list.EventTimeLongPressed) = (OnEventTimeClicked, OnEventTimeLongPressed);
        (list.EventViewInSkyClicked, list.EventItemSelected) = (OnEventViewInSkyClicked, OnEventItemSelected);
        list.ObjectViewInSkyTimeIntervalClicked = (obj, e) =>
        {
            var (param, isNow) = MomentFor(e);
            LeaveFor(NavigationSource.ObjectViewInSky, sky => sky.Select(obj, param, isNow));
        };
        list.ObjectItemTimeIntervalSelected = (obj, e) =>
            ServiceInitializer.Instance<NavigationManager>()?.Open(new ObjectInfoCardState(obj, MomentFor(e), NavigationSource.Item));
        list.ItemsSortingCompleted = OnItemsSortingCompleted;
        _navigation = ServiceInitializer.Instance<NavigationManager>();
        ServiceInitializer.Instance<ICalendarDataProvider>()?.CalendarDataUpdated += OnCalendarUpdated;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        ServiceInitializer.Instance<ICalendarDataProvider>()?.CalendarDataUpdated -= OnCalendarUpdated;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        FollowClock();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        VisibleTonightList.SecondsForNewRows = SecondsForRows;
        if (!_isNewList || !VisibleTonightList.HasAllRows)
            return;
        _isNewList = false;
        _navigation?.AnimationController?.RenewPicture(this);
    }

    private void Show(VisibleTonightViewState state, ILocationProvider place)
    {
        _viewState = state;
        // The order matters: the controller reads the state's time provider, and the sheet is
        // given a controller that already has its state.
        state.Init(TimeProvider!, place);
        VisibleTonightController.Init(state);
        SettingsControl.Init(VisibleTonightController);
        VisibleTonightList.Init(this);

        // Also above an empty list.
        VisibleTonightList.SortingTab?.SelectElement(state.SortingTab, animation: false);
        // Show runs for each state, but controller and list stay the same, so a second attachment
        // would answer every event twice. It comes before the first request below, whose events
        // would otherwise be missed.
        if (!_initDelegates)
        {
            _initDelegates = true;
            VisibleTonightController.EventsRequested += OnEventsRequested;
            VisibleTonightController.EventsUpdated += OnEventsUpdated;
            VisibleTonightController.DisplayedEventsUpdated += events =>
            {
                // While a request is out behind the tick disk the events in hand are an empty
                // array, which would replace the disk by a text about an empty list.
                if (!_isRequested)
                    OnEventsUpdated(events);
            };
            VisibleTonightController.StargazingUpdated += (provider, param, hours, days) =>
            {
                Stargazing.Init(provider, param, hours, days);
                Stargazing.ResetWeather();
            };
            VisibleTonightList.ListScrolled += speed =>
            {
                if (speed > 0)
                    SettingsControl.Animate(toFullView: false, immediately: false, force: false);
            };
        }

        VisibleTonightController.UpdateStargazing();
        VisibleTonightController.UpdateVisibleTonightDataProvider();
    }

    /// <summary>What isn't known that night is shown as it is now.</summary>
    private (SkyParams Params, bool IsNow) MomentFor(CalendarEvent hours) => VisibleTonightList.IsWithoutHours(hours) ? (Now, true) : MomentWithin(hours);

    /// <summary>Left open it shows what it would if it were opened now. A night that was chosen stays, but may become today or cease to be it.</summary>
    private void FollowClock()
    {
        if (_isRequested || _viewState == null || _navigation?.IsTransitInProgress == true || !_clock.IsOver(Now, VisibleTonightList))
            return;
        // The clock and the flag are both set before Renew: the clock so that the next frames
        // don't ask again, the flag so that OnEventsRequested can take it back if another night
        // has begun and the list starts from the top.
        _clock.Start(Now);
        _isRenewing = true;
        VisibleTonightController.Renew();
        SettingsControl.UpdateDateBar();
    }

    /// <summary>The list doesn't wait for the calendar's server: its news come later, and leave the reader where he is.</summary>
    private void OnCalendarUpdated(ICalendarDataProvider calendar, bool isSaved, bool isSame)
    {
        if (!isSaved || isSame)
            return;
        // An answer on its way was asked for before the news, so another is wanted; otherwise the
        // ended clock makes FollowClock renew the rows in a later frame.
        if (_isRequested)
            VisibleTonightController.UpdateVisibleTonightDataProvider();
        else
            _clock.End();
    }

    private void OnEventsRequested()
    {
        (_isRequested, _isRenewing) = (true, false);
        ShowOnly(TickDisk);
    }

    private void OnEventsUpdated(CalendarEvent[] events)
    {
        // Read before the flags are cleared and the rows replaced. Infinity lets all rows be made
        // at once, so the old scroll position exists again; a new list starts at the top with 0
        // seconds and fills up over the next frames.
        var place = _isRenewing ? VisibleTonightList.ScrollPosition : 0;
        var seconds = _isRenewing ? double.PositiveInfinity : 0;
        (_isRequested, _isRenewing) = (false, false);
        SettingsControl.UpdateDateBar();
        _clock.Start(Now);
        _clock.Await(VisibleTonightController.EndOfTonight);
        foreach (var e in events)
            _clock.Await(EventHere.StoredWith(e)?.Hours?.High ?? e.EndDate);
        var station = VisibleTonightController.LostStation;
        // A lone row for the station is shown only where the reason would be that no satellites
        // are seen, or nothing in the picked direction. A failed request, a polar day or old
        // orbits say more than that row.
        if (events.Length == 0 && (station == null || WhyEmpty() is not ("TONIGHT_EMPTY_SATELLITES" or "TONIGHT_EMPTY_DIRECTION")))
        {
            ShowWhyEmpty();
            return;
        }

        ShowOnly(VisibleTonightList);
        // Asked before the station's own row is added, which would make it true each time, and
        // before SetState, as the rows choose their note by it.
        VisibleTonightList.IsStationSeen = events.Any(static it => it.Objects?.Contains(CalendarEventObject.Iss) == true);
        if (station != null)
            events = [.. events, station];

        // Sorting is enough for this frame, unless there are rows already.
        (_isNewList, VisibleTonightList.SecondsForNewRows) = (true, seconds);
        VisibleTonightList.SetState(_viewState, Now, null, events);
        VisibleTonightList.ScrollToPos(place, animated: false, discrete: false);
    }

    private void OnItemsSortingCompleted()
    {
        (_viewState!.Events, _viewState.Objects) = VisibleTonightList.GetEventsAndObjectsFromItems();
        // There may have been events of which the chosen kind left none. The counts leave out rows
        // without hours, so HasLostStation keeps a list alive that holds just the station.
        if (!_isRequested && _viewState.Events.Count + _viewState.Objects.Count == 0 && !VisibleTonightList.HasLostStation)
            ShowWhyEmpty();
    }

    private void ShowWhyEmpty()
    {
        (_viewState!.Events, _viewState.Objects, _viewState.WhyEmpty) = ([], [], WhyEmpty());
        EmptyText.Text = Localization.Localize(_viewState.WhyEmpty);
        ShowOnly(EmptyBlock);
    }

    /// <summary>
    /// The first reason that holds wins, so their order is a ranking. With satellites chosen and a
    /// direction picked, it is the old orbits if only 4 of 8 satellites can be placed, and the
    /// direction if 5 can.
    /// </summary>
    private string WhyEmpty()
    {
        var (its, asked) = (VisibleTonightController, _viewState!.VisibleTonightParams!);
        if (ServiceInitializer.Instance<IVisibleTonightDataProvider>()?.HasFailed == true)
            return "TONIGHT_EMPTY_UNKNOWN";
        if (ServiceInitializer.Instance<IObservingConditionProvider>()?.StargazingCondition(its.StartOfDay)?.Polar == Polar.Day)
            return "TONIGHT_EMPTY_NO_NIGHT";
        if (_viewState.DisplayedObjects.IsMatch(SkyObjectType.Satellite) && !its.HasSatelliteElements)
            return "TONIGHT_EMPTY_OLD_ORBITS";
        if (asked.Direction == VisibleTonightArea.Direction)
            return "TONIGHT_EMPTY_DIRECTION";
        return _viewState.DisplayedObjects.IsMatch(SkyObjectType.Satellite) ? "TONIGHT_EMPTY_SATELLITES"
            : _viewState.DisplayedObjects.MeteorShowers ? "TONIGHT_EMPTY_SHOWERS" : "TONIGHT_EMPTY";
    }

    private void ShowOnly(Control shown)
    {
        // The control to show must be one of these three, otherwise all of them are hidden.
        foreach (var one in (ReadOnlySpan<Control>)[TickDisk, VisibleTonightList, EmptyBlock])
            one.SetActive(one == shown);
    }
}
