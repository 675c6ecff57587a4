using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>What shows an object now.</summary>
public static class SkyObjectVisibilityExtensions
{
    private const int EarthId = 3, MoonId = 31;

    // Degrees from the Sun. Nearer than the first, the Moon has no crescent that anybody could see (Danjon); by day, the blue sky hides it until the second,
    // and who looks for it with binoculars may meet the Sun.
    private const double LeastElongation = 7, LeastElongationByDay = 15;

    /// <summary>Too large for any instrument.</summary>
    public static bool EyeOnlyVisible(this SkyObject? obj) => obj is Meteor or Constellation;

    public static (bool Eye, bool Binoculars, bool Telescope) Visibility(this SkyObject obj, IObjects objects, SkyParams param, INavigator navigator)
    {
        var jd = param.Jd;
        if (obj.PlaceKnown(jd) != Known.Well || objects.Sun is not { } sun || obj.GetCorrectedAltitude(jd, navigator) < 0 || !IsThere(obj, objects, param, navigator))
            return default;
        var totality = objects.Moon is { } moon && SunDiscs.Of(sun.GetPosition(jd, navigator) - navigator.Position(jd),
            moon.GetPosition(jd, navigator) - navigator.Position(jd)).IsTotal ? 1 : 0;
        if (obj.EyeOnlyVisible())
            return (StandsOut(SkyObjectDarknessExtensions.EyeField), false, false);
        var magnitude = obj.GetMagnitude(sun, jd, navigator);
        var limits = ServiceInitializer.Instance<IMagnitudeSettings>();
        var eye = obj is DeepSpaceObject ? limits?.DsoEyeMaxMagnitude : limits?.EyeMaxMagnitude;
        // Four of Jupiter's moons are bright enough, but nobody sees them beside it.
        var isBesidePlanet = obj is PlanetSolarObject { IsMoon: true, id: not MoonId };
        return (magnitude < eye?.Value && !isBesidePlanet && StandsOut(SkyObjectDarknessExtensions.EyeField),
            magnitude < limits?.BinocularMaxMagnitude.Value && StandsOut(SkyObjectDarknessExtensions.BinocularField),
            !magnitude.IsTooFaint() && StandsOut(SkyObjectDarknessExtensions.TelescopeField));

        bool StandsOut(double field) => obj.StandsOut(sun, jd, navigator, field, totality) > 0;
    }

    /// <summary>Not so the ground under the observer's feet: it never rises, and has no brightness.</summary>
    public static bool IsInTheSky(this SkyObject obj) => obj is not PlanetSolarObject { id: EarthId };

    /// <summary>Whether a magnitude is beyond every telescope. One that isn't known is infinite, and says nothing.</summary>
    public static bool IsTooFaint(this float magnitude) =>
        float.IsFinite(magnitude) && magnitude > ServiceInitializer.Instance<IMagnitudeSettings>()?.TelescopeMaxMagnitude.Value;

    /// <summary>Whether there is anything to see, however dark the sky: a satellite shines in the Sun, a shower has its nights, and the Moon a crescent.</summary>
    private static bool IsThere(SkyObject obj, IObjects objects, SkyParams param, INavigator navigator)
    {
        var jd = param.Jd;
        switch (obj)
        {
            case Satellite or SatelliteGroup:
                return objects.Earth is not { } earth || !((SolarObject)obj).CheckInEarthShadow(jd, earth);
            case Meteor shower:
                var nights = shower.Nights(jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc);
                return !shower.IsByDay && nights.Low <= jd && jd <= nights.High;
            case PlanetSolarObject { id: MoonId } moon:
                var isDay = objects.Sun!.GetCorrectedAltitude(jd, navigator) > 0;
                return double.RadiansToDegrees(moon.Elongation(jd, navigator)) >= (isDay ? LeastElongationByDay : LeastElongation);
            default:
                return true;
        }
    }
}
