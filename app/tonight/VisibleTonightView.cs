using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>What is worth seeing tonight, and how good the night is.</summary>
public sealed class VisibleTonightView : BaseItemListPanel, IInnerBack
{
    private const double SecondsForRows = 0.004;

    private readonly RowsClock _clock = new();

    private VisibleTonightViewState? _viewState;
    private NavigationManager? _navigation;
    private bool _isRequested;
    private bool _initDelegates;
    private bool _isNewList;
    private bool _isRenewing;

    // From the template.
    public SettingsControl settingsControl { get; set; } = null!;
    public VisibleTonightController visibleTonightController { get; set; } = null!;
    public StargazingConditionControl stargazing { get; set; } = null!;
    public TickDiskControl tickDisk { get; set; } = null!;
    public VisibleTonightList visibleTonightList { get; set; } = null!;

    /// <summary>Stands in the list's place when there is nothing to list.</summary>
    public Control _emptyBlock { get; set; } = null!;

    /// <summary>Says why.</summary>
    public SpriteText emptyText { get; set; } = null!;

    public override string PanelTag => "visible_tonight";

    private static SkyParams Now => ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now;

    public override void SetStateSource(NavigationSource source) => _viewState?.Source = source;
    public override (SkyParams Params, bool IsNow) GetStateParams() => (_viewState!.CurrentParams, _viewState.IsNow);
    public override (ITimeProvider TimeProvider, double Jd) GetStateTimeProvider() => (_viewState!.TimeProvider!, _viewState.CurrentJd);

    public override void SetState(IPanelState panelState, Action ready)
    {
        if (panelState is VisibleTonightViewState state && visibleTonightController.LocationProvider is { } place)
            Show(state, place);
        else
            Log.Error("Tonight's list has no state or no sky to show");
        ready();
    }

    /// <summary>The sheet closes before the panel.</summary>
    public bool TryInnerBack()
    {
        var isOpen = settingsControl.IsFull;
        settingsControl.Animate(toFullView: false, immediately: false, force: false);
        return isOpen;
    }

    /// <summary>A row of each kind, in place of those that are still being worked out.</summary>
    public void ShowExamples()
    {
        var now = ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now;
        List<CalendarEvent> examples = [new(CalendarEventType.FullMoon, now.Jd, now.Jd, [CalendarEventObject.Moon])];
        foreach (var kind in (ReadOnlySpan<SkyObjectType>)[SkyObjectType.Planet, SkyObjectType.Star, SkyObjectType.Constellation, SkyObjectType.DeepSpace])
            if (ServiceInitializer.Instance<IObjects>()?.SkyObjects(kind).FirstOrDefault() is { } one)
                examples.Add(new(CalendarEventType.AboveHorizon, now.Jd, now.Jd + 0.5, [new(kind, one.id)]));
        ShowOnly(visibleTonightList);
        visibleTonightList.SetState(_viewState, now, null, examples);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _title?.Text = Localization.Localize("VISIBLE_TONIGHT");
        var list = visibleTonightList;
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
        visibleTonightList.secondsForRows = SecondsForRows;
        if (!_isNewList || !visibleTonightList.HasAllRows)
            return;
        _isNewList = false;
        _navigation?.AnimationController?.RenewPicture(this);
    }

    private void Show(VisibleTonightViewState state, ILocationProvider place)
    {
        _viewState = state;
        state.Init(_timeProvider!, place);
        visibleTonightController.Init(state);
        settingsControl.Init(visibleTonightController);
        visibleTonightList.Init(this);

        // Also above an empty list.
        visibleTonightList._sortingTab?.SelectElement(state.SortingTab, animation: false);
        if (!_initDelegates)
        {
            _initDelegates = true;
            visibleTonightController.EventsRequested += OnEventsRequested;
            visibleTonightController.EventsUpdated += OnEventsUpdated;
            visibleTonightController.DisplayedEventsUpdated += events =>
            {
                if (!_isRequested)
                    OnEventsUpdated(events);
            };
            visibleTonightController.StargazingUpdated += (provider, param, hours, days) =>
            {
                stargazing.Init(provider, param, hours, days);
                stargazing.ResetWeather();
            };
            visibleTonightList.ListScrolled += speed =>
            {
                if (speed > 0)
                    settingsControl.Animate(toFullView: false, immediately: false, force: false);
            };
        }

        visibleTonightController.UpdateStargazing();
        visibleTonightController.UpdateVisibleTonightDataProvider();
    }

