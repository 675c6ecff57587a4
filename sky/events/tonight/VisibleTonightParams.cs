using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The question that tonight's list answers: where, how faint, how many nights, which part of the sky, which kinds.</summary>
public sealed class VisibleTonightParams(Location? location, float magnitude, VisibleTonightTimeInterval timeInterval, VisibleTonightArea direction,
    Vector2 directionVec, Vector2 directionVecTolerance, HashSet<SkyObjectType>? skyObjectTypes) : IEquatable<VisibleTonightParams>
{
    private const double MagnitudeTolerance = 0.1;
    private const float DirectionTolerance = 9.99999944e-11f;

    public VisibleTonightParams(VisibleTonightParams other) : this(other.Location, other)
    {
    }

    public VisibleTonightParams(Location? location, VisibleTonightParams other) : this(location, other.Magnitude, other.TimeInterval, other.Direction,
        other.DirectionVec, other.DirectionVecTolerance, other.SkyObjectTypes)
    {
    }

    public Location? Location { get; set; } = location;
    public VisibleTonightTimeInterval TimeInterval { get; set; } = timeInterval;

    /// <summary>The faintest that counts as visible.</summary>
    public float Magnitude { get; set; } = magnitude;
    public VisibleTonightArea Direction { get; set; } = direction;

    /// <summary>Azimuth and altitude, degrees.</summary>
    public Vector2 DirectionVec { get; set; } = directionVec;

    /// <summary>Half the width and half the height of the part of the sky, degrees.</summary>
    public Vector2 DirectionVecTolerance { get; set; } = directionVecTolerance;

    /// <summary>Null: all kinds.</summary>
    public HashSet<SkyObjectType>? SkyObjectTypes { get; set; } = skyObjectTypes;

    public double TimeIntervalJd => TimeInterval switch
    {
        VisibleTonightTimeInterval.OneDay => 1,
        VisibleTonightTimeInterval.ThreeDays => 3,
        VisibleTonightTimeInterval.Week => 7,
        _ => throw new ArgumentOutOfRangeException(nameof(TimeInterval)),
    };

    public static bool operator ==(VisibleTonightParams? left, VisibleTonightParams? right) => left is null ? right is null : left.Equals(right);
    public static bool operator !=(VisibleTonightParams? left, VisibleTonightParams? right) => !(left == right);

    public bool Equals(VisibleTonightParams? other) => other is not null && Equals(Location, other.Location) &&
        Math.Abs((double)(Magnitude - other.Magnitude)) < MagnitudeTolerance && TimeInterval == other.TimeInterval && Direction == other.Direction &&
        Vector2.DistanceSquared(DirectionVec, other.DirectionVec) < DirectionTolerance &&
        Vector2.DistanceSquared(DirectionVecTolerance, other.DirectionVecTolerance) < DirectionTolerance &&
        (SkyObjectTypes == other.SkyObjectTypes || (SkyObjectTypes != null && other.SkyObjectTypes != null && SkyObjectTypes.SetEquals(other.SkyObjectTypes)));

    public override bool Equals(object? obj) => Equals(obj as VisibleTonightParams);

    /// <summary>Leaves out what is compared with a tolerance, so that equal questions always meet in a table.</summary>
    public override int GetHashCode()
    {
        var hash = HashCode.Combine(Location, TimeInterval, Direction);
        foreach (var type in SkyObjectTypes ?? [])
            hash ^= 1 << (int)type;
        return hash;
    }
}
