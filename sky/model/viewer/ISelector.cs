using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.NoctovaPro.Core;

/// <summary>Chooses an object or turns the view to a direction, at another time if asked to.</summary>
public interface ISelector
{
    ISelection? Selection { get; set; }
    void Select(SkyObject? obj);

    /// <summary>Of the parameters only the date counts; with <paramref name="now"/> not even that.</summary>
    void Select(SkyObject? obj, SkyParams param, bool now);

    /// <summary>An object of an event, its first one if none is named, at a time within the event.</summary>
    void Select(CalendarEvent calendarEvent, SkyObject? skyObject);
    void Select(CalendarEvent calendarEvent, SkyParams param, bool now, SkyObject? skyObject = null);

    /// <summary>Hours and degrees.</summary>
    void Select(Vector2 radec, float scale, bool now);
    void Select(Vector2 radec, float scale, SkyParams param);
}
