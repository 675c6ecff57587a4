/*
 * Paints one picture from back to front: sky, ground, the lines of the figure, its stars, then the
 * glow and the bright star. Later layers cover earlier ones, so their order matters. The rounded
 * clip set at the start holds for them all and leaves the corners and a narrow edge clear. One
 * paint serves throughout, and Fill takes its shader off again so that plain colours work
 * afterwards.
 */
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws the program's own sign: a bright star and a figure of small ones over the last light of the day.</summary>
internal static class ProgramIcon
{
    private const string Icon = "interface/tavoro.png";
    private const int Size = 256;
    private const float Edge = 8;
    private const float Round = 56;

    private static readonly SKPoint _star = new(166, 88);

    /// <summary>The small stars of the figure, and how large each one is.</summary>
    private static readonly (SKPoint Place, float Radius)[] _figure = [(new(56, 66), 5), (new(88, 118), 6), (new(62, 164), 4.5f), (new(122, 150), 5)];

    [Step("program-icon", Writes = [Icon])]
    private static void Make(StepFiles files)
    {
        using var bitmap = new SKBitmap(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.ClipRoundRect(new(SKRect.Create(Edge, Edge, Size - (2 * Edge), Size - (2 * Edge)), Round), antialias: true);
        using var paint = new SKPaint { IsAntialias = true };

        Fill(canvas, paint, SKShader.CreateLinearGradient(new(0, Edge), new(0, Size - Edge),
            [new(0x0a, 0x10, 0x2e), new(0x1b, 0x2f, 0x6b), new(0x5a, 0x6f, 0xb4), new(0xf0, 0xb0, 0x7a)], [0, 0.45f, 0.7f, 0.86f], SKShaderTileMode.Clamp));
        paint.Color = new(0x07, 0x0b, 0x1e);
        // The centre lies below the picture, so only the top of the oval shows, from 292 - 84 =
        // 208 downwards. The sky reaches its last colour at 8 + 0.86 * 240 = 214.4, near that
        // horizon.
        canvas.DrawOval(128, 292, 190, 84, paint);

        paint.Color = new(0xc8, 0xd8, 0xff, 0x90);
        paint.StrokeWidth = 3;
        // The second small star comes twice, which closes a loop through the fourth and the bright
        // one. The discs drawn later cover the ends of the lines.
        SKPoint[] line = [_figure[0].Place, _figure[1].Place, _figure[3].Place, _star, _figure[1].Place, _figure[2].Place];
        for (var i = 1; i < line.Length; i++)
            canvas.DrawLine(line[i - 1], line[i], paint);
        paint.Color = new(0xee, 0xf3, 0xff);
        foreach (var (place, radius) in _figure)
            canvas.DrawCircle(place, radius, paint);

        // A paint's alpha also dims its shader, so the colour set before this has to be opaque.
        Fill(canvas, paint, SKShader.CreateRadialGradient(_star, 62, [new(0xff, 0xf4, 0xd8, 0xa0), new(0xff, 0xf4, 0xd8, 0)], SKShaderTileMode.Clamp));
        paint.Color = new(0xff, 0xf8, 0xe6);
        using var star = Star(_star, 46, 8);
        canvas.DrawPath(star, paint);

        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        files.Write(Icon, png.AsSpan());
    }

    private static void Fill(SKCanvas canvas, SKPaint paint, SKShader shader)
    {
        // Takes over the shader and disposes it, so callers can create it in the call.
        using (shader)
        {
            paint.Shader = shader;
            canvas.DrawPaint(paint);
            paint.Shader = null;
        }
    }

    /// <summary>Four long points, and between them the middle.</summary>
    private static SKPath Star(SKPoint middle, float length, float waist)
    {
        using var star = new SKPathBuilder();
        for (var i = 0; i < 8; i++)
        {
            // Angle 0 points up and the turn is clockwise, as y grows downwards.
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 4);
            // Odd corners lie on the diagonals: 8 * 1.4 = 11.2 away, which is about 8 across and 8
            // down, so the waist is roughly their distance along each axis.
            var radius = i % 2 == 0 ? length : waist * 1.4f;
            var point = new SKPoint(middle.X + (sin * radius), middle.Y - (cos * radius));
            if (i == 0)
                star.MoveTo(point);
            else
                star.LineTo(point);
        }

        star.Close();
        return star.Detach();
    }
}
