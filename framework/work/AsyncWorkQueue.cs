namespace Ostrel;

/// <summary>Runs works of the main thread one after the other, each of which ends on a later frame.</summary>
/// <remarks>Belongs to the main thread; only the callbacks that end a work may come from others. A work that never ends blocks the queue.</remarks>
public sealed class AsyncWorkQueue
{
    private readonly Queue<AsyncWork> _works = [];
    private bool _isProcessing;
    private int _workId;

    static AsyncWorkQueue() => Engine.OnReset(() => MainQueue = new AsyncWorkQueue());

    public static AsyncWorkQueue MainQueue { get; private set; } = new();

    /// <summary>Adds a work, which begins at once if no other is running.</summary>
    public AsyncWork? EnqueueWork(Action<Action>? callback)
    {
        var work = callback is null ? null : new AsyncWork(callback);
        if (work is not null)
            _works.Enqueue(work);
        ProcessNextWork();
        return work;
    }

    /// <summary>Drops the works that haven't begun.</summary>
    public void Clear() => _works.Clear();

    public bool IsProcessing() => _isProcessing;

    private void ProcessNextWork()
    {
        while (!_isProcessing)
        {
            var id = _workId = (_workId + 1) % 1_000_000_000;
            AsyncWork? work;
            do
            {
                if (!_works.TryDequeue(out work))
                    return;
            }
            while (work.IsCanceled);

            // Before the call: a work may add the next one from inside.
            _isProcessing = true;
            try
            { work.Action(() => Dispatcher.Add(() => Complete(id))); }
            catch (Exception e)
            {
                Log.Info("AsyncWorkQueue.ProcessNextWork: action crash: " + e.Message + "\n" + e.StackTrace);
                _isProcessing = false;
            }
        }
    }

    /// <summary>Late and second answers carry an old number and change nothing.</summary>
    private void Complete(int id)
    {
        if (id != _workId)
            return;
        _isProcessing = false;
        ProcessNextWork();
    }
}
