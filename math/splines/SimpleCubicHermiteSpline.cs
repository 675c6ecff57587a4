namespace Ostrel;

/// <summary>A curve through a few keys, each with its value and slope; constant outside of them.</summary>
/// <remarks>A slope counts per unit of x. It remembers the last segment, so that steadily rising or falling x need no search.</remarks>
public sealed class SimpleCubicHermiteSpline
{
    private int _currentInd;

    public SimpleCubicHermiteSpline(SortedList<float, (float y, float slope)>? points) => Points = points ?? [];

    /// <summary>Of two keys at the same x the later one holds.</summary>
    public SimpleCubicHermiteSpline(params (float x, float y, float slope)[]? points)
    {
        Points = [];
        foreach (var (x, y, slope) in points ?? [])
            Points[x] = (y, slope);
    }

    public SortedList<float, (float y, float slope)> Points { get; set; }

    public float Calc(float x)
    {
        var (keys, values) = (Points.Keys, Points.Values);
        var last = keys.Count - 1;
        if (last < 0)
            return 0;
        if (x <= keys[0])
            return values[0].y;
        if (x >= keys[last])
            return values[last].y;

        var i = _currentInd = Segment(x, Math.Min(_currentInd, last));
        var ((ya, ma), (yb, mb)) = (values[i], values[i + 1]);
        var h = keys[i + 1] - keys[i];
        var t = (x - keys[i]) / h;
        return (CubicHermite.H00(t) * ya) + (h * CubicHermite.H10(t) * ma) + (CubicHermite.H01(t) * yb) + (h * CubicHermite.H11(t) * mb);
    }

    /// <summary>The index of the key equal to x, or the complement of the index of the first key above it.</summary>
    public int BinarySearch(float x)
    {
        var (low, high) = (0, Points.Count - 1);
        while (low <= high)
        {
            var middle = low + ((high - low) / 2);
            var key = Points.Keys[middle];
            if (x == key)
                return middle;
            if (x < key)
                high = middle - 1;
            else
                low = middle + 1;
        }

        return ~low;
    }

    // The last segment, its neighbours, then a search.
    private int Segment(float x, int i)
    {
        if (Holds(i, x))
            return i;
        if (Holds(i + 1, x))
            return i + 1;
        if (Holds(i - 1, x))
            return i - 1;
        var found = BinarySearch(x);
        return found >= 0 ? found : ~found - 1;
    }

    private bool Holds(int i, float x) => i >= 0 && i < Points.Count - 1 && Points.Keys[i] <= x && x <= Points.Keys[i + 1];
}
