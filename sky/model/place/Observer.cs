/*
 * Turns a longitude, latitude and altitude on one body into vectors along that body's own axes,
 * and passes on the body's position and rotations for a given date. The body stays the same for
 * the observer's life, while the location can be replaced. No vector is kept: each is worked out
 * from the current location when read, so a new location takes effect at the next read.
 */
namespace Ostrel.Sky;

/// <summary>Somebody at a place on a body.</summary>
public class Observer(SolarObject solarObject, Location location)
{
    private const double Flattening = 1 / 298.257;
    private const double MetersToRadii = AstroConstants.KAU / 1000;

    private Location _currentLocation = location;

    public event Action? LocationChanged;

    public Location CurrentLocation
    {
        get => _currentLocation;
        set
        {
            // Stored before the event, so that a handler reading the property gets the new place.
            // Setting an equal value raises the event too.
            _currentLocation = value;
            LocationChanged?.Invoke();
        }
    }

    public SolarObject GetHomeSolarObject => solarObject;

    /// <summary>The body's centre, from the Sun.</summary>
    public Vector3D GetCenterVsopPosition(double jd) => solarObject.GetPosition(jd, Vector3D.Zero);
    public QuaternionD GetBaseObjectLocalRotation(double jd) => solarObject.LocalRotation(jd);
    public QuaternionD GetRotationEquatorialToVsop(double jd) => solarObject.RotationEquatorialToVSOP(jd);

    /// <summary>To the zenith and to the north, on the body.</summary>
    public Vector3D GetLocalDirection => MathEx.LonLatDegToDecart(CurrentLocation.Longitude, CurrentLocation.Latitude);

    /// <summary>
    /// The derivative of the upward direction by latitude, hence of length 1 and square to it. Y is
    /// the polar axis: at latitude 0 this gives (0, 1, 0), and at the north pole with longitude 0
    /// it gives (-1, 0, 0), so the longitude still decides the direction there.
    /// </summary>
    public Vector3D GetLocalForward
    {
        get
        {
            var (sinLat, cosLat) = Math.SinCos(double.DegreesToRadians(CurrentLocation.Latitude));
            var (sinLon, cosLon) = Math.SinCos(double.DegreesToRadians(CurrentLocation.Longitude));
            return new Vector3D(-cosLon * sinLat, cosLat, -sinLon * sinLat);
        }
    }

    /// <summary>From the centre of the body, in its own axes. The Earth is flattened: overhead isn't away from the centre.</summary>
    public Vector3D GetLocalPosition
    {
        get
        {
            var up = GetLocalDirection;
            var altitude = CurrentLocation.Altitude * MetersToRadii;
            if (solarObject.Id != BodyId.Earth || solarObject.Type != SkyObjectType.Planet)
                return up * (solarObject.Radius + altitude);
            var squareness = Flattening * (2 - Flattening);
            // up.Y is the sine of the latitude. At the equator the root is 1 and the equatorial
            // radius a remains; at the pole this is a / (1 - f), which the factor (1 - f)² below
            // brings to a · (1 - f), shorter by one part in 298.257.
            var curvature = AstroConstants.EarthEquatorRadiusKM * AstroConstants.KAU / Math.Sqrt(1 - (squareness * up.Y * up.Y));
            return new Vector3D(up.X * (curvature + altitude), up.Y * ((curvature * (1 - squareness)) + altitude), up.Z * (curvature + altitude));
        }
    }

    public double GetDistanceFromCenter => GetLocalPosition.Length;
    public double GetDistanceFromHorizon => CurrentLocation.Altitude * MetersToRadii;
}
