namespace Ostrel.Astronomy;

/// <summary>An even run on an ellipse through its apsis and one more point.</summary>
public sealed class TwoPointEllipseBodyMath : BaseBodyMath
{
    private readonly Vector3D C, X1, axis;
    private readonly double apsisJD, A, E;

    /// <summary>Takes places from the parent. The ellipse lies about the axis of the ecliptic, midway between the heights of both.</summary>
    public TwoPointEllipseBodyMath(Vector3D apsis, Vector3D pt, double apsisJD, double ptJD)
    {
        this.apsisJD = apsisJD;
        C = Vector3D.up * ((apsis.y + pt.y) / 2);
        X1 = apsis - C;
        Vector3D X2 = pt - C;
        (double d1, double d2) = (X1.magnitude, X2.magnitude);
        X1 = X1.normalized;

        double fi = Vector3D.Angle(X1, X2);
        axis = Vector3D.Cross(X1, X2).normalized * Math.Sign(ptJD - apsisJD);
        if (axis.y > 0)
        {
            // Eastwards, the long way round.
            axis = -axis;
            fi = 2 * Math.PI - fi;
        }

        double cos = Math.Cos(fi);
        E = (1 - cos) / (d1 / d2 - cos) - 1;
        A = d1 / (1 - E);
        orbitPeriod = Math.Abs(ptJD - apsisJD) * 2 * Math.PI / fi;
        orbitSize = d1 / ((1 - E) * (1 - E));
        curvature = 10000;
    }

    /// <summary>Turns the whole course.</summary>
    public QuaternionD orbitFrame { get; set; } = QuaternionD.identity;

    public override Vector3D GetPosition(double jd)
    {
        double angle = (jd - apsisJD) * 2 * Math.PI / orbitPeriod;
        return orbitFrame * (QuaternionD.AngleAxis(angle, axis) * X1 * (A * (1 - E * E) / (1 + E * Math.Cos(angle))) + C);
    }
}
