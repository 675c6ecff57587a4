namespace Ostrel.Astronomy;

/// <summary>The long way between two bodies: fast near both, slow between, on a curve that doesn't swing out as the speeds would make it.</summary>
public sealed class ApolloTwoPointBodyMath : BaseBodyMath
{
    /// <summary>The speed on the way, in parts of the mean speed.</summary>
    private const double CruisingSpeed = 0.75;

    private readonly double _startJD, _t;
    private readonly Vector3D _x1, _s1, _a, _b;

    // The place on the curve runs from 0 to _t like time: it starts with the speed _c1, slows down until _t1, keeps _cruising, and speeds up to _c2 from _t2.
    private readonly double _c1, _c2, _cruising, _t1, _t2, _acc;
    private readonly bool _isEven;

    /// <param name="parent">The body from which places count.</param>
    /// <param name="from">The course that the craft leaves.</param>
    /// <param name="next">The course that it comes to.</param>
    /// <param name="startJd">When it leaves.</param>
    /// <param name="finishJd">When it arrives.</param>
    /// <param name="geometry">How far the curve follows the directions of flight at its ends; 1 is usual.</param>
    public ApolloTwoPointBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double startJd, double finishJd, double geometry)
        : this(
            TwoPointSplineBodyMath.SetStartXS(parent, from, startJd),
            TwoPointSplineBodyMath.SetFinishXS(parent, next, finishJd),
            startJd,
            finishJd,
            geometry)
    {
    }

    public ApolloTwoPointBodyMath(
        IBodyMath parent, IBodyMath from, Vector3D x2, Vector3D s2, double startJd, double finishJd, double geometry)
        : this(TwoPointSplineBodyMath.SetStartXS(parent, from, startJd), (x2, s2), startJd, finishJd, geometry)
    {
    }

    public ApolloTwoPointBodyMath(
        IBodyMath parent, Vector3D x1, Vector3D s1, IBodyMath next, double startJd, double finishJd, double geometry)
        : this((x1, s1), TwoPointSplineBodyMath.SetFinishXS(parent, next, finishJd), startJd, finishJd, geometry)
    {
    }

    /// <summary>With the speeds (a day) that shape the curve at its two ends.</summary>
    public ApolloTwoPointBodyMath(
        IBodyMath parent, Vector3D x1, Vector3D s1, IBodyMath next, double startJd, double finishJd, double startCurve, double finishCurve)
        : this((x1, s1), TwoPointSplineBodyMath.SetFinishXS(parent, next, finishJd), startJd, finishJd, startCurve, finishCurve)
    {
    }

    public ApolloTwoPointBodyMath(
        IBodyMath parent, Vector3D x1, Vector3D s1, Vector3D x2, Vector3D s2, double startJd, double finishJd, double geometry)
        : this((x1, s1), (x2, s2), startJd, finishJd, geometry)
    {
    }

    private ApolloTwoPointBodyMath(
        (Vector3D X, Vector3D S) start, (Vector3D X, Vector3D S) finish, double startJd, double finishJd, double geometry)
        : this(start, finish, startJd, finishJd, Slower(start.S, finish.S) * geometry, Slower(start.S, finish.S) * geometry)
    {
    }

    private ApolloTwoPointBodyMath(
        (Vector3D X, Vector3D S) start, (Vector3D X, Vector3D S) finish, double startJd, double finishJd, double startCurve, double finishCurve)
    {
        _startJD = startJd;
        _t = finishJd - startJd;
        _c1 = Factor(start.S, startCurve);
        _c2 = Factor(finish.S, finishCurve);

        _cruising = CruisingSpeed;
        _acc = (Square(_c1 - _cruising) + Square(_c2 - _cruising)) / (_t / 2);
        if (_acc < (_c1 + _c2 - 2 * _cruising) / _t)
        {
            // No time to cruise: slow down, and speed up at once.
            _cruising = 1 - 0.25 * Math.Sqrt(Math.Max(0, 16 - 8 * (2 * _c1 + 2 * _c2 - _c1 * _c1 - _c2 * _c2)));
            _acc = (_c1 + _c2 - 2 * _cruising) / _t;
        }

        _t1 = (_c1 - _cruising) / _acc;
        _t2 = _t - (_c2 - _cruising) / _acc;

        // Whoever starts or arrives slower than he cruises would miss an end of the way.
        _isEven = !(Math.Abs(Warped(0)) <= 1e-9 * _t && Math.Abs(Warped(_t) - _t) <= 1e-9 * _t);

        start.S /= _c1;
        finish.S /= _c2;
        (_x1, _s1) = start;
        (_a, _b) = TwoPointSplineBodyMath.Cubic(start, finish, _t);
        FixedOrbitPeriod = FlightMath.Period(_t, start.X, finish.X);
        FixedOrbitSize = Math.Max(start.X.Length, finish.X.Length);
        FixedCurvature = 10000;
        MinValidDate = startJd;
    }

    public override Vector3D GetPosition(double jd)
    {
        double t = MathEx.Clamp(jd - _startJD, 0, _t);
        double s = _isEven ? MathEx.Spline(0, _t, _c1, _c2, _t, t) : Warped(t);
        return ((_a * s + _b) * s + _s1) * s + _x1;
    }

    private static double Slower(Vector3D a, Vector3D b) => Math.Min(a.Length, b.Length);

    private static double Square(double x) => x * x;

    /// <summary>Whoever stands still has no speed to shape a curve with.</summary>
    private static double Factor(Vector3D speed, double curve)
    {
        double factor = speed.Length / curve;
        return factor > 0 && double.IsFinite(factor) ? factor : 1;
    }

    private double Warped(double t) => t < _t1
        ? t * _c1 - 0.5 * _acc * t * t
        : (t - _t1) * _cruising + _t1 * (_c1 + _cruising) / 2 + (t >= _t2 ? 0.5 * _acc * Square(t - _t2) : 0);
}
