namespace Ostrel.Sky;

/// <summary>The orbit of a body round its parent, or round a body that was chosen.</summary>
public sealed class SolarTrajectoryObject(SolarObject solar) : ITrajectoryObject
{
    private SolarObject? _userParent;
    private (double Jd, SolarObject Value)? _lastReference;
    private (double Jd, double Value)? _lastPeriod;

    public SolarObject Solar { get; set; } = solar;
    public double TrajectoryTimeShift => 0;

    public SolarOrbit? TrajectoryOrbit(double jd) => Solar.OrbitByJd(jd);
    public SolarObject? TrajectoryParent(double jd) => _userParent ?? Solar.Parent(jd);
    public void TrajectoryParent(SolarObject? parent) => (_userParent, _lastReference, _lastPeriod) = (parent, null, null);

    public Vector3D TrajectoryPosition(double jd, bool scaled)
    {
        var position = Solar.LocalPosition(jd);
        var (natural, chosen) = (Solar.Parent(jd), TrajectoryParent(jd));
        if (natural == chosen)
            return position;
        if (natural != null)
            position += natural.GetPosition(jd, Vector3D.Zero);
        return chosen != null ? position - chosen.GetPosition(jd, Vector3D.Zero) : position;
    }

    public Vector3D TrajectoryFocus(double jd, IViewer viewer, bool scaled)
    {
        var isEarth = Solar == ServiceInitializer.Instance<IObjects>()?.Earth;
        return !isEarth && TrajectoryParent(jd) is { } parent ? parent.GetPosition(jd, SkyCoreBase.Navigator) : -viewer.ZeroPoint;
    }

    public QuaternionD TrajectoryRotation(double jd) => QuaternionD.Identity;

    /// <summary>The body whose orbit gives period and size: for a craft at the Moon, seen from the Earth, it is the Moon.</summary>
    public SolarObject ReferenceObject(double jd)
    {
        var isArtificial = Solar.Type is SkyObjectType.Mission or SkyObjectType.Satellite or SkyObjectType.SatelliteGroup;
        if ((!isArtificial && _userParent == null) || Solar.Type is SkyObjectType.Satellite or SkyObjectType.SatelliteGroup)
            return Solar;
        if (_lastReference is { } last && last.Jd == jd)
            return last.Value;
        var reference = Solar;
        while (reference.Parent(jd) is { } parent && parent != TrajectoryParent(jd) && parent.Id != BodyId.Sun)
            reference = parent;
        _lastReference = (jd, reference);
        return reference;
    }

    public double TrajectoryPeriod(double jd)
    {
        if (Solar.Orbits.Length == 1 && _userParent == null)
            return Math.Min(Solar.Period(jd), PathLimits.MaxPeriod);
        if (_lastPeriod is not { } last || last.Jd != jd)
            _lastPeriod = last = (jd, Math.Min(ReferenceObject(jd).Period(jd), PathLimits.MaxPeriod));
        return last.Value;
    }

    public double TrajectorySize(double jd, bool scaled) => Math.Min(ReferenceObject(jd).OrbitSize(jd), PathLimits.MaxSize);
    public double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled) => Solar.SurfaceRadiusAtMaximalZoom;

    public void TrajectoryLocalNearFar(Vector3D objectPos, double jd, IViewer viewer, out double near, out double farmnear) =>
        (near, farmnear) = (viewer.Near, viewer.FarMNear);
}
