using System.Collections.Concurrent;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>What the theory has said of some days, for everybody who asks for them again: nights and calendars want thousands of values.</summary>
public sealed partial class LunarElp82Orbit
{
    /// <summary>Eight days in Julian centuries.</summary>
    private const double StretchLength = 8 / JulianTime.DaysPerCentury;

    /// <summary>So many exact values lead through a stretch within five centimetres.</summary>
    private const int StretchTerms = 14;

    /// <summary>Whoever rushes through the years asks for each stretch no more often.</summary>
    private const int MostExactAnswers = 10;

    /// <summary>A century. Behind it all begins anew.</summary>
    private const int MostStretches = 4600;

    private static readonly ConcurrentDictionary<int, Stretch> _stretches = new();
    private static readonly CalcFuncDelegate _evaluateOnce = Evaluate;

    private static void Evaluate(double t, double[] elem)
    {
        int number = (int)Math.Floor(t / StretchLength);
        if (!_stretches.TryGetValue(number, out Stretch? stretch))
        {
            if (_stretches.Count >= MostStretches)
            {
                _stretches.Clear();
            }

            stretch = _stretches.GetOrAdd(number, static _ => new());
        }

        // Several threads at once may ask a little more often, which does no harm.
        if (stretch.Polynomial == null && stretch.ExactAnswers++ < MostExactAnswers)
        {
            GetElp82bSphericalCoor(t, elem);
            return;
        }

        Vector3D place = Chebyshev.Sum(stretch.Polynomial ??= Fit(number), 2 * (t / StretchLength - number) - 1);
        (elem[0], elem[1], elem[2]) = (place.X, place.Y, place.Z);
    }

    private static Vector3D[] Fit(int number) => Chebyshev.Fit(x => ExactPlace((number + (x + 1) / 2) * StretchLength), StretchTerms);

    private static Vector3D ExactPlace(double t)
    {
        double[] place = new double[3];
        GetElp82bSphericalCoor(t, place);
        return new Vector3D(place[0], place[1], place[2]);
    }

    private sealed class Stretch
    {
        public int ExactAnswers { get; set; }
        public Vector3D[]? Polynomial { get; set; }
    }
}