    /// <summary>What isn't known that night is shown as it is now.</summary>
    private (SkyParams Params, bool IsNow) MomentFor(CalendarEvent hours) => VisibleTonightList.IsWithoutHours(hours) ? (Now, true) : MomentWithin(hours);

    /// <summary>Left open it shows what it would if it were opened now. A night that was chosen stays, but may become today or cease to be it.</summary>
    private void FollowClock()
    {
        if (_isRequested || _viewState == null || _navigation?.IsTransitInProgress == true || !_clock.IsOver(Now, visibleTonightList))
            return;
        _clock.Start(Now);
        _isRenewing = true;
        visibleTonightController.Renew();
        settingsControl.UpdateDateBar();
    }

    /// <summary>The list doesn't wait for the calendar's server: its news come later, and leave the reader where he is.</summary>
    private void OnCalendarUpdated(ICalendarDataProvider calendar, bool isSaved, bool isSame)
    {
        if (!isSaved || isSame)
            return;
        if (_isRequested)
            visibleTonightController.UpdateVisibleTonightDataProvider();
        else
            _clock.End();
    }

    private void OnEventsRequested()
    {
        (_isRequested, _isRenewing) = (true, false);
        ShowOnly(tickDisk);
    }

    private void OnEventsUpdated(CalendarEvent[] events)
    {
        var place = _isRenewing ? visibleTonightList.scrollPosition : 0;
        var seconds = _isRenewing ? double.PositiveInfinity : 0;
        (_isRequested, _isRenewing) = (false, false);
        settingsControl.UpdateDateBar();
        _clock.Start(Now);
        _clock.Await(visibleTonightController.EndOfTonight);
        foreach (var e in events)
            _clock.Await(EventHere.StoredWith(e)?.Hours?.High ?? e.EndDate);
        var station = visibleTonightController.LostStation;
        if (events.Length == 0 && (station == null || WhyEmpty() is not ("TONIGHT_EMPTY_SATELLITES" or "TONIGHT_EMPTY_DIRECTION")))
        {
            ShowWhyEmpty();
            return;
        }

        ShowOnly(visibleTonightList);
        visibleTonightList.IsStationSeen = events.Any(static it => it.Objects?.Contains(CalendarEventObject.Iss) == true);
        if (station != null)
            events = [.. events, station];

        // Sorting is enough for this frame, unless there are rows already.
        (_isNewList, visibleTonightList.secondsForRows) = (true, seconds);
        visibleTonightList.SetState(_viewState, Now, null, events);
        visibleTonightList.ScrollToPos(place, animated: false, discrete: false);
    }

    private void OnItemsSortingCompleted()
    {
        (_viewState!.Events, _viewState.Objects) = visibleTonightList.GetEventsAndObjectsFromItems();
        if (!_isRequested && _viewState.Events.Count + _viewState.Objects.Count == 0 && !visibleTonightList.HasLostStation)
            ShowWhyEmpty();
    }

    private void ShowWhyEmpty()
    {
        (_viewState!.Events, _viewState.Objects, _viewState.WhyEmpty) = ([], [], WhyEmpty());
        emptyText.Text = Localization.Localize(_viewState.WhyEmpty);
        ShowOnly(_emptyBlock);
    }

    private string WhyEmpty()
    {
        var (its, asked) = (visibleTonightController, _viewState!.VisibleTonightParams!);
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
        foreach (var one in (ReadOnlySpan<Control>)[tickDisk, visibleTonightList, _emptyBlock])
            one.SetActive(one == shown);
    }
}
