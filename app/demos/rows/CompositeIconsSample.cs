/*
 * Steps through the event kinds in Types and shows each in one of two ways. Fill builds the parts
 * once and keeps its place in two counters, type and set, which the buttons change before they
 * call Show. Show fills the list when the calendar has events of the kind; otherwise it draws an
 * icon for objects from ObjectsOf, which picks from the tables behind Sets or falls back to a
 * fixed list. EventCellSample also uses Types and the two-argument ObjectsOf.
 */
using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>The icons of all kinds of events: the next events of the calendar, or a made-up one where it has none.</summary>
internal static class CompositeIconsSample
{
    private const float IconSize = 56;

    private static readonly CalendarEventObject _vesta = new(SkyObjectType.Asteroid, 4), _halley = new(SkyObjectType.Comet, 1202);

    private static readonly CalendarEventObject[] _planets =
    [
        CalendarEventObject.Mercury, CalendarEventObject.Venus, CalendarEventObject.Mars, CalendarEventObject.Jupiter,
        CalendarEventObject.Saturn, CalendarEventObject.Uranus, CalendarEventObject.Neptune,
    ];

    /// <summary>
    /// Each planet is joined only with those after it, so seven planets give 6 + 5 + 4 + 3 + 2 + 1
    /// = 21 pairs, none twice. The first eleven are Mercury's six and Venus's five, on which the
    /// slices of _far rely; another order or number of _planets moves that border. Static fields
    /// are set in the order they stand, so _planets must come first.
    /// </summary>
    private static readonly List<CalendarEventObject>[] _near =
        [.. _planets.SelectMany((first, i) => _planets[(i + 1)..].Select(second => new List<CalendarEventObject> { first, second }))];

    // Mercury and Venus have eleven of the pairs.
    private static readonly List<CalendarEventObject>[] _far =
    [
        [CalendarEventObject.Sun, _vesta], [CalendarEventObject.Sun, _halley], [CalendarEventObject.Sun, CalendarEventObject.Moon], .. _near[..11],
        [_vesta], [_halley], .. _planets.Append(CalendarEventObject.Pluto).Select(planet => new List<CalendarEventObject> { planet }), .. _near[11..],
    ];

    /// <summary>What happens each day has no icon: it stands with its object.</summary>
    internal static readonly CalendarEventType[] Types =
        [.. Enum.GetValues<CalendarEventType>().Where(static type =>
            type.Kind() is { Seen: not (EventSeen.Unsought or EventSeen.Pass) } or { Told: EventTold.Days })];

    [Scene("CompositeIcons", "Icons of all kinds of events")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("CompositeIcons", Fill);

    private static void Fill(SampleRoom room)
    {
        var (sky, type, set) = (new SampleSky(), 0, 0);
        var calendar = ServiceInitializer.Require<ICalendarDataProvider>();
        calendar.Update();
        var title = room.Middle.AddText("type", "", before: text =>
            (text.Anchor, text.DesignSize, text.BorderMin) = ([BOTH_SIDE, MAX_SIDE], new(0, 24), new(20, 0)));
        var list = TemplateParts.Create<InfoEventList>("Templates/Rows/InfoEventList", room.Middle, it => it.BorderMax = new(0, 32))!;
        var icon = TemplateParts.Create<CompositeIcon>("Templates/Rows/CompositeIcon", room.Middle, it =>
            (it.Anchor, it.BorderMax) = ([MIN_SIDE, MAX_SIDE], new(0, 40)))!;
        var words = room.Middle.AddText("objects", "", before: text =>
            (text.Anchor, text.DesignSize, text.BorderMin, text.BorderMax) = ([BOTH_SIDE, MAX_SIDE], new(0, IconSize), new(IconSize + 16, 0), new(0, 40)));
        // Starts as null because Show uses it, and the handlers that call Show are made before
        // AddButton has given this button back. The first Show runs only after that.
        ButtonDisabled? other = null;
        room.AddButton("Left", () => Go(-1));
        room.AddButton("Right", () => Go(1));
        other = room.AddButton("Center", () =>
        {
            // Show enables this button only for a kind with sets, so Sets isn't null here.
            // Example: set 30, kept from the 34 lists of _far, becomes 31 % 21 = 10 on _near.
            set = (set + 1) % Sets(Types[type])!.Length;
            Show();
        });
        Show();

        void Go(int step)
        {
            // The length is added so that a step of -1 from 0 gives the last kind and not a
            // negative index.
            type = (type + step + Types.Length) % Types.Length;
            Show();
        }

        void Show()
        {
            var (shown, sets) = (Types[type], Sets(Types[type]));
            var events = calendar.GetEvents().Where(it => it.Type == shown).ToArray();
            title.Text = shown.ToString();
            list.Init(sky.Now, events, sky.Navigator, null);
            list.ScrollToJd(sky.Now.Jd);
            // Cleared before the early return, or the made-up icon of the last kind would stay
            // beside real events.
            icon.Clear();
            words.Text = "";
            other!.Enabled = events.Length == 0 && sets != null;
            if (events.Length > 0)
                return;
            // Go doesn't reset set, so it may be beyond this kind's lists; ObjectsOf takes the
            // remainder.
            var objects = ObjectsOf(shown, set);
            icon.Init(ServiceInitializer.Require<IIconInfoProvider>().GetIconInfo(new("0", shown, 0, 1000, objects), sky.Objects));
            var names = string.Concat(objects.Select(it => " " + (it.Type == SkyObjectType.Planet ? sky.Names.GetMainTag((it.Type, it.Number)) : it.Type)));
            words.Text = names.Length > 0 ? $"{shown} :{names}" : shown.ToString();
        }
    }

    /// <summary>What may take part in an event of a kind.</summary>
    internal static List<CalendarEventObject> ObjectsOf(CalendarEventType type, int set) => Sets(type) is { } sets ? sets[set % sets.Length] : ObjectsOf(type);

    private static List<CalendarEventObject>[]? Sets(CalendarEventType type) => type switch
    {
        CalendarEventType.CloseApproach => _near,
        CalendarEventType.FarthestApproach => _far,
        _ => null,
    };

    /// <summary>
    /// A kind not named here gives an empty list, and Show then writes the kind alone.
    /// </summary>
    private static List<CalendarEventObject> ObjectsOf(CalendarEventType type) => type switch
    {
        CalendarEventType.HybridSolarEclipse or CalendarEventType.Dichotomy or CalendarEventType.HighestPoint => [CalendarEventObject.Sun],
        CalendarEventType.Supermoon or CalendarEventType.Micromoon => [CalendarEventObject.Moon],
        CalendarEventType.ClosestApproach => [CalendarEventObject.Mars],
        CalendarEventType.GreatestBrightness => [CalendarEventObject.Venus],
        CalendarEventType.DSOWellPlaced => [new(SkyObjectType.DeepSpace, 1)],
        _ => [],
    };
}
