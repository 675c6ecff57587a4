namespace Ostrel;

/// <summary>The times that a frame sees; a test may set them.</summary>
public static class Clock
{
    private const double LongestDelta = 0.25;

    static Clock() => Engine.OnReset(() =>
    {
        Delta = 0;
        Frame = 0;
        Game = 0;
        SinceScene = 0;
        Real = 0;
    });

    /// <summary>Seconds of this frame, at most 0.25.</summary>
    public static float Delta { get; private set; }

    /// <summary>Number of this frame.</summary>
    public static int Frame { get; private set; }

    /// <summary>Sum of all <see cref="Delta"/>.</summary>
    public static double Game { get; set; }

    /// <summary>The same since the last scene was loaded.</summary>
    public static double SinceScene { get; set; }

    /// <summary>Seconds since the process began, pauses included.</summary>
    public static double Real { get; set; }

    internal static void Advance(double seconds)
    {
        Frame++;
        var delta = Math.Clamp(seconds, 0, LongestDelta);
        Delta = (float)delta;
        Game += delta;
        SinceScene += delta;
        Real += seconds;
    }
}
