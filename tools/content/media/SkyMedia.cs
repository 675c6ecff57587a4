using System.Numerics;
using System.Text.RegularExpressions;
using Ostrel.Sky;
using Ostrel.SQLite;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Pictures of what stands among the stars: constellations, deep-sky objects and the radiants of meteor showers.</summary>
internal static class SkyMedia
{
    private const string Catalogue = "catalogs/sky_objects.sqlite";

    // The longer axis of a deep-sky object, in halves of the height.
    private const float ObjectSide = 1.5f;

    private const string Pleiades = "Pleiades";

    // What the eye sees on a good night.
    private const double Faintest = 6;

    // Of a figure behind meteors, whose picture is two halves high; and how far from the middle they may come from.
    private const float LargestFigure = 0.95f;

    private static readonly Vector2 _radiantReach = new(1.4f, 0.8f);

    private static readonly SKColor _line = new(111, 159, 224, 150), _drawing = new(168, 196, 240), _behindMeteors = new(116, 144, 196);

    /// <summary>They have an article each. In a list of those thin lines on black would be nothing but black: it shows them in a blue sky.</summary>
    private static readonly string[] _withArticle = ["Perseids", "Geminids"];

    /// <summary>Showers called after another constellation than that in which their radiant lies.</summary>
    private static readonly Dictionary<string, string> _namesakes = new()
    {
        ["Perseids"] = "Per",
        ["Lyrids"] = "Lyr",
        ["kappaCygnids"] = "Cyg",
        ["ComaeBerenicids"] = "Com",
        ["etaEridanids"] = "Eri",
        ["alphaMonocerotids"] = "Mon",
        ["Phoenicids"] = "Phe",
        ["OctoberCamelopardalids"] = "Cam",
    };

    private sealed class Place
    {
        public string? Tag { get; set; }
        public double Ra { get; set; }
        public double Dec { get; set; }
        public double? ImageRa { get; set; }
        public double? ImageDec { get; set; }
        public double? ImageScale { get; set; }
    }

    private sealed class Cloud
    {
        public string? Tag { get; set; }
        public double Ra { get; set; }
        public double Dec { get; set; }

        /// <summary>Minutes of arc.</summary>
        public double Size { get; set; }
        public DeepSpaceType Type { get; set; }

        /// <summary>Its numbers, as JSON.</summary>
        public string? Catalogues { get; set; }
    }

    private sealed class Shower
    {
        public string Tag { get; set; } = "";

        /// <summary>Of the radiant, in hours and degrees.</summary>
        public double Ra { get; set; }
        public double Dec { get; set; }

        /// <summary>The constellation in which it lies.</summary>
        public string Figure { get; set; } = "";
    }

    private sealed class Pair
    {
        public string Tag { get; set; } = "";
        public int A { get; set; }
        public int B { get; set; }
    }

    /// <param name="Ra">Hours.</param>
    private sealed record Light(int Id, double Ra, double Dec, Vector3 Direction, double Magnitude, double Bv)
    {
        public (Vector2, double, double) At(Vector2 place) => (place, Magnitude, Bv);
    }

    [Step("media-figures", Reads = ["tables/stars.tsv", Catalogue, "Constellations/Sprites"], Writes = [MediaPicture.Folder],
        Code = ["tools/content/catalogue/FigureFrame.cs", "tools/content/catalogue/StarTable.cs", "tools/content/stars/StarEpoch.cs"])]
    private static void Figures(StepFiles files)
    {
        var stars = Stars(files);
        using var db = new SQLiteConnection(files.Read(Catalogue), readOnly: true);
        var lines = Lines(db).ToLookup(static pair => pair.Tag);
        var drawings = files.Read("Constellations/Sprites");
        var figures = db.Query<Place>("SELECT l10nTag AS Tag, ra AS Ra, dec AS Dec, imageRa AS ImageRa, "
            + "imageDec AS ImageDec, imageScale AS ImageScale FROM constellation WHERE l10nTag IS NOT NULL AND imageScale IS NOT NULL");
        var byNumber = stars.ToDictionary(static star => star.Id);
        var bright = stars.FindAll(static star => star.Magnitude < Faintest);
        Parallel.ForEach(figures.DistinctBy(static figure => figure.Tag), figure =>
        {
            var frame = new FigureFrame(figure.ImageRa!.Value, figure.ImageDec!.Value, figure.ImageScale!.Value / 4);
            using var picture = new MediaPicture();
            if (Path.Combine(drawings, figure.Tag + ".data.png") is var drawing && File.Exists(drawing))
                using (var light = Tinted(drawing, _drawing))
                    picture.Add(light, default, 2, SKBlendMode.Screen);
            Draw(picture.Canvas, lines[figure.Tag!], star => frame.Place(byNumber[star].Ra, byNumber[star].Dec));
            picture.AddStars(bright.Select(star => star.At(frame.Place(star.Ra, star.Dec))), Faintest);
            picture.Write(files, "figure-" + figure.Tag);
        });
    }

