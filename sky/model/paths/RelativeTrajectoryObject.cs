namespace Ostrel.Sky;

/// <summary>The way over the observer's own sky: a star's daily circle, a satellite's pass.</summary>
public sealed class RelativeTrajectoryObject(SkyObject skyObject, INavigator navigator) : ITrajectoryObject
{
    // Stars are drawn no farther out, where single precision still tells their places apart.
    private const double MaxDistance = 65536;

    public SkyObject SkyObject { get; set; } = skyObject;
    public INavigator Navigator { get; set; } = navigator;
    public double TrajectoryTimeShift => 0;

    private bool IsSatellite => SkyObject.Type is SkyObjectType.Satellite or SkyObjectType.SatelliteGroup;

    public SolarOrbit? TrajectoryOrbit(double jd) => null;
    public Ostrel.Astronomy.IBodyMath? TrajectoryWay(double jd) => (SkyObject as SolarObject)?.OrbitByJd(jd)?.BodyMath;
    public SolarObject? TrajectoryParent(double jd) => null;
    public void TrajectoryParent(SolarObject? parent) { }

    public Vector3D TrajectoryPosition(double jd, bool scaled)
    {
        var observer = Navigator.Position(jd);
        Vector3D v;
        if (SkyObject is StaticObject)
        {
            v = SkyObject.GetPosition(jd, Navigator);
            if (v.LengthSquared > MaxDistance * MaxDistance)
                v = v.Normalized * MaxDistance;
        }
        else if (IsSatellite)
            v = SkyObject.GetPosition(jd, observer) - observer;
        else
            v = SkyObject.GetPosition(jd, Navigator) - observer;
        return Navigator.LookRotation(jd).Inverse() * v;
    }

    public Vector3D TrajectoryFocus(double jd, IViewer viewer, bool scaled) => Navigator.Position(jd);
    public QuaternionD TrajectoryRotation(double jd) => Navigator.LookRotation(jd);
    public double TrajectoryPeriod(double jd) => IsSatellite && SkyObject is SolarObject satellite ? Math.Min(satellite.Period(jd), 1) : 1;

    public double TrajectorySize(double jd, bool scaled)
    {
        var p = TrajectoryPosition(jd, scaled);
        var axis = Navigator.LookRotation(jd).Inverse() * Navigator.PlanetLocalRotation(jd) * Vector3D.Up;
        var size = (p - (axis * Vector3D.Dot(p, axis))).Length;
        return IsSatellite && SkyObject is SolarObject satellite ? Math.Max(size, satellite.OrbitSize(jd)) : size;
    }

    public double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled) => viewer.SurfaceRadius(SkyObject, jd);

    public void TrajectoryLocalNearFar(Vector3D objectPos, double jd, IViewer viewer, out double near, out double farmnear) =>
        OrbitTrajectoryObject.GetLocalNearFar(objectPos, viewer, 2 * TrajectorySize(jd, false), out near, out farmnear);
}
