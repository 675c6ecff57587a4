namespace Ostrel;

/// <summary>Work that ends on a later frame.</summary>
public class Operation
{
    /// <summary>Raised at the beginning of a frame, never inside the call that ended the work.</summary>
    public event Action? Completed;
    public bool IsDone { get; protected internal set; }
    public float Progress { get; protected internal set; }

    internal void RaiseCompleted() => Completed?.Invoke();
}
