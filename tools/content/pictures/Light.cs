/*
 * Turns the sRGB colours of files into linear amounts of light and back, so that pictures can be
 * averaged and scaled in between. Both directions use tables made once: one entry for each byte on
 * the way in, and steps by the root of the light on the way out.
 */
using System.Numerics;

namespace Ostrel.Content;

/// <summary>Between colours as files have them and amounts of light, which may be averaged.</summary>
internal static class Light
{
    private const int Steps = 4096;

    // By the root of the light, whose dark end needs the finer steps.
    private static readonly float[] _colours = [.. Enumerable.Range(0, Steps + 2).Select(step => 255 * Encoded(step / (float)Steps * step / Steps))];

    private static readonly float[] _fromBytes = [.. Enumerable.Range(0, 256).Select(value => Linear(value / 255f))];

    public static Vector3 Of(byte r, byte g, byte b) => new(_fromBytes[r], _fromBytes[g], _fromBytes[b]);

    public static Vector3 Of(float r, float g, float b) => new(Linear(r / 255), Linear(g / 255), Linear(b / 255));

    /// <summary>"#C8742E"</summary>
    public static Vector3 Of(string hex)
    {
        var number = Convert.ToInt32(hex.TrimStart('#'), 16);
        return Of((byte)(number >> 16), (byte)(number >> 8), (byte)number);
    }

    /// <summary>0 to 255.</summary>
    public static Vector3 ToColour(Vector3 light)
    {
        // Clamped first, as the root of a negative number is NaN. Light of 0.25 has the root 0.5
        // and lands on step 2048.
        var place = Vector3.SquareRoot(Vector3.Clamp(light, Vector3.Zero, Vector3.One)) * Steps;
        return new(Colour(place.X), Colour(place.Y), Colour(place.Z));
    }

    public static float Brightness(Vector3 light) => Vector3.Dot(light, new(0.2126f, 0.7152f, 0.0722f));

    private static float Linear(float value) => value <= 0.04045f ? value / 12.92f : MathF.Pow((value + 0.055f) / 1.055f, 2.4f);

    /// <summary>
    /// Full light gives place 4096 and still reads the entry after it, which is why the table has
    /// Steps + 2 entries.
    /// </summary>
    private static float Colour(float place)
    {
        var step = (int)place;
        return float.Lerp(_colours[step], _colours[step + 1], place - step);
    }

    private static float Encoded(float value) =>
        value <= 0.0031308f ? Math.Max(value, 0) * 12.92f : Math.Min(1, (1.055f * MathF.Pow(value, 1 / 2.4f)) - 0.055f);
}
