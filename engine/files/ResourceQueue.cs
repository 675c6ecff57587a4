namespace Ostrel;

/// <summary>Reads files on few workers, so that a hundred pictures asked for at once don't hold up the urgent one that follows them.</summary>
internal static class ResourceQueue
{
    private const int Workers = 3;
    private static readonly PriorityQueue<Action, (bool CanWait, long Place)> _waiting = new();
    private static long _count;
    private static int _busy;

    public static void Add(Action read, bool urgent)
    {
        lock (_waiting)
        {
            _waiting.Enqueue(read, (!urgent, _count++));
            if (_busy == Workers)
                return;
            _busy++;
        }
        ThreadPool.UnsafeQueueUserWorkItem(static _ => Work(), null);
    }

    private static void Work()
    {
        while (true)
        {
            Action? read;
            lock (_waiting)
            {
                if (!_waiting.TryDequeue(out read, out _))
                {
                    _busy--;
                    return;
                }
            }
            try
            {
                read();
            }
            catch (Exception e)
            {
                Log.Error("A resource can't be read", e);
            }
        }
    }
}
