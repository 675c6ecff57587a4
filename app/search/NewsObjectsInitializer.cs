using Ostrel.NoctovaPro.Formatters;
using Ostrel.NoctovaPro.Initializers;
using Ostrel.Service.NewsFeed;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.Search;

/// <summary>Fetches the objects that articles name and the catalogue lacks, so that they are there when an article is opened.</summary>
public sealed class NewsObjectsInitializer : IDisposable
{
    private readonly INewsFeedProvider? _newsFeedProvider = ServiceInitializer.Instance<INewsFeedProvider>();

    public NewsObjectsInitializer()
    {
        _newsFeedProvider?.NewsFeedItemsUpdated += OnItemsLoaded;
        RequestObjects();
    }

    public void Dispose() => _newsFeedProvider?.NewsFeedItemsUpdated -= OnItemsLoaded;

    private void OnItemsLoaded(IReadOnlyList<string> changedNews) => RequestObjects();

    /// <summary>Without articles nothing is asked for, but that is told: the other lists wait for it.</summary>
    private void RequestObjects()
    {
        if (ServiceInitializer.Instance<IObjects>() is not { } objects || _newsFeedProvider is { IsUpdating: true })
            return;
        var missing = new List<(SkyObjectType Type, int Id)>();
        foreach (var article in _newsFeedProvider?.NewsFeedItems ?? [])
            foreach (var named in article.SkyObjects)
                if (SkyObjectConverter.GetSkyObject((named.Id, named.Type), out var key) && objects.SkyObject(key.Type, key.Id) == null)
                    missing.Add(key);
        ServiceInitializer.Instance<IServerObjectsProvider>()?.RequestObjects(ServerObjectsProviderInitializer.NewsFeedObjectsTag, new(missing));
    }
}
