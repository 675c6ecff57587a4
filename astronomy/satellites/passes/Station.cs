namespace Ostrel.Astronomy.Satellites;

/// <summary>A place on the Earth from which satellites are seen, with the directions that something hides there.</summary>
public sealed class Station(double degLat, double degLon, double kmAlt, EarthModel model, IEnumerable<IMask>? masks = null)
{
    /// <summary>Where the air still bends the light over the horizon.</summary>
    private const double LowestVisibleDeg = -0.05;

    private readonly double _latitude = double.DegreesToRadians(degLat);
    private readonly double _longitude = double.DegreesToRadians(degLon);

    public IReadOnlyList<IMask> HorizonMasks { get; } = [.. masks ?? []];

    /// <summary>Radians. What has no place is taken for the centre of the Earth: far below the horizon.</summary>
    public double Elevation(in PropagatedPosition satellite)
    {
        var (way, up, _, _) = Sight(satellite);
        return Math.Asin(Vector3D.Dot(way, up) / way.Length);
    }

    public LookAngle Look(in PropagatedPosition satellite)
    {
        var (way, up, north, east) = Sight(satellite);
        var azimuth = Math.Atan2(Vector3D.Dot(way, east), Vector3D.Dot(way, north));
        return new(azimuth < 0 ? azimuth + (2 * Math.PI) : azimuth, Math.Asin(Vector3D.Dot(way, up) / way.Length));
    }

    public bool IsVisible(in PropagatedPosition satellite)
    {
        var look = Look(satellite);
        return double.RadiansToDegrees(look.Elevation) > LowestVisibleDeg && !HorizonMasks.Any(mask => mask.IsMasked(look));
    }

    // Kilometres in the equator of the date, z to the pole.
    private (Vector3D Way, Vector3D Up, Vector3D North, Vector3D East) Sight(in PropagatedPosition satellite)
    {
        var (sinLat, cosLat) = Math.SinCos(_latitude);
        var (sin, cos) = Math.SinCos(SiderealTime.Greenwich(satellite.JdUtc) + _longitude);
        var (flattening, radius) = (model.Flattening, model.RadiusKm);
        var c = 1 / Math.Sqrt(1 + (flattening * (flattening - 2) * sinLat * sinLat));
        var across = ((radius * c) + kmAlt) * cosLat;
        var site = new Vector3D(across * cos, across * sin, ((radius * c * (1 - flattening) * (1 - flattening)) + kmAlt) * sinLat);
        return (satellite.PositionKm - site, new(cosLat * cos, cosLat * sin, sinLat), new(-sinLat * cos, -sinLat * sin, cosLat), new(-sin, cos, 0));
    }
}
