using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Pictures of events that show more than one object looks like: phases, eclipses, seasons, and planets that meet.</summary>
internal static class EventMedia
{
    /// <summary>Of the Moon, from new to new.</summary>
    public const int Phases = 24;

    private const int Size = 640;

    /// <summary>Of the width of two planets: a square card shows no more.</summary>
    private const float Half = 1.3f;
    private const string InDecember = "-December";

    /// <summary>The north of the Moon is in the shadow, else its south.</summary>
    public const string OfNorth = "-North";

    /// <summary>Both planets are nearer to the Sun than the Earth, or both farther away.</summary>
    public const string Inside = "-Inside", Outside = "-Outside";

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
            if (type is not (CalendarEventType.PartialLunarEclipse or CalendarEventType.PartialSolarEclipse))
                Write("event-" + type, paint);
        Write($"event-{CalendarEventType.Solstice}{InDecember}", it => ObjectPictures.Solstice(it, earth, isNorthLit: false));
        for (var tenth = 1; tenth < 10; tenth++)
        {
            var share = tenth / 10f;
            Write($"event-{CalendarEventType.PartialLunarEclipse}-{tenth}", it => ObjectPictures.PartialLunarEclipse(it, moon, share));
            Write($"event-{CalendarEventType.PartialLunarEclipse}-{tenth}{OfNorth}", it => ObjectPictures.PartialLunarEclipse(it, moon, share, isNorth: true));
            Write($"event-{CalendarEventType.PartialSolarEclipse}-{tenth}", it => ObjectPictures.PartialSolarEclipse(it, sun, share));
        }
        foreach (var name in (string[])["Mercury", "Venus"])
        {
            var map = ObjectPictures.MapOf(files.Read, name, isClose: true);

            // Nearest to us they turn their night to us; farthest from the Sun half of the day.
            Write($"event-{CalendarEventType.InferiorSolarConjunction}-{name}", it => Lit(it, new(0.45f, 0.25f, -0.86f)));
            Write($"event-{CalendarEventType.Elongation}-{name}-East", it => Lit(it, Vector3.UnitX));
            Write($"event-{CalendarEventType.Elongation}-{name}-West", it => Lit(it, -Vector3.UnitX));

            Painting Lit(Painting it, Vector3 light) => it.Globe(map, new(0), light: light, ambient: 0.1f, tint: static _ => new(1.3f));
        }

        using var calendar = new SQLiteCalendarEventsDB(files.Read("catalogs/calendar_events.sqlite"));
        foreach (var (one, other) in calendar.GetEvents().Select(PairOf).OfType<(string, string)>().Distinct())
        {
            using var picture = new MediaPicture();

            // Of Venus and Mars the first is larger, of all others the second. Saturn's picture has room for the rings.
            var (left, right) = (one, other) switch { ("Venus", "Mars") => (1.24f, 0.9f), (_, "Saturn") => (0.6f, 1.75f), _ => (0.9f, 1.24f) };
            using var first = ObjectPictures.PaintPlanet(files.Read, one, 460).ToBitmap();
            using var second = ObjectPictures.PaintPlanet(files.Read, other, other == "Saturn" ? 640 : 460).ToBitmap();
            picture.Add(first, new((left / 2) - Half, 0.1f), left).Add(second, new(Half - (right / 2), -0.16f), right).Write(files, $"pair-{one}-{other}");
        }

        void Write(string id, Func<Painting, Painting> paint)
        {
            using var picture = new MediaPicture();
            using var painting = paint(new(Size)).ToBitmap();
            picture.Add(painting, default, 1.76f).Write(files, id);
        }
    }

    /// <summary>What tells the pictures of an event from those of others of its kind: the end of their names.</summary>
    public static string LookOf(CalendarEvent e, Geocentre sky)
    {
        var middle = (e.StartDate + e.EndDate) / 2;
        return e.Type switch
        {
            CalendarEventType.PartialLunarEclipse => Tenths(Eclipses.MoonCovered(sky, middle)) + (sky.OfMoon(middle).Z < 0 ? OfNorth : ""),
            CalendarEventType.PartialSolarEclipse => Tenths(Eclipses.SunCovered(sky, middle)),
            CalendarEventType.Solstice when Geocentre.Longitude(sky.OfSun(middle)) > 180 => InDecember,
            CalendarEventType.InferiorSolarConjunction when e.Objects is [var planet, ..] => "-" + ObjectPictures.PlanetName(planet.Number),
            CalendarEventType.Elongation when e.Objects is [var planet, ..] => $"-{ObjectPictures.PlanetName(planet.Number)}-"
                + (Math.IEEERemainder(Geocentre.Longitude(sky.Of(planet.Number, middle)) - Geocentre.Longitude(sky.OfSun(middle)), 360) > 0 ? "East" : "West"),
            CalendarEventType.Conjunction or CalendarEventType.CloseApproach when PairOf(e) != null && e.Objects is [var one, var other] =>
                other.Number < BodyId.Earth ? Inside : one.Number > BodyId.Earth ? Outside : "",
            _ => "",
        };

        static string Tenths(double share) => FormattableString.Invariant($"-{Math.Clamp((int)Math.Round(10 * share), 1, 9)}");
    }

    /// <summary>The planets that meet, the nearer one to the Sun first.</summary>
    public static (string, string)? PairOf(CalendarEvent e) =>
        e.Objects is [{ Type: SkyObjectType.Planet } one, { Type: SkyObjectType.Planet } other]
            && ObjectPictures.PlanetName(one.Number) is { } first && ObjectPictures.PlanetName(other.Number) is { } second ? (first, second) : null;
}
