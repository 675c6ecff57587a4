using System.Numerics;
using Ostrel.Sky;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>The skies behind cards that are shared: parts of our own, each for one kind of card.</summary>
internal static class CardSkies
{
    private const string Band = "Textures/MilkyWay/Band.png", Target = "Textures/Sharing";
    private const int Size = 1024, Quality = 88;

    /// <summary>Degrees from the galaxy's plane to the edge of its picture.</summary>
    private const float HalfBand = 22.5f;
    private const double Faintest = 6.4;

    // That of the pictures of objects and events, which pass into it.
    private static readonly Vector3 _ground = new(5, 8, 16);

    /// <summary>Hours, degrees, and how much of the Milky Way's light: none behind pictures, which bring their own light.</summary>
    private static readonly (string Name, double Ra, double Dec, double Tangent, float Light)[] _skies =
    [
        ("object", 11.0, 31, 0.42, 0),
        ("event", 1.6, 12, 0.42, 0),
        ("calendar", 20.4, 36, 0.55, 110),
        ("tonight", 5.7, 12, 0.6, 110),
    ];

    [Step("card-skies", Reads = ["tables/stars.tsv", Band], Writes = [Target],
        Code = ["tools/content/media/SkyWindow.cs", "tools/content/catalogue/StarTable.cs", "tools/content/stars/StarEpoch.cs",
            "tools/content/milky-way/Galactic.cs"])]
    private static void Make(StepFiles files)
    {
        using var band = SKBitmap.Decode(files.Read(Band));
        var stars = new StarTable(files.Read("tables/stars.tsv")).Stars.Where(static star => star.Magnitude < Faintest).ToList();
        foreach (var (name, ra, dec, tangent, light) in _skies)
        {
            using var sky = new SKBitmap(Size, Size, SKColorType.Rgba8888, SKAlphaType.Opaque);
            PaintMilkyWay(sky, band, ra, dec, tangent, light);
            using (var canvas = new SKCanvas(sky))
            {
                var window = new SkyWindow(ra, dec, tangent);
                foreach (var star in stars)
                    if (window.Place(star.Direction) is var place && Math.Abs(place.X) < 1.02f && Math.Abs(place.Y) < 1.02f)
                        PaintStar(canvas, new((1 + place.X) * Size / 2, (1 - place.Y) * Size / 2), star.Magnitude, star.Bv);
            }

            using var file = sky.Encode(SKEncodedImageFormat.Jpeg, Quality);
            files.Write($"{Target}/{name}.jpg", file.AsSpan());
        }
    }

    private static void PaintMilkyWay(SKBitmap sky, SKBitmap band, double ra, double dec, double tangent, float light)
    {
        var (forward, north) = (SkyWindow.Direction(ra, dec), SkyWindow.Direction(ra, dec + 90));
        var west = Vector3.Cross(forward, north);
        var (centre, east, pole) = (Galaxy(0, 0), Galaxy(90, 0), Galaxy(0, 90));
        var pixels = new SKColor[Size * Size];
        Parallel.For(0, Size, y =>
        {
            for (var x = 0; x < Size; x++)
            {
                var colour = _ground;
                if (light > 0)
                {
                    var (right, up) = ((2f * x / Size) - 1, 1 - (2f * y / Size));
                    var at = Vector3.Normalize(forward + ((float)tangent * ((right * west) + (up * north))));
                    var longitude = float.RadiansToDegrees(MathF.Atan2(Vector3.Dot(at, east), Vector3.Dot(at, centre)));
                    var latitude = float.RadiansToDegrees(MathF.Asin(Math.Clamp(Vector3.Dot(at, pole), -1, 1)));
                    colour += light * Sample(band, (180 - longitude) / 360 * band.Width, ((HalfBand - latitude) / (2 * HalfBand)) * band.Height);
                }

                pixels[(y * Size) + x] = new((byte)Math.Min(255, colour.X), (byte)Math.Min(255, colour.Y), (byte)Math.Min(255, colour.Z));
            }
        });
        sky.Pixels = pixels;

        static Vector3 Galaxy(double longitude, double latitude) =>
            Galactic.ToEquator(longitude, latitude) is var (ra, dec) ? SkyWindow.Direction(ra / 15, dec) : default;
    }

    /// <summary>Between the pixels; the band closes on itself and ends above and below.</summary>
    private static Vector3 Sample(SKBitmap band, float x, float y)
    {
        if (y < 0 || y >= band.Height - 1)
            return default;
        var (left, top) = ((int)MathF.Floor(x), (int)y);
        var (right, down) = (x - left, y - top);
        return Vector3.Lerp(Vector3.Lerp(At(left, top), At(left + 1, top), right), Vector3.Lerp(At(left, top + 1), At(left + 1, top + 1), right), down);

        Vector3 At(int column, int row)
        {
            var colour = band.GetPixel(((column % band.Width) + band.Width) % band.Width, row);
            return new Vector3(colour.Red, colour.Green, colour.Blue) / 255;
        }
    }

    private static void PaintStar(SKCanvas canvas, SKPoint at, double magnitude, double bv)
    {
        var (light, shown) = ((float)(Faintest - magnitude), SkyUtils.ColorFromBV((float)bv));
        var colour = new SKColor((byte)(255 * shown.R), (byte)(255 * shown.G), (byte)(255 * shown.B));
        var radius = 0.7f + (0.5f * light);
        using var dot = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Screen, Color = colour.WithAlpha((byte)Math.Min(255, 60 + (55 * light))) };
        canvas.DrawCircle(at, radius, dot);
        if (light < 3)
            return;
        using var halo = SKShader.CreateRadialGradient(at, radius * 4, [colour.WithAlpha(80), colour.WithAlpha(0)], SKShaderTileMode.Clamp);
        dot.Shader = halo;
        canvas.DrawCircle(at, radius * 4, dot);
    }
}
