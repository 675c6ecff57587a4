namespace Ostrel;

/// <summary>The times that a frame sees; a test may set them.</summary>
public static class Clock
{
    /// <summary>Seconds of this frame, at most 0.25.</summary>
    public static float Delta { get; internal set; }

    /// <summary>Number of this frame.</summary>
    public static int Frame { get; internal set; }

    /// <summary>Sum of all <see cref="Delta"/>.</summary>
    public static double Game { get; set; }

    /// <summary>The same since the last scene was loaded.</summary>
    public static double SinceScene { get; set; }

    /// <summary>Seconds since the process began, pauses included.</summary>
    public static double Real { get; set; }
}
