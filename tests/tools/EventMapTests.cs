using System.Globalization;
using Ostrel.Content;
using Ostrel.Sky.SkyCalculator;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Places against the zones in which they lie on the map of an event.</summary>
public sealed class EventMapTests
{
    /// <summary>The eclipse over Luxor. Published for these towns: total, 95, 52 and 18 percent, none.</summary>
    [Theory]
    [InlineData("2027-08-02", 25.69, 32.64, "SolarEclipse_7")]
    [InlineData("2027-08-02", 30.04, 31.24, "SolarEclipse_6")]
    [InlineData("2027-08-02", 51.51, -0.13, "SolarEclipse_4")]
    [InlineData("2027-08-02", 55.76, 37.62, "SolarEclipse_2")]
    [InlineData("2027-08-02", -33.92, 18.42, null)]
    // Total in Sydney. Mexico sees nothing of it.
    [InlineData("2028-07-22", -33.87, 151.21, "SolarEclipse_7")]
    [InlineData("2028-07-22", 19.43, -99.13, null)]
    // Its path ends soon after the date line.
    [InlineData("2028-07-22", -50.4, 179.8, "SolarEclipse_7")]
    [InlineData("2028-07-22", -50.4, -179.8, "SolarEclipse_7")]
    // The Moon rises over London after it has entered the shadow, stays up all night in Tokyo, and rises too late in New York.
    [InlineData("2028-12-31", 51.51, -0.13, "LunarEclipse_6")]
    [InlineData("2028-12-31", 35.68, 139.69, "LunarEclipse_7")]
    [InlineData("2028-12-31", 40.71, -74.01, "LunarEclipse_2")]
    // Total in Stuttgart, 97 percent in London.
    [InlineData("1999-08-11", 48.78, 9.18, "SolarEclipse_7")]
    [InlineData("1999-08-11", 51.51, -0.13, "SolarEclipse_6")]
    // In Uganda its path is 20 kilometres wide: total in Gulu, and not quite as near as that to the north and south.
    [InlineData("2013-11-03", 2.77, 32.3, "SolarEclipse_7")]
    [InlineData("2013-11-03", 2.9, 32.3, "SolarEclipse_6")]
    [InlineData("2013-11-03", 2.6, 32.3, "SolarEclipse_6")]
    public void Towns_lie_in_the_zone_of_what_they_see(string day, double latitude, double longitude, string? zone)
    {
        var eclipse = new Almanac(Tdb(day) - 0.5, Tdb(day) + 1.5).AllEclipses().Single();
        Assert.Equal(zone, ZoneOf(EventMaps.Zones(eclipse), latitude, longitude));
    }

    /// <summary>Mars on 14 January 2025: New York saw both moments in the evening, London none.</summary>
    [Theory]
    [InlineData(40.71, -74.01, "Occultation_Grazing")]
    [InlineData(51.51, -0.13, null)]
    public void An_occultation_is_seen_where_it_was(double latitude, double longitude, string? zone)
    {
        var occultation = new Meetings(Tdb("2025-01-13"), Tdb("2025-01-15")).OfMoon().Single(one => one.Type == CalendarEventType.Occultation);
        Assert.Equal(zone, ZoneOf(EventMaps.Zones(occultation).Where(it => it.Look == ZoneLook.Area), latitude, longitude));
    }

    /// <summary>The Moon hides Mercury over the Pacific: where the lines leave the map on one side they come in on the other.</summary>
    [Fact]
    public void Lines_pass_the_date_line_without_a_gap()
    {
        var occultation = new Meetings(Tdb("2025-02-28"), Tdb("2025-03-03")).OfMoon().Single(one => one.Type == CalendarEventType.Occultation);
        var ends = EventMaps.Zones(occultation).Where(it => it.Look != ZoneLook.Area).SelectMany(it => it.Lines).SelectMany(it => (double[])[it[0].X, it[^1].X])
            .Where(static x => x is < 0.005 or > 0.995).ToList();
        Assert.True(ends.Count > 4);
        Assert.All(ends, static x => Assert.True(x is <= 0 or >= 1, $"{x}"));
    }

