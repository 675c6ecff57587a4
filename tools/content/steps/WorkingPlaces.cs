namespace Ostrel.Content;

/// <summary>Lets as many work at once as there are places; of those who wait the most important one is next.</summary>
internal sealed class WorkingPlaces(int count)
{
    private readonly PriorityQueue<Action, int> _waiting = new();
    private int _free = count;

    public Task<bool> Run(Func<bool> work, int importance)
    {
        var result = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        lock (_waiting)
        {
            _waiting.Enqueue(() => result.SetResult(work()), -importance);
            if (_free == 0)
                return result.Task;
            _free--;
        }

        Task.Run(Work);
        return result.Task;
    }

    private void Work()
    {
        while (Next() is { } work)
            work();
    }

    private Action? Next()
    {
        lock (_waiting)
        {
            if (_waiting.TryDequeue(out var next, out _))
                return next;
            _free++;
            return null;
        }
    }
}
