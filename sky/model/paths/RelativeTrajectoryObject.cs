namespace Ostrel.Sky;

/// <summary>The way over the observer's own sky: a star's daily circle, a satellite's pass.</summary>
public sealed class RelativeTrajectoryObject(SkyObject skyObject, INavigator navigator) : ITrajectoryObject
{
    // Stars are drawn no farther out, where single precision still tells their places apart.
    private const double MaxDistance = 65536;

    public SkyObject skyObject { get; set; } = skyObject;
    public INavigator navigator { get; set; } = navigator;
    public double TrajectoryTimeShift => 0;

    private bool IsSatellite => skyObject.type is SkyObjectType.Satellite or SkyObjectType.SatelliteGroup;

    public SolarOrbit? TrajectoryOrbit(double JD) => null;
    public Ostrel.Astronomy.IBodyMath? TrajectoryWay(double jd) => (skyObject as SolarObject)?.OrbitByJd(jd)?.bodyMath;
    public SolarObject? TrajectoryParent(double jd) => null;
    public void TrajectoryParent(SolarObject? parent) { }

    public Vector3D TrajectoryPosition(double JD, bool scaled)
    {
        var observer = navigator.Position(JD);
        Vector3D v;
        if (skyObject is StaticObject)
        {
            v = skyObject.GetPosition(JD, navigator);
            if (v.sqrMagnitude > MaxDistance * MaxDistance)
                v = v.normalized * MaxDistance;
        }
        else if (IsSatellite)
            v = skyObject.GetPosition(JD, observer) - observer;
        else
            v = skyObject.GetPosition(JD, navigator) - observer;
        return navigator.LookRotation(JD).Inverse() * v;
    }

    public Vector3D TrajectoryFocus(double JD, IViewer viewer, bool scaled) => navigator.Position(JD);
    public QuaternionD TrajectoryRotation(double JD) => navigator.LookRotation(JD);
    public double TrajectoryPeriod(double JD) => IsSatellite && skyObject is SolarObject satellite ? Math.Min(satellite.Period(JD), 1) : 1;

    public double TrajectorySize(double JD, bool scaled)
    {
        var p = TrajectoryPosition(JD, scaled);
        var axis = navigator.LookRotation(JD).Inverse() * navigator.PlanetLocalRotation(JD) * Vector3D.up;
        var size = (p - (axis * Vector3D.Dot(p, axis))).magnitude;
        return IsSatellite && skyObject is SolarObject satellite ? Math.Max(size, satellite.OrbitSize(JD)) : size;
    }

    public double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled) => viewer.SurfaceRadius(skyObject, jd);

    public void TrajectoryLocalNearFar(Vector3D objectPos, double JD, IViewer viewer, out double near, out double farmnear) =>
        OrbitTrajectoryObject.GetLocalNearFar(objectPos, viewer, 2 * TrajectorySize(JD, false), out near, out farmnear);
}
