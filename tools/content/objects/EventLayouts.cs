/*
 * Maps the names of event icons to the pictures that make them up, and writes such a list as SVG.
 * All goes through the kinds of events and then the bodies, gets each name from EventIconName.Of
 * and keeps the first layout added under it, so the order of its loops matters. Parts are painted
 * in the order of their array, later ones over earlier ones, which is why the farther body usually
 * comes first.
 */
using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Of what pictures the icon of each event is made, on a canvas of 100 x 100.</summary>
internal static class EventLayouts
{
    public const string Replace = CompositeIcon.REPLACEABLE_PATH;

    private const string Moon = "Planets/Moon.png", Sun = "Planets/Sun.png", Earth = "Planets/Earth.png";

    // By which an event names a body: the planets that others meet, and all else by their kinds.
    private static readonly string[] _planets = ["Mercury", "Venus", "Mars", "Jupiter", "Saturn", "Uranus", "Neptune", "Pluto"];
    private static readonly SkyObjectType[] _kinds = [SkyObjectType.Star, SkyObjectType.DeepSpace,
        SkyObjectType.Constellation, SkyObjectType.Asteroid, SkyObjectType.Comet,
        SkyObjectType.Dwarf, SkyObjectType.Satellite, SkyObjectType.Mission];

    /// <summary>
    /// A square picture: Left and Top are its upper left corner, and Size is both width and height.
    /// </summary>
    public sealed record Part(string Href, float Left, float Top, float Size);

    /// <summary>A body as the names of events see it.</summary>
    private sealed record Body(CalendarEventObject Object, string Tag)
    {
        /// <summary>
        /// For a planet the tag is also the file name, so the names in _planets must match the
        /// files.
        /// </summary>
        public string Picture => Object.Type == SkyObjectType.Planet ? $"Planets/{Tag}.png" : Replace;
        public EventIconName.Participant Participant => new(Object, Tag);
    }

    /// <summary>By the names that the program asks for.</summary>
    public static Dictionary<string, Part[]> All()
    {
        var layouts = new Dictionary<string, Part[]>();
        // Goes first, so where a name doesn't depend on the bodies, the plain drawing stays and
        // later calls of Add change nothing.
        foreach (var kind in EventKinds.All)
            Add(kind.Drawing, [], Plain(kind.Drawing));
        // Set by index and not by Add, so these twelve replace any entry of the same name.
        for (var level = 1; level <= 6; level++)
            foreach (var postfix in (ReadOnlySpan<string>)["", "_peak"])
                layouts[$"MeteorShowerC{level}{postfix}"] = [new($"Events/MeteorShowerC{level}{postfix}.png", 0, 0, 100)];

        var (moon, earth, sun) =
            (Planet("Moon", CalendarEventObject.Moon), Planet("Earth", CalendarEventObject.Earth), Planet("Sun", CalendarEventObject.Sun));
        // One body stands for a whole kind, with an empty tag and a picture to be replaced.
        Body[] bodies = [.. _planets.Select((name, index) => Planet(name, new(SkyObjectType.Planet, 100 + index))),
            .. _kinds.Select(kind => new Body(new(kind, 1), ""))];
        // Before those with a third body, which may be called the same.
        foreach (var body in bodies)
            foreach (var type in (ReadOnlySpan<CalendarEventType>)[CalendarEventType.Conjunction, CalendarEventType.MoonCloseToPlanet])
                Add(type, [moon, body], Pair(IconInfoProvider.MoonOfTheDay, body.Picture));
        foreach (var body in bodies)
        {
            // An approach to the Earth may name the body alone or the Earth as well; both get the
            // same drawing.
            Add(CalendarEventType.ClosestApproach, [body], Pair(body.Picture, Earth));
            Add(CalendarEventType.ClosestApproach, [earth, body], Pair(body.Picture, Earth));
            // The Sun is painted last and overlaps the body, which is behind it. At the inferior
            // conjunction below the order is turned round, because the body is then on our side of
            // the Sun.
            Add(CalendarEventType.SolarConjunction, [body], [new(body.Picture, 62, 8, 36), new(Sun, 0, 16, 84)]);
            Add(CalendarEventType.SuperiorSolarConjunction, [body], [new(body.Picture, 62, 8, 36), new(Sun, 0, 16, 84)]);
            Add(CalendarEventType.InferiorSolarConjunction, [body], [new(Sun, 0, 0, 96), new(body.Picture, 56, 50, 42)]);
            Add(CalendarEventType.Elongation, [body], [new("Events/Angle.png", 0, 0, 100), new(Sun, 64, 66, 34), new(body.Picture, 38, 0, 52)]);
            Add(CalendarEventType.Opposition, [body],
                [new("Events/Line.png", 0, 0, 100), new(Sun, 0, 70, 30), new(Earth, 25, 51, 22), new(body.Picture, 42, 0, 58)]);
            Add(CalendarEventType.CloseApproach, [body], Alone(body.Picture));
            foreach (var other in bodies)
            {
                // As each kind has a single body, this leaves out two of the same kind as well as
                // a planet with itself.
                if (other == body)
                    continue;
                // The loops reach each pair in both orders, with the first body as the near one.
                // If both orders have one name, the pair that came first stays.
                Add(CalendarEventType.CloseApproach, [body, other], Pair(body.Picture, other.Picture));
                Add(CalendarEventType.ClosestApproach, [body, other], Pair(body.Picture, other.Picture));
                Add(CalendarEventType.Conjunction, [moon, body, other], Three(body.Picture, other.Picture));
                Add(CalendarEventType.MoonCloseToPlanet, [moon, body, other], Three(body.Picture, Replace));
            }
        }
        // The Earth joins here because it goes round the Sun too; above it is only the place that
        // others approach.
        foreach (var body in (Body[])[.. bodies, earth])
        {
            // The distance tells the two apart: from the Sun's middle to the body's it is about 30
            // here, from (36, 50) to (18, 74), and about 55 at aphelion, from (28, 50) to (80,
            // 32).
            Add(CalendarEventType.Perihelion, [body], [new("Events/Orbit.png", 0, 0, 100), new(Sun, 20, 34, 32), new(body.Picture, 0, 56, 36)]);
            Add(CalendarEventType.Aphelion, [body], [new("Events/Orbit.png", 0, 0, 100), new(Sun, 12, 34, 32), new(body.Picture, 62, 14, 36)]);
        }
        foreach (var body in (Body[])[.. bodies, moon])
            Add(CalendarEventType.ClosestApproach, [sun, body], Pair(body.Picture, Sun));
        Add(CalendarEventType.ClosestApproach, [moon], Pair(Moon, Earth));
        return layouts;

        // What isn't named by its bodies has one drawing for all.
        void Add(CalendarEventType type, Body[] its, Part[] parts) => layouts.TryAdd(EventIconName.Of(type, [.. its.Select(it => it.Participant)]).Name, parts);
    }

