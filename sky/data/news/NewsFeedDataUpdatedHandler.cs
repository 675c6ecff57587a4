namespace Ostrel.Service.NewsFeed;

/// <param name="saved">The server has answered to the end.</param>
/// <param name="notModified">The articles are as before.</param>
/// <param name="firstDownload">They are the first that this language has ever got from the server.</param>
/// <param name="changedNews">Ids of new, changed and removed articles.</param>
public delegate void NewsFeedDataUpdatedHandler(bool saved, bool notModified, bool firstDownload, IReadOnlyList<string> changedNews);
