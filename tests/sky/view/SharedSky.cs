namespace Ostrel.Tests;

/// <summary>The sky for the tests of a class: each has the scene and the settings anew, but they share what takes long to read.</summary>
public sealed class SharedSky : IDisposable
{
    private RunningSky? _sky;
    private bool _draw;

    /// <param name="jd">Where the clock of the sky stands.</param>
    /// <param name="draw">With pictures.</param>
    /// <param name="now">The real time, on which it depends which satellites are known.</param>
    /// <param name="services">Registers more of them before the sky comes alive.</param>
    internal RunningSky Begin(double jd, bool draw = false, DateTime? now = null, Action? services = null)
    {
        if (_sky is { IsSpoilt: false } && (_draw || !draw))
            _sky.BeginAnew(jd, now, services);
        else
        {
            Dispose();
            (_sky, _draw) = (new(jd, draw: draw, now: now, services: services), draw);
        }
        return _sky;
    }

    /// <summary>After each test.</summary>
    internal void End() => _sky?.End();

    public void Dispose()
    {
        var sky = _sky;
        _sky = null;
        sky?.Dispose();
    }
}
