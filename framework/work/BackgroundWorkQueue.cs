namespace Ostrel;

/// <summary>
/// Runs works one after the other on a pool thread.
/// What is added during a batch forms the next one, which begins after the main thread's next frame.
/// </summary>
/// <remarks>All members belong to the main thread; works hand their results back through the <see cref="Dispatcher"/>.</remarks>
public sealed class BackgroundWorkQueue
{
    // The batch belongs to the worker while _threadIsActive is set, to the main thread otherwise.
    private Queue<BackgroundWork> _preparingWorks = [];
    private Queue<BackgroundWork> _processingWorks = [];
    private volatile bool _threadIsActive;
    private volatile bool _clearProcessingWorks;

    static BackgroundWorkQueue() => Engine.OnReset(() => MainQueue = new BackgroundWorkQueue());

    public static BackgroundWorkQueue MainQueue { get; private set; } = new();

    public BackgroundWork? EnqueueWork(Action? callback)
    {
        var work = callback is null ? null : new BackgroundWork(callback);
        if (work is not null)
            _preparingWorks.Enqueue(work);
        if (_threadIsActive || _preparingWorks.Count == 0)
            return work;

        (_preparingWorks, _processingWorks) = (_processingWorks, _preparingWorks);
        _clearProcessingWorks = false;
        _threadIsActive = true;
        ThreadPool.UnsafeQueueUserWorkItem(queue => queue.ProcessWorks(), this, preferLocal: false);
        return work;
    }

    /// <summary>Drops all works that haven't begun.</summary>
    public void Clear()
    {
        _preparingWorks.Clear();
        _clearProcessingWorks = true;
    }

    public bool IsProcessing() => _threadIsActive || _preparingWorks.Count > 0;

    private void ProcessWorks()
    {
        while (!_clearProcessingWorks && _processingWorks.TryDequeue(out var work))
        {
            if (work.IsCanceled)
                continue;
            try
            { work.Action(); }
            catch (Exception e) { Log.Error("BackgroundWorkQueue: Exception in work: " + e.Message + " IN " + e.StackTrace); }
        }
        _processingWorks.Clear();
        _threadIsActive = false;
        Dispatcher.Add(() => EnqueueWork(null));
    }
}
