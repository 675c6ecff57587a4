/*
 * Keeps the question behind tonight's list, that is the night, the place and the chosen
 * parameters, and turns changes of it into requests for events. Init takes a view state and must
 * come before the other calls, as nearly all of them read it. Changes go through Update, which
 * raises StargazingUpdated and then asks the data provider; the answer returns to
 * OnEventsReceived, which either raises EventsUpdated or asks again. The fields about requesting
 * hold the question on its way, so that a change meanwhile can be told from a repetition.
 */
using System.Numerics;
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Owns the day and the question of tonight's list, and sees to the answers: one request at a time, and changes meanwhile make one more.</summary>
public sealed class VisibleTonightController : Component
{
    private VisibleTonightViewState? _viewState;
    private IVisibleTonightDataProvider? _visibleTonightDataProvider;
    private IFeaturedSearchProvider? _featuredSearchProvider;
    private IObservingConditionProvider? _observingConditionProvider;
    private INavigator? _navigator;
    private IObjects? _objects;
    private ISatellitesLoader? _satellites;
    private CalendarEvent[] _events = [];
    private bool _isRequesting;
    /// <summary>
    /// Set when the answer on its way no longer fits; OnEventsReceived then drops that answer and
    /// asks once more, however many changes there were.
    /// </summary>
    private bool _postponedRequest;
    /// <summary>
    /// The night of the events in hand, null before the first answer. Renew compares it with
    /// StartOfDay to see whether the list may stay while it is renewed.
    /// </summary>
    private SkyParams? _listedNight;
    private SkyParams? _requestingSkyParams;
    private VisibleTonightParams? _requestingVisibleTonightParams;

    public delegate void EventsUpdatedHandler(CalendarEvent[] events);

    /// <param name="weatherTimeInterval">Hours from the day's start to the end of its night.</param>
    public delegate void StargazingUpdatedEventHandler(IObservingConditionProvider? provider, SkyParams param, double weatherTimeInterval, int daysToShow);

    public event StargazingUpdatedEventHandler? StargazingUpdated;
    public event EventsUpdatedHandler? EventsUpdated;

    /// <summary>Other kinds are wanted of what is there.</summary>
    public event EventsUpdatedHandler? DisplayedEventsUpdated;
    public event Action? EventsRequested;

    /// <summary>From the template.</summary>
    public LocationPickHelper LocationPickHelper { get; set; } = null!;

    public VisibleTonightViewState? State => _viewState;
    public SkyParams CurrentParams => _viewState!.CurrentParams;
    public bool IsNow => _viewState!.IsNow;

    /// <summary>More of the chosen kinds is up than is listed.</summary>
    public bool IsShortened => _visibleTonightDataProvider?.IsShortened == true;

    /// <summary>Most satellites can be placed in this night.</summary>
    public bool HasSatelliteElements
    {
        get
        {
            var (night, known, all) = (StartOfDay.Jd + 0.5, 0, 0);
            foreach (var satellite in _objects?.SkyObjects<Satellite>(SkyObjectType.Satellite) ?? [])
            {
                all++;
                known += satellite.PlaceKnown(night) == Known.Well ? 1 : 0;
            }

            // More than half is needed: 6 of 10 will do, 5 of 10 won't, and without satellites 0 >
            // 0 gives false.
            return 2 * known > all;
        }
    }

