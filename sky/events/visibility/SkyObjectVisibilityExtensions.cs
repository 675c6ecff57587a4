using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>What shows an object now.</summary>
public static class SkyObjectVisibilityExtensions
{
    /// <summary>Too large for any instrument.</summary>
    public static bool EyeOnlyVisible(this SkyObject? obj) => obj is Meteor or Constellation;

    public static (bool Eye, bool Binoculars, bool Telescope) Visibility(this SkyObject obj, IObjects objects, SkyParams param, INavigator navigator) =>
        obj.Visibility(its => its.GetSkyObject(objects), param, navigator);

    /// <param name="obj">What is looked for.</param>
    /// <param name="getSkyObject">Sun, Earth and Moon of the same thread.</param>
    /// <param name="param">When.</param>
    /// <param name="navigator">Of the observer.</param>
    public static (bool Eye, bool Binoculars, bool Telescope) Visibility(this SkyObject obj, Func<CalendarEventObject, SkyObject?> getSkyObject,
        SkyParams param, INavigator navigator)
    {
        var jd = param.Jd;

        // A lit mark says that the eye or an instrument is enough: for the Sun none is without a filter.
        if (obj is PlanetSolarObject { Id: BodyId.Sun } || obj.PlaceKnown(jd) != Known.Well || getSkyObject(CalendarEventObject.Sun) is not { } sun
            || obj.GetCorrectedAltitude(jd, navigator) is var altitude && altitude < 0
            || !IsThere(obj, getSkyObject(CalendarEventObject.Earth) as SolarObject, param, navigator))
            return default;
        var totality = getSkyObject(CalendarEventObject.Moon) is { } moon && SunDiscs.Of(sun.GetPosition(jd, navigator) - navigator.Position(jd),
            moon.GetPosition(jd, navigator) - navigator.Position(jd)).IsTotal ? 1 : 0;
        if (obj.EyeOnlyVisible())
            return (StandsOut(SkyObjectContrastExtensions.EyeField), false, false);

        // As bright as it looks through the air there: a star of the fifth magnitude on the horizon is beyond binoculars.
        var magnitude = obj.GetMagnitude(sun, jd, navigator) + StarDimming.LostInAir((float)altitude);
        var limits = ServiceInitializer.Instance<IMagnitudeSettings>();
        var eye = obj is DeepSpaceObject ? limits?.DsoEyeMaxMagnitude : limits?.EyeMaxMagnitude;
        // Four of Jupiter's moons are bright enough, but nobody sees them beside it.
        var isBesidePlanet = obj is PlanetSolarObject { IsMoon: true, Id: not BodyId.Moon };
        return (magnitude < eye?.Value && !isBesidePlanet && StandsOut(SkyObjectContrastExtensions.EyeField),
            magnitude < limits?.BinocularMaxMagnitude.Value && StandsOut(SkyObjectContrastExtensions.BinocularField),
            !magnitude.IsTooFaint() && StandsOut(SkyObjectContrastExtensions.TelescopeField));

        bool StandsOut(double field) => obj.Contrast(sun, jd, navigator, field, totality) > 0;
    }

    /// <summary>Not so the ground under the observer's feet: it never rises, and has no brightness.</summary>
    public static bool IsInTheSky(this SkyObject obj) => obj is not PlanetSolarObject { Id: BodyId.Earth };

    /// <summary>Whether a magnitude is beyond every telescope. One that isn't known is infinite, and says nothing.</summary>
    public static bool IsTooFaint(this float magnitude) =>
        float.IsFinite(magnitude) && magnitude > ServiceInitializer.Instance<IMagnitudeSettings>()?.TelescopeMaxMagnitude.Value;

    public static bool IsTooFaintForBinoculars(this float magnitude) =>
        float.IsFinite(magnitude) && magnitude > ServiceInitializer.Instance<IMagnitudeSettings>()?.BinocularMaxMagnitude.Value;

    /// <summary>Whether there is anything to see, however dark the sky: satellites and moons shine in the Sun, and a shower has its nights.</summary>
    private static bool IsThere(SkyObject obj, SolarObject? earth, SkyParams param, INavigator navigator)
    {
        var jd = param.Jd;
        switch (obj)
        {
            case Satellite or SatelliteGroup:
                return earth == null || !((SolarObject)obj).CheckInEarthShadow(jd, earth);
            case PlanetSolarObject { IsMoon: true } moon:
                return moon.SunlightPastPlanet(jd, navigator) > 0 && !moon.IsBehindParent(navigator.Position(jd), jd, navigator);
            case Meteor shower:
                var nights = shower.Nights(jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc);
                return !shower.IsByDay && nights.Low <= jd && jd <= nights.High;
            default:
                return true;
        }
    }
}
