using System.Diagnostics;

namespace Ostrel;

/// <summary>Adds up the time of a piece of work over some frames, and then tells it.</summary>
/// <param name="maxCallCount">Frames.</param>
public sealed class StopwatchInfo(long maxCallCount)
{
    private readonly Stopwatch _stopwatch = new();
    private long _startFrame = Clock.Frame;

    public bool IsComplete => Clock.Frame - _startFrame >= maxCallCount - 1;
    public TimeSpan Elapsed => _stopwatch.Elapsed;

    public void Start() => _stopwatch.Start();

    /// <param name="completion">Told after the last frame, before all begins anew.</param>
    public void Stop(Action<StopwatchInfo>? completion = null)
    {
        _stopwatch.Stop();
        if (!IsComplete)
            return;
        completion?.Invoke(this);
        Reset();
    }

    public void Reset()
    {
        _stopwatch.Reset();
        _startFrame = Clock.Frame;
    }
}