    /// <summary>
    /// Among satellites everybody looks for the space station. When its place isn't known all through the shown nights, this stands for it: without hours, at
    /// an end of the first such night. Else null.
    /// </summary>
    public CalendarEvent? LostStation
    {
        get
        {
            var station = CalendarEventObject.Iss;
            if (!_viewState!.DisplayedObjects.IsMatch(SkyObjectType.Satellite) || _navigator == null || _objects is not { Sun: { } sun }
                || _objects.SkyObject(station.Type, station.Number) is not Satellite satellite)
                return null;
            var night = StartOfDay.Jd;
            // One pass for each night: an interval of 3 gives passes with 3, 2 and 1 left. In each
            // the place is tried at the night's end and at sunset, or at the starting midnight
            // when no set time is found, and the first moment without a well known place is
            // returned as both start and end. Equal dates are what
            // VisibleTonightList.IsWithoutHours looks for.
            for (var left = _viewState.VisibleTonightParams!.TimeIntervalJd; left > 0; left--)
            {
                var dusk = SkyObjectCalculator.GetTodaySetTime(sun, night, _navigator, Zone);
                foreach (var jd in (ReadOnlySpan<double>)[EndOf(night), dusk > 0 ? dusk : night])
                    if (satellite.PlaceKnown(jd) != Known.Well)
                        return new(CalendarEventType.AboveHorizon, jd, jd, [station]) { Magnitude = float.MaxValue };
                night = TimeUtils.StartOfNextDay(night, Zone);
            }

            return null;
        }
    }

    /// <summary>The midnight before the evening of the shown night.</summary>
    public SkyParams StartOfDay => new(IsNow ? Tonight : _viewState!.ChosenNight?.Start(Zone) ?? NightOf(_viewState.CurrentJd), CurrentParams);

    /// <summary>The same of the night that is under way or comes next.</summary>
    public double Tonight => NightOf(TimeUtils.GetNowJD());

    /// <summary>When the next night takes the place of tonight.</summary>
    public double EndOfTonight => EndOf(Tonight);

    public (SkyParams Min, SkyParams Max) JdRange =>
        (new(_viewState!.TimeProvider!.MinJd, CurrentParams), new(_viewState.TimeProvider.MaxJd, CurrentParams));
    public ILocationProvider? LocationProvider => LocationPickHelper.LocationProvider;

    private AstronomyTimeZoneInfo Zone => CurrentParams.TimeZone ?? AstronomyTimeZoneInfo.Utc;

    /// <summary>
    /// Without a navigator or the Sun the night can't be worked out, and the next midnight in the
    /// zone ends it instead; NightOf falls back on the day's own midnight likewise.
    /// </summary>
    private double EndOf(double night) =>
        _navigator != null && _objects?.Sun is { } sun ? LocalNight.End(night, Zone, sun, _navigator) : TimeUtils.StartOfNextDay(night, Zone);

    private double NightOf(double jd) =>
        _navigator != null && _objects?.Sun is { } sun ? LocalNight.Of(jd, Zone, sun, _navigator) : TimeUtils.StartOfDay(jd, Zone);

    public void Init(VisibleTonightViewState state)
    {
        var faintest = ServiceInitializer.Instance<Settings.ISkySettings>()?.LimitMagnitude.Value ?? 12;
        state.VisibleTonightParams = state.VisibleTonightParams is { } asked
            ? new(LocationPickHelper.CurrentLocation, asked)
            : new(LocationPickHelper.CurrentLocation, faintest, VisibleTonightTimeInterval.OneDay, VisibleTonightArea.AboveHorizon, default, default, null);
        state.FollowSky(faintest);
        // The state must be in its field before anything below asks for StartOfDay or Tonight,
        // which read the time zone from it; the services come next, because without the Sun both
        // would fall back on calendar days.
        _viewState = state;
        FetchServices();
        if (!state.IsNow && StartOfDay.EqualsJdDay(Tonight))
            state.TimeProvider!.Now = true;
        if (state.DirectionSelectionStatus == DirectionSelectionStatus.Completed)
            TakeDirection(state.VisibleTonightParams, state.LastSelectedDirectionVec, state.LastSelectedDirectionVecTolerance);
        // Reset so that a picked direction is taken once and isn't logged and applied again when
        // the same state comes back.
        state.DirectionSelectionStatus = DirectionSelectionStatus.None;
    }

    public void ChangeDay(int days)
    {
        // By the calendar, and from noon: a day has 23 to 25 hours.
        var date = new AstroDate(StartOfDay.Jd, Zone);
        // Noon is well inside the date, so an hour gained or lost at a change of clocks can't push
        // SetDate, which goes back to midnight, onto a neighbouring day.
        SetDate(new AstroDate(date.Year, date.Month, date.Day, 12, 0, 0, Zone).AddDays(days).Jd);
    }

