namespace Ostrel.Sky;

/// <summary>Shows and hides the layers of a body one at a time, each after the one before has finished its animation.</summary>
public sealed class SurfaceActionQueue(BaseBody ownerBody)
{
    private readonly List<SurfaceAction> _q = [];
    private SurfaceAction? _currentAction;
    private int _currentPriority;

    public int Count => _q.Count;
    public string Description => string.Concat(_q);

    /// <summary>What is queued from now on comes after all that waits.</summary>
    public void UpdatePriority() => _currentPriority++;

    public void Enqueue(SurfaceAction action)
    {
        if (_q.Contains(action) || action.Equals(_currentAction))
            return;
        action.Priority = _currentPriority;
        var place = _q.Count;
        while (place > 0 && HasMorePriority(action, _q[place - 1]) < 0)
            place--;
        _q.Insert(place, action);
    }

    public SurfaceAction Peek() => _q[0];

    public SurfaceAction Dequeue()
    {
        var first = _q[0];
        _q.RemoveAt(0);
        return first;
    }

    /// <summary>Negative when x goes first. Within one switch: extra layers are hidden, main ones change, extra ones are shown.</summary>
    public int HasMorePriority(SurfaceAction x, SurfaceAction y)
    {
        if (x.Priority != y.Priority)
            return x.Priority.CompareTo(y.Priority);
        return Step(x) != Step(y) ? Step(x).CompareTo(Step(y)) : x.Open.CompareTo(y.Open);
    }

    /// <summary>Drops actions that cancel each other out.</summary>
    /// <param name="recursiveLayer">0 from outside.</param>
    public void Optimize(int recursiveLayer)
    {
        if (recursiveLayer == 0)
            Log.Info($"Queue before optimization: {Description}");
        while (DropOnePair())
        { }

        for (var k = 0; _currentAction != null && k < _q.Count; k++)
        {
            if (!_currentAction.Reverses(_q[k]))
                continue;
            _currentAction = Dequeue();
            Start();
        }
    }

    public void Launch()
    {
        if (_currentAction == null)
            ProcessActionQueue();
    }

    private int Step(SurfaceAction action) => ownerBody.IsMainSurface(action.SurfaceName) ? 1 : action.Open ? 2 : 0;

    private bool DropOnePair()
    {
        for (var i = 0; i < _q.Count; i++)
        {
            var j = _q.FindIndex(i + 1, _q[i].Reverses);
            if (j < 0)
                continue;
            // The later one stays only when there is something left for it to change.
            if (_q[j].Open == ownerBody.SurfaceEnabled(_q[j].SurfaceName))
                _q.RemoveAt(j);
            _q.RemoveAt(i);
            return true;
        }
        return false;
    }

    private void ProcessActionQueue()
    {
        if (!ownerBody.IsReady)
        {
            if (_q.Count > 0)
                ownerBody.LaunchQueueWhenReady();
            return;
        }
        if (_currentAction is null or { Playing: false } && _q.Count > 0)
            _currentAction = Dequeue();
        Start();
    }

    private void Start()
    {
        if (_currentAction is not { Playing: false } action)
            return;
        Log.Info($"Launch {action}");
        action.Playing = true;
        if (ownerBody.GetSurface(action.SurfaceName) is not { } surface)
        {
            // It has no template.
            Finish();
            return;
        }
        surface.VisibilityChangeFinished = Finish;
        surface.Launch(action.Open);
    }

    private void Finish()
    {
        if (_currentAction is not { } finished)
            return;
        ownerBody.SurfaceActionFinished(finished);
        _currentAction = null;
        ProcessActionQueue();
    }
}
