namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>
/// Comets are pushed by their own gas too: where their way leads comes from what pulls at them, and when they pass the Sun from who has seen it.
/// </summary>
public static class Returns
{
    /// <summary>Days by which a return may be moved: further away it is another one.</summary>
    private const double Furthest = 100;

    /// <summary>Moves each revolution, from one far end to the next, to the passage of the Sun that is known for it. The others stay.</summary>
    /// <param name="way">Of a body that comes back, in the order of time.</param>
    /// <param name="passages">Julian dates.</param>
    public static Waypoint[] Move(Waypoint[] way, ReadOnlySpan<double> passages)
    {
        var moved = new List<Waypoint>(way.Length);
        for (var begin = 0; begin < way.Length;)
        {
            // The next far end lies where the body turns back.
            var end = begin + 1;
            while (end < way.Length && (way[end].IsLeaving || !way[end - 1].IsLeaving))
                end++;
            var shift = Shift(way.AsSpan(begin, end - begin), passages);

            // Where a later revolution begins earlier, it counts.
            while (moved.Count > 0 && moved[^1].Date >= way[begin].Date + shift)
                moved.RemoveAt(moved.Count - 1);
            for (; begin < end; begin++)
                moved.Add(way[begin] with { Date = way[begin].Date + shift });
        }

        return [.. moved];
    }

    /// <summary>Puts earlier revolutions before a way. Each follows the orbit that it has at the Sun, from one far end to the next.</summary>
    /// <param name="passages">Where the body was nearest to the Sun, in the order of time.</param>
    /// <param name="way">Of a body that comes back. It begins before its next passage.</param>
    public static Waypoint[] Precede(ReadOnlySpan<Waypoint> passages, Waypoint[] way)
    {
        if (passages.IsEmpty || way.Length == 0)
            return way;
        var whole = new List<Waypoint>(way.Length + (2 * passages.Length) + 1);
        foreach (var passage in passages)
        {
            whole.Add(passage.FarEndBefore);
            whole.Add(passage);
        }

        whole.Add(way[0].FarEndBefore);
        whole.AddRange(way);
        return [.. whole];
    }

    private static double Shift(ReadOnlySpan<Waypoint> revolution, ReadOnlySpan<double> passages)
    {
        var nearest = revolution[0];
        foreach (var waypoint in revolution)
            if (waypoint.Place.LengthSquared < nearest.Place.LengthSquared)
                nearest = waypoint;
        foreach (var passage in passages)
            if (Math.Abs(passage - nearest.PerihelionDate) < Furthest)
                return passage - nearest.PerihelionDate;
        return 0;
    }
}