    /// <summary>
    /// Tonight is stored as following the clock, any other night as a moment together with a local
    /// date. The date lets StartOfDay find the midnight of the same night again when the place, and
    /// with it the zone, changes.
    /// </summary>
    public void SetDate(double jd)
    {
        var time = _viewState!.TimeProvider!;
        var day = TimeUtils.StartOfDay(jd, Zone);
        if (new SkyParams(day, CurrentParams).EqualsJdDay(Tonight))
            time.Now = true;
        else
            (time.Jd, _viewState.ChosenNight) = (day, LocalDay.Of(day, Zone));
        Update();
    }

    public void ResetDate()
    {
        if (IsNow)
            return;
        _viewState!.TimeProvider!.Now = true;
        Update();
    }

    public void UpdateParams(VisibleTonightParams tonightParams)
    {
        _viewState!.VisibleTonightParams = tonightParams;
        Update();
    }

    public void UpdateDisplayedObjects(DisplayedObjects objects)
    {
        _viewState!.DisplayedObjects = objects;
        DisplayedEventsUpdated?.Invoke(_events);
    }

    /// <summary>
    /// The request here goes out before the completion runs, so whatever the completion changes
    /// needs an update of its own.
    /// </summary>
    public void PickLocation(LocationPickHelper.LocationPickedCompletionHandler? completion) => LocationPickHelper.PickLocation(place =>
    {
        Update();
        completion?.Invoke(place);
    });

    /// <summary>The panel makes way for the sky; its next state brings the answer.</summary>
    public void PickDirection()
    {
        if (ServiceInitializer.Instance<NavigationManager>() is not { IsTransitInProgress: false } navigation)
            return;
        _viewState!.DirectionSelectionStatus = DirectionSelectionStatus.InProgress;
        ScreenChoices.Current.TonightPutAside = (_viewState.CurrentJd, _viewState.IsNow, _viewState.ChosenNight);
        navigation.Back();
    }

    /// <summary>What people look for tonight is listed too: the featured, and the brightest satellites.</summary>
    public void UpdateVisibleTonightDataProvider()
    {
        var objects = new List<(CalendarEventObject, int)>();
        foreach (var one in _featuredSearchProvider?.AdditionalObjectsVT ?? [])
            objects.Add((one, 1));
        foreach (var satellite in (_satellites as NxProSatelliteLoader)?.BrightestCategory.Satellites ?? [])
            objects.Add((new(SkyObjectType.Satellite, satellite.Id), 0));
        _visibleTonightDataProvider?.AdditionalObjects = objects;

        // An answer on its way is made of what was known before. Where that is the same, the next one is there at once.
        _postponedRequest = _isRequesting;
        RequestVtEvents();
    }

    public void UpdateStargazing()
    {
        if (_navigator == null || _objects?.Sun == null)
            return;
        var sunrise = EndOf(StartOfDay.Jd) + LocalNight.Dawn;
        // With a sunrise 1.25 days after the start this gives 30 + 1 = 31 hours; shorter spans are
        // raised to 24.
        StargazingUpdated?.Invoke(_observingConditionProvider, StartOfDay, Math.Max(24, ((sunrise - StartOfDay.Jd) * 24) + 1),
            (int)_viewState!.VisibleTonightParams!.TimeIntervalJd);
    }

    public void RequestVtEvents() => RequestVtEvents(isQuiet: false);

    /// <summary>What is there stays until the answer comes, unless another night has begun.</summary>
    public void Renew()
    {
        if (_listedNight == StartOfDay)
            RequestVtEvents(isQuiet: true);
        else
            Update();
    }

