namespace Ostrel;

/// <summary>Work that ends on a later frame.</summary>
public class Operation
{
    private Action? _completed;

    /// <summary>Raised at the beginning of a frame, never inside the call that ended the work. Whoever subscribes later is told in the next frame.</summary>
    public event Action Completed
    {
        add
        {
            if (IsDone)
                PostedActions.Add(value);
            else
                _completed += value;
        }
        remove => _completed -= value;
    }

    public bool IsDone { get; private set; }

    public float Progress { get; protected internal set; }

    /// <summary>The work has ended: the operation is done from the beginning of the next frame. Any thread.</summary>
    protected internal void Finish() => PostedActions.Add(Complete);

    /// <summary>Ends it now. Only at the beginning of a frame.</summary>
    internal void Complete()
    {
        if (IsDone)
            return;
        Progress = 1;
        IsDone = true;
        foreach (var listener in Delegate.EnumerateInvocationList(_completed))
            PostedActions.Call(listener);
        _completed = null;
    }
}
