namespace Ostrel.Astronomy;

/// <summary>An even run on an ellipse through its apsis and one more point.</summary>
public sealed class TwoPointEllipseBodyMath : BaseBodyMath
{
    private readonly Vector3D _c, _x1, _axis;
    private readonly double _apsisJD, _a, _e;

    /// <summary>Takes places from the parent. The ellipse lies about the axis of the ecliptic, midway between the heights of both.</summary>
    public TwoPointEllipseBodyMath(Vector3D apsis, Vector3D pt, double apsisJd, double ptJd)
    {
        _apsisJD = apsisJd;
        _c = Vector3D.Up * ((apsis.Y + pt.Y) / 2);
        _x1 = apsis - _c;
        Vector3D x2 = pt - _c;
        (double d1, double d2) = (_x1.Length, x2.Length);
        _x1 = _x1.Normalized;

        double fi = Vector3D.Angle(_x1, x2);
        _axis = Vector3D.Cross(_x1, x2).Normalized * Math.Sign(ptJd - apsisJd);
        if (_axis.Y > 0)
        {
            // Eastwards, the long way round.
            _axis = -_axis;
            fi = 2 * Math.PI - fi;
        }

        double cos = Math.Cos(fi);
        _e = (1 - cos) / (d1 / d2 - cos) - 1;
        _a = d1 / (1 - _e);
        FixedOrbitPeriod = Math.Abs(ptJd - apsisJd) * 2 * Math.PI / fi;
        FixedOrbitSize = d1 / ((1 - _e) * (1 - _e));
        FixedCurvature = 10000;
    }

    /// <summary>Turns the whole course.</summary>
    public QuaternionD OrbitFrame { get; set; } = QuaternionD.Identity;

    public override Vector3D GetPosition(double jd)
    {
        double angle = (jd - _apsisJD) * 2 * Math.PI / FixedOrbitPeriod;
        return OrbitFrame * (QuaternionD.AngleAxis(angle, _axis) * _x1 * (_a * (1 - _e * _e) / (1 + _e * Math.Cos(angle))) + _c);
    }
}
