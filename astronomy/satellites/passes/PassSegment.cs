namespace Ostrel.Astronomy.Satellites;

/// <summary>A part of a pass in which the satellite is seen, or is hidden. Minutes after the epoch of the elements.</summary>
public readonly record struct PassSegment(double Start, double Stop, bool IsVisible)
{
    /// <summary>The last second counts as a whole one.</summary>
    public double DurationMinutes => Stop - Start + (1 / 60.0);
}
