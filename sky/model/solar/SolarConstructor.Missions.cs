using Ostrel.Astronomy;

namespace Ostrel.Sky;

public static partial class SolarConstructor
{
    private const double CraftRadiusKm = 10, DaysPerYear = 365.25;

    // A landed craft would sink into the relief if it stood on the sphere itself.
    private const double Ground = 1.02;

    /// <summary>The spacecraft at a body: those in orbit, then the landed, then those that flew by. None without a provider.</summary>
    public static List<MissionSolarObject> CreateMissions(SolarObject parent, IMissionsProvider? provider)
    {
        if (provider == null || parent.OrbitByJd(0)?.BodyMath is not { } center)
            return [];
        var key = (parent.Type, parent.Id);
        var missions = new List<MissionSolarObject>();
        foreach (var craft in provider.OrbitMissions(key))
            Add(craft, SolarOrbit.OrbitType.Orbiting, () => Circling(craft, center));
        foreach (var craft in provider.LandingMissions(key))
            Add(craft, SolarOrbit.OrbitType.Stationary, () => new StationaryBodyMath(center, craft.Latitude, craft.Longitude, parent.Radius * Ground));
        foreach (var craft in provider.PassingMissions(key))
            Add(craft, SolarOrbit.OrbitType.Passing, () => new StationaryBodyMath(center, craft.Latitude, craft.Longitude, parent.Radius * craft.Orbit));
        return missions;

        void Add(MissionObject craft, SolarOrbit.OrbitType type, Func<IBodyMath> model)
        {
            try
            {
                missions.Add(new(craft.Id, craft.Name, new SolarOrbit(craft.Name, parent, type, model()),
                    CraftRadiusKm, type == SolarOrbit.OrbitType.Orbiting));
            }
            catch (ArgumentException reason)
            {
                Log.Warning($"Elements of the mission {craft.Id} can't be used: {reason.Message}");
            }
        }
    }

    private static BodyMath Circling(OrbitMissionObject e, IBodyMath center) => new(
        Ellipse(e.SemiMajorAxis, e.Eccentricity, e.Inclination, e.AscendingNode, e.ArgOfPericenter, e.MeanAnomaly, e.Period * DaysPerYear, e.Epoch),
        null, BodyMath.EquatorFrame, center);
}
