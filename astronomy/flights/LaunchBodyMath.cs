namespace Ostrel.Astronomy;

/// <summary>From a place on the ground up to another course, or round the body in a low orbit when there is none.</summary>
/// <remarks>Places to start from are longitude (east) and latitude in degrees and the distance from the centre in radii of the Earth.</remarks>
public sealed partial class LaunchBodyMath : BaseBodyMath
{
    private readonly IBodyMath parent;
    private readonly IBodyMath? next;
    private readonly double launchJD, mergeJD, T;

    // Direction and distance of the start, the pole of the ascent, and the turns that bring it to the next course by the way.
    private Vector3D lp, launchPos, launchAxis;
    private double h1, h2, dh, dx, angle;
    private QuaternionD axisCorr = QuaternionD.identity, posCorr = QuaternionD.identity;

    /// <summary>Northwards or southwards into an orbit of an inclination (degrees, over 90 westwards), as far as the latitude allows it.</summary>
    public LaunchBodyMath(
        IBodyMath parent, IBodyMath? next, double launchJD, double mergeJD, Vector3D launchLonLatAlt, double launchInclination)
        : this(parent, next, launchJD, mergeJD)
    {
        QuaternionD globe = SetLaunchPH(launchLonLatAlt);
        launchAxis = AscentAxis(globe, launchLonLatAlt.x, launchLonLatAlt.y, launchInclination);
        Complete();
    }

    /// <summary>Into the plane of the start and of the place where the next course begins; <paramref name="up"/> tells the way round.</summary>
    public LaunchBodyMath(IBodyMath parent, IBodyMath next, Vector3D launchLonLatAlt, Vector3D up, double launchJD, double mergeJD)
        : this(parent, next, launchJD, mergeJD)
    {
        SetLaunchPH(launchLonLatAlt);
        launchAxis = AxisTowards(FlightMath.Place(parent, next, mergeJD), up);
        Complete();
    }

    /// <summary>From wherever another body is at the start.</summary>
    public LaunchBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double launchJD, double mergeJD)
        : this(parent, next, launchJD, mergeJD)
    {
        launchPos = FlightMath.Place(parent, from, launchJD);
        h1 = launchPos.magnitude;
        lp = launchPos.normalized;
        Complete();
    }

    /// <summary>Into a low orbit, ready to leave it for a direction.</summary>
    public LaunchBodyMath(IBodyMath parent, Vector3D launchLonLatAlt, Vector3D toDir, Vector3D up, double launchJD, double mergeJD)
        : this(parent, null, launchJD, mergeJD)
    {
        SetLaunchPH(launchLonLatAlt);
        Complete();
        launchAxis = AxisTowards(toDir, up);
        angle = GetAngle(lp, Vector3D.Cross(toDir, launchAxis).normalized, launchAxis, FlightMath.LowOrbitSpeed, T);
        dx = angle / T;
    }

    private LaunchBodyMath(IBodyMath parent, IBodyMath? next, double launchJD, double mergeJD)
    {
        (this.parent, this.next, this.launchJD, this.mergeJD) = (parent, next, launchJD, mergeJD);
        T = mergeJD - launchJD;
        curvature = 1000;
        MinValidDate = launchJD;
    }

    /// <summary>Turns the ascent into the plane in which a body moves.</summary>
    public void SetAxisCorrection(IBodyMath target)
    {
        Vector3D place = FlightMath.Place(parent, target, launchJD);
        Vector3D later = FlightMath.Place(parent, target, launchJD + target.OrbitPeriod(launchJD) / 1000);
        Vector3D pole = Vector3D.Cross(place, later).normalized;
        axisCorr = QuaternionD.FromToRotation(launchAxis, Vector3D.Dot(pole, launchAxis) < 0 ? -pole : pole);
        posCorr = QuaternionD.identity;
    }

    public override Vector3D GetPosition(double jd)
    {
        if (jd <= launchJD)
        {
            return launchPos;
        }

        if (next != null && jd >= mergeJD)
        {
            return FlightMath.Place(parent, next, jd);
        }

        double t = jd - launchJD;
        double share = FlightMath.Ease(MathEx.clamp01(t / T));
        QuaternionD plane = QuaternionD.Slerp(QuaternionD.identity, axisCorr, share);
        Vector3D direction = QuaternionD.AngleAxis(Angle(angle, dx, T, t), plane * launchAxis) * (plane * lp);
        return QuaternionD.Slerp(QuaternionD.identity, posCorr, share) * direction * Height(h1, h2, dx, dh, T, t);
    }

    private QuaternionD SetLaunchPH(Vector3D lonLatAlt)
    {
        QuaternionD globe = LocalRotation(parent, launchJD);
        lp = globe * MathEx.LonLatDegToDecart(lonLatAlt.x, lonLatAlt.y);
        h1 = lonLatAlt.z;
        launchPos = lp * h1;
        return globe;
    }

    /// <summary>The pole of the orbit; the axes are left-handed, so that it points south for a flight to the east.</summary>
    private Vector3D AscentAxis(QuaternionD globe, double longitude, double latitude, double inclination)
    {
        double tilt = Math.Abs(inclination);
        Vector3D pole = globe * Vector3D.up, highest = lp;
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

        return -(pole - highest * Vector3D.Dot(pole, highest)).normalized;
    }

    private Vector3D AxisTowards(Vector3D direction, Vector3D up)
    {
        Vector3D axis = Vector3D.Cross(direction, lp).normalized;
        return Vector3D.Dot(Vector3D.Cross(lp, up), axis) < 0 ? -axis : axis;
    }

    private void Complete()
    {
        if (next == null)
        {
            dx = FlightMath.LowOrbitSpeed;
            angle = T * dx;
            h2 = FlightMath.LowOrbitHeight * h1;
        }
        else
        {
            Vector3D place = FlightMath.Place(parent, next, mergeJD);
            Vector3D later = FlightMath.Place(parent, next, mergeJD + FlightMath.Difference);
            h2 = place.magnitude;
            dh = (later.magnitude - h2) / FlightMath.Difference;
            dx = Vector3D.Angle(place, later) / FlightMath.Difference;

            Vector3D pole = Vector3D.Cross(place, later).normalized;
            if (launchAxis.sqrMagnitude == 0)
            {
                launchAxis = (pole - lp * Vector3D.Dot(pole, lp)).normalized;
            }

            axisCorr = QuaternionD.FromToRotation(launchAxis, pole);
            Vector3D start = axisCorr * lp;
            angle = GetAngle(start, place, pole, (dx + FlightMath.LowOrbitSpeed) / 2, T);
            posCorr = QuaternionD.FromToRotation(QuaternionD.AngleAxis(angle, pole) * start, place.normalized);
        }

        orbitPeriod = T * 2 * Math.PI / angle;
        orbitSize = h2;
    }
}
