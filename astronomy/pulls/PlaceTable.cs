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

        return Chebyshev.Sum(_polynomial, (2 * ((date / days) - number)) - 1);
    }

    private Vector3D[] Fit(int number) => Chebyshev.Fit(x => theory((number + ((x + 1) / 2)) * days), terms);
}
