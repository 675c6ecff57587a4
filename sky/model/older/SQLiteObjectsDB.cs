/*
 * Reads the older catalogue over a single SQLite connection, which the constructor opens after the
 * file has been prepared. Public questions go through a few private helpers: All and Where for
 * whole tables and matching rows, Read for written SQL, First and City for one row. These helpers
 * bear the absence of a connection, giving an empty sequence or null. Sequences are lazy, so they
 * must be walked before Close. Values are bound as parameters, while column names from callers
 * enter the SQL only after a check against the table's own columns.
 */
using Microsoft.Data.Sqlite;
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>The older catalogue in its database file. Without the file it is empty and keeps nothing.</summary>
/// <remarks>Any thread. Its tables are named after their rows.</remarks>
public sealed partial class SQLiteObjectsDB : IObjectsDB
{
    private const string English = "en";

    /// <summary>
    /// Null for the whole life of the object when the file couldn't be opened; opening isn't tried
    /// again.
    /// </summary>
    private readonly SQLiteConnection? _database;

    public SQLiteObjectsDB()
    {
        var path = Path.Combine(Paths.PersistentDataPath, DatabaseName);
        // Must come before Open, which refuses a missing file: on a first start it is this call
        // that puts the shipped copy there.
        Prepare(path);
        _database = Open(path);
    }

    public IEnumerable<DeepSpaceObject> DeepSpaceObjects => All<DeepSpaceObject>();
    public IEnumerable<Constellation> ConstellationObjects => All<Constellation>();
    public IEnumerable<Meteor> MeteorObjects => Read<Meteor>("SELECT * FROM Meteor ORDER BY startDay;");
    public IEnumerable<EllipticalObject> EllipticalObjects => All<EllipticalObject>();
    public IEnumerable<Location> Locations => Read<ProxyLocation>("SELECT * FROM Location ORDER BY Search;").Select(ProxyLocation.Convert);
    /// <summary>
    /// The table isn't named after its row type here, so All&lt;Star&gt; would read a different
    /// one.
    /// </summary>
    public IEnumerable<Star> StarNamedObjects => Read<Star>("SELECT * FROM NamedStar");
    public IEnumerable<PlanetObject> PlanetObjects => All<PlanetObject>();

    /// <summary>
    /// The field keeps the closed connection, so the object is of no use afterwards. ObjectsDB
    /// drops its reference for that reason.
    /// </summary>
    public void Close() => _database?.Dispose();

    public IEnumerable<Star> StarObjects(string column, string star, int limit, int skip) => StarObjects([column], star, limit, skip);
    /// <summary>
    /// Only the keys matter; the values of the map are ignored.
    /// </summary>
    public IEnumerable<Star> StarObjects(IReadOnlyDictionary<string, string> columns, string star, int limit, int skip) =>
        StarObjects([.. columns.Keys], star, limit, skip);

    public IEnumerable<LandingMissionObject> LandingMissionObjectsByPlanet(SolarObject obj) => Where<LandingMissionObject>("parent", obj.Id);
    public IEnumerable<OrbitMissionObject> OrbitMissionObjectsByPlanet(SolarObject obj) => Where<OrbitMissionObject>("parent", obj.Id);
    public IEnumerable<PassingMissionObject> PassingMissionObjectsByPlanet(SolarObject obj) => Where<PassingMissionObject>("parent", obj.Id);

    /// <summary>
    /// The type argument is needed because the three sequences have different element types and
    /// meet only in MissionObject. The invariant format keeps the texts the same in every culture.
    /// </summary>
    public IEnumerable<string> MissionsTags(SolarObject obj) =>
        LandingMissionObjectsByPlanet(obj).Concat<MissionObject>(PassingMissionObjectsByPlanet(obj)).Concat(OrbitMissionObjectsByPlanet(obj))
            .Select(static craft => FormattableString.Invariant($"{craft.Id}"));

