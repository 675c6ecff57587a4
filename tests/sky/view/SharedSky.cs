namespace Ostrel.Tests;

/// <summary>The sky for the tests of a class: each has one of its own, and what its hooks threw is its failure.</summary>
public sealed class SharedSky : IDisposable
{
    private RunningSky? _sky;

    /// <param name="jd">Where the clock of the sky stands.</param>
    /// <param name="draw">With pictures.</param>
    /// <param name="now">The real time, on which it depends which satellites are known.</param>
    /// <param name="services">Registers more of them before the sky comes alive.</param>
    /// <param name="scale">Pixels of the screen for each point.</param>
    internal RunningSky Begin(double jd, bool draw = false, DateTime? now = null, Action? services = null, float scale = 1)
    {
        Dispose();
        _sky = new(jd, draw: draw, now: now, services: services, scale: scale);
        return _sky;
    }

    /// <summary>After each test.</summary>
    internal void End()
    {
        try
        {
            _sky?.End();
        }
        finally
        {
            Dispose();
        }
    }

    public void Dispose()
    {
        var sky = _sky;
        _sky = null;
        sky?.Dispose();
    }
}
