using static Ostrel.AstroConstants;

namespace Ostrel.Astronomy.Satellites;

/// <summary>One pass: rise (AOS), set (LOS) and highest point, each of them only if it lies in the span that was searched.</summary>
public sealed record PassData(PassPoint? Aos, PassPoint? Los, PassPoint? Max = null)
{
    private const double MinutesPerDay = 1440;

    /// <summary>The share of a pass in which the satellite is seen, in percent.</summary>
    public static double Availability(IReadOnlyList<PassSegment> segments)
    {
        var (seen, all) = (0.0, 0.0);
        foreach (var segment in segments)
        {
            all += segment.DurationMinutes;
            if (segment.IsVisible)
                seen += segment.DurationMinutes;
        }
        return all > 0 ? 100 * seen / all : 0;
    }

    /// <summary>A pass that was cut at the end of one search, together with its rest from the next. A pass that has its own end stays as it is.</summary>
    public PassData Merge(PassData item) =>
        Los != null ? this : this with { Los = item.Los, Max = Max == null || item.Max?.Elevation > Max?.Elevation ? item.Max : Max };

    /// <summary>Splits the pass, second by second, by what the station sees of it.</summary>
    /// <param name="station">Where one stands.</param>
    /// <param name="orbit">The satellite's.</param>
    /// <param name="from">Minutes; the beginning of a pass that was under way.</param>
    /// <param name="to">Minutes; the end of one that went on.</param>
    public List<PassSegment> CalcPassSegments(Station station, SatelliteOrbit orbit, double from, double to)
    {
        var first = Seconds(Aos?.Minutes ?? from);
        var count = Seconds(Los?.Minutes ?? to) - first;
        var segments = new List<PassSegment>();
        var (start, isVisible) = (0L, false);
        for (var i = 0L; i < count; i++)
        {
            var isVisibleNow = station.IsVisible(orbit.PositionAfter(Minutes(i)));
            if (i > 0 && isVisibleNow != isVisible)
            {
                segments.Add(new(Minutes(start), Minutes(i - 1), isVisible));
                start = i;
            }
            isVisible = isVisibleNow;
        }
        if (count > 0)
            segments.Add(new(Minutes(start), Minutes(count - 1), isVisible));
        return segments;

        // Whole seconds of the calendar, not of the epoch.
        long Seconds(double minutes) => (long)Math.Round((orbit.EpochJdUtc + (minutes / MinutesPerDay)) * SecondsPerDay, MidpointRounding.AwayFromZero);
        double Minutes(long i) => (((double)(first + i) / SecondsPerDay) - orbit.EpochJdUtc) * MinutesPerDay;
    }
}
