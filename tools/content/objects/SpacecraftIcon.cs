using SkiaSharp;

namespace Ostrel.Content;

/// <summary>
/// Draws satellites and probes from a few parts: a body in foil, wings of solar cells, dishes and booms. Lengths are hundredths of the picture.
/// </summary>
internal static class SpacecraftIcon
{
    /// <param name="Width">Of the body.</param>
    /// <param name="Panels">Wings on each side; negative for one side only.</param>
    /// <param name="PanelWidth">Along the arm.</param>
    public sealed record Look(float Width, float Height, SKColor Foil, int Panels, float PanelWidth,
        float PanelHeight, bool HasDish = false, bool IsRound = false, float Boom = 0, float Angle = -28);

    private static readonly SKColor _silver = new(196, 204, 218), _gold = new(222, 172, 92),
        _white = new(228, 232, 240), _cells = new(52, 84, 158), _dark = new(18, 26, 48);

    /// <summary>By the names of the files.</summary>
    public static IReadOnlyDictionary<string, Look> Satellites { get; } = new Dictionary<string, Look>
    {
        ["fallback_01"] = new(17, 20, _gold, 2, 13, 17, HasDish: true),
        ["fallback_02"] = new(16, 16, _silver, 1, 26, 14),
        ["fallback_03"] = new(20, 26, _white, 1, 24, 12, HasDish: true),
        ["fallback_04"] = new(24, 24, _silver, 0, 0, 0, IsRound: true, Boom: 24),
        ["fallback_05"] = new(15, 22, _gold, 3, 9, 20),
        ["fallback_06"] = new(14, 34, _white, -2, 17, 16, Boom: 14),
        ["fallback_07"] = new(22, 15, _gold, 2, 12, 22, Angle: 18),
        ["fallback_08"] = new(18, 30, _silver, 1, 25, 18, IsRound: true),
        ["fallback_09"] = new(13, 13, _white, 2, 14, 11, Boom: 26),
        ["fallback_10"] = new(26, 20, _gold, -3, 11, 17, HasDish: true),
        ["Starlink"] = new(26, 6, _silver, -4, 12, 18, Angle: -62),
        ["aprizesat_v1"] = new(24, 24, _cells, 0, 0, 0, Boom: 24),
        ["Glonass"] = new(17, 27, _white, 2, 14, 15, IsRound: true),
        ["GPS"] = new(18, 18, _gold, 2, 15, 13, Boom: 8),
        ["GSAT-V1"] = new(20, 24, _gold, 2, 13, 15, HasDish: true, Angle: -40),
        ["Measat-3_v1"] = new(18, 22, _silver, 3, 10, 15, HasDish: true, Angle: -14),
        ["NOAA_v1"] = new(13, 42, _white, -2, 15, 24, Angle: -38),
        // By their numbers: Hubble is a tube between two narrow wings, Tiangong three modules with long ones.
        ["20580"] = new(17, 46, _silver, 1, 13, 38, IsRound: true),
        ["48274"] = new(13, 46, _white, 2, 16, 10, IsRound: true),
        ["Orbcomm-100-119"] = new(26, 6, _silver, 1, 16, 16, Boom: 28, Angle: -20),
    };

    /// <summary>All satellites and their groups, by the names of their files.</summary>
    public static IEnumerable<(string Name, Action<SKCanvas> Draw)> All()
    {
        foreach (var (name, look) in Satellites)
            yield return ($"Satellites/{name}", canvas => Craft(canvas, look));
        yield return ("Satellites/ISS", Station);
        yield return ("Satellites/RB_01", Rocket);
        yield return ("Satellites/16908", MirrorBall);
        for (var i = 1; i <= 3; i++)
        {
            var seed = i;
            yield return ($"Satellites/DEB_{i:00}", canvas => Debris(canvas, seed));
        }
        yield return ("SatelliteGroup/Starlink", static canvas => Group(canvas, isTrain: true));
        yield return ("SatelliteGroup/Default", static canvas => Group(canvas, isTrain: false));
    }

    public static byte[] Draw(int size, Action<SKCanvas> draw)
    {
        using var bitmap = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(size / 100f);
        canvas.Translate(50, 50);
        draw(canvas);
        using var png = bitmap.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }

