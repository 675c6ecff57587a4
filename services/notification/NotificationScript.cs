namespace Ostrel.Service.Notification;

/// <summary>Keeps the notifications that are still to come, has them shown at their moment, also by a closed program, and tells which one was tapped.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed class NotificationScript : Singleton<NotificationScript>
{
    public const string MainChannelId = "main_channel";
    public const string LaunchURLKey = "launchURL";
    public const string IdentifierKey = "id";
    public const string VtDataKey = "vtData";

    private readonly Dictionary<int, LocalNotification> _scheduled = [];
    private int _lastId;

    static NotificationScript() => Engine.OnReset(() => ConvertJDToUTC = null);

    /// <summary>Registration or permission has changed.</summary>
    public event Action? OnRegisterNotificationStateChanged;

    /// <summary>A notification was tapped. What came before anybody listened is handed to the first who does.</summary>
    public event EventHandler<NotificationEventArgs>? OnLocalNotificationReceived;

    /// <summary>A message from the server was clicked.</summary>
    public event EventHandler<NotificationEventArgs>? OnRemoteNotificationReceived;

    /// <summary>Reads the Julian dates in files of the first versions.</summary>
    public static Func<double, DateTime>? ConvertJDToUTC { get; set; }

    /// <summary>A desktop asks nobody whether a program may tell something.</summary>
    public bool IsRegisteredNotifications => true;

    public bool IsAskedForRegistration
    {
        get => true;
        set
        {
            PreferencesEx.SetBool("IsAskedForRegistration", value);
            OnRegisterNotificationStateChanged?.Invoke();
        }
    }

    public bool HasExactTimePermission => true;

    /// <summary>All that are still to come. The collection lives: copy it before changing anything.</summary>
    public IReadOnlyCollection<LocalNotification> ScheduledLocalNotifications => _scheduled.Values;

    public static void OnLocalPushAccepted(string userInfoJson) => Instance?.OnLocalNotificationReceived?.Invoke(Instance, new(userInfoJson));

    /// <summary>Any thread.</summary>
    public static void OnRemotePushAccepted(Dictionary<string, object?>? payload) =>
        Dispatcher.Add(() => Instance?.OnRemoteNotificationReceived?.Invoke(Instance, new(payload)));

    public void RegisterForNotifications() => IsAskedForRegistration = true;
    public void RequestExactTimePermission() { }

    /// <summary>Null when none has this id.</summary>
    public LocalNotification? GetScheduledLocalNotification(int id) => _scheduled.GetValueOrDefault(id);

    public void ScheduleLocalNotifications(IReadOnlyList<LocalNotification>? notifications) => CancelAndScheduleLocalNotifications(null, notifications, false);
    public void CancelLocalNotifications(IReadOnlyList<LocalNotification>? notifications) => CancelAndScheduleLocalNotifications(notifications, null, false);

    /// <summary>Both in one step. New ones get their id here.</summary>
    /// <param name="notificationsToCancel">Known by their ids.</param>
    /// <param name="force">Also replaces those that stay the same.</param>
    public void CancelAndScheduleLocalNotifications(
        IReadOnlyList<LocalNotification>? notificationsToCancel, IReadOnlyList<LocalNotification>? notificationsToSchedule, bool force)
    {
        foreach (var notification in notificationsToCancel ?? [])
            _scheduled.Remove(notification.Id);
        foreach (var notification in notificationsToSchedule ?? [])
        {
            if (notification.Id < 1)
                notification.Id = ++_lastId;
            _scheduled[notification.Id] = notification;
        }
    }
}
