using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Content;

/// <summary>Tells whether a new or full Moon brings an eclipse, which one and when.</summary>
internal static class Eclipses
{
    /// <param name="Greatest">When the axis of the shadow passes nearest to the centre of the Earth or the Moon; TDB like the others.</param>
    /// <param name="Begin">The penumbra's first touch anywhere.</param>
    internal readonly record struct Eclipse(CalendarEventType Type, double Greatest, double Begin, double End);

    // Kilometres.
    private const double EarthRadius = 6378.137;
    private const double SunRadius = 696000;

    // Of the Moon, in Earth radii. Its valleys let the Sun through, so that for the core shadow it counts as smaller.
    private const double MoonRadius = 0.272508;
    private const double MoonRadiusInValleys = 0.272281;

    /// <summary>The flat Earth's mean radius as the shadow meets it.</summary>
    private const double EarthInShadow = 0.9972;

    /// <summary>The air widens the Earth's shadow (Danjon).</summary>
    private const double Air = 1.01;

    private const double SearchedDays = 0.2;

    public static Eclipse? OfSun(Geocentre sky, double newMoon)
    {
        var greatest = Search.Least(newMoon - SearchedDays, newMoon + SearchedDays, time => ShadowOn(sky, time).Gamma);
        var (gamma, penumbra, umbra, slope) = ShadowOn(sky, greatest);
        if (gamma >= EarthInShadow + penumbra)
            return null;

        var type = CalendarEventType.PartialSolarEclipse;
        if (gamma < EarthInShadow + Math.Abs(umbra))
        {
            // The cone of the core shadow gets thinner towards the Earth.
            // Its tip may lie between the nearest point of the ground and the rim, where the Sun rises and sets.
            var isTotal = umbra < slope * Math.Sqrt(Math.Max(0, 1 - (gamma * gamma)));
            type = !isTotal ? CalendarEventType.AnnularSolarEclipse : umbra > 0 ? CalendarEventType.HybridSolarEclipse : CalendarEventType.TotalSolarEclipse;
        }
        double Gap(double time) => ShadowOn(sky, time) is var shadow ? shadow.Gamma - EarthInShadow - shadow.Penumbra : 0;
        return new Eclipse(type, greatest, Search.Change(greatest - SearchedDays, greatest, Gap), Search.Change(greatest, greatest + SearchedDays, Gap));
    }

    public static Eclipse? OfMoon(Geocentre sky, double fullMoon)
    {
        var greatest = Search.Least(fullMoon - SearchedDays, fullMoon + SearchedDays, time => MoonInShadow(sky, time).Angle);
        var (angle, penumbra, umbra, moon) = MoonInShadow(sky, greatest);
        if (angle >= penumbra + moon)
            return null;

        var type = angle < umbra - moon ? CalendarEventType.TotalLunarEclipse
            : angle < umbra + moon ? CalendarEventType.PartialLunarEclipse
            : CalendarEventType.PenumbralLunarEclipse;
        double Gap(double time) => MoonInShadow(sky, time) is var shadow ? shadow.Angle - shadow.Penumbra - shadow.Moon : 0;
        return new Eclipse(type, greatest, Search.Change(greatest - SearchedDays, greatest, Gap), Search.Change(greatest, greatest + SearchedDays, Gap));
    }

    /// <summary>In which part of an eclipse the core shadow touches the Moon, or covers all of it; null when it never does.</summary>
    public static (double Begin, double End)? InCoreShadow(Geocentre sky, double begin, double end, bool isWhole)
    {
        double Gap(double time) => MoonInShadow(sky, time) is var shadow ? shadow.Angle - shadow.Umbra + (isWhole ? shadow.Moon : -shadow.Moon) : 0;
        var greatest = Search.Least(begin, end, Gap);
        return Gap(greatest) >= 0 ? null : (Search.Change(begin, greatest, Gap), Search.Change(greatest, end, Gap));
    }

    /// <summary>
    /// The Moon's shadow in the plane through the centre of the Earth, in Earth radii.
    /// The core shadow's radius is negative where it is a total one; the slope is what it grows by.
    /// </summary>
    private static (double Gamma, double Penumbra, double Umbra, double Slope) ShadowOn(Geocentre sky, double time)
    {
        var (sun, moon) = (sky.OfSun(time), sky.OfMoon(time));
        var fromSun = moon - sun;
        var axis = fromSun.normalized;
        var gamma = Vector3D.Cross(moon, axis).magnitude / EarthRadius;
        var behindMoon = -Vector3D.Dot(moon, axis) / EarthRadius;
        var outer = Math.Asin((SunRadius + (MoonRadius * EarthRadius)) / fromSun.magnitude);
        var inner = Math.Asin((SunRadius - (MoonRadiusInValleys * EarthRadius)) / fromSun.magnitude);
        return (gamma, (behindMoon * Math.Tan(outer)) + (MoonRadius / Math.Cos(outer)),
            (behindMoon * Math.Tan(inner)) - (MoonRadiusInValleys / Math.Cos(inner)), Math.Tan(inner));
    }

    /// <summary>The Moon's distance from the middle of the Earth's shadow, the radii of both shadows and its own, in radians.</summary>
    private static (double Angle, double Penumbra, double Umbra, double Moon) MoonInShadow(Geocentre sky, double time)
    {
        var (sun, moon) = (sky.OfSun(time), sky.OfMoon(time));
        var angle = Math.Atan2(Vector3D.Cross(moon, sun).magnitude, -Vector3D.Dot(moon, sun));
        var earthFromMoon = (Air * Math.Asin(EarthRadius / moon.magnitude)) + Math.Asin(EarthRadius / sun.magnitude);
        var sunRadius = Math.Asin(SunRadius / sun.magnitude);
        return (angle, earthFromMoon + sunRadius, earthFromMoon - sunRadius, Math.Asin(MoonRadius * EarthRadius / moon.magnitude));
    }
}