    public static void Craft(SKCanvas canvas, Look look)
    {
        canvas.Save();
        canvas.RotateDegrees(look.Angle);
        var (half, top) = (look.Width / 2, look.Height / 2);

        // One that has all wings on one side is drawn about the middle of both.
        if (look.Panels < 0)
            canvas.Translate(-((3 - (look.Panels * (look.PanelWidth + 1))) / 2), 0);
        if (look.Boom > 0)
        {
            Line(canvas, 0, top, 0, top + look.Boom, _silver, 1.2f);
            Line(canvas, -4, top + look.Boom, 4, top + look.Boom, _silver, 1.8f);
        }
        for (var i = 0; i < Math.Abs(look.Panels); i++)
        {
            var from = half + 3 + (i * (look.PanelWidth + 1));
            Panel(canvas, from, look.PanelWidth, look.PanelHeight, i == 0 ? half : from - 1);
            if (look.Panels <= 0)
                continue;
            canvas.Save();
            canvas.Scale(-1, 1);
            Panel(canvas, from, look.PanelWidth, look.PanelHeight, i == 0 ? half : from - 1);
            canvas.Restore();
        }
        Body(canvas, look);
        if (look.HasDish)
            Dish(canvas, 0, -top, Math.Min(look.Width, 20) * 0.62f);
        canvas.Restore();
    }

