namespace Ostrel.Astronomy;

/// <summary>From another course down to a place on the ground: a launch run backwards.</summary>
/// <remarks>Places to land at are longitude (east) and latitude in degrees and the distance from the centre in radii of the Earth.</remarks>
public sealed class LandingBodyMath : BaseBodyMath
{
    private readonly double _startJD, _finishJD, _dx, _angle, _dh, _h0, _h1;
    private readonly Vector3D _landingPos, _landingAxis, _sp;
    private readonly QuaternionD _corr;

    public LandingBodyMath(IBodyMath parent, IBodyMath from, Vector3D landingLonLatAlt, double startJd, double finishJd)
        : this(parent, from, startJd, finishJd, Ground(parent, landingLonLatAlt, finishJd))
    {
    }

    /// <summary>To wherever another body is at the end.</summary>
    public LandingBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double startJd, double finishJd)
        : this(parent, from, startJd, finishJd, FlightMath.Place(parent, next, finishJd))
    {
    }

    /// <summary>Out of a low orbit which the craft has entered from a direction.</summary>
    public LandingBodyMath(IBodyMath parent, Vector3D landingLonLatAlt, Vector3D fromDir, double startJd, double finishJd)
    {
        Vector3D onGlobe = MathEx.LonLatDegToDecart(landingLonLatAlt.X, landingLonLatAlt.Y);
        QuaternionD globe = LaunchBodyMath.LocalRotation(parent, finishJd);
        Vector3D lp = globe * onGlobe;
        Vector3D south = globe * -(Vector3D.Up - onGlobe * onGlobe.Y).Normalized;
        _landingAxis = Vector3D.Cross(fromDir, lp).Normalized;
        if (Vector3D.Dot(_landingAxis, south) < 0)
        {
            _landingAxis = -_landingAxis;
        }

        _sp = Vector3D.Cross(fromDir, _landingAxis).Normalized;
        _dx = FlightMath.LowOrbitSpeed;
        _angle = LaunchBodyMath.GetAngle(_sp, lp, _landingAxis, _dx, finishJd - startJd);
        _h1 = landingLonLatAlt.Z;
        _h0 = FlightMath.LowOrbitHeight * _h1;
        _landingPos = lp * _h1;
        _corr = QuaternionD.Identity;
        (_startJD, _finishJD) = (startJd, finishJd);
        Complete();
    }

    private LandingBodyMath(IBodyMath parent, IBodyMath from, double startJd, double finishJd, Vector3D landingPos)
    {
        (_startJD, _finishJD, _landingPos) = (startJd, finishJd, landingPos);
        _h1 = landingPos.Length;
        Vector3D lp = landingPos.Normalized;

        Vector3D start = FlightMath.Place(parent, from, startJd);
        Vector3D before = FlightMath.Place(parent, from, startJd - FlightMath.Difference);
        _h0 = start.Length;
        _sp = start.Normalized;
        _landingAxis = Vector3D.Cross(before, start).Normalized;
        _dh = (before.Length - _h0) / FlightMath.Difference;
        _dx = Vector3D.Angle(before, start) / FlightMath.Difference;
        _angle = LaunchBodyMath.GetAngle(_sp, lp, _landingAxis, _dx, finishJd - startJd);
        _corr = QuaternionD.FromToRotation(QuaternionD.AngleAxis(_angle, _landingAxis) * _sp, lp);
        Complete();
    }

    public override Vector3D GetPosition(double jd)
    {
        if (jd >= _finishJD)
        {
            return _landingPos;
        }

        double duration = _finishJD - _startJD, left = _finishJD - jd;
        double flown = _angle - LaunchBodyMath.Angle(_angle, _dx, duration, left);
        Vector3D direction = QuaternionD.AngleAxis(flown, _landingAxis) * _sp;
        double share = FlightMath.Ease(MathEx.Clamp01((jd - _startJD) / duration));
        return QuaternionD.Slerp(QuaternionD.Identity, _corr, share) * direction * LaunchBodyMath.Height(_h1, _h0, _dx, _dh, duration, left);
    }

    private static Vector3D Ground(IBodyMath parent, Vector3D lonLatAlt, double jd) =>
        LaunchBodyMath.LocalRotation(parent, jd) * MathEx.LonLatDegToDecart(lonLatAlt.X, lonLatAlt.Y) * lonLatAlt.Z;

    private void Complete()
    {
        FixedOrbitPeriod = 2 * Math.PI / _dx;
        FixedOrbitSize = _h0;
        FixedCurvature = 1000;
        MinValidDate = _startJD;
        MaxValidDate = _finishJD;
    }
}
