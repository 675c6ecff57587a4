namespace Ostrel;

/// <summary>Spans of Julian dates and other numbers: all from <see cref="Low"/> to <see cref="High"/>, both included.</summary>
/// <remarks>Bounds in the wrong order give a negative length, which isn't corrected and meets no other range.</remarks>
public struct DoubleRange(double low, double length) : IEquatable<DoubleRange>
{
    public double Low { readonly get; set; } = low;

    public double Length { readonly get; set; } = length;

    public readonly double High => Low + Length;

    public static DoubleRange CreateFromBounds(double low, double high) => new(low, high - low);

    /// <summary>The common part. Ranges that only touch have one, of length 0.</summary>
    public readonly bool Intersect(DoubleRange range, out DoubleRange res)
    {
        var low = Math.Max(Low, range.Low);
        var high = Math.Min(High, range.High);
        res = low > high ? default : CreateFromBounds(low, high);
        return !(low > high);
    }

    public static bool operator ==(DoubleRange a, DoubleRange b) => a.Low == b.Low && a.Length == b.Length;

    public static bool operator !=(DoubleRange a, DoubleRange b) => !(a == b);

    public readonly bool Equals(DoubleRange range) => this == range;

    public override readonly bool Equals(object? obj) => obj is DoubleRange range && this == range;

    public override readonly int GetHashCode() => Low.GetHashCode() ^ Length.GetHashCode();

    public override readonly string ToString() => $"({Low} ; {High})";
}
