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

    public SolarOrbit? TrajectoryOrbit(double jd) => baseObject.OrbitByJd(jd);
    public SolarObject? TrajectoryParent(double jd) => ServiceInitializer.Instance<IObjects>()?.Earth;
    public void TrajectoryParent(SolarObject? parent) { }
    public Vector3D TrajectoryPosition(double jd, bool scaled) =>
        baseObject.OrbitByJd(jd)?.Orbit.GetPositionFromCache(baseObject.CalculationTime(jd)) ?? default;
    public Vector3D TrajectoryFocus(double jd, IViewer viewer, bool scaled) => default;
    public QuaternionD TrajectoryRotation(double jd) => QuaternionD.Identity;
    public double TrajectoryPeriod(double jd) => Math.Min(baseObject.Period(jd), PathLimits.MaxPeriod);
    public double TrajectorySize(double jd, bool scaled) => Math.Min(baseObject.OrbitSize(jd), PathLimits.MaxSize);
    public double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled) => objectRadius;

    public void TrajectoryLocalNearFar(Vector3D objectPos, double jd, IViewer viewer, out double near, out double farmnear) =>
        GetLocalNearFar(objectPos, viewer, 2 * TrajectorySize(jd, false), out near, out farmnear);
}
