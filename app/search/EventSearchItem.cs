using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro;

/// <summary>A dated event as the search knows it.</summary>
public sealed class EventSearchItem : SearchItem
{
    public EventSearchItem(CalendarEvent calendarEvent, DataFormatter formatter,
        ISkyObjectsInfoProvider infoProvider, bool isAccessible, bool isSelectable, bool isSearchable)
    {
        CalendarEvent = calendarEvent;
        (this.isAccessible, this.isSelectable, this.isSearchable) = (isAccessible, isSelectable, isSearchable);
    }

    public CalendarEvent CalendarEvent { get; }
}