    private void RequestVtEvents(bool isQuiet)
    {
        if (_viewState?.VisibleTonightParams is not { } asked || _visibleTonightDataProvider == null)
            return;
        if (_viewState.DisplayedObjects.IsMatch(SkyObjectType.Satellite))
            _satellites?.RequestElements();
        if (!isQuiet)
        {
            _viewState.Events.Clear();
            _viewState.Objects.Clear();
        }

        if (_isRequesting)
        {
            // The same question asked twice is served by the answer on its way. A flag set
            // earlier, as by new additional objects, must survive, hence no plain assignment.
            _postponedRequest |= _requestingSkyParams != StartOfDay || _requestingVisibleTonightParams != asked;
            return;
        }

        // Set before the call to the provider, so that an answer given during the call finds the
        // flag and the question in place.
        _isRequesting = true;
        if (!isQuiet)
        {
            _events = [];
            EventsRequested?.Invoke();
        }

        // The sheet changes the state's own while the slider moves.
        (_requestingSkyParams, _requestingVisibleTonightParams) = (StartOfDay, new(asked));
        _visibleTonightDataProvider.RequestEvents(StartOfDay, _requestingVisibleTonightParams, OnEventsReceived);
    }

    protected override void Ended()
    {
        base.Ended();
        if (_featuredSearchProvider != null)
            _featuredSearchProvider.AdditionalObjectsVTChanged -= UpdateVisibleTonightDataProvider;
        if (_satellites is SatelliteLoader loader)
            loader.CategoryUpdated -= OnCategoryUpdated;
    }

    private static void TakeDirection(VisibleTonightParams question, Vector2 direction, Vector2 tolerance)
    {
        // Both zero is what the cancel button of VisibleTonightDirection sends. A picked north
        // can't be mistaken for it: it comes as (0, 45) with 45 as the altitude tolerance.
        var isWholeSky = direction == Vector2.Zero && tolerance == Vector2.Zero;
        VisibleTonightSettings.LogChange("Direction", isWholeSky ? "AboveHorizon" : "DirectionSelected");
        question.Direction = isWholeSky ? VisibleTonightArea.AboveHorizon : VisibleTonightArea.Direction;
        if (!isWholeSky)
            (question.DirectionVec, question.DirectionVecTolerance) = (direction, tolerance);
    }

    private void Update()
    {
        UpdateStargazing();
        RequestVtEvents();
    }

    private void FetchServices()
    {
        _objects ??= ServiceInitializer.Instance<IObjects>();
        _navigator ??= ServiceInitializer.Instance<ISkyCore>()?.Navigator;
        _observingConditionProvider ??= ServiceInitializer.Instance<IObservingConditionProvider>();
        // Once the provider has been found, later states return here and don't attach the handlers
        // below a second time.
        if (_visibleTonightDataProvider != null)
            return;
        _visibleTonightDataProvider = ServiceInitializer.Instance<IVisibleTonightDataProvider>();
        _featuredSearchProvider = ServiceInitializer.Instance<IFeaturedSearchProvider>();
        if (_featuredSearchProvider != null)
            _featuredSearchProvider.AdditionalObjectsVTChanged += UpdateVisibleTonightDataProvider;
        _satellites = _objects?.SatellitesLoader;
        if (_satellites is SatelliteLoader loader)
            loader.CategoryUpdated += OnCategoryUpdated;
    }

    private void OnCategoryUpdated(Sky.Satellites.Category category)
    {
        if (category == (_satellites as NxProSatelliteLoader)?.BrightestCategory)
            UpdateVisibleTonightDataProvider();
    }

    private void OnEventsReceived(SkyParams param, CalendarEvent[] events)
    {
        // Cleared first, as Update below would otherwise take the finished request for one still
        // on its way and send nothing.
        _isRequesting = false;
        (_requestingSkyParams, _requestingVisibleTonightParams) = (null, null);
        if (!SceneObject.IsAlive())
            return;
        // An answer is also dropped when the night has changed without a call, since StartOfDay is
        // worked out anew each time it is read.
        if (_postponedRequest || param != StartOfDay)
        {
            // The computer may have slept until another night.
            _postponedRequest = false;
            // The flag must be down by now, or the next answer would be dropped as well, and so on
            // without end.
            Update();
            return;
        }

        (_events, _listedNight) = (events, param);
        EventsUpdated?.Invoke(events);
    }
}
