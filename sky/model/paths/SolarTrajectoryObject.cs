namespace Ostrel.Sky;

/// <summary>The orbit of a body round its parent, or round a body that was chosen.</summary>
public sealed class SolarTrajectoryObject(SolarObject solar) : ITrajectoryObject
{
    private SolarObject? _userParent;
    private (double Jd, SolarObject Value)? _lastReference;
    private (double Jd, double Value)? _lastPeriod;

    public SolarObject solar { get; set; } = solar;
    public double TrajectoryTimeShift => 0;

    public SolarOrbit? TrajectoryOrbit(double JD) => solar.OrbitByJd(JD);
    public SolarObject? TrajectoryParent(double jd) => _userParent ?? solar.Parent(jd);
    public void TrajectoryParent(SolarObject? parent) => (_userParent, _lastReference, _lastPeriod) = (parent, null, null);

    public Vector3D TrajectoryPosition(double JD, bool scaled)
    {
        var position = solar.LocalPosition(JD);
        var (natural, chosen) = (solar.Parent(JD), TrajectoryParent(JD));
        if (natural == chosen)
            return position;
        if (natural != null)
            position += natural.GetPosition(JD, Vector3D.zero);
        return chosen != null ? position - chosen.GetPosition(JD, Vector3D.zero) : position;
    }

    public Vector3D TrajectoryFocus(double JD, IViewer viewer, bool scaled)
    {
        var isEarth = solar == ServiceInitializer.Instance<IObjects>()?.Earth;
        return !isEarth && TrajectoryParent(JD) is { } parent ? parent.GetPosition(JD, SkyCoreBase.Navigator) : -viewer.ZeroPoint;
    }

    public QuaternionD TrajectoryRotation(double JD) => QuaternionD.identity;

    /// <summary>The body whose orbit gives period and size: for a craft at the Moon, seen from the Earth, it is the Moon.</summary>
    public SolarObject ReferenceObject(double JD)
    {
        var isArtificial = solar.type is SkyObjectType.Mission or SkyObjectType.Satellite or SkyObjectType.SatelliteGroup;
        if ((!isArtificial && _userParent == null) || solar.type is SkyObjectType.Satellite or SkyObjectType.SatelliteGroup)
            return solar;
        if (_lastReference is { } last && last.Jd == JD)
            return last.Value;
        var reference = solar;
        while (reference.Parent(JD) is { } parent && parent != TrajectoryParent(JD) && parent.id != BodyId.Sun)
            reference = parent;
        _lastReference = (JD, reference);
        return reference;
    }

    public double TrajectoryPeriod(double JD)
    {
        if (solar.Orbits.Length == 1 && _userParent == null)
            return Math.Min(solar.Period(JD), PathLimits.MaxPeriod);
        if (_lastPeriod is not { } last || last.Jd != JD)
            _lastPeriod = last = (JD, Math.Min(ReferenceObject(JD).Period(JD), PathLimits.MaxPeriod));
        return last.Value;
    }

    public double TrajectorySize(double JD, bool scaled) => Math.Min(ReferenceObject(JD).OrbitSize(JD), PathLimits.MaxSize);
    public double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled) => solar.SurfaceRadiusAtMaximalZoom;

    public void TrajectoryLocalNearFar(Vector3D objectPos, double JD, IViewer viewer, out double near, out double farmnear) =>
        (near, farmnear) = (viewer.Near, viewer.FarMNear);
}
