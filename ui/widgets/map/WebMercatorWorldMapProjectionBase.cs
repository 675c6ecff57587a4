namespace Ostrel.Interface.Map;

/// <summary>The square map of the tile servers: 0 to 1 from the date line eastwards, and between the latitudes of 85 degrees northwards.</summary>
public class WebMercatorWorldMapProjectionBase : IWorldMapProjection
{
    public const float LatMax = 1.484422f;

    private const float TurnsPerRadian = 0.15915494f;

    public Rect LonLatLimits { get; } = new(-MathF.PI, -LatMax, 2 * MathF.PI, 2 * LatMax);
    public Rect WorldLimits { get; } = new(0, 0, 1, 1);
    public ProjectionType Type => ProjectionType.Mercator;

    /// <exception cref="ArgumentOutOfRangeException">The place isn't on the map.</exception>
    public (float Lat, float Lon) WorldToLatLon(float x, float y)
    {
        foreach (var (name, value) in ((string, float)[])[(nameof(x), x), (nameof(y), y)])
            if (value is not (>= 0 and <= 1))
                throw new ArgumentOutOfRangeException(name, $"{name} must be in range [0,1] (Value: {value})");
        return (-((4 * MathF.Atan(MathF.Exp(MathF.PI - (2 * MathF.PI * y)))) - MathF.PI) / 2, ((2 * x) - 1) * MathF.PI);
    }

    /// <exception cref="ArgumentOutOfRangeException">The map doesn't show the place.</exception>
    public (float X, float Y) LatLonToWorld(float lat, float lon)
    {
        if (lat is not (>= -LatMax and <= LatMax))
            throw new ArgumentOutOfRangeException(nameof(lat), $"Lat must be in {LonLatLimits}, value = {lat}");
        if (lon is not (>= -MathF.PI and <= MathF.PI))
            throw new ArgumentOutOfRangeException(nameof(lon), $"Lon must be in {LonLatLimits}, value = {lon}");
        return ((lon + MathF.PI) * TurnsPerRadian, (MathF.PI - MathF.Log(MathF.Tan((MathF.PI / 4) - (lat / 2)))) * TurnsPerRadian);
    }
}
