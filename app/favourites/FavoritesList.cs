/*
 * Shows the favourites as sortable rows and keeps them in step with the provider. Init subscribes
 * to its removal events, SetState fills the rows from a FavoritesState, and Ended unsubscribes.
 * That state object also carries the sorting tab and the scroll position, which the list writes
 * back as they change, so a later SetState with the same object restores them.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The rows of the favourites. One that loses its star leaves at once; without any, a sentence says how to get some.</summary>
public sealed class FavoritesList : SortBaseList
{
    private IFavoritesProvider? _favorites;
    private FavoritesState? _favoritesState;

    /// <summary>Stands in the empty list; from the template.</summary>
    public SpriteText? DescriptionText { get; set; }

    /// <summary>
    /// Before the first state the tab is "0".
    /// </summary>
    public override string GetSortingTab() => _favoritesState?.SortingTab ?? "0";

    public override void Init(INavigationPanel? panel)
    {
        base.Init(panel);
        // A second call stops here, so the handlers are attached once; while there is no provider,
        // a later call may still succeed.
        if (_favorites != null || FavoritesProvider == null)
            return;
        _favorites = FavoritesProvider;
        _favorites.SkyObjectRemoved += OnSkyObjectRemoved;
        _favorites.CalendarEventRemoved += OnCalendarEventRemoved;
        DescriptionText?.Text = Localization.Localize("EMPTY_FAVORITES_LIST_DESCRIPTION");
        FavoriteNavigationSourse = NavigationSource.List;
    }

    public override void SetState(IPanelState? state, SkyParams nowParam, IList<SkyObject?>? skyObjects, IList<CalendarEvent>? events)
    {
        if (state is not FavoritesState its)
        {
            Log.Error("FavoritesState is null!");
            return;
        }
        // Taken before the base fills the list: from the next line on OnLayout writes to this same
        // state, and a layout on the way would overwrite the place to return to.
        var place = its.ScrollPosition;
        (_favoritesState, CurrentParam) = (its, its.CurrentParams);
        base.SetState(state, nowParam, skyObjects, events);
        ScrollToPos(place, animated: false, discrete: false);
        UpdateDescription();
    }

    public override void SortingClick(string senderName)
    {
        base.SortingClick(senderName);
        // Stored so that GetSortingTab names this tab when a removal sorts the rows again.
        _favoritesState?.SortingTab = senderName;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        // Each layout records the position, so no separate step is needed when the panel closes.
        _favoritesState?.ScrollPosition = (float)ScrollPosition;
    }

    protected override void Ended()
    {
        base.Ended();
        _favorites?.SkyObjectRemoved -= OnSkyObjectRemoved;
        _favorites?.CalendarEventRemoved -= OnCalendarEventRemoved;
    }

    private void OnSkyObjectRemoved(SkyObject obj) => Remove(item => item is ObjectSearchItem its && its.SkyObject.IsEqualTo(obj));
    private void OnCalendarEventRemoved(CalendarEvent e) => Remove(item => item is EventSearchItem its && its.CalendarEvent == e);

    /// <summary>
    /// Takes out the first row that matches. If none does, FindIndex gives -1 and the list stays as
    /// it is, without a new sort.
    /// </summary>
    private void Remove(Predicate<SearchItem> isGone)
    {
        if (Items.FindIndex(isGone) is not (>= 0 and var index))
            return;
        Items.RemoveAt(index);
        Sort(GetSortingTab(), keepsPlace: true);
        UpdateDescription();
    }

    /// <summary>
    /// Switches the parent, so whatever else stands in it appears and vanishes with the sentence.
    /// </summary>
    private void UpdateDescription() => DescriptionText?.Parent?.SetActive(Items.Count == 0);
}
