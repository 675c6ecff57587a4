using System.Numerics;
using SkiaSharp;
using static Ostrel.Content.GlobeIcon;

namespace Ostrel.Content;

/// <summary>Paints the parts of event icons that aren't pictures of objects.</summary>
internal static class EventIcon
{
    // Far darker than its shine makes us believe.
    private const float MoonBrightness = 1.45f;

    private const float MoonRadius = 0.94f;

    // The Earth's shadow is red where it covers the Moon.
    private static readonly Vector3 _copper = new(0.85f, 0.34f, 0.18f), _corona = new(0.86f, 0.90f, 1);

    // What the Moon adds to it shines through.
    private static readonly Vector3 _darkCopper = new(0.34f, 0.06f, 0);

    /// <param name="sun">Where it stands, seen from the Moon's middle.</param>
    /// <param name="shine">More than 1 lets a thin crescent stand out.</param>
    public static Painting Moon(this Painting painting, GlobeMap map, Vector3 sun, float radius = MoonRadius, Vector2 at = default, float shine = 1) =>
        painting.Globe(map, new Pose(0), radius, at, Vector3.Normalize(sun), ambient: 0.16f, _ => new(MoonBrightness * shine));

    /// <param name="shadow">Middle and radius of the Earth's shadow, in radii of the Moon.</param>
    /// <param name="depth">Of the half shadow round it.</param>
    public static Painting LunarEclipse(this Painting painting, GlobeMap map, Vector2 shadow, float radius, float depth) =>
        painting.Globe(map, new Pose(0), MoonRadius, light: new(0, 0, 1), ambient: 0.5f, tint: normal =>
        {
            var (away, covered, half) = Shade(new(normal.X, normal.Y), shadow, radius, depth);
            return MoonBrightness * Vector3.Lerp(new(half), _copper * (0.75f + (0.35f * Math.Clamp(-away, -0.6f, 0.8f) * -1)), covered);
        });

    /// <summary>The shadow alone, to lie over a picture of the full Moon.</summary>
    /// <inheritdoc cref="LunarEclipse"/>
    public static Painting EarthShadow(this Painting painting, Vector2 shadow, float radius, float depth) => painting.Lay(place =>
    {
        // Lets enough through for the Moon's seas to be seen.
        const float Opacity = 0.8f;
        var (_, covered, half) = Shade(place / MoonRadius, shadow, radius, depth);
        return new(_darkCopper * covered, float.Lerp(1 - half, Opacity, covered) * painting.Inside(place.Length() - MoonRadius));
    });

    /// <summary>The Sun behind the Moon.</summary>
    /// <param name="moon">Its middle, in radii of the Sun.</param>
    /// <param name="size">Its radius, in the same.</param>
    public static Painting SolarEclipse(this Painting painting, GlobeMap sun, Vector2 moon, float size, bool hasCorona)
    {
        const float Radius = 0.62f;
        if (hasCorona)
        {
            var noise = new Noise(5);
            painting.Shine(place =>
            {
                var direction = place / Math.Max(place.Length(), 1e-4f);
                var rays = 0.75f + (0.7f * noise.Fractal(new Vector3(direction * 1.9f, 2), 4));
                return _corona * (2.1f * Math.Max(rays, 0.1f) * MathF.Exp(-Math.Max(0, place.Length() - (Radius * 0.95f)) * 7.5f)
                    * Math.Clamp((1 - place.Length()) * 4, 0, 1));
            });
        }
        else
        {
            // Where its rim is covered, nothing shines beside it.
            painting.Sun(sun, Radius, glow: place =>
                Math.Clamp(10 * (Vector2.Distance(place / Math.Max(place.Length(), 1e-4f), moon) - size), 0, 1));
        }

        // Beside the Sun the sky is as bright as the new Moon.
        var reach = hasCorona ? 1 : Radius * 1.02f;
        return painting.Lay(place => new(0.03f, 0.04f, 0.08f,
            painting.Inside((place - (moon * Radius)).Length() - (size * Radius)) * painting.Inside(place.Length() - reach)));
    }

