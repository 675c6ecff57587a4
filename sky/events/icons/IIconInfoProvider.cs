using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>Knows of what pictures the icon of an event is made.</summary>
public interface IIconInfoProvider
{
    /// <param name="place">From where it is seen; without one it is drawn as its name says.</param>
    IconInfo? GetIconInfo(CalendarEvent? calendarEvent, IObjects? objects, SkyParams? place = null);
}
