using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>Whether the sky outshines an object, by the same rule by which it is drawn, or the air near the horizon hides it.</summary>
public static class SkyObjectContrastExtensions
{
    /// <summary>Degrees: what the eye, binoculars and a telescope show at once.</summary>
    public const double EyeField = 60, BinocularField = 7, TelescopeField = 0.5;

    // Degrees from the Sun. Nearer than the first, the Moon has no crescent that anybody could see (Danjon); by day, the blue sky hides it until the second,
    // and who looks for it with binoculars may meet the Sun.
    private const double LeastElongation = 7, LeastElongationByDay = 15;

    /// <summary>Degrees of the Sun.</summary>
    private const float Midnight = -90;

    // Of the stars that make a figure, and of most meteors that one sees.
    private const float OfManyLights = 3;

    public static bool IsSunOrMoon(this SkyObject? obj) => obj.IsMoon() || obj is { Type: SkyObjectType.Planet, Id: BodyId.Sun };
    public static bool IsMoon(this SkyObject? obj) => obj is { Type: SkyObjectType.Planet, Id: BodyId.Moon };

    /// <summary>The magnitudes by which an object stands out of the sky; below 0 this outshines it.</summary>
    /// <remarks>By day nobody is sent to look for more than Sun and Moon.</remarks>
    /// <param name="obj">What is looked for.</param>
    /// <param name="sun">What makes the sky bright.</param>
    /// <param name="jd">Julian date.</param>
    /// <param name="navigator">Of the observer.</param>
    /// <param name="field">Degrees.</param>
    /// <param name="totality">How far the night of a total eclipse has come.</param>
    public static float Contrast(this SkyObject obj, SkyObject sun, double jd, INavigator navigator, double field = EyeField, float totality = 0)
    {
        const float Always = 10;
        if (obj is PlanetSolarObject { Id: BodyId.Moon } moon)
        {
            var least = sun.DepthBelowHorizon(jd, navigator) < 0 ? LeastElongationByDay : LeastElongation;
            return double.RadiansToDegrees(moon.Elongation(jd, navigator)) >= least ? Always : -Always;
        }

        if (obj.IsSunOrMoon())
            return Always;
        if (totality == 0 && sun.DepthBelowHorizon(jd, navigator) < 0)
            return -Always;
        var (altitude, sunAltitude) = ((float)obj.GetCorrectedAltitude(jd, navigator), (float)sun.GetAltitude(jd, navigator));
        if (StarDimming.IsAllOut(altitude, sunAltitude))
            return Always;
        var light = Light(obj, sun, jd, navigator);
        if (obj is not (DeepSpaceObject or MilkyWayObject))
            return StarDimming.StandsOut(light, altitude, sunAltitude, totality, field);

        // No instrument makes a patch of light stand out any better, and in the haze it drowns with the faintest stars.
        return Math.Min(StarDimming.StandsOut(light, altitude, sunAltitude, totality), StarDimming.StandsOut(float.NaN, altitude, Midnight, 0));
    }

    /// <summary>Degrees that the Sun has set by. Only near the horizon the air and the size of its disc matter.</summary>
    public static double DepthBelowHorizon(this SkyObject sun, double jd, INavigator navigator)
    {
        const double Near = 2;
        var altitude = sun.GetAltitude(jd, navigator);
        return Math.Abs(altitude) > Near ? -altitude : -sun.GetCorrectedAltitude(jd, navigator);
    }

    /// <summary>As the magnitude of a star that comes out at the same time.</summary>
    private static float Light(SkyObject obj, SkyObject sun, double jd, INavigator navigator) => obj switch
    {
        Meteor or Constellation => OfManyLights,
        DeepSpaceObject patch => StarDimming.AsStar(patch),
        MilkyWayObject => float.NaN,
        _ => obj.GetMagnitude(sun, jd, navigator),
    };
}
