using Ostrel.NoctovaPro.Core;

namespace Ostrel.Sky.SkyCalculator;

/// <summary>How bright an event is and what shows it: the eye, binoculars or a telescope.</summary>
/// <remarks>Without a magnitude the extreme values of single precision stand for none.</remarks>
public static class CalendarEventVisibilityExtensions
{
    /// <summary>Whether one of its objects is for the naked eye only, such as a meteor shower.</summary>
    public static bool EyeOnlyVisible(this CalendarEvent calendarEvent, IObjects objects) => false;

    /// <summary>That of its dimmest object.</summary>
    public static (bool Eye, bool Binoculars, bool Telescope) Visibility(this CalendarEvent calendarEvent, IObjects objects, SkyParams param, INavigator navigator) => default;

    public static SkyObject? DimmestObject(this CalendarEvent calendarEvent, IObjects objects, SkyParams param, INavigator navigator) =>
        calendarEvent.DimmestObject(it => it.GetSkyObject(objects), param, navigator).Object;

    public static (SkyObject? Object, float Magnitude) DimmestObject(this CalendarEvent calendarEvent, Func<CalendarEventObject, SkyObject?> getSkyObject, SkyParams param, INavigator navigator) =>
        (null, float.MinValue);

    public static SkyObject? BrightestObject(this CalendarEvent calendarEvent, IObjects objects, SkyParams param, INavigator navigator) =>
        calendarEvent.BrightestObject(it => it.GetSkyObject(objects), param, navigator);

    public static SkyObject? BrightestObject(this CalendarEvent calendarEvent, Func<CalendarEventObject, SkyObject?> getSkyObject, SkyParams param, INavigator navigator) => null;

    /// <summary>The stored one, else that of its dimmest object.</summary>
    public static double GetMagnitude(this CalendarEvent calendarEvent, Func<CalendarEventObject, SkyObject?> getSkyObject, SkyParams param, INavigator navigator) => float.MaxValue;

    /// <summary>The middle of the hours in which it is seen, else of the event.</summary>
    public static SkyParams MagnitudeParam(this CalendarEvent calendarEvent, SkyParams nowParam) => nowParam;
}
