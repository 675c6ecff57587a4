namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Polynomials that stand for a costly theory on a stretch of time, which runs from -1 to 1.</summary>
internal static class Chebyshev
{
    /// <param name="theory">Asked once for each term.</param>
    /// <param name="terms">How many.</param>
    public static Vector3D[] Fit(Func<double, Vector3D> theory, int terms)
    {
        var polynomial = new Vector3D[terms];
        for (var node = 0; node < terms; node++)
        {
            var angle = Math.PI * (node + 0.5) / terms;
            var value = theory(Math.Cos(angle));
            for (var i = 0; i < terms; i++)
                polynomial[i] += value * (Math.Cos(i * angle) * (i == 0 ? 1 : 2) / terms);
        }

        return polynomial;
    }

    /// <summary>After Clenshaw.</summary>
    public static Vector3D Sum(Vector3D[] polynomial, double x)
    {
        var (next, afterNext) = (Vector3D.Zero, Vector3D.Zero);
        for (var i = polynomial.Length - 1; i > 0; i--)
            (next, afterNext) = (polynomial[i] + (next * (2 * x)) - afterNext, next);
        return polynomial[0] + (next * x) - afterNext;
    }
}
