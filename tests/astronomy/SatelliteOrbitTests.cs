using System.Globalization;
using Ostrel.Astronomy.Satellites;
using Xunit;

namespace Ostrel.Tests;

public class SatelliteOrbitTests
{
    private const string Vanguard1 = "1 00005U 58002B   00179.78495062  .00000023  00000-0  28098-4 0  4753";
    private const string Vanguard2 = "2 00005  34.2682 348.7242 1859667 331.7664  19.3264 10.82419157413667";

    /// <summary>A line with the checksum that its digits ask for: some published test cases were edited without it.</summary>
    private static string Summed(string line)
    {
        line = line.PadRight(68)[..68];
        return line + line.Sum(c => char.IsAsciiDigit(c) ? c - '0' : c == '-' ? 1 : 0) % 10;
    }

    private static SatelliteOrbit Orbit(string line1, string line2, EarthModel? earth = null) =>
        new(ElementSet.Parse("", Summed(line1), Summed(line2)), earth ?? EarthModel.Wgs72);

    // Vallado and others 2006, and the two examples of Spacetrack Report No. 3, to 10 m.
    [Theory]
    [InlineData(Vanguard1, Vanguard2, 360, -7154.03120202, -3783.17682504, -3536.19412294, 1e-5)]
    [InlineData("1 08195U 75081A   06176.33215444  .00000099  00000-0  11873-3 0   813",
        "2 08195  64.1586 279.0717 6877146 264.7651  20.2257  2.00491383225656", 1440, 2890.80638268, -15446.43952300, 948.77010176, 1e-5)]
    [InlineData("1 28626U 05008A   06176.46683397 -.00000205  00000-0  10000-3 0  2190",
        "2 28626   0.0019 286.9433 0000335  13.7918  55.6504  1.00270176  4891", 1440, 42119.96263499, -1925.77567263, -0.19827433, 1e-5)]
    [InlineData("1 88888U          80275.98708465  .00073094  13844-3  66816-4 0    87",
        "2 88888  72.8435 115.9689 0086731  52.6988 110.5714 16.05824518  1058", 0, 2328.970, -5995.221, 1719.971, 0.01)]
    [InlineData("1 11801U          80230.29629788  .01431103  00000-0  14311-1      13",
        "2 11801  46.7916 230.4354 7318036  47.4722  10.4117  2.28537848    13", 0, 7473.371, 428.953, 5828.748, 0.01)]
    public void Places_are_the_published_ones(string line1, string line2, double minutes, double x, double y, double z, double toleranceKm)
    {
        var place = Orbit(line1, line2).PositionAfter(minutes);

        Assert.Equal(PropagationError.None, place.Error);
        Assert.InRange((place.PositionKm - new Vector3D(x, y, z)).Length, 0, toleranceKm);
    }

    [Fact]
    public void All_verification_satellites_follow_their_tables_to_a_centimetre()
    {
        var lines = ReferenceData.ReadLines("sgp4/sgp4-ver.tle").Where(line => line[0] != '#').ToArray();
        var blocks = new List<List<double[]>>();
        foreach (var line in ReferenceData.ReadLines("sgp4/tcppver.out"))
        {
            var fields = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (fields[^1] == "xx")
            {
                blocks.Add([]);
            }
            else
            {
                blocks[^1].Add([.. fields.Take(7).Select(field => double.Parse(field, CultureInfo.InvariantCulture))]);
            }
        }

        var (worst, places) = (0.0, 0);
        var errors = new List<string>();
        for (var i = 0; i < blocks.Count; i++)
        {
            var orbit = Orbit(lines[2 * i], lines[2 * i + 1]);
            foreach (var row in blocks[i])
            {
                var place = orbit.PositionAfter(row[0]);
                // Where even the first place fails, the table repeats the last one of the satellite before.
                if (i > 0 && row[1..].SequenceEqual(blocks[i - 1][^1][1..]))
                {
                    Assert.NotEqual(PropagationError.None, place.Error);
                    continue;
                }
                Assert.Equal(PropagationError.None, place.Error);
                worst = Math.Max(worst, (place.PositionKm - new Vector3D(row[1], row[2], row[3])).Length);
                Assert.InRange((place.VelocityKmPerSecond - new Vector3D(row[4], row[5], row[6])).Length, 0, 1e-6);
                places++;
            }

            // A table that ends before its time ends with an error.
            var span = lines[2 * i + 1][69..].Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(field => double.Parse(field, CultureInfo.InvariantCulture)).ToArray();
            var last = blocks[i][^1][0];
            if (last < span[1] - 1e-6 && orbit.PositionAfter(Math.Min(last + span[2], span[1])).Error != PropagationError.None)
            {
                errors.Add(orbit.Elements.CatalogueNumber);
            }
        }
        Assert.Equal((33, 666), (blocks.Count, places));
        Assert.InRange(worst, 0, 1e-5);
        Assert.Equal(["22312", "28350", "28872", "29141", "33333", "33334", "20413"], errors);
    }

    [Fact]
    public void A_place_in_space_stands_over_a_point_of_the_Earth()
    {
        var orbit = Orbit(Vanguard1, Vanguard2);

        var point = orbit.ToGeodetic(orbit.PositionAfter(360));

        Assert.Equal(-23.7, point.LatitudeDegrees, 0.1);
        Assert.Equal(-81.1, point.LongitudeDegrees, 0.1);
        Assert.Equal(2457, point.AltitudeKm, 1.0);
    }

    [Fact]
    public void A_place_does_not_depend_on_what_was_asked_before()
    {
        const string Line1 = "1 08195U 75081A   06176.33215444  .00000099  00000-0  11873-3 0   813";
        const string Line2 = "2 08195  64.1586 279.0717 6877146 264.7651  20.2257  2.00491383225656";
        var wandering = Orbit(Line1, Line2);
        foreach (var minutes in new[] { 5000.0, 1500, -3000, 9000, 100, 0 })
        {
            Assert.Equal(Orbit(Line1, Line2).PositionAfter(minutes), wandering.PositionAfter(minutes));
        }
    }

    [Theory]
    [InlineData("1 00005U 58002B   00179.78495062  .00000023  00000-0  28098-4 0  475", Vanguard2, "has 68 characters")]
    [InlineData(Vanguard1, null, "has 0 characters")]
    [InlineData("1 00005U 58002B   00179.78495063  .00000023  00000-0  28098-4 0  4753", Vanguard2, "checksum")]
    [InlineData(Vanguard2, Vanguard1, "doesn't begin with its number")]
    [InlineData(Vanguard1, "2 00005  34.2682 348.7242 18S9667 331.7664  19.3264 10.82419157413662", "eccentricity \"18S9667\"")]
    [InlineData(Vanguard1, "2 00005  34.2682 348.7242 1859667 331.7664  19.3264  0.00000000413669", "mean motion")]
    [InlineData(Vanguard1, "2 00006  34.2682 348.7242 1859667 331.7664  19.3264 10.82419157413668", "different satellites")]
    public void A_damaged_element_line_is_refused_with_the_reason(string line1, string? line2, string reason)
    {
        Assert.False(ElementSet.TryParse("", line1, line2, out _, out var message));
        Assert.Contains(reason, message);
    }
}
