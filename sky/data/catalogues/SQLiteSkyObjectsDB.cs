/*
 * Reads sky objects from a SQLite catalogue and completes them with what linked tables hold:
 * figures of constellations, satellite groups, satellite elements and orbits. Reads of a whole
 * kind load each linked table once and join in memory by id; reads of one object go through One,
 * which finds the row and then runs small queries for its links. Without a connection lists are
 * empty and single objects null. GetConstellations and GetPlanets also return null, after a
 * report, when reading throws.
 */
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>The catalogue in its database file. Without the file it is empty.</summary>
/// <remarks>More than <see cref="BatchThreshold"/> records, or a whole kind, are completed by one read of each linked table, fewer by small queries.</remarks>
public sealed partial class SQLiteSkyObjectsDB : ISkyObjectsDB
{
    /// <summary>
    /// The limit itself still counts as few: 200 found stars take 200 small queries, 201 take one
    /// read of the whole link table.
    /// </summary>
    public const int BatchThreshold = 200;
    private const string Select_MainStars_Sql = "SELECT * FROM main_star;";

    internal static readonly CatalogueFile DatabaseFile = new("SQLiteSkyObjectsDB", "sky_objects", FirstBodies.Proof);

    /// <summary>
    /// Null if no database could be opened, so each use has to allow for that.
    /// </summary>
    private readonly SQLiteConnection? _dbConnection;
    /// <summary>
    /// True if the connection came from the caller; Dispose then leaves it open.
    /// </summary>
    private readonly bool _isShared;

    /// <summary>
    /// The tuple is evaluated from left to right, so FreshCopyOf is read only after Open has run.
    /// </summary>
    public SQLiteSkyObjectsDB(string? dbPath) => (_dbConnection, Shipped) = (DatabaseFile.Open(dbPath), DatabaseFile.FreshCopyOf);

    /// <summary>Over a connection that its caller ends.</summary>
    public SQLiteSkyObjectsDB(SQLiteConnection connection) => (_dbConnection, _isShared) = (connection, true);

    internal bool IsMissing => _dbConnection == null;

    /// <summary>The shipped file, as long as nothing has been stored beside what it holds.</summary>
    internal object? Shipped { get; private set; }

    public void Dispose()
    {
        if (!_isShared)
            _dbConnection?.Dispose();
    }

    public int CountStars() => _dbConnection?.ExecuteScalar<int>("SELECT count(*) FROM star") ?? 0;

    public List<Data.Star> GetStars() => CompleteStars(All<Data.Star>(), forceBatch: true);
    public Data.Star? GetStar(int id) => One<Data.Star>(id, star => star.ConstellationIds = GetConstellationIds(star.Id));
    /// <summary>
    /// The rows of main_star are read as stars and completed like the full list.
    /// </summary>
    public List<Data.Star> GetMainStars() => CompleteStars(_dbConnection?.Query<Data.Star>(Select_MainStars_Sql) ?? [], forceBatch: true);
    public List<Data.Star> GetStars(string column, string searchText, int limit, int skip) => GetStars([column], searchText, limit, skip);

    /// <summary>
    /// Finds stars where at least one of the columns matches the text. At least one column must be
    /// given, or the WHERE clause would be empty and the statement invalid.
    /// </summary>
    public List<Data.Star> GetStars(IReadOnlyList<string> columns, string searchText, int limit, int skip)
    {
        if (_dbConnection == null)
            return [];
        // Column names become part of the SQL text and can't be bound as parameters, so only these
        // exact lower-case names pass.
        foreach (var column in columns)
            if (column is not ("id" or "name" or "hr" or "hd" or "hip" or "tycho2" or "gaia"))
                throw new ArgumentException($"Stars can't be searched by \"{column}\"", nameof(columns));
        var conditions = string.Join(" OR ", columns.Select(Beginning.Condition));
        // One value is bound for each condition: with "name" and "hip" the same beginning is
        // passed twice.
        var stars = _dbConnection.Query<Data.Star>($"SELECT * FROM star WHERE {conditions} LIMIT {limit} OFFSET {skip}",
            [.. columns.Select(_ => Beginning.Of(searchText))]);
        return CompleteStars(stars, forceBatch: false);
    }

    /// <summary>
    /// Gives an empty list, not null, for a star in no figure.
    /// </summary>
    public List<int> GetConstellationIds(int starId) => Links<stars_in_constellation>("starId", starId).ConvertAll(static link => link.ConstellationId);

