namespace Ostrel.Sky;

/// <summary>What the viewer last found out about one object, so that the many questions of a frame cost one answer.</summary>
public sealed class SkyObjectCaches(Func<SkyObject, float> magnitude, Func<SkyObject, float> pixelSize,
    Func<SkyObject, bool> visibility, Func<SkyObject, double> surfaceRadius, Func<SkyObject, float> globeSize)
{
    // Dates of the clock are counted in steps of about 10 seconds for satellites, and of a day for all else.
    private const int SatelliteStepsPerDay = 8192;

    private readonly Cache<SkyObject, int, float> _magnitude = new((obj, _) => magnitude(obj));
    private readonly Cache<SkyObject, int, float> _pixelSize = new((obj, _) => pixelSize(obj));
    private readonly Cache<SkyObject, int, float> _globeSize = new((obj, _) => globeSize(obj));
    private readonly Cache<SkyObject, int, bool> _visibility = new((obj, _) => visibility(obj));
    private readonly Cache<SkyObject, int, double> _surfaceRadius = new((obj, _) => surfaceRadius(obj));

    public static float GetMagnitude(SkyObject obj, SkyObject? sun, double jd, INavigator navigator)
    {
        if (sun == null && obj is SolarObject)
            return 10;
        var magnitude = obj.GetMagnitude(sun!, jd, navigator);
        return float.IsPositiveInfinity(magnitude) && obj is SolarObject ? 10 : magnitude;
    }

    /// <summary>The object's number spreads the renewals of different objects over the day.</summary>
    public float Magnitude(SkyObject obj, double jd)
    {
        var steps = obj.type == SkyObjectType.Satellite ? SatelliteStepsPerDay : 1;
        return _magnitude.CachedData(obj, unchecked((int)(long)((steps * jd) + (obj.id / 128f))));
    }

    public float PixelSize(SkyObject obj, int frame) => _pixelSize.CachedData(obj, frame);
    public float GlobeSize(SkyObject obj, int frame) => _globeSize.CachedData(obj, frame);
    public bool IsVisible(SkyObject obj, int frame) => _visibility.CachedData(obj, frame);
    public double SurfaceRadius(SkyObject obj, int frame) => _surfaceRadius.CachedData(obj, frame);
}