    /// <summary>At the greatest eclipse of 2027 the path is 258 kilometres wide.</summary>
    [Fact]
    public void The_path_of_totality_is_as_wide_as_published()
    {
        var eclipse = new Almanac(Tdb("2027-08-01"), Tdb("2027-08-04")).AllEclipses().Single();
        var zones = EventMaps.Zones(eclipse).ToList();
        Assert.All(Enumerable.Range(0, 36), i => Assert.Equal("SolarEclipse_7", At(123, i * 10)));
        Assert.Contains(Enumerable.Range(0, 18), i => At(135, i * 10) != "SolarEclipse_7" && At(135, (i * 10) + 180) != "SolarEclipse_7");

        string? At(double kilometres, double azimuth)
        {
            const double Latitude = 25.5;
            const double Longitude = 33.19;
            var (sin, cos) = Math.SinCos(double.DegreesToRadians(azimuth));
            var degrees = kilometres / 111.2;
            return ZoneOf(zones, Latitude + (degrees * cos), Longitude + (degrees * sin / Math.Cos(double.DegreesToRadians(Latitude))));
        }
    }

    /// <summary>Shared cards are square: they leave out what lies more than a hundred degrees from the middle.</summary>
    [Theory]
    [InlineData("2027-02-06")]
    [InlineData("2028-07-22")]
    // Most is seen round the pole, which the picture leaves out.
    [InlineData("2054-09-02")]
    public void The_whole_path_lies_round_the_middle_of_the_picture(string day)
    {
        const double UpperEdge = 0.78;
        var eclipse = new Almanac(Tdb(day) - 0.5, Tdb(day) + 1.5).AllEclipses().Single();
        var zones = EventMaps.Zones(eclipse).ToList();
        var middle = EventMaps.MiddleOf(eclipse, zones);
        Assert.All(zones[^1].Lines.SelectMany(static line => line).Where(static place => place.Y < UpperEdge),
            place => Assert.InRange(Math.Abs(Math.IEEERemainder(place.X - middle, 1)), 0, 0.25));
    }

    /// <summary>From Delhi to Auckland the Moon is up all the time, and the middle lies between them.</summary>
    [Theory]
    [InlineData(77.2)]
    [InlineData(174.8)]
    public void An_eclipse_of_the_Moon_is_shown_where_all_of_it_is_seen(double longitude)
    {
        var eclipse = new Almanac(Tdb("2028-12-30"), Tdb("2029-01-02")).AllEclipses().Single();
        Assert.InRange(Math.Abs(Math.IEEERemainder(Mercator.X(longitude) - EventMaps.MiddleOf(eclipse, []), 1)), 0, 0.25);
    }

    /// <summary>The last one that holds the place.</summary>
    private static string? ZoneOf(IEnumerable<Zone> zones, double latitude, double longitude)
    {
        var (x, y) = (Mercator.X(longitude), Mercator.Y(latitude));
        return zones.LastOrDefault(zone => zone.Lines.Sum(line => Crossings(line, x, y)) % 2 == 1)?.Color;
    }

    private static int Crossings(List<(double X, double Y)> line, double x, double y)
    {
        var count = 0;
        for (var i = 0; i < line.Count; i++)
        {
            var (a, b) = (line[i], line[(i + 1) % line.Count]);
            if (a.Y > y != b.Y > y && x < a.X + ((y - a.Y) / (b.Y - a.Y) * (b.X - a.X)))
                count++;
        }
        return count;
    }

    private static double Tdb(string day) => AstroDate.JDtoTDB(DateTime.Parse(day, CultureInfo.InvariantCulture).ToOADate() + 2415018.5);
}
