namespace Ostrel.Astronomy.Satellites;

/// <summary>One element set ready to be asked for places: what the body model and the search for passes see of the orbit model.</summary>
/// <remarks>Belongs to one thread: orbits in resonance with the Earth's rotation remember how far they were integrated.</remarks>
public sealed class SatelliteOrbit(ElementSet elements, EarthModel earth)
{
    private const double MinutesPerDay = 1440;
    private readonly Sgp4Model _model = new(elements, earth);

    public ElementSet Elements { get; } = elements;

    public EarthModel Earth { get; } = earth;

    public double EpochJdUtc => Elements.EpochJdUtc;

    public double PeriodDays => 2 * Math.PI / _model.MeanMotion / MinutesPerDay;

    /// <summary>Semi-major axis in equatorial radii of the Earth.</summary>
    public double SemiMajorAxis => _model.SemiMajorAxis;

    /// <summary>The place at a date (UTC). A failure is in the result, never thrown.</summary>
    public PropagatedPosition PositionAt(double jdUtc) => PositionAfter((jdUtc - EpochJdUtc) * MinutesPerDay);

    /// <summary>The place some minutes after the epoch of the elements, or before it.</summary>
    public PropagatedPosition PositionAfter(double minutes)
    {
        var error = _model.Propagate(minutes, out var position, out var velocity);
        var jdUtc = EpochJdUtc + minutes / MinutesPerDay;
        return error == PropagationError.None ? new(jdUtc, position, velocity, error) : new(jdUtc, Vector3D.Zero, Vector3D.Zero, error);
    }

    /// <summary>The point of the ellipsoid below a place, and the height above it.</summary>
    public GeodeticPosition ToGeodetic(in PropagatedPosition place)
    {
        var p = place.PositionKm;
        var flattening = Earth.Flattening;
        var eccentricitySquared = flattening * (2 - flattening);
        var axisDistance = Math.Sqrt(p.X * p.X + p.Y * p.Y);
        var longitude = Math.IEEERemainder(Math.Atan2(p.Y, p.X) - SiderealTime.Greenwich(place.JdUtc), 2 * Math.PI);

        // Each pass gains about two and a half digits.
        var latitude = Math.Atan2(p.Z, axisDistance);
        var curvature = 1.0;
        for (var pass = 0; pass < 8; pass++)
        {
            var sine = Math.Sin(latitude);
            curvature = 1 / Math.Sqrt(1 - eccentricitySquared * sine * sine);
            latitude = Math.Atan2(p.Z + Earth.RadiusKm * curvature * eccentricitySquared * sine, axisDistance);
        }
        // Along the vertical, so that the poles need no case of their own.
        var (sin, cos) = Math.SinCos(latitude);
        var altitude = axisDistance * cos + p.Z * sin - Earth.RadiusKm * (1 - eccentricitySquared * sin * sin) * curvature;
        return new(double.RadiansToDegrees(latitude), double.RadiansToDegrees(longitude), altitude);
    }
}
