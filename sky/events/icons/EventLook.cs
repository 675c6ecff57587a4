using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>How an event looks from a place: what its pictures and signs follow on all screens.</summary>
/// <param name="Type">Its kind as it is seen there: a total eclipse is a partial one beside its path.</param>
/// <param name="Covered">The greatest share of a partial eclipse that is seen there: of the Sun's area, or of the Moon's width. Null for all else.</param>
/// <param name="MoonAngle">By how much the Moon's north leans from the vertical. Radians.</param>
public readonly record struct EventLook(CalendarEventType Type, double? Covered, double MoonAngle)
{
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
            ?? MoonObjectCalculator.TimesOfDay(moon, TimeUtils.StartOfDay(e.StartDate, its.TimeZone ?? AstronomyTimeZoneInfo.Utc), navigator).Meridian;
        var type = here is { IsSeen: true } ? here.SeenAs : e.Type;
        return new(type, here?.Covered ?? (type == CalendarEventType.PartialLunarEclipse ? here?.MoonCovered : null),
            MoonObjectCalculator.Angle(moon, at, navigator));
    }
}
