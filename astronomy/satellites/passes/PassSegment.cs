namespace Ostrel.Astronomy.Satellites;

/// <summary>A part of a pass in which the satellite is seen, or is hidden. Minutes after the epoch of the elements.</summary>
public readonly record struct PassSegment
{
    public PassSegment(double start, double stop, bool isVisible)
    {
        if (start > stop)
            throw new ArgumentException("Start time may not exceed stop time");
        (Start, Stop, IsVisible) = (start, stop, isVisible);
    }

    public double Start { get; }
    public double Stop { get; }
    public bool IsVisible { get; }

    /// <summary>The last second counts as a whole one.</summary>
    public double DurationMinutes => Stop - Start + (1 / 60.0);
}
