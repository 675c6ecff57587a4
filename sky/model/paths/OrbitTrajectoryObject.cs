namespace Ostrel.Sky;

/// <summary>The present orbit of a body, drawn round the Earth.</summary>
public sealed class OrbitTrajectoryObject(SolarObject baseObject, double objectRadius) : ITrajectoryObject
{
    public double TrajectoryTimeShift => 0;

    /// <summary>Clip distances that hold something of a size at a place.</summary>
    public static void GetLocalNearFar(Vector3D objectPos, IViewer viewer, double space, out double near, out double farmnear)
    {
        var distance = Vector3D.Distance(objectPos, viewer.Position);
        near = Math.Max(viewer.Near, (distance * viewer.UniversalCos) - space);
        farmnear = distance + space - near;
    }

    public SolarOrbit? TrajectoryOrbit(double JD) => baseObject.OrbitByJd(JD);
    public SolarObject? TrajectoryParent(double jd) => ServiceInitializer.Instance<IObjects>()?.Earth;
    public void TrajectoryParent(SolarObject? parent) { }
    public Vector3D TrajectoryPosition(double JD, bool scaled) =>
        baseObject.OrbitByJd(JD)?.Orbit.GetPositionFromCache(baseObject.CalculationTime(JD)) ?? default;
    public Vector3D TrajectoryFocus(double JD, IViewer viewer, bool scaled) => default;
    public QuaternionD TrajectoryRotation(double JD) => QuaternionD.Identity;
    public double TrajectoryPeriod(double JD) => Math.Min(baseObject.Period(JD), PathLimits.MaxPeriod);
    public double TrajectorySize(double JD, bool scaled) => Math.Min(baseObject.OrbitSize(JD), PathLimits.MaxSize);
    public double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled) => objectRadius;

    public void TrajectoryLocalNearFar(Vector3D objectPos, double JD, IViewer viewer, out double near, out double farmnear) =>
        GetLocalNearFar(objectPos, viewer, 2 * TrajectorySize(JD, false), out near, out farmnear);
}
