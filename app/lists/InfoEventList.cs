using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>A short list of events inside a card, by their ends.</summary>
public class InfoEventList : ListControl
{
    private CalendarEvent[] _calendarEvents = [];
    private List<InfoEventListItem> _items = [];
    private IObjects? _objects;
    private DataFormatter? _dataFormatter;
    private IFavoritesProvider? _favoritesProvider;
    private INavigator? _navigator;
    private INavigationPanel? _parentPanel;
    private SkyParams _nowParam;
    private double _day;
    private bool _init;
    private bool _resetContent;

    public Template? _eventCellTemplate { get; set; }
    public EventTimeClickedHandler? TimeClicked { get; set; }
    public EventTimeClickedHandler? TimeLongPressed { get; set; }
    public EventSelectedHandler? ViewInSkyClicked { get; set; }
    public EventSelectedHandler? ItemSelected { get; set; }

    /// <summary>Points that all rows take, without the room below the last one.</summary>
    public float Height => _items.Count == 0 ? 0 : (_items.Count * RowHeight) - (_eventCellTemplate?.Peek<EventCell>()?.ContentBorder ?? 0);

    private float RowHeight => _eventCellTemplate?.Peek<Control>()?.DesignSize.Y ?? 0;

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
        var isSame = IsEqual(sorted, _calendarEvents) && day == _day
            && nowParam.Location == _nowParam.Location && Equals(nowParam.TimeZone, _nowParam.TimeZone);
        if (isSame)
            return;
        (_calendarEvents, _navigator, _nowParam, _day) = (sorted, navigator, nowParam, day);
        _items = [.. sorted.Select((e, i) => new InfoEventListItem(e.StartDate, i))];
        _resetContent = true;
        ScrollToItem(0, 0, animated: false);
    }

    public static bool IsEqual(CalendarEvent[]? events1, CalendarEvent[]? events2) =>
        events1 != null && events2 != null && events1.AsSpan().SequenceEqual(events2);

    /// <summary>To the first event whose row names that moment or a later one, else to the last row.</summary>
    public void ScrollToJd(double jd)
    {
        if (_items.Count == 0)
            return;
        var later = _items.Select(item => (Moment: RowMoment(item), item.Index)).Where(row => row.Moment >= jd).ToList();
        ScrollToItem(0, later.Count > 0 ? later.MinBy(row => row.Moment).Index : _items[^1].Index, animated: true);

        // What stands beside the Moon may be told on a neighbouring day. It is looked up only near the moment: that takes its time.
        double RowMoment(InfoEventListItem item) =>
            Math.Abs(item.StartDate - jd) < 2 && LocalEvents.IsBesideMoon(_calendarEvents[item.Index]) && _navigator != null
                ? LocalEvents.HoursAt(_calendarEvents[item.Index], _nowParam, _navigator)?.CulminationJd ?? item.StartDate
                : item.StartDate;
    }

    public override int ItemCount(int section) => _calendarEvents.Length;
    public override float GetItemSpace(int section, int index) => RowHeight;

    public override Control? CreateItem(int section, int index)
    {
        if (_eventCellTemplate?.Create(SceneObject).Get<EventCell>() is not { } cell)
            return null;
        cell.TimeClicked = (e, param) => TimeClicked?.Invoke(e, param);
        cell.TimeLongPressed = (e, param) => TimeLongPressed?.Invoke(e, param);
        cell.ViewInSkyClicked = e => ViewInSkyClicked?.Invoke(e);
        cell.ItemSelected = e => ItemSelected?.Invoke(e);
        cell.Init(_calendarEvents[index], _dataFormatter!, _navigator!, _objects!, _nowParam, "", null);
        FavoriteHelper.FavoriteItem(_favoritesProvider, _calendarEvents[index], cell, _parentPanel, NavigationSource.Item);
        cell.separator?.SceneObject.Active = !IsLastItemInSection(section, index);
        return cell;
    }

    public override void OnLayout()
    {
        if (_resetContent)
            ResetContent();
        _resetContent = false;
        base.OnLayout();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (_init)
            Styles.Instance.OnModeChanged -= ResetLater;
    }

    private void ResetLater() => _resetContent = true;
}
