/*
 * Checks the arithmetic and the texts of Location: distances in metres, equality, degrees written
 * with minutes and seconds, and the way back from typed degrees. The expected values stand in the
 * rows.
 */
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

        // The row at latitude 60 is held to a millionth of a metre, the others to a centimetre.
        // From 179 to -179 is two degrees across the date line, not 358.
        Assert.Equal(metres, Location.Distance(a, b), latitude1 == 60 ? 1e-6 : 0.01);
        // Exactly equal in both directions, with no tolerance.
        Assert.Equal(a.Distance(b), b.Distance(a));
    }

    [Fact]
    public void The_same_place_is_the_one_with_the_same_clock_whatever_its_name()
    {
        // Only name and zone vary; number, country and coordinates stay the same.
        Location City(string name, string zone) => new(7, name, name, zone, "Country", 1, 2, 3);

        Assert.Equal(City("A", "Europe/Berlin"), City("B", "Europe/Berlin"));
        Assert.NotEqual(City("A", "Europe/Berlin"), City("A", "Europe/Paris"));
        Assert.False(City("A", "Z") == null);
    }

    [Theory]
    [InlineData(-33.5, 151.25, "33° 30'S 151° 15'E", "33° 30' 00''S 151° 15' 00''E")]
    [InlineData(5.1, 190, "5° 06'N 170° 00'W", "5° 06' 00''N 170° 00' 00''W")]
    [InlineData(-0.5, -0.0001, "0° 30'S 0° 00'W", "0° 30' 00''S 0° 00' 00''W")]
    [InlineData(-70.67, 51.4799995, "70° 40'S 51° 29'E", "70° 40' 12''S 51° 28' 48''E")]
    [InlineData(9.9999, -9.99, "10° 00'N 9° 59'W", "10° 00' 00''N 9° 59' 24''W")]
    [InlineData(59.99999999999, 0, "60° 00'N 0° 00'E", "60° 00' 00''N 0° 00' 00''E")]
    public void Texts(double latitude, double longitude, string text, string longText)
    {
        using var stage = new Stage(draw: false);
        var place = new Location(latitude, longitude, 0);

        // Rounding must carry: 59.99999999999 becomes 60° 00' and not 59° 60'. A longitude of 190
        // is 170 W, and 51.48 is 28.8 minutes, so 29' short but 28' 48'' long.
        Assert.Equal((text, longText), (place.ToString(), place.ToString(true)));
    }

    /// <summary>
    /// The sign of the degrees holds for the minutes too: -10 and 30 give -10.5. In the other row
    /// 30 minutes are 0.5 and 36 seconds 0.01.
    /// </summary>
    [Theory]
    [InlineData(-10, 30, 0, -10.5)]
    [InlineData(0, 30, 36, 0.51)]
    public void Typed_degrees(int degrees, int minutes, int seconds, double value) => Assert.Equal(value, Location.DegToDec(degrees, minutes, seconds), 1e-12);
}
