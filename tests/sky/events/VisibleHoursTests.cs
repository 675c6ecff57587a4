using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>When the events of the shipped calendar can be watched, in UTC.</summary>
public sealed class VisibleHoursTests : IDisposable
{
    private const double Minute = 1 / 1440.0;

    private static readonly Dictionary<string, Location> Places = new()
    {
        ["Greenwich"] = Observatory.Greenwich,
        ["Luxor"] = new(25.687, 32.640, 80, "Africa/Cairo", Location.Type.User),
        ["Sydney"] = new(-33.868, 151.207, 20, "Australia/Sydney", Location.Type.User),
        ["Tokyo"] = new(35.690, 139.692, 40, "Asia/Tokyo", Location.Type.User),
        ["New York"] = new(40.714, -74.006, 10, "America/New_York", Location.Type.User),
    };

    private readonly Observatory _sky = new();

    public void Dispose() => _sky.Dispose();

    [Theory]
    [InlineData("TotalSolarEclipse", 0, "2027-08-02", "Greenwich", "2027-08-02 08:03:35", "2027-08-02 09:59:30", "2027-08-02 09:00:08")]
    [InlineData("TotalSolarEclipse", 0, "2027-08-02", "Luxor", "2027-08-02 08:40:09", "2027-08-02 11:26:24", "2027-08-02 10:05:08")]
    [InlineData("TotalSolarEclipse", 0, "2027-08-02", "Sydney", null, null, null)]
    [InlineData("TotalLunarEclipse", 31, "2028-12-31", "Greenwich", "2028-12-31 15:50:28", "2028-12-31 19:40:11", null)]
    [InlineData("TotalLunarEclipse", 31, "2028-12-31", "Tokyo", "2028-12-31 14:03:53", "2028-12-31 19:40:11", null)]
    [InlineData("TotalLunarEclipse", 31, "2028-12-31", "New York", null, null, null)]
    [InlineData("Opposition", 4, "2027-02-19", "Greenwich", "2027-02-19 17:21:53", "2027-02-20 07:04:32", null)]
    [InlineData("Opposition", 6, "2027-10-18", "Greenwich", "2027-10-17 17:12:07", "2027-10-18 06:26:50", null)]
    [InlineData("MeteorShower", 7, "2027-07-17", "Greenwich", "2027-07-16 23:00", "2027-08-24 22:59", null)]
    [InlineData("MeteorShower", 7, "2027-07-17", "Sydney", null, null, null)]
    public void Events_are_seen_between_published_minutes(string kind, int number, string day, string place, string? from, string? to, string? greatest)
    {
        var location = Places[place];
        var calculator = Observatory.At(location);
        var calendar = new CalendarDataProvider(null) { TimeZone = calculator.TimeZoneInfo };
        var type = Enum.Parse<CalendarEventType>(kind);
        var e = Assert.Single(calendar.GetEvents(Observatory.Jd(day) - 1, 2.5, startDuringPeriod: true), it => it.Type == type && it.Objects![0].Number == number);
        var found = new EventVisibility(null, calculator).Calc(e);
        if (from == null)
        {
            Assert.Null(found);
            return;
        }
        Assert.NotNull(found);
        var (start, end) = (found.Value.Period.Low, found.Value.Period.High);
        Assert.True(Math.Abs(start - Observatory.Jd(from)) < Minute && Math.Abs(end - Observatory.Jd(to!)) < Minute, $"{Observatory.Text(start)} to {Observatory.Text(end)}");
        if (greatest != null)
            Assert.Equal(Observatory.Jd(greatest), found.Value.CulminationJd!.Value, Minute);
    }
}
