namespace Ostrel;

/// <summary>Brings what is posted, and the rest of "async" methods, to the beginning of the main thread's next frame.</summary>
internal sealed class MainThreadContext : SynchronizationContext
{
    public override void Post(SendOrPostCallback d, object? state) => PostedActions.Add(d, state);

    /// <summary>On another thread this waits for the frame.</summary>
    public override void Send(SendOrPostCallback d, object? state)
    {
        if (Current == this)
        {
            d(state);
            return;
        }

        using var done = new ManualResetEventSlim();
        Exception? failure = null;
        PostedActions.Add(() =>
        {
            try
            {
                d(state);
            }
            catch (Exception e)
            {
                failure = e;
            }

            done.Set();
        });
        done.Wait();
        if (failure != null)
            throw new System.Reflection.TargetInvocationException(failure);
    }

    public override SynchronizationContext CreateCopy() => this;
}
