/*
 * Paints two JPEG pictures that share one sky, one set of stars and one landscape. Make reads the
 * constellation's frame and the star table once, then hands Paint a callback for what differs: the
 * Milky Way and the drawn figure, or a glow and the Moon. Paint lays the air first, runs the
 * callback, and puts the country on top, so that the hills hide whatever the sky drew below them.
 * Places in the sky are counted in halves of the picture's height from its middle, with y upwards,
 * and Pixel turns them into pixels; the country is drawn in pixels directly.
 */
using System.Numerics;
using Ostrel.Sky;
using Ostrel.SQLite;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Pictures for the pages of the first start: Orion and the Moon over one and the same country at night.</summary>
internal static class IntroPictures
{
    private const string Folder = "Textures/Interface/Intro/var0", Catalogue = "catalogs/sky_objects.sqlite", Drawings = "Constellations/Sprites";
    private const int Width = 1280, Height = 720, Quality = 88;

    private const string Figure = "Ori";

    // Half of the figure's square, and where its middle stands, in halves of the picture's height from its middle.
    private const float FigureHalf = 0.62f;
    /// <summary>
    /// Both the limit for stars that are loaded and the zero point of their light in AddStar.
    /// </summary>
    private const double Faintest = 6.2;

    private static readonly Vector2 _figure = new(0.22f, 0.3f);
    private static readonly SKColor _zenith = new(7, 10, 18), _sky = new(14, 22, 44), _dusk = new(66, 98, 140);
    private static readonly SKColor _farHills = new(18, 26, 50), _nearHills = new(8, 11, 20), _lamp = new(255, 196, 107), _drawing = new(150, 186, 240);

    /// <summary>
    /// The query's aliases match these property names; rename them together.
    /// </summary>
    private sealed class Frame
    {
        public double Ra { get; set; }
        public double Dec { get; set; }
        public double Scale { get; set; }
    }

    [Step("intro", Reads = ["tables/stars.tsv", Catalogue, Drawings, "Textures/MilkyWay", ObjectPictures.Moons], Writes = [Folder],
        Code = ["tools/content/catalogue/FigureFrame.cs", "tools/content/catalogue/StarTable.cs", "tools/content/stars/StarEpoch.cs",
            "tools/content/milky-way/Galactic.cs", "tools/content/objects/Painting.cs"])]
    private static void Make(StepFiles files)
    {
        using var db = new SQLiteConnection(files.Read(Catalogue), readOnly: true);
        // Single throws unless exactly one constellation has this tag.
        var frame = db.Query<Frame>("SELECT imageRa AS Ra, imageDec AS Dec, imageScale AS Scale FROM constellation WHERE l10nTag = ?", Figure)
            .Select(static it => new FigureFrame(it.Ra, it.Dec, it.Scale / 4)).Single();
        // Place gives a position within the figure's square, which is then scaled and moved to
        // where the drawing stands, so stars and lines coincide. Dividing by 15 turns degrees into
        // hours. The list is kept because both pictures use it.
        var stars = new StarTable(files.Read("tables/stars.tsv")).Stars.Where(static star => star.Magnitude < Faintest)
            .Select(star => (Place: _figure + (FigureHalf * frame.Place(star.Ra / 15, star.Dec)), star.Magnitude, star.Bv)).ToList();

        Paint(files, "place", canvas =>
        {
            AddMilkyWay(canvas, frame, Path.Combine(files.Read("Textures/MilkyWay"), "Band.png"));
            using var drawing = SKBitmap.Decode(Path.Combine(files.Read(Drawings), Figure + ".data.png"));
            // Modulate multiplies the drawing by the tint, so its black stays black, and Screen
            // then leaves the sky behind black unchanged.
            using var tint = SKColorFilter.CreateBlendMode(_drawing, SKBlendMode.Modulate);
            using var light = new SKPaint { BlendMode = SKBlendMode.Screen, ColorFilter = tint, Color = SKColors.White.WithAlpha(150) };
            Draw(canvas, drawing, _figure, FigureHalf, light);

            // Its lines glow.
            using var soft = SKImageFilter.CreateBlur(7, 7);
            (light.ImageFilter, light.Color) = (soft, SKColors.White);
            // The second pass lays the blurred drawing at full strength over the sharp one, which
            // had an alpha of 150.
            Draw(canvas, drawing, _figure, FigureHalf, light);
            stars.ForEach(star => AddStar(canvas, star.Place, star.Magnitude, star.Bv));
        });
        Paint(files, "moon", canvas =>
        {
            var map = ObjectPictures.MapOf(files.Read, "Moon", isClose: true);
            using var moon = new Painting(420).Moon(map, Vector3.Normalize(new(0.6f, 0.15f, 0.75f))).ToBitmap();
            // Adding 1.5 dims the stars beside the Moon: those of magnitude 4.7 and fainter drop
            // out.
            stars.ForEach(star => AddStar(canvas, star.Place, star.Magnitude + 1.5, star.Bv));
            using var glow = SKShader.CreateRadialGradient(Pixel(_figure), 360, [new(190, 206, 240, 70), new(190, 206, 240, 0)], SKShaderTileMode.Clamp);
            using var light = new SKPaint { Shader = glow, BlendMode = SKBlendMode.Screen };
            canvas.DrawPaint(light);
            using var plain = new SKPaint();
            // The Moon comes last and with normal blending, so that its opaque parts cover stars
            // and glow instead of mixing with them.
            Draw(canvas, moon, _figure, 0.3f, plain);
        });
    }

