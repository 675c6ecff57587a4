namespace Ostrel.Service.Notification;

/// <summary>Keeps the notifications that are still to come, has them shown at their moment, also by a closed program, and tells which one was tapped.</summary>
/// <remarks>Belongs to the main thread.</remarks>
public sealed partial class NotificationScript : Singleton<NotificationScript>
{
    private const string AskedKey = "IsAskedForRegistration";
    private const string LastIdKey = "NotificationScript.LocalNotificationId";
    private const int MostId = 999_999_999;

    // Seconds. The window is about to close.
    private const int LongestEnd = 5;

    private NotificationTeller _teller = null!;
    private bool _isRegistered;

    static NotificationScript() => Engine.OnReset(() =>
    {
        ConvertJDToUTC = null;
        _local.Clear();
        _remote.Clear();
    });

    /// <summary>Registration or permission has changed.</summary>
    public event Action? OnRegisterNotificationStateChanged;

    /// <summary>The clock was set right, and <see cref="ScheduledLocalNotifications"/> has again what was told too early.</summary>
    public event Action? OnLocalNotificationsCameAgain
    {
        add => _teller.Store.CameAgain += value;
        remove => _teller.Store.CameAgain -= value;
    }

    /// <summary>Reads the Julian dates in files of the first versions.</summary>
    public static Func<double, DateTime>? ConvertJDToUTC { get; set; }

    /// <summary>A desktop asks nobody whether a program may tell something.</summary>
    public bool IsRegisteredNotifications => Platform.Permission(Permission.Notifications);

    public bool IsAskedForRegistration
    {
        get => IsRegisteredNotifications;
        set
        {
            PreferencesEx.SetBool(AskedKey, value);
            OnRegisterNotificationStateChanged?.Invoke();
        }
    }

    public bool HasExactTimePermission => true;

    /// <summary>All that are still to come or were missed, by their ids. The collection lives: copy it before changing anything.</summary>
    public IReadOnlyCollection<LocalNotification> ScheduledLocalNotifications => _teller.Store.All;

    /// <summary>Ends when all changes so far are kept for the next start; false when they can't be.</summary>
    public Task<bool> Saved => _teller.Store.Saved;

    /// <summary>Whether the user hears of what is due after the program's end too. The desktop may take a while to say it for the first time.</summary>
    public static Task<bool> TellsWhenClosed() => Platform.Notifications.IsPresent();

    public void RequestExactTimePermission() { }

    /// <summary>Once in each run.</summary>
    public void RegisterForNotifications()
    {
        if (_isRegistered)
            return;
        _isRegistered = true;
        IsAskedForRegistration = true;
        AnalyticsSdkInitializer.Instance?.Ensure();
        Log.Info("Register for notifications");
    }

    /// <summary>Null when none has this id.</summary>
    public LocalNotification? GetScheduledLocalNotification(int id) => _teller.Store.Find(id);

    public void ScheduleLocalNotifications(IReadOnlyList<LocalNotification>? notifications) => CancelAndScheduleLocalNotifications(null, notifications, false);
    public void CancelLocalNotifications(IReadOnlyList<LocalNotification>? notifications) => CancelAndScheduleLocalNotifications(notifications, null, false);

    /// <summary>Both in one step. What stays the same keeps its id and isn't touched; new ones get their id here.</summary>
    /// <param name="notificationsToCancel">Known by their ids.</param>
    /// <param name="force">Also replaces those that stay the same.</param>
    public void CancelAndScheduleLocalNotifications(
        IReadOnlyList<LocalNotification>? notificationsToCancel, IReadOnlyList<LocalNotification>? notificationsToSchedule, bool force)
    {
        var (store, hasChanged) = (_teller.Store, false);
        // The caller may hand over the living collection itself.
        IReadOnlyList<LocalNotification> cancelled = [.. notificationsToCancel ?? []];
        var scheduled = notificationsToSchedule ?? [];
        if (!force)
            (cancelled, scheduled) = FindDifferences(cancelled, scheduled);
        foreach (var notification in cancelled)
            hasChanged |= store.Remove(notification.Id);
        foreach (var notification in scheduled)
        {
            if (store.Find(notification.Id) != null)
                continue;
            if (notification.Id < 1)
                notification.Id = NextId();
            store.Add(notification);
            hasChanged = true;
        }

        if (hasChanged)
            store.Save();
    }

    protected override void OnCreate()
    {
        _teller = new();
        // The program may end without a word. A usual end knows it better.
        Background.IsNeeded = true;
        _teller.Tapped += notification => OnLocalPushAccepted(Json.Serialize(notification.UserInfo));
        // What was missed is no longer to come.
        TellDue();
        if (IsRegisteredNotifications)
            RegisterForNotifications();
        Log.Info($"NotificationScript: {ScheduledLocalNotifications.Count} to come");
    }

    protected override void OnUpdate()
    {
        if (WallClock.Utc >= _teller.Store.Next)
            TellDue();
    }

    protected override void OnQuit()
    {
        var ending = Task.Run(async () =>
        {
            await _teller.End();
            // By a clock that runs ahead all may seem to be over.
            Background.IsNeeded = !_teller.Store.IsEmpty && await TellsWhenClosed();
        });
        ending.Wait(TimeSpan.FromSeconds(LongestEnd));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _teller.Dispose();
        OnRegisterNotificationStateChanged = null;
    }

    /// <summary>Where the desktop shows nothing, the program's own window does, as after a tap.</summary>
    private async void TellDue()
    {
        var unshown = await _teller.TellDue();
        foreach (var notification in unshown)
            OnLocalPushAccepted(Json.Serialize(notification.UserInfo));
        if (unshown.Count > 0)
            Platform.AskForAttention();
    }

    private (List<LocalNotification> Cancelled, List<LocalNotification> Scheduled) FindDifferences(
        IReadOnlyList<LocalNotification> cancelled, IReadOnlyList<LocalNotification> scheduled)
    {
        // Boxed: for keys of a type of their own the runtime would compile both collections in the midst of a frame.
        var wanted = new OrderedDictionary<object, LocalNotification>();
        foreach (var notification in scheduled)
            wanted[new LocalNotification.ValuesIdentity(notification)] = notification;
        var stored = new Dictionary<object, int>();
        foreach (var notification in ScheduledLocalNotifications)
            stored[new LocalNotification.ValuesIdentity(notification)] = notification.Id;

        // One that a clock set right has brought back may say the same as another: only one of them stays.
        var gone = cancelled.Where(notification => GetScheduledLocalNotification(notification.Id) is { } its
            && (object)new LocalNotification.ValuesIdentity(its) is var identity && (!wanted.ContainsKey(identity) || stored[identity] != its.Id)).ToList();
        var added = new List<LocalNotification>();
        foreach (var (identity, notification) in wanted)
        {
            if (stored.TryGetValue(identity, out var id))
                notification.Id = id;
            else
                added.Add(notification);
        }

        return (gone, added);
    }

    /// <summary>0 means that there is none, so it is left out when the numbers begin again.</summary>
    private int NextId()
    {
        var id = PreferencesEx.GetInt(LastIdKey);
        do
            id = id is < 1 or >= MostId ? 1 : id + 1;
        while (GetScheduledLocalNotification(id) != null);
        PreferencesEx.SetInt(LastIdKey, id);
        return id;
    }
}
