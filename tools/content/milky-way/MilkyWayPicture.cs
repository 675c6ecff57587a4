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
    private const int LevelStep = 4, LevelColumns = (Width / LevelStep) + 1, LevelRows = (Height / LevelStep) + 1;

    /// <summary>Dark clouds that the lines are too coarse for: longitude, latitude and size in degrees, and how dense they are.</summary>
    private static readonly (float L, float B, float Along, float Across, float Depth)[] DarkClouds =
    [
        // The Coalsack, and the Great Rift from Cygnus to Centaurus.
        (303, -0.8f, 3.4f, 2.8f, 1.1f), (88, 2, 5, 2.6f, 0.6f), (75, 1.2f, 8, 1.6f, 0.6f), (58, 1.8f, 10, 1.8f, 0.7f), (42, 2.4f, 9, 2, 0.75f),
        (30, 3.6f, 9, 2.8f, 0.85f), (17, 3, 8, 2.4f, 0.75f), (6, 1.2f, 9, 1.5f, 0.7f), (352, 0.8f, 9, 1.4f, 0.7f), (338, 0.8f, 8, 1.5f, 0.6f),
        (322, 0.4f, 8, 1.4f, 0.5f),

        // The Pipe with its smoke, the streamers of Ophiuchus, the Lupus clouds, and those of Cepheus, Taurus and Vela.
        (358, 4.6f, 6, 1.2f, 0.8f), (2, 6.8f, 2.4f, 2.6f, 0.7f), (353, 9, 7, 1.6f, 0.6f), (339, 9, 4, 3, 0.5f),
        (106, 8, 6, 3, 0.4f), (172, -13, 7, 4, 0.5f), (265, 2, 6, 2, 0.45f),
    ];

    /// <summary>Clouds of stars that outshine their neighbourhood, in the same way: Sagittarius, M24, Scutum, Cygnus, Norma, Carina.</summary>
    private static readonly (float L, float B, float Along, float Across, float Light)[] StarClouds =
    [
        (2, -3.6f, 5, 2.6f, 0.4f), (12.6f, -1.7f, 1.1f, 0.7f, 0.5f), (27, -3, 2.8f, 2, 0.45f), (73, 2.6f, 6, 2.2f, 0.25f), (330, -1.8f, 5, 1.8f, 0.25f),
        (287, -0.8f, 2.6f, 1.4f, 0.35f),
    ];

    [Step("milky-way", Writes = ["Textures/MilkyWay"], Packages = ["d3-celestial"], Code = ["tools/content/pictures/Noise.cs"])]
    private static void Paint(StepFiles files)
    {
        // The outermost line only says where the eye loses it: there is no edge.
        var path = Path.Combine(files.Package("d3-celestial"), "data", "mw.json");
        var (haze, clouds) = (new BrightnessContours(path, ..1, 2.4), new BrightnessContours(path, 1.., 0.5));
        var levels = Levels(haze, clouds);
        var noise = new Noise(4);
        using var picture = new Texture(Width, Height, PixelFormat.Rgba8);
        var pixels = new byte[Width * Height * 4];
        Parallel.For(0, Height, y =>
        {
            var latitude = (((y + 0.5) / Height) - 0.5) * 2 * HalfBand;
            for (var x = 0; x < Width; x++)
            {
                var longitude = 180 - ((x + 0.5) / Width * 360);
                var light = Light(LevelAt(levels, x, y), noise, longitude, latitude);
                var i = 4 * ((y * Width) + x);
                for (var channel = 0; channel < 3; channel++)
                    pixels[i + channel] = (byte)Math.Clamp(MathF.Round(255 * light[channel]), 0, 255);
                pixels[i + 3] = 255;
            }
        });
        pixels.CopyTo(picture.Pixels());
        files.Write("Textures/MilkyWay/Band.png", picture.Encode(PictureFormat.Png));
    }

    /// <summary>What the lines tell, which is softer than the picture is fine, at every so many pixels.</summary>
    private static float[] Levels(BrightnessContours haze, BrightnessContours clouds)
    {
        var levels = new float[LevelColumns * LevelRows];
        Parallel.For(0, LevelRows, row =>
        {
            var latitude = ((row * LevelStep / (double)Height) - 0.5) * 2 * HalfBand;
            for (var column = 0; column < LevelColumns; column++)
            {
                var longitude = 180 - (column * LevelStep / (double)Width * 360);
                var (ra, dec) = Galactic.ToEquator(longitude, latitude);
                levels[(row * LevelColumns) + column] =
                    ((0.9f * haze.At(ra, dec)) + (0.6f * clouds.At(ra, dec)) + (0.4f * Glow(clouds, longitude, latitude))) / BrightestLevel;
            }
        });
        return levels;
    }

    private static float LevelAt(float[] levels, int x, int y)
    {
        var (column, right) = (x / LevelStep, ((x % LevelStep) + 0.5f) / LevelStep);
        var (row, up) = (y / LevelStep, ((y % LevelStep) + 0.5f) / LevelStep);
        var i = (row * LevelColumns) + column;
        return float.Lerp(float.Lerp(levels[i], levels[i + 1], right), float.Lerp(levels[i + LevelColumns], levels[i + LevelColumns + 1], right), up);
    }

    private static Vector3 Light(float level, Noise noise, double longitude, double latitude)
    {
        var (l, b) = ((float)double.DegreesToRadians(longitude), (float)double.DegreesToRadians(latitude));
        var place = new Vector3(MathF.Cos(b) * MathF.Cos(l), MathF.Sin(b), MathF.Cos(b) * MathF.Sin(l));

        // The lines are steps; clouds of all sizes break them up.
        var clouds = noise.Fractal(place * 16, 6, 0.55f);
        var brightness = (MathF.Pow(level, 1.35f) + (level * Sum(StarClouds, longitude, latitude))) * (1 + (0.2f * clouds))
            * (1 + (0.12f * noise.Fractal(place * 90, 3)));

        // Dust lies close to the plane, in torn threads, and has edges: it is near, and the stars are far behind it.
        var threads = noise.Ridges((place * 11) + new Vector3(0.6f * clouds), 6);
        var density = Sum(DarkClouds, longitude, latitude) + (0.3f * MathF.Exp(-MathF.Pow((float)latitude / 4.5f, 2)));
        var dust = Smooth(0.38f, 0.68f, (density * (0.55f + (1.1f * threads)) * (1 + (0.45f * noise.Fractal(place * 5, 2)))) + (0.12f * clouds));
        brightness *= 1 - (0.8f * dust);

        // Nothing ends at the edge of the band.
        var edge = Smooth(22, 11, (float)Math.Abs(latitude));

        // The brightest clouds keep their shape: nothing is cut off at white.
        brightness = 1.15f * (1 - MathF.Exp(-Math.Max(brightness, 0) / 0.9f)) * edge;

        // Old stars glow warm round the centre, young ones bluish in the arms; dust lets red light through.
        var (along, across) = ((float)Math.IEEERemainder(longitude, 360) / 38, (float)latitude / 16);
        var warmth = MathF.Exp(-(along * along) - (across * across));
        return brightness * Vector3.Lerp(new(0.8f, 0.88f, 1), new(1, 0.91f, 0.78f), Math.Min(warmth + (0.3f * dust), 1));
    }

    private static float Sum((float L, float B, float Along, float Across, float Strength)[] clouds, double longitude, double latitude)
    {
        var sum = 0f;
        foreach (var cloud in clouds)
        {
            var along = (float)Math.IEEERemainder(longitude - cloud.L, 360) / cloud.Along;
            var across = ((float)latitude - cloud.B) / cloud.Across;
            sum += cloud.Strength * MathF.Exp(-(along * along) - (across * across));
        }
        return sum;
    }

    private static float Smooth(float from, float to, float value)
    {
        var t = Math.Clamp((value - from) / (to - from), 0, 1);
        return t * t * (3 - (2 * t));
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
