using Ostrel.Service.Links;

namespace Ostrel.Service.Notification;

// What the user has tapped, and what a server sends.
public sealed partial class NotificationScript
{
    /// <summary>In a message's data: the address to open.</summary>
    public const string LaunchURLKey = "launchURL";

    /// <summary>In a message's data: by this the server knows it.</summary>
    public const string IdentifierKey = "id";

    /// <summary>In a message's data: the program's own part.</summary>
    public const string VtDataKey = "vtData";

    // Seconds, until the program stands behind the page.
    private const float LaunchDelay = 0.5f;

    // What nobody was there to hear, the oldest first. The program may have been started for it.
    private static readonly Queue<NotificationEventArgs> _local = [];
    private static readonly Queue<NotificationEventArgs> _remote = [];

    private EventHandler<NotificationEventArgs>? _localReceived;
    private EventHandler<NotificationEventArgs>? _remoteReceived;

    /// <summary>A notification was tapped. What came before anybody listened is handed to the first who does.</summary>
    public event EventHandler<NotificationEventArgs>? OnLocalNotificationReceived
    {
        add
        {
            _localReceived += value;
            HandOut(_local, _localReceived);
        }
        remove => _localReceived -= value;
    }

    /// <summary>A message from the server was clicked. It waits for a listener too.</summary>
    public event EventHandler<NotificationEventArgs>? OnRemoteNotificationReceived
    {
        add
        {
            _remoteReceived += value;
            HandOut(_remote, _remoteReceived);
        }
        remove => _remoteReceived -= value;
    }

    /// <summary>Reports to the server what became of its messages. None is attached: a desktop has no such channel.</summary>
    public PushNotificationService? PushService { get; set; }

    /// <summary>Takes the data of a tapped notification, also before the service exists.</summary>
    public static void OnLocalPushAccepted(string userInfoJson)
    {
        Log.Info($"NotificationScript.OnLocalPushAccepted: {HasInstance}");
        _local.Enqueue(new(userInfoJson));
        if (HasInstance)
            Instance!.HandOut(_local, Instance._localReceived);
    }

    /// <summary>Takes the data of a clicked message from the server. Any thread.</summary>
    public static void OnRemotePushAccepted(Dictionary<string, object?>? payload) => Dispatcher.Add(() =>
    {
        Log.Info($"NotificationScript.OnRemotePushAccepted: {HasInstance}");
        _remote.Enqueue(new(payload));
        if (HasInstance)
            Instance!.HandOut(_remote, Instance._remoteReceived);
    });

    /// <summary>The program's part of a message's data, and what names and opens it. Other values than texts come as null.</summary>
    public static void FlatUserInfo(Dictionary<string, object?> userInfo, Dictionary<string, string?> newUserInfo)
    {
        if (Json.Deserialize(userInfo.GetValueOrDefault(VtDataKey) as string) is Dictionary<string, object?> data)
            foreach (var (key, value) in data)
                newUserInfo[key] = value as string;
        foreach (var key in (string[])[IdentifierKey, LaunchURLKey])
            if (userInfo.TryGetValue(key, out var value))
                newUserInfo[key] = value as string;
    }

    /// <summary>The same for messages that carry their data as "a" within "custom".</summary>
    public static void ParseCustomUserInfo(Dictionary<string, object?> userInfo, Dictionary<string, string?> newUserInfo)
    {
        if (Json.Deserialize(userInfo.GetValueOrDefault("custom") as string) is not Dictionary<string, object?> custom
            || custom.GetValueOrDefault("a") is not Dictionary<string, object?> data)
        {
            Log.Error("NotificationScript.ParseCustomUserInfo: error: there is no custom data");
            return;
        }

        foreach (var (key, value) in data)
            if (!newUserInfo.TryAdd(key, value as string))
                Log.Error($"NotificationScript.ParseCustomUserInfo: error: {key} is there already");
    }

    public static void ParseRespondUserInfo(Dictionary<string, string?> userInfo, Dictionary<string, string?> newUserInfo)
    {
        foreach (var (key, value) in userInfo)
            newUserInfo[key] = value;
    }

    public bool ProcessAnalyticsSdkRemotePush(NotificationEventArgs args) => args.Dict is { } payload && ProcessAnalyticsSdkRemotePush(payload);

    /// <summary>Reports a message as successful and opens what it leads to. False when it leads nowhere.</summary>
    public bool ProcessAnalyticsSdkRemotePush(Dictionary<string, object?> payload)
    {
        if (payload.GetValueOrDefault(IdentifierKey) is string id)
            PushService?.ReportPushNotificationState(id, PushNotificationState.Converted);
        if (payload.GetValueOrDefault(LaunchURLKey) is not string { Length: > 0 } url)
            return false;
        Dispatcher.Add(OpenLater(url));
        return true;
    }

    private static System.Collections.IEnumerator OpenLater(string url)
    {
        yield return Wait.RealSeconds(LaunchDelay);
        OpenURLManager.OpenURL(url);
    }

    private void HandOut(Queue<NotificationEventArgs> waiting, EventHandler<NotificationEventArgs>? listeners)
    {
        while (listeners != null && waiting.TryDequeue(out var args))
            listeners(this, args);
    }
}
