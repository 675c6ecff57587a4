/*
 * Looks up a body by type and id, asks ObjectsDB for its landings, orbits or passes, and remembers
 * each result by its id. Mission reads only that memory, so it returns null for a mission whose
 * body hasn't been asked for before.
 */
using Ostrel.Sky;

namespace Ostrel;

/// <summary>The spacecraft of the older catalogue.</summary>
internal sealed class CatalogueMissions : IMissionsProvider
{
    private readonly Dictionary<int, MissionObject> _known = [];

    public IEnumerable<LandingMissionObject> LandingMissions((SkyObjectType Type, int Id) key) => Keep(key, ObjectsDB.LandingMissionObjectsByPlanet);
    public IEnumerable<OrbitMissionObject> OrbitMissions((SkyObjectType Type, int Id) key) => Keep(key, ObjectsDB.OrbitMissionObjectsByPlanet);
    public IEnumerable<PassingMissionObject> PassingMissions((SkyObjectType Type, int Id) key) => Keep(key, ObjectsDB.PassingMissionObjectsByPlanet);
    public IEnumerable<string> MissionsTag((SkyObjectType Type, int Id) key) => Body(key) is { } body ? ObjectsDB.MissionsTags(body) : [];

    /// <summary>Of those that were asked for with their body.</summary>
    public MissionObject? Mission(int id) => _known.GetValueOrDefault(id);

    private static SolarObject? Body((SkyObjectType Type, int Id) key) => ServiceInitializer.Require<IObjects>().SkyObject<SolarObject>(key.Type, key.Id);

    private T[] Keep<T>((SkyObjectType Type, int Id) key, Func<SolarObject, IEnumerable<T>> find) where T : MissionObject
    {
        // The search is copied to an array here, so it runs once and _known is filled before the
        // caller enumerates anything; an unknown body gives an empty array.
        T[] found = Body(key) is { } body ? [.. find(body)] : [];
        foreach (var one in found)
            _known[one.Id] = one;
        return found;
    }
}
