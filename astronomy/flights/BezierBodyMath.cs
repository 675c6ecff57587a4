namespace Ostrel.Astronomy;

/// <summary>A Bézier curve between two courses, which leaves the one and meets the other in their directions.</summary>
public sealed class BezierBodyMath : BaseBodyMath
{
    private readonly double startJD, T;
    private readonly Vector3D X1, X2, S1, Y1;
    private Vector3D S2, Y2;

    /// <summary>The two factors tell how far the curve follows the old and the new course.</summary>
    public BezierBodyMath(
        IBodyMath parent, IBodyMath from, IBodyMath next, double startJD, double finishJD, double startCoef, double finishCoef)
    {
        this.startJD = startJD;
        T = finishJD - startJD;
        (X1, S1) = TwoPointSplineBodyMath.SetStartXS(parent, from, startJD);
        (X2, S2) = TwoPointSplineBodyMath.SetFinishXS(parent, next, finishJD);
        Y1 = X1 + S1 * (startCoef * Length);
        Y2 = X2 - S2 * (finishCoef * Length);
        orbitPeriod = FlightMath.Period(T, X1, X2);
        orbitSize = Math.Max(X1.magnitude, X2.magnitude);
    }

    /// <summary>Days in which the way would be flown with the mean of both speeds.</summary>
    private double Length
    {
        get
        {
            double speeds = S1.magnitude + S2.magnitude;
            return speeds > 0 ? 2 * Vector3D.Distance(X1, X2) / speeds : 0;
        }
    }

    /// <summary>Lets the craft come down from above.</summary>
    public void SetLanding(double coef)
    {
        S2 -= X2.normalized * coef;
        Y2 = X2 - S2 * (coef * Length);
    }

    public override Vector3D GetPosition(double jd)
    {
        double u = (jd - startJD) / T, v = 1 - u;
        return X1 * (v * v * v) + Y1 * (3 * u * v * v) + Y2 * (3 * u * u * v) + X2 * (u * u * u);
    }
}
