using System.Numerics;

namespace Ostrel.Content;

/// <summary>Paints the band of the Milky Way from what has been seen: its lines of equal brightness, and the stars that dust hides or lets through.</summary>
/// <remarks>The galactic centre is in the middle, longitude grows to the left, and the band reaches 22.5 degrees to both sides.</remarks>
internal static class MilkyWayPicture
{
    private const int Width = BandMap.Width, Height = 512, Below = (BandMap.Height - Height) / 2;

    /// <summary>How far the edges of clouds are torn out of their place.</summary>
    private const float Torn = (float)(0.35 * BandMap.PerDegree);

    /// <summary>How much brighter it is inside each line of equal brightness. The outermost only says where the eye loses it.</summary>
    private static readonly float[] _steps = [0.03f, 0.2f, 0.24f, 0.28f, 0.34f];

    [Step("milky-way", Writes = ["Textures/MilkyWay"], Packages = ["d3-celestial", "@cesium/engine"], Code = ["tools/content/pictures/Noise.cs"])]
    private static void Paint(StepFiles files)
    {
        var lines = Path.Combine(files.Package("d3-celestial"), "data", "mw.json");
        var (seen, steps) = (Map(new BrightnessContours(lines, [1]).At).Soft(0.9), Map(new BrightnessContours(lines, _steps).At));
        var (near, wide) = (steps.Soft(0.7), steps.Soft(2.6));
        var clouds = new BandMap((x, y) => (0.8f * near[x, y]) + (0.3f * wide[x, y]));
        var dust = new DustMap(Map(new StarDensity(files.Package("@cesium/engine")).At));
        var noise = new Noise(4);
        using var picture = new Texture(Width, Height, PixelFormat.Rgba8);
        var pixels = new byte[Width * Height * 4];
        Parallel.For(0, Height, y =>
        {
            for (var x = 0; x < Width; x++)
            {
                var light = Light(clouds, seen, dust, noise, x, y + Below);
                var i = 4 * ((y * Width) + x);
                for (var channel = 0; channel < 3; channel++)
                    pixels[i + channel] = (byte)MathF.Round(255 * light[channel]);
                pixels[i + 3] = 255;
            }
        });
        pixels.CopyTo(picture.Pixels());
        files.Write("Textures/MilkyWay/Band.png", picture.Encode(PictureFormat.Png));
    }

    private static BandMap Map(Func<double, double, float> light) => new((x, y) =>
    {
        var (ra, dec) = Galactic.ToEquator(BandMap.Longitude(x), BandMap.Latitude(y));
        return light(ra, dec);
    });

    private static Vector3 Light(BandMap clouds, BandMap seen, DustMap dust, Noise noise, int x, int y)
    {
        var (longitude, latitude) = ((float)BandMap.Longitude(x), (float)BandMap.Latitude(y));
        var direction = Direction(longitude, latitude);

        // All that is known of it is soft, but its clouds are torn.
        var away = new Vector2(noise.Fractal(direction * 26, 5), noise.Fractal((direction * 26) + new Vector3(7), 5));
        var place = new Vector2(x, y) + (Torn * away);
        var (disc, cloud) = dust.LeftOf(place);

        // Near the plane the eye loses it only behind dust.
        disc *= 1 - (0.8f * (1 - seen.At(place)) * Bell(latitude / 7));
        var brightness = (Disc(longitude, latitude) * disc) + (Strength(longitude) * clouds.At(place) * cloud);

        // Dust has threads, and no cloud of stars is even.
        var threads = (noise.Ridges((direction * 21) + new Vector3(0.25f * away, 0), 4) - 0.45f) * (0.15f + (0.9f * Math.Clamp(1.1f - disc, 0, 1)));
        brightness *= MathF.Exp((0.2f * noise.Fractal(direction * 70, 4)) - threads);

        // Nothing ends at the edge of the band, and the brightest clouds keep their shape: nothing is cut off at white.
        return (1 - MathF.Exp(-1.05f * brightness * MathEx.Smooth(19, 9, Math.Abs(latitude)))) * Tint(longitude, latitude, 1 - Math.Min(disc, 1));
    }

    /// <summary>What the even disc of all stars and its bright middle would shine like without dust.</summary>
    private static float Disc(float longitude, float latitude)
    {
        var (light, thickness) = (0.16f + (0.2f * Bell(longitude / 70)), 8.5f + (1.5f * Bell(longitude / 25)));
        return (light / MathF.Pow(1 + MathF.Pow((latitude + 0.5f) / thickness, 2), 1.5f)) + (0.3f * Bell(longitude / 15) * Bell((latitude + 1) / 10));
    }

    /// <summary>The lines hardly tell the clouds of the inner arms from those of the outer ones, which are fainter.</summary>
    private static float Strength(float longitude) => 0.32f + (0.7f / (1 + MathF.Pow(longitude / 85, 10)));

    /// <summary>Old stars glow warm round the centre, young ones bluish in the arms; dust lets red light through.</summary>
    private static Vector3 Tint(float longitude, float latitude, float dust) =>
        Vector3.Lerp(new(0.8f, 0.88f, 1), new(1, 0.89f, 0.74f), Math.Min((Bell(longitude / 48) * Bell(latitude / 16)) + (0.3f * dust), 1));

    private static Vector3 Direction(float longitude, float latitude)
    {
        var (sinL, cosL) = MathF.SinCos(float.DegreesToRadians(longitude));
        var (sinB, cosB) = MathF.SinCos(float.DegreesToRadians(latitude));
        return new(cosB * cosL, sinB, cosB * sinL);
    }

    private static float Bell(float x) => MathF.Exp(-x * x);
}
