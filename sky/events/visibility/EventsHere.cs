namespace Ostrel.Sky.SkyCalculator;

/// <summary>What each event is at a place: worked out once, for all lists, cards, reminders, searches and the sky.</summary>
/// <remarks>Any thread may ask. Places that nobody has asked for lately are forgotten.</remarks>
public static class EventsHere
{
    private const int MostPlaces = 4;

    /// <summary>The hours in which an event is seen lie so many days around its own time.</summary>
    private const double Around = 2;

    // The last one asked for stands at the end. Events stay equal to themselves when another zone dates them anew.
    private static readonly List<Memory> _places = [];
    private static readonly Lock _gate = new();

    /// <summary>Of the main thread, which goes from place to place.</summary>
    private static Calculator? _here;

    static EventsHere() => Engine.OnReset(static () =>
    {
        lock (_gate)
            _places.Clear();
        _here = null;
    });

    /// <summary>An event that was looked for in a night brings its hours along. Where the place isn't known, it is seen.</summary>
    /// <remarks>Main thread.</remarks>
    public static EventHere Of(CalendarEvent e, SkyParams place, INavigator navigator)
    {
        _here ??= new(new SkyObjectCache());
        var known = _here.SetLocation(place.Location, place.TimeZone, navigator) ? Of(e, _here) : new(e, DoubleRange.CreateFromBounds(e.StartDate, e.EndDate));
        return EventHere.StoredWith(e) is { } stored && (!e.IsToldByPlace() || stored.Best == null) ? stored with { SeenHow = known.SeenHow } : known;
    }

    /// <param name="e">The event.</param>
    /// <param name="here">Of the calling thread: it works out what isn't known yet.</param>
    public static EventHere Of(CalendarEvent e, Calculator here)
    {
        // Passes are hours themselves, and each night has new ones.
        if (e.Type >= CalendarEventType.Rise)
            return new EventSight(here).Of(e);
        Memory memory;
        lock (_gate)
        {
            var index = _places.FindIndex(its => its.Place == here.Location && Equals(its.Zone, here.TimeZoneInfo));
            memory = index >= 0 ? _places[index] : new(here.Location, here.TimeZoneInfo, []);
            if (index >= 0)
                _places.RemoveAt(index);
            else if (_places.Count == MostPlaces)
                _places.RemoveAt(0);
            _places.Add(memory);
            if (memory.Known.TryGetValue(e, out var known) && (known.Event.StartDate, known.Event.EndDate) == (e.StartDate, e.EndDate))
                return known;
        }

        var found = new EventSight(here).Of(e);
        lock (_gate)
            memory.Known[e] = found;
        return found;
    }

    /// <summary>When nobody speaks of an event as to come any more. Days before and after no look at the sky is needed.</summary>
    /// <remarks>Main thread.</remarks>
    public static double Over(CalendarEvent e, SkyParams now, INavigator navigator) =>
        Math.Abs(e.EndDate - now.Jd) > Around ? e.EndDate : Of(e, now, navigator).Over;

    private sealed record Memory(Location? Place, AstronomyTimeZoneInfo? Zone, Dictionary<CalendarEvent, EventHere> Known);
}
