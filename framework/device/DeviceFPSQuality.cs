namespace Ostrel;

/// <summary>Measures how fast the program runs, and raises or lowers <see cref="Device.DynamicQuality"/> by it.</summary>
/// <remarks>
/// Only steady frames count, and each change wants a fresh measurement. While the program loads or is minimised, at its lower frame rate, nothing moves,
/// and what was measured then says nothing about later.
/// </remarks>
public sealed class DeviceFPSQuality : Component
{
    private const int FullFrameRate = 60;
    private const int HighestQuality = 10;
    private const int FirstQuality = 6;
    private const int Window = 20;

    private double _lastDuration;
    private double _sum;
    private int _count;
    private int _measuredFor;

    /// <summary>Frames per second as last measured; 0 before.</summary>
    public double FPS { get; private set; }

    /// <summary>0 or more forces that quality.</summary>
    public int TestQuality { get; set; } = -1;

    protected override void OnStart() => Device.DynamicQuality = FirstQuality;

    protected override void OnUpdate()
    {
        if (Engine.IsPaused)
            return;
        if (_measuredFor != Engine.FrameRate)
        {
            _measuredFor = Engine.FrameRate;
            Forget();
        }

        Measure(Clock.Delta);
        if (TestQuality >= 0)
        {
            Device.DynamicQuality = TestQuality;
            return;
        }
        if (FPS == 0 || Engine.FrameRate != FullFrameRate)
            return;

        var quality = Device.DynamicQuality;
        if (FPS > 55 && quality < HighestQuality)
            Change(quality + 1, "more");
        else if (FPS < 15 && quality > 0)
            Change(FPS < 5 ? 0 : quality - 1, "less");
    }

    private void Measure(double duration)
    {
        var ratio = duration / _lastDuration;
        var isSteady = duration > 0 && _lastDuration > 0 && ratio is > 0.6 and < 1.6;
        _lastDuration = duration;
        if (!isSteady)
            return;

        _sum += duration;
        _count++;
        if (_count < 5)
            return;
        var rate = _count / _sum;
        if (_count >= Window || rate < 5)
            FPS = rate;
        if (_count < Window)
            return;
        _sum -= _sum / _count;
        _count--;
    }

    private void Change(int quality, string direction)
    {
        Device.DynamicQuality = quality;
        Log.Info($"DynamicQuality {direction} = {quality}");
        Forget();
    }

    private void Forget() => (_sum, _count, FPS) = (0, 0, 0);
}
