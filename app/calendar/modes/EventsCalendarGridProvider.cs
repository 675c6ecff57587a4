/*
 * Fills each day's cell with its events and gives the base class the same events as rows, with a
 * null colour key so that names keep the usual colour.
 */
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The events of each day.</summary>
public sealed class EventsCalendarGridProvider() : EventRowsProvider("Templates/Calendar/EventsCell", "CALENDAR_NO_EVENTS")
{
    protected override void Fill(CalendarGrid grid, CalendarCell cell, SkyParams day) => Settings.DayInfoProvider.GetEvents(day, (_, events) =>
    {
        ((EventsCalendarCell)cell).Init(events);
        TryStartAnimation(grid, cell);
    });

    protected override IReadOnlyList<(CalendarEvent, string?)> RowsOf(SkyParams day)
    {
        IReadOnlyList<(CalendarEvent, string?)> rows = [];
        // The list is returned right after this call, so the answer has to come within it.
        Settings.DayInfoProvider.GetEvents(day, (_, events) => rows = [.. events.Select(static e => (e, (string?)null))]);
        return rows;
    }
}
