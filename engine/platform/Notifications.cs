namespace Ostrel;

/// <summary>Short messages on the user's desktop. Each stands there until it is clicked, an hour at most, also when it has to be shown anew.</summary>
/// <remarks>Usable from any thread. What happens to a message is told on the thread that showed it, if that has a way to be told.</remarks>
public sealed class Notifications
{
    private static readonly TimeSpan _longest = TimeSpan.FromHours(1);

    // The program is about to end.
    private static readonly TimeSpan _longestSettling = TimeSpan.FromSeconds(1);

    private readonly Lock _lock = new();
    private readonly Dictionary<uint, Notice> _standing = [];
    private Task<NoticeService?>? _service;
    private SynchronizationContext? _context;
    private Task _bringing = Task.CompletedTask;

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

        // A clock that was set back must not let it stand for days.
        var latest = WallClock.Utc + _longest;
        var bringing = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        // The desktop may show it, and the program end, before this method goes on.
        _bringing = bringing.Task;
        try
        {
            return await Bring(notice.End < latest ? notice : notice with { End = latest }, isKnown: notice.End != null).ConfigureAwait(false);
        }
        finally
        {
            bringing.SetResult();
        }
    }

    /// <summary>
    /// Ends when the desktop has said what became of the last message, or takes long: a message of which nobody knows couldn't be taken back.
    /// </summary>
    public Task Settle() => Task.WhenAny(_bringing, Task.Delay(_longestSettling));

    /// <summary>Whether the desktop shows messages at all.</summary>
    public async Task<bool> IsPresent() => await Service().ConfigureAwait(false) != null;

    /// <summary>All messages that nobody has clicked. They are closed by the time the task ends, which a slow desktop may delay.</summary>
    public (IReadOnlyList<Notice> Notices, Task Closing) TakeBack() => Close(static _ => true);

    /// <summary>For each moment: closes what has stood long enough.</summary>
    public void Update()
    {
        if (WallClock.Utc >= NextEnd)
            Close(static notice => notice.End <= WallClock.Utc);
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

    private async Task<bool> Bring(Notice notice, bool isKnown) => await Service().ConfigureAwait(false) is { } service
        && await service.Show(notice, isKnown, id => Change(() => _standing[id] = notice)).ConfigureAwait(false);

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
        service.Tapped += (id, token) =>
        {
            // Some desktops leave it standing, and nobody would hear its next tap.
            if (Take(id, token))
                _ = service.Close(id);
        };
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

    /// <returns>False for messages of other programs: everybody hears of every tap.</returns>
    private bool Take(uint id, string? token)
    {
        Notice? tapped = null;
        Change(() => _standing.Remove(id, out tapped));
        if (tapped == null)
            return false;
        if (_context is { } context)
            context.Post(_ => Tell(), null);
        else
            Tell();
        return true;

        void Tell()
        {
            Engine.ComeForward(token);
            Tapped?.Invoke(tapped);
        }
    }

    private void ShowAgain()
    {
        Notice[] gone = [];
        Change(() =>
        {
            gone = [.. _standing.Values];
            _standing.Clear();
        });
        foreach (var notice in gone)
            _ = Bring(notice, isKnown: true);
    }

    private (IReadOnlyList<Notice> Notices, Task Closing) Close(Func<Notice, bool> which)
    {
        KeyValuePair<uint, Notice>[] closed = [];
        Change(() =>
        {
            closed = [.. _standing.Where(one => which(one.Value))];
            foreach (var (id, _) in closed)
                _standing.Remove(id);
        });
        return ([.. closed.Select(one => one.Value)], closed.Length == 0 ? Task.CompletedTask : Hide());

        async Task Hide()
        {
            if (await Service().ConfigureAwait(false) is { } service)
                await Task.WhenAll(closed.Select(one => service.Close(one.Key))).ConfigureAwait(false);
        }
    }

    private void Change(Action change)
    {
        lock (_lock)
        {
            change();
            NextEnd = _standing.Count == 0 ? DateTime.MaxValue : _standing.Values.Min(one => one.End!.Value);
        }
    }
}
