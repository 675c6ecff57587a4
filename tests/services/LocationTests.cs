using Xunit;

namespace Ostrel.Tests;

public class LocationTests
{
    [Theory]
    [InlineData(0, 179, 0, -179, 222638.98)]
    [InlineData(60, 0, 60, 1, 55659.746179)]
    [InlineData(-10, 0, 10, 0, 2218925.152296)]
    public void Distances(double latitude1, double longitude1, double latitude2, double longitude2, double metres)
    {
        var (a, b) = (new Location(latitude1, longitude1, 0), new Location(latitude2, longitude2, 0));

        Assert.Equal(metres, Location.Distance(a, b), latitude1 == 60 ? 1e-6 : 0.01);
        Assert.Equal(a.Distance(b), b.Distance(a));
    }

    [Fact]
    public void The_same_place_is_the_one_with_the_same_clock_whatever_its_name()
    {
        Location City(string name, string zone) => new(7, name, name, zone, "Country", 1, 2, 3);

        Assert.Equal(City("A", "Europe/Berlin"), City("B", "Europe/Berlin"));
        Assert.NotEqual(City("A", "Europe/Berlin"), City("A", "Europe/Paris"));
        Assert.False(City("A", "Z") == null);
    }
}
