namespace Ostrel.Sky;

/// <summary>The catalogue of all sky objects. Lists are new ones each time; what isn't there is null.</summary>
public interface ISkyObjectsDB : IDisposable
{
    /// <summary>Stores a page of changes from the server with its cursor, or nothing of it. A null record is a removal.</summary>
    void ApplySkyObjectsChangesFeed(IReadOnlyDictionary<(SkyObjectType Type, int Id), Data.SkyObject?>? skyObjectsChanges, string? feedCursor);
    string? GetSkyObjectsFeedCursor();
    void UpdateTle(IReadOnlyDictionary<int, Data.Tle>? satIdToTleMap);
    void UpdateEphemeris(IReadOnlyDictionary<(SkyObjectType Type, int Id), Ephemeris>? skyObjToEphemerisMap);

    List<Data.Star> GetStars();
    int CountStars();
    Data.Star? GetStar(int id);

    /// <summary>Those that stand in the sky from the start: bright ones, ones with a name, and the corners of figures.</summary>
    List<Data.Star> GetMainStars();

    /// <summary>Stars whose value in the column begins with the text.</summary>
    List<Data.Star> GetStars(string column, string searchText, int limit, int skip);
    List<Data.Star> GetStars(IReadOnlyList<string> columns, string searchText, int limit, int skip);
    List<int> GetConstellationIds(int starId);
    List<Data.Constellation>? GetConstellations();
    Data.Constellation? GetConstellation(int id);
    List<Data.MeteorShower> GetMeteorShowers();
    Data.MeteorShower? GetMeteorShower(int id);
    List<Data.Satellite> GetSatellites(bool isTleRequired);
    Data.Satellite? GetSatellite(int id, bool isTleRequired);
    List<Data.Planet>? GetPlanets();
    Data.Planet? GetPlanet(int id);
    List<Data.Dwarf> GetDwarfs(bool isEphemerisRequired);
    Data.Dwarf? GetDwarf(int id, bool isEphemerisRequired);
    List<Data.Asteroid> GetAsteroids(bool isEphemerisRequired);
    Data.Asteroid? GetAsteroid(int id, bool isEphemerisRequired);
    List<Data.Comet> GetComets(bool isEphemerisRequired);
    Data.Comet? GetComet(int id, bool isEphemerisRequired);
    List<Data.DeepSpace> GetDeepSpaceObjects();
    Data.DeepSpace? GetDeepSpaceObject(int id);
    List<Data.SatelliteGroup> GetSatelliteGroups();
    Data.SatelliteGroup? GetSatelliteGroup(int id);
}
