using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The rows of the favourites. One that loses its star leaves at once; without any, a sentence says how to get some.</summary>
public sealed class FavoritesList : SortBaseList
{
    private IFavoritesProvider? _favorites;
    private FavoritesState? _favoritesState;

    /// <summary>Stands in the empty list; from the template.</summary>
    public SpriteText? _descriptionText { get; set; }

    public override string GetSortingTab() => _favoritesState?.SortingTab ?? "0";

    public override void Init(INavigationPanel? panel)
    {
        base.Init(panel);
        if (_favorites != null || _favoritesProvider == null)
            return;
        _favorites = _favoritesProvider;
        _favorites.SkyObjectRemoved += OnSkyObjectRemoved;
        _favorites.CalendarEventRemoved += OnCalendarEventRemoved;
        _descriptionText?.Text = Localization.Localize("EMPTY_FAVORITES_LIST_DESCRIPTION");
        FavoriteNavigationSourse = NavigationSource.List;
    }

    public override void SetState(IPanelState? state, SkyParams nowParam, IList<SkyObject?>? skyObjects, IList<CalendarEvent>? events)
    {
        if (state is not FavoritesState its)
        {
            Log.Error("FavoritesState is null!");
            return;
        }
        var place = its.ScrollPosition;
        (_favoritesState, _currentParam) = (its, its.CurrentParams);
        base.SetState(state, nowParam, skyObjects, events);
        ScrollToPos(place, animated: false, discrete: false);
        UpdateDescription();
    }

    public override void SortingClick(string senderName)
    {
        base.SortingClick(senderName);
        _favoritesState?.SortingTab = senderName;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        _favoritesState?.ScrollPosition = (float)scrollPosition;
    }

    protected override void Ended()
    {
        base.Ended();
        _favorites?.SkyObjectRemoved -= OnSkyObjectRemoved;
        _favorites?.CalendarEventRemoved -= OnCalendarEventRemoved;
    }

    private void OnSkyObjectRemoved(SkyObject obj) => Remove(item => item is ObjectSearchItem its && its.SkyObject.IsEqualTo(obj));
    private void OnCalendarEventRemoved(CalendarEvent e) => Remove(item => item is EventSearchItem its && its.CalendarEvent == e);

    private void Remove(Predicate<SearchItem> isGone)
    {
        if (_items.FindIndex(isGone) is not (>= 0 and var index))
            return;
        _items.RemoveAt(index);
        Sort(GetSortingTab(), keepsPlace: true);
        UpdateDescription();
    }

    private void UpdateDescription() => _descriptionText?.parent?.SetActive(_items.Count == 0);
}
