using Ostrel.Sky;
using Ostrel.SQLite;
using Xunit;

namespace Ostrel.Tests;

public sealed class SkyObjectsDBTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    private readonly SQLiteConnection _connection = new(":memory:");
    private readonly SQLiteSkyObjectsDB _db;

    public SkyObjectsDBTests()
    {
        foreach (var statement in (string[])
        [
            "CREATE TABLE constellation (id INTEGER PRIMARY KEY, name TEXT, ra REAL, dec REAL, magnitude REAL, latinName TEXT, "
                + "numberOfStars INTEGER, constellationType INTEGER, imageScale REAL, imageRa REAL, imageDec REAL, imageAngle REAL, model TEXT, l10nTag TEXT)",
            "CREATE TABLE star (id INTEGER PRIMARY KEY, name TEXT, ra REAL, dec REAL, magnitude REAL, bv REAL, "
                + "distance REAL, spectralType TEXT, hr TEXT, hd TEXT, hip TEXT, tycho2 TEXT, gaia TEXT, l10nTag TEXT)",
            "CREATE VIEW main_star AS SELECT * FROM star",
            "CREATE TABLE asteroid (id INTEGER PRIMARY KEY, name TEXT, radius REAL, albedo REAL, modelType INTEGER, "
                + "textureType INTEGER, absoluteMagnitude REAL, l10nTag TEXT)",
            "CREATE TABLE ephemeris (objectType INTEGER, objectId INTEGER, JD REAL, EC REAL, QR REAL, INC REAL, OM REAL, "
                + "W REAL, Tp REAL, N REAL, MA REAL, TA REAL, A REAL, AD REAL, PR REAL, UNIQUE (objectType, objectId))",
            "CREATE TABLE stars_in_constellation (starId INTEGER, constellationId INTEGER)",
            "CREATE TABLE star_pair (constellationId INTEGER, star1Id INTEGER, star2Id INTEGER)",
            "CREATE TABLE feed_cursors (name TEXT PRIMARY KEY, cursor TEXT)",
            "INSERT INTO feed_cursors VALUES ('sky_objects', 'old')",
        ])
            _connection.Execute(statement);
        _db = new SQLiteSkyObjectsDB(_connection);
    }

    public void Dispose()
    {
        _connection.Dispose();
        _stage.Dispose();
    }

    [Fact]
    public void A_page_is_stored_whole_or_not_at_all()
    {
        var figure = new Ostrel.Sky.Data.Constellation { Id = 5, Name = "New", StarIds = [1, 2], StarPairs = [(1, 2)] };
        _db.ApplySkyObjectsChangesFeed(
            new Dictionary<(SkyObjectType, int), Ostrel.Sky.Data.SkyObject?> { [(SkyObjectType.Constellation, 5)] = figure }, "next");
        Assert.Equal(("next", 2), (_db.GetSkyObjectsFeedCursor(), _db.GetConstellation(5)!.StarIds!.Count));

        var page = new Dictionary<(SkyObjectType, int), Ostrel.Sky.Data.SkyObject?>
        {
            [(SkyObjectType.Constellation, 5)] = null,
            [(SkyObjectType.Planet, 1)] = new Ostrel.Sky.Data.Planet { Id = 1 },
        };
        Assert.ThrowsAny<Exception>(() => _db.ApplySkyObjectsChangesFeed(page, "lost"));
        Assert.Equal(("next", "New"), (_db.GetSkyObjectsFeedCursor(), _db.GetConstellation(5)?.Name));

        page.Remove((SkyObjectType.Planet, 1));
        _db.ApplySkyObjectsChangesFeed(page, "last");
        Assert.Equal((null, 0), (_db.GetConstellation(5), _connection.ExecuteScalar<int>("SELECT count(*) FROM star_pair")));
    }

    [Fact]
    public void A_star_without_a_figure_has_an_empty_list_alone_and_none_among_many()
    {
        _connection.Execute(
            "WITH RECURSIVE n (i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 201) "
            + "INSERT INTO star (id, ra, dec, magnitude, bv, hip) SELECT i, 0, 0, 1, 0, 'x' FROM n");
        _connection.Execute("INSERT INTO stars_in_constellation VALUES (2, 5), (2, 7)");

        Assert.Empty(_db.GetStar(1)!.ConstellationIds!);
        Assert.All([_db.GetStars(), _db.GetMainStars(), _db.GetStars("hip", "X", 201, 0)], stars =>
        {
            Assert.Null(stars[0].ConstellationIds);
            Assert.Equal([5, 7], stars[1].ConstellationIds!);
        });
        Assert.Empty(_db.GetStars("hip", "X", 200, 0)[0].ConstellationIds!);
        Assert.Single(_db.GetStars("hip", "x", 10, 200));
    }

    [Fact]
    public void Elements_are_replaced_and_may_be_asked_for()
    {
        _db.ApplySkyObjectsChangesFeed(new Dictionary<(SkyObjectType, int), Ostrel.Sky.Data.SkyObject?>
        {
            [(SkyObjectType.Asteroid, 1)] = new Ostrel.Sky.Data.Asteroid { Id = 1, ModelType = (SourceType)5 },
            [(SkyObjectType.Asteroid, 2)] = new Ostrel.Sky.Data.Asteroid { Id = 2 },
        }, null);
        for (var epoch = 1; epoch < 3; epoch++)
            _db.UpdateEphemeris(
                new Dictionary<(SkyObjectType, int), Ephemeris> { [(SkyObjectType.Asteroid, 1)] = new(epoch, 0, 0, 7, 0, 0, 0, 0, 0, 0, 0, 0, 0) });

        var asteroid = Assert.Single(_db.GetAsteroids(true));
        Assert.Equal((2, 7, null), (asteroid.Ephemeris!.Value.JD, asteroid.Ephemeris.Value.IN, asteroid.ModelType));
        Assert.Null(_db.GetAsteroid(2, true));
        Assert.NotNull(_db.GetAsteroid(2, false));
    }

    [Fact]
    public void The_provider_reads_a_kind_once_and_tells_of_changes()
    {
        _connection.Execute("INSERT INTO star (id, name, ra, dec, magnitude, bv) VALUES (7, 'a', 0, 0, 1, 0)");
        var provider = new SkyObjectsDataProvider(_db);
        var told = 0;
        provider.ObjectsUpdated += (_, records) => told += records.Count;

        Assert.Single(provider.Get<Ostrel.Sky.Data.Star>(SkyObjectType.Star));
        Assert.Equal((0, null), (told, provider.Fetch(SkyObjectType.Star, force: false, returnFetched: true)));
        provider.Merge(new Ostrel.Sky.Data.Star { Id = 7, Name = "b" });
        Assert.Equal((1, "b"), (told, provider.Get<Ostrel.Sky.Data.Star>((SkyObjectType.Star, 7))!.Name));
        Assert.Null(provider.Get<Ostrel.Sky.Data.Planet>((SkyObjectType.Star, 7)));
        // A listener may ask again.
        provider.ObjectsUpdated += (sender, _) => told += ((SkyObjectsDataProvider)sender).Get<Ostrel.Sky.Data.Star>(SkyObjectType.Star).Length;
        Assert.Single(provider.Fetch(SkyObjectType.Star, force: true, returnFetched: true)!);
        Assert.Equal((3, "a"), (told, provider.Get<Ostrel.Sky.Data.Star>(SkyObjectType.Star)[0].Name));
    }

    [Fact]
    public void A_file_without_its_tables_has_no_figures_and_says_so()
    {
        _connection.Execute("DROP TABLE constellation");
        Assert.Null(_db.GetConstellations());
        Assert.Null(_db.GetConstellation(1));
        Assert.Throws<Microsoft.Data.Sqlite.SqliteException>(_db.GetMeteorShowers);
    }

    [Fact]
    public void Designations_read_as_they_were_written()
    {
        var catalogs = new DeepSpaceCatalogCollection { NGC = 224, M = 31, Ced = "a" };
        Assert.Equal("""{"NGC":224,"M":31,"Ced":"a"}""", Json.Serialize(catalogs.ToJson()));
        Assert.Equal(catalogs, DeepSpaceCatalogCollection.ParseJson(Json.Serialize(catalogs.ToJson())));
        Assert.Equal(new DeepSpaceCatalogCollection { NGC = 224 }, DeepSpaceCatalogCollection.ParseJson("""{"NGC":"224","Ced":214,"X":[1]}"""));
        Assert.Null(DeepSpaceCatalogCollection.ParseJson("[1]"));
    }
}
