using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The next events of an object that are seen from here, or a sentence that there are none.</summary>
public sealed class InfoEventListContainer : Control
{
    private const int ShownEvents = 2;
    private const string DaysTag = "%{RT_DAYS}";

    private CalendarEvent[] _requestedAllEvents = [];
    private CalendarEvent[] _requestedVisibleEvents = [];
    private SkyParams _fromParam;
    private SkyParams _requestParam;
    private IObjectInfoProvider? _objectInfoProvider;
    private INavigationPanel? _parentPanel;
    private Func<int>? _validPeriod;
    private (CalendarEvent[] Events, bool IsAnyComing, int Days) _shown = ([], false, 0);
    private bool _resetContent;

    // From the template.
    public InfoEventList EventList { get; set; } = null!;
    public Button? ViewAllEventsButton { get; set; }
    public SpriteText? EventMessageText { get; set; }
    public float ButtonHeight { get; set; }

    /// <summary>More than are shown: those of today that are over count too.</summary>
    public int CountOfRequestedEvents { get; set; } = 10;

    public ViewAllEventsEventClickedHandler? ViewAllEventsClicked { get; set; }
    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }
    public EventSelectedHandler? EventViewInSkyClicked { get; set; }
    public EventSelectedHandler? EventSelected { get; set; }

    /// <summary>Called when the list has been filled anew.</summary>
    public Action? ResetContent { get; set; }

    /// <summary>Points of the rows, or of the sentence in their place, and of the button.</summary>
    public float Height
    {
        get
        {
            var rows = EventList.Height;
            EventList.DesignSize = EventList.DesignSize with { Y = rows };
            var height = (rows > 0 ? rows : EventMessageText?.DesignSize.Y ?? 0) + (ViewAllEventsButton?.SceneObject.Active == true ? ButtonHeight : 0);
            DesignSize = DesignSize with { Y = height };
            return height;
        }
    }

    /// <param name="fromParam">The moment and place that the card shows.</param>
    /// <param name="objectInfoProvider">Whose events.</param>
    /// <param name="panel">The card.</param>
    /// <param name="validPeriod">Days, for the sentence that there are none. 0 where it can't name any.</param>
    public void Init(SkyParams fromParam, IObjectInfoProvider objectInfoProvider, INavigationPanel panel, Func<int> validPeriod)
    {
        (_parentPanel, _validPeriod) = (panel, validPeriod);
        var previous = _objectInfoProvider?.CurrentObject;
        _objectInfoProvider?.EventsDataUpdated -= RequestEvents;
        _objectInfoProvider = objectInfoProvider;
        objectInfoProvider.EventsDataUpdated += RequestEvents;
        var day = new SkyParams(TimeUtils.StartOfDay(fromParam.Jd, fromParam.TimeZone ?? AstronomyTimeZoneInfo.Utc), fromParam);
        var isSame = SkyObject.AreObjectsEqual(previous, objectInfoProvider.CurrentObject) && day == _requestParam;
        _fromParam = fromParam;
        if (isSame)
        {
            Refill();
            return;
        }

        _requestParam = day;
        RequestEvents();
    }

    public void RequestEvents()
    {
        if (_objectInfoProvider is not { } provider)
            return;
        _requestedAllEvents = provider.RelatedEvents(_requestParam.Jd, CountOfRequestedEvents);

        // What happens to the Earth is the same everywhere on it.
        _requestedVisibleEvents = provider.IsInTheSky ? provider.VisibleRelatedEvents(_requestParam.Jd, CountOfRequestedEvents) : _requestedAllEvents;
        _resetContent = true;
        Refill();
    }

    /// <summary>The card scrolls, not the rows in it.</summary>
    protected override void OnStart()
    {
        base.OnStart();
        EventList.MouseControl = false;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ViewAllEventsButton?.SetTitle(Localization.Localize("VIEW_ALL"));
        ViewAllEventsButton?.OnButtonClick = _ => ViewAllEventsClicked?.Invoke();
        EventList.SpaceChanged = () =>
        {
            if (EventList.Height != EventList.DesignSize.Y)
                ResetContent?.Invoke();
        };
        EventList.TimeClicked = (e, param) => EventTimeClicked?.Invoke(e, param);
        EventList.TimeLongPressed = (e, param) => EventTimeLongPressed?.Invoke(e, param);
        EventList.ViewInSkyClicked = e => EventViewInSkyClicked?.Invoke(e);
        EventList.ItemSelected = e => EventSelected?.Invoke(e);
    }

    protected override void Ended()
    {
        _objectInfoProvider?.EventsDataUpdated -= RequestEvents;
        base.Ended();
    }

    /// <summary>At once, so that the card's list knows the height before it shows anything. Within a day only what is over has left.</summary>
    private void Refill()
    {
        if (ServiceInitializer.Instance<ISkyCore>() is not { } sky)
            return;
        var isAnyComing = _requestedAllEvents.Any(e => e.StartDate >= _fromParam.Jd);
        var shown = _requestedVisibleEvents.Where(e => EventsHere.Over(e, _fromParam, sky.Navigator) >= _fromParam.Jd).Take(ShownEvents).ToArray();
        var days = _validPeriod!();
        if (!_resetContent && (isAnyComing, days) == (_shown.IsAnyComing, _shown.Days) && shown.AsSpan().SequenceEqual(_shown.Events))
            return;
        (_resetContent, _shown) = (false, (shown, isAnyComing, days));
        EventMessageText?.SceneObject.Active = shown.Length == 0;
        if (shown.Length == 0)
            EventMessageText?.Text = _objectInfoProvider?.KnowsEvents(_requestParam.Jd) != true
                ? ServiceInitializer.Instance<ICalendarDataProvider>().WhyNone(_requestParam.Jd, "CALENDAR_NO_EVENTS")
                : Localization.Localize(days == 0 ? "CALENDAR_NO_EVENTS" : isAnyComing ? "NO_VISIBLE_EVENTS_DAYS" : "NO_EVENTS_DAYS")
                    .Replace(DaysTag, days.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal);
        ViewAllEventsButton?.SceneObject.Active = isAnyComing && Resources.Load<Template>("Templates/Panels/" + nameof(ConnectedEventsView)) != null;
        EventList.Init(sky.SkyParamsProvider().Now, shown, sky.Navigator, _parentPanel);
        ResetContent?.Invoke();
    }
}
