namespace Ostrel.Astronomy;

/// <summary>From one orbit into another round the same body, in as many turns as both speeds ask for.</summary>
/// <remarks>A satellite's long ellipse is grown into: size and eccentricity reach theirs on the way.</remarks>
public sealed class MergeEllipseBodyMath : BaseBodyMath
{
    /// <summary>Ellipses rounder than this are flown as circles.</summary>
    private const double RoundEccentricity = 0.01;

    /// <summary>Half the time over which the angular speed is measured, in days.</summary>
    private const double HalfStep = 0.0005;

    private readonly IBodyMath _parent, _from, _next;
    private readonly double _startJD, _finishJD, _t, _angle, _angle0, _angleSpeed1, _angleSpeed2, _h1, _h2, _dh1, _dh2;

    // The ellipse to end on (0: none), its axis, and the true and the eccentric anomaly at which it is met.
    private readonly double _e, _a, _fi, _fi0;
    private readonly Vector3D _p1, _n1;
    private readonly QuaternionD _axisCorr;

    public MergeEllipseBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double startJd, double finishJd)
    {
        _parent = parent;
        _from = from;
        _next = next;
        _startJD = startJd;
        _finishJD = finishJd;
        _t = finishJd - startJd;
        double step1 = FlightMath.SmallPart(from, startJd), step2 = FlightMath.SmallPart(next, finishJd);
        Vector3D start = FlightMath.Place(parent, from, startJd), before = FlightMath.Place(parent, from, startJd - step1);
        Vector3D finish = FlightMath.Place(parent, next, finishJd), after = FlightMath.Place(parent, next, finishJd + step2);

        (_h1, _h2) = (start.Length, finish.Length);
        (_dh1, _dh2) = ((_h1 - before.Length) / step1, (after.Length - _h2) / step2);
        (_angleSpeed1, _angleSpeed2) = (Vector3D.Angle(before, start) / step1, Vector3D.Angle(finish, after) / step2);
        _p1 = start.Normalized;
        _n1 = Vector3D.Cross(before, start).Normalized;
        Vector3D n2 = Vector3D.Cross(finish, after).Normalized;
        _axisCorr = QuaternionD.FromToRotation(_n1, n2);

        Vector3D turned = _axisCorr * _p1;
        double part = Vector3D.Angle(turned, finish);
        if (Vector3D.Dot(n2, Vector3D.Cross(turned, finish)) < 0)
        {
            part = 2 * Math.PI - part;
        }

        _angle = part + WholeTurns();
        FixedOrbitPeriod = next.OrbitPeriod(finishJd);
        FixedOrbitSize = next.OrbitSize(finishJd);
        FixedCurvature = 100;
        MinValidDate = startJd;
        MaxValidDate = finishJd;

        if (next is SatelliteBodyMath { Eccentricity: > RoundEccentricity and var e } && TryMeet(e, out double cos, out _a))
        {
            _e = e;
            _fi = _h2 > after.Length ? -Math.Acos(cos) : Math.Acos(cos);
            _fi0 = Math.Atan2(_h2 * Math.Sin(_fi) / Math.Sqrt(1 - _e * _e), _h2 * Math.Cos(_fi) + _e * _a);
            _angleSpeed2 = 2 * Math.PI / FixedOrbitPeriod;
            double turns = WholeTurns();
            _angle = part + turns;
            _angle0 = part + _fi0 - _fi + turns;
        }
    }

    public override Vector3D GetPosition(double jd)
    {
        if (jd < _startJD)
        {
            return FlightMath.Place(_parent, _from, jd);
        }

        if (jd >= _finishJD)
        {
            return FlightMath.Place(_parent, _next, jd);
        }

        double t = jd - _startJD;
        double flown = AngleAt(t), r;
        if (_e != 0)
        {
            (flown, r) = OnGrowingEllipse(_angle == 0 ? t : _t * flown / _angle);
        }
        else
        {
            (double low, double high) = (Math.Min(_h1, _h2), Math.Max(_h1, _h2));
            r = MathEx.Clamp(MathEx.Spline(_h1, _h2, _dh1, _dh2, _t, t), low, high + (high - low) * 0.5);
        }

        QuaternionD plane = QuaternionD.Slerp(QuaternionD.Identity, _axisCorr, FlightMath.Ease(t / _t));
        return QuaternionD.AngleAxis(flown, plane * _n1) * (plane * _p1) * r;
    }

    public override double OrbitPeriod(double jd)
    {
        if (jd < _startJD + HalfStep)
        {
            return _from.OrbitPeriod(jd);
        }

        return jd > _finishJD - HalfStep
            ? _next.OrbitPeriod(jd)
            : 2 * Math.PI * 2 * HalfStep / Math.Abs(AngleAt(jd - _startJD - HalfStep) - AngleAt(jd - _startJD + HalfStep));
    }

    private double AngleAt(double t) => MathEx.Spline(0, _angle, _angleSpeed1, _angleSpeed2, _t, t);

    private double WholeTurns() => 2 * Math.PI * Math.Floor(_t * (_angleSpeed1 + _angleSpeed2) / 2 / (2 * Math.PI) + 0.5);

    /// <summary>Finds the point of the next ellipse at which the craft arrives: the cosine of its true anomaly, and the axis.</summary>
    private bool TryMeet(double e, out double cos, out double axis)
    {
        axis = FixedOrbitSize;
        cos = ((1 - e * e) * axis / _h2 - 1) / e;
        if (Math.Abs(cos) > 1)
        {
            // Other bodies have changed the ellipse since its elements were taken. The opposite point tells its true size.
            double opposite = _next.GetPosition(_finishJD + FixedOrbitPeriod / 2).Length;
            cos = (2 / (_h2 / opposite + 1) - 1) / e;
            axis = _h2 * (1 + e * cos) / (1 - e * e);
        }

        return Math.Abs(cos) <= 1;
    }

    private (double Angle, double Distance) OnGrowingEllipse(double u)
    {
        double grown = Math.Min(_a / _h1, _t);
        (double e, double a) = grown > u ? (u * _e / grown, u * _a / grown + (1 - u / grown) * _h1) : (_e, _a);
        (double sin, double cos) = Math.SinCos(_fi0 - (1 - u / _t) * _angle0);
        double trueAnomaly = Math.Atan2(Math.Sqrt(1 - e * e) * sin, cos - e);
        return (trueAnomaly + _angle - _fi, a * (1 - e * e) / (1 + e * Math.Cos(trueAnomaly)));
    }
}
