namespace Ostrel.Sky;

/// <summary>How bright the Sun, the Moon and the planets are for an observer.</summary>
public static partial class SolarMagnitude
{
    private const double SunAlone = -26.73;

    /// <summary>None for a body without a formula.</summary>
    public static double? PlanetApparentMagnitude(PlanetSolarObject obj, SkyObject sun, double jd, INavigator navigator) => obj.Id switch
    {
        BodyId.Moon => NewMoonApparentMagnitude(obj, sun, jd, navigator),
        BodyId.Sun => SunApparentMagnitude(obj, sun, jd, navigator),
        _ => ExplanatorySupplement2013ApparentMagnitude(obj, sun, jd, navigator),
    };

    /// <summary>From the distance at which it would be a star of 4.83.</summary>
    public static double SunApparentMagnitude(SolarObject obj, SkyObject sun, double jd, INavigator navigator) =>
        (float)((5 * (Math.Log10(DistanceBodyObserver(obj, sun, jd, navigator) / AstroConstants.AuPerParsec) - 1)) + 4.83);

    /// <summary>The formulas in use: without one, a body is a ball that scatters light.</summary>
    public static double? ExplanatorySupplement2013ApparentMagnitude(SolarObject obj, SkyObject sun, double jd, INavigator navigator)
    {
        var (d, a) = (D(obj, sun, jd, navigator), Phase(obj, sun, jd, navigator));
        return obj.Id switch
        {
            BodyId.Mercury => d - 0.6 + (a * (0.0498 + (a * (-0.000488 + (a * 3.02e-6))))),
            BodyId.Venus => d + Venus(a),
            BodyId.Mars => d - 1.52 + (0.016 * a),
            BodyId.Jupiter => d - 9.4 + (0.005 * a),
            BodyId.Saturn => d - 8.88 + (0.044 * a) + Rings(obj, jd, navigator),
            BodyId.Uranus => d - 7.19 + (0.002 * a),
            BodyId.Neptune => d - 6.87,
            BodyId.Pluto => d - 1.01,
            BodyId.Iapetus => d + 1.5 + (0.85 * Oncoming(obj, jd, navigator)),
            _ => null,
        };
    }

    /// <summary>How straight a moon comes towards us: 1 in the east of its planet, where Iapetus shows its dark side, and -1 in the west.</summary>
    private static double Oncoming(SolarObject moon, double jd, INavigator navigator)
    {
        const double Step = 0.1;
        var motion = moon.LocalPosition(jd + Step) - moon.LocalPosition(jd);
        return Vector3D.Dot(motion.Normalized, (navigator.Position(jd) - moon.GetPosition(jd, navigator)).Normalized);
    }

    /// <summary>
    /// Nearly before the Sun its air carries the light on to us, which has a formula of its own. The two cross at 164.6 degrees, the brighter one counts on
    /// either side. Round there they pass into each other: a corner would be a needle in the graph of a year.
    /// </summary>
    /// <param name="a">The phase angle in degrees.</param>
    private static double Venus(double a)
    {
        // Magnitudes.
        const double Softness = 0.15;
        var ground = -4.47 + (a * (0.0103 + (a * (5.7e-5 + (a * 1.3e-7)))));
        var air = 236.05828 + (a * (-2.81914 + (a * 0.00839034)));
        return Math.Min(ground, air) - (Softness * Math.Log(1 + Math.Exp(-Math.Abs(ground - air) / Softness)));
    }

    /// <summary>The same from the eye estimates of the nineteenth century, for comparison.</summary>
    public static double? Mueller1893ApparentMagnitude(SolarObject obj, SkyObject sun, double jd, INavigator navigator)
    {
        var (d, a) = (D(obj, sun, jd, navigator), Phase(obj, sun, jd, navigator));
        return obj.Id switch
        {
            BodyId.Mercury => d + 1.16 + ((a - 50) * (0.02838 + ((a - 50) * 0.0001023))),
            BodyId.Venus => d - 4 + (a * (0.01322 + (a * a * 4.247e-7))),
            BodyId.Mars => d - 1.3 + (0.01486 * a),
            BodyId.Jupiter => d - 8.93,
            6 => (float)(d - 8.68 + (0.044 * a) + Rings(obj, jd, navigator)),
            BodyId.Uranus => d - 6.85,
            BodyId.Neptune => d - 7.05,
            BodyId.Pluto => d - 1,
            _ => null,
        };
    }

