using Ostrel.Sky.Calendar;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

// The events in which the object takes part.
public sealed partial class ObjectInfoProvider
{
    public CalendarEvent[] VisibleRelatedEvents(double from, int count) => Take(from, count, IsLocalVisible);
    public CalendarEvent[] RelatedEvents(double from, int count) => Take(from, count, static _ => true);

    public bool KnowsEvents(double jd) => _calendarDataProvider?.Known.HasAll(jd) == true;

    public bool IsLocalVisible(CalendarEvent calendarEvent) => Here(calendarEvent).IsSeen;

    /// <summary>What the object does at a moment: best an event under way that is seen here, else one of the whole day. Another hour's is none.</summary>
    public CalendarEvent? ConnectedEvent(double jd)
    {
        var day = Involving(_timeProvider.StartOfDay, 1);
        _calendarDataProvider?.Update();
        day.RemoveAll(e => !e.IsAllDay && jd > (Here(e).Hours?.High ?? e.EndDate));
        var underWay = day.FindAll(e => e.StartDate < jd && jd <= e.EndDate && IsLocalVisible(e));
        return underWay.Find(static e => !e.IsAllDay) ?? underWay.FirstOrDefault() ?? day.Find(static e => e.IsAllDay);
    }

    /// <summary>At the present place: whoever keeps the provider may move meanwhile.</summary>
    private EventHere Here(CalendarEvent e) => EventsHere.Of(e, new(e.StartDate, _place.CurrentLocation, _place.TimeZone), _navigator);

    /// <param name="count">0 or less takes all.</param>
    private CalendarEvent[] Take(double from, int count, Func<CalendarEvent, bool> isWanted)
    {
        var events = Coming(from);
        _calendarDataProvider?.Update();
        var now = new SkyParams(from, _place.CurrentLocation, _place.TimeZone);
        var wanted = events.Where(e => EventsHere.Over(e, now, _navigator) >= from && isWanted(e));
        return [.. count > 0 ? wanted.Take(count) : wanted];
    }

    /// <summary>Also those that may still be under way.</summary>
    private List<CalendarEvent> Coming(double from)
    {
        // Between a date and the first year that is known nobody can name the next one.
        var events = Involving(from - 1, double.MaxValue);
        if (_calendarDataProvider?.Known is { } known && !known.HasAll(from))
            events.RemoveAll(e => !known.Has(e.Type, from));
        return events;
    }

    /// <summary>By their starts.</summary>
    private List<CalendarEvent> Involving(double from, double period) =>
        _calendarDataProvider?.GetEvents(CurrentObject.ToCalendarEventObject(), from, period, startDuringPeriod: false) ?? [];

    private void HandleCalendarDataUpdated(ICalendarDataProvider provider, bool success, bool notModified)
    {
        if (success && !notModified)
            _eventsDataUpdated?.Invoke();
    }
}
