namespace Ostrel.Sky;

/// <summary>How bright the Sun, the Moon and the planets are.</summary>
public static class SolarMagnitude
{
    private const double SunAlone = -26.73;
    private const double MoonMeanDistanceAuSquared = 6.6025800345513984e-6;

    // By the side of full Moon, from the sixth power of the angle in degrees down.
    private static readonly double[] Waxing = [4.60979e-12, -1.977692e-09, 3.305454e-07, -2.582825e-05, 0.000959336, 0.01213761, 0.007710015];
    private static readonly double[] Waning = [4.208547e-12, 1.754857e-09, 2.7497e-07, 1.860811e-05, 0.000559031, -0.01628691, 0.004807056];

    /// <summary>None for a body without a formula.</summary>
    public static double? PlanetApparentMagnitude(PlanetSolarObject obj, SkyObject sun, double jd, INavigator navigator) => obj.id switch
    {
        31 => MoonApparentMagnitude(obj, (SolarObject)sun, jd, navigator),
        0 => (float)((5 * (Math.Log10(DistanceBodyObserver(obj, jd, navigator) / AstroConstants.AuPerParsec) - 1)) + 4.83),
        _ => ExplanatorySupplement2013ApparentMagnitude(obj, sun, jd, navigator),
    };

    /// <summary>A ball that scatters the Sun's light evenly.</summary>
    public static double LitBall(SolarObject body, SkyObject sun, double jd, INavigator navigator)
    {
        var r = body.GetPosition(jd, Vector3D.zero).magnitude / AstroConstants.AU;
        var delta = (navigator.Position(jd) - body.GetPosition(jd, navigator)).magnitude / AstroConstants.AU;
        var phase = body.UnsignedPhaseAngle(sun, jd, navigator);
        var size = body.Radius / AstroConstants.AU;
        var lit = (Math.Sin(phase) / Math.PI) + (Math.Cos(phase) * (1 - (phase / Math.PI)));
        return (-2.5 * Math.Log10(2 * body.Albedo * size * size * lit / (3 * r * r * delta * delta))) + SunAlone;
    }

    public static double DistanceBodyObserver(SolarObject obj, double jd, INavigator navigator) =>
        (obj.GetPosition(jd, Vector3D.zero) - navigator.Position(jd) - navigator.Center(jd)).magnitude / AstroConstants.AU;

    public static double DistanceBodySun(SolarObject obj, SkyObject sun, double jd) => (obj.GetPosition(jd, Vector3D.zero) - sun.GetPosition(jd, Vector3D.zero)).magnitude / AstroConstants.AU;

    public static double? ExplanatorySupplement2013ApparentMagnitude(SolarObject obj, SkyObject sun, double jd, INavigator navigator)
    {
        var d = 5 * Math.Log10(DistanceBodyObserver(obj, jd, navigator) * DistanceBodySun(obj, sun, jd));
        var a = double.RadiansToDegrees(obj.UnsignedPhaseAngle(sun, jd, navigator));
        return obj.id switch
        {
            1 => d - 0.6 + (a * (0.0498 + (a * (-0.000488 + (a * 3.02e-6))))),
            2 when a <= 163.6 => d - 4.47 + (a * (0.0103 + (a * (5.7e-5 + (a * 1.3e-7))))),
            2 => d + 236.05828 + (a * (-2.81914 + (a * 0.00839034))),
            4 => d - 1.52 + (0.016 * a),
            5 => d - 9.4 + (0.005 * a),
            6 => SinRingTilt(obj, jd, navigator) is var tilt ? d - 8.88 + (0.044 * a) - (2.6 * Math.Abs(tilt)) + (1.25 * tilt * tilt) : null,
            7 => d - 7.19 + (0.002 * a),
            8 => d - 6.87,
            91 => d - 1.01,
            _ => null,
        };
    }

