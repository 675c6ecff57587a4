/*
 * Checks the searches for rises, sets, passes and directions, first on curves whose answers are
 * known by arithmetic and then on real bodies seen from Greenwich. The curve tests hand a function
 * of the Julian date to the calculator and compare moments as fractions of a day after Start. The
 * others go through Observatory.At, and the rise and set found by one call are the input of the
 * next.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Passes of curves and of the sky.</summary>
public sealed class CalculatorTests : IDisposable
{
    private const double Second = 1 / 86400.0;
    /// <summary>
    /// Julian days change at noon, so a date that ends in .5 is a midnight in universal time.
    /// </summary>
    private const double Start = 2461000.5;

    private static readonly CalendarEventObject _polaris = new(SkyObjectType.Star, 11767), _southernCross = new(SkyObjectType.Star, 60718);

    private readonly Observatory _sky = new();

    public void Dispose() => _sky.Dispose();

    // Up from 0.25 to 0.75 of each day, and as high as 1.
    private static double Hill(double jd) => -Math.Cos((jd - Start) * Math.Tau);

    [Fact]
    public void Crossings_lie_on_the_wanted_side_and_are_found_once()
    {
        foreach (var sign in (int[])[1, -1])
        {
            var events = Calculator.CalcEventsForPasses(Hill, null, Start, 3, [CalendarEventType.Rise, CalendarEventType.Set], false, sign)!;
            Assert.Equal([.25, .75, 1.25, 1.75, 2.25, 2.75], events.Select(static e => Math.Round(e.StartDate - Start, 3)));
            // A crossing is found by approximation and may land on either side of zero. Sign 1
            // asks for a moment when the curve is not below it and -1 for one when it is not
            // above, for rises and sets alike.
            Assert.All(events, e => Assert.True(Hill(e.StartDate) * sign >= 0));
        }
        Assert.Equal([CalendarEventType.Rise, CalendarEventType.Culmination, CalendarEventType.Set],
            Calculator.CalcEventsForPasses(Hill, null, Start, 1, null, false, 0)!.Select(static e => e.Type));
        // Cut at noon and at the next one.
        Assert.Equal([CalendarEventType.Set, CalendarEventType.Rise],
            Calculator.CalcEventsForPasses(Hill, null, Start + .5, 1, null, false, 0)!.Select(static e => e.Type));
        // The span runs from one peak to the next, so both passes are cut at their highest point.
        // With the flag set, each cut pass gets a culmination at the border; without it they have
        // none.
        Assert.Equal([CalendarEventType.Culmination, CalendarEventType.Set, CalendarEventType.Rise, CalendarEventType.Culmination],
            Calculator.CalcEventsForPasses(Hill, null, Start + .5, 1, null, true, 0)!.Select(static e => e.Type));
    }

    [Theory]
    // From, days, least height, cut ones too: the passes.
    [InlineData(0, 1, .5, true, new[] { .25, .75 })]
    [InlineData(.4, .2, .5, true, new[] { .4, .6 })]
    [InlineData(.4, .2, .5, false, new double[0])]
    [InlineData(.8, .3, .5, true, new double[0])]
    [InlineData(.5, 1, .5, true, new[] { .5, .75, 1.25, 1.5 })]
    [InlineData(.5, 1, .5, false, new double[0])]
    [InlineData(0, 1, 1.01, true, new double[0])]
    [InlineData(0, .3, .5, true, new double[0])]
    public void Who_stays_up_for_the_whole_span_passes_too(double from, double days, double least, bool clipped, double[] expected)
    {
        // The least height decides whether a pass counts, not where it ends: the curve reaches .5
        // at 1/3 of the day, yet the first row expects .25 to .75. In the last row the span stops
        // at .3, where the curve is only at .31, so the cut pass is too low.
        var passes = Calculator.CalcPasses(Hill, null, Start + from, days, least, clipped, 0, 0)!;
        Assert.Equal(expected, passes.SelectMany(static e => new[] { Math.Round(e.StartDate - Start, 3), Math.Round(e.EndDate - Start, 3) }));
    }

    [Fact]
    public void A_day_without_rise_or_set_is_a_whole_one_or_none()
    {
        var greenwich = Observatory.At(Observatory.Greenwich);
        foreach (var (star, from, to) in ((CalendarEventObject, double, double)[])[(_polaris, Start, Start + 1), (_southernCross, Start + 1, Start)])
        {
            var (rise, set) = greenwich.CalcRiseSetTime(star, Start, takeFirst: true);
            Assert.Equal((0, 0), (rise, set));
            // A pair of zeros means neither rise nor set and can't tell the two cases apart.
            // Clamping looks at the star: one that stays up gets the whole day, one that stays
            // down gets rise and set swapped, an empty span.
            greenwich.ClampRiseSetTime(star, Start, ref rise, ref set);
            Assert.Equal((from, to), (rise, set));
        }
    }

    /// <summary>Saturn at its opposition is up all night, and sets after the day has changed. In April 2027 it is up with the Sun.</summary>
    [Fact]
    public void Planets_that_are_up_while_the_Sun_is_down_count()
    {
        var greenwich = Observatory.At(Observatory.Greenwich);
        List<CalendarEventObject> planets = [CalendarEventObject.Saturn, _polaris, _southernCross];
        // Polaris has no rise or set to compare with the Sun's and must count all the same, while
        // the Southern Cross stays below the horizon.
        Assert.Equal([CalendarEventObject.Saturn, _polaris], greenwich.CalcPlanetsAboveHorizon(planets, Observatory.Jd("2027-10-18")));
        var noon = Observatory.Jd("2027-06-21");
        var (sunRise, sunSet) = greenwich.CalcRiseSetTime(CalendarEventObject.Sun, noon, takeFirst: false);
        Assert.False(greenwich.CalcIsPlanetAbobeHorizon(CalendarEventObject.Sun, noon, sunRise, sunSet));
        // Rises after sunset and sets next morning; the other way round of a planet that rises at four.
        Assert.True(greenwich.CalcIsPlanetAbobeHorizon(CalendarEventObject.Jupiter, Observatory.Jd("2027-11-20"),
            Observatory.Jd("2027-11-20 07:27"), Observatory.Jd("2027-11-20 16:05")));
    }

    /// <summary>The direction turns once in a day, from 350 degrees on.</summary>
    [Theory]
    [InlineData(0, .5, new[] { 9.5 / 360, 10.5 / 360 })]
    [InlineData(180, .5, new[] { 189.5 / 360, 190.5 / 360 })]
    [InlineData(90, 0, new[] { 100.0 / 360, 100.0 / 360 })]
    [InlineData(350, 1, new[] { 0, 1.0 / 360, 359.0 / 360, 1 })]
    public void A_direction_is_met_once_across_north_and_not_opposite_to_it(double target, double tolerance, double[] expected)
    {
        // The direction is 360 * t + 350, so north is met at t = 10/360, and half a degree of
        // tolerance gives 9.5/360 to 10.5/360. Target 350 is met at both ends of the day, which
        // gives two spans cut at its borders.
        var spans = new AzimuthAltitudeInverseCalculator().JdByAzimuth(null!, static jd => ((jd - Start) * 360 + 350) % 360, Start, 1, target, tolerance)!;
        // Zip stops at the shorter sequence, so a missing or surplus span would go unnoticed
        // without this check.
        Assert.Equal(expected.Length, spans.Length * 2);
        Assert.All(spans.SelectMany(static span => new[] { span.Low - Start, span.High - Start }).Zip(expected),
            static it => Assert.Equal(it.Second, it.First, 2 * Second));
    }

    [Fact]
    public void The_Moons_phase_of_a_day_comes_from_its_place()
    {
        var greenwich = Observatory.At(Observatory.Greenwich);
        // New on 6 February 2027, full on the 20th.
        Assert.InRange(Math.Abs(greenwich.CalcMoonPhase(Observatory.Jd("2027-02-06"))), 0, .05);
        Assert.InRange(Math.Abs(greenwich.CalcMoonPhase(Observatory.Jd("2027-02-20"))), .95, 1);
        // The percentages are compared exactly, so the moments lie close to new and full moon; the
        // phase above has a tolerance and gets by with the date.
        Assert.Equal((0, 100),
            (greenwich.CalcMoonPhasePercent(Observatory.Jd("2027-02-06 16:00")), greenwich.CalcMoonPhasePercent(Observatory.Jd("2027-02-20 23:00"))));
    }
}
