namespace Ostrel.Astronomy.Satellites;

/// <summary>Samples over which a satellite only rises, or only sinks. Minutes and radians.</summary>
internal sealed class TrackEdge
{
    /// <summary>Edges that end farther from the horizon can't belong to a crossing.</summary>
    private const double NearHorizon = 2 * Math.PI / 180;

    public TrackEdge(params ReadOnlySpan<(double Time, double Elevation)> points) => Points.AddRange(points);

    public List<(double Time, double Elevation)> Points { get; } = [];
    public (double Time, double Elevation) First => Points[0];
    public (double Time, double Elevation) Last => Points[^1];
    public bool IsRising => Points.Count > 1 && First.Elevation < Last.Elevation;
    public bool IsFalling => Points.Count > 1 && First.Elevation >= Last.Elevation;

    /// <summary>The highest sample.</summary>
    public (double Time, double Elevation) Top => IsRising ? Last : First;

    /// <summary>Minutes from the highest sample to the one beside it.</summary>
    public double? WidthAtTop => Points.Count < 2 ? null : IsRising ? Last.Time - Points[^2].Time : Points[1].Time - First.Time;

    public bool CrossesHorizon =>
        Math.Max(First.Elevation, Last.Elevation) >= -NearHorizon && Math.Min(First.Elevation, Last.Elevation) <= NearHorizon
        && (Math.Sign(First.Elevation) != Math.Sign(Last.Elevation) || (Points.Count == 1 && First.Elevation == 0));

    public bool IsSameSlope(double elevation) => Points.Count == 1 || (IsRising ? Last.Elevation < elevation : elevation <= Last.Elevation);

    /// <summary>Where a straight line between the samples on both sides meets the horizon.</summary>
    public double EstZero()
    {
        if (Points.Count == 1)
            return First.Time;
        var sign = IsRising ? 1 : -1;
        var after = Points.FindIndex(point => sign * point.Elevation > 0);
        var before = Points.FindLastIndex(point => sign * point.Elevation <= 0);
        if (after < 0 || before < 0)
            return double.NaN;
        var ((t1, e1), (t2, e2)) = (Points[before], Points[after]);
        return t1 + ((t2 - t1) * Math.Abs(e1) / (Math.Abs(e1) + Math.Abs(e2)));
    }
}
