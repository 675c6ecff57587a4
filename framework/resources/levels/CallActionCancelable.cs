namespace Ostrel;

/// <summary>Runs an action when it is called off for the first time.</summary>
public sealed class CallActionCancelable(Action action) : ICancelable
{
    private Action? _action = action;

    public bool IsCanceled => _action == null;

    public void Cancel()
    {
        var run = _action;
        _action = null;
        run?.Invoke();
    }
}