    /// <summary>The Earth's shadow at the Moon's distance: radii as angles in radians.</summary>
    public static (double Umbra, double Penumbra) EarthShadowRadii(SolarObject moon, SolarObject sun, double jd, INavigator navigator)
    {
        var (sunDistance, moonDistance) = (navigator.Center(jd).magnitude, moon.EclipticPosition(moon.CalculationTime(jd)).magnitude);
        var (sunParallax, moonParallax, sunRadius) = (Math.Asin(1 / sunDistance), Math.Asin(1 / moonDistance), Math.Atan(sun.Radius / sunDistance));
        // The air makes the shadow a fiftieth larger; the Earth is flattened.
        return (1.02 * ((0.99834 * moonParallax) + sunParallax - sunRadius), 1.02 * ((0.99834 * moonParallax) + sunParallax + sunRadius));
    }

    /// <summary>What the Earth's shadow leaves of the Moon's light.</summary>
    public static double MoonShadowFactor(SolarObject moon, SolarObject sun, double jd, INavigator navigator)
    {
        var (umbra, penumbra) = EarthShadowRadii(moon, sun, jd, navigator);
        var size = Math.Atan(moon.Radius / moon.EclipticPosition(moon.CalculationTime(jd)).magnitude);
        // From the point opposite the Sun, seen from the Earth's centre: an eclipse is the same for all who see it.
        var center = navigator.Center(jd);
        var b = double.DegreesToRadians(SkyUtils.Angle(center, moon.GetPosition(jd, Vector3D.zero) - center));
        if (b > penumbra + size) return 1;
        if (b > umbra + size) return 0.6 + (0.4 * Math.Sqrt((b - umbra - size) / (penumbra - umbra)));
        return b > umbra - size ? 2.71e-5 + (0.5999729 * (size + b - umbra) / (2 * size)) : 1.355e-5 * (1 + (b / (umbra - size)));
    }

    private static double MoonApparentMagnitude(SolarObject moon, SolarObject sun, double jd, INavigator navigator)
    {
        const double Illuminance = 2.56e-6;
        var phase = moon.PhaseAngle(sun, jd, navigator);
        var e = -double.RadiansToDegrees(phase);
        var curve = 0.0;
        foreach (var coefficient in e >= 0 ? Waxing : Waning) curve = (curve * e) + coefficient;
        var flux = Math.Pow(10, -0.4 * (curve - 12.73));
        var surge = Math.Max(1, 1.35 - (2.865 * Math.Abs(phase)));
        var distance = DistanceBodyObserver(moon, jd, navigator);

        // The Earth's light on the night side.
        var (far, earth) = (moon.EclipticPosition(moon.CalculationTime(jd)).magnitude, moon.Parent(jd)?.Radius ?? 1);
        var shine = moon.Radius / far * (moon.Radius / far) * (earth / far) * (earth / far) * 48847.7 * 0.12 * (1 - ((1 + Math.Cos(phase)) / 2));

        var (place, center) = (moon.GetPosition(jd, Vector3D.zero), navigator.Center(jd));
        var shadow = Vector3D.Dot(place, center) > (center - sun.GetPosition(jd, Vector3D.zero)).sqrMagnitude ? MoonShadowFactor(moon, sun, jd, navigator) : 1;
        return -2.5 * Math.Log10(shadow * ((flux * Illuminance * surge * MoonMeanDistanceAuSquared / (distance * distance)) + shine) / Illuminance);
    }

    // Seen from the home body; positions turn the ecliptic over, hence the signs.
    private static double SinRingTilt(SolarObject saturn, double jd, INavigator navigator)
    {
        var t = (jd - AstroConstants.J2000) / 36525;
        var inclination = double.DegreesToRadians(28.075216 + (t * (-0.012998 + (t * 0.000004))));
        var node = double.DegreesToRadians(169.50847 + (t * (1.394681 + (t * 0.000412))));
        var v = saturn.GetPosition(jd, Vector3D.zero) - navigator.Center(jd);
        var (longitude, latitude) = (Math.Atan2(-v.z, -v.x), Math.Atan2(v.y, Math.Sqrt((v.x * v.x) + (v.z * v.z))));
        return (Math.Sin(inclination) * Math.Cos(latitude) * Math.Sin(longitude - node)) - (Math.Cos(inclination) * Math.Sin(latitude));
    }
}
