using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>What shows an object now.</summary>
public static class SkyObjectVisibilityExtensions
{
    private const int SunId = 0, EarthId = 3, MoonId = 31;

    // Degrees from the Sun. Nearer than the first, the Moon has no crescent that anybody could see (Danjon); by day, the blue sky hides it until the second,
    // and who looks for it with binoculars may meet the Sun.
    private const double LeastElongation = 7, LeastElongationByDay = 15;

    // Until the civil twilight ends, the eye finds no fainter stars: the Sun's altitude in degrees, and a magnitude.
    private const double DuskEnds = -6, FaintestAtDusk = 3;

    /// <summary>Too large for any instrument.</summary>
    public static bool EyeOnlyVisible(this SkyObject? obj) => obj is Meteor or Constellation;

    public static (bool Eye, bool Binoculars, bool Telescope) Visibility(this SkyObject obj, IObjects objects, SkyParams param, INavigator navigator)
    {
        // A place that nobody knows would be made up.
        if (obj is Satellite or SatelliteGroup && !((SolarObject)obj).IsValidTimeInterval(TimeUtils.GetNowJD(), param.Jd))
            return default;
        var isMoon = obj is { type: SkyObjectType.Planet, id: MoonId };
        var isSunOrMoon = isMoon || obj is { type: SkyObjectType.Planet, id: SunId };
        if (objects.Sun is not { } sun || obj.GetCorrectedAltitude(param.Jd, navigator) < 0)
            return default;
        var isDay = sun.GetCorrectedAltitude(param.Jd, navigator) > 0;
        if (!isSunOrMoon && obj.IsOutshone(sun, param.Jd, navigator))
            return default;
        if (isMoon && double.RadiansToDegrees(((SolarObject)obj).Elongation(param.Jd, navigator)) < (isDay ? LeastElongationByDay : LeastElongation))
            return default;
        if ((isMoon || obj is Satellite or SatelliteGroup) && objects.Earth is { } earth && ((SolarObject)obj).CheckInEarthShadow(param.Jd, earth))
            return default;
        if (obj is Meteor shower && !(shower.Nights(param.Jd, param.TimeZone ?? AstronomyTimeZoneInfo.Utc) is var nights
            && nights.Low <= param.Jd && param.Jd <= nights.High))
            return default;
        if (obj.EyeOnlyVisible())
            return (true, false, false);
        var magnitude = obj.GetMagnitude(sun, param.Jd, navigator);
        var limits = ServiceInitializer.Instance<IMagnitudeSettings>();
        var eye = obj is DeepSpaceObject ? limits?.DsoEyeMaxMagnitude : limits?.EyeMaxMagnitude;
        // Four of Jupiter's moons are bright enough, but nobody sees them beside it.
        var isOutshone = !isMoon && obj is PlanetSolarObject { IsMoon: true };
        var isDusk = magnitude > FaintestAtDusk && SunlightPhaseCalculator.SunlightPhaseAltitude(sun, param.Jd, navigator, DuskEnds) > 0;
        return (magnitude < eye?.Value && !isOutshone && !isDusk, magnitude < limits?.BinocularMaxMagnitude.Value, !magnitude.IsTooFaint());
    }

    /// <summary>Not so the ground under the observer's feet: it never rises, and has no brightness.</summary>
    public static bool IsInTheSky(this SkyObject obj) => obj is not PlanetSolarObject { id: EarthId };

    /// <summary>Whether a magnitude is beyond every telescope. One that isn't known is infinite, and says nothing.</summary>
    public static bool IsTooFaint(this float magnitude) =>
        float.IsFinite(magnitude) && magnitude > ServiceInitializer.Instance<IMagnitudeSettings>()?.TelescopeMaxMagnitude.Value;
}
