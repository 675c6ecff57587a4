namespace Ostrel.Sky;

/// <summary>The articles that are known.</summary>
public interface INewsFeedProvider
{
    event NewsFeedItemsUpdatedHandler? NewsFeedItemsUpdated;

    /// <summary>Newest first; null before the first load.</summary>
    IReadOnlyList<NewsFeedItem>? NewsFeedItems { get; }
    NewsFeedItem? NewsFeedItem(string id);
    bool IsUpdating { get; }
}
