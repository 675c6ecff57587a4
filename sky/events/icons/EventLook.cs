using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>How an event looks from a place: what its pictures and signs follow on all screens.</summary>
/// <param name="Type">Its kind as it is seen there: a total eclipse is a partial one beside its path.</param>
/// <param name="Covered">The greatest share of a partial eclipse that is seen there: of the Sun's area, or of the Moon's width. Null for all else.</param>
/// <param name="MoonAngle">By how much the Moon's north leans from the vertical. Radians.</param>
/// <param name="BiteAngle">The side from which most is covered then: radians from the top, to the left.</param>
public readonly record struct EventLook(CalendarEventType Type, double? Covered, double MoonAngle, double BiteAngle = 0)
{
    /// <summary>By how much the small sign of an event leans. Only those of phases show a Moon that is lit from one side.</summary>
    /// <remarks>Main thread.</remarks>
    public static double SignAngle(CalendarEvent e, SkyParams? place) =>
        e.Type.IsMoonPhase() ? Of(e, ServiceInitializer.Instance<IObjects>(), place).MoonAngle : 0;

    /// <summary>Without a place it is as its name says, and the Moon stands upright.</summary>
    /// <remarks>Main thread.</remarks>
    public static EventLook Of(CalendarEvent e, IObjects? objects, SkyParams? place)
    {
        if (place is not { Location: { } location } its || objects is not { Earth: { } earth, Moon: { } moon }
            || !(e.Type.IsEclipse() || e.Objects?.Contains(CalendarEventObject.Moon) == true))
            return new(e.Type, null, 0);
        var navigator = new PlanetNavigator(earth, location);
        var here = e.IsToldByPlace() || e.IsBesideMoon() ? EventsHere.Of(e, its, navigator) : null;

        // A phase lasts all night. It is pictured like its day: as the Moon stands on the meridian.
        var at = here?.Best
            ?? (e.Type == CalendarEventType.PartialLunarEclipse ? (e.StartDate + e.EndDate) / 2 : null as double?)
            ?? MoonObjectCalculator.TimesOfDay(moon, TimeUtils.StartOfDay(e.StartDate, its.TimeZone ?? AstronomyTimeZoneInfo.Utc), navigator).Meridian;
        var type = here is { IsSeen: true } ? here.SeenAs : e.Type;
        var covered = here?.Covered ?? (type == CalendarEventType.PartialLunarEclipse ? here?.MoonCovered : null);
        var bite = covered == null || objects.Sun is not { } sun ? 0
            : type.IsSolarEclipse() ? MoonBeforeSun(sun, moon, here!.CoveredAt ?? at, navigator) : ShadowOnMoon(sun, moon, at, navigator);
        return new(type, covered, MoonObjectCalculator.Angle(moon, at, navigator), bite);
    }

    private static double MoonBeforeSun(SolarObject sun, SolarObject moon, double jd, INavigator navigator)
    {
        var eye = navigator.Position(jd);
        var (toSun, toMoon) = ((sun.GetPosition(jd, navigator) - eye).Normalized, (moon.GetPosition(jd, navigator) - eye).Normalized);
        return MoonObjectCalculator.Lean(toMoon - toSun, toSun, navigator.Up(jd));
    }

    // The shadow lies on the Moon: it is the same from everywhere on the Earth, from whose centre it points away from the Sun.
    private static double ShadowOnMoon(SolarObject sun, SolarObject moon, double jd, INavigator navigator)
    {
        var (toSun, toMoon) = (sun.GetPosition(jd, navigator).Normalized, moon.GetPosition(jd, navigator).Normalized);
        return MoonObjectCalculator.Lean(-toSun - toMoon, toMoon, navigator.Up(jd));
    }
}
