using Ostrel.Service.Ads;
using Ostrel.Service.Core;

namespace Ostrel.NoctovaPro;

/// <summary>Offers each closed screen to the maker's own ads. Without an ad server it does nothing.</summary>
public sealed class AdServiceProvider : Component
{
    /// <summary>The tags of the screens after which there may be one.</summary>
    private static readonly string[] _adUnitIds =
    [
        "search", "visible_tonight", "calendar", "object_info", "event_info", "connected_events", "connected_objects", "object_passes",
        "location", "intro", "notifications", "news", "news_info", "location_checker", "menu",
    ];

    /// <summary>Set in the scene.</summary>
    public AlertManager AlertManager { get; set; } = null!;

    internal AdServiceCenter? Center { get; private set; }

    protected override void OnCreate()
    {
        if (ServiceInitializer.Instance<StatesProvider>() is { } states && states.HasServer(RequestType.Ads))
        {
            states.GetAdUnitIds = static () => _adUnitIds;
            Center = new(states, new OstrelInterfaceProvider(AlertManager));
        }

        AlertManager.AddListener(TryToShow);
    }

    protected override void OnPause(bool paused) => Center?.OnApplicationPause(paused);

    protected override void OnDestroy()
    {
        AlertManager.RemoveListener(TryToShow);
        Center?.Dispose();
    }

    private bool TryToShow(string? identifier) => Center?.TryToShowAd(identifier) == true;
}
