using System.Collections;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;
using static Ostrel.AnchorRule;

namespace Ostrel;

/// <summary>Every row, list and table of objects and events, over the sky of now. One page at a time; in a wide window the list stays beside it.</summary>
internal static class ListsDemo
{
    private const float Gap = 44;

    // Polaris, Vega, Arcturus, Sirius, Canopus; Sun, Venus, Mars, Jupiter, Saturn, Moon.
    private static readonly int[] _stars = [11767, 91262, 69673, 32349, 30438];
    private static readonly int[] _planets = [0, 2, 4, 5, 6, 31];

    [Scene("Lists", "Every row, list and table over tonight's sky")]
    private static IEnumerator Build(Scene scene) => SampleRoom.BuildOverSky("Lists", static room =>
    {
        room.Widen();
        var home = room.Middle;
        var list = home.AddFilling<Control>("objects", it => (it.Anchor, it.BorderMax) = ([MIN_SIDE, BOTH_SIDE], new(0, Gap)));
        list.SceneObject.AddSortedList<DemoList>();
        home.AddFilling<Control>("page", it => (it.Anchor, it.BorderMax) = ([MAX_SIDE, BOTH_SIDE], new(0, Gap)));
        home.Add<ListsDemoPages>();
    });

    /// <summary>Twelve objects of all kinds.</summary>
    public static List<SkyObject?> Objects(IObjects objects) =>
    [
        .. _stars.Select(id => objects.SkyObject(SkyObjectType.Star, id)), .. _planets.Select(id => objects.SkyObject(SkyObjectType.Planet, id)),
        objects.SkyObjects<DeepSpaceObject>(SkyObjectType.DeepSpace).FirstOrDefault(one => one.Catalogs?.M == 42),
    ];

    /// <summary>The next ones of the shipped calendar, of each kind one.</summary>
    public static CalendarEvent[] Events(double jd)
    {
        using var calendar = new SQLiteCalendarEventsDB(Folders.Locate("catalogs/calendar_events.sqlite"));
        return [.. calendar.GetEvents().Where(e => e.EndDate >= jd).OrderBy(e => e.StartDate).DistinctBy(e => e.Type)];
    }
}
