namespace Ostrel.Sky;

/// <summary>The older catalogue of everything in the sky: whole tables, single rows by number, and what may be stored in it.</summary>
/// <remarks>Sequences are read when somebody walks them, and anew each time.</remarks>
public interface IObjectsDB
{
    void Close();

    IEnumerable<DeepSpaceObject> DeepSpaceObjects { get; }
    IEnumerable<Constellation> ConstellationObjects { get; }

    /// <summary>By the day on which they begin.</summary>
    IEnumerable<Meteor> MeteorObjects { get; }
    IEnumerable<EllipticalObject> EllipticalObjects { get; }

    /// <summary>In English, by what a search compares.</summary>
    IEnumerable<Location> Locations { get; }
    IEnumerable<Star> StarNamedObjects { get; }

    /// <summary>Stars with a column that begins with the text.</summary>
    IEnumerable<Star> StarObjects(string column, string star, int limit, int skip);

    /// <summary>The same where any column will do that is a key of the map.</summary>
    IEnumerable<Star> StarObjects(IReadOnlyDictionary<string, string> columns, string star, int limit, int skip);

    IEnumerable<PlanetObject> PlanetObjects { get; }
    IEnumerable<LandingMissionObject> LandingMissionObjectsByPlanet(SolarObject obj);
    IEnumerable<OrbitMissionObject> OrbitMissionObjectsByPlanet(SolarObject obj);
    IEnumerable<PassingMissionObject> PassingMissionObjectsByPlanet(SolarObject obj);

    /// <summary>The numbers of a body's craft as texts: those that landed, those that flew by, those in orbit.</summary>
    IEnumerable<string> MissionsTags(SolarObject obj);

    /// <param name="id">Of the craft.</param>
    /// <param name="obj">Its orbit, whose kind says in which table it stands.</param>
    string? MissionModelTag(int id, SolarOrbit obj);

    // Null for an unknown number.
    EllipticalObject? GetElliptical(int id);
    PlanetObject? GetPlanet(int id);

    /// <summary>The stars of a figure and the lines between them. A star that the catalogue lacks is a missing end.</summary>
    Graph<Star>? GetStarsPairs(Constellation constellation);
    SatelliteObject? GetSatellite(int noradID);
    Location? GetLocation(int id);
    Location? GetLocation(int id, string language);

    /// <summary>In the names and the order of the language; in English where it lacks that.</summary>
    IEnumerable<Location>? GetLocations(string language);
    string? GetSatelliteIcon(int noradID);
    DeepSpaceObject? GetDeepSpaceObject(int id);

    /// <summary>From the surface inward.</summary>
    IEnumerable<InteriorObject> GetInteriorObjectsBySolarObject(SolarObject solarObject);
    DSONebulaInfo? GetDSONebulaInfo(int id);
    DSOGlobularInfo? GetDSOGlobularInfo(int id);
    DSOGalaxyInfo? GetDSOGalaxyInfo(int id);
    Meteor? GetMeteorObject(int id);
    Star? GetStarObject(int id);

    // A row with the same number is replaced.
    void UpdateConstellation(Constellation constellation);
    void UpdateDSO(DeepSpaceObject dso);
    void UpdateDSOClusterInfo(DSOGlobularInfo info);
    void UpdateDSONebulaInfo(DSONebulaInfo info);

    /// <summary>Stores what a server has sent, and drops what it sent before and doesn't any more. Bodies that came with the program stay.</summary>
    void UpdateEllipticalsFromServer(List<EllipticalObject> ellipticals, OnUpdateEllipticalsDelegate? completion);
    void UpdateLocationTranslations(LocationTranslations info);
    void UpdateLocation(Location location);
    void UpdateElliptical(EllipticalObject elliptical);
    void UpdateLocationTranslationsSortIds(LocationTranslationsSortIds info);
}
