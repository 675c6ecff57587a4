namespace Ostrel.Sky;

/// <summary>One stay above the horizon. Julian dates; 0 is what wasn't found.</summary>
public readonly struct Appearance(double rise, double set, double max) : IEquatable<Appearance>
{
    private const double Millisecond = 1.1574074074074074e-8;

    public readonly double rise = rise;
    public readonly double set = set;

    /// <summary>The highest moment.</summary>
    public readonly double max = max;

    public bool Equals(Appearance other) =>
        Math.Abs(rise - other.rise) < Millisecond && Math.Abs(set - other.set) < Millisecond && Math.Abs(max - other.max) < Millisecond;
    public override bool Equals(object? obj) => obj is Appearance other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(rise, max, set);
}
