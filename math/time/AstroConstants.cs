using System.Numerics;

namespace Ostrel;

/// <summary>Epochs, sizes, and the turns between the frames in which the theories and the scene count.</summary>
public static class AstroConstants
{
    /// <summary>Julian dates count days: what a clock's seconds are in them, and back.</summary>
    public const double SecondsPerDay = 86400;
    public const double Second = 1 / SecondsPerDay;

    public const double J2000 = 2451545.0;
    public const double J0001 = 1721423.77016;
    public const double J2001 = 2451910.5;

    /// <summary>Centuries from J2000 in which the long-term precession holds.</summary>
    public const double P03LpValidCenturies = 5000;

    /// <summary>Degrees.</summary>
    public const double EarthAxisConstantObliquity = 23.439281;
    public const float J2000ObliquityDeg = 23.439291f;

    // Metres, kilograms, seconds.
    public const double G = 6.672e-11;
    public const double SolarMass = 1.989e+30;
    public const double EarthMass = 5.976e+24;
    public const double LunarMass = 7.354e+22;

    public const double EarthRadiusKM = 6371;
    public const double EarthRadiusKMInverse = 1 / EarthRadiusKM;

    /// <summary>For what turns with her ellipsoid; everything else counts in <see cref="EarthRadiusKM"/>.</summary>
    public const double EarthEquatorRadiusKM = 6378.137;

    /// <summary>The Moon's globe, for maps of her ground and what stands on it.</summary>
    public const double MoonRadiusKM = 1737.4;

    /// <summary>Her rim with its mountains: where an eclipse or occultation begins and ends.</summary>
    public const double MoonRimRadiusKM = 0.272508 * EarthEquatorRadiusKM;

    /// <summary>The deepest valleys of her rim, through which the Sun still shines: a total eclipse is total without them.</summary>
    public const double MoonValleyRadiusKM = 0.272281 * EarthEquatorRadiusKM;

    public const double SunRadiusKM = 696000;
    public const double KmPerAu = 149597870.7;

    /// <summary>An astronomical unit in Earth radii.</summary>
    public const double AU = KmPerAu / EarthRadiusKM;
    public const double KAU = 1 / EarthRadiusKM;
    public const double AuPerLy = 63241.077;
    public const double AuPerParsec = 206264.806;

    /// <summary>Kilometres a second.</summary>
    public const double SpeedOfLight = 299792.458;
    public const double SpeedOfLightPerDay = SpeedOfLight * SecondsPerDay;

    // Earth radii in the scene.
    public const float StarDistance = 234550000;
    public const float AsteroidBeltRadius = 70000;
    public const float KuiperBeltRadius = 1000000;
    public const float KuiperBeltRadiusForScale = 1400000;
    public const float GalaStarToScreenCoef = 140730000;
    public const float GalaLabelToScreenCoef = 140730000;

    public static readonly QuaternionD J2000EquatorFrameRotD = QuaternionD.AngleAxis(0.4090928022894658, Vector3D.Right);
    public static readonly QuaternionD J2000EclipticFrameRotD = QuaternionD.Identity;
    public static readonly Quaternion J2000EquatorFrameRot = Rotations.AngleAxis(J2000ObliquityDeg, Vector3.UnitX);
    public static readonly Quaternion J2000EclipticFrameRot = Quaternion.Identity;

    /// <summary>-84381.4091" about x after 0.099" about z.</summary>
    public static readonly QuaternionD J2000ToVsop87Rot = QuaternionD.XRotation(-0.409092615629807) * QuaternionD.ZRotation(4.799655442984406e-7);
    public static readonly QuaternionD Vsop87ToJ2000Rot = J2000ToVsop87Rot.Inverse();

    public static readonly Quaternion GalaxyRotation =
        Rotations.AngleAxis(44.47f, Vector3.UnitY) * Rotations.AngleAxis(45.16f, Vector3.UnitX) * Rotations.AngleAxis(120.9f, Vector3.UnitZ);

    public static readonly Quaternion GalaToScreen =
        GalaxyRotation * Rotations.AngleAxis(180, Vector3.UnitY) * Rotations.AngleAxis(-90, Vector3.UnitX);

    /// <summary>The first of January, 0:00 UTC.</summary>
    public static double YearToJD(int year) => new AstroDate(year, 1, 1, AstronomyTimeZoneInfo.Utc).Jd;

    public static float AUtoKilometers(float au) => au * (float)KmPerAu;

    /// <summary>Astronomical units in, kilometres out.</summary>
    public static double Pericenter(double semiMajorAxis, double eccentricity) => (1 - eccentricity) * semiMajorAxis * KmPerAu;
}
