namespace Ostrel.Astronomy.Satellites;

/// <summary>Size, shape and gravity of the Earth as an orbit model assumes them: elements and results agree only within one model.</summary>
/// <param name="RadiusKm">Equatorial radius.</param>
/// <param name="Gravity">Gravitational parameter, km³/s².</param>
/// <param name="J2">Second zonal harmonic, the flattening's pull.</param>
/// <param name="J3">Third zonal harmonic.</param>
/// <param name="J4">Fourth zonal harmonic.</param>
/// <param name="Flattening">Flattening of the ellipsoid that heights are measured from.</param>
public sealed record EarthModel(double RadiusKm, double Gravity, double J2, double J3, double J4, double Flattening)
{
    /// <summary>The model with which published element sets are fitted and reference positions computed.</summary>
    public static readonly EarthModel Wgs72 = new(6378.135, 398600.8, 0.001082616, -0.00000253881, -0.00000165597, 1 / 298.26);

    /// <summary>The model of today's maps and receivers.</summary>
    public static readonly EarthModel Wgs84 = new(6378.137, 398600.5, 0.00108262998905, -0.00000253215306, -0.00000161098761, 1 / 298.257223563);

    /// <summary>Square root of the gravitational parameter in Earth radii and minutes: the mean motion at a distance of one radius.</summary>
    public double Ke { get; } = 60 / Math.Sqrt(RadiusKm * RadiusKm * RadiusKm / Gravity);
}
