namespace Ostrel.Service.NewsFeed;

/// <summary>The articles that are known, and which of them nobody has read yet.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public interface INewsFeedProvider
{
    event NewsFeedItemsUpdatedHandler? NewsFeedItemsUpdated;
    event NewItemCountChangedHandler? NewItemCountChanged;

    /// <summary>Newest first; null before the first load.</summary>
    IReadOnlyList<NewsFeedItem>? NewsFeedItems { get; }
    NewsFeedItem? NewsFeedItem(string id);
    bool IsUpdating { get; }

    /// <summary>How many are unread.</summary>
    int NewItemCount { get; }
    bool IsAnyUnread { get; }
    bool IsItemRead(string itemId);
    void MarkAsRead(string itemId);
    void MarkAllAsRead();

    /// <summary>The buttons of an article; null where this program's family has none.</summary>
    IReadOnlyList<NewsFeedAction>? GetNewsFeedActions(NewsFeedItem newsItem);
}
