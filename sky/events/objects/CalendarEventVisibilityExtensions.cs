namespace Ostrel.Sky.SkyCalculator;

/// <summary>How bright an event is and what shows it: the eye, binoculars or a telescope.</summary>
/// <remarks>Without a magnitude the extreme values of single precision stand for none.</remarks>
public static class CalendarEventVisibilityExtensions
{
    /// <summary>Whether one of its objects is for the naked eye only, such as a meteor shower.</summary>
    public static bool EyeOnlyVisible(this CalendarEvent calendarEvent, IObjects objects) =>
        calendarEvent.Objects?.Exists(it => it.GetSkyObject(objects).EyeOnlyVisible()) == true;

    /// <summary>That of its dimmest object.</summary>
    /// <remarks>Eclipses and meteor showers outlast the hours in which a place sees them. For these it counts whether there are any, not the moment.
    /// What has a night of its own, or a day as an equinox, is judged in the middle of that: the exact minute may find its objects below the horizon.</remarks>
    public static (bool Eye, bool Binoculars, bool Telescope) Visibility(this CalendarEvent calendarEvent,
        IObjects objects, SkyParams param, INavigator navigator)
    {
        var isBright = calendarEvent.Type.IsEclipse();
        if (isBright || calendarEvent.Type is CalendarEventType.MeteorShower or CalendarEventType.MeteorShowerPeak)
            return LocalEvents.IsSeen(calendarEvent, param, navigator) ? (true, isBright, isBright) : default;
        if (HasItsHours(calendarEvent.Type) && param.Location != null)
        {
            if (LocalEvents.HoursAt(calendarEvent, param, navigator) is not { Period: var hours })
                return default;
            param = new(hours.Low + (hours.Length / 2), param);
        }
        return calendarEvent.DimmestObject(objects, param, navigator)?.Visibility(objects, param, navigator) ?? default;
    }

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
        var hours = calendarEvent.VisibilityInfo();
        if (calendarEvent.Type == CalendarEventType.AboveHorizon && hours?.CulminationJd is { } best)
            return new(best, nowParam);
        var period = hours?.Period ?? DoubleRange.CreateFromBounds(calendarEvent.StartDate, calendarEvent.EndDate);
        return new(period.Low + (period.Length / 2), nowParam);
    }

    /// <summary>False for what lasts all day, and for craft.</summary>
    private static bool HasItsHours(CalendarEventType type) =>
        type is (>= CalendarEventType.Conjunction and <= CalendarEventType.Micromoon) or (>= CalendarEventType.NewMoon and <= CalendarEventType.DSOWellPlaced);
}
