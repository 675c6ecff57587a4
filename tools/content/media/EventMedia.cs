using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Pictures of events that show more than one object looks like: phases, eclipses, seasons, and planets that meet.</summary>
internal static class EventMedia
{
    /// <summary>Of the Moon, from new to new.</summary>
    public const int Phases = 24;

    private const int Size = 640;

    [Step("media-events", Reads = [ObjectPictures.Planets, ObjectPictures.Moons, "catalogs/calendar_events.sqlite"], Writes = [MediaPicture.Folder],
        Code = ["tools/content/objects", "tools/content/pictures/Noise.cs"])]
    private static void Make(StepFiles files)
    {
        var moon = ObjectPictures.MapOf(files.Read, "Moon", isClose: true);
        var sun = ObjectPictures.MapOf(files.Read, "Sun", isClose: true);
        var earth = ObjectPictures.MapOf(files.Read, "Earth", isClose: true);
        for (var i = 0; i < Phases; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Phases);
            Write($"phase-{i}", it => it.Moon(moon, new(sin, 0, -cos)));
        }
        foreach (var (type, paint) in ObjectPictures.Eclipses(moon, sun, earth))
            Write("event-" + type, paint);

        using var calendar = new SQLiteCalendarEventsDB(files.Read("catalogs/calendar_events.sqlite"));
        foreach (var (one, other) in calendar.GetEvents().Select(PairOf).OfType<(string, string)>().Distinct())
        {
            using var picture = new MediaPicture();
            using var first = ObjectPictures.PaintPlanet(files.Read, one, 460).ToBitmap();
            using var second = ObjectPictures.PaintPlanet(files.Read, other, 340).ToBitmap();
            picture.Add(first, new(-0.72f, 0.1f), 1.24f).Add(second, new(0.82f, -0.16f), 0.9f).Write(files, $"pair-{one}-{other}");
        }

        void Write(string id, Func<Painting, Painting> paint)
        {
            using var picture = new MediaPicture();
            using var painting = paint(new(Size)).ToBitmap();
            picture.Add(painting, default, 1.76f).Write(files, id);
        }
    }

    /// <summary>The planets that meet, the nearer one to the Sun first.</summary>
    public static (string, string)? PairOf(CalendarEvent e) =>
        e.Objects is [{ Type: SkyObjectType.Planet } one, { Type: SkyObjectType.Planet } other]
            && ObjectPictures.PlanetName(one.Number) is { } first && ObjectPictures.PlanetName(other.Number) is { } second ? (first, second) : null;
}
