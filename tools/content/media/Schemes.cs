using System.Numerics;
using Ostrel.Sky.SkyCalculator;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Drawings of how the Sun, the Earth and others stand to each other. Sizes and distances aren't true.</summary>
internal static class Schemes
{
    public static readonly SKColor Sunlight = new(255, 196, 107), Earth = new(111, 159, 224), Body = new(238, 242, 252);
    private static readonly SKColor _way = new(168, 177, 199, 150),
        _shade = new(34, 55, 95, 170), _copper = new(190, 96, 60), _pale = new(150, 154, 166);

    /// <summary>There is none where a drawing tells nothing.</summary>
    public static string Of(CalendarEventType type) => "scheme-" + type.Kind().Scheme;

    [Step("media-schemes", Writes = [MediaPicture.Folder])]
    private static void Make(StepFiles files)
    {
        Draw("SolarEclipse", it => it.MoonBeforeEarth(0, 1.06f));
        Draw("LunarEclipse", it => it.MoonBehindEarth(0));

        // It passes beside the full shadow, and only pales.
        Draw("PenumbralLunarEclipse", it => it.MoonBehindEarth(0.255f));
        for (var tenth = 1; tenth < 10; tenth++)
        {
            var share = tenth / 10f;
            Draw($"LunarEclipse-{tenth}", it => it.MoonBehindEarth(0.246f - (0.2f * share)));
            Draw($"LunarEclipse-{tenth}{EventMedia.OfNorth}", it => it.MoonBehindEarth((0.2f * share) - 0.246f));

            // The full shadow passes beside the Earth.
            Draw($"SolarEclipse-{tenth}", it => it.MoonBeforeEarth(0.3f - (0.13f * share), 1.28f));
        }
        Draw("Opposition", it => it.Planets(0.42f, 0, 0.82f, 0));
        Draw("SuperiorSolarConjunction", it => it.Planets(0.82f, 0, 0.46f, 180));
        Draw("InferiorSolarConjunction", it => it.Planets(0.82f, 0, 0.46f, 0));
        Draw("Elongation", it => it.Planets(0.82f, 0, 0.46f, 56));

        // Whoever sees the planet in the evening is on the other side of the Earth.
        foreach (var planet in (string[])["Mercury", "Venus"])
            Draw($"Elongation-{planet}-East", it => it.Planets(0.82f, 0, 0.46f, -56));
        Draw("Conjunction", it => it.Meeting(At(0.56f, 200), At(0.3f, 105.3f), At(0.86f, 64.3f)));
        Draw("Conjunction" + EventMedia.Inside, it => it.Meeting(At(0.86f, 200), At(0.3f, 93.3f), At(0.56f, 63.4f)));
        Draw("Conjunction" + EventMedia.Outside, it => it.Meeting(At(0.3f, 150), At(0.56f, 75.7f), At(0.86f, 64.3f)));
        Draw("Seasons", Seasons.Draw);

        void Draw(string name, Action<MediaPicture> draw)
        {
            using var picture = new MediaPicture();
            draw(picture);
            picture.Write(files, "scheme-" + name);
        }
    }

    /// <summary>A point at an angle from the right, counterclockwise.</summary>
    public static Vector2 At(float radius, float degrees) =>
        new Vector2(MathF.Cos(float.DegreesToRadians(degrees)), MathF.Sin(float.DegreesToRadians(degrees))) * radius;

    /// <summary>The Earth on its way, another planet on its own, and the line of sight between them.</summary>
    private static void Planets(this MediaPicture picture, float earthWay, float earthAngle, float way, float angle)
    {
        picture.Orbit(default, earthWay);
        picture.Orbit(default, way);
        picture.Line(At(earthWay, earthAngle), At(way, angle));
        picture.Line(default, At(earthWay, earthAngle));
        picture.Disc(default, 0.14f, Sunlight);
        picture.Half(At(earthWay, earthAngle), 0.07f, Earth);
        picture.Half(At(way, angle), 0.07f, Body);
    }

    /// <summary>Seen from the Earth both planets stand in one direction, well beside the Sun.</summary>
    private static void Meeting(this MediaPicture picture, Vector2 earth, Vector2 near, Vector2 far)
    {
        picture.Orbit(default, 0.3f);
        picture.Orbit(default, 0.56f);
        picture.Orbit(default, 0.86f);
        picture.Line(earth, far + (0.15f * Vector2.Normalize(far - earth)));
        picture.Disc(default, 0.13f, Sunlight);
        picture.Half(earth, 0.06f, Earth);
        picture.Half(near, 0.045f, Body);
        picture.Half(far, 0.08f, Body);
    }

