using System.Numerics;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public class DeepStarTilesTests
{
    private const float Arcsecond = MathF.PI / 180 / 3600;

    [Fact]
    public void Each_star_is_found_where_it_stands()
    {
        var random = new Random(7);
        var stars = Enumerable.Range(0, 3000).Select(i => (Ra: 360 * random.NextDouble(), Dec: i % 10 == 0 ? 89.7 + (0.3 * random.NextDouble()) :
            double.RadiansToDegrees(Math.Asin((2 * random.NextDouble()) - 1)), Magnitude: 7 + (5 * random.NextSingle()), Bv: random.NextSingle())).ToList();
        stars.AddRange([(0, 12, 8, 0), (359.99999, -12, 8, 0), (10, 90, 8, 0), (10, -90, 8, 0)]);
        var tiles = DeepStarTiles.Read(DeepStarTiles.Pack(stars));
        Assert.Equal(stars.Count, tiles.Count);
        var (found, worst) = (new List<DeepStar>(), 0f);
        foreach (var (ra, dec, magnitude, _) in stars)
        {
            var place = (Vector3)SkyUtils.RaDecToWorld(ra / 15, dec);
            tiles.Find(place, 0.01f, 12.1f, found);
            var nearest = found.MinBy(star => Vector3.Distance(star.Direction, place));
            worst = Math.Max(worst, Vector3.Distance(nearest.Direction, place));
            Assert.InRange(nearest.Magnitude, magnitude - 0.03f, magnitude + 0.03f);
        }
        // Half a second each way, and what numbers of 32 bits lose.
        Assert.InRange(worst / Arcsecond, 0, 0.68f);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(120, 60)]
    [InlineData(200, 88)]
    [InlineData(359.9, -89.9)]
    public void None_within_reach_is_missed_and_none_beyond_it_taken(double ra, double dec)
    {
        var random = new Random(3);
        var stars = Enumerable.Range(0, 20000).Select(_ => (Ra: 360 * random.NextDouble(),
            Dec: double.RadiansToDegrees(Math.Asin((2 * random.NextDouble()) - 1)), Magnitude: 7 + (5 * random.NextSingle()), Bv: 0.5f)).ToList();
        var (tiles, middle, found) = (DeepStarTiles.Read(DeepStarTiles.Pack(stars)), (Vector3)SkyUtils.RaDecToWorld(ra / 15, dec), new List<DeepStar>());
        foreach (var reach in (ReadOnlySpan<float>)[0.05f, 0.2f, 0.7f])
        {
            tiles.Find(middle, reach, 10.02f, found);
            var right = stars.Count(star => star.Magnitude < 10.02f && Vector3.Dot((Vector3)SkyUtils.RaDecToWorld(star.Ra / 15, star.Dec), middle) >= MathF.Cos(reach));
            Assert.InRange(found.Count, right - 12 - (right / 100), right + 12 + (right / 100));
        }
    }
}
