using System.Collections;

namespace Ostrel;

/// <summary>Brings callbacks and routines from any thread to the main one, where they run in order of arrival at the beginning of the next frame.</summary>
[Order(-800)]
public sealed class Dispatcher : Singleton<Dispatcher>
{
    private static readonly Lock _gate = new();
    private static List<Action> _actions = [];
    private static List<Action> _running = [];

    static Dispatcher() => Engine.OnReset(() =>
    {
        lock (_gate)
            _actions.Clear();
        CurrentThreadId = null;
    });

    /// <summary>The main thread's id; null before the dispatcher was created.</summary>
    public static int? CurrentThreadId { get; private set; }

    /// <summary>Runs the callback in the next frame. Any thread.</summary>
    public static void Add(Action callback)
    {
        if (!HasInstance)
        {
            if (!IsDestroyed && !Engine.IsOver)
                Log.Error("Instance of Dispatcher hasn't been created. Call Dispatcher.Instance.Ensure() in main thread to use Add method");
            return;
        }
        lock (_gate)
            _actions.Add(callback);
    }

    /// <summary>Starts the routine in the next frame, in the dispatcher's care. Any thread.</summary>
    public static void Add(IEnumerator routine) => Add(() => Instance?.Run(routine));

    /// <summary>Does nothing: calling it on <see cref="Singleton{T}.Instance"/> makes the dispatcher exist before other threads need it.</summary>
#pragma warning disable CA1822 // It has to be asked of the instance
    public void Ensure() { }
#pragma warning restore CA1822

    protected override void OnCreate() => CurrentThreadId = Environment.CurrentManagedThreadId;

    protected override void OnUpdate()
    {
        lock (_gate)
        {
            if (_actions.Count == 0)
                return;
            (_actions, _running) = (_running, _actions);
        }
        foreach (var action in _running)
        {
            try
            { action(); }
            catch (Exception e) { Log.Error($"Dispatcher: {e}"); }
        }
        _running.Clear();
    }
}
