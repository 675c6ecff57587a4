namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Kepler's equation. Every branch runs a fixed number of passes, which suffices for its eccentricities.</summary>
public sealed partial class EllipticalOrbit
{
    /// <summary>For nearly circular orbits.</summary>
    public static readonly ProcessFunc SolveKeplerFunc1 = static (e, meanAnomaly, x) => meanAnomaly + e * Math.Sin(x);

    /// <summary>Newton's step.</summary>
    public static readonly ProcessFunc SolveKeplerFunc2 =
        static (e, meanAnomaly, x) => x + (meanAnomaly + e * Math.Sin(x) - x) / (1 - e * Math.Cos(x));

    /// <summary>For long ellipses, where Newton's step may run away.</summary>
    public static readonly ProcessFunc SolveKeplerLaguerreConway = static (e, meanAnomaly, x) =>
    {
        double s = e * Math.Sin(x);
        return x - LaguerreCorrection(x - s - meanAnomaly, 1 - e * Math.Cos(x), s);
    };

    /// <summary>The same for hyperbolas.</summary>
    public static readonly ProcessFunc SolveKeplerLaguerreConwayHyp = static (e, meanAnomaly, x) =>
    {
        double s = e * Math.Sinh(x);
        return x - LaguerreCorrection(s - x - meanAnomaly, e * Math.Cosh(x) - 1, s);
    };

    /// <summary>The eccentric (or hyperbolic) anomaly for a mean anomaly, both in radians.</summary>
    public double EccentricAnomaly(double meanAnomaly) => Eccentricity switch
    {
        0 or 1 => meanAnomaly,
        < 0.2 => SolveIterationFixed(SolveKeplerFunc1, meanAnomaly, meanAnomaly, 10).Solution,
        < 0.9 => SolveIterationFixed(SolveKeplerFunc2, meanAnomaly, meanAnomaly, 6).Solution,
        < 1 => SolveIterationFixed(SolveKeplerLaguerreConway, meanAnomaly, EllipticStart(Eccentricity, meanAnomaly), 8).Solution,
        _ => SolveIterationFixed(SolveKeplerLaguerreConwayHyp, meanAnomaly, HyperbolicStart(Eccentricity, meanAnomaly), 30).Solution,
    };

    /// <summary>
    /// Repeats a step from <paramref name="x0"/>, at most <paramref name="maxIter"/> times, until it changes less than <paramref name="err"/>.
    /// </summary>
    public (double Solution, double LastChange) SolveIteration(ProcessFunc f, double x0, double err, int maxIter) =>
        Iterate(f, Eccentricity, x0, x0, err, maxIter);

    /// <summary>Repeats a step exactly <paramref name="maxIter"/> times.</summary>
    public (double Solution, double LastChange) SolveIterationFixed(ProcessFunc f, double argForF, double x0, int maxIter) =>
        Iterate(f, Eccentricity, argForF, x0, 0, maxIter);

    internal static (double Solution, double LastChange) Iterate(
        ProcessFunc step, double eccentricity, double meanAnomaly, double start, double enough, int passes)
    {
        double x = start, change = 0;
        for (int pass = 0; pass < passes; pass++)
        {
            double next = step(eccentricity, meanAnomaly, x);
            change = next - x;
            x = next;
            if (Math.Abs(change) < enough)
            {
                break;
            }
        }

        return (x, change);
    }

    internal static double EllipticStart(double eccentricity, double meanAnomaly) => meanAnomaly + 0.85 * eccentricity * Sign(Math.Sin(meanAnomaly));

    internal static double HyperbolicStart(double eccentricity, double meanAnomaly) =>
        Sign(meanAnomaly) * Math.Log(2 * Math.Abs(meanAnomaly) / eccentricity + 1.85);

    // Laguerre's method for a polynomial of degree 5, of which only the function and two derivatives are needed.
    private static double LaguerreCorrection(double f, double first, double second) =>
        5 * f / (first + Sign(first) * Math.Sqrt(Math.Abs(16 * first * first - 20 * f * second)));

    // Math.Sign throws for "not a number"; an orbit passes it on.
    private static double Sign(double value) => value > 0 ? 1 : value < 0 ? -1 : value;
}