    /// <param name="height">Of the Moon over the line from the Sun to the Earth.</param>
    /// <param name="tip">How far to the right the full shadow reaches.</param>
    private static void MoonBeforeEarth(this MediaPicture picture, float height, float tip)
    {
        const float Way = 0.86f;
        var (sun, earth) = (new Vector2(-1.55f, 0), new Vector2(1.28f, 0));
        var moon = new Vector2(earth.X - MathF.Sqrt((Way * Way) - (height * height)), height);
        picture.Shadow(moon, 0.1f, Behind(tip), 0.012f, isLight: true);

        // What passes the Earth goes on.
        var end = height == 0 ? earth.X : 1.8f;
        picture.Shadow(moon, 0.1f, Behind(end), 0.1f * (1 + ((end - moon.X) / Way)), isLight: false);
        picture.Disc(sun, 0.62f, Sunlight);
        picture.Orbit(earth, Way);
        picture.Half(moon, 0.1f, Body, sun);
        picture.Half(earth, 0.24f, Earth);

        Vector2 Behind(float x) => new(x, height * (x - sun.X) / (moon.X - sun.X));
    }

    /// <param name="height">Of the Moon over the line from the Sun through the Earth.</param>
    private static void MoonBehindEarth(this MediaPicture picture, float height)
    {
        const float Way = 0.92f;
        var earth = new Vector2(0.3f, 0);
        var moon = new Vector2(earth.X + MathF.Sqrt((Way * Way) - (height * height)), height);
        picture.Shadow(earth, 0.24f, new(1.75f, 0), 0.09f, isLight: true);
        picture.Shadow(earth, 0.24f, new(1.75f, 0), 0.44f, isLight: false);
        picture.Disc(new(-1.55f, 0), 0.62f, Sunlight);
        picture.Orbit(earth, Way);
        picture.Half(earth, 0.24f, Earth);
        picture.Disc(moon, 0.1f, _pale);
        using var shadow = Cone(earth, 0.24f, new(1.75f, 0), 0.09f);
        picture.Canvas.Save();
        picture.Canvas.ClipPath(shadow, antialias: true);
        picture.Disc(moon, 0.1f, _copper);
        picture.Canvas.Restore();
    }

    public static void Disc(this MediaPicture picture, Vector2 at, float radius, SKColor colour)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        picture.Canvas.DrawCircle(MediaPicture.Pixel(at), radius * MediaPicture.Height / 2, paint);
    }

    /// <param name="sun">By which it is lit; else it stands in the middle, or far to the left.</param>
    private static void Half(this MediaPicture picture, Vector2 at, float radius, SKColor colour, Vector2 sun = default)
    {
        picture.Disc(at, radius, new SKColor((byte)(colour.Red / 4), (byte)(colour.Green / 4), (byte)(colour.Blue / 4)));
        using var paint = new SKPaint { Color = colour, IsAntialias = true };
        var (middle, pixels) = (MediaPicture.Pixel(at), radius * MediaPicture.Height / 2);
        var toSun = float.RadiansToDegrees(MathF.Atan2(at.Y - sun.Y, sun.X - at.X));
        picture.Canvas.DrawArc(new SKRect(middle.X - pixels, middle.Y - pixels, middle.X + pixels, middle.Y + pixels), toSun - 90, 180, false, paint);
    }

    public static void Orbit(this MediaPicture picture, Vector2 at, float radius)
    {
        using var paint = new SKPaint { Color = _way, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 2 };
        picture.Canvas.DrawCircle(MediaPicture.Pixel(at), radius * MediaPicture.Height / 2, paint);
    }

    public static void Line(this MediaPicture picture, Vector2 from, Vector2 to)
    {
        using var dashes = SKPathEffect.CreateDash([10, 8], 0);
        using var paint = new SKPaint { Color = _way, IsAntialias = true, StrokeWidth = 2, PathEffect = dashes };
        picture.Canvas.DrawLine(MediaPicture.Pixel(from), MediaPicture.Pixel(to), paint);
    }

    private static void Shadow(this MediaPicture picture, Vector2 from, float fromRadius, Vector2 to, float toRadius, bool isLight)
    {
        using var path = Cone(from, fromRadius, to, toRadius);
        using var paint = new SKPaint { Color = isLight ? _shade : _shade.WithAlpha(90), IsAntialias = true };
        picture.Canvas.DrawPath(path, paint);
    }

    private static SKPath Cone(Vector2 from, float fromRadius, Vector2 to, float toRadius)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(MediaPicture.Pixel(from + new Vector2(0, fromRadius)));
        builder.LineTo(MediaPicture.Pixel(to + new Vector2(0, toRadius)));
        builder.LineTo(MediaPicture.Pixel(to - new Vector2(0, toRadius)));
        builder.LineTo(MediaPicture.Pixel(from - new Vector2(0, fromRadius)));
        builder.Close();
        return builder.Detach();
    }
}
