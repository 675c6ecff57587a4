using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>A short list of events inside a card, by their ends.</summary>
public class InfoEventList : ListControl
{
    // In the order of their ends, and as the rows stand.
    private CalendarEvent[] _given = [];
    private CalendarEvent[] _calendarEvents = [];
    private bool[] _isSettled = [];
    private IObjects? _objects;
    private DataFormatter? _dataFormatter;
    private IFavoritesProvider? _favoritesProvider;
    private INavigator? _navigator;
    private INavigationPanel? _parentPanel;
    private SkyParams _nowParam;
    private double _day;
    private double _toldSpace;
    private bool _init;
    private bool _resetContent;

    public Template? EventCellTemplate { get; set; }
    public EventTimeClickedHandler? TimeClicked { get; set; }
    public EventTimeClickedHandler? TimeLongPressed { get; set; }
    public EventSelectedHandler? ViewInSkyClicked { get; set; }
    public EventSelectedHandler? ItemSelected { get; set; }

    /// <summary>Points that all rows take, without the room below the last one.</summary>
    public float Height => _given.Length == 0 ? 0 : _given.Sum(RowHeight) - (EventCellTemplate?.Peek<EventCell>()?.ContentBorder ?? 0);

    /// <summary>After a layout in which the rows took another space than before, such as the first one at another width.</summary>
    public Action? SpaceChanged { get; set; }

    /// <summary>The same events again keep the rows, unless day, place or time zone have changed.</summary>
    public void Init(SkyParams nowParam, CalendarEvent[] calendarEvents, INavigator navigator, INavigationPanel? panel)
    {
        if (!_init)
        {
            _dataFormatter = new DataFormatter(ServiceInitializer.Instance<ISkyObjectsInfoProvider>());
            (_favoritesProvider, _objects) = (ServiceInitializer.Instance<IFavoritesProvider>(), ServiceInitializer.Instance<IObjects>());
            Styles.Instance.OnModeChanged += ResetLater;
            _init = true;
        }
        _parentPanel = panel;
        CalendarEvent[] sorted = [.. calendarEvents.OrderBy(e => e.EndDate)];
        var day = TimeUtils.StartOfDay(nowParam.Jd, nowParam.TimeZone ?? AstronomyTimeZoneInfo.Utc);
        var isSame = IsEqual(sorted, _given) && day == _day
            && nowParam.Location == _nowParam.Location && Equals(nowParam.TimeZone, _nowParam.TimeZone);
        if (isSame)
            return;
        (_given, _navigator, _nowParam, _day) = (sorted, navigator, nowParam, day);
        (_calendarEvents, _isSettled) = ([.. sorted], new bool[sorted.Length]);
        _resetContent = true;
        ScrollToItem(0, 0, animated: false);
    }

    public static bool IsEqual(CalendarEvent[]? events1, CalendarEvent[]? events2) =>
        events1 != null && events2 != null && events1.AsSpan().SequenceEqual(events2);

    /// <summary>To the first event whose row names that moment or a later one, else to the last row.</summary>
    public void ScrollToJd(double jd)
    {
        if (_calendarEvents.Length == 0)
            return;
        var later = Enumerable.Range(0, _calendarEvents.Length).Select(i => (Moment: RowMoment(i), Index: i)).Where(row => row.Moment >= jd).ToList();
        ScrollToItem(0, later.Count > 0 ? later.MinBy(row => row.Moment).Index : _calendarEvents.Length - 1, animated: true);

        // The others take too long to be looked up, and don't matter.
        double RowMoment(int index)
        {
            if (Math.Abs(_calendarEvents[index].StartDate - jd) >= 2)
                return _calendarEvents[index].StartDate;
            Settle(index);
            return ToldAt(_calendarEvents[index]);
        }
    }

    public override int ItemCount(int section) => _calendarEvents.Length;
    public override float GetItemSpace(int section, int index) => RowHeight(_calendarEvents[index]);
    protected override bool SpacesFollowWidth => true;

    public override Control? CreateItem(int section, int index)
    {
        if (EventCellTemplate?.Create(SceneObject).Get<EventCell>() is not { } cell)
            return null;
        Settle(index);
        cell.TimeClicked = (e, param) => TimeClicked?.Invoke(e, param);
        cell.TimeLongPressed = (e, param) => TimeLongPressed?.Invoke(e, param);
        cell.ViewInSkyClicked = e => ViewInSkyClicked?.Invoke(e);
        cell.ItemSelected = e => ItemSelected?.Invoke(e);
        cell.Init(_calendarEvents[index], _dataFormatter!, _navigator!, _objects!, _nowParam, "", null);
        FavoriteHelper.FavoriteItem(_favoritesProvider, _calendarEvents[index], cell, _parentPanel, NavigationSource.Item);
        cell.Separator?.SceneObject.Active = !IsLastItemInSection(section, index);
        return cell;
    }

    public override void OnLayout()
    {
        if (_resetContent)
            ResetContent();
        _resetContent = false;
        base.OnLayout();
        if (TotalSpace == _toldSpace)
            return;
        _toldSpace = TotalSpace;
        SpaceChanged?.Invoke();
    }

    protected override void Ended()
    {
        base.Ended();
        if (_init)
            Styles.Instance.OnModeChanged -= ResetLater;
    }

    private double ToldAt(CalendarEvent e) => _navigator != null ? EventsHere.Of(e, _nowParam, _navigator).ToldAt : e.StartDate;

    /// <summary>Rows of neighbouring days stand in the order of the times that they tell. These take a while to work out: each in time for its row.</summary>
    private void Settle(int index)
    {
        const double Neighbours = 1.5;
        if (_isSettled[index])
            return;
        var (from, to) = (index, index + 1);
        while (from > 0 && _given[from].EndDate - _given[from - 1].EndDate < Neighbours)
            from--;
        while (to < _given.Length && _given[to].EndDate - _given[to - 1].EndDate < Neighbours)
            to++;
        CalendarEvent[] ordered = [.. _given[from..to].OrderBy(e => e.IsToldByPlace() ? ToldAt(e) : e.EndDate)];
        ordered.CopyTo(_calendarEvents, from);
        Array.Fill(_isSettled, true, from, to - from);
        PlaceAgain(0, from, to);
    }

    private float RowHeight(CalendarEvent e) => EventCellTextsControl.RowHeight(e, _dataFormatter!, Size(inPoints: true).X);

    private void ResetLater() => _resetContent = true;
}
