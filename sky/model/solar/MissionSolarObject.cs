namespace Ostrel.Sky;

/// <summary>A spacecraft.</summary>
public class MissionSolarObject(int id, string? name, SolarOrbit orbit, double radius, bool hasTrajectory, SkyObjectType type = SkyObjectType.Mission)
    : SolarObject(id, type, name, orbit, radius, false)
{
    public override ITrajectoryObject? TrajectoryObject
    {
        get => hasTrajectory ? base.TrajectoryObject : null;
        set => base.TrajectoryObject = value;
    }

    /// <summary>Too near for the light's way to matter.</summary>
    public override void UpdatePosition(double jd, INavigator navigator) => Position = RealPosition - navigator.Center(jd);
}
