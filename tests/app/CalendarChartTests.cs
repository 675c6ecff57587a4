/*
 * Compares the helpers behind the day charts with values worked out by hand, mostly through static
 * calls that need no window. Day makes the span of a London date, At makes Julian dates within it,
 * and the helpers turn these into shares of the day, durations or link types. An hour is therefore
 * 1/24 in the inputs, and a 0 among rises, sets and twilights stands for a moment that does not
 * occur. The test of the Moon's phase lays out a template on the stage instead.
 */
using Ostrel.NoctovaPro;
using Ostrel.Sky.Calendar;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Where the moments of a day stand on its charts, and how they are written.</summary>
public sealed class CalendarChartTests : IDisposable
{
    private static readonly AstronomyTimeZoneInfo _london = AstronomyTimeZoneInfo.FindSystemTimeZoneById("Europe/London");

    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// Half a day is 180 of 360 degrees. The ends are held at 4 and 355, also for shares below 0 or
    /// beyond 1, so infinity gives 355.
    /// </summary>
    [Theory]
    [InlineData(0, 4)]
    [InlineData(0.5, 180)]
    [InlineData(1, 355)]
    [InlineData(-0.01, 4)]
    [InlineData(double.PositiveInfinity, 355)]
    public void A_ring_begins_and_ends_beside_the_gap(double share, float degrees) => Assert.Equal(degrees, CalendarInfoBlockHelper.CircleClamp(share));

    /// <summary>The hands of the clock count, not the hours since midnight.</summary>
    [Theory]
    [InlineData(2027, 10, 31, 16, 35)]
    [InlineData(2027, 3, 28, 19, 26)]
    [InlineData(2027, 6, 21, 12, 0)]
    public void Days_of_23_and_25_hours_have_the_same_dial(int year, int month, int day, int hour, int minute)
    {
        var span = Day(year, month, day);
        // On 28 March 19:26 comes 18 hours and 26 minutes after midnight, which is 0.801 of 23
        // hours; the dial wants 19:26 of 24, or 0.810. The tolerance of 1e-4 is about nine
        // seconds.
        Assert.Equal((hour + (minute / 60.0)) / 24, span.ClockShare(new AstroDate(year, month, day, hour, minute, 0, _london).Jd), 1e-4);
        Assert.Equal((0, 1), (span.ClockShare(span.Start), span.ClockShare(span.End)));
        Assert.Equal(-0.25, span.ClockShare(span.Start - 0.25), 1e-6);
    }

    /// <summary>On the day on which an hour is lost the Sun is up as long as on its neighbours.</summary>
    [Fact]
    public void The_length_of_a_day_is_how_long_the_Sun_is_up()
    {
        var day = Day(2027, 3, 28);
        double At(int hour, int minute) => new AstroDate(2027, 3, 28, hour, minute, 0, _london).Jd;
        Assert.Equal(FormatUtils.TimeToString(12, 40), Length(At(6, 45), At(19, 25)));
        Assert.Equal(FormatUtils.TimeToString(0, 0), CalendarInfoBlockHelper.DayDuration(default, day));
        // A rise of 0 is none, so the Sun is up from midnight, and a set after the end is cut
        // there: the whole 23 hours.
        Assert.Equal(FormatUtils.TimeToString(23, 0), Length(0, day.End + 0.01));
        Assert.Equal(FormatUtils.TimeToString(24, 0),
            CalendarInfoBlockHelper.DayDuration(new() { IsSunAboveHorizon = true }, Day(2027, 6, 21)));

        // Down from 0:20 to 3:50, and from 22:30 to 23:30.
        Assert.Equal(FormatUtils.TimeToString(19, 30), Length(At(3, 50), At(22, 30), At(0, 20), At(23, 30)));

        // In the last case above, the clock skips an hour between 0:20 and 3:50, so the Sun is
        // down for 2:30 and later for 1:00, and 23:00 less 3:30 is 19:30.
        string Length(double rise, double set, double early = 0, double late = 0) => CalendarInfoBlockHelper.DayDuration(
            new() { IsSunAboveHorizon = true, SunAppearance = new(rise, set, 0), EarlySunset = early, LateSunrise = late }, day);
    }

    [Fact]
    public void The_twilight_of_the_evening_before_goes_on_after_midnight()
    {
        var day = Day(2027, 6, 21);
        var its = new VisibilityInfo { MoonAppearances = [], TwilightsOverMidnight = (null, null, new(day.Start - 0.1, day.Start + 0.05)) };
        var light = CalendarInfoBlockHelper.CreateCharts(its, day, CalendarInfoBlockHelper.ShortLineClamp)[0];
        var twilight = Assert.Single(light);
        Assert.Equal((CalendarInfoBlockHelper.AstronomicalColor, 0), (twilight.ColorTag, twilight.Start));
        Assert.Equal(0.05f, twilight.End, 1e-3f);
    }

