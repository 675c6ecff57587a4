namespace Ostrel;

/// <summary>One work of an <see cref="AsyncWorkQueue"/>. Its action gets the callback with which it says that it is done.</summary>
public sealed class AsyncWork(Action<Action> action) : ICancelable
{
    private volatile bool _isCanceled;

    public Action<Action> Action { get; } = action;
    public bool IsCanceled => _isCanceled;
    public void Cancel() => _isCanceled = true;
}
