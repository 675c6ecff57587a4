/*
 * Lays out the day's light as a round chart inside a dial, with the Sun's times in one column, the
 * Moon's and the darkness in the other, and twilights below. The base class fills in the texts and
 * calls ShowCharts from Init; its OnLayout calls Place when width or orientation differ from the
 * last placing, or after a new Init. Place sizes the dial first, since the arrows need the chart's
 * radius and the columns need the room left beside it. Angles are degrees of the dial, made from
 * moments by the shared helper.
 */
using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>The day as rings with a dial round them.</summary>
public sealed class VisibilityBlock_CircleChart : VisibilityBlock
{
    private const float Above = 12, Below = 20;

    // Degrees between two arrows.
    private const int SunArrowMinGap = 12, MoonArrowMinGap = 24;

    // From the template.
    public CircleChart Chart { get; set; } = null!;
    public CircleChartTimeGrid TimeGrid { get; set; } = null!;
    public SpriteText SunTitle { get; set; } = null!;
    public SpriteText MoonTitle { get; set; } = null!;

    /// <summary>Each a rise first, then a set.</summary>
    public TwoStateControl[] SunArrows { get; set; } = [];
    public TwoStateControl[] MoonArrows { get; set; } = [];

    /// <summary>Null: as the screen is.</summary>
    public bool? IsNarrow { get; set; }

    /// <summary>A rise and a set, as beside the Sun.</summary>
    protected override int LeastMoonTimes => 2;

    /// <summary>
    /// Counts the twilights at their tallest, so the height suffices whether they take one line or
    /// two. The other terms match those in Place, so a change to one belongs in both.
    /// </summary>
    public static float ExpectedHeight(float width, bool? isNarrow = null) =>
        MathF.Ceiling(Above + CalendarInfoBlockHelper.ImageSize(width, isNarrow) + Below + Twilights.TallestHeight);

    protected override void Place(float width)
    {
        var image = WholePixel(CalendarInfoBlockHelper.ImageSize(width, IsNarrow));
        // The dial takes its reach from both sides of the image, and the chart gets what is left.
        var chart = EvenSize(image - (2 * CircleChartTimeGrid.Reach) - 0.5f);
        (TimeGrid.DesignSize, TimeGrid.BorderMax) = (new(image), new(0, Above));
        Chart.DesignSize = new(chart);
        TimeGrid.Place(chart / 2);
        PlaceArrows(chart / 2);

        // Long names, and the times of the dark hours, would lie over the dial.
        var room = ((width - image) / 2) - Side;
        // What one side has beside the centred image, less the margin: (375 - 195) / 2 - 20 = 70.
        DayDuration.DesignSize = DayDuration.DesignSize with { X = room };
        DarknessTitle.Multiline = DarknessTitle.GetTextSizeSimple(DarknessTitle.Text).X > room;
        DarknessTitle.DesignSize = new(room, DarknessTitle.Multiline ? 2 * CaptionHeight : CaptionHeight);
        foreach (var period in Darkness)
        {
            // Back to one line first, so that the width compared is not that of an earlier layout
            // in two lines.
            period.Fit();
            if (period.DesignSize.X > room)
                period.Fit(inTwoLines: true);
        }

        // Both columns stand in the middle beside it.
        Put(SunTitle, SunTimes, DayDuration);
        Put(MoonTitle, MoonTimes, DarknessTitle, Darkness);
        Twilights.BorderMax = new(Side, Above + image + Below);

        void Put(SpriteText title, Control[] times, Control second, params Control[] more)
        {
            // The first pass from zero only finds the height of the column, without hidden lines;
            // the second puts it where it is centred on the image.
            var height = Stack(Stack(Stack(0, title), times) + GroupSpace, [second, .. more]);
            var top = WholePixel(Above + ((image - height) / 2));
            Stack(Stack(Stack(top, title), times) + GroupSpace, [second, .. more]);
        }
    }

    /// <summary>Two that stand closer than the gap move apart by half of it, each by a whole even number of degrees.</summary>
    internal static (float First, float Second) SpreadOutArrows(float first, float second, int gap)
    {
        if (Math.Abs(first - second) >= gap)
            return (first, second);
        var half = gap / 2;
        // Rounds an odd half up to an even one: a gap of 10 gives 6. With a gap of 12, 100 and 104
        // become 94 and 110.
        half += half % 2;
        return (first - half, second + half);
    }

    /// <summary>
    /// The rings need only Today and Day, which Init has set before this call; the neighbouring
    /// days are not used.
    /// </summary>
    protected override void ShowCharts(VisibilityInfo yesterday, VisibilityInfo tomorrow) =>
        Chart.Show(CalendarInfoBlockHelper.CreateCharts(Today, Day, CalendarInfoBlockHelper.CircleClamp));

    private void PlaceArrows(float radius)
    {
        // Clears what the last placing left, because a day without an interval for the Sun sets no
        // dashes or arrows of its own.
        TimeGrid.SetActiveDashes();
        HideAll(SunArrows);
        HideAll(MoonArrows);
        if (CalendarInfoBlockHelper.GetInterval(Day, Today.SunAppearance.Rise, Today.SunAppearance.Set, false, CalendarInfoBlockHelper.CircleClamp) is { } sun)
        {
            var (rise, set) = SpreadOutArrows(sun.Start, sun.End, SunArrowMinGap);
            SetArrow(SunArrows[0], rise, true, radius + CircleChartTimeGrid.DashMiddle);
            SetArrow(SunArrows[1], set, false, radius + CircleChartTimeGrid.DashMiddle);
            TimeGrid.SetActiveDashes([rise, set]);
        }

        // Bounded by both events and arrows, so the indexes below are valid for each.
        Span<float> places = stackalloc float[Math.Min(Today.MoonAppearances.Count, MoonArrows.Length)];
        for (var i = 0; i < places.Length; i++)
            places[i] = CalendarInfoBlockHelper.CircleClamp(Day.ClockShare(Today.MoonAppearances[i].Jd));
        // Each pair starts from the places already moved by the pair before: 100, 110 and 300
        // become 88, 122 and 300.
        for (var i = 1; i < places.Length; i++)
            (places[i - 1], places[i]) = SpreadOutArrows(places[i - 1], places[i], MoonArrowMinGap);
        // The Moon's arrows stand within the rings. With a step of 0.1 and a width of 0.08, 1 - 2
        // × 0.28 leaves 0.44 of the radius, less the dash distance.
        var inside = (radius * (1 - (2 * ((2 * Chart.RingStep) + Chart.RingWidth)))) - CircleChartTimeGrid.DashMiddle;
        for (var i = 0; i < places.Length; i++)
            SetArrow(MoonArrows[i], places[i], Today.MoonAppearances[i].IsRise, inside);
    }

    private static void HideAll(TwoStateControl[] arrows)
    {
        foreach (var arrow in arrows)
            arrow.SceneObject.Active = false;
    }

    private void SetArrow(TwoStateControl arrow, float degrees, bool isRise, float radius)
    {
        // Near the top of the dial, or without a positive radius, the arrow stays hidden as
        // HideAll left it; 4 and 355 themselves are still shown.
        if (degrees is < 4 or > 355 || radius <= 0)
            return;
        arrow.SceneObject.Active = true;
        arrow.ChangeState(isRise);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        // Zero degrees points up and 90 to the right. A control anchored in the middle moves by
        // half of its border, hence the doubling, done after rounding so that the movement itself
        // is in whole pixels.
        arrow.BorderMin = new(2 * WholePixel(sin * radius), 2 * WholePixel(cos * radius));
    }
}