    /// <summary>
    /// Any kind other than Passing and Stationary is looked up among the orbiters. The number alone
    /// isn't enough, since each kind of craft has its own table.
    /// </summary>
    public string? MissionModelTag(int id, SolarOrbit obj) => obj.Kind switch
    {
        SolarOrbit.OrbitType.Passing => First<PassingMissionObject>("id", id)?.ModelTag,
        SolarOrbit.OrbitType.Stationary => First<LandingMissionObject>("id", id)?.ModelTag,
        _ => First<OrbitMissionObject>("id", id)?.ModelTag,
    };

    public EllipticalObject? GetElliptical(int id) => First<EllipticalObject>("id", id);

    public PlanetObject? GetPlanet(int id)
    {
        try
        {
            // First throws on an empty sequence, so an unknown number, like a missing connection,
            // ends in the catch and is reported before null is returned. The other lookups by
            // number give null without this report.
            return Where<PlanetObject>("id", id).First();
        }
        catch (Exception e) when (e is SqliteException or InvalidOperationException)
        {
            var message = FormattableString.Invariant($"SQLiteObjectsDB.GetPlanet.Planet not found {id}");
            CrashReporterHelper.Log(message);
            CrashReporterHelper.LogException(e);
            Log.Error($"{message} Exception {e.Message}");
            return null;
        }
    }

    public Graph<Star>? GetStarsPairs(Constellation constellation) => _database?.Try(_ =>
    {
        // The union drops repeats, so a star shared by several lines is loaded once: the pairs 1-2
        // and 2-3 give 1, 2 and 3. The number of the constellation is bound twice, once for each
        // half.
        var stars = Read<Star>("select * from (select star1 as pairID from StarsPair where constellationID = ? " +
            "union select star2 as pairID from StarsPair where constellationID = ?) as StarsPair join Star on (StarsPair.pairID = Star.id)",
            constellation.Id, constellation.Id).ToList();
        var graph = new Graph<Star>(stars);
        // Find gives null for a star that the join didn't deliver, and the line is kept all the
        // same. If star 3 is missing, the pairs 1-2 and 2-3 become 1-2 and 2-null.
        foreach (var pair in Where<StarsPair>("constellationID", constellation.Id))
            graph.Arcs.Add((stars.Find(star => star.Id == pair.Star1)!, stars.Find(star => star.Id == pair.Star2)!));
        return graph;
    });

    public SatelliteObject? GetSatellite(int noradID) => First<SatelliteObject>("noradID", noradID);
    public string? GetSatelliteIcon(int noradID) => GetSatellite(noradID)?.ModelTag;

    public Location? GetLocation(int id) => City("SELECT Location.id, Location.Name, Location.Search, Location.TimeZone, Location.Country, " +
        "Location.Latitude, Location.Longitude, Location.Altitude FROM Location WHERE Location.id = ?", id);

    /// <summary>
    /// English is used when the language has no column, not when a single city lacks its
    /// translation: such a city isn't found by the joined query, and the answer is null.
    /// </summary>
    public Location? GetLocation(int id, string language) =>
        ColumnOf(language) is { } column ? City(TranslatedCities(column) + " AND Location.id = ? ;", id) : GetLocation(id);

    /// <summary>
    /// The order comes from a column of the same name in LocationTranslationsSortIds, so a language
    /// needs its column in both tables. Cities without a row in either are left out.
    /// </summary>
    public IEnumerable<Location>? GetLocations(string language) => ColumnOf(language) is { } column
        ? Read<ProxyLocation>($"{TranslatedCities(column)} ORDER BY LocationTranslationsSortIds.{column}").Select(ProxyLocation.Convert)
        : Locations;

