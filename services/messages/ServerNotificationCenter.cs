using System.Text.Json.Nodes;
using Ostrel.Network;

namespace Ostrel.Service;

/// <summary>Fetches short messages of the maker and shows each once, at most one in a run, when the user comes to its place often enough.</summary>
/// <remarks>Belongs to the main thread. All of it lies in the cache: who empties that sees the messages again.</remarks>
public sealed class ServerNotificationCenter
{
    private const string AlreadySeenNotificationsFileName = "notifications_already_seen.json";
    private const string NotificationsFileName = "notifications.json";
    private const string ButtonOk = "ButtonOk";

    private readonly string _applicationIdentifier;
    private readonly string _serverUrl;
    private readonly List<string> _alreadySeen = [];
    private readonly List<ServerMessage> _notifications = [];
    private bool _alreadyShow;

    /// <param name="applicationIdentifier">Whose messages.</param>
    /// <param name="serverURL">Without a slash at its end.</param>
    public ServerNotificationCenter(string applicationIdentifier, string serverURL)
    {
        (_applicationIdentifier, _serverUrl) = (applicationIdentifier, serverURL);
        _alreadySeen.AddRange((Read(AlreadySeenNotificationsFileName) as JsonArray ?? []).Select(JsonHelper.ParseString).OfType<string>());
        foreach (var message in (Read(NotificationsFileName) as JsonObject)?["notifications"] as JsonArray ?? [])
            Keep(message);
        RequestNotifications();
    }

    /// <summary>Shows the message; the last argument takes the name of the button that was pressed.</summary>
    public delegate void NotificationAction(string identifier, string title, string text, string okTitle, string cancelTitle, Action<string> who);

    /// <summary>Counts a visit to a place. True when a message was due there and handed over.</summary>
    public bool TryShowAlert(string identifier, NotificationAction handler)
    {
        if (_alreadyShow)
            return false;
        ServerMessage? chosen = null;
        foreach (var message in _notifications)
        {
            if (message.Places.FirstOrDefault(place => place.Name == identifier) is not { } place)
                continue;
            place.Visits++;
            if (place.Visits >= place.Due)
                chosen ??= message;
        }
        SaveNotifications();
        if (chosen == null)
            return false;

        handler(identifier, Localized(chosen.Title), Localized(chosen.Body), chosen.OkTitle, chosen.CancelTitle, button => Answer(chosen, button));
        _alreadySeen.Add(chosen.Identifier);
        Write(AlreadySeenNotificationsFileName, new JsonArray([.. _alreadySeen.Select(one => (JsonNode?)one)]));
        return true;
    }

    private static string Localized(string text) => text.Length == 0 ? "" : Localization.Localize(text);
    private static string InCache(string file) => Path.Combine(Paths.TemporaryCachePath, file);
    private static void Write(string file, JsonNode node) => Utils.WriteAllTextSafe(InCache(file), Json.Serialize(node));

    /// <summary>Null for a file that isn't there or can't be read.</summary>
    private static JsonNode? Read(string file) =>
        File.Exists(InCache(file)) && Utils.ReadAllTextSafe(InCache(file)) is { Length: > 0 } text ? JsonHelper.ParseToJsonTree(text) : null;

    private void Answer(ServerMessage message, string button)
    {
        if (button == ButtonOk)
        {
            var app = AppIds.Instance.AnalyzeURL(message.OkAction, out var link, out _);
            Analytics.LogEvent("ServerNotification", "OpenURL", new Dictionary<string, string?> { ["URL"] = link });
            if (app != null)
                Market.OpenMarket(app.BundleIdentifier, showInsideApp: true, AppIdentifier.ApplicationIdentifier, "sn-" + message.Identifier);
            else
                Platform.Open(message.OkAction);
        }
        _alreadyShow = true;
        _notifications.Remove(message);
        SaveNotifications();
    }

    private bool IsKnown(string identifier) => _alreadySeen.Contains(identifier) || _notifications.Exists(known => known.Identifier == identifier);

    private void SaveNotifications() =>
        Write(NotificationsFileName, new JsonObject { ["notifications"] = new JsonArray([.. _notifications.Select(message => message.ToJson())]) });

    private void Keep(JsonNode? node)
    {
        if (ServerMessage.Parse(node) is { } message && !IsKnown(message.Identifier) && !RecommendsKnownApp(message))
            _notifications.Add(message);
    }

    /// <summary>Nobody needs to hear of a program that he has, least of all of this one.</summary>
    private static bool RecommendsKnownApp(ServerMessage message) =>
        AppIds.Instance.AnalyzeURL(message.OkAction, out _, out _) is { } app && (app.IsInstalled || app == AppIds.Instance.SelfApp);

    private void RequestNotifications()
    {
        var file = "active-message-" + _applicationIdentifier;
        Download(file, file, () =>
        {
            foreach (var node in (Read(file) as JsonObject)?["current_ids"] as JsonArray ?? [])
                if (JsonHelper.ParseString(node) is { Length: > 0 } identifier && !IsKnown(identifier))
                    DownloadNotification(identifier);
        });
    }

    private void DownloadNotification(string identifier)
    {
        if (!ServerMessage.IsPlain(identifier))
        {
            Log.Error("ServerNotificationCenter: a message has a name that can't be that of a file");
            return;
        }
        Download(identifier, "action-" + identifier, () =>
        {
            Keep(Read("action-" + identifier));
            SaveNotifications();
        });
    }

    /// <summary>One that is as before may have been fetched without being kept: it is read all the same.</summary>
    private void Download(string name, string file, Action read) => DownloadFile.LoadWithEtag($"{_serverUrl}/{name}", InCache(file), status =>
    {
        if (status is DownloadFile.DownloadStatus.Complete or DownloadFile.DownloadStatus.NotModified)
            read();
        else if (_serverUrl.Length > 0)
            Log.Error($"ServerNotificationCenter: can't load {name} from server {status}");
    });
}
