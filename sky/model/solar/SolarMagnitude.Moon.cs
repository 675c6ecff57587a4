namespace Ostrel.Sky;

public static partial class SolarMagnitude
{
    private const double MoonMeanDistanceAuSquared = 6.6025800345513984e-6;
    private const double EarthRadiusAu = 1 / AstroConstants.AU;
    private const double ArcsecondsPerRadian = 180 * 3600 / Math.PI;

    // By the side of full Moon, from the sixth power of the angle in degrees down.
    private static readonly double[] _waxing = [4.60979e-12, -1.977692e-09, 3.305454e-07, -2.582825e-05, 0.000959336, 0.01213761, 0.007710015];
    private static readonly double[] _waning = [4.208547e-12, 1.754857e-09, 2.7497e-07, 1.860811e-05, 0.000559031, -0.01628691, 0.004807056];

    /// <summary>The model in use: measured phases, the surge of a full Moon, the Earth's light on the night side, and the Earth's shadow.</summary>
    public static double NewMoonApparentMagnitude(SolarObject obj, SkyObject sun, double jd, INavigator navigator)
    {
        const double Illuminance = 2.56e-6;
        var phase = obj.PhaseAngle(sun, jd, navigator);
        var e = -double.RadiansToDegrees(phase);
        var curve = 0.0;
        foreach (var coefficient in e >= 0 ? _waxing : _waning)
            curve = (curve * e) + coefficient;
        var flux = Math.Pow(10, -0.4 * (curve - 12.73));
        var surge = Math.Max(1, 1.35 - (2.865 * Math.Abs(phase)));
        var distance = DistanceBodyObserver(obj, sun, jd, navigator);

        var (far, earth) = (obj.EclipticPosition(obj.CalculationTime(jd)).Length, obj.Parent(jd)?.Radius ?? 1);
        var shine = obj.Radius / far * (obj.Radius / far) * (earth / far) * (earth / far) * 48847.7 * 0.12 * (1 - ((1 + Math.Cos(phase)) / 2));
        return -2.5 * Math.Log10(Shadow(obj, sun, jd, navigator)
            * ((flux * Illuminance * surge * MoonMeanDistanceAuSquared / (distance * distance)) + shine) / Illuminance);
    }

    /// <summary>The plain model before it: a ball that scatters light, darkened by the same shadow.</summary>
    public static double MoonApparentMagnitude(SolarObject obj, SkyObject sun, double jd, INavigator navigator) =>
        LitBall(0.09, obj, obj.UnsignedPhaseAngle(sun, jd, navigator), DistanceBodySun(obj, sun, jd, navigator), DistanceBodyObserver(obj, sun, jd, navigator))
        - (2.5 * Math.Log10(Shadow(obj, sun, jd, navigator)));

    /// <summary>The Earth's shadow where the Moon passes.</summary>
    /// <returns>Of each cone the radius in arcseconds, and in astronomical units by that angle and by the cone.</returns>
    public static (Vector3D Umbra, Vector3D Penumbra) EarthShadowRadiiAtLunarDistance(SolarObject moon, SkyObject sun, double jd, INavigator navigator)
    {
        var (sunDistance, moonDistance, sunRadius) =
            (navigator.Center(jd).Length / AstroConstants.AU,
                moon.EclipticPosition(moon.CalculationTime(jd)).Length / AstroConstants.AU, ((SolarObject)sun).Radius / AstroConstants.AU);
        var (sunParallax, moonParallax, sunSize) =
            (Math.Asin(EarthRadiusAu / sunDistance), Math.Asin(EarthRadiusAu / moonDistance), Math.Atan(sunRadius / sunDistance));

        // The air makes the shadow a fiftieth larger; the Earth is flattened.
        var umbra = 1.02 * ((0.99834 * moonParallax) + sunParallax - sunSize);
        var penumbra = 1.02 * ((0.99834 * moonParallax) + sunParallax + sunSize);
        var (length, apex) = (sunDistance / ((sunRadius / EarthRadiusAu) - 1), sunDistance / ((sunRadius / EarthRadiusAu) + 1));
        return (new(umbra * ArcsecondsPerRadian, moonDistance * Math.Tan(umbra), (length - moonDistance) * EarthRadiusAu / length),
            new(penumbra * ArcsecondsPerRadian, moonDistance * Math.Tan(penumbra), (moonDistance + apex) * EarthRadiusAu / apex));
    }

    /// <summary>What the Earth's shadow leaves of the light of a Moon behind the Earth.</summary>
    public static double NewMoonShadowFactor(SolarObject obj, SkyObject sun, double jd, INavigator navigator)
    {
        var radii = EarthShadowRadiiAtLunarDistance(obj, sun, jd, navigator);
        var (umbra, penumbra) = (radii.Umbra.X / ArcsecondsPerRadian, radii.Penumbra.X / ArcsecondsPerRadian);
        var size = Math.Atan(obj.Radius / obj.EclipticPosition(obj.CalculationTime(jd)).Length);

        // From the point opposite the Sun, seen from the Earth's centre: an eclipse is the same for all who see it.
        var center = navigator.Center(jd);
        var b = double.DegreesToRadians(SkyUtils.Angle(center, obj.GetPosition(jd, Vector3D.Zero) - center));
        if (b > penumbra + size)
            return 1;
        if (b > umbra + size)
            return 0.6 + (0.4 * Math.Sqrt((b - umbra - size) / (penumbra - umbra)));
        return b > umbra - size ? 2.71e-5 + (0.5999729 * (size + b - umbra) / (2 * size)) : 1.355e-5 * (1 + (b / (umbra - size)));
    }

    // Before the Earth there is no shadow.
    private static double Shadow(SolarObject moon, SkyObject sun, double jd, INavigator navigator)
    {
        var (place, center) = (moon.GetPosition(jd, Vector3D.Zero), navigator.Center(jd));
        return Vector3D.Dot(place, center) > (center - sun.GetPosition(jd, Vector3D.Zero)).LengthSquared ? NewMoonShadowFactor(moon, sun, jd, navigator) : 1;
    }
}
