using System.Diagnostics;

namespace Ostrel;

/// <summary>Adds up the time of a piece of work over some frames, and then tells it.</summary>
/// <param name="maxCallCount">Frames.</param>
public sealed class StopwatchInfo(long maxCallCount)
{
    private readonly Stopwatch stopwatch = new();
    private long startFrame = Clock.Frame;

    public bool IsComplete => Clock.Frame - startFrame >= maxCallCount - 1;
    public TimeSpan Elapsed => stopwatch.Elapsed;

    public void Start() => stopwatch.Start();

    /// <param name="completion">Told after the last frame, before all begins anew.</param>
    public void Stop(Action<StopwatchInfo>? completion = null)
    {
        stopwatch.Stop();
        if (!IsComplete)
            return;
        completion?.Invoke(this);
        Reset();
    }

    public void Reset()
    {
        stopwatch.Reset();
        startFrame = Clock.Frame;
    }
}
