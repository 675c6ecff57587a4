using System.Numerics;
using Ostrel.Content;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>Deep-sky objects as photographs show them.</summary>
public sealed class DeepSkyPaintingTests
{
    private readonly IReadOnlyList<StarTable.Entry> _stars = [.. new StarTable(Table("stars")).Stars, .. StarTable.Deep(Folders.Locate(DeepStarTiles.Path)!)];

    /// <summary>How many stars down to the twelfth magnitude the sky has there. M18, M29 and M103 are small groups; M11, M37 and h Persei glitter.</summary>
    [Theory]
    [InlineData("NGC6613", 8, 35)]
    [InlineData("NGC6913", 8, 35)]
    [InlineData("NGC0581", 8, 35)]
    [InlineData("NGC6705", 50, 120)]
    [InlineData("NGC2099", 50, 120)]
    [InlineData("NGC0869", 50, 120)]
    public void A_cluster_is_a_handful_of_stars_or_a_crowd(string name, int least, int most)
    {
        var row = Row(name);
        var (ra, dec, radius) = (row.Number("ra_deg")!.Value, row.Number("dec_deg")!.Value, row.Number("major_arcmin")!.Value / 120);
        var known = _stars.Where(star => double.Hypot((star.Ra - ra) * Math.Cos(double.DegreesToRadians(dec)), star.Dec - dec) < radius)
            .Select(static star => star.Magnitude);
        var invented = ClusterStars.Of(row, _stars);
        var all = known.Concat(invented.All(DeepSkyPainter.Seed(row)).Select(static star => (double)star.Magnitude)).ToList();
        Assert.InRange(all.Count(static magnitude => magnitude < 12), least, most);
        Assert.Equal(least >= 50, invented.Richness > 0.4f);

        // Nor do they outshine by a magnitude what has been measured.
        Assert.True(-2.5 * Math.Log10(all.Sum(static magnitude => Math.Pow(10, -0.4 * magnitude))) > row.Number("v_mag")!.Value - 1);
    }

    /// <summary>At the western end of the bar lies NGC 1850.</summary>
    [Fact]
    public void The_Large_Magellanic_Cloud_has_its_bar_where_it_is()
    {
        using var picture = Paint("ESO056-115");
        var (cloud, end) = (Row("ESO056-115"), Row("NGC1850"));
        var (ra, dec) = (cloud.Number("ra_deg")!.Value, cloud.Number("dec_deg")!.Value);

        // West is to the right, and the picture as wide as the cloud is long.
        var west = (ra - end.Number("ra_deg")!.Value) * Math.Cos(double.DegreesToRadians(dec));
        var north = end.Number("dec_deg")!.Value - dec;
        var place = new Vector2((float)west, (float)north) * (120 / (float)cloud.Number("major_arcmin")!.Value);
        var (along, across) = (Light(place), Light(new(-place.Y, place.X)));
        Assert.True(along > 1.2f * across, $"{along} along, {across} across");

        // The middle is bright in any case.
        float Light(Vector2 way) => Enumerable.Range(5, 10).Sum(i => LightAt(way * (i / 10f)) + LightAt(way * (i / -10f)));
        float LightAt(Vector2 at) => picture.Sample((at + Vector2.One) / 2).R;
    }

    [Fact]
    public void Andromeda_has_a_bright_core_and_dust_on_its_near_side()
    {
        using var picture = Paint("NGC0224");

        // The near side is the north-western one; west is to the right. Away from the core along the disc, and across it.
        var (along, across) = (new Vector2(-0.574f, 0.819f), new Vector2(0.819f, 0.574f));
        var (core, near, far) = (Mean(0, 0), Mean(0.05f, 0.13f), Mean(-0.13f, -0.05f));
        Assert.True(core > 0.95f && far < 0.95f * core && near < 0.92f * far, $"core {core}, near {near}, far {far}");

        float Mean(float from, float to)
        {
            var sum = 0f;
            for (var i = 0; i < 100; i++)
            {
                var place = (along * (((i % 10) - 4.5f) * 0.5f * (to - from))) + (across * float.Lerp(from, to, i / 10 / 9f));
                sum += picture.Sample((place + Vector2.One) / 2).R;
            }
            return sum / 100;
        }
    }

    /// <summary>It is twenty minutes wide, in a picture of three and a half degrees.</summary>
    [Fact]
    public void The_head_of_the_Seagull_is_a_round_patch_in_the_middle()
    {
        const float NearRim = 0.075f;
        using var picture = Paint("IC2177");
        Assert.All(Enumerable.Range(0, 8), i => Assert.True(picture.Sample((Vector2.One + (NearRim * Way(i))) / 2).R > 0.45f, $"{i}"));

        static Vector2 Way(int eighth) => new(MathF.Cos(eighth * MathF.Tau / 8), MathF.Sin(eighth * MathF.Tau / 8));
    }

    private Texture Paint(string name) =>
        Texture.Decode(new DeepSkyPainter(Galaxies.Read(Table("galaxies")), NebulaShape.Read(Table("nebula-shapes")), _stars).Paint(Row(name)).Encode())!;

    private static string Table(string name) => Path.Combine(Folders.Content, "tables", name + ".tsv");
    private static Sheet.Row Row(string name) => new Sheet(Table("deep-sky")).Rows().First(row => row["name"] == name);
}
