namespace Ostrel.Astronomy;

/// <summary>Runs eastwards round the pole of the ecliptic from one place to another, while distance and height change smoothly.</summary>
public sealed class TwoPointCircleBodyMath : BaseBodyMath
{
    private static readonly Vector3D _axis = Vector3D.Down;

    private readonly double _jd1, _t, _fi, _dfi1, _dfi2, _r1, _r2, _dr1, _dr2, _y1, _y2, _dy1, _dy2;
    private readonly Vector3D _x1;

    /// <summary>Takes places from the parent and speeds a day.</summary>
    public TwoPointCircleBodyMath(Vector3D X1, Vector3D X2, Vector3D S1, Vector3D S2, double JD1, double JD2)
    {
        _jd1 = JD1;
        _t = JD2 - JD1;
        (_y1, _y2, _dy1, _dy2) = (X1.Y, X2.Y, S1.Y, S2.Y);
        X1.Y = X2.Y = S1.Y = S2.Y = 0;
        (_r1, _r2) = (X1.Length, X2.Length);
        _x1 = X1.Normalized;
        (_dr1, _dr2) = (Vector3D.Dot(S1, _x1), Vector3D.Dot(S2, X2.Normalized));
        (_dfi1, _dfi2) = (AngularSpeed(X1, S1), AngularSpeed(X2, S2));
        _fi = LaunchBodyMath.GetAngle(X1, X2, _axis, (_dfi1 + _dfi2) / 2, _t);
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
