namespace Ostrel.Sky;

/// <summary>A catalogue of spacecraft at the bodies of the solar system. Without one the sky has none.</summary>
/// <remarks>A key names the body that the craft went to.</remarks>
public interface IMissionsProvider
{
    IEnumerable<LandingMissionObject> LandingMissions((SkyObjectType Type, int Id) key);
    IEnumerable<OrbitMissionObject> OrbitMissions((SkyObjectType Type, int Id) key);
    IEnumerable<PassingMissionObject> PassingMissions((SkyObjectType Type, int Id) key);

    /// <summary>The numbers of all craft at a body, as texts.</summary>
    IEnumerable<string> MissionsTag((SkyObjectType Type, int Id) key);

    /// <summary>None for an unknown number.</summary>
    MissionObject? Mission(int id);
}
