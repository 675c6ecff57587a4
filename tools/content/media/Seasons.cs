using System.Numerics;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>The drawing of the seasons: the Earth at the four corners of its way, with day and night as they fall on it there.</summary>
internal static class Seasons
{
    private const float Way = 1.45f, Globe = 0.17f, Axis = 0.33f;

    // The way is seen from so far above its plane, and turned until no globe stands straight before the Sun or behind it, and the pole leans to the eye.
    private static readonly float _above = float.DegreesToRadians(25), _turn = float.DegreesToRadians(-45);

    /// <summary>To the north pole, which leans the same way all the year; z leads out of the plane of the Earth's way.</summary>
    private static readonly Vector3 _pole = new(MathF.Sin(float.DegreesToRadians(23.4f)), 0, MathF.Cos(float.DegreesToRadians(23.4f)));

    /// <summary>From the Earth to the Sun in December, March, June and September.</summary>
    public static readonly Vector3[] ToSun = [-Vector3.UnitX, -Vector3.UnitY, Vector3.UnitX, Vector3.UnitY];

    public static void Draw(MediaPicture picture)
    {
        picture.Canvas.Save();
        picture.Canvas.Translate(MediaPicture.Width / 2f, MediaPicture.Height / 2f);
        picture.Canvas.Scale(1, MathF.Sin(_above));
        picture.Canvas.Translate(-MediaPicture.Width / 2f, -MediaPicture.Height / 2f);
        picture.Orbit(default, Way);
        picture.Canvas.Restore();
        picture.Disc(default, 0.2f, Schemes.Sunlight);
        var up = Flat(Seen(_pole));
        foreach (var toSun in ToSun)
        {
            var at = PlaceOf(toSun);

            // The northern end of its axis stands on the near side, the southern one comes out from behind.
            var north = PoleAt(toSun);
            Lit(picture, at, Seen(toSun));
            picture.Line(at - (Vector2.Normalize(up) * Globe), at - (up * Axis));
            picture.Line(north, at + (up * Axis));
            picture.Disc(north, 0.012f, Schemes.Body);
        }
    }

    /// <summary>The northern one, in the picture.</summary>
    public static Vector2 PoleAt(Vector3 toSun) => PlaceOf(toSun) + (Flat(Seen(_pole)) * Globe);

    private static Vector2 PlaceOf(Vector3 toSun) => Flat(Seen(-toSun)) * Way;

    /// <summary>To the right, up, and towards the eye.</summary>
    private static Vector3 Seen(Vector3 way)
    {
        var (sinT, cosT) = MathF.SinCos(_turn);
        var (sinA, cosA) = MathF.SinCos(_above);
        var (x, far) = ((way.X * cosT) - (way.Y * sinT), (way.X * sinT) + (way.Y * cosT));
        return new(x, (far * sinA) + (way.Z * cosA), (way.Z * sinA) - (far * cosA));
    }

    private static Vector2 Flat(Vector3 seen) => new(seen.X, seen.Y);

    /// <summary>A globe whose day is bounded by half a circle and, where it meets the night, by half an ellipse.</summary>
    private static void Lit(MediaPicture picture, Vector2 at, Vector3 light)
    {
        var (middle, pixels) = (MediaPicture.Pixel(at), Globe * MediaPicture.Height / 2);
        var night = Schemes.Earth;
        picture.Disc(at, Globe, new SKColor((byte)(night.Red / 4), (byte)(night.Green / 4), (byte)(night.Blue / 4)));
        using var builder = new SKPathBuilder();
        builder.AddArc(Around(pixels), -90, 180);
        builder.ArcTo(Around(pixels * Math.Abs(light.Z)), 90, light.Z > 0 ? 180 : -180, false);
        builder.Close();
        using var day = builder.Detach();
        using var paint = new SKPaint { Color = Schemes.Earth, IsAntialias = true };
        picture.Canvas.Save();
        picture.Canvas.Translate(middle.X, middle.Y);
        picture.Canvas.RotateRadians(-MathF.Atan2(light.Y, light.X));
        picture.Canvas.DrawPath(day, paint);
        picture.Canvas.Restore();

        SKRect Around(float halfWidth) => new(-halfWidth, -pixels, halfWidth, pixels);
    }
}
