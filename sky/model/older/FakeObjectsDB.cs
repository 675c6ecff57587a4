/*
 * Answers the whole of IObjectsDB without a file or any state, so code that expects a catalogue
 * can run without one. Questions for many rows get an empty list, except GetLocations, which gives
 * null like the questions for a single row. Updates do nothing. No call depends on another or on
 * an order, and Close leaves the object as usable as before.
 */
namespace Ostrel.Sky;

/// <summary>Stands where there is no older catalogue: it holds nothing and keeps nothing. Lists belong to who asked for them.</summary>
public sealed class FakeObjectsDB : IObjectsDB
{
    /// <summary>
    /// A new list each time: a caller could cast it back and add to it, and a shared list would
    /// carry those rows to the next caller.
    /// </summary>
    public IEnumerable<DeepSpaceObject> DeepSpaceObjects => new List<DeepSpaceObject>();
    public IEnumerable<Constellation> ConstellationObjects => new List<Constellation>();
    public IEnumerable<Meteor> MeteorObjects => new List<Meteor>();
    public IEnumerable<EllipticalObject> EllipticalObjects => new List<EllipticalObject>();
    public IEnumerable<Location> Locations => new List<Location>();
    public IEnumerable<Star> StarNamedObjects => new List<Star>();
    public IEnumerable<PlanetObject> PlanetObjects => new List<PlanetObject>();

    public void Close() { }
    public IEnumerable<Star> StarObjects(string column, string star, int limit, int skip) => new List<Star>();
    public IEnumerable<Star> StarObjects(IReadOnlyDictionary<string, string> columns, string star, int limit, int skip) => new List<Star>();
    public IEnumerable<LandingMissionObject> LandingMissionObjectsByPlanet(SolarObject obj) => new List<LandingMissionObject>();
    public IEnumerable<OrbitMissionObject> OrbitMissionObjectsByPlanet(SolarObject obj) => new List<OrbitMissionObject>();
    public IEnumerable<PassingMissionObject> PassingMissionObjectsByPlanet(SolarObject obj) => new List<PassingMissionObject>();
    public IEnumerable<string> MissionsTags(SolarObject obj) => new List<string>();
    public string? MissionModelTag(int id, SolarOrbit obj) => null;
    public EllipticalObject? GetElliptical(int id) => null;
    public PlanetObject? GetPlanet(int id) => null;
    /// <summary>
    /// A graph and not null, though IObjectsDB allows null here. SQLiteObjectsDB gives null when it
    /// has no connection.
    /// </summary>
    public Graph<Star> GetStarsPairs(Constellation constellation) => new(0);
    public SatelliteObject? GetSatellite(int noradID) => null;
    public Location? GetLocation(int id) => null;
    public Location? GetLocation(int id, string language) => null;
    /// <summary>
    /// Null rather than an empty list, so a caller must check before walking it.
    /// </summary>
    public IEnumerable<Location>? GetLocations(string language) => null;
    public string? GetSatelliteIcon(int noradID) => null;
    public DeepSpaceObject? GetDeepSpaceObject(int id) => null;
    public IEnumerable<InteriorObject> GetInteriorObjectsBySolarObject(SolarObject solarObject) => new List<InteriorObject>();
    public DSONebulaInfo? GetDSONebulaInfo(int id) => null;
    public DSOGlobularInfo? GetDSOGlobularInfo(int id) => null;
    public DSOGalaxyInfo? GetDSOGalaxyInfo(int id) => null;
    public Meteor? GetMeteorObject(int id) => null;
    public Star? GetStarObject(int id) => null;
    public void UpdateConstellation(Constellation constellation) { }
    public void UpdateDSO(DeepSpaceObject dso) { }
    public void UpdateDSOClusterInfo(DSOGlobularInfo info) { }
    public void UpdateDSONebulaInfo(DSONebulaInfo info) { }
    /// <summary>
    /// The completion isn't called, so nothing may wait for it here. SQLiteObjectsDB calls it even
    /// without a connection, with three empty lists.
    /// </summary>
    public void UpdateEllipticalsFromServer(List<EllipticalObject> ellipticals, OnUpdateEllipticalsDelegate? completion) { }
    public void UpdateLocationTranslations(LocationTranslations info) { }
    public void UpdateLocation(Location location) { }
    public void UpdateElliptical(EllipticalObject elliptical) { }
    public void UpdateLocationTranslationsSortIds(LocationTranslationsSortIds info) { }
}
