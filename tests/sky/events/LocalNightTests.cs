/*
 * Checks LocalNight, which tells which night counts as tonight at a given moment and when that
 * night ends. At builds a calculator for a place and takes the Sun from it; the tests pass its
 * time zone, Sun and navigator on to LocalNight.Of and LocalNight.End. One theory tries moments
 * just before and after the change, the other goes through the year 2027 at places from the Arctic
 * to the Antarctic.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Which night is called tonight.</summary>
public sealed class LocalNightTests : TonightTest
{
    /// <summary>The Sun rises in Madrid at 8:33. In Reykjavik it sets at 0:03 and rises at 2:55, in Oslo's far north it stays down.</summary>
    [Theory]
    [InlineData("2027-01-20 07:00", 40.42, -3.7, "Europe/Madrid", 19)]
    [InlineData("2027-01-20 07:05", 40.42, -3.7, "Europe/Madrid", 20)]
    [InlineData("2027-06-22 02:20", 64.15, -21.94, "Atlantic/Reykjavik", 21)]
    [InlineData("2027-06-22 02:30", 64.15, -21.94, "Atlantic/Reykjavik", 22)]
    [InlineData("2026-12-21 10:55", 69.65, 18.96, "Europe/Oslo", 20)]
    [InlineData("2026-12-21 11:05", 69.65, 18.96, "Europe/Oslo", 21)]
    public void Half_an_hour_before_sunrise_it_is_the_coming_one(string utc, double latitude, double longitude, string zoneName, int day)
    {
        var (here, sun) = At(latitude, longitude, zoneName);
        // Madrid's sunrise at 8:33 is 7:33 UTC, so the change comes at 7:03, between the first two
        // rows. Where the Sun stays down, it comes between 11:55 and 12:05 by Oslo's clocks. The
        // small addition keeps a start that was rounded to just under midnight from counting as
        // the day before.
        Assert.Equal(day, new AstroDate(LocalNight.Of(Observatory.Jd(utc), here.TimeZoneInfo!, sun, here.Navigator!) + (Minute / 2), here.TimeZoneInfo!).Day);
    }

    /// <summary>Whoever waits for the end of tonight waits for something to come, and then it is the night after.</summary>
    [Theory]
    [InlineData(40.42, -3.7, "Europe/Madrid")]
    [InlineData(64.15, -21.94, "Atlantic/Reykjavik")]
    [InlineData(65.8, 24.1, "Europe/Helsinki")]
    [InlineData(69.65, 18.96, "Europe/Oslo")]
    [InlineData(78.22, 15.63, "Arctic/Longyearbyen")]
    [InlineData(-77.85, 166.67, "Antarctica/McMurdo")]
    [InlineData(1.87, -157.4, "Pacific/Kiritimati")]
    public void Each_night_ends_with_the_next_one(double latitude, double longitude, string zoneName)
    {
        var (here, sun) = At(latitude, longitude, zoneName);
        var (zone, navigator) = (here.TimeZoneInfo!, here.Navigator!);
        // Each step is 0.03 days, some 43 minutes, short of a full day, so the hour wanders
        // through the whole day about every 33 steps.
        for (var jd = Observatory.Jd("2027-01-01 00:00"); jd < Observatory.Jd("2028-01-01 00:00"); jd += 0.97)
        {
            var night = LocalNight.Of(jd, zone, sun, navigator);
            var end = LocalNight.End(night, zone, sun, navigator);
            Assert.True(end > jd, $"The night of {Observatory.Text(night)} ended at {Observatory.Text(end)}, and at {Observatory.Text(jd)} it is tonight");
            // A moment after the end, tonight must be the night of the next local day. The
            // tolerance, in days, is less than a tenth of a second.
            Assert.Equal(TimeUtils.StartOfNextDay(night, zone), LocalNight.Of(end + (Minute / 60), zone, sun, navigator), 1e-6);
        }
    }

    private static (Calculator Here, SkyObject Sun) At(double latitude, double longitude, string zoneName)
    {
        var here = Observatory.At(new(latitude, longitude, 10, zoneName, Location.Type.User));
        return (here, here.GetSkyObject(CalendarEventObject.Sun)!);
    }
}
