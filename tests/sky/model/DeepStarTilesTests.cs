using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Xunit;

namespace Ostrel.Tests;

public class DeepStarTilesTests
{
    private const float Arcsecond = MathF.PI / 180 / 3600;

    [Fact]
    public void Each_star_is_found_where_it_stands_and_by_its_number()
    {
        var random = new Random(7);
        IEnumerable<(double Ra, double Dec)> places = Enumerable.Range(0, 3000)
            .Select(i => (Ra: 360 * random.NextDouble(), Dec: i % 10 == 0 ? 89.7 + (0.3 * random.NextDouble()) : Dec(random)))
            .Concat(new (double, double)[] { (0, 12), (359.99999, -12), (10, 90), (10, -90) });
        var stars = places.Select((place, i) => (Number: new TychoNumber(Region(place.Ra, place.Dec), i + 1, (i % 3) + 1), place.Ra, place.Dec,
            Magnitude: 7 + (5 * random.NextSingle()), Bv: random.NextSingle())).ToList();
        var tiles = DeepStarTiles.Read(DeepStarTiles.Pack(stars));
        Assert.Equal(stars.Count, tiles.Count);
        var (found, worst) = (new List<DeepStar>(), 0f);
        foreach (var (number, ra, dec, magnitude, _) in stars)
        {
            var place = (Vector3)SkyUtils.RaDecToWorld(ra / 15, dec);
            tiles.Find(place, 0.01f, 12.1f, found);
            var star = Assert.Single(found, star => tiles.NumberOf(star.Index) == number);
            Assert.Equal(star, tiles.Find(number));
            worst = Math.Max(worst, Vector3.Distance(star.Direction, place));
            Assert.InRange(star.Magnitude, magnitude - 0.021f, magnitude + 0.021f);
        }
        // Half a second each way, and what numbers of 32 bits lose.
        Assert.InRange(worst / Arcsecond, 0, 0.68f);
        Assert.Null(tiles.Find(stars[0].Number with { Star = 12121 }));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(120, 60)]
    [InlineData(200, 88)]
    [InlineData(200, -87.3)]
    [InlineData(359.9, -89.9)]
    public void None_within_reach_is_missed_and_none_beyond_it_taken(double ra, double dec)
    {
        var random = new Random(3);

        // Most of them stand round the poles, where the tiles are wide.
        var stars = Enumerable.Range(0, 12000).Select(i => (Number: new TychoNumber(1, i + 1, 1), Ra: 360 * random.NextDouble(),
            Dec: i % 4 == 0 ? Dec(random) : Math.CopySign(86 + (4 * random.NextDouble()), (i % 2) - 0.5), Magnitude: 7 + (5 * random.NextSingle()), Bv: 0.5f));
        var (tiles, middle, found) = (DeepStarTiles.Read(DeepStarTiles.Pack(stars)), (Vector3)SkyUtils.RaDecToWorld(ra / 15, dec), new List<DeepStar>());
        foreach (var reach in (ReadOnlySpan<float>)[0.02f, 0.04f, 0.05f, 0.2f, 0.7f])
        {
            tiles.Find(middle, reach, 10.02f, found);
            Assert.Equal(tiles.All().Where(star => star.Magnitude < 10.02f && Vector3.Dot(star.Direction, middle) >= MathF.Cos(reach))
                .Select(static star => star.Index), found.Select(static star => star.Index).Order());
        }
    }

    /// <summary>WASP-14, HAT-P-7, XO-1, TrES-2 and KELT-1, which have planets. Places and magnitudes are those of SIMBAD.</summary>
    [Theory]
    [InlineData("1482-882-1", 218.2765, 21.8947, 9.75)]
    [InlineData("3547-1402-1", 292.2473, 47.9695, 10.46)]
    [InlineData("2041-1657-1", 240.5494, 28.1696, 11.19)]
    [InlineData("3549-2811-1", 286.8085, 49.3164, 11.41)]
    [InlineData("2785-2130-1", 0.3622, 39.3838, 10.70)]
    public void The_shipped_ones_stand_where_they_are_known_to_be(string number, double ra, double dec, double magnitude)
    {
        const double NearSeconds = 2, NearMagnitude = 0.25;
        var star = DeepStarTiles.Record(TychoNumber.Read(number)!.Value.Id)!;
        Assert.Equal(number, star.Tycho2);
        Assert.InRange(double.Hypot(((star.Ra * 15) - ra) * Math.Cos(double.DegreesToRadians(dec)), star.Dec - dec) * 3600, 0, NearSeconds);
        Assert.InRange(star.Magnitude, magnitude - NearMagnitude, magnitude + NearMagnitude);
    }

    private static double Dec(Random random) => double.RadiansToDegrees(Math.Asin((2 * random.NextDouble()) - 1));

    /// <summary>Of ten degrees. A tile has no more than four.</summary>
    private static int Region(double ra, double dec) => Math.Abs(dec) > 89 ? 9537 : 1 + ((int)(ra / 10) * 18) + (int)((dec + 90) / 10);
}