    public DeepSpaceObject? GetDeepSpaceObject(int id) => First<DeepSpaceObject>("id", id);
    public IEnumerable<InteriorObject> GetInteriorObjectsBySolarObject(SolarObject solarObject) =>
        Read<InteriorObject>("SELECT * FROM InteriorObject WHERE parentID = ? ORDER BY layer;", solarObject.Id);
    public DSONebulaInfo? GetDSONebulaInfo(int id) => First<NebulaRow>("id", id)?.ToInfo();
    public DSOGlobularInfo? GetDSOGlobularInfo(int id) => First<GlobularRow>("id", id)?.ToInfo();
    public DSOGalaxyInfo? GetDSOGalaxyInfo(int id) => First<GalaxyRow>("id", id)?.ToInfo();
    public Meteor? GetMeteorObject(int id) => First<Meteor>("id", id);
    public Star? GetStarObject(int id) => First<Star>("id", id);

    /// <summary>
    /// The translated column is renamed to Name, so ProxyLocation is filled just as from the
    /// English table. The text ends inside its WHERE, so callers can append a further AND or an
    /// ORDER BY.
    /// </summary>
    private static string TranslatedCities(string column) =>
        "SELECT Location.Search, Location.TimeZone,Location.Country, Location.Latitude, Location.Longitude, Location.Altitude, " +
        $"LocationTranslations.{column} as Name, LocationTranslations.id FROM Location,LocationTranslations,LocationTranslationsSortIds " +
        "WHERE Location.id = LocationTranslations.id AND Location.id = LocationTranslationsSortIds.id";

    /// <summary>Nothing for a column that the table of stars lacks: names can't be bound, so only its own may become part of the question.</summary>
    private IEnumerable<Star> StarObjects(string[] columns, string text, int limit, int skip)
    {
        if (_database == null)
            return [];
        var known = Columns(nameof(Star));
        // The check for length is needed because All is true for no columns, which would leave the
        // WHERE empty. Contains compares exactly, so a name in different case counts as unknown.
        if (columns.Length == 0 || !columns.All(known.Contains))
            return [];
        // The text is bound once for each column, then come limit and skip: two columns with limit
        // 20 and skip 40 bind text, text, 20, 40.
        return Read<Star>($"SELECT * FROM Star WHERE {string.Join(" OR ", columns.Select(Beginning.Condition))} LIMIT ? OFFSET ?",
            [.. columns.Select(_ => Beginning.Of(text)), limit, skip]);
    }

    /// <summary>Null for English and for a language that the file doesn't have.</summary>
    private string? ColumnOf(string language) =>
        SQLiteLocationsDB.LocationLanguageFix(language) is var column && column is not (English or "id")
        && Columns(nameof(LocationTranslations)).Contains(column) ? column : null;

    /// <summary>
    /// Empty without a connection or for an unknown table, and then every name is refused. For
    /// LocationTranslations the list also holds id, which is no language, so ColumnOf turns it away
    /// by itself.
    /// </summary>
    private List<string> Columns(string table) => [.. Read<ColumnName>("SELECT name FROM pragma_table_info(?)", table).Select(static column => column.Name)];

    private Location? City(string query, int id) => _database?.Try(_ => Read<ProxyLocation>(query, id).Select(ProxyLocation.Convert).FirstOrDefault());
    /// <summary>
    /// FirstOrDefault stands inside the delegate so that the lazy query runs within Try and not
    /// after it.
    /// </summary>
    private T? First<T>(string column, int value) where T : class, new() => _database?.Try(_ => Where<T>(column, value).FirstOrDefault());
    private IEnumerable<T> All<T>() where T : class, new() => (IEnumerable<T>?)_database?.Table<T>() ?? [];
    private IEnumerable<T> Where<T>(string column, int value) where T : class, new() => (IEnumerable<T>?)_database?.Table<T>().Where(column, value) ?? [];

    /// <summary>
    /// An iterator: the query runs at the first step of a walk, and again for each new walk, so its
    /// errors reach whoever walks and not whoever called. Use ToList where rows are needed more
    /// than once.
    /// </summary>
    private IEnumerable<T> Read<T>(string query, params object?[] args) where T : class, new()
    {
        foreach (var row in _database?.Query<T>(query, args) ?? [])
            yield return row;
    }
}
