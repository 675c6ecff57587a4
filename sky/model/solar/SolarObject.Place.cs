namespace Ostrel.Sky;

public partial class SolarObject
{
    /// <summary>Days that light needs for one astronomical unit.</summary>
    private const double LightDaysPerAu = 0.005775518331436995;

    private Vector3D _cachedViewerPosition;
    private bool _cachedSimulateLightSpeed;
    private (double Utc, double Tdb) _lastConversion = (double.NaN, 0);

    /// <summary>The date for which the stored places hold.</summary>
    public double CachedJd { get; private set; }

    /// <summary>From the parent; the date is one of the theories'.</summary>
    public Vector3D EclipticPosition(double jd) => OrbitByJd(jd)?.Orbit.GetPositionFromCache(jd) ?? default;
    public Vector3D LocalPosition(double jd) => EclipticPosition(CalculationTime(jd));

    /// <summary>From the Sun; the date is one of the theories'.</summary>
    public Vector3D HeliocentricEclipticPosition(double jd)
    {
        if (OrbitByJd(jd) is not { } orbit)
            return default;
        var position = orbit.Orbit.GetPositionFromCache(jd);
        return orbit.Parent == null ? position : position + HeliocentricEclipticParentPosition(orbit, jd);
    }

    protected virtual Vector3D HeliocentricEclipticParentPosition(SolarOrbit orbit, double jd) => orbit.Parent!.HeliocentricEclipticPosition(jd);

    /// <summary>The theories' date of a date of the clock. A thousand bodies ask for the same one.</summary>
    public virtual double CalculationTime(double jd)
    {
        if (_lastConversion.Utc != jd)
            _lastConversion = (jd, SharedTdb(jd));
        return _lastConversion.Tdb;
    }

    public override Vector3D GetPosition(double jd, Vector3D zeroPoint) =>
        CachedJd == jd && zeroPoint == Vector3D.Zero ? RealPosition : HeliocentricEclipticPosition(CalculationTime(jd)) - zeroPoint;

    /// <summary>From the centre of the observer's home body, where the light of the moment left it.</summary>
    public override Vector3D GetPosition(double jd, INavigator? navigator)
    {
        if (navigator == null)
            return GetPosition(jd, Vector3D.Zero);
        if (_cachedSimulateLightSpeed == SkyCoreBase.SimulateLightSpeed && CachedJd == jd)
            return Position;
        // The light's way is taken off the theories' date: off the clock's, an inserted second would let the body jump.
        return HeliocentricEclipticPosition(CalculationTime(jd) - LightSpeedTimeCorrection(jd, navigator)) - navigator.Center(jd);
    }

    public override Vector3D GetDirection(IViewer viewer, double jd, INavigator navigator) =>
        CachedJd == jd && _cachedViewerPosition == viewer.Position ? Direction : GetDirection(viewer.Position, jd, navigator);

    /// <summary>Days on the way from the body to the observer.</summary>
    public double LightSpeedTimeCorrection(double jd, INavigator navigator) =>
        SkyCoreBase.SimulateLightSpeed ? (GetPosition(jd, Vector3D.Zero) - navigator.Center(jd)).Length / AstroConstants.AU * LightDaysPerAu : 0;

    /// <summary>Places it for a frame: all further questions for this date answer from here.</summary>
    public void UpdatePositions(double jd, INavigator navigator, IViewer? viewer)
    {
        UpdateRealPosition(jd, navigator);
        UpdatePosition(jd, navigator);
        if (viewer != null)
            (Direction, _cachedViewerPosition) = ((Position - viewer.Position).Normalized, viewer.Position);
        (CachedJd, _cachedSimulateLightSpeed) = (jd, SkyCoreBase.SimulateLightSpeed);
    }

    /// <summary>It has another way now.</summary>
    protected void ForgetPlace() => CachedJd = double.NaN;

    public virtual void UpdatePosition(double jd, INavigator navigator) => Position = GetPosition(jd, navigator);
    public virtual void UpdateRealPosition(double jd, INavigator navigator) => RealPosition = GetPosition(jd, Vector3D.Zero);

    /// <summary>How the body is turned.</summary>
    public QuaternionD LocalRotation(double jd) => RotationAt(CalculationTime(jd));

    /// <summary>How it is seen turned.</summary>
    public QuaternionD LocalRotation(double jd, INavigator navigator) => RotationAt(CalculationTime(jd) - LightSpeedTimeCorrection(jd, navigator));

    public QuaternionD EquatorialRotation(double jd) =>
        OrbitByJd(jd) is { } orbit
            ? QuaternionD.Rh2Lh2(QuaternionD.Conjugate(orbit.BodyMath.GetEquatorOrientation(CalculationTime(jd))))
            : QuaternionD.Identity;

    public QuaternionD RotationEquatorialToVSOP(double jd) =>
        Parent(jd) is { } parent ? parent.RotationEquatorialToVSOP(jd) * LocalRotation(jd) : LocalRotation(jd);

    [ThreadStatic]
    private static (double Utc, double Tdb)? _shared;

    private static double SharedTdb(double jd)
    {
        if (_shared is { } last && last.Utc == jd)
            return last.Tdb;
        var tdb = AstroDate.JDtoTDB(jd);
        _shared = (jd, tdb);
        return tdb;
    }

    private QuaternionD RotationAt(double tdb)
    {
        if (OrbitByJd(tdb) is not { } orbit)
            return QuaternionD.Identity;
        if (orbit.GetSelfRotation(tdb) is { } rotation)
            return rotation;
        // Without a rotation of its own it looks ahead on its way.
        var p = orbit.Orbit.GetPositionFromCache(tdb);
        var ahead = (orbit.Orbit.GetPositionFromCache(tdb + (Math.Min(PathLimits.MaxPeriod, Period(tdb)) / 1000)) - p).Normalized;
        var up = p.Normalized;
        return QuaternionD.LookRotation((ahead - (up * Vector3D.Dot(ahead, up))).Normalized, up);
    }
}
