namespace Ostrel.Astronomy;

/// <summary>From one orbit into another round the same body, in as many turns as both speeds ask for.</summary>
/// <remarks>A satellite's long ellipse is grown into: size and eccentricity reach theirs on the way.</remarks>
public sealed class MergeEllipseBodyMath : BaseBodyMath
{
    /// <summary>Ellipses rounder than this are flown as circles.</summary>
    private const double RoundEccentricity = 0.01;

    /// <summary>Half the time over which the angular speed is measured, in days.</summary>
    private const double HalfStep = 0.0005;

    private readonly IBodyMath parent, from, next;
    private readonly double startJD, finishJD, T, angle, angle0, angleSpeed1, angleSpeed2, h1, h2, dh1, dh2;

    // The ellipse to end on (0: none), its axis, and the true and the eccentric anomaly at which it is met.
    private readonly double E, A, Fi, Fi0;
    private readonly Vector3D p1, n1;
    private readonly QuaternionD axisCorr;

    public MergeEllipseBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double startJD, double finishJD)
    {
        (this.parent, this.from, this.next, this.startJD, this.finishJD) = (parent, from, next, startJD, finishJD);
        T = finishJD - startJD;
        double step1 = FlightMath.SmallPart(from, startJD), step2 = FlightMath.SmallPart(next, finishJD);
        Vector3D start = FlightMath.Place(parent, from, startJD), before = FlightMath.Place(parent, from, startJD - step1);
        Vector3D finish = FlightMath.Place(parent, next, finishJD), after = FlightMath.Place(parent, next, finishJD + step2);

        (h1, h2) = (start.magnitude, finish.magnitude);
        (dh1, dh2) = ((h1 - before.magnitude) / step1, (after.magnitude - h2) / step2);
        (angleSpeed1, angleSpeed2) = (Vector3D.Angle(before, start) / step1, Vector3D.Angle(finish, after) / step2);
        p1 = start.normalized;
        n1 = Vector3D.Cross(before, start).normalized;
        Vector3D n2 = Vector3D.Cross(finish, after).normalized;
        axisCorr = QuaternionD.FromToRotation(n1, n2);

        Vector3D turned = axisCorr * p1;
        double part = Vector3D.Angle(turned, finish);
        if (Vector3D.Dot(n2, Vector3D.Cross(turned, finish)) < 0)
        {
            part = 2 * Math.PI - part;
        }

        angle = part + WholeTurns();
        orbitPeriod = next.OrbitPeriod(finishJD);
        orbitSize = next.OrbitSize(finishJD);
        curvature = 100;
        MinValidDate = startJD;
        MaxValidDate = finishJD;

        if (next is SatelliteBodyMath { Eccentricity: > RoundEccentricity and var e } && TryMeet(e, out double cos, out A))
        {
            E = e;
            Fi = h2 > after.magnitude ? -Math.Acos(cos) : Math.Acos(cos);
            Fi0 = Math.Atan2(h2 * Math.Sin(Fi) / Math.Sqrt(1 - E * E), h2 * Math.Cos(Fi) + E * A);
            angleSpeed2 = 2 * Math.PI / orbitPeriod;
            double turns = WholeTurns();
            angle = part + turns;
            angle0 = part + Fi0 - Fi + turns;
        }
    }

    public override Vector3D GetPosition(double jd)
    {
        if (jd < startJD)
        {
            return FlightMath.Place(parent, from, jd);
        }

        if (jd >= finishJD)
        {
            return FlightMath.Place(parent, next, jd);
        }

        double t = jd - startJD;
        double flown = AngleAt(t), r;
        if (E != 0)
        {
            (flown, r) = OnGrowingEllipse(angle == 0 ? t : T * flown / angle);
        }
        else
        {
            (double low, double high) = (Math.Min(h1, h2), Math.Max(h1, h2));
            r = MathEx.clamp(MathEx.Spline(h1, h2, dh1, dh2, T, t), low, high + (high - low) * 0.5);
        }

        QuaternionD plane = QuaternionD.Slerp(QuaternionD.identity, axisCorr, FlightMath.Ease(t / T));
        return QuaternionD.AngleAxis(flown, plane * n1) * (plane * p1) * r;
    }

    public override double OrbitPeriod(double jd)
    {
        if (jd < startJD + HalfStep)
        {
            return from.OrbitPeriod(jd);
        }

        return jd > finishJD - HalfStep
            ? next.OrbitPeriod(jd)
            : 2 * Math.PI * 2 * HalfStep / Math.Abs(AngleAt(jd - startJD - HalfStep) - AngleAt(jd - startJD + HalfStep));
    }

    private double AngleAt(double t) => MathEx.Spline(0, angle, angleSpeed1, angleSpeed2, T, t);

    private double WholeTurns() => 2 * Math.PI * Math.Floor(T * (angleSpeed1 + angleSpeed2) / 2 / (2 * Math.PI) + 0.5);

    /// <summary>Finds the point of the next ellipse at which the craft arrives: the cosine of its true anomaly, and the axis.</summary>
    private bool TryMeet(double e, out double cos, out double axis)
    {
        axis = orbitSize;
        cos = ((1 - e * e) * axis / h2 - 1) / e;
        if (Math.Abs(cos) > 1)
        {
            // Other bodies have changed the ellipse since its elements were taken. The opposite point tells its true size.
            double opposite = next.GetPosition(finishJD + orbitPeriod / 2).magnitude;
            cos = (2 / (h2 / opposite + 1) - 1) / e;
            axis = h2 * (1 + e * cos) / (1 - e * e);
        }

        return Math.Abs(cos) <= 1;
    }

    private (double Angle, double Distance) OnGrowingEllipse(double u)
    {
        double grown = Math.Min(A / h1, T);
        (double e, double a) = grown > u ? (u * E / grown, u * A / grown + (1 - u / grown) * h1) : (E, A);
        (double sin, double cos) = Math.SinCos(Fi0 - (1 - u / T) * angle0);
        double trueAnomaly = Math.Atan2(Math.Sqrt(1 - e * e) * sin, cos - e);
        return (trueAnomaly + angle - Fi, a * (1 - e * e) / (1 + e * Math.Cos(trueAnomaly)));
    }
}
