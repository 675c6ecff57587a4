using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The file of hours: used again near its place, and no worse than none when it is broken.</summary>
public sealed class RememberedHoursTests : IDisposable
{
    private readonly Observatory _sky = new();
    private readonly DoubleRange _month = new(Observatory.Jd("2027-02-10"), 30);
    private readonly string _path = Path.Combine(Paths.TemporaryCachePath, "EventVisibility_v3.json");
    private readonly CalendarEvent _mars;

    public RememberedHoursTests()
    {
        _mars = Events().ServerEvents!.Single(e =>
            e.Type == CalendarEventType.Opposition && e.Objects![0] == CalendarEventObject.Mars && e.StartDate > _month.Low && e.StartDate < _month.High);
        Update(Observatory.Greenwich);
    }

    public void Dispose() => _sky.Dispose();

    [Theory]
    // Metres to the north, and the zone.
    [InlineData(4900, "Europe/London", true)]
    [InlineData(5100, "Europe/London", false)]
    [InlineData(1000, "Europe/Paris", false)]
    public void Near_the_place_the_hours_come_from_the_file(double metres, string zone, bool isRemembered)
    {
        Assert.Equal(Observatory.Jd("2027-02-19 17:49:53"), Update(Observatory.Greenwich)[_mars]!.Value.Period.Low, 1 / 1440.0);
        // A mark in the file shows who has read it.
        Mark();
        var place = new Location(Observatory.Greenwich.Latitude + (metres / 110946), 0, 50, zone, Location.Type.User);
        Assert.Equal(isRemembered, Update(place)[_mars]!.Value.Period.Low == 1234);
    }

    /// <summary>Three steps of 3 km lead 9 km away.</summary>
    [Fact]
    public void Small_steps_do_not_add_up()
    {
        Mark();
        Location North(int steps) => new(Observatory.Greenwich.Latitude + (steps * 3000 / 110946.0), 0, 50, "Europe/London", Location.Type.User);
        Assert.Equal([1234, 1234], new[] { 0, 1 }.Select(steps => Update(North(steps))[_mars]!.Value.Period.Low));
        Assert.NotEqual(1234, Update(North(2))[_mars]!.Value.Period.Low);
    }

    [Fact]
    public void A_broken_file_is_computed_anew()
    {
        var whole = File.ReadAllText(_path);
        foreach (var broken in (string[])[whole[..(whole.Length / 2)], "", "[1]",
            whole.Replace("\"StartJd\":2", "\"StartJd\":\"x2"), whole.Replace("\"latitude\":51.48", "\"latitude\":true")])
        {
            File.WriteAllText(_path, broken);
            Assert.Equal(Observatory.Jd("2027-02-19 17:49:53"), Update(Observatory.Greenwich).GetCached(_mars)!.Value.Period.Low, 1 / 1440.0);
            Assert.Equal(whole.Length, File.ReadAllText(_path).Length, 20.0);
        }
    }

    [Fact]
    public void Never_is_remembered_and_a_moved_event_is_not()
    {
        var hours = Update(Observatory.Greenwich);
        var hidden = Events().ServerEvents!.First(e => e.Type == CalendarEventType.NewMoon && e.StartDate > _month.Low);
        Assert.Null(hours.GetCached(hidden));
        Assert.Equal(0, hours.LoadCache()!.Value.EventIdToVisibilityInfo[hidden.Id!].Period.High);
        Assert.NotNull(hours.GetCached(_mars));
        Assert.Null(hours.GetCached(_mars.At(_mars.StartDate + 1, _mars.EndDate + 1)));
    }

    private static DataProvider Events() => new(null, null, AstronomyTimeZoneInfo.Utc);

    private EventVisibility Update(Location place)
    {
        var hours = new EventVisibility(null, Observatory.At(place));
        hours.UpdateCacheForServerEvents(Events(), _month);
        return hours;
    }

    private void Mark()
    {
        var hours = new EventVisibility(null, Observatory.At(Observatory.Greenwich));
        var cache = hours.LoadCache()!.Value;
        cache.EventIdToVisibilityInfo[_mars.Id!] = cache.EventIdToVisibilityInfo[_mars.Id!] with { Period = new(1234, 1) };
        hours.SaveCache(cache.Location, cache.EventIdToVisibilityInfo);
    }
}
