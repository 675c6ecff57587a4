namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The five great moons of Uranus by the theory GUST86 of Laskar and Jacobson (1987), shortened to its larger terms.</summary>
public static class UranMoonsOrbit
{
    /// <summary>From the x axis of the frame of Uranus' equator to the reference direction of the theory, which begins at the Earth's equator.</summary>
    private static readonly double _frameLongitude = double.DegreesToRadians(174.663);

    /// <summary>One term: amplitude, frequency in radians a day, phase in radians.</summary>
    private readonly record struct Term(double Amplitude, double Frequency, double Phase);

    /// <summary>Mean motion and longitude in radians and days, axis in km; terms of the longitude, of e·exp(iϖ) and of sin(γ/2)·exp(iθ).</summary>
    private sealed record Moon(double MeanMotion, double Axis, double Longitude,
        double LongitudeRate, Term[] LongitudeTerms, Term[] Eccentricity, Term[] Inclination);

    private static readonly Moon[] _moons =
    [
        // Miranda
        new(4.44352267, 129800, -0.23805158, 4.44519055,
            [new(0.02547217, -0.001370785, 1.3218), new(-0.00308831, -0.00274157, 2.6436), new(-0.0003181, -0.004112355, 3.9654)],
            [new(0.00131238, 0.000959608543, 0.611392), new(-0.00012331, 0.540714488, 0.150958), new(0.0001941, 4.44519055, 6.045134)],
            [new(0.03787171, -0.000970455627, 5.702313)]),
        // Ariel
        new(2.49254257, 191200, 3.09804641, 2.49295252,
            [new(-0.0018605, -0.001370785, 1.3218), new(0.00021999, -0.00274157, 2.6436)],
            [new(0.00118763, 0.000297076303, 2.408974), new(0.00086159, 0.000136902623, 2.067774)],
            [new(0.00035825, -0.000300469003, 0.395757), new(0.00029008, -0.000135516872, 0.589326)]),
        // Umbriel
        new(1.5159549, 266000, 2.28540169, 1.51614811,
            [new(0.00066057, -0.001370785, 1.3218)],
            [
                new(-0.00022795, 0.000297076303, 2.408974), new(0.00390469, 0.000136902623, 2.067774), new(0.00030917, 0.0000992962132, 0.735131),
                new(0.00022192, 0.0000184448211, 0.426767), new(0.00054923, -0.072711093, 5.710501),
            ],
            [new(0.00111336, -0.000135516872, 0.589326), new(0.00035014, -0.0000880668532, 1.746237)]),
        // Titania
        new(0.72166316, 435800, 0.85635879, 0.72171851,
            [],
            [new(0.00093281, 0.0000992962132, 0.735131), new(0.00112089, 0.0000184448211, 0.426767), new(0.00079343, -0.043360658, 1.823691)],
            [new(0.00068572, -0.0000880668532, 1.746237), new(0.00037832, -0.0000123761883, 4.206896)]),
        // Oberon
        new(0.46658054, 583600, -0.9155918, 0.46669212,
            [],
            [new(-0.00075868, 0.0000992962132, 0.735131), new(0.00139734, 0.0000184448211, 0.426767), new(-0.00098726, -0.043360658, 1.823691)],
            [new(-0.00059633, -0.0000880668532, 1.746237), new(0.00045169, -0.0000123761883, 4.206896)]),
    ];

    /// <summary>The orbit of a moon, counted from the planet: 0 Miranda, 1 Ariel, 2 Umbriel, 3 Titania, 4 Oberon.</summary>
    public static Orbit CreateUranianSatelliteOrbit(int n) => new UranianSatelliteOrbit(_moons[n]);

    private sealed class UranianSatelliteOrbit(Moon moon) : CachingOrbit
    {
        public override double GetPeriod() => 2 * Math.PI / moon.MeanMotion;

        public override double GetBoundingRadius() => BoundingRadiusSlack * moon.Axis;

        public override Vector3D ComputePosition(double jd)
        {
            var t = jd - 2444239.5;
            var (_, shift) = Sum(moon.LongitudeTerms, t);
            var longitude = moon.Longitude + moon.LongitudeRate * t + shift;
            var (eCos, eSin) = Sum(moon.Eccentricity, t);
            var (iCos, iSin) = Sum(moon.Inclination, t);
            var e = Math.Sqrt(eCos * eCos + eSin * eSin);
            var pericentre = Math.Atan2(eSin, eCos);
            var inclination = 2 * Math.Asin(Math.Sqrt(iCos * iCos + iSin * iSin));
            var node = Math.Atan2(iSin, iCos);

            var place = EllipticalPlace.At(moon.Axis, e, longitude - pericentre, 4);
            return QuaternionD.YRotation(_frameLongitude + node) * QuaternionD.XRotation(inclination) * QuaternionD.YRotation(pericentre - node) * place;
        }

        private static (double Cos, double Sin) Sum(Term[] terms, double t)
        {
            double cos = 0, sin = 0;
            foreach (var term in terms)
            {
                var (s, c) = Math.SinCos(term.Frequency * t + term.Phase);
                cos += term.Amplitude * c;
                sin += term.Amplitude * s;
            }
            return (cos, sin);
        }
    }
}
