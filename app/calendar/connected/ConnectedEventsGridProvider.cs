using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>The days of a month with the events of one object or article.</summary>
public sealed class ConnectedEventsGridProvider() : BaseGridProvider("Templates/Calendar/EventsCell")
{
    private readonly ConnectedEventsInfoProvider _infoProvider = new();

    public void Init(CalendarEvent[] events) => _infoProvider.Init(events);

    protected override void Fill(CalendarGrid grid, CalendarCell cell, SkyParams day) => _infoProvider.GetEvents(day, (_, events) =>
    {
        ((EventsCalendarCell)cell).Init(events);
        TryStartAnimation(grid, cell);
    });
}