    /// <summary>Streaks that come from one point.</summary>
    public static Painting Meteors(this Painting painting, int count, bool isPeak)
    {
        var radiant = new Vector2(0.62f, 0.72f);
        var random = new Random(count);
        var streaks = Enumerable.Range(0, count + 1).Select(i =>
        {
            var angle = float.DegreesToRadians(188 + ((i + 0.5f) * 74 / (count + 1)));
            var direction = new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            var from = 0.2f + (0.5f * (float)random.NextDouble());
            return (From: radiant + (direction * from), Direction: direction,
                Length: 0.7f + (0.45f * (float)random.NextDouble()), Light: 0.75f + (0.5f * (float)random.NextDouble()));
        }).ToArray();
        return painting.Shine(place =>
        {
            var light = isPeak ? new Vector3(1, 0.9f, 0.66f) * (1.9f * MathF.Exp(-(place - radiant).Length() / 0.075f)) : Vector3.Zero;
            foreach (var (from, direction, length, brightness) in streaks)
            {
                var away = place - from;
                var along = Vector2.Dot(away, direction) / length;
                if (along is < 0 or > 1.05f)
                    continue;
                var across = ((away.X * direction.Y) - (away.Y * direction.X)) / (0.008f + (0.022f * along));
                light += Vector3.Lerp(new(1, 0.78f, 0.42f), new(1, 0.97f, 0.9f), along)
                    * (2.3f * brightness * along * MathF.Exp(-across * across) * Math.Clamp((1.05f - along) * 20, 0, 1));
            }
            return light;
        });
    }

    /// <summary>A star as a long look at it sees it, with four rays.</summary>
    public static Painting Glint(this Painting painting, Vector2 at, float size, Vector3 colour) => painting.Shine(place =>
    {
        var (x, y) = (Math.Abs(place.X - at.X) / size, Math.Abs(place.Y - at.Y) / size);
        var rays = MathF.Exp(-(x * 3.2f) - (y * 34)) + MathF.Exp(-(y * 3.2f) - (x * 34));
        return colour * ((2.2f * rays) + (3 * MathF.Exp(-((x * x) + (y * y)) * 70)));
    });

    /// <summary>The way of a body round another one, seen from aside.</summary>
    public static void Orbit(SKCanvas canvas)
    {
        using var line = new SKPaint { Color = new SKColor(168, 177, 199), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 2.2f };
        canvas.DrawOval(0, 0, 42, 30, line);
    }

    public static void Ring(SKCanvas canvas)
    {
        using var line = new SKPaint { Color = new SKColor(168, 177, 199), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 2 };
        canvas.DrawCircle(0, 0, 47, line);
    }

    /// <summary>From the lower left to the upper right.</summary>
    public static void Line(SKCanvas canvas)
    {
        using var line = new SKPaint { Color = new SKColor(168, 177, 199), IsAntialias = true, StrokeWidth = 2, StrokeCap = SKStrokeCap.Round };
        canvas.DrawLine(-44, 44, 30, -30, line);
    }

    /// <summary>Two legs and the arc between them.</summary>
    public static void Angle(SKCanvas canvas)
    {
        using var line = new SKPaint
        {
            Color = new SKColor(168, 177, 199),
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 2,
            StrokeCap = SKStrokeCap.Round
        };
        canvas.DrawLine(-36, 38, 44, 38, line);
        canvas.DrawLine(-36, 38, 14, -22, line);
        canvas.DrawArc(new SKRect(-66, 8, -6, 68), -50, 50, false, line);
    }

    /// <summary>A day's way over the horizon, with something on top of it.</summary>
    public static void HighestPoint(SKCanvas canvas)
    {
        using var line = new SKPaint
        {
            Color = new SKColor(168, 177, 199),
            IsAntialias = true,
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 2.4f,
            StrokeCap = SKStrokeCap.Round
        };
        canvas.DrawLine(-44, 28, 44, 28, line);
        canvas.DrawArc(new SKRect(-34, -24, 34, 80), 182, 176, false, line);
        using var dot = new SKPaint { Color = new SKColor(238, 242, 252), IsAntialias = true };
        canvas.DrawCircle(0, -24, 10, dot);
    }

    /// <summary>How a point of the Moon stands to the shadow.</summary>
    /// <returns>Its way to the rim, how much of the core shadow is on it, and what the half shadow leaves.</returns>
    private static (float Away, float Covered, float Half) Shade(Vector2 point, Vector2 shadow, float radius, float depth)
    {
        var away = Vector2.Distance(point, shadow) - radius;
        return (away, Math.Clamp(0.5f - (away / 0.12f), 0, 1), 1 - (depth * Math.Clamp(1 - (away / 1.6f), 0, 1)));
    }
}
