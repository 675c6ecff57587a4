namespace Ostrel.Sky;

/// <summary>How much of a path is drawn ("begin") and sampled ("end") on both sides of the present, as shares of its period.</summary>
/// <remarks>What is sampled beyond the drawn part lets a path slide with time without being built anew.</remarks>
public sealed record TrajectorySettings(float PastTailBegin, float PastTailEnd, float FutureTailBegin, float FutureTailEnd)
{
    private const float Margin = 0.1f;

    /// <param name="pastTail">The share of the period that lies in the past; the rest of it lies in the future.</param>
    public TrajectorySettings(float pastTail) : this(pastTail, 0, Margin, 0, Margin) { }

    /// <param name="pastTail">As above; the shifts lengthen each end.</param>
    /// <param name="pastBeginShift">Drawn past.</param>
    /// <param name="pastEndShift">Sampled past.</param>
    /// <param name="futureBeginShift">Drawn future.</param>
    /// <param name="futureEndShift">Sampled future.</param>
    public TrajectorySettings(float pastTail, float pastBeginShift, float pastEndShift, float futureBeginShift, float futureEndShift)
        : this(pastTail + pastBeginShift, pastTail + pastEndShift, 1 - pastTail + futureBeginShift, 1 - pastTail + futureEndShift) { }
}
