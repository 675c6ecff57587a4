using Ostrel.NoctovaPro.Settings;
using Ostrel.Service;
using Ostrel.Service.Notification;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Notifications;

/// <summary>Keeps the reminders, and after each change sees to it that the desktop has exactly their messages still to show.</summary>
/// <remarks>Belongs to the main thread. The messages are the only store: from them the reminders come back at the next start.</remarks>
public sealed partial class NotificationProvider : INotificationProvider, IDisposable
{
    private readonly IObjects? _objects = ServiceInitializer.Instance<IObjects>();
    private readonly ICalendarDataProvider? _calendar = ServiceInitializer.Instance<ICalendarDataProvider>();
    private readonly NotificationScript? _script = NotificationScript.Instance;
    private readonly IUpdateManager? _updates = ServiceInitializer.Instance<IUpdateManager>();

    // By their moments.
    private readonly List<Notification> _notifications = [];

    // Ids of messages that only another version understands. They are shown all the same.
    private readonly HashSet<int> _unread = [];

    public NotificationProvider()
    {
        PrepareCustomSound();
        Load();
        _objects?.ObjectsUpdated += OnObjectsUpdated;
        _calendar?.CalendarDataUpdated += OnCalendarDataUpdated;
        _script?.OnRegisterNotificationStateChanged += OnRegistrationChanged;
        _script?.OnLocalNotificationReceived += OnLocalNotificationReceived;

        // The clock alone would be too early: the messages may come back a frame later.
        _script?.OnLocalNotificationsCameAgain += OnClockSetBack;
        _updates?.ClockSetBack += OnClockSetBack;
        Dispatcher.Add(RenewTexts());
    }

    public event Action<Notification>? EventNotificationReceived;

    public Notification[] Notifications
    {
        get
        {
            DropPast();
            return [.. _notifications];
        }
    }

    public Task<bool> Saved => _script?.Saved ?? Task.FromResult(false);

    public Notification? PreparedNotification { get; private set; }

    public void PrepareNotification(SkyObject obj, SkyParams param, NotificationType type) =>
        PreparedNotification = new(Notification.OfObject, param, obj, type);

    public void PrepareNotification(CalendarEvent calendarEvent, SkyParams param) =>
        PreparedNotification = new(Notification.OfEvent, param, calendarEvent,
            _objects == null ? null : calendarEvent.ObjectToSelect(_objects), NotificationType.Event);

    public void Add(Notification notification)
    {
        if (_notifications.Contains(notification))
            return;
        _notifications.Add(notification);
        Change(notification);
    }

    public void Remove(Notification notification)
    {
        _notifications.Remove(notification);
        Change(notification);
    }

    public void RemoveAndAdd(List<Notification>? notificationsToRemove, List<Notification>? notificationsToAdd)
    {
        Notification? changed = null;
        foreach (var gone in notificationsToRemove ?? [])
            if (_notifications.FindIndex(its => IsSame(its, gone)) is >= 0 and var index)
            {
                _notifications.RemoveAt(index);
                changed = gone;
            }

        foreach (var added in notificationsToAdd ?? [])
            if (!_notifications.Contains(added))
                _notifications.Add(changed = added);
        if (changed == null)
            return;
        Order();
        ScheduleSoon();
        EventNotificationReceived?.Invoke(changed);
    }

    public void Update(Notification notification)
    {
        // What was edited in place is its own match, whatever else resembles it.
        var index = _notifications.FindIndex(its => ReferenceEquals(its, notification));
        if (index < 0 && notification.Id > 0)
            index = _notifications.FindIndex(its => its.Id == notification.Id);
        if (index < 0)
            index = _notifications.FindIndex(IsOfTheSame);
        if (index < 0)
        {
            Log.Error("Notification not found!");
            return;
        }

        _notifications[index] = notification;
        Change(notification);

        bool IsOfTheSame(Notification its) => (its.EventKey != null && its.EventKey == notification.EventKey)
            || (its.ObjectKey == notification.ObjectKey && its.Date == notification.Date);
    }