    private static void Paint(StepFiles files, string name, Action<SKCanvas> sky)
    {
        using var bitmap = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(bitmap);
        // The last stop is at 0.92, so from about row 662 downwards the colour stays that of dusk.
        using var air = SKShader.CreateLinearGradient(default, new(0, Height), [_zenith, _sky, _dusk], [0, 0.55f, 0.92f], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = air };
        canvas.DrawPaint(paint);
        sky(canvas);
        AddCountry(canvas);
        using var file = bitmap.Encode(SKEncodedImageFormat.Jpeg, Quality);
        files.Write($"{Folder}/{name}.jpg", file.AsSpan());
    }

    /// <summary>
    /// Both axes are scaled by the height, which keeps squares square; x therefore runs to about
    /// 1.78 at the sides. The place (0.22, 0.3) becomes pixel (719.2, 252).
    /// </summary>
    private static SKPoint Pixel(Vector2 place) => new((Width + (place.X * Height)) / 2, Height * (1 - place.Y) / 2);

    private static void Draw(SKCanvas canvas, SKBitmap square, Vector2 middle, float half, SKPaint paint)
    {
        using var image = SKImage.FromBitmap(square);
        // As y points upwards in places but downwards in pixels, the upper left corner is at
        // -half, +half.
        var (from, to) = (Pixel(middle + new Vector2(-half, half)), Pixel(middle + new Vector2(half, -half)));
        canvas.DrawImage(image, new SKRect(from.X, from.Y, to.X, to.Y), new SKSamplingOptions(SKCubicResampler.Mitchell), paint);
    }

