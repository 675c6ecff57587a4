namespace Ostrel.Astronomy;

/// <summary>From a place on the ground up to another course, or round the body in a low orbit when there is none.</summary>
/// <remarks>Places to start from are longitude (east) and latitude in degrees and the distance from the centre in radii of the Earth.</remarks>
public sealed partial class LaunchBodyMath : BaseBodyMath
{
    private readonly IBodyMath _parent;
    private readonly IBodyMath? _next;
    private readonly double _launchJD, _mergeJD, _t;

    // Direction and distance of the start, the pole of the ascent, and the turns that bring it to the next course by the way.
    private Vector3D _lp, _launchPos, _launchAxis;
    private double _h1, _h2, _dh, _dx, _angle;
    private QuaternionD _axisCorr = QuaternionD.Identity, _posCorr = QuaternionD.Identity;

    /// <summary>Northwards or southwards into an orbit of an inclination (degrees, over 90 westwards), as far as the latitude allows it.</summary>
    public LaunchBodyMath(
        IBodyMath parent, IBodyMath? next, double launchJd, double mergeJd, Vector3D launchLonLatAlt, double launchInclination)
        : this(parent, next, launchJd, mergeJd)
    {
        QuaternionD globe = SetLaunchPH(launchLonLatAlt);
        _launchAxis = AscentAxis(globe, launchLonLatAlt.X, launchLonLatAlt.Y, launchInclination);
        Complete();
    }

    /// <summary>Into the plane of the start and of the place where the next course begins; <paramref name="up"/> tells the way round.</summary>
    public LaunchBodyMath(IBodyMath parent, IBodyMath next, Vector3D launchLonLatAlt, Vector3D up, double launchJd, double mergeJd)
        : this(parent, next, launchJd, mergeJd)
    {
        SetLaunchPH(launchLonLatAlt);
        _launchAxis = AxisTowards(FlightMath.Place(parent, next, mergeJd), up);
        Complete();
    }

