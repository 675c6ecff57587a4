namespace Ostrel.Sky;

/// <summary>The orbit of a body round its parent, or round a body that was chosen.</summary>
public sealed class SolarTrajectoryObject(SolarObject solar) : ITrajectoryObject
{
    private SolarObject? _userParent;
    private (double Jd, SolarObject Value)? _lastReference;
    private (double Jd, double Value)? _lastPeriod;

    public SolarObject Solar { get; set; } = solar;
    public double TrajectoryTimeShift => 0;

    public SolarOrbit? TrajectoryOrbit(double JD) => Solar.OrbitByJd(JD);
    public SolarObject? TrajectoryParent(double jd) => _userParent ?? Solar.Parent(jd);
    public void TrajectoryParent(SolarObject? parent) => (_userParent, _lastReference, _lastPeriod) = (parent, null, null);

    public Vector3D TrajectoryPosition(double JD, bool scaled)
    {
        var position = Solar.LocalPosition(JD);
        var (natural, chosen) = (Solar.Parent(JD), TrajectoryParent(JD));
        if (natural == chosen)
            return position;
        if (natural != null)
            position += natural.GetPosition(JD, Vector3D.Zero);
        return chosen != null ? position - chosen.GetPosition(JD, Vector3D.Zero) : position;
    }

    public Vector3D TrajectoryFocus(double JD, IViewer viewer, bool scaled)
    {
        var isEarth = Solar == ServiceInitializer.Instance<IObjects>()?.Earth;
        return !isEarth && TrajectoryParent(JD) is { } parent ? parent.GetPosition(JD, SkyCoreBase.Navigator) : -viewer.ZeroPoint;
    }

    public QuaternionD TrajectoryRotation(double JD) => QuaternionD.Identity;

    /// <summary>The body whose orbit gives period and size: for a craft at the Moon, seen from the Earth, it is the Moon.</summary>
    public SolarObject ReferenceObject(double JD)
    {
        var isArtificial = Solar.Type is SkyObjectType.Mission or SkyObjectType.Satellite or SkyObjectType.SatelliteGroup;
        if ((!isArtificial && _userParent == null) || Solar.Type is SkyObjectType.Satellite or SkyObjectType.SatelliteGroup)
            return Solar;
        if (_lastReference is { } last && last.Jd == JD)
            return last.Value;
        var reference = Solar;
        while (reference.Parent(JD) is { } parent && parent != TrajectoryParent(JD) && parent.Id != BodyId.Sun)
            reference = parent;
        _lastReference = (JD, reference);
        return reference;
    }

    public double TrajectoryPeriod(double JD)
    {
        if (Solar.Orbits.Length == 1 && _userParent == null)
            return Math.Min(Solar.Period(JD), PathLimits.MaxPeriod);
        if (_lastPeriod is not { } last || last.Jd != JD)
            _lastPeriod = last = (JD, Math.Min(ReferenceObject(JD).Period(JD), PathLimits.MaxPeriod));
        return last.Value;
    }

    public double TrajectorySize(double JD, bool scaled) => Math.Min(ReferenceObject(JD).OrbitSize(JD), PathLimits.MaxSize);
    public double TrajectoryObjectSize(double jd, IViewer viewer, bool scaled) => Solar.SurfaceRadiusAtMaximalZoom;

    public void TrajectoryLocalNearFar(Vector3D objectPos, double JD, IViewer viewer, out double near, out double farmnear) =>
        (near, farmnear) = (viewer.Near, viewer.FarMNear);
}
