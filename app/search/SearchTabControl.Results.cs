using Ostrel.Service.Core;

namespace Ostrel.NoctovaPro;

// What was found, in the order of its tab.
public sealed partial class SearchTabControl
{
    // Before the first row that lies in the future.
    private const int RowsBeforeNow = 2;

    private bool _isInFindMore;
    private bool _isFirstSearch;
    private int _countBefore;

    private NxProResultSearchTab Results => _searchProvider!.ResultsTab;

    /// <summary>More can be found by now. As long as the same is found, its rows wait for a hand that is about to click.</summary>
    public void UpdateResults()
    {
        if (_isInFindMore || Tab != Results || _searchPanelState is not { } state)
            return;
        if (!Results.HasChanged())
        {
            // Only now it is sure that there is nothing.
            if (Results.ResultsItems.Count == 0)
                SearchList?.SoftReset();
            else
                SearchList?.EndRows();
            return;
        }
        var place = state.ScrollPosition;
        Results.UpdateResults();
        SortResults(state.SortingTab, place);
    }

    /// <param name="tab">Name of the sorting tab.</param>
    /// <param name="scrollPosition">None for the place where an order begins that somebody has picked.</param>
    private void SortResults(string tab, float? scrollPosition = null)
    {
        _isInFindMore = false;
        _searchPanelState?.SortingTab = tab;
        _searchProvider!.SortList(tab, Results.ResultsItems, begun =>
        {
            if (SearchList is not { } list)
                return;
            list.ResetContent();
            if (scrollPosition is { } place)
                list.ScrollToPos(place, animated: false, discrete: false);
            else
                list.ScrollToItem(0, tab == ByDate ? Math.Max(0, begun - RowsBeforeNow) : 0, animated: false);
        });
    }

    /// <summary>What is left open tells what it would if it were opened now.</summary>
    private void FollowClock()
    {
        if (_searchPanelState is not { } state || _searchProvider!.IsSorting || SearchList is not { AreRowsOver: true } list)
            return;
        _searchProvider!.FollowPlace();

        var (isOrdered, place) = (Tab == Results && !_isInFindMore, state.ScrollPosition);
        if (Tab == Results && _isInFindMore && state.SortingTab is Relevance or ByDate && Results.ExternalSearchSource?.IsSearching == false)
        {
            _countBefore = Results.FindAgain(_countBefore);
            SortResults(state.SortingTab, place);
            _isInFindMore = true;
            return;
        }

        var isOther = isOrdered && Results.HasChanged();
        if (isOther)
            Results.UpdateResults();
        if (isOther || (isOrdered && state.SortingTab != Relevance))
            SortResults(state.SortingTab, place);
        else
            list.ResetContent();
    }

    private void OnResultTabUpdated()
    {
        SearchList?.SoftReset();

        // It is enough for its frame.
        if (_isFirstSearch)
            SearchList?.SecondsForNewRows = 0;
        _isFirstSearch = false;
        if (!_isInFindMore)
            return;
        if (Results.ResultsItems.Count > _countBefore)
        {
            // They stand behind the others, in no order.
            SortingTab?.EnableTab(false);
            return;
        }
        if (Results.ExternalSearchSource?.IsSearching != false)
            return;
        _isInFindMore = false;
        if (ServiceInitializer.Instance<IBaseServiceStates>()?.HasServer(RequestType.Main) == true && Results.ExternalSearchSource.HasFailed)
            ServiceInitializer.Instance<IGeneralAlertController>()?.NoServerAccess("search", null);
    }

    private void OnFindMoreItemClick() => (_isInFindMore, _countBefore) = (true, Results.ResultsItems.Count);
}
