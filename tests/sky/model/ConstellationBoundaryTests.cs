using System.Globalization;
using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The shipped borders against the constellation that each star's catalogue row names.</summary>
public sealed class ConstellationBoundaryTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Every_star_lies_in_its_constellation()
    {
        var objects = new Objects();
        objects.Initialize();
        ServiceInitializer.RegisterInstance<IObjects>(objects);
        var borders = new ConstellationBoundaryCollection();
        borders.Prepare(needPaths: true, needConstellationFromPoint: true);

        var rows = File.ReadLines(Path.Combine(Folders.Content, "tables", "stars.tsv"))
            .Where(line => !line.StartsWith('#')).Select(line => line.Split('\t')).ToList();
        var (ra, dec, name) = (rows[0].IndexOf("ra_deg"), rows[0].IndexOf("dec_deg"), rows[0].IndexOf("constellation"));
        var strangers = new List<string>();
        foreach (var row in rows.Skip(1))
        {
            var id = borders.CalcConstellationFromPoint(new Vector2((float)(Number(row[ra]) / 15), (float)Number(row[dec])));
            var found = id == null ? "none" : objects.SkyObject<Constellation>(SkyObjectType.Constellation, id.Value)!.Name;
            if (found != row[name])
                strangers.Add($"{row[0]} {row[name]} {found}");
        }
        Assert.True(rows.Count > 118_000);
        foreach (var (ra1, dec1, place) in ((float, float, string)[])[(3.95f, 88.25f, "CEP"),
            (11.48f, 85.91f, "UMI"), (0, 90, "UMI"), (10.65f, -83.05f, "CHA")])
            Assert.Equal(place, objects.SkyObject<Constellation>(SkyObjectType.Constellation,
                borders.CalcConstellationFromPoint(new(ra1, dec1))!.Value)!.Name, ignoreCase: true);
        // They stand on a border: rho Aquilae has just crossed into Delphinus.
        Assert.True(strangers.Count <= 3, $"{strangers.Count}: {string.Join(", ", strangers.Take(20))}");
    }

    [Theory]
    [InlineData("4 1 10 2 20 3 30 4 40 And Psc", "AND PSC:4")]
    [InlineData("1, 0.5; -10 2 And Psc Ari 2 1 1 2 2 Leo Vir", "AND PSC ARI:1 LEO VIR:2")]
    [InlineData("Lost 1 x And", "")]
    public void Records_end_with_names(string text, string expected) =>
        Assert.Equal(expected, string.Join(' ', ConstellationBoundaryCollection.Parse(text).Select(path => $"{path.Parents}:{path.Points.Count}")));

    /// <summary>It costs one line of the log, and no star its place.</summary>
    [Fact]
    public void A_file_of_noise_has_no_borders()
    {
        using var log = new LogLines();
        var random = new Random(1);
        Assert.Empty(ConstellationBoundaryCollection.Read(string.Concat(Enumerable.Range(0, 100_000).Select(_ => (char)random.Next(32, 127)))));
        Assert.Empty(ConstellationBoundaryCollection.Read(null));
        Assert.Equal(2, log.All.Count);
        Assert.Null(new ConstellationBoundaryCollection().CalcConstellationFromPoint(default));
    }

    private static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
