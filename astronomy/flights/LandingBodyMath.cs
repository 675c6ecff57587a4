namespace Ostrel.Astronomy;

/// <summary>From another course down to a place on the ground: a launch run backwards.</summary>
/// <remarks>Places to land at are longitude (east) and latitude in degrees and the distance from the centre in radii of the Earth.</remarks>
public sealed class LandingBodyMath : BaseBodyMath
{
    private readonly double startJD, finishJD, dx, angle, dh, h0, h1;
    private readonly Vector3D landingPos, landingAxis, sp;
    private readonly QuaternionD corr;

    public LandingBodyMath(IBodyMath parent, IBodyMath from, Vector3D landingLonLatAlt, double startJD, double finishJD)
        : this(parent, from, startJD, finishJD, Ground(parent, landingLonLatAlt, finishJD))
    {
    }

    /// <summary>To wherever another body is at the end.</summary>
    public LandingBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double startJD, double finishJD)
        : this(parent, from, startJD, finishJD, FlightMath.Place(parent, next, finishJD))
    {
    }

    /// <summary>Out of a low orbit which the craft has entered from a direction.</summary>
    public LandingBodyMath(IBodyMath parent, Vector3D landingLonLatAlt, Vector3D fromDir, double startJD, double finishJD)
    {
        Vector3D onGlobe = MathEx.LonLatDegToDecart(landingLonLatAlt.x, landingLonLatAlt.y);
        QuaternionD globe = LaunchBodyMath.LocalRotation(parent, finishJD);
        Vector3D lp = globe * onGlobe;
        Vector3D south = globe * -(Vector3D.up - onGlobe * onGlobe.y).normalized;
        landingAxis = Vector3D.Cross(fromDir, lp).normalized;
        if (Vector3D.Dot(landingAxis, south) < 0)
        {
            landingAxis = -landingAxis;
        }

        sp = Vector3D.Cross(fromDir, landingAxis).normalized;
        dx = FlightMath.LowOrbitSpeed;
        angle = LaunchBodyMath.GetAngle(sp, lp, landingAxis, dx, finishJD - startJD);
        h1 = landingLonLatAlt.z;
        h0 = FlightMath.LowOrbitHeight * h1;
        landingPos = lp * h1;
        corr = QuaternionD.identity;
        (this.startJD, this.finishJD) = (startJD, finishJD);
        Complete();
    }

    private LandingBodyMath(IBodyMath parent, IBodyMath from, double startJD, double finishJD, Vector3D landingPos)
    {
        (this.startJD, this.finishJD, this.landingPos) = (startJD, finishJD, landingPos);
        h1 = landingPos.magnitude;
        Vector3D lp = landingPos.normalized;

        Vector3D start = FlightMath.Place(parent, from, startJD);
        Vector3D before = FlightMath.Place(parent, from, startJD - FlightMath.Difference);
        h0 = start.magnitude;
        sp = start.normalized;
        landingAxis = Vector3D.Cross(before, start).normalized;
        dh = (before.magnitude - h0) / FlightMath.Difference;
        dx = Vector3D.Angle(before, start) / FlightMath.Difference;
        angle = LaunchBodyMath.GetAngle(sp, lp, landingAxis, dx, finishJD - startJD);
        corr = QuaternionD.FromToRotation(QuaternionD.AngleAxis(angle, landingAxis) * sp, lp);
        Complete();
    }

    public override Vector3D GetPosition(double jd)
    {
        if (jd >= finishJD)
        {
            return landingPos;
        }

        double T = finishJD - startJD, left = finishJD - jd;
        double flown = angle - LaunchBodyMath.Angle(angle, dx, T, left);
        Vector3D direction = QuaternionD.AngleAxis(flown, landingAxis) * sp;
        double share = FlightMath.Ease(MathEx.clamp01((jd - startJD) / T));
        return QuaternionD.Slerp(QuaternionD.identity, corr, share) * direction * LaunchBodyMath.Height(h1, h0, dx, dh, T, left);
    }

    private static Vector3D Ground(IBodyMath parent, Vector3D lonLatAlt, double jd) =>
        LaunchBodyMath.LocalRotation(parent, jd) * MathEx.LonLatDegToDecart(lonLatAlt.x, lonLatAlt.y) * lonLatAlt.z;

    private void Complete()
    {
        orbitPeriod = 2 * Math.PI / dx;
        orbitSize = h0;
        curvature = 1000;
        MinValidDate = startJD;
        MaxValidDate = finishJD;
    }
}
