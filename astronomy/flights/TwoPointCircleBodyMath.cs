namespace Ostrel.Astronomy;

/// <summary>Runs eastwards round the pole of the ecliptic from one place to another, while distance and height change smoothly.</summary>
public sealed class TwoPointCircleBodyMath : BaseBodyMath
{
    private static readonly Vector3D Axis = Vector3D.down;

    private readonly double JD1, T, fi, dfi1, dfi2, r1, r2, dr1, dr2, y1, y2, dy1, dy2;
    private readonly Vector3D x1;

    /// <summary>Takes places from the parent and speeds a day.</summary>
    public TwoPointCircleBodyMath(Vector3D X1, Vector3D X2, Vector3D S1, Vector3D S2, double JD1, double JD2)
    {
        this.JD1 = JD1;
        T = JD2 - JD1;
        (y1, y2, dy1, dy2) = (X1.y, X2.y, S1.y, S2.y);
        X1.y = X2.y = S1.y = S2.y = 0;
        (r1, r2) = (X1.magnitude, X2.magnitude);
        x1 = X1.normalized;
        (dr1, dr2) = (Vector3D.Dot(S1, x1), Vector3D.Dot(S2, X2.normalized));
        (dfi1, dfi2) = (AngularSpeed(X1, S1), AngularSpeed(X2, S2));
        fi = LaunchBodyMath.GetAngle(X1, X2, Axis, (dfi1 + dfi2) / 2, T);
        orbitPeriod = T * 2 * Math.PI / fi;
        orbitSize = Math.Max(r1, r2);
    }

    /// <summary>The distance from the axis at a date, in place of the smooth one.</summary>
    public Func<double, double>? GetRadius { get; set; }

    /// <summary>The height above the ecliptic at a date, in place of the smooth one.</summary>
    public Func<double, double>? GetY { get; set; }

    public override Vector3D GetPosition(double jd)
    {
        double t = jd - JD1;
        double r = GetRadius?.Invoke(jd) ?? MathEx.Spline(r1, r2, dr1, dr2, T, t);
        double y = GetY?.Invoke(jd) ?? MathEx.Spline(y1, y2, dy1, dy2, T, t);
        return QuaternionD.AngleAxis(MathEx.Spline(0, fi, dfi1, dfi2, T, t), Axis) * x1 * r + Vector3D.up * y;
    }

    private static double AngularSpeed(Vector3D place, Vector3D speed) =>
        Vector3D.Angle(place, place + speed * FlightMath.Difference) / FlightMath.Difference;
}
