namespace Ostrel.NoctovaPro;

public delegate void RecentItemsChangedHandler();

/// <summary>What was opened from the search, the last one first.</summary>
public interface IRecentItemsProvider
{
    event RecentItemsChangedHandler? RecentItemsChanged;
    IReadOnlyList<SearchItem?> RecentItems { get; }
    void AddRecent(SearchItem item);
}