    /// <summary>From wherever another body is at the start.</summary>
    public LaunchBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double launchJd, double mergeJd)
        : this(parent, next, launchJd, mergeJd)
    {
        _launchPos = FlightMath.Place(parent, from, launchJd);
        _h1 = _launchPos.Length;
        _lp = _launchPos.Normalized;
        Complete();
    }

    /// <summary>Into a low orbit, ready to leave it for a direction.</summary>
    public LaunchBodyMath(IBodyMath parent, Vector3D launchLonLatAlt, Vector3D toDir, Vector3D up, double launchJd, double mergeJd)
        : this(parent, null, launchJd, mergeJd)
    {
        SetLaunchPH(launchLonLatAlt);
        Complete();
        _launchAxis = AxisTowards(toDir, up);
        _angle = GetAngle(_lp, Vector3D.Cross(toDir, _launchAxis).Normalized, _launchAxis, FlightMath.LowOrbitSpeed, _t);
        _dx = _angle / _t;
    }

    private LaunchBodyMath(IBodyMath parent, IBodyMath? next, double launchJd, double mergeJd)
    {
        (_parent, _next, _launchJD, _mergeJD) = (parent, next, launchJd, mergeJd);
        _t = mergeJd - launchJd;
        FixedCurvature = 1000;
        MinValidDate = launchJd;
    }

    /// <summary>Turns the ascent into the plane in which a body moves.</summary>
    public void SetAxisCorrection(IBodyMath target)
    {
        Vector3D place = FlightMath.Place(_parent, target, _launchJD);
        Vector3D later = FlightMath.Place(_parent, target, _launchJD + target.OrbitPeriod(_launchJD) / 1000);
        Vector3D pole = Vector3D.Cross(place, later).Normalized;
        _axisCorr = QuaternionD.FromToRotation(_launchAxis, Vector3D.Dot(pole, _launchAxis) < 0 ? -pole : pole);
        _posCorr = QuaternionD.Identity;
    }

    public override Vector3D GetPosition(double jd)
    {
        if (jd <= _launchJD)
        {
            return _launchPos;
        }

        if (_next != null && jd >= _mergeJD)
        {
            return FlightMath.Place(_parent, _next, jd);
        }

        double t = jd - _launchJD;
        double share = FlightMath.Ease(MathEx.Clamp01(t / _t));
        QuaternionD plane = QuaternionD.Slerp(QuaternionD.Identity, _axisCorr, share);
        Vector3D direction = QuaternionD.AngleAxis(Angle(_angle, _dx, _t, t), plane * _launchAxis) * (plane * _lp);
        return QuaternionD.Slerp(QuaternionD.Identity, _posCorr, share) * direction * Height(_h1, _h2, _dx, _dh, _t, t);
    }

    private QuaternionD SetLaunchPH(Vector3D lonLatAlt)
    {
        QuaternionD globe = LocalRotation(_parent, _launchJD);
        _lp = globe * MathEx.LonLatDegToDecart(lonLatAlt.X, lonLatAlt.Y);
        _h1 = lonLatAlt.Z;
        _launchPos = _lp * _h1;
        return globe;
    }

    /// <summary>The pole of the orbit; the axes are left-handed, so that it points south for a flight to the east.</summary>
    private Vector3D AscentAxis(QuaternionD globe, double longitude, double latitude, double inclination)
    {
        double tilt = Math.Abs(inclination);
        Vector3D pole = globe * Vector3D.Up, highest = _lp;
        if (tilt > 90)
        {
            pole = -pole;
        }

        // An orbit can't be flatter than the latitude of its start: the flattest has its highest point there.
        if (Math.Min(tilt, 180 - tilt) > Math.Abs(latitude))
        {
            (double sin, double cos) = Math.SinCos(double.DegreesToRadians(inclination));
            double toHighest = Math.Acos(Math.Sin(double.DegreesToRadians(latitude)) / sin);
            double aside = Math.Atan2(cos * Math.Cos(toHighest), Math.Sin(toHighest));
            highest = globe * MathEx.LonLatDegToDecart(longitude + 90 - double.RadiansToDegrees(aside), inclination);
        }

        return -(pole - highest * Vector3D.Dot(pole, highest)).Normalized;
    }

    private Vector3D AxisTowards(Vector3D direction, Vector3D up)
    {
        Vector3D axis = Vector3D.Cross(direction, _lp).Normalized;
        return Vector3D.Dot(Vector3D.Cross(_lp, up), axis) < 0 ? -axis : axis;
    }

    private void Complete()
    {
        if (_next == null)
        {
            _dx = FlightMath.LowOrbitSpeed;
            _angle = _t * _dx;
            _h2 = FlightMath.LowOrbitHeight * _h1;
        }
        else
        {
            Vector3D place = FlightMath.Place(_parent, _next, _mergeJD);
            Vector3D later = FlightMath.Place(_parent, _next, _mergeJD + FlightMath.Difference);
            _h2 = place.Length;
            _dh = (later.Length - _h2) / FlightMath.Difference;
            _dx = Vector3D.Angle(place, later) / FlightMath.Difference;

            Vector3D pole = Vector3D.Cross(place, later).Normalized;
            if (_launchAxis.LengthSquared == 0)
            {
                _launchAxis = (pole - _lp * Vector3D.Dot(pole, _lp)).Normalized;
            }

            _axisCorr = QuaternionD.FromToRotation(_launchAxis, pole);
            Vector3D start = _axisCorr * _lp;
            _angle = GetAngle(start, place, pole, (_dx + FlightMath.LowOrbitSpeed) / 2, _t);
            _posCorr = QuaternionD.FromToRotation(QuaternionD.AngleAxis(_angle, pole) * start, place.Normalized);
        }

        FixedOrbitPeriod = _t * 2 * Math.PI / _angle;
        FixedOrbitSize = _h2;
    }
}
