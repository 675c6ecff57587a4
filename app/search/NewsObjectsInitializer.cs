using Ostrel.NoctovaPro.Formatters;
using Ostrel.NoctovaPro.Initializers;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Search;

/// <summary>Fetches the objects that articles name and the catalogue lacks, so that they are there when an article is opened.</summary>
public sealed class NewsObjectsInitializer : IDisposable
{
    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();
    private readonly INewsFeedDataProvider? _newsFeedDataProvider = ServiceInitializer.Instance<INewsFeedDataProvider>();
    private bool _hasAsked;

    public NewsObjectsInitializer()
    {
        _newsFeedDataProvider?.NewsFeedDataUpdated += OnUpdateEnded;
        RequestObjects();
    }

    public void Dispose() => _newsFeedDataProvider?.NewsFeedDataUpdated -= OnUpdateEnded;

    /// <summary>The first question waits for an update that is under way, even if that brings nothing.</summary>
    private void OnUpdateEnded(bool saved, bool notModified, bool firstDownload, IReadOnlyList<string> changedNews)
    {
        if (!notModified || !_hasAsked)
            RequestObjects();
    }

    /// <summary>Without articles nothing is asked for, but that is told: the other lists wait for it.</summary>
    private void RequestObjects()
    {
        if (ServiceInitializer.Instance<IObjects>() is not { } objects || _newsFeedProvider is { IsUpdating: true })
            return;
        _hasAsked = true;
        var missing = new List<(SkyObjectType Type, int Id)>();
        foreach (var article in _newsFeedProvider?.NewsFeedItems ?? [])
            foreach (var named in article.SkyObjects)
                if (SkyObjectConverter.GetSkyObject((named.Id, named.Type), out var key) && objects.SkyObject(key.Type, key.Id) == null)
                    missing.Add(key);
        ServiceInitializer.Instance<IServerObjectsProvider>()?.RequestObjects(ServerObjectsProviderInitializer.NewsFeedObjectsTag, new(missing));
    }
}