    // Arc minutes, and halves of the card's height.
    private const double CurtainSize = 90;
    private const float CurtainSide = 5.5f;

    [Step("media-deep-sky", Reads = ["tables/stars.tsv", DeepStarTiles.Path, Catalogue, "Search/DSO"], Writes = [MediaPicture.Folder],
        Code = ["tools/content/catalogue/StarTable.cs", "tools/content/stars/StarEpoch.cs"])]
    private static void DeepSky(StepFiles files)
    {
        var stars = Stars(files);
        List<Light> deep = [.. stars, .. StarTable.Deep(files.Read(DeepStarTiles.Path))
            .Select(static star => new Light(0, star.Ra / 15, star.Dec, star.Direction, star.Magnitude, star.Bv))];
        var folder = files.Read("Search/DSO");
        using var db = new SQLiteConnection(files.Read(Catalogue), readOnly: true);
        var painted = db.Query<Cloud>("""
            SELECT l10nTag AS Tag, ra AS Ra, dec AS Dec, majorSize AS Size, deepSpaceType AS Type,
                deepSpaceCatalogs AS Catalogues FROM deepSpace WHERE majorSize IS NOT NULL
            """).Select(it => (Cloud: it, Tag: TagsOf(it.Tag, it.Catalogues).FirstOrDefault(tag => File.Exists(Path.Combine(folder, tag + ".png")))))
            .Where(static it => it.Tag != null).GroupBy(static it => it.Tag, static it => it.Cloud);
        Parallel.ForEach(painted, it =>
        {
            // The Horsehead is dark: its card shows the part of the glowing curtain in which it stands.
            var isHorsehead = it.Key == "HorseheadNebula";
            var cloud = it.MaxBy(static one => one.Size)!;
            var radius = double.DegreesToRadians((isHorsehead ? CurtainSize : cloud.Size) / 120);
            var side = isHorsehead ? CurtainSide : ObjectSide;
            var window = new SkyWindow(cloud.Ra, cloud.Dec, Math.Tan(radius) / side * 2);

            // A globular cluster is painted with all its stars. The Coathanger and M73 are nothing but the pattern of theirs.
            var isPattern = it.Key is "Coathanger" or "M73";
            var isOpen = !isPattern && it.Key != Pleiades && cloud.Type is DeepSpaceType.OpenStarCluster or DeepSpaceType.StarCluster
                or DeepSpaceType.StellarAssociation or DeepSpaceType.ClusterAssociatedWithNebulosity;
            var near = (isOpen ? deep : stars).Where(star => window.Contains(star.Direction)).Select(star => star.At(window.Place(star.Direction)))
                .Where(seen => cloud.Type != DeepSpaceType.GlobularStarCluster || seen.Item1.Length() > ObjectSide / 2).ToList();
            if (isPattern && near.Count == 0)
                return;
            using var picture = new MediaPicture();

            // All stars of an open one, however faint they are; of those that are wider than two degrees some hundred.
            var members = near.Where(static seen => seen.Item1.Length() < ObjectSide / 2).Select(static seen => seen.Item2).Order();
            picture.AddStars(near, !isOpen ? 10 : cloud.Size > 120 ? Math.Clamp(members.Skip(130).FirstOrDefault(13), 10, 13) : 13);
            if (!isPattern)
                using (var light = Unrooted(Path.Combine(folder, (isHorsehead ? "IC434" : it.Key) + ".png"),
                    gain: cloud.Type == DeepSpaceType.OpenStarCluster ? 2 : 1))
                    // That of the Double Cluster shows one of the two, not both together.
                    foreach (var one in it.First() == cloud ? [cloud] : it.Where(one => one != cloud))
                        picture.Add(light, one == cloud ? default : window.Place(SkyWindow.Direction(one.Ra, one.Dec)),
                            (float)(side * one.Size / cloud.Size), SKBlendMode.Screen);
            picture.Write(files, "deep-sky-" + it.Key);
        });
    }

