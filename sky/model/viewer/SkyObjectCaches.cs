namespace Ostrel.Sky;

/// <summary>What the viewer last found out about one object, so that the many questions of a frame cost one answer.</summary>
public sealed class SkyObjectCaches(IViewer viewer, Func<SkyObject, float> magnitude, Func<SkyObject, float> pixelSize,
    Func<SkyObject, bool> visibility, Func<SkyObject, double> surfaceRadius, Func<SkyObject, float> globeSize)
{
    // Dates of the clock are counted in steps of about 10 seconds for satellites and for moons, which their planets eclipse, of minutes for what rushes by
    // the Earth, and of a day for all else.
    private const int SatelliteStepsPerDay = 8192, NearStepsPerDay = 512;
    private const double Near = 0.1 * AstroConstants.AU;

    // In the full shadow a moon is fainter than all that is drawn.
    private const double LeastSunlight = 1e-8;

    // Thousands of objects are seen in an hour: each keeps numbers, and no objects of its own.
    private Answer<float> _magnitude;
    private Answer<float> _pixelSize;
    private Answer<float> _globeSize;
    private Answer<bool> _visibility;
    private Answer<double> _surfaceRadius;

    public IViewer Viewer => viewer;

    public static float GetMagnitude(SkyObject obj, SkyObject? sun, double jd, INavigator navigator)
    {
        if (sun == null && obj is SolarObject)
            return 10;
        var magnitude = obj.GetMagnitude(sun!, jd, navigator);
        if (obj is SolarObject { IsMoon: true } moon)
            magnitude -= 2.5f * MathF.Log10((float)Math.Max(moon.SunlightPastPlanet(jd, navigator), LeastSunlight));
        return float.IsPositiveInfinity(magnitude) && obj is SolarObject ? 10 : magnitude;
    }

    /// <summary>The object's number spreads the renewals of different objects over the day.</summary>
    public float Magnitude(SkyObject obj, double jd)
    {
        var steps = obj.Type == SkyObjectType.Satellite || obj is SolarObject { IsMoon: true } ? SatelliteStepsPerDay
            : obj is SmallSolarObject && obj.Position.LengthSquared < Near * Near ? NearStepsPerDay : 1;
        return _magnitude.For(obj, unchecked((int)(long)((steps * jd) + (obj.Id / 128f))), magnitude);
    }

    public float PixelSize(SkyObject obj, int frame) => _pixelSize.For(obj, frame, pixelSize);
    public float GlobeSize(SkyObject obj, int frame) => _globeSize.For(obj, frame, globeSize);
    public bool IsVisible(SkyObject obj, int frame) => _visibility.For(obj, frame, visibility);
    public double SurfaceRadius(SkyObject obj, int frame) => _surfaceRadius.For(obj, frame, surfaceRadius);

    private struct Answer<T>
    {
        private int _key;
        private T _value;

        public T For(SkyObject obj, int key, Func<SkyObject, T> find)
        {
            if (key == _key)
                return _value;

            // The key is there first, so that a function that asks for its own answer gets the old one and no endless descent.
            var before = _key;
            _key = key;
            try
            {
                return _value = find(obj);
            }
            catch
            {
                _key = before;
                throw;
            }
        }
    }
}
