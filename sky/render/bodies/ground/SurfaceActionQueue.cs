namespace Ostrel.Sky;

/// <summary>Shows and hides the layers of a body one at a time, each after the one before has finished its animation.</summary>
public sealed class SurfaceActionQueue(BaseBody ownerBody)
{
    private readonly List<SurfaceAction> q = [];
    private SurfaceAction? currentAction;
    private int currentPriority;

    public int Count => q.Count;
    public string Description => string.Concat(q);

    /// <summary>What is queued from now on comes after all that waits.</summary>
    public void UpdatePriority() => currentPriority++;

    public void Enqueue(SurfaceAction action)
    {
        if (q.Contains(action) || action.Equals(currentAction))
            return;
        action.priority = currentPriority;
        var place = q.Count;
        while (place > 0 && HasMorePriority(action, q[place - 1]) < 0)
            place--;
        q.Insert(place, action);
    }

    public SurfaceAction Peek() => q[0];

    public SurfaceAction Dequeue()
    {
        var first = q[0];
        q.RemoveAt(0);
        return first;
    }

    /// <summary>Negative when x goes first. Within one switch: extra layers are hidden, main ones change, extra ones are shown.</summary>
    public int HasMorePriority(SurfaceAction x, SurfaceAction y)
    {
        if (x.priority != y.priority)
            return x.priority.CompareTo(y.priority);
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

        for (var k = 0; currentAction != null && k < q.Count; k++)
        {
            if (!currentAction.Reverses(q[k]))
                continue;
            currentAction = Dequeue();
            Start();
        }
    }

    public void Launch()
    {
        if (currentAction == null)
            ProcessActionQueue();
    }

    private int Step(SurfaceAction action) => ownerBody.IsMainSurface(action.SurfaceName) ? 1 : action.Open ? 2 : 0;

    private bool DropOnePair()
    {
        for (var i = 0; i < q.Count; i++)
        {
            var j = q.FindIndex(i + 1, q[i].Reverses);
            if (j < 0)
                continue;
            // The later one stays only when there is something left for it to change.
            if (q[j].Open == ownerBody.SurfaceEnabled(q[j].SurfaceName))
                q.RemoveAt(j);
            q.RemoveAt(i);
            return true;
        }
        return false;
    }

    private void ProcessActionQueue()
    {
        if (!ownerBody.IsReady)
        {
            if (q.Count > 0)
                ownerBody.LaunchQueueWhenReady();
            return;
        }
        if (currentAction is null or { Playing: false } && q.Count > 0)
            currentAction = Dequeue();
        Start();
    }

    private void Start()
    {
        if (currentAction is not { Playing: false } action)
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
        if (currentAction is not { } finished)
            return;
        ownerBody.SurfaceActionFinished(finished);
        currentAction = null;
        ProcessActionQueue();
    }
}
