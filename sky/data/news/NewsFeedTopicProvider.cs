namespace Ostrel.Service.NewsFeed;

/// <summary>Groups the articles by their topics, anew when they have changed.</summary>
public sealed class NewsFeedTopicProvider : INewsFeedTopicProvider, IDisposable
{
    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private readonly INewsFeedDataProvider? _newsFeedDataProvider = ServiceInitializer.Instance<INewsFeedDataProvider>();
    private Dictionary<string, List<string>> _newsTopics = [];

    public NewsFeedTopicProvider()
    {
        _newsFeedProvider?.NewsFeedItemsUpdated += OnItemsUpdated;
        _newsFeedDataProvider?.NewsFeedDataUpdated += OnUpdateEnded;
    }

    public event NewsFeedTopicsUpdatedHandler? NewsFeedTopicsUpdated;

    public bool IsTopicsUpdated { get; private set; }

    public IReadOnlyList<string>? GetNewsForTopic(string topic)
    {
        // Not before somebody asks: while the program starts the articles are still being read. Whoever asks gets the answer, and needn't be told.
        if (!IsTopicsUpdated)
            FillTopics(force: true, isTold: false);
        return _newsTopics.GetValueOrDefault(topic);
    }

    public void Dispose()
    {
        _newsFeedProvider?.NewsFeedItemsUpdated -= OnItemsUpdated;
        _newsFeedDataProvider?.NewsFeedDataUpdated -= OnUpdateEnded;
    }

    private void OnItemsUpdated(IReadOnlyList<string> changedNews) => FillTopics(force: true);

    /// <summary>An update that was under way when this was made may have changed nothing.</summary>
    private void OnUpdateEnded(bool saved, bool notModified, bool firstDownload, IReadOnlyList<string> changedNews) => FillTopics(force: false);

    private void FillTopics(bool force, bool isTold = true)
    {
        if (_newsFeedProvider is not { IsUpdating: false, NewsFeedItems: { } articles } || (IsTopicsUpdated && !force))
            return;
        var topics = new Dictionary<string, List<string>>();
        foreach (var article in articles)
            foreach (var topic in article.Topics)
            {
                if (!topics.TryGetValue(topic.Id, out var ids))
                    topics.Add(topic.Id, ids = []);
                ids.Add(article.ID);
            }
        _newsTopics = topics;
        IsTopicsUpdated = true;
        if (isTold)
            NewsFeedTopicsUpdated?.Invoke();
    }
}
