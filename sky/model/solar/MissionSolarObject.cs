namespace Ostrel.Sky;

/// <summary>A spacecraft.</summary>
public class MissionSolarObject(int id, string? name, SolarOrbit orbit, double radius, bool hasTrajectory, SkyObjectType type = SkyObjectType.Mission)
    : SolarObject(id, type, name, orbit, radius, false)
{
    private const int SpaceStation = 25544;
    private const double SpaceStationLaunch = 2451137.77778;

    private static readonly Vector3D _launchSite = MathEx.LonLatDegToDecart(63.305, 45.965);

    public override ITrajectoryObject? TrajectoryObject
    {
        get => hasTrajectory ? base.TrajectoryObject : null;
        set => base.TrajectoryObject = value;
    }

    /// <summary>A date on which a start can be shown: true for the space station, within ten years of it for all others.</summary>
    public double LaunchJD => ((Id - SpaceStation) % 3650) + SpaceStationLaunch;

    /// <summary>The launch site at that date, from the centre of the body that the craft circles.</summary>
    public Vector3D LaunchPos => Parent(LaunchJD) is { } body ? body.LocalRotation(LaunchJD) * _launchSite * body.Radius : default;

    /// <summary>The way south along the ground there.</summary>
    public Vector3D LaunchAxis =>
        Parent(LaunchJD) is { } body ? body.LocalRotation(LaunchJD) * -(Vector3D.Up - (_launchSite * _launchSite.Y)).Normalized : default;

    /// <summary>Too near for the light's way to matter.</summary>
    public override void UpdatePosition(double jd, INavigator navigator) => Position = RealPosition - navigator.Center(jd);
}
