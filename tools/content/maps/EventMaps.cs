using System.Globalization;
using Ostrel.Service.Media;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using SkiaSharp;

namespace Ostrel.Content;

/// <summary>Draws for each eclipse and occultation where on Earth it can be seen: the zones that lie over the map, and a picture of both.</summary>
internal static class EventMaps
{
    public const string Folder = "event-maps";

    private const int Width = 1280, Height = 720;
    private const int Quality = 85;

    /// <summary>The only width for events that are more years away than these: there are many.</summary>
    private const int Middle = 640, NearYears = 3;

    private static readonly int[] _widths = [320, Middle, Width];

    [Step("event-maps", Reads = ["catalogs/calendar_events.sqlite", StyleColors.File], Writes = [Folder], Packages = [MapTiles.Shapes], EachYear = true,
        Code = ["astronomy", "math/time", "tools/content/calendar", "sky/events/eclipses"])]
    private static void Make(StepFiles files)
    {
        var colors = new StyleColors(files.Read(StyleColors.File));
        using var ground = Ground(colors, Path.Combine(files.Package(MapTiles.Shapes), "countries-50m.json"));
        using var smallGround = Resized(ground, Middle);
        using var calendar = new SQLiteCalendarEventsDB(files.Read("catalogs/calendar_events.sqlite"));
        Parallel.ForEach(calendar.GetEvents().Where(static it => it.Type.DependsOnPlace()), one =>
        {
            var zones = Zones(one).ToList();
            File.WriteAllText(files.Write($"{Folder}/{one.Id}.svg"), MapDrawing.Write(zones, colors));
            var isNear = Math.Abs(new AstroDate(one.StartDate, AstronomyTimeZoneInfo.Utc).Year - Places.Today.Year) <= NearYears;
            using var picture = Picture(zones, colors, isNear ? ground : smallGround, MiddleOf(one, zones));
            foreach (var width in isNear ? _widths : [Middle])
            {
                using var smaller = width == picture.Width ? null : Resized(picture, width);
                using var file = (smaller ?? picture).Encode(SKEncodedImageFormat.Jpeg, Quality);
                files.Write(string.Create(CultureInfo.InvariantCulture, $"{Folder}/{one.Id}-{width}.jpg"), file.AsSpan());
            }
        });
    }

    /// <summary>What the step has made: for each event its zones and its picture.</summary>
    public static IEnumerable<(string EventId, CalendarEventMediaType Type, MediaItem<ImageContent> Item)> Pictures(StepFiles files)
    {
        foreach (var drawing in Directory.EnumerateFiles(files.Read(Folder), "*.svg").Order(StringComparer.Ordinal))
        {
            var id = Path.GetFileNameWithoutExtension(drawing);
            yield return (id, CalendarEventMediaType.MapOverlay, ShippedPicture.Of($"{id}-overlay", Folder, [(drawing, MapDrawing.Side, MapDrawing.Side)]));
            yield return (id, CalendarEventMediaType.Map, ShippedPicture.Of($"{id}-map", Folder,
                _widths.Select(width => (File: $"{Path.ChangeExtension(drawing, null)}-{width}.jpg", width, width * Height / Width))
                    .Where(static it => File.Exists(it.File))));
        }
    }

    public static IEnumerable<Zone> Zones(CalendarEvent one)
    {
        var (begin, end) = (AstroDate.JDtoTDB(one.StartDate), AstroDate.JDtoTDB(one.EndDate));
        if (one.Type.IsSolarEclipse())
            return SolarZones.Of(begin, end, one.Type != CalendarEventType.PartialSolarEclipse);
        return one.Type.IsLunarEclipse() ? LunarZones.Of(begin, end, one.Type) : OccultationZones.Of(begin, end, one.Objects![^1].Number);
    }

    /// <summary>The whole width of the world, without the far north and south.</summary>
    private static SKBitmap Ground(StyleColors colors, string file)
    {
        using var shapes = new WorldShapes(file);
        var bitmap = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using var canvas = new SKCanvas(bitmap);
        new MapPainter(colors, shapes).Draw(canvas, Width, 0, Top(Width));
        return bitmap;
    }

    /// <param name="middle">What stands in the middle of the picture, in widths of the world.</param>
    private static SKBitmap Picture(List<Zone> zones, StyleColors colors, SKBitmap ground, double middle)
    {
        var bitmap = new SKBitmap(ground.Info);
        using var canvas = new SKCanvas(bitmap);
        var left = (int)Math.Round((middle - 0.5) * ground.Width);
        foreach (var world in (int[])[-1, 0, 1])
        {
            canvas.Save();
            canvas.Translate((world * ground.Width) - left, 0);
            canvas.ClipRect(new SKRect(0, 0, ground.Width, ground.Height));
            canvas.DrawBitmap(ground, 0, 0, SKSamplingOptions.Default);
            canvas.Translate(0, -Top(ground.Width));
            MapDrawing.Draw(canvas, zones, colors, ground.Width);
            canvas.Restore();
        }
        return bitmap;
    }

    /// <summary>Of where most is seen, such as the path of a total eclipse: also those who see only the middle of the picture see all of it.</summary>
    public static double MiddleOf(CalendarEvent one, List<Zone> zones)
    {
        if (one.Type.IsLunarEclipse())
            return LunarZones.Middle(AstroDate.JDtoTDB(one.StartDate), AstroDate.JDtoTDB(one.EndDate));

        // What lies north or south of the picture doesn't count.
        var places = (zones.FindLast(static zone => zone.Lines.Count > 0)?.Lines ?? [])
            .SelectMany(static line => line).Where(static place => Math.Abs(place.Y - 0.5) * 2 * Width < Height)
            .Select(static place => place.X - Math.Floor(place.X)).Order().ToList();
        if (places.Count == 0)
            return 0.5;

        // Opposite the widest gap.
        var (from, to) = places.Zip(places.Skip(1).Append(places[0] + 1)).MaxBy(static gap => gap.Second - gap.First);
        return ((from + to) / 2 % 1) is var gap && gap < 0.5 ? gap + 0.5 : gap - 0.5;
    }

    private static SKBitmap Resized(SKBitmap picture, int width) =>
        picture.Resize(new SKSizeI(width, width * Height / Width), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));

    /// <summary>What the picture leaves out in the north.</summary>
    private static int Top(int width) => width * (Width - Height) / Width / 2;
}
