namespace Ostrel;

/// <summary>
/// Work that other threads, ended waits and finished operations hand to the main thread, run at the beginning of a frame in order of arrival.
/// </summary>
internal static class PostedActions
{
    private static readonly Lock _gate = new();
    private static List<(SendOrPostCallback Action, object? State)> _waiting = [];
    private static List<(SendOrPostCallback Action, object? State)> _running = [];

    static PostedActions() => Engine.OnReset(() =>
    {
        lock (_gate)
            _waiting.Clear();
    });

    /// <summary>Any thread.</summary>
    public static void Add(Action action) => Add(static state => ((Action)state!)(), action);

    /// <summary>Any thread.</summary>
    public static void Add(SendOrPostCallback action, object? state)
    {
        lock (_gate)
            _waiting.Add((action, state));
    }

    /// <summary>Runs what has arrived. What that posts waits a frame.</summary>
    public static void Run()
    {
        lock (_gate)
            (_waiting, _running) = (_running, _waiting);
        foreach (var (action, state) in _running)
        {
            try
            {
                action(state);
            }
            catch (Exception e)
            {
                Engine.Report("Posted action", e);
            }
        }

        _running.Clear();
    }

    /// <summary>Calls a listener now; what it throws is reported.</summary>
    public static void Call(Action listener)
    {
        try
        {
            listener();
        }
        catch (Exception e)
        {
            Engine.Report("Listener", e);
        }
    }
}