    public List<Data.Constellation>? GetConstellations() => Reported("GetConstellations", "constellation", () =>
    {
        var constellations = All<Data.Constellation>();
        // Two reads serve all constellations; one without links gets null lists, because GroupBy
        // makes no entry for it.
        var (stars, pairs) =
            (GroupBy(All<stars_in_constellation>(), static link => link.ConstellationId), GroupBy(All<star_pair>(), static pair => pair.ConstellationId));
        foreach (var constellation in constellations)
            Complete(constellation, stars.GetValueOrDefault(constellation.Id), pairs.GetValueOrDefault(constellation.Id));
        return constellations;
    });

    /// <summary>
    /// Unlike the full list, a constellation read alone gets empty lists when it has no links.
    /// </summary>
    public Data.Constellation? GetConstellation(int id) => One<Data.Constellation>(id, constellation =>
        Complete(constellation, Links<stars_in_constellation>("constellationId", id), Links<star_pair>("constellationId", id)));

    public List<Data.MeteorShower> GetMeteorShowers() => All<Data.MeteorShower>();
    public Data.MeteorShower? GetMeteorShower(int id) => One<Data.MeteorShower>(id);

    /// <summary>
    /// Satellites without elements are filtered out only at the end, and only if elements are
    /// required.
    /// </summary>
    public List<Data.Satellite> GetSatellites(bool isTleRequired)
    {
        var satellites = All<Data.Satellite>();
        var groups = GroupBy(All<satellites_in_satelliteGroup>(), static link => link.SatelliteId);
        // A satellite id occurring twice would make ToDictionary throw; the table's key is that
        // id.
        var elements = All<TwoLineElements>().ToDictionary(static set => set.SatelliteId, static set => set.ToRecord());
        foreach (var satellite in satellites)
        {
            satellite.SatelliteGroupIds = groups.GetValueOrDefault(satellite.Id)?.ConvertAll(static link => link.SatelliteGroupId);
            if (elements.TryGetValue(satellite.Id, out var set))
                satellite.Tle = set;
        }
        return isTleRequired ? satellites.FindAll(static satellite => satellite.Tle != null) : satellites;
    }

    public Data.Satellite? GetSatellite(int id, bool isTleRequired)
    {
        var found = One<Data.Satellite>(id, satellite =>
        {
            satellite.SatelliteGroupIds = Links<satellites_in_satelliteGroup>("satelliteId", id).ConvertAll(static link => link.SatelliteGroupId);
            // The pattern matches exactly one row; with none, Tle is left unset.
            if (Links<TwoLineElements>("satelliteId", id) is [var set])
                satellite.Tle = set.ToRecord();
        });
        // A satellite that exists but has no elements is reported as null when they are required.
        return isTleRequired && found?.Tle == null ? null : found;
    }

    /// <summary>
    /// Null means that the read threw, while a missing connection gives an empty list.
    /// </summary>
    public List<Data.Planet>? GetPlanets() => Reported("GetPlanets", "planet", All<Data.Planet>);
    public Data.Planet? GetPlanet(int id) => One<Data.Planet>(id);
    public List<Data.Dwarf> GetDwarfs(bool isEphemerisRequired) => Bodies<Data.Dwarf>(isEphemerisRequired);
    public Data.Dwarf? GetDwarf(int id, bool isEphemerisRequired) => Body<Data.Dwarf>(id, isEphemerisRequired);
    public List<Data.Asteroid> GetAsteroids(bool isEphemerisRequired) => Bodies<Data.Asteroid>(isEphemerisRequired);
    public Data.Asteroid? GetAsteroid(int id, bool isEphemerisRequired) => Body<Data.Asteroid>(id, isEphemerisRequired);
    public List<Data.Comet> GetComets(bool isEphemerisRequired) => Bodies<Data.Comet>(isEphemerisRequired);
    public Data.Comet? GetComet(int id, bool isEphemerisRequired) => Body<Data.Comet>(id, isEphemerisRequired);
    public List<Data.DeepSpace> GetDeepSpaceObjects() => All<Data.DeepSpace>();
    public Data.DeepSpace? GetDeepSpaceObject(int id) => One<Data.DeepSpace>(id);

    /// <summary>
    /// A group without members gets null here and an empty list from GetSatelliteGroup.
    /// </summary>
    public List<Data.SatelliteGroup> GetSatelliteGroups()
    {
        var groups = All<Data.SatelliteGroup>();
        var members = GroupBy(All<satellites_in_satelliteGroup>(), static link => link.SatelliteGroupId);
        foreach (var group in groups)
            group.SatelliteIds = members.GetValueOrDefault(group.Id)?.ConvertAll(static link => link.SatelliteId);
        return groups;
    }

