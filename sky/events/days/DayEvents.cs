using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky.Calendar;

/// <summary>All events by the day on which they begin, and the meteor showers of each day in their lanes.</summary>
/// <remarks>Never changes: any thread may read it.</remarks>
public sealed class DayEvents
{
    /// <summary>No shower lasts longer; whatever claims to was dated wrongly.</summary>
    private const double LongestShowerDays = 400;

    private readonly Dictionary<LocalDay, List<CalendarEvent>> _events = [];
    private readonly Dictionary<LocalDay, List<SortedEvent>> _meteors;

    /// <param name="zone">Whose days they are.</param>
    /// <param name="meteorOf">The shower that an event is about; null where it isn't known.</param>
    public DayEvents(IEnumerable<CalendarEvent> events, AstronomyTimeZoneInfo? zone, Func<CalendarEvent, Meteor?> meteorOf)
    {
        Zone = zone;
        var showers = new SortedDictionary<int, List<CalendarEvent>>();
        foreach (var e in events.OrderBy(static e => e.StartDate))
        {
            if (e.Type == CalendarEventType.MeteorShower)
            {
                AddShower(showers, e);
                continue;
            }

            var day = LocalDay.Of(e.StartDate, zone);
            (_events.TryGetValue(day, out var list) ? list : _events[day] = []).Add(e);
            if (e.Type == CalendarEventType.MeteorShowerPeak)
                AddTo(showers, day.Number, e);
        }

        _meteors = new MeteorLanes(showers, meteorOf).Sorted;
    }

    public AstronomyTimeZoneInfo? Zone { get; }

    public IReadOnlyList<CalendarEvent> EventsOf(LocalDay day) => _events.TryGetValue(day, out var found) ? found : [];
    public IReadOnlyList<SortedEvent> MeteorsOf(LocalDay day) => _meteors.TryGetValue(day, out var found) ? found : [];

    private void AddShower(SortedDictionary<int, List<CalendarEvent>> showers, CalendarEvent e)
    {
        if (!(e.EndDate >= e.StartDate && e.EndDate - e.StartDate <= LongestShowerDays))
        {
            Log.Warning($"Calendar: the shower {e.Id} of {e.StartDate} ends at {e.EndDate} and is left out");
            return;
        }

        var last = LocalDay.Of(e.EndDate, Zone).Number;
        for (var day = LocalDay.Of(e.StartDate, Zone).Number; day <= last; day++)
            AddTo(showers, day, e);
    }

    private static void AddTo(SortedDictionary<int, List<CalendarEvent>> days, int day, CalendarEvent e)
    {
        if (!days.TryGetValue(day, out var list))
            days[day] = list = [];
        list.Add(e);
    }
}
