namespace Ostrel.Sky;

/// <summary>One stay above the horizon. Julian dates; 0 is what wasn't found.</summary>
public readonly struct Appearance(double rise, double set, double max) : IEquatable<Appearance>
{
    private const double Millisecond = 1.1574074074074074e-8;

    public readonly double Rise = rise;
    public readonly double Set = set;

    /// <summary>The highest moment.</summary>
    public readonly double Max = max;

    public bool Equals(Appearance other) =>
        Math.Abs(Rise - other.Rise) < Millisecond && Math.Abs(Set - other.Set) < Millisecond && Math.Abs(Max - other.Max) < Millisecond;
    public override bool Equals(object? obj) => obj is Appearance other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(Rise, Max, Set);
}