    /// <summary>Adak on 21 June, and clocks that are as far behind the Sun: astronomical twilight lasts until morning, and only begins at 1:16.</summary>
    [Fact]
    public void In_bright_nights_each_twilight_begins_where_the_lighter_one_ends()
    {
        var day = Day(2027, 6, 21);
        double At(double hour) => day.Start + (hour / 24);
        Assert.Equal([(1.27f, 4), (0, 1.27f)], Light(new()
        {
            AstronomicalTwilight = new(0, At(4), 0, 0),
            TwilightsOverMidnight = (null, new(At(-0.2), At(1.27)), null),
        }));
        // The evening twilight begins at 20 and has no end of its own, so it stops at 22.73, where
        // the one over midnight begins. That one lasts until 24.2 and is cut at 24.
        Assert.Equal([(20, 22.73f), (22.73f, 24)], Light(new()
        {
            AstronomicalTwilight = new(0, 0, At(20), 0),
            TwilightsOverMidnight = (null, new(At(22.73), At(24.2)), null),
        }));

        IEnumerable<(float, float)> Light(VisibilityInfo its) =>
            CalendarInfoBlockHelper.CreateCharts(its with { MoonAppearances = [] }, day, CalendarInfoBlockHelper.ShortLineClamp)[0]
                .Select(static it => (MathF.Round(it.Start * 24, 2), MathF.Round(it.End * 24, 2)));
    }

    /// <summary>
    /// 30 hours after the start is the next day and -10 the day before; 80 and -30 are farther away
    /// and become a dash, as does the next day when fullInfo is false.
    /// </summary>
    [Theory]
    [InlineData(30, true, TextType.PlusOneHref)]
    [InlineData(0, true, TextType.TextHref)]
    [InlineData(12, true, TextType.TextHref)]
    [InlineData(-10, true, TextType.MinusOneHref)]
    [InlineData(-30, true, TextType.Dash)]
    [InlineData(80, true, TextType.Dash)]
    [InlineData(30, false, TextType.Dash)]
    [InlineData(12, false, TextType.TextHref)]
    public void Times_of_other_days_are_marked_or_left_out(double hours, bool fullInfo, TextType type)
    {
        var day = Day(2027, 6, 21);
        Assert.Equal(type, CalendarInfoBlockHelper.GetHrefType(day.Start + (hours / 24), day, fullInfo));
    }

    /// <summary>Beside the picture, in the half of a window that is 900 points wide.</summary>
    [Theory]
    [InlineData("Waning gibbous")]
    [InlineData("Abnehmender Mond")]
    [InlineData("Gibbeuse décroissante")]
    public void The_phase_of_the_Moon_is_told_whole(string phase)
    {
        _stage.Resize(450, 400);
        var home = BaseInterface.Create<BaseInterface>().SceneObject.AddFilling<Control>("panel").SceneObject;
        var block = Resources.Load<Template>("Templates/Calendar/MoonBlock")!.Create(home).Get<MoonCalendarBlock>()!;
        // Font sizes decide how wide the words are, so the styles come before the frames. Below, a
        // line break is allowed, but a cut word is not.
        UIUtils.ChangeStyleRecursively(home, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        block.Phase.Init("Phase", phase);
        _stage.Step(3);
        Assert.Equal(phase, block.Phase.Value.DisplayString.Replace('\n', ' '));
    }

    [Fact]
    public void Arrows_and_texts_that_would_touch_move_apart()
    {
        Assert.Equal((94, 109), VisibilityBlock_CircleChart.SpreadOutArrows(100, 103, 10));
        Assert.Equal((100, 110), VisibilityBlock_CircleChart.SpreadOutArrows(100, 110, 10));
        Assert.Equal((true, false), (CircleChartTimeGrid.IsTaken(1, [47]), CircleChartTimeGrid.IsTaken(1, [56])));

        // Four points apart where six are wanted; and at the end, where only one can give way.
        float[] places = [0, 44];
        VisibilityBlock_LineChart.Spread(places, [40, 40], 6, 200);
        Assert.Equal([-1, 45], places);
        places = [100, 150];
        // The second text ends at 150 + 40 = 190, beyond 180, so it goes back to 140; the first
        // then has to end 6 before that, at 134, and begins at 94.
        VisibilityBlock_LineChart.Spread(places, [40, 40], 6, 180);
        Assert.Equal([94, 140], places);
    }

    /// <summary>
    /// At 640 points the cell stays 90 wide while its height falls from 90 to 40. A window height
    /// of 0 still gives narrow cells about seven tenths of their width: 70 by 49, 54 by 38.
    /// </summary>
    [Theory]
    [InlineData(640, 652, false, 90, 90)]
    [InlineData(640, 552, false, 90, 86)]
    [InlineData(640, 200, false, 90, 40)]
    [InlineData(500, 0, true, 70, 49)]
    [InlineData(500, 550, true, 70, 56)]
    [InlineData(393, 0, true, 54, 38)]
    public void Days_are_as_large_as_the_window_allows(float width, float height, bool isNarrow, float wide, float high) =>
        Assert.Equal(new(wide, high), CalendarGridControl.CellSize(width, height, isNarrow));

    /// <summary>
    /// A moment 0.3 days, or 7.2 hours, after midnight is handed over, so the span has to find its
    /// own start and end.
    /// </summary>
    private static LocalDaySpan Day(int year, int month, int day) => new(new(TimeUtils.StartOfDay(year, month, day, _london) + 0.3, new Location(), _london));
}
