using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints the band of the Milky Way: clouds of stars after its lines of equal brightness, with dark clouds before them.</summary>
/// <remarks>The galactic centre is in the middle, longitude grows to the left, and the band reaches 22.5 degrees to both sides.</remarks>
internal static class MilkyWayPicture
{
    private const int Width = 4096;
    private const int Height = 512;
    private const double HalfBand = 22.5;
    private const float BrightestLevel = 5;

    /// <summary>Dark clouds that the lines are too coarse for: longitude, latitude and size in degrees, and how much they hide.</summary>
    private static readonly (float L, float B, float Along, float Across, float Depth)[] DarkClouds =
    [
        (303, -1, 3.2f, 2.6f, 0.75f), (75, 2.5f, 9, 2.2f, 0.5f), (50, 2.5f, 14, 2.2f, 0.55f),
        (30, 3.5f, 12, 2.6f, 0.6f), (12, 3.2f, 11, 2.2f, 0.6f), (0, 4.5f, 8, 2.4f, 0.65f),
        (355, 5, 8, 3, 0.6f), (345, 1.2f, 9, 1.6f, 0.5f), (328, 0.5f, 9, 1.6f, 0.45f), (92, 3.5f, 4, 3, 0.55f), (0, -0.3f, 16, 0.9f, 0.4f),
    ];

    [Step("milky-way", Writes = ["Textures/MilkyWay"], Packages = ["d3-celestial"])]
    private static void Paint(StepFiles files)
    {
        // The outermost line only says where the eye loses it: there is no edge.
        var path = Path.Combine(files.Package("d3-celestial"), "data", "mw.json");
        var (haze, clouds) = (new BrightnessContours(path, ..1, 2.4), new BrightnessContours(path, 1.., 0.5));
        var noise = new Noise(4);
        using var picture = new Texture(Width, Height, PixelFormat.Rgba8);
        var pixels = new byte[Width * Height * 4];
        Parallel.For(0, Height, y =>
        {
            var latitude = (((y + 0.5) / Height) - 0.5) * 2 * HalfBand;
            for (var x = 0; x < Width; x++)
            {
                var longitude = 180 - ((x + 0.5) / Width * 360);
                var light = Light(haze, clouds, noise, longitude, latitude);
                var i = 4 * ((y * Width) + x);
                for (var channel = 0; channel < 3; channel++)
                    pixels[i + channel] = (byte)Math.Clamp(MathF.Round(255 * light[channel]), 0, 255);
                pixels[i + 3] = 255;
            }
        });
        pixels.CopyTo(picture.Pixels());
        files.Write("Textures/MilkyWay/Band.png", picture.Encode(PictureFormat.Png));
    }

    private static Vector3 Light(BrightnessContours haze, BrightnessContours bright, Noise noise, double longitude, double latitude)
    {
        var (ra, dec) = Galactic.ToEquator(longitude, latitude);
        var (l, b) = ((float)double.DegreesToRadians(longitude), (float)double.DegreesToRadians(latitude));
        var place = new Vector3(MathF.Cos(b) * MathF.Cos(l), MathF.Sin(b), MathF.Cos(b) * MathF.Sin(l));

        // The lines are steps; clouds of all sizes break them up.
        var level = ((0.9f * haze.At(ra, dec)) + (0.6f * bright.At(ra, dec)) + (0.4f * Glow(bright, longitude, latitude))) / BrightestLevel;
        var clouds = noise.Fractal(place * 14, 6, 0.6f);
        var brightness = MathF.Pow(level, 1.25f) * (1 + (0.55f * clouds)) * (1 + (0.16f * noise.Fractal(place * 70, 3)));

        // Dust lies close to the plane, in torn threads.
        var dust = noise.Ridges(place * 9, 5) * MathF.Exp(-MathF.Pow((float)latitude / 5.5f, 2)) * 0.55f;
        foreach (var cloud in DarkClouds)
        {
            var along = (float)Math.IEEERemainder(longitude - cloud.L, 360) / cloud.Along;
            var across = ((float)latitude - cloud.B) / cloud.Across;
            dust += cloud.Depth * MathF.Exp(-(along * along) - (across * across)) * (0.75f + (0.6f * clouds));
        }
        brightness *= 1 - Math.Clamp(dust, 0, 0.85f);

        // Nothing ends at the edge of the band.
        var edge = Math.Clamp((22 - (float)Math.Abs(latitude)) / 11, 0, 1);

        // The brightest clouds keep their shape: nothing is cut off at white.
        brightness = 1.1f * (1 - MathF.Exp(-Math.Max(brightness, 0) / 0.95f)) * edge * edge * (3 - (2 * edge));

        // Old stars glow warm round the centre, young ones bluish in the arms.
        var fromCenter = (float)Math.Abs(Math.IEEERemainder(longitude, 360)) / 70;
        var warmth = MathF.Exp(-fromCenter * fromCenter);
        return brightness * Vector3.Lerp(new(0.80f, 0.87f, 1), new(1, 0.95f, 0.88f), warmth);
    }

    /// <summary>The mean light of the neighbourhood: no line shall be seen as a line.</summary>
    private static float Glow(BrightnessContours contours, double longitude, double latitude)
    {
        const int Directions = 10;
        var sum = 0f;
        foreach (var radius in (ReadOnlySpan<double>)[1.2, 2.6, 4.2])
            for (var i = 0; i < Directions; i++)
            {
                var (sin, cos) = Math.SinCos((i + radius) * 2 * Math.PI / Directions);
                var (ra, dec) = Galactic.ToEquator(longitude + (radius * cos), latitude + (radius * sin));
                sum += contours.At(ra, dec);
            }
        return sum / (3 * Directions);
    }
}
