namespace Ostrel.Sky.SkyCalculator;

/// <summary>How bright an event is and what shows it: the eye, binoculars or a telescope.</summary>
/// <remarks>Without a magnitude the extreme values of single precision stand for none.</remarks>
public static class CalendarEventVisibilityExtensions
{
    /// <summary>Whether one of its objects is for the naked eye only, such as a meteor shower.</summary>
    public static bool EyeOnlyVisible(this CalendarEvent calendarEvent, IObjects objects) =>
        calendarEvent.Objects?.Exists(it => it.GetSkyObject(objects).EyeOnlyVisible()) == true;

    /// <summary>What shows its dimmest object.</summary>
    /// <remarks>Most events have hours of their own, and it counts whether there are any: the exact minute may find its objects below the horizon. What
    /// lasts all day is judged by the moment, and so are craft.</remarks>
    public static (bool Eye, bool Binoculars, bool Telescope) Visibility(this CalendarEvent calendarEvent,
        IObjects objects, SkyParams param, INavigator navigator) => HasItsHours(calendarEvent.Type) && param.Location != null
            ? EventsHere.Of(calendarEvent, param, navigator).SeenHow
            : calendarEvent.DimmestObject(objects, param, navigator)?.Visibility(objects, param, navigator) ?? default;

    public static SkyObject? DimmestObject(this CalendarEvent calendarEvent, IObjects objects, SkyParams param, INavigator navigator) =>
        calendarEvent.DimmestObject(it => it.GetSkyObject(objects), param, navigator).Object;

    /// <summary>The Earth apart.</summary>
    public static (SkyObject? Object, float Magnitude) DimmestObject(this CalendarEvent calendarEvent,
        Func<CalendarEventObject, SkyObject?> getSkyObject, SkyParams param, INavigator navigator)
    {
        (SkyObject? Object, float Magnitude) dimmest = (null, float.MinValue);
        if (getSkyObject(CalendarEventObject.Sun) is not { } sun)
            return dimmest;
        foreach (var one in (calendarEvent.Objects ?? []).Where(CalendarEventObjectExtensions.IsRelatedSkyObject).Select(getSkyObject).OfType<SkyObject>())
            if (one.GetMagnitude(sun, param.Jd, navigator) is var magnitude && magnitude > dimmest.Magnitude)
                dimmest = (one, magnitude);
        return dimmest;
    }

    public static SkyObject? BrightestObject(this CalendarEvent calendarEvent, IObjects objects, SkyParams param, INavigator navigator) =>
        calendarEvent.BrightestObject(it => it.GetSkyObject(objects), param, navigator);

    /// <summary>What only the eye shows comes before everything.</summary>
    public static SkyObject? BrightestObject(this CalendarEvent calendarEvent,
        Func<CalendarEventObject, SkyObject?> getSkyObject, SkyParams param, INavigator navigator)
    {
        var objects = (calendarEvent.Objects ?? []).ConvertAll(it => getSkyObject(it));
        if (objects.Find(static it => it.EyeOnlyVisible()) is { } large)
            return large;
        if (getSkyObject(CalendarEventObject.Sun) is not { } sun)
            return objects.FirstOrDefault();
        var (brightest, least) = (objects.FirstOrDefault(), float.MaxValue);
        foreach (var one in objects.OfType<SkyObject>())
            if (one.GetMagnitude(sun, param.Jd, navigator) is var magnitude && magnitude < least)
                (brightest, least) = (one, magnitude);
        return brightest;
    }

    /// <summary>The stored one, else that of its dimmest object.</summary>
    public static double GetMagnitude(this CalendarEvent calendarEvent,
        Func<CalendarEventObject, SkyObject?> getSkyObject, SkyParams param, INavigator navigator) =>
        calendarEvent.Magnitude
            ?? (calendarEvent.DimmestObject(getSkyObject, param, navigator) is { Object: not null } dimmest ? dimmest.Magnitude : float.MaxValue);

    /// <summary>The middle of the hours in which it is seen, else of the event. A satellite counts when the Sun shines on it.</summary>
    public static SkyParams MagnitudeParam(this CalendarEvent calendarEvent, SkyParams nowParam)
    {
        var stored = EventHere.StoredWith(calendarEvent);
        if (calendarEvent.Type == CalendarEventType.AboveHorizon && stored?.Best is { } best)
            return new(best, nowParam);
        var period = stored?.Hours ?? DoubleRange.CreateFromBounds(calendarEvent.StartDate, calendarEvent.EndDate);
        return new(period.Low + (period.Length / 2), nowParam);
    }

    /// <summary>False for what lasts all day, and for craft.</summary>
    private static bool HasItsHours(CalendarEventType type) =>
        type.Kind().Seen is not (EventSeen.AllDay or EventSeen.Unsought or EventSeen.Pass);
}
