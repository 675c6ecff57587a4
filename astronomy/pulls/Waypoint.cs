namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>Where a body is at a Julian date, and how it moves: an orbit round the Sun needs no more. Astronomical units and days.</summary>
/// <remarks>Places are held as those of an <see cref="Orbit"/>.</remarks>
public readonly record struct Waypoint(double Date, Vector3D Place, Vector3D Velocity)
{
    /// <summary>The pull of the Sun at one astronomical unit: the square of Gauss's constant.</summary>
    public const double Sun = 0.01720209895 * 0.01720209895;

    private const int MostPasses = 50;
    private static readonly double _rootOfSun = Math.Sqrt(Sun);

    /// <summary>When the body passes the Sun on this revolution; only for one that comes back.</summary>
    public double PerihelionDate
    {
        get
        {
            var (distance, binding) = (Place.Length, Binding);
            var (sine, cosine) = (Vector3D.Dot(Place, Velocity) / _rootOfSun * Math.Sqrt(binding), 1 - (distance * binding));
            return Date - ((Math.Atan2(sine, cosine) - sine) * Period / (2 * Math.PI));
        }
    }

    /// <summary>Where the body turned back to the Sun on this revolution; only for one that comes back.</summary>
    public Waypoint FarEndBefore => Coast(PerihelionDate - (Period / 2));

    /// <summary>It moves away from the Sun.</summary>
    public bool IsLeaving => Vector3D.Dot(Place, Velocity) >= 0;

    /// <summary>Days of a revolution; infinity for one that never comes back.</summary>
    private double Period => Binding > 0 ? DaysOfRevolution(1 / Binding) : double.PositiveInfinity;

    // One over the semi-major axis, negative on a hyperbola.
    private double Binding => (2 / Place.Length) - (Velocity.LengthSquared / Sun);

    public static double DaysOfRevolution(double semiMajorAxis) => 2 * Math.PI * Math.Sqrt(semiMajorAxis * semiMajorAxis * semiMajorAxis / Sun);

    /// <summary>The point nearest to the Sun of an orbit with these elements: astronomical units and degrees.</summary>
    public static Waypoint Perihelion(double date, double distance, double eccentricity, double inclination, double node, double argument)
    {
        var (sinNode, cosNode) = Math.SinCos(double.DegreesToRadians(node));
        var (sinArgument, cosArgument) = Math.SinCos(double.DegreesToRadians(argument));
        var (sinInclination, cosInclination) = Math.SinCos(double.DegreesToRadians(inclination));
        Vector3D outward = new(
            (cosArgument * cosNode) - (sinArgument * sinNode * cosInclination),
            sinArgument * sinInclination,
            -(cosArgument * sinNode) - (sinArgument * cosNode * cosInclination));
        Vector3D ahead = new(
            -(sinArgument * cosNode) - (cosArgument * sinNode * cosInclination),
            cosArgument * sinInclination,
            (sinArgument * sinNode) - (cosArgument * cosNode * cosInclination));
        return new(date, outward * distance, ahead * Math.Sqrt(Sun * (1 + eccentricity) / distance));
    }

    /// <summary>Where the Sun alone would lead the body.</summary>
    /// <remarks>
    /// Kepler's equation in the form that holds for every conic, solved for "s", which grows by the time over the distance. Between neighbouring waypoints
    /// that needs no sine and two or three passes.
    /// </remarks>
    public Waypoint Coast(double date)
    {
        var (distance, binding, period, days) = (Place.Length, Binding, Period, date - Date);
        if (Math.Abs(days) > period / 2)
            days -= period * Math.Round(days / period);
        var (time, outward) = (days * _rootOfSun, Vector3D.Dot(Place, Velocity) / _rootOfSun);
        var s = binding > 0 ? time * binding : Math.CopySign(Math.Min(Math.Abs(time) / distance, Math.Cbrt(6 * Math.Abs(time))), time);
        double square, c2, c3, radius;
        for (var pass = 0; ; pass++)
        {
            square = s * s;
            var z = binding * square;
            (c2, c3) = Stumpff(z);
            radius = (square * c2) + (outward * s * (1 - (z * c3))) + (distance * (1 - (z * c2)));
            var miss = (outward * square * c2) + ((1 - (binding * distance)) * square * s * c3) + (distance * s) - time;
            if (pass == MostPasses || Math.Abs(miss) <= 1e-15 * (Math.Abs(time) + distance))
                break;

            // Laguerre's step gets there from any start, where Newton's may run away near the Sun.
            var bend = (outward * (1 - (z * c2))) + ((1 - (binding * distance)) * s * (1 - (z * c3)));
            var step = 5 * miss / (radius + Math.Sqrt(Math.Abs((16 * radius * radius) - (20 * miss * bend))));
            s -= step;
            if (Math.Abs(step) <= 1e-15 * Math.Abs(s))
                break;
        }

        var (f, g) = (1 - (square * c2 / distance), (time - (square * s * c3)) / _rootOfSun);
        var (fRate, gRate) = (_rootOfSun / (radius * distance) * s * ((binding * square * c3) - 1), 1 - (square * c2 / radius));
        return new(date, (Place * f) + (Velocity * g), (Place * fRate) + (Velocity * gRate));
    }

    /// <summary>(1 - cos x) / x² and (x - sin x) / x³ for the square of an x that may be imaginary.</summary>
    private static (double C2, double C3) Stumpff(double z)
    {
        if (Math.Abs(z) < 1)
            return (
                (1 - (z / 12 * (1 - (z / 30 * (1 - (z / 56 * (1 - (z / 90 * (1 - (z / 132 * (1 - (z / 182 * (1 - (z / 240)))))))))))))) / 2,
                (1 - (z / 20 * (1 - (z / 42 * (1 - (z / 72 * (1 - (z / 110 * (1 - (z / 156 * (1 - (z / 210 * (1 - (z / 272)))))))))))))) / 6);
        var x = Math.Sqrt(Math.Abs(z));
        return z > 0 ? ((1 - Math.Cos(x)) / z, (x - Math.Sin(x)) / (z * x)) : ((Math.Cosh(x) - 1) / -z, (Math.Sinh(x) - x) / (-z * x));
    }
}
