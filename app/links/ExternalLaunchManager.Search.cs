using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// What the user opens in the system's own search.
public sealed partial class ExternalLaunchManager
{
    private ISpotlightAggregator? _aggregator;

    private void ConnectSearch()
    {
        if (!Spotlight.IsIndexingAvailable || ServiceInitializer.Instance<ISpotlightAggregator>() is not { } aggregator)
            return;
        _aggregator = aggregator;
        aggregator.TagOpened += OnTagOpened;
        aggregator.NewsOpened += OnNewsOpened;
        aggregator.ObjectOpened += OnObjectOpened;
        ExternalActivity.Instance?.Subscribe(ExternalActivity.Type.Spotlight, aggregator.ParseExternalActivity);
        aggregator.Reindex(force: false);
    }

    private void DisconnectSearch()
    {
        if (_aggregator is not { } aggregator)
            return;
        aggregator.TagOpened -= OnTagOpened;
        aggregator.NewsOpened -= OnNewsOpened;
        aggregator.ObjectOpened -= OnObjectOpened;
        if (ExternalActivity.HasInstance)
            ExternalActivity.Instance?.Unsubscribe(ExternalActivity.Type.Spotlight, aggregator.ParseExternalActivity);
    }

    private void OnTagOpened(string tag) => Show(tag, NavigationSource.Spotlight);
    private void OnNewsOpened(string id) => Act(() => OpenNews(id, NavigationSource.Spotlight, waits: false));
    private void OnObjectOpened(int type, long objectID) => Select(ServiceInitializer.Instance<IObjects>()?.SkyObject((SkyObjectType)type, (int)objectID), 0);
}
