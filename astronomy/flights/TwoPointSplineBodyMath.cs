namespace Ostrel.Astronomy;

/// <summary>A cubic between two places, with the given speeds at both.</summary>
public sealed class TwoPointSplineBodyMath : BaseBodyMath
{
    private readonly double _startJD;
    private readonly Vector3D _x1, _s1, _a, _b;

    public TwoPointSplineBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double startJd, double finishJd)
        : this(SetStartXS(parent, from, startJd), SetFinishXS(parent, next, finishJd), startJd, finishJd)
    {
    }

    public TwoPointSplineBodyMath(IBodyMath parent, IBodyMath from, Vector3D x2, Vector3D s2, double startJd, double finishJd)
        : this(SetStartXS(parent, from, startJd), (x2, s2), startJd, finishJd)
    {
    }

    public TwoPointSplineBodyMath(IBodyMath parent, Vector3D x1, Vector3D s1, IBodyMath next, double startJd, double finishJd)
        : this((x1, s1), SetFinishXS(parent, next, finishJd), startJd, finishJd)
    {
    }

    /// <summary>Takes places from the parent and speeds a day.</summary>
    public TwoPointSplineBodyMath(IBodyMath parent, Vector3D x1, Vector3D s1, Vector3D x2, Vector3D s2, double startJd, double finishJd)
        : this((x1, s1), (x2, s2), startJd, finishJd)
    {
    }

    private TwoPointSplineBodyMath((Vector3D X, Vector3D S) start, (Vector3D X, Vector3D S) finish, double startJd, double finishJd)
    {
        double duration = finishJd - startJd;
        _startJD = startJd;
        (_x1, _s1) = start;
        (_a, _b) = Cubic(start, finish, duration);
        FixedOrbitPeriod = FlightMath.Period(duration, start.X, finish.X);
        FixedOrbitSize = Math.Max(start.X.Length, finish.X.Length);
        FixedCurvature = 10000;
        MinValidDate = startJd;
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
    public static (Vector3D X, Vector3D S) SetStartXS(IBodyMath parent, IBodyMath from, double startJd)
    {
        double step = Step(from, startJd);
        Vector3D place = FlightMath.Place(parent, from, startJd);
        return (place, (place - FlightMath.Place(parent, from, startJd - step)) / step);
    }

    /// <summary>Where a craft is when it comes to its new course, and how fast.</summary>
    public static (Vector3D X, Vector3D S) SetFinishXS(IBodyMath parent, IBodyMath next, double finishJd)
    {
        double step = Step(next, finishJd);
        Vector3D place = FlightMath.Place(parent, next, finishJd);
        return (place, (FlightMath.Place(parent, next, finishJd + step) - place) / step);
    }

    /// <summary>The factors of the third and the second power of time.</summary>
    internal static (Vector3D A, Vector3D B) Cubic((Vector3D X, Vector3D S) start, (Vector3D X, Vector3D S) finish, double duration) => (
        (finish.S + start.S) / (duration * duration) + (start.X - finish.X) * (2 / (duration * duration * duration)),
        (finish.X - start.X) * (3 / (duration * duration)) - (finish.S + start.S * 2) / duration);

    private static double Step(IBodyMath body, double jd) => Math.Min(FlightMath.Difference, FlightMath.SmallPart(body, jd));
}
