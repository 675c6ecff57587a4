namespace Ostrel.Service.NewsFeed;

/// <summary>The stored articles, and the way to newer ones.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public interface INewsFeedDataProvider
{
    event NewsFeedDataUpdatedHandler? NewsFeedDataUpdated;
    bool IsUpdating { get; }

    /// <summary>Asks the server for what is new, unless that is going on.</summary>
    void Update();

    /// <summary>Newest first; null when there is no database.</summary>
    IReadOnlyList<NewsFeedItem>? GetNewsFeedItems();
    NewsFeedItem? GetNewsFeedItem(string id);
}
