namespace Ostrel.Astronomy;

/// <summary>Runs eastwards round the pole of the ecliptic from one place to another, while distance and height change smoothly.</summary>
public sealed class TwoPointCircleBodyMath : BaseBodyMath
{
    private static readonly Vector3D _axis = Vector3D.Down;

    private readonly double _jd1, _t, _fi, _dfi1, _dfi2, _r1, _r2, _dr1, _dr2, _y1, _y2, _dy1, _dy2;
    private readonly Vector3D _x1;

    /// <summary>Takes places from the parent and speeds a day.</summary>
    public TwoPointCircleBodyMath(Vector3D x1, Vector3D x2, Vector3D s1, Vector3D s2, double jd1, double jd2)
    {
        _jd1 = jd1;
        _t = jd2 - jd1;
        (_y1, _y2, _dy1, _dy2) = (x1.Y, x2.Y, s1.Y, s2.Y);
        x1.Y = x2.Y = s1.Y = s2.Y = 0;
        (_r1, _r2) = (x1.Length, x2.Length);
        _x1 = x1.Normalized;
        (_dr1, _dr2) = (Vector3D.Dot(s1, _x1), Vector3D.Dot(s2, x2.Normalized));
        (_dfi1, _dfi2) = (AngularSpeed(x1, s1), AngularSpeed(x2, s2));
        _fi = LaunchBodyMath.GetAngle(x1, x2, _axis, (_dfi1 + _dfi2) / 2, _t);
        FixedOrbitPeriod = _t * 2 * Math.PI / _fi;
        FixedOrbitSize = Math.Max(_r1, _r2);
    }

    /// <summary>The distance from the axis at a date, in place of the smooth one.</summary>
    public Func<double, double>? GetRadius { get; set; }

    /// <summary>The height above the ecliptic at a date, in place of the smooth one.</summary>
    public Func<double, double>? GetY { get; set; }

    public override Vector3D GetPosition(double jd)
    {
        double t = jd - _jd1;
        double r = GetRadius?.Invoke(jd) ?? MathEx.Spline(_r1, _r2, _dr1, _dr2, _t, t);
        double y = GetY?.Invoke(jd) ?? MathEx.Spline(_y1, _y2, _dy1, _dy2, _t, t);
        return QuaternionD.AngleAxis(MathEx.Spline(0, _fi, _dfi1, _dfi2, _t, t), _axis) * _x1 * r + Vector3D.Up * y;
    }

    private static double AngularSpeed(Vector3D place, Vector3D speed) =>
        Vector3D.Angle(place, place + speed * FlightMath.Difference) / FlightMath.Difference;
}
