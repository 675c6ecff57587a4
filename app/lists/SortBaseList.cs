using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>Objects and events as rows that can be sorted by kind, name, time and brightness.</summary>
public abstract class SortBaseList : ListControl
{
    public AnimatedTabControl? _sortingTab { get; set; }
    public Template? _objectCellTemplate { get; set; }
    public Template? _eventCellTemplate { get; set; }
    public Template? _sectionHeaderTemplate { get; set; }
    public ObjectTimeClickedHandler? ObjectTimeClicked { get; set; }
    public ObjectTimeClickedHandler? ObjectTimeLongPressed { get; set; }
    public ObjectSelectedHandler? ObjectViewInSkyClicked { get; set; }
    public ObjectSelectedHandler? ObjectItemSelected { get; set; }
    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }
    public EventSelectedHandler? EventViewInSkyClicked { get; set; }
    public EventSelectedHandler? EventItemSelected { get; set; }

    /// <summary>After every sorting.</summary>
    public Action? ItemsSortingCompleted { get; set; }

    protected IObjects? _objects { get; private set; }
    protected INavigator? _navigator { get; private set; }
    protected ListSortingProvider? _listSortingProvider { get; private set; }
    protected SortingType _sortingType { get; private set; }

    /// <summary>The moment that the panel shows.</summary>
    protected SkyParams _currentParam { get; set; }
    protected SkyParams _nowParam { get; private set; }
    protected IFavoritesProvider? _favoritesProvider { get; private set; }
    protected ISkyObjectsInfoProvider? _skyObjectsInfoProvider { get; private set; }
    protected DataFormatter? _dataFormatter { get; private set; }
    protected SearchItemCache? _searchItemCache { get; private set; }
    protected INavigationPanel? _parentPanel { get; private set; }
    protected List<SearchItem> _items { get; } = [];
    protected NavigationSource FavoriteNavigationSourse { get; set; } = NavigationSource.Item;

    /// <summary>"0" by kind, "1" by name, "2" by date, "3" by magnitude: as it is kept in the panel's state.</summary>
    public abstract string GetSortingTab();
    public virtual void Init(INavigationPanel? panel) { }
    public virtual Control? CreateObjectItem(ObjectSearchItem objectItem, int section, int index) => null;
    public virtual Control? CreateEventItem(EventSearchItem eventItem, int section, int index) => null;
    public virtual string GetTitle(bool isEventSection, int sectionIndex) => "";

    /// <summary>Key of the style sheet.</summary>
    public virtual string GetColor(bool isEventSection, int sectionIndex) => "";
    public virtual void SetState(IPanelState? state, SkyParams nowParam, IList<SkyObject?>? skyObjects, IList<CalendarEvent>? events) { }
    public virtual SearchItem? GetSearchItem(SkyObject skyObject) => null;
    public virtual SearchItem? GetSearchItem(CalendarEvent calendarEvent) => null;
    public virtual string EventCommentColorTag => "StarObjectCommentColor";
    public virtual string EventComment => "";
    public virtual void SortingClick(string senderName) { }
    public virtual void Sort(string sortingType) { }
    public void SortingClick(TabControl who, CheckBox sender) { }
    public static SortingType GetSortingType(string? name) => name switch { "1" => SortingType.Alphabetical, "2" => SortingType.Date, "3" => SortingType.Magnitude, _ => SortingType.Type };
}
