using System.Numerics;
using Ostrel.Content;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

public sealed class DeepStarTableTests
{
    /// <summary>The packed file is made by hand: after a change in the tables it may have stars that these have now too.</summary>
    [Fact]
    public void No_star_of_the_tables_stands_in_the_tiles_too()
    {
        const float Same = 1.5f / 3600 * MathF.PI / 180, Alike = 1;
        var tiles = DeepStarTiles.Read(File.ReadAllBytes(Folders.Locate(DeepStarTiles.Path)!));
        var (found, twice) = (new List<DeepStar>(), new List<string>());
        foreach (var star in new StarTable(Path.Combine(Folders.Content, "tables", "stars.tsv")).Stars)
        {
            Assert.Null(Ostrel.Sky.Data.TychoNumber.Of(star.Id) is { } number ? tiles.Find(number) : null);
            var place = (Vector3)SkyUtils.RaDecToWorld(star.Ra / 15, star.Dec);
            tiles.Find(place, 0.001f, 13, found);
            twice.AddRange(found.Where(other => Vector3.Distance(other.Direction, place) < Same && Math.Abs(other.Magnitude - star.Magnitude) < Alike)
                .Select(other => $"{star.Id} {tiles.NumberOf(other.Index)}"));
        }
        Assert.Empty(twice);
    }
}