    /// <summary>Its long truss with four pairs of wings, and the row of modules.</summary>
    public static void Station(SKCanvas canvas)
    {
        canvas.Scale(0.86f);
        canvas.RotateDegrees(-24);
        Box(canvas, -40, -2, 80, 4, _silver);
        foreach (var at in (ReadOnlySpan<float>)[-42, -29, 18, 31])
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                canvas.Save();
                canvas.Translate(at, 0);
                canvas.Scale(1, side);
                Cells(canvas, new SKRect(0, 5, 11, 37), new SKColor(176, 112, 52), 2, 7);
                canvas.Restore();
            }
        foreach (var (x, width, height, top) in (ReadOnlySpan<(float, float, float, float)>)[(-5, 10, 20, -10),
            (-3.5f, 7, 15, 9), (-13, 26, 6.5f, -6), (-3, 6, 13, -22)])
            Box(canvas, x, top, width, height, _white);
        Box(canvas, -10, 17, 20, 3, _cells);
    }

    /// <summary>Ajisai: a ball of mirrors without wings.</summary>
    public static void MirrorBall(SKCanvas canvas)
    {
        const float Radius = 36;
        const int Rings = 11;
        canvas.RotateDegrees(-20);
        using var ball = new SKPaint { Color = _dark, IsAntialias = true };
        canvas.DrawCircle(0, 0, Radius, ball);
        var random = new Random(1);
        for (var ring = 0; ring < Rings; ring++)
        {
            var (low, high) = (Angle(ring + 0.08f), Angle(ring + 0.92f));
            var mirrors = (int)(2 * Rings * MathF.Cos((low + high) / 2)) + 1;
            for (var i = 0; i < mirrors; i++)
            {
                var (left, right) = (Around(i + 0.06f), Around(i + 0.94f));
                using var builder = new SKPathBuilder();
                builder.AddPoly([At(low, left), At(low, right), At(high, right), At(high, left)], true);
                using var mirror = builder.Detach();

                // Each one mirrors another part of the sky, most of them the side from which the light comes.
                var light = 0.35f + (0.5f * random.NextSingle()) - (0.3f * (At(low, left).X + At(low, left).Y) / Radius);
                using var paint = new SKPaint { Color = Shade(_silver, Math.Clamp(light, 0.2f, 1.2f)), IsAntialias = true };
                canvas.DrawPath(mirror, paint);
            }

            float Around(float mirror) => ((mirror / mirrors) - 0.5f) * MathF.PI;
        }

        static float Angle(float ring) => ((ring / Rings) - 0.5f) * MathF.PI;
        static SKPoint At(float latitude, float longitude) =>
            new(Radius * MathF.Cos(latitude) * MathF.Sin(longitude), Radius * MathF.Sin(latitude));
    }

    /// <summary>A burnt-out upper stage.</summary>
    public static void Rocket(SKCanvas canvas)
    {
        canvas.RotateDegrees(38);
        using var nozzle = SKPath.ParseSvgPathData("M-5 30L5 30L10 44L-10 44Z");
        Fill(canvas, nozzle, new SKColor(96, 102, 116), new SKColor(44, 48, 60), -10, 10);
        Box(canvas, -12, -30, 24, 60, _white);
        Box(canvas, -12, -14, 24, 3, new SKColor(96, 102, 116));
        Box(canvas, -12, 20, 24, 3, new SKColor(96, 102, 116));
        using var cap = SKPath.ParseSvgPathData("M-12 -30A12 7 0 0 1 12 -30Z");
        Fill(canvas, cap, _white, new SKColor(120, 128, 146), -12, 12);
    }

    /// <summary>Torn pieces.</summary>
    public static void Debris(SKCanvas canvas, int seed)
    {
        var random = new Random(seed);
        foreach (var (x, y, radius) in (ReadOnlySpan<(float, float, float)>)[(-8, 6, 24), (22, -20, 11), (24, 20, 8), (-22, -26, 7)])
        {
            using var builder = new SKPathBuilder();
            const int Corners = 7;
            for (var i = 0; i < Corners; i++)
            {
                var (sin, cos) = MathF.SinCos((i + (0.6f * (float)random.NextDouble())) * MathF.Tau / Corners);
                var away = radius * (0.55f + (0.45f * (float)random.NextDouble()));
                if (i == 0)
                    builder.MoveTo(x + (cos * away), y + (sin * away));
                else
                    builder.LineTo(x + (cos * away), y + (sin * away));
            }
            builder.Close();
            using var piece = builder.Detach();
            var foil = random.Next(2) == 0 ? _gold : _silver;
            Fill(canvas, piece, foil, Shade(foil, 0.35f), x - radius, x + radius);
            using var torn = new SKPaint { Color = Shade(foil, 1.25f), IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 0.8f };
            canvas.DrawPath(piece, torn);
        }
    }

    /// <summary>A row of equal ones, or some of different kinds.</summary>
    public static void Group(SKCanvas canvas, bool isTrain)
    {
        string[] names = isTrain ? ["Starlink", "Starlink", "Starlink", "Starlink"] : ["GPS", "fallback_03", "Glonass"];
        for (var i = 0; i < names.Length; i++)
        {
            canvas.Save();
            var along = (i - ((names.Length - 1) / 2f)) / names.Length;
            canvas.Translate(along * 74, isTrain ? along * -58 : (i == 1 ? -18 : 16));
            canvas.Scale(isTrain ? 0.36f : 0.5f);
            Craft(canvas, Satellites[names[i]]);
            canvas.Restore();
        }
    }

    /// <summary>A traveller to other worlds, behind its large dish.</summary>
    public static void Probe(SKCanvas canvas)
    {
        canvas.RotateDegrees(-30);
        Line(canvas, 0, 8, 0, 44, _silver, 1.4f);
        Line(canvas, -10, 10, -40, 26, _silver, 1.4f);
        Line(canvas, 10, 10, 40, 26, _silver, 1.4f);
        Box(canvas, 33, 20, 9, 13, _gold);
        Box(canvas, -12, 2, 24, 14, _gold);
        Dish(canvas, 0, 0, 26);
    }

    /// <summary>A red cap, for the figure of the season.</summary>
    public static void Cap(SKCanvas canvas)
    {
        using var cloth = SKPath.ParseSvgPathData("M-30 22C-26 -14 -8 -34 14 -32C30 -30 38 -14 37 2C28 -8 22 -10 17 -8C24 2 28 12 28 22Z");
        Fill(canvas, cloth, new SKColor(226, 52, 52), new SKColor(140, 18, 24), -30, 37);
        using var fur = new SKPaint { Color = _white, IsAntialias = true };
        canvas.DrawRoundRect(-36, 18, 70, 15, 7.5f, 7.5f, fur);
        canvas.DrawCircle(37, 6, 8, fur);
    }

    private static void Body(SKCanvas canvas, Look look)
    {
        var (half, top) = (look.Width / 2, look.Height / 2);
        if (look.IsRound)
        {
            using var path = new SKPathBuilder();
            path.AddRoundRect(new SKRect(-half, -top, half, top), half * 0.8f, Math.Min(top, half) * 0.55f);
            using var round = path.Detach();
            Fill(canvas, round, Shade(look.Foil, 1.15f), Shade(look.Foil, 0.32f), -half, half);
            return;
        }
        Box(canvas, -half, -top, look.Width, look.Height, look.Foil);

        // Foil has folds.
        using var fold = new SKPaint { Color = SKColors.White.WithAlpha(60), IsAntialias = true, StrokeWidth = 0.7f };
        for (var i = 1; i < 4; i++)
            canvas.DrawLine(-half + 1, -top + (i * look.Height / 4), half - 1, -top + ((i - 0.4f) * look.Height / 4), fold);
    }

    private static void Panel(SKCanvas canvas, float from, float width, float height, float armFrom)
    {
        Line(canvas, armFrom, 0, from, 0, _silver, 1.6f);
        Cells(canvas, new SKRect(from, -height / 2, from + width, height / 2), _cells, Math.Max(2, (int)(width / 5)), Math.Max(2, (int)(height / 5)));
    }

    private static void Cells(SKCanvas canvas, SKRect area, SKColor colour, int columns, int rows)
    {
        using var shader = SKShader.CreateLinearGradient(new(area.Left, area.Top), new(area.Right, area.Bottom),
            [Shade(colour, 1.45f), Shade(colour, 0.75f)], null, SKShaderTileMode.Clamp);
        using var fill = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawRect(area, fill);
        using var line = new SKPaint { Color = SKColors.White.WithAlpha(70), IsAntialias = true, StrokeWidth = 0.5f };
        for (var i = 1; i < columns; i++)
            canvas.DrawLine(area.Left + (i * area.Width / columns), area.Top, area.Left + (i * area.Width / columns), area.Bottom, line);
        for (var i = 1; i < rows; i++)
            canvas.DrawLine(area.Left, area.Top + (i * area.Height / rows), area.Right, area.Top + (i * area.Height / rows), line);
        using var frame = new SKPaint { Color = _silver, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 0.9f };
        canvas.DrawRect(area, frame);
    }

    private static void Dish(SKCanvas canvas, float x, float y, float radius)
    {
        Line(canvas, x, y, x, y - (radius * 0.95f), _silver, 1.2f);
        using var builder = new SKPathBuilder();
        builder.AddOval(new SKRect(x - radius, y - (radius * 0.46f), x + radius, y + (radius * 0.46f)));
        using var bowl = builder.Detach();
        Fill(canvas, bowl, _white, new SKColor(112, 122, 144), x - radius, x + radius);
        using var rim = new SKPaint { Color = _white, IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1 };
        canvas.DrawPath(bowl, rim);
        Line(canvas, x, y, x, y - (radius * 0.7f), _dark, 1.2f);
        using var feed = new SKPaint { Color = _silver, IsAntialias = true };
        canvas.DrawCircle(x, y - (radius * 0.72f), 1.8f, feed);
    }

    private static void Box(SKCanvas canvas, float x, float y, float width, float height, SKColor colour)
    {
        using var builder = new SKPathBuilder();
        builder.AddRoundRect(new SKRect(x, y, x + width, y + height), 1.2f, 1.2f);
        using var box = builder.Detach();
        Fill(canvas, box, Shade(colour, 1.12f), Shade(colour, 0.45f), x, x + width);
    }

    private static void Fill(SKCanvas canvas, SKPath path, SKColor from, SKColor to, float left, float right)
    {
        using var shader = SKShader.CreateLinearGradient(new(left, 0), new(right, 0), [from, to], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    private static void Line(SKCanvas canvas, float x0, float y0, float x1, float y1, SKColor colour, float width)
    {
        using var paint = new SKPaint { Color = colour, IsAntialias = true, StrokeWidth = width, StrokeCap = SKStrokeCap.Round };
        canvas.DrawLine(x0, y0, x1, y1, paint);
    }

    private static SKColor Shade(SKColor colour, float by) =>
        new((byte)Math.Min(255, colour.Red * by), (byte)Math.Min(255, colour.Green * by), (byte)Math.Min(255, colour.Blue * by));
}
