using Ostrel.Astronomy;

namespace Ostrel.Sky;

// A figure is found by its bright stars. The middle of its picture says little: the herdsman's is up long before Arcturus.
public partial class Constellation
{
    /// <summary>Of the light of its stars, so much has to be up.</summary>
    private const double NeededLight = 2 / 3.0;

    private (Vector3D Direction, double Light)[]? _stars;

    /// <summary>The figure rises and sets with two thirds of the light of its stars.</summary>
    public override double GetRiseSetCorrection(double jd, INavigator navigator) =>
        GetAltitudeOfLight(jd, navigator) is { } altitude ? altitude + Refraction.ForwardCorrection(altitude, 1013, 15) - GetAltitude(jd, navigator)
            : base.GetRiseSetCorrection(jd, navigator);

    /// <summary>Below the needed share of its light, without the air, in degrees; null for a figure whose stars nobody knows.</summary>
    private double? GetAltitudeOfLight(double jd, INavigator navigator)
    {
        if ((_stars ??= FindStars()) is not { Length: > 0 } stars)
            return null;
        var up = navigator.Up(jd);
        Span<double> heights = stackalloc double[stars.Length], lights = stackalloc double[stars.Length];
        var missing = 0.0;
        for (var i = 0; i < stars.Length; i++)
        {
            (heights[i], lights[i]) = (-Vector3D.Dot(stars[i].Direction, up), stars[i].Light);
            missing += NeededLight * stars[i].Light;
        }

        // The highest first.
        heights.Sort(lights);
        var last = 0;
        while (last < stars.Length - 1 && (missing -= lights[last]) > 0)
            last++;
        return double.RadiansToDegrees(Math.Asin(Math.Clamp(-heights[last], -1, 1)));
    }

    /// <summary>Of its brightest star over the horizon: Eridanus has Achernar, whom the north never sees. While all are down, of the brightest one.</summary>
    /// <param name="up">To the zenith.</param>
    /// <param name="isSeen">Which of its stars count, if not all do. Without any there is no magnitude.</param>
    public float MagnitudeOver(Vector3D up, Func<Vector3D, bool>? isSeen = null)
    {
        var most = 0.0;
        foreach (var (direction, light) in _stars ??= FindStars())
            if (light > most && Vector3D.Dot(direction, up) > 0 && isSeen?.Invoke(direction) != false)
                most = light;
        return most > 0 ? (float)(-2.5 * Math.Log10(most)) : isSeen == null ? Magnitude : float.NaN;
    }

    private (Vector3D, double)[] FindStars() => ServiceInitializer.Instance<SkyObjectsDataProvider>() is not { } known ? []
        : [.. (StarIds ?? []).Distinct().Select(id => known.Get<Data.Star>((SkyObjectType.Star, id))).OfType<Data.Star>()
            .Select(static star => (SkyUtils.RaDecToWorld(star.Ra, star.Dec).Normalized, Math.Pow(10, -0.4 * star.Magnitude)))];
}
