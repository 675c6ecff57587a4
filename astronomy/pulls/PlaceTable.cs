namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Answers for a costly theory from polynomials over stretches of days, each worked out when it is first needed.</summary>
/// <remarks>Belongs to one thread. Julian dates in TDB; the unit is the theory's.</remarks>
public sealed class PlaceTable(Func<double, Vector3D> theory, double days, int terms)
{
    private readonly Dictionary<int, Vector3D[]> _stretches = [];
    private int _last = int.MinValue;
    private Vector3D[] _polynomial = [];

    public Vector3D At(double date)
    {
        var number = (int)Math.Floor(date / days);
        if (number != _last)
        {
            if (!_stretches.TryGetValue(number, out _polynomial!))
                _stretches.Add(number, _polynomial = Fit(number));
            _last = number;
        }

        // Clenshaw's sum of Chebyshev polynomials from -1 to 1.
        var x = (2 * ((date / days) - number)) - 1;
        var (next, afterNext) = (Vector3D.zero, Vector3D.zero);
        for (var i = terms - 1; i > 0; i--)
            (next, afterNext) = (_polynomial[i] + (next * (2 * x)) - afterNext, next);
        return _polynomial[0] + (next * x) - afterNext;
    }

    private Vector3D[] Fit(int number)
    {
        var polynomial = new Vector3D[terms];
        for (var node = 0; node < terms; node++)
        {
            var angle = Math.PI * (node + 0.5) / terms;
            var place = theory((number + ((Math.Cos(angle) + 1) / 2)) * days);
            for (var i = 0; i < terms; i++)
                polynomial[i] += place * (Math.Cos(i * angle) * (i == 0 ? 1 : 2) / terms);
        }

        return polynomial;
    }
}
