using System.Globalization;
using Ostrel.Service.NewsFeed;
using Ostrel.Service.Notification;

namespace Ostrel.NoctovaPro;

// Articles, which may come later than the link to them, and what a server's messages lead to.
public sealed partial class ExternalLaunchManager
{
    // Seconds of waiting for an article.
    private const float NewsPatience = 15;

    private INewsFeedProvider? _news;
    private (string Id, NavigationSource Source)? _awaited;
    private float _newsTime;

    public void RemotePushAccepted(object? sender, NotificationEventArgs args)
    {
        Log.Info($"RemotePushAccepted: {args.Json}");
        if (args.Dict is not { } data)
            return;
        try
        {
            if (data.TryGetValue("objectID", out var id) && data.TryGetValue("typeID", out var type))
            {
                var jd = Convert.ToDouble(data.GetValueOrDefault("jd") ?? 0, CultureInfo.InvariantCulture);
                if (!IsShown(jd))
                    throw new FormatException($"no clock shows {jd}");
                SelectObject(Whole(type), Whole(id), jd);
                Report(RemotePushKey, SelectKey, "Object");
            }

            if (data.TryGetValue("objectName", out var name))
                SelectByName((string?)name, StringComparison.Ordinal, RemotePushKey);
            if (data.TryGetValue("newsID", out var news))
            {
                Act(() => OpenNews(news as string, NavigationSource.Push, waits: true));
                Report(RemotePushKey, SelectKey, "News");
            }
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException or ArgumentException)
        {
            Log.Warning($"OnPushAccepted.Can't parse push data: {e.Message}");
            Report(RemotePushKey, "", "Nothing");
        }

        static int Whole(object? value) => checked((int)(value as long? ?? long.Parse((string)value!, CultureInfo.InvariantCulture)));
    }

    private void ConnectNews()
    {
        _news = ServiceInitializer.Instance<INewsFeedProvider>();
        _news?.NewsFeedItemsUpdated += OnNewsUpdated;
        NotificationScript.Instance?.OnRemoteNotificationReceived += RemotePushAccepted;
        if (_navigation is not { } navigation)
            return;
        navigation.OpenStarted += OnOpenOrBack;
        navigation.BackStarted += OnOpenOrBack;
        navigation.MinimizationStarted += OnMinimizeOrMaximize;
        navigation.MaximizationStarted += OnMinimizeOrMaximize;
    }

    private void DisconnectNews()
    {
        _news?.NewsFeedItemsUpdated -= OnNewsUpdated;
        if (NotificationScript.HasInstance)
            NotificationScript.Instance?.OnRemoteNotificationReceived -= RemotePushAccepted;
        if (!_navigation.IsAlive() || _navigation is not { } navigation)
            return;
        navigation.OpenStarted -= OnOpenOrBack;
        navigation.BackStarted -= OnOpenOrBack;
        navigation.MinimizationStarted -= OnMinimizeOrMaximize;
        navigation.MaximizationStarted -= OnMinimizeOrMaximize;
    }

    // Whoever goes elsewhere no longer wants it.
    private void OnOpenOrBack(NavigationManager sender, INavigationPanel? oldPanel, IPanelState oldState, INavigationPanel? newPanel, IPanelState newState) =>
        _awaited = null;

    private void OnMinimizeOrMaximize(NavigationManager sender, INavigationPanel panel) => _awaited = null;

    private void OnNewsUpdated(IReadOnlyList<string> changedNews) => TryAgain();

    private void UpdateNews()
    {
        if (_awaited != null && (_newsTime -= Clock.Delta) <= 0)
            TryAgain();
    }

    private void TryAgain()
    {
        if (_awaited is not { } article)
            return;
        _awaited = null;
        OpenNews(article.Id, article.Source, waits: false);
    }

    /// <param name="waits">For the next news, when they don't have it yet.</param>
    private void OpenNews(string? id, NavigationSource source, bool waits)
    {
        if (string.IsNullOrEmpty(id))
            return;
        if (_news?.NewsFeedItem(id) is { } item)
            Open(new NewsInfoCardState(item, source, scrollPosition: 0, viewAll: false, isExternalLaunch: true));
        else if (waits)
            (_awaited, _newsTime) = ((id, source), NewsPatience);
    }
}
