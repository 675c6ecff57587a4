using System.Text.Json.Nodes;

namespace Ostrel.Service.NewsFeed;

/// <summary>The articles of one language in their database file.</summary>
/// <remarks>Any thread may ask. What has no connection is empty, and keeps nothing.</remarks>
public interface INewsFeedDB : IDisposable
{
    /// <summary>Where the last page of the server's changes has ended; empty before the first.</summary>
    string? GetNewsFeedCursor();
    string? GetNewsFeedLanguage();

    /// <summary>The articles that are shipped in a language take the place of all others.</summary>
    void UpdateNewsFeedLanguage(string feedLanguage);

    /// <summary>Stores a page of changes with its cursor. All or nothing, but a change that can't be read leaves the article as it was.</summary>
    /// <param name="newsChanges">By the ids of the articles. One that was removed comes as null.</param>
    void ApplyNewsChangesFeed(IReadOnlyDictionary<string, JsonNode?>? newsChanges, string? feedCursor);

    /// <summary>In the order in which they are stored; null when there is no database.</summary>
    List<NewsFeedItem>? GetNewsFeedItems();

    /// <summary>Whether all that the server had has come once. Until then nothing of it is news.</summary>
    bool IsNewsFeedWhole { get; set; }
}