    public static string Write(Part[] parts)
    {
        // The invariant culture keeps a point in fractions; a comma from the system's language
        // would break the numbers in SVG.
        var images = parts.Select(part => string.Create(CultureInfo.InvariantCulture,
            $"""  <svg:image width="{part.Size}" height="{part.Size}" x="{part.Left}" y="{part.Top}" xlink:href="{part.Href}"/>"""));
        return $"""
            <svg:svg width="100" height="100" xmlns:svg="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink">
            {string.Join('\n', images)}
            </svg:svg>

            """;
    }

    private static Body Planet(string name, CalendarEventObject it) => new(it, name);

    private static Part[] Alone(string picture) => [new(picture, 0, 0, 100)];

    /// <summary>
    /// The near picture covers 0 to 66 across and the far one begins at 56, so they overlap by a
    /// corner, with the near one on top.
    /// </summary>
    private static Part[] Pair(string near, string far) => [new(far, 56, 0, 42), new(near, 0, 32, 66)];

    /// <summary>
    /// Painted from the third body to the Moon, which therefore lies over both others.
    /// </summary>
    private static Part[] Three(string second, string third) => [new(third, 66, 50, 34), new(second, 54, 2, 40), new(IconInfoProvider.MoonOfTheDay, 0, 26, 62)];

    /// <summary>
    /// Layouts for events without named bodies. A kind without a case of its own takes the file
    /// called like its enum member, so a new one needs either that picture or a case here.
    /// </summary>
    private static Part[] Plain(CalendarEventType type) => type switch
    {
        CalendarEventType.NewMoon or CalendarEventType.FirstQuarterMoon or CalendarEventType.FullMoon or CalendarEventType.LastQuarterMoon
            or CalendarEventType.Supermoon => Alone(IconInfoProvider.MoonOfTheDay),
        CalendarEventType.Micromoon => [new("Events/Ring.png", 0, 0, 100), new(IconInfoProvider.MoonOfTheDay, 16, 16, 68)],
        CalendarEventType.Occultation => [new(IconInfoProvider.MoonOfTheDay, 0, 22, 78), new("Events/Glint.png", 58, 0, 42)],
        CalendarEventType.MoonAtPerigee => [new("Events/Orbit.png", 0, 0, 100), new(Earth, 20, 34, 32), new(Moon, 0, 54, 34)],
        CalendarEventType.MoonAtApogee => [new("Events/Orbit.png", 0, 0, 100), new(Earth, 12, 34, 32), new(Moon, 64, 16, 34)],
        CalendarEventType.GreatestBrightness => [new("Events/Glint.png", 0, 0, 100), new("Planets/Venus.png", 32, 32, 36)],
        CalendarEventType.Conjunction => [new("Events/Glint.png", 0, 18, 82), new("Events/Glint.png", 52, 4, 46)],
        CalendarEventType.DSOWellPlaced => Alone(Replace),
        _ => Alone($"Events/{type}.png"),
    };
}
