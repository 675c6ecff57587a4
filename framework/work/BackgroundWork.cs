/*
 * Pairs an action with a cancel flag, volatile because the main thread sets it while the pool
 * thread reads it.
 */
namespace Ostrel;

/// <summary>One work of a <see cref="BackgroundWorkQueue"/>.</summary>
public sealed class BackgroundWork(Action action) : ICancelable
{
    private volatile bool _isCanceled;

    public Action Action { get; } = action;
    public bool IsCanceled => _isCanceled;
    public void Cancel() => _isCanceled = true;
}
