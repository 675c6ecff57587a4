using System.Text.Json.Nodes;
using Ostrel.Sky;
using Ostrel.Sky.Data;
using Xunit;

namespace Ostrel.Tests;

public sealed class ServerRecordTests
{
    private const string Elements = """{"JD":2461000.5,"EC":"0.97","QR":0.58,"IN":162,"OM":4,"W":5,"Tp":6,"N":7,"MA":8,"TA":9,"A":10,"AD":11,"PR":12}""";

    [Theory]
    [InlineData("""{"__typename":"Star","id":"12"}""", true)]
    [InlineData("""{"__typename":"star","id":12}""", false)]
    [InlineData("""{"__typename":"1","id":12}""", false)]
    [InlineData("""{"__typename":"Star, Planet","id":12}""", false)]
    [InlineData("""{"__typename":"Mission","id":12}""", false)]
    [InlineData("""{"__typename":"Star"}""", false)]
    [InlineData("""{"__typename":"Star","id":"twelve"}""", false)]
    [InlineData("""{"__typename":"Constellation","id":12}""", false)]
    [InlineData("""{"__typename":"Constellation","id":12,"constellationType":"Asterism"}""", true)]
    [InlineData("""{"__typename":"DeepSpace","id":12,"deepSpaceType":"Nebulae"}""", false)]
    [InlineData("""[12]""", false)]
    public void A_record_needs_a_kind_an_id_and_what_its_kind_cannot_do_without(string json, bool isRecord) =>
        Assert.Equal(isRecord ? 12 : null, SkyObjectsDataDownloader.ParseSkyObject(Json.Parse(json))?.Id);

    [Fact]
    public void Members_of_every_kind_are_read()
    {
        var star = Read<Star>("""{"ra":"1.5","magnitude":-1,"starCatalogs":{"HR":"7","HD":8},"constellations":[{"id":3},{},4],"name":"α","l10nTag":"T"}""");
        Assert.Equal((1.5, 0, -1, null, "7", null, "α", "T"), (star.Ra, star.Dec, star.Magnitude, star.Distance, star.Hr, star.Hd, star.Name, star.L10nTag));
        Assert.Equal([3], star.ConstellationIds!);
        Assert.Null(Read<Star>("""{"constellations":[1,2]}""").ConstellationIds);

        var figure = Read<Constellation>(
            """{"constellationType":"Regular","modelId":"m","starPairs":[{"fromStar":{"id":1},"toStar":{"id":2}},{"fromStar":{"id":1}}]}""");
        Assert.Equal(("m", (1, 2)), (figure.Model, Assert.Single(figure.StarPairs!)));
        var galaxy = Read<DeepSpace>("""{"deepSpaceType":"Galaxy","deepSpaceCatalogs":{"M":31,"Ced":5},"constellation":{"id":"6"}}""");
        Assert.Equal((31, null, 6), (galaxy.Catalogs.M, galaxy.Catalogs.Ced, galaxy.ConstellationId));
        var moon = Read<Planet>("""{"parent":{"id":3},"selectable":true,"hasMissions":"true","hasModel":false}""");
        Assert.Equal((3, true, false, false), (moon.ParentId, moon.Selectable, moon.HasMissions, moon.HasModel));
        Assert.Equal([25544], Read<SatelliteGroup>("""{"satellites":[{"id":25544}]}""").SatelliteIds!);
        Assert.Equal((59.5, 236), (Read<MeteorShower>("""{"speed":59.5,"peakDay":236}""") is var shower ? shower.Speed : 0, shower.PeakDay));
        var ceres = Read<Dwarf>("""{"radius":470,"modelType":"Server","textureType":"server"}""");
        Assert.Equal((470, 0, SourceType.Server, null), (ceres.Radius, ceres.Albedo, ceres.ModelType, ceres.TextureType));
    }

    [Fact]
    public void Bodies_that_move_need_all_their_elements()
    {
        var comet = Read<Comet>("""{"slopeParameter":4,"ephemerisElements":""" + Elements + "}");
        Assert.Equal((4, new Ephemeris(2461000.5, 0.97, 0.58, 162, 4, 5, 6, 7, 8, 9, 10, 11, 12)), (comet.Slope, comet.Ephemeris));
        var incomplete = Read<Asteroid>("""{"ephemerisElements":""" + Elements.Replace("\"Tp\":6,", "", StringComparison.Ordinal) + "}");

        var satellite = Read<Satellite>("""{"elements":{"tle1":"1","tle2":"2","min":"2026-01-01T12:00:00Z","max":"2026-01-02T12:00:00"}}""");
        Assert.Equal(new Tle("1", "2", 2461042, null), satellite.Tle);
        Assert.Equal([true, false, true, false, true],
            new SkyObject[] { comet, incomplete, satellite, Read<Satellite>("""{"elements":{"tle1":"1","tle2":""}}"""),
                new Star() }.Select(SkyObjectsDataDownloader.CheckTleAndEphemeris));
    }

    /// <summary>Whoever looks for the star would look at a place that is none.</summary>
    [Theory]
    [InlineData("1e300")]
    [InlineData("\"NaN\"")]
    public void A_number_beyond_all_measures_is_none(string number) =>
        Assert.Equal((0, null), Read<Star>($$"""{"ra":{{number}},"distance":{{number}}}""") is var star ? (star.Ra, star.Distance) : default);

    [Fact]
    public void A_member_named_twice_harms_nobody()
    {
        const string Twice = """{"__typename":"Star","id":1,"ra":1,"ra":2}""";
        Assert.Equal(2, ((Star)SkyObjectsDataDownloader.ParseSkyObject(Json.Parse(Twice))!).Ra);
        Assert.Null(SkyObjectsDataDownloader.ParseSkyObject(JsonNode.Parse(Twice)));
    }

    private static T Read<T>(string members) where T : SkyObject =>
        Assert.IsType<T>(SkyObjectsDataDownloader.ParseSkyObject(Json.Parse("{\"__typename\":\"" + typeof(T).Name + "\",\"id\":1," + members[1..])));
}