    /// <summary>A ball that scatters the Sun's light evenly. Its albedo is the geometric one, of the fully lit disc.</summary>
    public static double LitBall(SolarObject body, SkyObject sun, double jd, INavigator navigator) => LitBall(
        body.Albedo, body, body.UnsignedPhaseAngle(sun, jd, navigator),
        body.GetPosition(jd, Vector3D.Zero).Length / AstroConstants.AU,
        (navigator.Position(jd) - body.GetPosition(jd, navigator)).Length / AstroConstants.AU);

    /// <summary>Rough rock, which darkens sooner than a smooth ball as its lit side turns away: the astronomers' formula for asteroids.</summary>
    /// <param name="absolute">Its magnitude fully lit, an astronomical unit from the Sun and the observer.</param>
    public static double LitRock(double absolute, SolarObject body, SkyObject sun, double jd, INavigator navigator)
    {
        // How much of the light depends little on the angle: few bodies are measured so well, but dark ones and bright ones differ.
        var slope = body.Albedo < 0.1 ? 0.12 : 0.24;
        var tangent = Math.Tan(body.UnsignedPhaseAngle(sun, jd, navigator) / 2);
        var lit = ((1 - slope) * Math.Exp(-3.33 * Math.Pow(tangent, 0.63))) + (slope * Math.Exp(-1.87 * Math.Pow(tangent, 1.22)));
        var (toSun, toObserver) = (body.GetPosition(jd, Vector3D.Zero).Length, (navigator.Position(jd) - body.GetPosition(jd, navigator)).Length);
        return absolute + (5 * Math.Log10(toSun * toObserver / (AstroConstants.AU * AstroConstants.AU))) - (2.5 * Math.Log10(lit));
    }

    /// <summary>What the two distances take of the light.</summary>
    public static double D(SolarObject obj, SkyObject sun, double jd, INavigator navigator) =>
        5 * Math.Log10(DistanceBodyObserver(obj, sun, jd, navigator) * DistanceBodySun(obj, sun, jd, navigator));

    /// <summary>The phase angle in degrees.</summary>
    public static double Phase(SolarObject obj, SkyObject sun, double jd, INavigator navigator) =>
        double.RadiansToDegrees(obj.UnsignedPhaseAngle(sun, jd, navigator));

    /// <summary>Astronomical units, from the observer on the ground.</summary>
    public static double DistanceBodyObserver(SolarObject obj, SkyObject sun, double jd, INavigator navigator) =>
        (obj.GetPosition(jd, Vector3D.Zero) - navigator.Position(jd) - navigator.Center(jd)).Length / AstroConstants.AU;

    /// <summary>Astronomical units.</summary>
    public static double DistanceBodySun(SolarObject obj, SkyObject sun, double jd, INavigator navigator) =>
        (obj.GetPosition(jd, Vector3D.Zero) - sun.GetPosition(jd, Vector3D.Zero)).Length / AstroConstants.AU;

    private static double LitBall(double albedo, SolarObject body, double phase, double sunDistance, double observerDistance)
    {
        var size = body.Radius / AstroConstants.AU / (sunDistance * observerDistance);
        var lit = (Math.Sin(phase) / Math.PI) + (Math.Cos(phase) * (1 - (phase / Math.PI)));
        return (-2.5 * Math.Log10(albedo * size * size * lit)) + SunAlone;
    }

    // Saturn's rings shine most when they are wide open.
    private static double Rings(SolarObject saturn, double jd, INavigator navigator)
    {
        var tilt = Math.Abs(SinRingTilt(saturn, jd, navigator));
        return tilt * ((1.25 * tilt) - 2.6);
    }

    // Seen from the home body; positions turn the ecliptic over, hence the signs.
    private static double SinRingTilt(SolarObject saturn, double jd, INavigator navigator)
    {
        var t = (jd - AstroConstants.J2000) / 36525;
        var inclination = double.DegreesToRadians(28.075216 + (t * (-0.012998 + (t * 0.000004))));
        var node = double.DegreesToRadians(169.50847 + (t * (1.394681 + (t * 0.000412))));
        var v = saturn.GetPosition(jd, Vector3D.Zero) - navigator.Center(jd);
        var (longitude, latitude) = (Math.Atan2(-v.Z, -v.X), Math.Atan2(v.Y, Math.Sqrt((v.X * v.X) + (v.Z * v.Z))));
        return (Math.Sin(inclination) * Math.Cos(latitude) * Math.Sin(longitude - node)) - (Math.Cos(inclination) * Math.Sin(latitude));
    }
}
