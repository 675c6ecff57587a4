namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>The five great moons of Uranus by the theory GUST86 of Laskar and Jacobson (1987), shortened to its larger terms.</summary>
public static class UranMoonsOrbit
{
    /// <summary>From the reference direction of the theory to the x axis of the frame of Uranus' equator: 174.99 degrees.</summary>
    private const double FrameLongitude = 3.0541516580648773;

    /// <summary>One term: amplitude, frequency in radians a day, phase in radians.</summary>
    private readonly record struct Term(double Amplitude, double Frequency, double Phase);

    /// <summary>Mean motion and longitude in radians and days, axis in km; terms of the longitude, of e·exp(iϖ) and of sin(γ/2)·exp(iθ).</summary>
    private sealed record Moon(double MeanMotion, double Axis, double Longitude, double LongitudeRate, Term[] LongitudeTerms, Term[] Eccentricity, Term[] Inclination);

    private static readonly Moon[] Moons =
    [
        // Miranda
        new(4.44352267, 129800, -0.23805158, 4.44519055,
            [new(0.02547217, -0.000218167, 1.32), new(-0.00308831, -0.000436336, 2.64), new(-0.0003181, -0.000654502, 3.97)],
            [new(0.00131238, 0.00015273, 0.61), new(-0.00012331, 0.08606, 0.15), new(-0.0001941, 0.709, 6.04)],
            [new(0.03787171, -0.000154449, 5.7)]),
        // Ariel
        new(2.49254257, 191200, 3.09804641, 2.49295252,
            [new(-0.0018605, -0.000218167, 1.32), new(0.00021999, -0.000436336, 2.64)],
            [new(0.00118763, 0.00004727824, 2.41), new(0.00086159, 0.00002179316, 2.07)],
            [new(0.00035825, -0.00004782474, 0.4), new(0.00029008, -0.00002156628, 0.59)]),
        // Umbriel
        new(1.5159549, 266000, 2.28540169, 1.51614811,
            [new(0.00066057, -0.000218167, 1.32)],
            [
                new(-0.00022795, 0.00004727824, 2.41), new(0.00390496, 0.00002179132, 2.07), new(0.00030917, 0.00001580524, 0.74),
                new(0.00022192, 0.0000029363068, 0.43), new(0.00054923, -0.01157, 5.71),
            ],
            [new(0.00111336, -0.00002156628, 0.59), new(0.00035014, -0.00001401373, 1.75)]),
        // Titania
        new(0.72166316, 435800, 0.85635879, 0.72171851,
            [],
            [new(0.00093281, 0.00001580524, 0.74), new(0.00112089, 0.0000029363068, 0.43), new(0.00079343, -0.0069008, 1.82)],
            [new(0.00068572, -0.00001401373, 1.75), new(0.00037832, -0.0000019713918, 4.21)]),
        // Oberon
        new(0.46658054, 583600, -0.9155918, 0.46669212,
            [],
            [new(-0.00075868, 0.00001580524, 0.74), new(0.00139734, 0.0000029363068, 0.43), new(-0.00098726, -0.0069008, 1.82)],
            [new(-0.00059633, -0.00001401373, 1.75), new(0.00045169, -0.0000019713918, 4.21)]),
    ];

    /// <summary>The orbit of a moon, counted from the planet: 0 Miranda, 1 Ariel, 2 Umbriel, 3 Titania, 4 Oberon.</summary>
    public static Orbit CreateUranianSatelliteOrbit(int n) => new UranianSatelliteOrbit(Moons[n]);

    private sealed class UranianSatelliteOrbit(Moon moon) : CachingOrbit
    {
        public override double getPeriod() => 2 * Math.PI / moon.MeanMotion;

        public override double getBoundingRadius() => BoundingRadiusSlack * moon.Axis;

        public override Vector3D computePosition(double jd)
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

            var place = EllipticalPlace.At(moon.Axis, e, longitude + FrameLongitude - pericentre, 4);
            return QuaternionD.YRotation(node) * QuaternionD.XRotation(inclination) * QuaternionD.YRotation(pericentre - node) * place;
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
