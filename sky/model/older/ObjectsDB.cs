/*
 * Holds a single shared IObjectsDB behind static members that pass their arguments on unchanged.
 * Each question or update goes through Database, which makes the catalogue under _gate on first
 * use and then hands out the same one. CloseDB, called directly or by the engine's reset, ends
 * that one, and the next call makes another. The lock covers making, handing out and closing but
 * not the queries, so whoever closes must see to it that nobody is still reading.
 */
namespace Ostrel.Sky;

/// <summary>The one older catalogue of the program, opened when it is first asked for.</summary>
public static class ObjectsDB
{
    /// <summary>
    /// Guards _database, which is read and written only while this is held.
    /// </summary>
    private static readonly Lock _gate = new();
    private static IObjectsDB? _database;

    /// <summary>
    /// An explicit static constructor runs before the first use of a member, so the reset is
    /// registered before a catalogue can be opened.
    /// </summary>
    static ObjectsDB() => Engine.OnReset(CloseDB);

    public static IObjectsDB Database
    {
        // Checking and making under one lock keeps two threads from opening the file twice. The
        // first caller waits here while SQLiteObjectsDB prepares and opens its file. A catalogue
        // that found no file is kept as well, so it stays empty until CloseDB.
        get { lock (_gate) return _database ??= Create(); }
    }

    /// <summary>
    /// A sequence belongs to the catalogue that was open at the call. One taken before CloseDB
    /// doesn't move to the next catalogue when it is walked later.
    /// </summary>
    public static IEnumerable<DeepSpaceObject> DeepSpaceObjects => Database.DeepSpaceObjects;
    public static IEnumerable<Constellation> ConstellationObjects => Database.ConstellationObjects;
    public static IEnumerable<Meteor> MeteorObjects => Database.MeteorObjects;
    public static IEnumerable<EllipticalObject> EllipticalObjects => Database.EllipticalObjects;
    public static IEnumerable<Location> Locations => Database.Locations;
    public static IEnumerable<Star> StarNamedObjects => Database.StarNamedObjects;
    public static IEnumerable<PlanetObject> PlanetObjects => Database.PlanetObjects;

    /// <summary>
    /// A new catalogue with its own connection at each call. Database keeps the one it makes; any
    /// other caller must close its own, because CloseDB knows just the shared one.
    /// </summary>
    public static IObjectsDB Create() => new SQLiteObjectsDB();

    /// <summary>The next question opens it again.</summary>
    public static void CloseDB()
    {
        lock (_gate)
        {
            _database?.Close();
            // Without this the getter would go on handing out the closed catalogue. A second
            // CloseDB in a row finds null and does nothing.
            _database = null;
        }
    }

    public static IEnumerable<Star> StarObjects(string column, string star, int limit, int skip) => Database.StarObjects(column, star, limit, skip);
    public static IEnumerable<Star> StarObjects(IReadOnlyDictionary<string, string> columns, string star, int limit, int skip) =>
        Database.StarObjects(columns, star, limit, skip);
    public static IEnumerable<LandingMissionObject> LandingMissionObjectsByPlanet(SolarObject obj) => Database.LandingMissionObjectsByPlanet(obj);
    public static IEnumerable<OrbitMissionObject> OrbitMissionObjectsByPlanet(SolarObject obj) => Database.OrbitMissionObjectsByPlanet(obj);
    public static IEnumerable<PassingMissionObject> PassingMissionObjectsByPlanet(SolarObject obj) => Database.PassingMissionObjectsByPlanet(obj);
    public static IEnumerable<string> MissionsTags(SolarObject obj) => Database.MissionsTags(obj);
    public static string? MissionModelTag(int id, SolarOrbit obj) => Database.MissionModelTag(id, obj);
    public static EllipticalObject? GetElliptical(int id) => Database.GetElliptical(id);
    public static PlanetObject? GetPlanet(int id) => Database.GetPlanet(id);
    public static Graph<Star>? GetStarsPairs(Constellation constellation) => Database.GetStarsPairs(constellation);
    public static SatelliteObject? GetSatellite(int noradID) => Database.GetSatellite(noradID);
    public static Location? GetLocation(int id) => Database.GetLocation(id);
    public static Location? GetLocation(int id, string language) => Database.GetLocation(id, language);
    public static IEnumerable<Location>? GetLocations(string language) => Database.GetLocations(language);
    public static string? GetSatelliteIcon(int noradID) => Database.GetSatelliteIcon(noradID);
    public static DeepSpaceObject? GetDeepSpaceObject(int id) => Database.GetDeepSpaceObject(id);
    public static IEnumerable<InteriorObject> GetInteriorObjectsBySolarObject(SolarObject solarObject) => Database.GetInteriorObjectsBySolarObject(solarObject);
    public static DSONebulaInfo? GetDSONebulaInfo(int id) => Database.GetDSONebulaInfo(id);
    public static DSOGlobularInfo? GetDSOGlobularInfo(int id) => Database.GetDSOGlobularInfo(id);
    public static DSOGalaxyInfo? GetDSOGalaxyInfo(int id) => Database.GetDSOGalaxyInfo(id);
    public static Meteor? GetMeteorObject(int id) => Database.GetMeteorObject(id);
    public static Star? GetStarObject(int id) => Database.GetStarObject(id);

    public static void UpdateConstellation(Constellation constellation) => Database.UpdateConstellation(constellation);
    public static void UpdateDSO(DeepSpaceObject dso) => Database.UpdateDSO(dso);
    public static void UpdateDSOClusterInfo(DSOGlobularInfo info) => Database.UpdateDSOClusterInfo(info);
    public static void UpdateDSONebulaInfo(DSONebulaInfo info) => Database.UpdateDSONebulaInfo(info);
    /// <summary>
    /// The completion runs before this returns, and outside _gate.
    /// </summary>
    public static void UpdateEllipticalsFromServer(List<EllipticalObject> ellipticals, OnUpdateEllipticalsDelegate? completion) =>
        Database.UpdateEllipticalsFromServer(ellipticals, completion);
    public static void UpdateLocationTranslations(LocationTranslations info) => Database.UpdateLocationTranslations(info);
    public static void UpdateLocation(Location location) => Database.UpdateLocation(location);
    public static void UpdateElliptical(EllipticalObject elliptical) => Database.UpdateElliptical(elliptical);
    public static void UpdateLocationTranslationsSortIds(LocationTranslationsSortIds info) => Database.UpdateLocationTranslationsSortIds(info);
}