    /// <summary>By which the picture of a deep-sky object may be called.</summary>
    public static IEnumerable<string> TagsOf(string? tag, string? catalogues)
    {
        return new[] { tag, Numbered("M"), Numbered("NGC"), Numbered("IC") }.OfType<string>();

        string? Numbered(string catalogue) =>
            catalogues != null && Regex.Match(catalogues, $"\"{catalogue}\":(\\d+)") is { Success: true } number ? catalogue + number.Groups[1].Value : null;
    }

    [Step("media-showers", Reads = ["tables/stars.tsv", Catalogue, "Constellations/Sprites"], Writes = [MediaPicture.Folder],
        Code = ["tools/content/catalogue/FigureFrame.cs", "tools/content/catalogue/StarTable.cs", "tools/content/stars/StarEpoch.cs"])]
    private static void Showers(StepFiles files)
    {
        var stars = Stars(files);
        var drawings = files.Read("Constellations/Sprites");
        using var db = new SQLiteConnection(files.Read(Catalogue), readOnly: true);
        var figures = db.Query<Place>("SELECT l10nTag AS Tag, imageRa AS ImageRa, imageDec AS ImageDec, imageScale AS ImageScale "
            + "FROM constellation WHERE constellationType = 0").DistinctBy(static figure => figure.Tag).ToDictionary(static figure => figure.Tag!);
        var bright = stars.FindAll(static star => star.Magnitude < Faintest);
        using var sky = SKShader.CreateLinearGradient(default, new(0, MediaPicture.Height),
            [new SKColor(14, 22, 56), new SKColor(58, 92, 150)], null, SKShaderTileMode.Clamp);
        using var dusk = new SKPaint { Shader = sky };
        Parallel.ForEach(db.Query<Shower>("""
            SELECT m.l10nTag AS Tag, m.ra AS Ra, m.dec AS Dec, c.l10nTag AS Figure FROM meteor m JOIN constellation c ON c.id = m.constellationId
            """), shower =>
        {
            var figure = figures[_namesakes.GetValueOrDefault(shower.Tag, shower.Figure)];
            var frame = new FigureFrame(figure.ImageRa!.Value, figure.ImageDec!.Value, figure.ImageScale!.Value / 4);

            // So large that the radiant is in the picture too.
            var radiant = frame.Place(shower.Ra, shower.Dec);
            var scale = Math.Min(LargestFigure, Math.Min(_radiantReach.X / Math.Abs(radiant.X), _radiantReach.Y / Math.Abs(radiant.Y)));
            Paint("shower-", isArticle: false);
            if (_withArticle.Contains(shower.Tag))
                Paint("news-", isArticle: true);

            void Paint(string kind, bool isArticle)
            {
                using var picture = new MediaPicture();
                if (isArticle)
                    picture.Canvas.DrawPaint(dusk);
                using (var light = Tinted(Path.Combine(drawings, figure.Tag + ".data.png"), _behindMeteors))
                    picture.Add(light, default, 2 * scale, SKBlendMode.Screen);
                picture.AddStars(bright.Select(star => star.At(frame.Place(star.Ra, star.Dec) * scale)), Faintest);
                DrawMeteors(picture.Canvas, radiant * scale, shower.Tag.Length, widest: isArticle ? 18 : 7);
                picture.Write(files, kind + shower.Tag);
            }
        });
    }

