namespace Ostrel;

/// <summary>Short messages on the user's desktop. Each stands there until it is clicked, an hour at most.</summary>
/// <remarks>Usable from any thread. What happens to a message is told on the thread that showed it, if that has a way to be told.</remarks>
public sealed class Notifications
{
    private static readonly TimeSpan _longest = TimeSpan.FromHours(1);

    private readonly Lock _lock = new();
    private readonly Dictionary<uint, (Notice Notice, DateTime End)> _standing = [];
    private Task<NoticeService?>? _service;
    private SynchronizationContext? _context;

    internal Notifications() { }

    /// <summary>The user clicked a message, and the program comes to the front.</summary>
    public event Action<Notice>? Tapped;

    /// <summary>The user's session is over, or the bus has failed. Raised on any thread.</summary>
    public event Action? Ended;

    /// <summary>When the next message goes by itself.</summary>
    public DateTime NextEnd { get; private set; } = DateTime.MaxValue;

    public bool IsAnyStanding => NextEnd != DateTime.MaxValue;

    /// <summary>False where the desktop shows no messages: then the program's own window has to.</summary>
    public async Task<bool> Show(Notice notice)
    {
        _context = SynchronizationContext.Current;
        return await Bring(notice, WallClock.Utc + _longest).ConfigureAwait(false);
    }

    /// <summary>Whether the desktop shows messages at all.</summary>
    public async Task<bool> IsPresent() => await Service().ConfigureAwait(false) != null;

    /// <summary>Closes all messages that nobody has clicked.</summary>
    public async Task<IReadOnlyList<Notice>> TakeBack() => await Close(static _ => true).ConfigureAwait(false);

    /// <summary>For each moment: closes what has stood long enough.</summary>
    public void Update()
    {
        if (WallClock.Utc >= NextEnd)
            _ = Close(static end => end <= WallClock.Utc);
    }

    internal void Clear()
    {
        (Tapped, Ended) = (null, null);
        var service = _service;
        _service = null;
        Change(_standing.Clear);
        if (service is { IsCompletedSuccessfully: true })
            service.Result?.Dispose();
    }

    private async Task<bool> Bring(Notice notice, DateTime end) => await Service().ConfigureAwait(false) is { } service
        && await service.Show(notice, id => Change(() => _standing[id] = (notice, end))).ConfigureAwait(false);

    private async Task<NoticeService?> Service()
    {
        if (!Platform.IsOnDesktop || !OperatingSystem.IsLinux())
            return null;
        Task<NoticeService?> finding;
        lock (_lock)
            finding = _service ??= Find();
        if (await finding.ConfigureAwait(false) is { } service)
            return service;
        // It may come later.
        Forget(finding);
        return null;
    }

    private async Task<NoticeService?> Find()
    {
        // On no account does the library come back to a thread that may be waiting for it.
        if (await Task.Run(NoticeService.Find).ConfigureAwait(false) is not { } service)
            return null;
        service.Tapped += Take;
        service.Closed += id => Change(() => _standing.Remove(id));
        service.Restarted += ShowAgain;
        service.Ended += () =>
        {
            Forget(_service);
            service.Dispose();
            Ended?.Invoke();
        };
        return service;
    }

    private void Forget(Task<NoticeService?>? service)
    {
        lock (_lock)
            if (_service == service)
                _service = null;
    }

    private void Take(uint id, string? token)
    {
        (Notice Notice, DateTime) tapped = default;
        Change(() => _standing.Remove(id, out tapped));
        if (tapped.Notice == null)
            return;
        if (_context is { } context)
            context.Post(_ => Tell(), null);
        else
            Tell();

        void Tell()
        {
            Engine.ComeForward(token);
            Tapped?.Invoke(tapped.Notice);
        }
    }

    private void ShowAgain()
    {
        (Notice Notice, DateTime End)[] gone = [];
        Change(() =>
        {
            gone = [.. _standing.Values];
            _standing.Clear();
        });
        foreach (var (notice, end) in gone)
            _ = Bring(notice, end);
    }

    private async Task<IReadOnlyList<Notice>> Close(Func<DateTime, bool> which)
    {
        (uint Id, Notice Notice)[] closed = [];
        Change(() =>
        {
            closed = [.. _standing.Where(one => which(one.Value.End)).Select(one => (one.Key, one.Value.Notice))];
            foreach (var (id, _) in closed)
                _standing.Remove(id);
        });
        if (closed.Length > 0 && await Service().ConfigureAwait(false) is { } service)
            await Task.WhenAll(closed.Select(one => service.Close(one.Id))).ConfigureAwait(false);
        return [.. closed.Select(one => one.Notice)];
    }

    private void Change(Action change)
    {
        lock (_lock)
        {
            change();
            NextEnd = _standing.Count == 0 ? DateTime.MaxValue : _standing.Values.Min(one => one.End);
        }
    }
}
