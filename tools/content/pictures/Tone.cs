using System.Numerics;

namespace Ostrel.Content;

/// <summary>How an eye sees a planet whose measured map is too colourful.</summary>
/// <param name="Saturation">1 changes nothing, 0 gives nothing but brightness in the tint.</param>
/// <param name="Tint">Of coloured ground; what is white stays white.</param>
internal readonly record struct Tone(float Saturation, Vector3 Tint)
{
    public static readonly Tone Plain = new(1, Vector3.One);

    public Vector3 Of(Vector3 light)
    {
        var white = Math.Min(light.X, Math.Min(light.Y, light.Z)) / Math.Max(Math.Max(light.X, Math.Max(light.Y, light.Z)), 1e-4f);
        return Vector3.Lerp(Vector3.Lerp(Tint, Vector3.One, white) * Light.Brightness(light), light, Saturation);
    }
}