    /// <summary>They come from the radiant, and the farther away they are, the longer they look.</summary>
    private static void DrawMeteors(SKCanvas canvas, Vector2 radiant, int seed, float widest)
    {
        const int Count = 13;
        const float Length = 1.7f;
        var random = new Random(seed);
        using var streak = new SKPaint { IsAntialias = true, BlendMode = SKBlendMode.Screen };
        for (var i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos((i + (0.7f * random.NextSingle())) * MathF.Tau / Count);
            var from = 0.3f + (1.3f * random.NextSingle());
            var (way, light) = (new Vector2(cos, sin), 0.35f + (0.65f * random.NextSingle()));
            var (begin, end) = (MediaPicture.Pixel(radiant + (way * from)), MediaPicture.Pixel(radiant + (way * from * Length)));

            // Green where it begins to glow, white where it is hottest, with a soft light round it.
            foreach (var (width, share) in ((float, float)[])[(widest * 2.5f, 0.18f), (widest, 1)])
            {
                var alpha = (byte)(255 * light * share);
                using var glow = SKShader.CreateLinearGradient(begin, end,
                    [new SKColor(120, 220, 170, 0), new SKColor(150, 235, 200, (byte)(alpha / 2)), new SKColor(250, 252, 255, alpha)],
                    [0, 0.55f, 1], SKShaderTileMode.Clamp);
                streak.Shader = glow;
                using var soft = widest > 7 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, width / 5) : null;
                streak.MaskFilter = soft;
                var half = width * light / 2;
                var aside = new SKPoint(sin * half, cos * half);
                using var shape = new SKPathBuilder();
                shape.MoveTo(begin);
                shape.LineTo(end + aside);
                shape.ArcTo(new SKPoint(half, half), 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, end - aside);
                shape.Close();
                using var path = shape.Detach();
                canvas.DrawPath(path, streak);
            }
        }
    }

    private static List<Light> Stars(StepFiles files) => new StarTable(files.Read("tables/stars.tsv")).Stars
        .Select(static star => new Light(star.Id, star.Ra / 15, star.Dec, star.Direction, star.Magnitude, star.Bv)).ToList();

    private static List<Pair> Lines(SQLiteConnection db) => db.Query<Pair>("""
        SELECT c.l10nTag AS Tag, p.star1Id AS A, p.star2Id AS B FROM star_pair p
        JOIN constellation c ON c.id = p.constellationId WHERE c.l10nTag IS NOT NULL
        """);

    private static void Draw(SKCanvas canvas, IEnumerable<Pair> lines, Func<int, Vector2> place)
    {
        using var line = new SKPaint { Color = _line, IsAntialias = true, StrokeWidth = 2 };
        foreach (var pair in lines)
            if ((place(pair.A), place(pair.B)) is var (from, to) && from.Length() < 4 && to.Length() < 4)
                canvas.DrawLine(MediaPicture.Pixel(from), MediaPicture.Pixel(to), line);
    }

    /// <summary>A grey picture as light of one colour.</summary>
    private static SKBitmap Tinted(string file, SKColor colour)
    {
        using var source = SKBitmap.Decode(file);
        var light = new SKBitmap(source.Width, source.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(light);
        using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate) };
        canvas.DrawBitmap(source, 0, 0, SKSamplingOptions.Default, paint);
        return light;
    }

    /// <summary>The sky multiplies these pictures by their own brightest channel, and so does this.</summary>
    /// <param name="gain">For what would be too faint then.</param>
    private static SKBitmap Unrooted(string file, int gain)
    {
        using var root = SKBitmap.Decode(file);
        var light = new SKBitmap(root.Width, root.Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        light.Pixels = Array.ConvertAll(root.Pixels, c =>
        {
            var most = Math.Min(255, gain * Math.Max(c.Red, Math.Max(c.Green, c.Blue)));
            return new SKColor((byte)(c.Red * most / 255), (byte)(c.Green * most / 255), (byte)(c.Blue * most / 255));
        });
        return light;
    }
}