    public bool HasNotification(Notification notification) => _notifications.Contains(notification);

    public void Dispose()
    {
        _objects?.ObjectsUpdated -= OnObjectsUpdated;
        _calendar?.CalendarDataUpdated -= OnCalendarDataUpdated;
        _updates?.ClockSetBack -= OnClockSetBack;
        if (!_script.IsAlive())
            return;
        if (_isDue)
            Schedule();
        _script!.OnRegisterNotificationStateChanged -= OnRegistrationChanged;
        _script.OnLocalNotificationReceived -= OnLocalNotificationReceived;
        _script.OnLocalNotificationsCameAgain -= OnClockSetBack;
    }

    /// <summary>Whoever begins with this version hears the program's own tone; whoever knows the old one keeps it.</summary>
    private static void PrepareCustomSound()
    {
        if (Versions.IsNewVersionLaunch)
            ServiceInitializer.Instance<IReminderSettings>()?.CustomSoundABTest.Value = Versions.PreviousVersion <= new Version(0, 0);
    }

    private void Load()
    {
        // None at the start. After the clock was set back most are.
        var known = _notifications.ToArray();
        foreach (var message in _script?.ScheduledLocalNotifications ?? [])
        {
            try
            {
                var reminder = new Notification(message.Id, Notification.Untyped(message.UserInfo), _calendar, _objects);
                if (reminder.FireDate != null && !known.Any(its => IsSame(its, reminder)))
                    _notifications.Add(reminder);
            }
            catch (FormatException e)
            {
                Log.Error("Load Notifications: exception. " + e.Message);
                _unread.Add(message.Id);
            }
        }

        Order();
        AskForObjects();
    }

    /// <summary>One of a pass never takes the place of the user's own for the same moment.</summary>
    private static bool IsSame(Notification a, Notification b) => a.IsAutomatic == b.IsAutomatic && a.Equals(b);

    /// <summary>The shipped catalogue may lack some that a server knows.</summary>
    private void AskForObjects()
    {
        var absent = _notifications.Where(static its => its.ConnectedObject == null).Select(static its => its.ObjectKey).OfType<(SkyObjectType, int)>();
        if (absent.Distinct().ToList() is { Count: > 0 } wanted)
            _objects.GetServerSkyObjects(wanted, static _ => { });
    }

    private void Order()
    {
        DropPast();
        _notifications.Sort(static (a, b) => a.Param.Jd.CompareTo(b.Param.Jd));
    }

    /// <summary>Those of which the user was told. All others are still stored.</summary>
    private void DropPast()
    {
        var now = WallClock.Utc;
        _notifications.RemoveAll(its => its.FireDate <= now && _script?.GetScheduledLocalNotification(its.Id) == null);
    }

    private void Change(Notification changed)
    {
        _messages.Remove(changed);
        Order();
        Schedule();
        EventNotificationReceived?.Invoke(changed);
    }

    /// <summary>While it ran ahead some were told too early, and are to come again.</summary>
    private void OnClockSetBack()
    {
        Load();
        ScheduleSoon();
        if (_notifications is [var first, ..])
            EventNotificationReceived?.Invoke(first);
    }

    private void OnObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? objects) => FindSubjects();

    private void OnCalendarDataUpdated(object sender, bool success, bool notModified) => FindSubjects();

    private void FindSubjects()
    {
        var (found, isAnyRenamed) = ((Notification?)null, false);
        foreach (var reminder in _notifications)
            if (reminder.FindSubject(_calendar, _objects))
            {
                found = reminder;
                isAnyRenamed |= !reminder.IsAutomatic && Rename(reminder);
            }

        if (isAnyRenamed)
            ScheduleSoon();
        if (found != null)
            EventNotificationReceived?.Invoke(found);
    }
}
