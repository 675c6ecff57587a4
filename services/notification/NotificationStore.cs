using System.Text.Json.Nodes;

namespace Ostrel.Service.Notification;

/// <summary>The notifications still to come and those that were missed, in memory and in "local_notifications.json": a closed program reminds too.</summary>
/// <remarks>
/// What was told stays stored for a day: a clock that ran ahead may be set right, as at a login, and then it comes again at its moment.
/// Used by one thread at a time; the file is written beside it. What can't be written is kept for this run and tried again.
/// </remarks>
internal sealed class NotificationStore : IDisposable
{
    private static readonly TimeSpan _untilNextTry = TimeSpan.FromSeconds(10);

    private readonly JsonUserFile<SortedDictionary<int, LocalNotification>> _file =
        new(Path.Combine(Folders.PersistentOfUser, "local_notifications.json"), Read, Write);

    // By their ids.
    private readonly List<LocalNotification> _all = [];

    // Those of the last day that were told or given up.
    private readonly List<LocalNotification> _taken = [];

    // What isn't in the file yet; null stands for one that is gone. Locked, as the writing thread takes from it.
    private readonly Dictionary<int, LocalNotification?> _unsaved = [];
    private Task<bool> _saving;
    private DateTime _nextTry = DateTime.MaxValue;

    public NotificationStore()
    {
        foreach (var notification in _file.Read()?.Values ?? Enumerable.Empty<LocalNotification>())
            (notification.Taken == null ? _all : _taken).Add(notification);
        // The program's folder may have been moved since the last change.
        var isAnyLeft = !IsEmpty;
        _saving = Task.Run(() =>
        {
            DesktopEntries.StartAtLogin(isAnyLeft);
            return true;
        });
    }

    /// <summary>The clock was set right, and <see cref="All"/> has again what was told too early.</summary>
    public event Action? CameAgain;

    public IReadOnlyCollection<LocalNotification> All => _all;

    /// <summary>Nothing is to come, whatever happens to the clock.</summary>
    public bool IsEmpty => _all.Count + _taken.Count == 0;

    /// <summary>Ends when the file has all changes so far, or can't have them: then it is false.</summary>
    public Task<bool> Saved => _saving;

    /// <summary>When <see cref="TakeDue"/> has something to do. Asked anew each time, since a clock that is set right brings back what was missed.</summary>
    public DateTime Next
    {
        get
        {
            var now = WallClock.Utc;
            foreach (var notification in _taken)
                if (notification.ComesAgain(now))
                    // Whoever compares it with the clock may have read that a moment before.
                    return DateTime.MinValue;
            return NextFire is var fire && fire < _nextTry ? fire : _nextTry;
        }
    }

    /// <summary>Of those that were not missed.</summary>
    public DateTime NextFire
    {
        get
        {
            var (now, next) = (WallClock.Utc, DateTime.MaxValue);
            foreach (var notification in _all)
                if (notification.FireDate < next && !notification.IsMissed(now))
                    next = notification.FireDate;
            return next;
        }
    }

    public LocalNotification? Find(int id) => PlaceOf(id) is var place && place < _all.Count && _all[place].Id == id ? _all[place] : null;

    /// <summary>It was told or given up, and isn't to come again.</summary>
    public bool IsTaken(int id) => _taken.Exists(its => its.Id == id);

    /// <summary>Takes the place of an earlier one with the same id. To be saved.</summary>
    public void Add(LocalNotification notification) => Set(notification.Id, notification);

    /// <summary>False when there is none. To be saved.</summary>
    public bool Remove(int id)
    {
        if (Find(id) == null)
            return false;
        Set(id, null);
        return true;
    }

    /// <summary>Those whose moment has come. The file knows it once <see cref="Saved"/> has ended: nobody is told twice.</summary>
    public List<LocalNotification> TakeDue(DateTime now)
    {
        // Among those to come are some that stood on the desktop when another process ended.
        var old = _taken.Concat(_all).Where(its => its.ComesAgain(now) || its.IsForgotten(now)).ToList();
        foreach (var notification in old)
            Set(notification.Id, notification.ComesAgain(now) ? notification.Anew() : null);
        if (old.Exists(its => its.ComesAgain(now)))
            CameAgain?.Invoke();
        var due = _all.Where(its => its.FireDate <= now && !its.IsMissed(now)).OrderBy(static its => its.FireDate).ToList();
        foreach (var notification in due)
            Set(notification.Id, notification.TakenAt(now));
        if (old.Count + due.Count > 0 || now >= _nextTry)
            Save();
        return due;
    }

    /// <inheritdoc cref="Saved"/>
    public Task<bool> Save()
    {
        _nextTry = DateTime.MaxValue;
        return _saving = _saving.ContinueWith(_ => Write(), TaskScheduler.Default);
    }

    /// <summary>Waits for the file.</summary>
    public void Dispose() => _saving.Wait();

    private void Set(int id, LocalNotification? notification)
    {
        var place = PlaceOf(id);
        if (place < _all.Count && _all[place].Id == id)
            _all.RemoveAt(place);
        _taken.RemoveAll(its => its.Id == id);
        if (notification?.Taken != null)
            _taken.Add(notification);
        else if (notification != null)
            _all.Insert(place, notification);
        lock (_unsaved)
            _unsaved[id] = notification;
    }

    /// <summary>Of the first with this id or a higher one. There may be thousands, each of which is looked for.</summary>
    private int PlaceOf(int id)
    {
        var (low, high) = (0, _all.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (_all[middle].Id < id)
                low = middle + 1;
            else
                high = middle;
        }
        return low;
    }

    /// <summary>Another program may have changed others: only what was changed here is brought in.</summary>
    private bool Write()
    {
        Dictionary<int, LocalNotification?> changes;
        lock (_unsaved)
            changes = new(_unsaved);
        if (changes.Count == 0)
            return true;
        var isAnyLeft = false;
        var isSaved = _file.Change(stored =>
        {
            stored ??= [];
            foreach (var (id, notification) in changes)
            {
                if (notification == null)
                    stored.Remove(id);
                else
                    stored[id] = notification;
            }

            isAnyLeft = stored.Count > 0;
            return stored;
        });
        if (!isSaved)
        {
            _nextTry = WallClock.Utc + _untilNextTry;
            return false;
        }

        DesktopEntries.StartAtLogin(isAnyLeft);
        lock (_unsaved)
            foreach (var (id, notification) in changes)
                if (_unsaved.GetValueOrDefault(id) == notification)
                    _unsaved.Remove(id);
        return true;
    }

    private static string Write(SortedDictionary<int, LocalNotification> notifications) =>
        Json.Serialize(notifications.Values.Select(notification => notification.ToDictionary()));

    private static (SortedDictionary<int, LocalNotification>, string? Fault) Read(JsonNode? json)
    {
        var notifications = new SortedDictionary<int, LocalNotification>();
        if (json is not JsonArray list)
            return (notifications, "it holds no list");
        var unread = 0;

        // Thousands would hold up the start.
        foreach (var read in list.ToArray().AsParallel().AsOrdered().Select(static item => LocalNotification.Parse(Json.Plain(item))))
        {
            if (read is { } notification)
                notifications[notification.Id] = notification;
            else
                unread++;
        }

        return (notifications, unread == 0 ? null : $"{unread} of {list.Count} notifications can't be read");
    }
}
