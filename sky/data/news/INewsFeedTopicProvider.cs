namespace Ostrel.Service.NewsFeed;

/// <summary>Knows which articles belong to a topic.</summary>
public interface INewsFeedTopicProvider
{
    event NewsFeedTopicsUpdatedHandler? NewsFeedTopicsUpdated;
    bool IsTopicsUpdated { get; }

    /// <summary>The ids of its articles, newest first; null for a topic without any.</summary>
    IReadOnlyList<string>? GetNewsForTopic(string topic);
}
