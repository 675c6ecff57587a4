using VisibilityInfo = Ostrel.Sky.Calendar.VisibilityInfo;

namespace Ostrel.NoctovaPro;

/// <summary>The day as rings with a dial round them.</summary>
public sealed class VisibilityBlock_CircleChart : VisibilityBlock
{
    private const float Above = 12, Below = 20;

    // Degrees between two arrows.
    private const int SunArrowMinGap = 12, MoonArrowMinGap = 24;

    // From the template.
    public CircleChart _chart { get; set; } = null!;
    public CircleChartTimeGrid _timeGrid { get; set; } = null!;
    public SpriteText _sunTitle { get; set; } = null!;
    public SpriteText _moonTitle { get; set; } = null!;

    /// <summary>Each a rise first, then a set.</summary>
    public TwoStateControl[] _sunArrows { get; set; } = [];
    public TwoStateControl[] _moonArrows { get; set; } = [];

    /// <summary>Null: as the screen is.</summary>
    public bool? IsNarrow { get; set; }

    /// <summary>A rise and a set, as beside the Sun.</summary>
    protected override int LeastMoonTimes => 2;

    public static float ExpectedHeight(float width, bool? isNarrow = null) =>
        MathF.Ceiling(Above + CalendarInfoBlockHelper.ImageSize(width, isNarrow) + Below + Twilights.TallestHeight);

    protected override void Place(float width)
    {
        var image = WholePixel(CalendarInfoBlockHelper.ImageSize(width, IsNarrow));
        var chart = EvenSize(image - (2 * CircleChartTimeGrid.Reach) - 0.5f);
        (_timeGrid.DesignSize, _timeGrid.BorderMax) = (new(image), new(0, Above));
        _chart.DesignSize = new(chart);
        _timeGrid.Place(chart / 2);
        PlaceArrows(chart / 2);

        // Long names, and the times of the dark hours, would lie over the dial.
        var room = ((width - image) / 2) - Side;
        _dayDuration.DesignSize = _dayDuration.DesignSize with { X = room };
        _darknessTitle.multiline = _darknessTitle.GetTextSizeSimple(_darknessTitle.Text).X > room;
        _darknessTitle.DesignSize = new(room, _darknessTitle.multiline ? 2 * CaptionHeight : CaptionHeight);
        foreach (var period in _darkness)
        {
            period.Fit();
            if (period.DesignSize.X > room)
                period.Fit(inTwoLines: true);
        }

        // Both columns stand in the middle beside it.
        Put(_sunTitle, _sunTimes, _dayDuration);
        Put(_moonTitle, _moonTimes, _darknessTitle, _darkness);
        _twilights.BorderMax = new(Side, Above + image + Below);

        void Put(SpriteText title, Control[] times, Control second, params Control[] more)
        {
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
        half += half % 2;
        return (first - half, second + half);
    }

    protected override void ShowCharts(VisibilityInfo yesterday, VisibilityInfo tomorrow) =>
        _chart.Show(CalendarInfoBlockHelper.CreateCharts(Today, Day, CalendarInfoBlockHelper.CircleClamp));

    private void PlaceArrows(float radius)
    {
        _timeGrid.SetActiveDashes();
        HideAll(_sunArrows);
        HideAll(_moonArrows);
        if (CalendarInfoBlockHelper.GetInterval(Day, Today.SunAppearance.rise, Today.SunAppearance.set, false, CalendarInfoBlockHelper.CircleClamp) is { } sun)
        {
            var (rise, set) = SpreadOutArrows(sun.Start, sun.End, SunArrowMinGap);
            SetArrow(_sunArrows[0], rise, true, radius + CircleChartTimeGrid.DashMiddle);
            SetArrow(_sunArrows[1], set, false, radius + CircleChartTimeGrid.DashMiddle);
            _timeGrid.SetActiveDashes([rise, set]);
        }

        Span<float> places = stackalloc float[Math.Min(Today.MoonAppearances.Count, _moonArrows.Length)];
        for (var i = 0; i < places.Length; i++)
            places[i] = CalendarInfoBlockHelper.CircleClamp(Day.ClockShare(Today.MoonAppearances[i].Jd));
        for (var i = 1; i < places.Length; i++)
            (places[i - 1], places[i]) = SpreadOutArrows(places[i - 1], places[i], MoonArrowMinGap);
        var inside = (radius * (1 - (2 * ((2 * _chart.ringStep) + _chart.ringWidth)))) - CircleChartTimeGrid.DashMiddle;
        for (var i = 0; i < places.Length; i++)
            SetArrow(_moonArrows[i], places[i], Today.MoonAppearances[i].IsRise, inside);
    }

    private static void HideAll(TwoStateControl[] arrows)
    {
        foreach (var arrow in arrows)
            arrow.SceneObject.Active = false;
    }

    private void SetArrow(TwoStateControl arrow, float degrees, bool isRise, float radius)
    {
        if (degrees is < 4 or > 355 || radius <= 0)
            return;
        arrow.SceneObject.Active = true;
        arrow.ChangeState(isRise);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        arrow.BorderMin = new(2 * WholePixel(sin * radius), 2 * WholePixel(cos * radius));
    }
}
