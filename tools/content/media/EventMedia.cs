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


        // How much of the Moon goes into the shadow, in tenths.
        for (var i = 1; i < 10; i++)
        {
            var share = i / 10f;
            Write(NameOf(CalendarEventType.PartialLunarEclipse, share), it => ObjectPictures.PartialLunarEclipse(it, moon, share));
        }

        // Then they turn their night to us.
        foreach (var name in (string[])["Mercury", "Venus"])
        {
            var map = ObjectPictures.MapOf(files.Read, name, isClose: true);
            Write($"{CalendarEventType.InferiorSolarConjunction}-{name}", it => it.Globe(map, new(0), light: new(0.3f, 0.2f, -0.93f), ambient: 0.06f));
        }

        using var calendar = new SQLiteCalendarEventsDB(files.Read("catalogs/calendar_events.sqlite"));
        foreach (var (one, other) in calendar.GetEvents().Select(PairOf).OfType<(string, string)>().Distinct())
        {
            using var picture = new MediaPicture();

            // Of Venus and Mars the first is larger, of all others the second.
            var isFirstLarger = (one, other) is ("Venus", "Mars");
            var (left, right) = isFirstLarger ? (1.24f, 0.9f) : (0.9f, 1.24f);
            using var first = ObjectPictures.PaintPlanet(files.Read, one, 460).ToBitmap();
            using var second = ObjectPictures.PaintPlanet(files.Read, other, 460).ToBitmap();
            picture.Add(first, new(isFirstLarger ? -0.72f : -0.82f, 0.1f), left).Add(second, new(isFirstLarger ? 0.82f : 0.72f, -0.16f), right).Write(files, $"pair-{one}-{other}");
        }

        void Write(string id, Func<Painting, Painting> paint)
        {
            using var picture = new MediaPicture();
            using var painting = paint(new(Size)).ToBitmap();
            picture.Add(painting, default, 1.76f).Write(files, id);
        }
    }

    /// <param name="share">Of the Moon's width that is in the shadow.</param>
    public static string NameOf(CalendarEventType type, double share) =>
        FormattableString.Invariant($"event-{type}-{Math.Clamp((int)Math.Round(10 * share), 1, 9)}");

    /// <summary>The planets that meet, the nearer one to the Sun first.</summary>
    public static (string, string)? PairOf(CalendarEvent e) =>
        e.Objects is [{ Type: SkyObjectType.Planet } one, { Type: SkyObjectType.Planet } other]
            && ObjectPictures.PlanetName(one.Number) is { } first && ObjectPictures.PlanetName(other.Number) is { } second ? (first, second) : null;
}
