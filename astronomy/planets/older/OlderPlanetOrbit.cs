using static Ostrel.Astronomy.Planets.Theories.PlanetPerturbations;

namespace Ostrel.Astronomy.Planets.Theories;

/// <summary>A planet on its mean ellipse, disturbed by the others: good to a minute or two of arc in the centuries about 1900.</summary>
/// <remarks>Positions are heliocentric, by the mean ecliptic and equinox of date, unlike those of <see cref="VSOP87Orbits"/>.</remarks>
public abstract class OlderPlanetOrbit : CachingOrbit
{
    private readonly PlanetRow _planet;
    private readonly PlanetPerturbations _perturbations;
    private readonly double _period;
    private readonly double _aphelionKm;

    private protected OlderPlanetOrbit(PlanetRow planet, double period, double aphelionKm)
    {
        _planet = planet;
        _period = period;
        _aphelionKm = aphelionKm;
        _perturbations = new PlanetPerturbations(planet);
    }

    public override Vector3D ComputePosition(double jd)
    {
        double t = CenturiesSince1900(jd);
        PlanetElements elements = ComputePlanetElements(t, _planet);
        Span<double> sums = stackalloc double[Count];
        _perturbations.Sum(t, sums);

        ComputePlanetCoords(
            elements,
            elements.MeanAnomaly,
            da: sums[Axis] * 1e-6,
            dhl: double.DegreesToRadians(sums[Latitude]),
            dl: sums[Longitude],
            dm: double.DegreesToRadians(sums[MeanLongitude] - sums[Perihelion] / elements.Eccentricity),
            dml: double.DegreesToRadians(sums[MeanLongitude]),
            dr: sums[Distance] * 1e-6,
            ds: sums[Eccentricity] * 1e-7,
            out double longitude,
            out double latitude,
            out double distance);
        (double sinL, double cosL) = Math.SinCos(longitude);
        (double sinB, double cosB) = Math.SinCos(latitude);
        return new Vector3D(cosB * cosL, sinB, -cosB * sinL) * distance;
    }

    public override double GetPeriod() => _period;

    public override double GetBoundingRadius() => _aphelionKm * BoundingRadiusSlack;

    internal static double CenturiesSince1900(double jd) => (jd - 2415020) / JulianTime.DaysPerCentury;
}