    public Data.SatelliteGroup? GetSatelliteGroup(int id) => One<Data.SatelliteGroup>(id, group =>
        group.SatelliteIds = Links<satellites_in_satelliteGroup>("satelliteGroupId", id).ConvertAll(static link => link.SatelliteId));

    /// <summary>The items by key, each list in their order.</summary>
    internal static Dictionary<int, List<T>> GroupBy<T>(List<T> objs, Func<T, int> key)
    {
        // Links of star 5 to figures 1 and 2 and of star 7 to figure 1, grouped by star, give 5
        // with two links and 7 with one. A key without items has no entry, so callers look it up
        // with GetValueOrDefault.
        var groups = new Dictionary<int, List<T>>();
        foreach (var item in objs)
        {
            if (!groups.TryGetValue(key(item), out var group))
                groups.Add(key(item), group = []);
            group.Add(item);
        }
        return groups;
    }

    private List<T> All<T>() where T : class, new() => _dbConnection?.Table<T>().ToList() ?? [];
    /// <summary>
    /// The column is a name fixed by the calling method, and only the id varies.
    /// </summary>
    private List<T> Links<T>(string column, int id) where T : class, new() => _dbConnection?.Table<T>().Where(column, id).ToList() ?? [];

    /// <summary>
    /// The completing step runs only for a row that was found, inside the same Try as the search.
    /// </summary>
    private T? One<T>(int id, Action<T>? complete = null) where T : Data.SkyObject, new() => _dbConnection?.Try(db =>
    {
        var found = db.Find<T>(id);
        if (found != null)
            complete?.Invoke(found);
        return found;
    });

    // A star without a figure gets no list here, and an empty one where it was asked for alone: callers look up what is missing.
    private List<Data.Star> CompleteStars(List<Data.Star> stars, bool forceBatch)
    {
        // Null groups mean that each star is to be asked for separately.
        var groups = forceBatch || stars.Count > BatchThreshold ? GroupBy(All<stars_in_constellation>(), static link => link.StarId) : null;
        foreach (var star in stars)
            star.ConstellationIds = groups == null
                ? GetConstellationIds(star.Id)
                : groups.GetValueOrDefault(star.Id)?.ConvertAll(static link => link.ConstellationId);
        return stars;
    }

    /// <summary>
    /// Null lists stay null; the order of the link rows is kept.
    /// </summary>
    private static void Complete(Data.Constellation constellation, List<stars_in_constellation>? stars, List<star_pair>? pairs)
    {
        constellation.StarIds = stars?.ConvertAll(static link => link.StarId);
        constellation.StarPairs = pairs?.ConvertAll(static pair => (pair.Star1Id, pair.Star2Id));
    }

    private List<T> Bodies<T>(bool isEphemerisRequired) where T : Data.SkyObject, IHasEphemeris, new()
    {
        var bodies = All<T>();
        // The type is taken from the first body below, so an empty list has to leave here.
        if (bodies.Count == 0)
            return bodies;
        // Narrowed to one type, the object id alone can serve as the key; across types the same id
        // could occur twice.
        var elements = Links<OrbitalElements>("objectType", (int)bodies[0].Type).ToDictionary(static row => row.ObjectId);
        foreach (var body in bodies)
            if (elements.TryGetValue(body.Id, out var row))
                body.Ephemeris = row.ToRecord();
        return isEphemerisRequired ? bodies.FindAll(static body => body.Ephemeris != null) : bodies;
    }

    private T? Body<T>(int id, bool isEphemerisRequired) where T : Data.SkyObject, IHasEphemeris, new()
    {
        var found = One<T>(id, body =>
        {
            // The connection can't be null here, since One runs this step only when it has one.
            if (_dbConnection!.Table<OrbitalElements>().Where("objectType", (int)body.Type).Where("objectId", id).ToList() is [var row])
                body.Ephemeris = row.ToRecord();
        });
        return isEphemerisRequired && found?.Ephemeris == null ? null : found;
    }

    // Without constellations or planets there is no sky worth the name: what the file looks like helps to find out why.
    private List<T>? Reported<T>(string operation, string table, Func<List<T>> read)
    {
        // Any exception is caught and reported with the table's name, and the null result lets
        // callers tell a failure from an empty table.
        try
        {
            return read();
        }
        catch (Exception e)
        {
            DatabaseFile.Report(operation, table, _dbConnection, e);
            return null;
        }
    }
}
