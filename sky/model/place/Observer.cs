namespace Ostrel.Sky;

/// <summary>Somebody at a place on a body.</summary>
public class Observer(SolarObject solarObject, Location location)
{
    private const double Flattening = 1 / 298.257;
    private const double MetersToRadii = AstroConstants.kAU / 1000;

    private Location _currentLocation = location;

    public event Action? LocationChanged;

    public Location CurrentLocation
    {
        get => _currentLocation;
        set
        {
            _currentLocation = value;
            LocationChanged?.Invoke();
        }
    }

    public SolarObject GetHomeSolarObject => solarObject;

    /// <summary>The body's centre, from the Sun.</summary>
    public Vector3D GetCenterVsopPosition(double jd) => solarObject.GetPosition(jd, Vector3D.zero);
    public QuaternionD GetBaseObjectLocalRotation(double jd) => solarObject.LocalRotation(jd);
    public QuaternionD GetRotationEquatorialToVsop(double jd) => solarObject.RotationEquatorialToVSOP(jd);

    /// <summary>To the zenith and to the north, on the body.</summary>
    public Vector3D GetLocalDirection => MathEx.LonLatDegToDecart(CurrentLocation.Longitude, CurrentLocation.Latitude);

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
            if (solarObject.id != BodyId.Earth || solarObject.type != SkyObjectType.Planet)
                return up * (solarObject.Radius + altitude);
            var squareness = Flattening * (2 - Flattening);
            var curvature = AstroConstants.EarthEquatorRadiusKM * AstroConstants.kAU / Math.Sqrt(1 - (squareness * up.y * up.y));
            return new Vector3D(up.x * (curvature + altitude), up.y * ((curvature * (1 - squareness)) + altitude), up.z * (curvature + altitude));
        }
    }

    public double GetDistanceFromCenter => GetLocalPosition.magnitude;
    public double GetDistanceFromHorizon => CurrentLocation.Altitude * MetersToRadii;
}
