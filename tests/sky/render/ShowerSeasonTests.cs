/*
 * Checks which dates a meteor shower's season contains and how its frequency depends on the peak
 * and the rate. Days are added to 365, the start of the current year, so that a season from day
 * 361 to day 11 can reach over New Year from either side. The last day counts in full: 235.99 is
 * inside, 236 is not.
 */
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class ShowerSeasonTests
{
    // Four years of 365 days, the second being the current one.
    private static readonly double[] _newYears = [0, 365, 730, 1095];

    /// <summary>Days of the year, 0 being 1 January.</summary>
    [Theory]
    [InlineData(361, 11, 2, 1, true)]
    [InlineData(361, 11, 2, 362, true)]
    [InlineData(361, 11, 2, 12, false)]
    [InlineData(361, 11, 2, 200, false)]
    [InlineData(195, 235, 223, 195, true)]
    [InlineData(195, 235, 223, 235.99, true)]
    [InlineData(195, 235, 223, 236, false)]
    [InlineData(100, 100, 100, 100.5, true)]
    [InlineData(100, 100, 100, 150, false)]
    public void It_lasts_from_its_first_day_to_the_end_of_its_last(int start, int finish, int peak, double day, bool isActive) =>
        Assert.Equal(isActive, ShowerSeason.Nearest(_newYears, start, finish, peak, 365 + day).Contains(365 + day));

    [Fact]
    public void The_peak_and_a_high_rate_shorten_the_pauses()
    {
        // The expected values for rates 9 and 100 agree with log10(rate + 1), 1 and 2.004. Twenty
        // days before the peak the factor is exp(-0.5), unless isAtPeak leaves the distance out.
        var season = ShowerSeason.Nearest(_newYears, 195, 235, 223, 365 + 223);
        Assert.Equal(1, season.Frequency(9, 365 + 223, isAtPeak: false), 5);
        Assert.Equal(2.004, season.Frequency(100, 365 + 223, isAtPeak: false), 3);
        Assert.Equal(Math.Exp(-0.5), season.Frequency(9, 365 + 203, isAtPeak: false), 5);
        Assert.Equal(1, season.Frequency(9, 365 + 203, isAtPeak: true), 5);
    }
}
