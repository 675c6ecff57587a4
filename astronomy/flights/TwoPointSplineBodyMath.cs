namespace Ostrel.Astronomy;

/// <summary>A cubic between two places, with the given speeds at both.</summary>
public sealed class TwoPointSplineBodyMath : BaseBodyMath
{
    private readonly double _startJD;
    private readonly Vector3D _x1, _s1, _a, _b;

    public TwoPointSplineBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double startJD, double finishJD)
        : this(SetStartXS(parent, from, startJD), SetFinishXS(parent, next, finishJD), startJD, finishJD)
    {
    }

    public TwoPointSplineBodyMath(IBodyMath parent, IBodyMath from, Vector3D X2, Vector3D S2, double startJD, double finishJD)
        : this(SetStartXS(parent, from, startJD), (X2, S2), startJD, finishJD)
    {
    }

    public TwoPointSplineBodyMath(IBodyMath parent, Vector3D X1, Vector3D S1, IBodyMath next, double startJD, double finishJD)
        : this((X1, S1), SetFinishXS(parent, next, finishJD), startJD, finishJD)
    {
    }

    /// <summary>Takes places from the parent and speeds a day.</summary>
    public TwoPointSplineBodyMath(IBodyMath parent, Vector3D X1, Vector3D S1, Vector3D X2, Vector3D S2, double startJD, double finishJD)
        : this((X1, S1), (X2, S2), startJD, finishJD)
    {
    }

    private TwoPointSplineBodyMath((Vector3D X, Vector3D S) start, (Vector3D X, Vector3D S) finish, double startJD, double finishJD)
    {
        double T = finishJD - startJD;
        _startJD = startJD;
        (_x1, _s1) = start;
        (_a, _b) = Cubic(start, finish, T);
        FixedOrbitPeriod = FlightMath.Period(T, start.X, finish.X);
        FixedOrbitSize = Math.Max(start.X.Length, finish.X.Length);
        FixedCurvature = 10000;
        MinValidDate = startJD;
    }

    /// <summary>The distance from the parent at a date, in place of that of the cubic.</summary>
    public Func<double, double>? GetAltitude { get; set; }

    public override Vector3D GetPosition(double jd)
    {
        double d = jd - _startJD;
        Vector3D place = ((_a * d + _b) * d + _s1) * d + _x1;
        return GetAltitude == null ? place : place.Normalized * GetAltitude(jd);
    }

    /// <summary>Where a craft is when it leaves its old course, and how fast.</summary>
    public static (Vector3D X, Vector3D S) SetStartXS(IBodyMath parent, IBodyMath from, double startJD)
    {
        double step = Step(from, startJD);
        Vector3D place = FlightMath.Place(parent, from, startJD);
        return (place, (place - FlightMath.Place(parent, from, startJD - step)) / step);
    }

    /// <summary>Where a craft is when it comes to its new course, and how fast.</summary>
    public static (Vector3D X, Vector3D S) SetFinishXS(IBodyMath parent, IBodyMath next, double finishJD)
    {
        double step = Step(next, finishJD);
        Vector3D place = FlightMath.Place(parent, next, finishJD);
        return (place, (FlightMath.Place(parent, next, finishJD + step) - place) / step);
    }

    /// <summary>The factors of the third and the second power of time.</summary>
    internal static (Vector3D A, Vector3D B) Cubic((Vector3D X, Vector3D S) start, (Vector3D X, Vector3D S) finish, double T) => (
        (finish.S + start.S) / (T * T) + (start.X - finish.X) * (2 / (T * T * T)),
        (finish.X - start.X) * (3 / (T * T)) - (finish.S + start.S * 2) / T);

    private static double Step(IBodyMath body, double jd) => Math.Min(FlightMath.Difference, FlightMath.SmallPart(body, jd));
}