    /// <summary>Faint ones drown in the light above the horizon.</summary>
    private static void AddStar(SKCanvas canvas, Vector2 place, double magnitude, double bv)
    {
        const float Extinct = -0.75f;
        // Magnitudes above the limit, less 2.5 for each unit below the middle. Magnitude 2 at y =
        // -0.4 gives 4.2 - 1 = 3.2: a radius of 2.3, an alpha capped at 255, and a halo.
        var light = (float)(Faintest - magnitude) - (2.5f * Math.Max(0, -place.Y));
        if (light <= 0 || place.Y < Extinct || Math.Abs(place.X) > 2 || place.Y > 1.1f)
            return;
        var (at, shown, radius) = (Pixel(place), SkyUtils.ColorFromBV((float)bv), 0.7f + (0.5f * light));
        var tint = new SKColor((byte)(255 * shown.R), (byte)(255 * shown.G), (byte)(255 * shown.B));
        using var dot = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Screen, Color = tint.WithAlpha((byte)Math.Min(255, 70 + (60 * light))) };
        canvas.DrawCircle(at, radius, dot);
        if (light < 3)
            return;
        using var halo = SKShader.CreateRadialGradient(at, radius * 5, [tint.WithAlpha(80), tint.WithAlpha(0)], SKShaderTileMode.Clamp);
        // The dot's paint serves again. Its alpha also scales the shader, but is at least 250 once
        // light has reached 3.
        dot.Shader = halo;
        canvas.DrawCircle(at, radius * 5, dot);
    }

    /// <summary>The band as it passes the figure, laid pixel by pixel: its own picture is a map.</summary>
    private static void AddMilkyWay(SKCanvas canvas, FigureFrame frame, string file)
    {
        // Only every second pixel each way is worked out; the result is stretched over the whole
        // picture at the end.
        const int Step = 2;
        using var band = SKBitmap.Decode(file);
        using var light = new SKBitmap(Width / Step, Height / Step, SKColorType.Rgba8888, SKAlphaType.Opaque);
        // Three axes at right angles: the products of a direction with them are its galactic
        // coordinates, from which latitude and longitude follow.
        var (pole, centre) = (World(0, 90), World(0, 0));
        var along = World(90, 0);
        var turn = QuaternionD.LookRotation(SkyUtils.RaDecToWorld(frame.Ra, frame.Dec));
        var (source, shown) = (band.Pixels, light.Pixels);
        for (var y = 0; y < light.Height; y++)
            for (var x = 0; x < light.Width; x++)
            {
                var place = new Vector2(((x * Step * 2f) - Width) / Height, 1 - (y * Step * 2f / Height));
                // Undoes the placing of the stars in Make, then scales to a ray whose depth is 1,
                // which turn points at the frame's middle.
                var seen = (place - _figure) / FigureHalf * (float)frame.Tangent;
                var direction = (turn * new Vector3D(seen.X, seen.Y, 1)).Normalized;
                var latitude = double.RadiansToDegrees(Math.Asin(Vector3D.Dot(direction, pole)));
                var longitude = double.RadiansToDegrees(Math.Atan2(Vector3D.Dot(direction, along), Vector3D.Dot(direction, centre)));
                // The map's height spans 45 degrees: latitude 22.5 is its top, 0 its middle.
                // Directions outside it add no light.
                var row = (int)((0.5 - (latitude / 45)) * band.Height);
                if (row < 0 || row >= band.Height)
                    continue;
                // Longitude falls from left to right: 180 is column 0, 0 the middle. The remainder
                // brings -180, which would be one column too far, back to 0.
                var column = (int)((180 - longitude) / 360 * band.Width) % band.Width;
                // The band fades towards the horizon: nothing at y = -0.8, 0.45 at -0.2, and 0.9
                // from 0.4 upwards.
                var (its, fade) = (source[(row * band.Width) + column], Math.Clamp((place.Y + 0.8f) / 1.2f, 0, 1) * 0.9f);
                shown[(y * light.Width) + x] = new((byte)(its.Red * fade), (byte)(its.Green * fade), (byte)(its.Blue * fade));
            }

        // Pixels hands out a copy, so the changed array must be set back.
        light.Pixels = shown;
        using var image = SKImage.FromBitmap(light);
        using var screen = new SKPaint { BlendMode = SKBlendMode.Screen };
        canvas.DrawImage(image, new SKRect(0, 0, Width, Height), new SKSamplingOptions(SKFilterMode.Linear), screen);

        static Vector3D World(double longitude, double latitude)
        {
            var (ra, dec) = Galactic.ToEquator(longitude, latitude);
            return SkyUtils.RaDecToWorld(ra / 15, dec);
        }
    }

    /// <summary>Hills, some firs, and a house where somebody is still up.</summary>
    private static void AddCountry(SKCanvas canvas)
    {
        Fill(_farHills, x => 622 + (12 * MathF.Sin(x / 170)) + (7 * MathF.Sin((x / 71) + 1)));
        Fill(_nearHills, Near);
        using var dark = new SKPaint { Color = _nearHills, IsAntialias = true };
        foreach (var (x, height) in new[] { (196, 34), (214, 46), (231, 28), (262, 38), (1072, 44), (1092, 58), (1113, 36), (1131, 48), (1190, 26) })
        {
            // The foot sinks 4 pixels below the hill's line, so that no gap shows on a slope; the
            // tip still stands height above it.
            var (ground, half) = (Near(x) + 4, height / 5f);
            Shape(dark, [new(x, ground - 4 - height), new(x - half, ground), new(x + half, ground)]);
        }

        const float House = 968;
        var floor = Near(House);
        Shape(dark, [new(House - 24, floor + 4), new(House - 24, floor - 20), new(House, floor - 38), new(House + 24, floor - 20), new(House + 24, floor + 4)]);
        // Centred on the window and drawn after the house, so that the wall is lit too.
        using var glow = SKShader.CreateRadialGradient(new(House, floor - 12), 46, [_lamp.WithAlpha(110), _lamp.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var light = new SKPaint { Shader = glow, BlendMode = SKBlendMode.Screen };
        canvas.DrawCircle(House, floor - 12, 46, light);
        using var window = new SKPaint { Color = _lamp };
        canvas.DrawRect(House - 5, floor - 17, 10, 11, window);

        // Hill, firs and house all take their ground from here, so they move together when it
        // changes.
        static float Near(float x) => 664 + (13 * MathF.Sin((x / 240) + 2)) + (5 * MathF.Sin(x / 90));

        void Fill(SKColor colour, Func<float, float> top)
        {
            using var paint = new SKPaint { Color = colour, IsAntialias = true };
            // 321 points, 4 pixels apart, reach exactly from 0 to 1280; the two lower corners
            // close the area.
            Shape(paint, [new(0, Height), .. Enumerable.Range(0, (Width / 4) + 1).Select(i => new SKPoint(i * 4, top(i * 4))), new(Width, Height)]);
        }

        void Shape(SKPaint paint, SKPoint[] corners)
        {
            using var builder = new SKPathBuilder();
            builder.AddPoly(corners, close: true);
            using var path = builder.Detach();
            canvas.DrawPath(path, paint);
        }
    }
}
