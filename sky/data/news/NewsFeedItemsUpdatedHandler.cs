namespace Ostrel.Service.NewsFeed;

/// <param name="changedNews">Ids of new or changed articles.</param>
public delegate void NewsFeedItemsUpdatedHandler(IReadOnlyList<string> changedNews);
