namespace Ostrel.Sky;

// How large and how bright a point of light appears to an eye that has adapted to the dark.
public partial class MoonHaloSurface
{
    // Radii in pixels.
    private const float SmallestRadius = 0.3f, SmallestFullRadius = 1.2f, LargestEvenRadius = 8, FaintestLuminance = 0.05f;

    /// <summary>Natural logarithm of the luminance.</summary>
    public static float LogLuminanceOfMagnitude(float mag) => (mag + 12.12331f) * -0.92103f;

    public static float AdaptLogLuminance(float lnWorldLuminance, float pFact) => MathF.Exp((lnWorldLuminance - 8.065611f) * pFact);

    /// <summary>Of the Moon. The air takes nothing from it yet.</summary>
    public float GetVMagnitudeWithExtinction() =>
        _sun != null && SkyCoreBase.Navigator is { } navigator ? SolarObject.GetMagnitude(_sun, TimeData.Jd, navigator) : 0;

    /// <returns>False for what is too faint to be seen.</returns>
    public static bool ComputePointRadius(float mag, out (float Radius, float Luminance) point)
    {
        var radius = AdaptLogLuminance(LogLuminanceOfMagnitude(mag), 0.7f) * 19.568998f;
        point = default;
        if (radius < SmallestRadius)
            return false;
        if (radius < SmallestFullRadius)
        {
            // What would be smaller is dimmer instead.
            var luminance = radius * radius * radius / (SmallestFullRadius * SmallestFullRadius * SmallestFullRadius);
            if (luminance < FaintestLuminance)
                return false;
            point = (SmallestFullRadius, luminance);
            return true;
        }
        if (radius > LargestEvenRadius)
            radius = MathF.Sqrt(radius + 1 - LargestEvenRadius) + LargestEvenRadius - 1;
        point = (radius, 1);
        return true;
    }
}
