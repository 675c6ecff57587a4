/*
 * Lays out and fills a block that shows one day as three rows of bars, on a time axis from a
 * quarter of a day before its first midnight to a quarter after its second. ShowCharts sets the
 * row titles and joins the segments of three days for the chart. Place measures those titles to
 * find the chart's left edge, then puts midnights, rises and sets on the same axis through
 * PlaceOf, with Spread to keep times from touching. Title texts and the widths of the time
 * controls must be set before Place reads them.
 */
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>The day as bars, with a quarter of the days beside it. The Sun's times stand above, the Moon's below.</summary>
public sealed class VisibilityBlock_LineChart : VisibilityBlock
{
    private const float Above = 12, RowHeight = 16, RowSpace = 8, TimeSpace = 4, Gap = 6, FactsHeight = 56;

    // From the template.
    public LineChart Chart { get; set; } = null!;
    public SpriteText[] Titles { get; set; } = [];

    /// <summary>Both midnights.</summary>
    public Control[] Midnights { get; set; } = [];

    private static float ChartTop => Above + LineHeight + TimeSpace;
    private static float ChartHeight => (3 * RowHeight) + (2 * RowSpace);
    private static float FactsTop => ChartTop + ChartHeight + TimeSpace + LineHeight + Side;

    /// <summary>
    /// Adds up what Place stacks, so a change of the layout there belongs here too. The width has
    /// no influence.
    /// </summary>
    public static float ExpectedHeight(float width) => FactsTop + FactsHeight + Side + Twilights.TallestHeight;

    protected override void Place(float width)
    {
        var left = Side;
        foreach (var title in Titles)
            left = Math.Max(left, Side + title.GetTextWidth(title.Text) + GroupSpace);
        (Chart.RowHeight, Chart.RowSpace) = (RowHeight, RowSpace);
        (Chart.BorderMin, Chart.BorderMax, Chart.DesignSize) = (new(WholePixel(left), 0), new(Side, ChartTop), new(0, ChartHeight));
        // The step from row to row is the one LineChart uses for its bars, which keeps a title
        // beside its row.
        for (var i = 0; i < Titles.Length; i++)
            (Titles[i].DesignSize, Titles[i].BorderMax) = (new(left - Side, RowHeight), new(0, ChartTop + (i * (RowHeight + RowSpace))));
        var room = width - left - Side;
        for (var i = 0; i < Midnights.Length; i++)
            (Midnights[i].DesignSize, Midnights[i].BorderMin, Midnights[i].BorderMax) =
                (new(1, ChartHeight), new(WholePixel(left + PlaceOf(i, room)), 0), new(0, ChartTop));

        PlaceTimes(SunTimes, [Today.SunAppearance.Rise, Today.SunAppearance.Set], left, room, Above);
        // No more times than controls, because PlaceTimes takes a control for each time by index.
        Span<double> moon = stackalloc double[Math.Min(Today.MoonAppearances.Count, MoonTimes.Length)];
        for (var i = 0; i < moon.Length; i++)
            moon[i] = Today.MoonAppearances[i].Jd;
        PlaceTimes(MoonTimes, moon, left, room, ChartTop + ChartHeight + TimeSpace);
        DayDuration.BorderMax = new(0, FactsTop);
        Stack(FactsTop, [DarknessTitle, .. Darkness]);
        Twilights.BorderMax = new(Side, FactsTop + FactsHeight + Side);
    }

    /// <summary>Moves texts apart that would touch, as little as possible and not beyond the end.</summary>
    /// <param name="places">Of their left edges.</param>
    internal static void Spread(Span<float> places, ReadOnlySpan<float> widths, float gap, float end)
    {
        // Both neighbours share an overlap: left edges 10 and 20 with widths of 20 and a gap of 6
        // overlap by 16 and become 2 and 28. Only neighbours are compared, so places must come in
        // from left to right.
        for (var i = 1; i < places.Length; i++)
        {
            var overlap = places[i - 1] + widths[i - 1] + gap - places[i];
            if (overlap <= 0)
                continue;
            places[i - 1] -= overlap / 2;
            places[i] += overlap / 2;
        }

        // Going back from the right also settles overlaps that the first pass made by moving a
        // text left. With an end of 100, a text 20 wide at 90 moves to 80, and the one before it
        // must end by 74.
        for (var (i, limit) = (places.Length - 1, end); i >= 0; limit = places[i] - gap, i--)
            places[i] = Math.Min(places[i], limit - widths[i]);
    }

    protected override void ShowCharts(VisibilityInfo yesterday, VisibilityInfo tomorrow)
    {
        string[] titles = ["SUN", "DARKNESS", "MOON"];
        for (var i = 0; i < titles.Length; i++)
            Titles[i].Text = Localization.Localize("CALENDAR_VISIBILITY_" + titles[i]);
        var rows = CalendarInfoBlockHelper.CreateCharts(Today, Day, CalendarInfoBlockHelper.LongLineClamp);
        // The short clamp keeps a neighbour within its own midnights, so it can't reach into this
        // day once shifted. Its segments are appended, and LineChart draws earlier ones on top, so
        // this day's own win.
        AddNeighbour(rows, CalendarInfoBlockHelper.CreateCharts(yesterday, Day.Before, CalendarInfoBlockHelper.ShortLineClamp), -1);
        AddNeighbour(rows, CalendarInfoBlockHelper.CreateCharts(tomorrow, Day.After, CalendarInfoBlockHelper.ShortLineClamp), 1);
        // PlaceOf relies on these limits. Setting Span doesn't make the chart place its bars anew;
        // Show does.
        Chart.Span = (-0.25f, 1.25f);
        Chart.Show(rows);
    }

    /// <summary>What the days beside this one add in the quarters that are shown of them.</summary>
    private static void AddNeighbour(List<ChartSegment>[] rows, List<ChartSegment>[] its, int days)
    {
        for (var i = 0; i < rows.Length; i++)
        {
            foreach (var segment in its[i])
            {
                // Yesterday's 0.7 to 0.9 becomes -0.3 to -0.1 and is cut to -0.25 to -0.1. Its 0.1
                // to 0.5 ends up with the start behind the end and is dropped.
                var (start, end) = (Math.Max(segment.Start + days, -0.25f), Math.Min(segment.End + days, 1.25f));
                if (start < end)
                    rows[i].Add(segment with { Start = start, End = end });
            }
        }
    }

    /// <summary>
    /// The same scale as LineChart.PlaceOf with the span from ShowCharts. In a room of 300 the
    /// midnights stand at 50 and 250, noon at 150.
    /// </summary>
    private static float PlaceOf(double share, float room) => (float)((share + 0.25) / 1.5 * room);

    private void PlaceTimes(CalendarTimeControl[] controls, ReadOnlySpan<double> jds, float left, float room, float top)
    {
        Span<float> places = stackalloc float[jds.Length];
        Span<float> widths = stackalloc float[jds.Length];
        for (var i = 0; i < jds.Length; i++)
        {
            widths[i] = controls[i].DesignSize.X;
            // A time of 0 didn't happen and would land far off the chart. Its index serves as the
            // share instead: a missing sunrise stands at the first midnight, a missing sunset at
            // the second.
            places[i] = left - (widths[i] / 2) + PlaceOf(jds[i] == 0 ? i : Day.ClockShare(jds[i]), room);
        }

        Spread(places, widths, Gap, left + room);
        for (var i = 0; i < controls.Length; i++)
        {
            // Without any, one dash says so.
            controls[i].BorderMin = new(WholePixel(i < places.Length ? places[i] : left + (room / 2)), 0);
            controls[i].BorderMax = new(0, top);
        }
    }
}
