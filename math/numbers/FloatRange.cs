namespace Ostrel;

/// <summary>Limits of sliders, zooms and numeric settings: all from <see cref="Low"/> to <see cref="High"/>, both included.</summary>
/// <remarks>Bounds in the wrong order give a negative length, which isn't corrected and meets no other range.</remarks>
public struct FloatRange(float low, float length) : IEquatable<FloatRange>
{
    public float Low { readonly get; set; } = low;

    public float Length { readonly get; set; } = length;

    public readonly float High => Low + Length;

    public static FloatRange CreateFromBounds(float low, float high) => new(low, high - low);

    /// <summary>The common part. Ranges that only touch have one, of length 0.</summary>
    public readonly bool Intersect(FloatRange range, out FloatRange res)
    {
        var low = Math.Max(Low, range.Low);
        var high = Math.Min(High, range.High);
        res = low > high ? default : CreateFromBounds(low, high);
        return !(low > high);
    }

    public static bool operator ==(FloatRange a, FloatRange b) => a.Low == b.Low && a.Length == b.Length;

    public static bool operator !=(FloatRange a, FloatRange b) => !(a == b);

    public readonly bool Equals(FloatRange range) => this == range;

    public override readonly bool Equals(object? obj) => obj is FloatRange range && this == range;

    public override readonly int GetHashCode() => Low.GetHashCode() ^ Length.GetHashCode();

    public override readonly string ToString() => $"({Low} ; {High})";
}
