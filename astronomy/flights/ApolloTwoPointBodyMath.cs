namespace Ostrel.Astronomy;

/// <summary>The long way between two bodies: fast near both, slow between, on a curve that doesn't swing out as the speeds would make it.</summary>
public sealed class ApolloTwoPointBodyMath : BaseBodyMath
{
    /// <summary>The speed on the way, in parts of the mean speed.</summary>
    private const double CruisingSpeed = 0.75;

    private readonly double startJD, T;
    private readonly Vector3D X1, S1, A, B;

    // The place on the curve runs from 0 to T like time. It starts with the speed C1, slows down until T1, keeps C_, and speeds up to C2 from T2 on.
    private readonly double C1, C2, C_, T1, T2, acc;
    private readonly bool isEven;

    /// <param name="parent">The body from which places count.</param>
    /// <param name="from">The course that the craft leaves.</param>
    /// <param name="next">The course that it comes to.</param>
    /// <param name="startJD">When it leaves.</param>
    /// <param name="finishJD">When it arrives.</param>
    /// <param name="geometry">How far the curve follows the directions of flight at its ends; 1 is usual.</param>
    public ApolloTwoPointBodyMath(IBodyMath parent, IBodyMath from, IBodyMath next, double startJD, double finishJD, double geometry)
        : this(
            TwoPointSplineBodyMath.SetStartXS(parent, from, startJD),
            TwoPointSplineBodyMath.SetFinishXS(parent, next, finishJD),
            startJD,
            finishJD,
            geometry)
    {
    }

    public ApolloTwoPointBodyMath(
        IBodyMath parent, IBodyMath from, Vector3D X2, Vector3D S2, double startJD, double finishJD, double geometry)
        : this(TwoPointSplineBodyMath.SetStartXS(parent, from, startJD), (X2, S2), startJD, finishJD, geometry)
    {
    }

    public ApolloTwoPointBodyMath(
        IBodyMath parent, Vector3D X1, Vector3D S1, IBodyMath next, double startJD, double finishJD, double geometry)
        : this((X1, S1), TwoPointSplineBodyMath.SetFinishXS(parent, next, finishJD), startJD, finishJD, geometry)
    {
    }

    /// <summary>With the speeds (a day) that shape the curve at its two ends.</summary>
    public ApolloTwoPointBodyMath(
        IBodyMath parent, Vector3D X1, Vector3D S1, IBodyMath next, double startJD, double finishJD, double startCurve, double finishCurve)
        : this((X1, S1), TwoPointSplineBodyMath.SetFinishXS(parent, next, finishJD), startJD, finishJD, startCurve, finishCurve)
    {
    }

    public ApolloTwoPointBodyMath(
        IBodyMath parent, Vector3D X1, Vector3D S1, Vector3D X2, Vector3D S2, double startJD, double finishJD, double geometry)
        : this((X1, S1), (X2, S2), startJD, finishJD, geometry)
    {
    }

    private ApolloTwoPointBodyMath(
        (Vector3D X, Vector3D S) start, (Vector3D X, Vector3D S) finish, double startJD, double finishJD, double geometry)
        : this(start, finish, startJD, finishJD, Slower(start.S, finish.S) * geometry, Slower(start.S, finish.S) * geometry)
    {
    }

    private ApolloTwoPointBodyMath(
        (Vector3D X, Vector3D S) start, (Vector3D X, Vector3D S) finish, double startJD, double finishJD, double startCurve, double finishCurve)
    {
        this.startJD = startJD;
        T = finishJD - startJD;
        C1 = Factor(start.S, startCurve);
        C2 = Factor(finish.S, finishCurve);

        C_ = CruisingSpeed;
        acc = (Square(C1 - C_) + Square(C2 - C_)) / (T / 2);
        if (acc < (C1 + C2 - 2 * C_) / T)
        {
            // No time to cruise: slow down, and speed up at once.
            C_ = 1 - 0.25 * Math.Sqrt(Math.Max(0, 16 - 8 * (2 * C1 + 2 * C2 - C1 * C1 - C2 * C2)));
            acc = (C1 + C2 - 2 * C_) / T;
        }

        T1 = (C1 - C_) / acc;
        T2 = T - (C2 - C_) / acc;

        // Whoever starts or arrives slower than he cruises would miss an end of the way.
        isEven = !(Math.Abs(Warped(0)) <= 1e-9 * T && Math.Abs(Warped(T) - T) <= 1e-9 * T);

        start.S /= C1;
        finish.S /= C2;
        (X1, S1) = start;
        (A, B) = TwoPointSplineBodyMath.Cubic(start, finish, T);
        orbitPeriod = FlightMath.Period(T, start.X, finish.X);
        orbitSize = Math.Max(start.X.magnitude, finish.X.magnitude);
        curvature = 10000;
        MinValidDate = startJD;
    }

    public override Vector3D GetPosition(double jd)
    {
        double t = MathEx.clamp(jd - startJD, 0, T);
        double s = isEven ? MathEx.Spline(0, T, C1, C2, T, t) : Warped(t);
        return ((A * s + B) * s + S1) * s + X1;
    }

    private static double Slower(Vector3D a, Vector3D b) => Math.Min(a.magnitude, b.magnitude);

    private static double Square(double x) => x * x;

    /// <summary>Whoever stands still has no speed to shape a curve with.</summary>
    private static double Factor(Vector3D speed, double curve)
    {
        double factor = speed.magnitude / curve;
        return factor > 0 && double.IsFinite(factor) ? factor : 1;
    }

    private double Warped(double t) => t < T1
        ? t * C1 - 0.5 * acc * t * t
        : (t - T1) * C_ + T1 * (C1 + C_) / 2 + (t >= T2 ? 0.5 * acc * Square(t - T2) : 0);
}
