using System.Globalization;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Makes the database of dated events: the eclipses of two centuries, and all others from 2025 to the tenth year after this one.</summary>
internal static class CalendarCatalogue
{
    // Later years don't take the early ones away: what was kept, shared or photographed still finds its event.
    private const int First = 2025, YearsAfter = 10;
    private const int FirstOfEclipses = 1900, LastOfEclipses = 2100;

    /// <summary>So many years of eclipses are worked out in one piece, beside the others.</summary>
    private const int YearsOfPiece = 10;

    /// <summary>The last minute of a day belongs to it.</summary>
    private const double AlmostADay = 1 - (1 / 1440.0);

    [Step("calendar", Reads = ["tables/meteor-showers.tsv"], Writes = ["catalogs/calendar_events.sqlite"], EachYear = true,
        Code = ["astronomy", "math/time", "sky/events/eclipses", "tools/content/catalogue/Database.cs", "tools/content/catalogue/Schema.cs",
            "tools/content/catalogue/Sheet.cs", "sky/data/calendar/EventKinds.cs"])]
    private static void Make(StepFiles files)
    {
        var begin = new AstroDate(First, 1, 1, AstronomyTimeZoneInfo.Utc).Jd;
        var events = Events(First, Places.Today.Year + YearsAfter + 1, files.Read("tables/meteor-showers.tsv"))
            .Where(one => one.EndDate >= begin).Concat(EclipsesOf(FirstOfEclipses, LastOfEclipses + 1))
            .OrderBy(static one => one.StartDate).ThenBy(static one => one.Id, StringComparer.Ordinal).ToList();
        var path = files.Write("catalogs/calendar_events.sqlite");
        Database.Create(path, Schema.Events).Dispose();
        using var store = new SQLiteCalendarEventsDB(path);
        if (!store.ApplyEventsChangesFeed(events.ToDictionary(one => one.Id!, one => (CalendarEvent?)one), null))
            throw new StepException("the events can't be stored");
    }

    /// <param name="first">Year.</param>
    /// <param name="end">The year after the last one.</param>
    private static List<CalendarEvent> EclipsesOf(int first, int end) =>
        [.. Enumerable.Range(0, (end - first + YearsOfPiece - 1) / YearsOfPiece).Select(piece => first + (piece * YearsOfPiece)).AsParallel()
            .SelectMany(from => new Almanac(StartOf(from), StartOf(Math.Min(from + YearsOfPiece, end))).AllEclipses())];

    /// <summary>All but eclipses.</summary>
    /// <param name="end">The year after the last one.</param>
    public static List<CalendarEvent> Events(int first, int end, string showers)
    {
        var (from, to) = (StartOf(first), StartOf(end));
        return ((Func<Almanac, IEnumerable<CalendarEvent>>[])
        [
            almanac => almanac.Phases(), almanac => almanac.MoonApsides(), almanac => almanac.Seasons(), almanac => almanac.EarthApsides(),
            almanac => almanac.OuterPlanets(), almanac => almanac.InnerPlanets(), almanac => Showers(almanac, showers, first, end),
            _ => new Meetings(from, to).OfMoon(), _ => new Meetings(from, to).OfPlanets(),
        ]).AsParallel().SelectMany(kind => kind(new Almanac(from, to))).ToList();
    }

    /// <summary>Julian dates in UTC. The last object tells the event from others of its kind on the same day.</summary>
    /// <remarks>The id stays when a later version computes another minute: reminders keep it.</remarks>
    public static CalendarEvent Event(CalendarEventType type, double begin, double end, List<CalendarEventObject> objects)
    {
        var date = new AstroDate((begin + end) / 2, AstronomyTimeZoneInfo.Utc);
        var about = type.Kind().IsMeeting
            ? string.Join('-', objects.Select(static one => one.Number))
            : objects[^1].Number.ToString(CultureInfo.InvariantCulture);
        return new CalendarEvent(string.Create(CultureInfo.InvariantCulture, $"{type}-{about}-{date.Year:0000}-{date.Month:00}-{date.Day:00}"),
            type, begin, end, objects)
        {
            TypeTag = $"eventType_{type}",
            NameTag = $"eventName_{type}",
            DescriptionTag = $"eventDesc_{type}",
            HintTag = $"eventHint_{type}",
            WikiUrlTag = $"eventWiki_{type}",
        };
    }

    /// <summary>In TDB, as the searches need it.</summary>
    private static double StartOf(int year) => AstroDate.JDtoTDB(AstroDate.CalculateJd(year, 1, 1, 0, 0, 0, 0, AstronomyTimeZoneInfo.Utc));

    private static IEnumerable<CalendarEvent> Showers(Almanac almanac, string table, int first, int end)
    {
        foreach (var row in new Sheet(table).Rows())
        {
            var itself = new CalendarEventObject(SkyObjectType.MeteorShower, row.NeededWhole("iau_number"));
            // One that crosses New Year ends in the year after.
            var isCrossing = string.CompareOrdinal(row["end_mm_dd"], row["start_mm_dd"]) < 0;
            for (var year = isCrossing ? first - 1 : first; year < end; year++)
            {
                var start = Day(year, row["start_mm_dd"]);
                yield return Event(CalendarEventType.MeteorShower, start, Day(isCrossing ? year + 1 : year, row["end_mm_dd"]) + AlmostADay, [itself]);
                var peakYear = string.CompareOrdinal(row["peak_mm_dd"], row["start_mm_dd"]) < 0 ? year + 1 : year;
                var peak = AstroDate.TDBtoUTC(almanac.SunAt(row.NeededNumber("peak_solar_longitude_deg"), Day(peakYear, row["peak_mm_dd"]))).Jd;
                yield return Event(CalendarEventType.MeteorShowerPeak, peak, peak, [itself]);
            }
        }

        static double Day(int year, string monthAndDay) =>
            AstroDate.CalculateJd(year, int.Parse(monthAndDay.AsSpan(0, 2), CultureInfo.InvariantCulture),
                int.Parse(monthAndDay.AsSpan(3), CultureInfo.InvariantCulture), 0, 0, 0, 0, AstronomyTimeZoneInfo.Utc);
    }
}
