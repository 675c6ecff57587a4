using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>Knows of what pictures the icon of an event is made.</summary>
public interface IIconInfoProvider
{
    IconInfo? GetIconInfo(CalendarEvent? calendarEvent, IObjects? objects);
}
