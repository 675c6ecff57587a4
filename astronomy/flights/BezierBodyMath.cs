namespace Ostrel.Astronomy;

/// <summary>A Bézier curve between two courses, which leaves the one and meets the other in their directions.</summary>
public sealed class BezierBodyMath : BaseBodyMath
{
    private readonly double _startJD, _t;
    private readonly Vector3D _x1, _x2, _s1, _y1;
    private Vector3D _s2, _y2;

    /// <summary>The two factors tell how far the curve follows the old and the new course.</summary>
    public BezierBodyMath(
        IBodyMath parent, IBodyMath from, IBodyMath next, double startJd, double finishJd, double startCoef, double finishCoef)
    {
        _startJD = startJd;
        _t = finishJd - startJd;
        (_x1, _s1) = TwoPointSplineBodyMath.SetStartXS(parent, from, startJd);
        (_x2, _s2) = TwoPointSplineBodyMath.SetFinishXS(parent, next, finishJd);
        _y1 = _x1 + _s1 * (startCoef * Length);
        _y2 = _x2 - _s2 * (finishCoef * Length);
        FixedOrbitPeriod = FlightMath.Period(_t, _x1, _x2);
        FixedOrbitSize = Math.Max(_x1.Length, _x2.Length);
    }

    /// <summary>Days in which the way would be flown with the mean of both speeds.</summary>
    private double Length
    {
        get
        {
            double speeds = _s1.Length + _s2.Length;
            return speeds > 0 ? 2 * Vector3D.Distance(_x1, _x2) / speeds : 0;
        }
    }

    /// <summary>Lets the craft come down from above.</summary>
    public void SetLanding(double coef)
    {
        _s2 -= _x2.Normalized * coef;
        _y2 = _x2 - _s2 * (coef * Length);
    }

    public override Vector3D GetPosition(double jd)
    {
        double u = (jd - _startJD) / _t, v = 1 - u;
        return _x1 * (v * v * v) + _y1 * (3 * u * v * v) + _y2 * (3 * u * u * v) + _x2 * (u * u * u);
    }
}
