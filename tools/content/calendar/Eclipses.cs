using Ostrel.Sky.SkyCalculator;
using static Ostrel.AstroConstants;

namespace Ostrel.Content;

/// <summary>Tells whether a new or full Moon brings an eclipse, which one and when.</summary>
internal static class Eclipses
{
    /// <param name="Greatest">When the axis of the shadow passes nearest to the centre of the Earth or the Moon; TDB like the others.</param>
    /// <param name="Begin">The penumbra's first touch anywhere.</param>
    internal readonly record struct Eclipse(CalendarEventType Type, double Greatest, double Begin, double End);

    /// <summary>The flat Earth's mean radius as the shadow meets it.</summary>
    private const double EarthInShadow = 0.9972;

    /// <summary>So much of the Moon's width must enter the half shadow: nobody sees less, and not all almanacs call it an eclipse.</summary>
    private const double LeastInHalfShadow = 0.05;

    private const double SearchedDays = 0.2;

    public static Eclipse? OfSun(Geocentre sky, double newMoon)
    {
        var greatest = MomentSearch.Least(newMoon - SearchedDays, newMoon + SearchedDays, time => ShadowOn(sky, time).Gamma);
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
        return new Eclipse(type, greatest,
            MomentSearch.Change(greatest - SearchedDays, greatest, Gap), MomentSearch.Change(greatest, greatest + SearchedDays, Gap));
    }

    public static Eclipse? OfMoon(Geocentre sky, double fullMoon)
    {
        var greatest = MomentSearch.Least(fullMoon - SearchedDays, fullMoon + SearchedDays, time => MoonInShadow(sky, time).Apart);
        var shadow = MoonInShadow(sky, greatest);
        if (shadow.Touched < LeastInHalfShadow * 2 * shadow.Moon)
            return null;

        var type = shadow.Whole > 0 ? CalendarEventType.TotalLunarEclipse
            : shadow.Bitten > 0 ? CalendarEventType.PartialLunarEclipse
            : CalendarEventType.PenumbralLunarEclipse;
        double Gap(double time) => -MoonInShadow(sky, time).Touched;
        return new Eclipse(type, greatest,
            MomentSearch.Change(greatest - SearchedDays, greatest, Gap), MomentSearch.Change(greatest, greatest + SearchedDays, Gap));
    }

    /// <summary>The share of the Moon's width that the core shadow covers in the middle of an eclipse.</summary>
    public static double MoonCovered(Geocentre sky, double middle) => MoonInShadow(sky, middle).Covered;

    /// <summary>The share of the Sun's area that is covered in the middle of a partial eclipse, where the axis of the shadow passes nearest.</summary>
    public static double SunCovered(Geocentre sky, double middle)
    {
        var (gamma, penumbra, umbra, _) = ShadowOn(sky, middle);
        var width = (EarthInShadow + penumbra - gamma) / (penumbra + umbra);
        return new SunDiscs(1, 1, 1, 2 * (1 - width)).CoveredArea;
    }

    /// <summary>In which part of an eclipse the core shadow touches the Moon, or covers all of it; null when it never does.</summary>
    public static (double Begin, double End)? InShadow(Geocentre sky, double begin, double end, Func<EarthShadow, double> depth)
    {
        double Gap(double time) => -depth(MoonInShadow(sky, time));
        var greatest = MomentSearch.Least(begin, end, Gap);
        return Gap(greatest) >= 0 ? null : (MomentSearch.Change(begin, greatest, Gap), MomentSearch.Change(greatest, end, Gap));
    }

    /// <summary>
    /// The Moon's shadow in the plane through the centre of the Earth, in Earth radii.
    /// The core shadow's radius is negative where it is a total one; the slope is what it grows by.
    /// </summary>
    private static (double Gamma, double Penumbra, double Umbra, double Slope) ShadowOn(Geocentre sky, double time)
    {
        var (sun, moon) = (sky.OfSun(time), sky.OfMoon(time));
        var fromSun = moon - sun;
        var axis = fromSun.Normalized;
        var gamma = Vector3D.Cross(moon, axis).Length / EarthEquatorRadiusKM;
        var behindMoon = -Vector3D.Dot(moon, axis) / EarthEquatorRadiusKM;
        var outer = Math.Asin((SunRadiusKM + MoonRimRadiusKM) / fromSun.Length);
        var inner = Math.Asin((SunRadiusKM - MoonValleyRadiusKM) / fromSun.Length);
        return (gamma, (behindMoon * Math.Tan(outer)) + (MoonRimRadiusKM / EarthEquatorRadiusKM / Math.Cos(outer)),
            (behindMoon * Math.Tan(inner)) - (MoonValleyRadiusKM / EarthEquatorRadiusKM / Math.Cos(inner)), Math.Tan(inner));
    }

    private static EarthShadow MoonInShadow(Geocentre sky, double time) => EarthShadow.Of(sky.OfSun(time), sky.OfMoon(time));
}
