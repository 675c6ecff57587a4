using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// How bright and of what colour the sky is in any direction: daylight, twilight, moonlight, airglow and eclipses, as an adapted eye sees them.
/// </summary>
/// <remarks>
/// Chromaticity after Preetham, Shirley and Smits, brightness after Schaefer, tone reproduction after Tumblin and Rushmeier, with coefficients of our own.
/// Directions are unit vectors of the observer's horizon, y to the zenith. What doesn't depend on the direction is set once a frame; the shader of the
/// sky dome evaluates the rest for each pixel as <see cref="GetColor"/> does here.
/// </remarks>
public sealed partial class AtmosphereModel
{
    private const float Turbidity = 5;
    private const float MonthAngle = 0.5235988f;

    // Sine of the lowest altitude for which the colours of the day are made. Far below the horizon they would turn moonlight orange.
    private const float LowestForColor = -0.173648f;

    // Degrees. Under a lower Sun the formula for the day gives the colours of a sunset already, hours too early in winter.
    private const float LowestForDay = 30;

    // What is left of a full Moon deep in the shadow of the Earth.
    private const float LeastMoonlight = 1e-4f;

    /// <summary>Sines of the Sun's altitude between which the day goes over into sunset: 7 and 1.5 degrees.</summary>
    private static readonly (float Begins, float Full) _sunset = (0.1219f, 0.0262f);

    /// <summary>Sine of the Sun's altitude from which on it is lifted, above and below the horizon, and by how much at the horizon.</summary>
    private static readonly Vector3 _liftPar = new(0.2f, -0.25f, 0.1f);

    private float _monthAngle;

    public AtmosphereModel()
    {
        SetDisplayAdaptationLuminance(50);
        SetWorldAdaptationLuminance(40000);
    }

    /// <summary>The true Sun, the Sun lifted near the horizon, and the Moon.</summary>
    public Vector3 SunPos { get; private set; } = Vector3.UnitZ;
    public Vector3 FakeSunPos { get; private set; } = Vector3.UnitZ;
    public Vector3 MoonPos { get; private set; } = -Vector3.UnitY;

    /// <summary>The lifted Sun, as far as it gives the sky its colour.</summary>
    public Vector3 ColorSunPos => ForColor(FakeSunPos);

    /// <summary>The share of the Sun's disc that a solar eclipse leaves, and never quite nothing.</summary>
    public float EclipseFactor
    {
        get;
        set => (field, Totality) = (value, TotalityAt(value));
    } = 1;

    public float LightPollutionLuminance { get; set; } = 0.0004f;

    /// <summary>How much of the atmosphere is drawn, 0 to 1.</summary>
    public float BrightnessScale { get; set; } = 1;

    /// <summary>Of the Moon, as the phase and the shadow of the Earth make it.</summary>
    public float MoonMagnitude { get; private set; }

    /// <summary>Extinction in magnitudes for each thickness of air.</summary>
    public float K { get; private set; }

    /// <summary>What the air lets through from the Moon and from the Sun.</summary>
    public float C3 { get; private set; }
    public float C4 { get; private set; }
    public float BNightTerm { get; private set; } = 1e-13f;
    public float BMoonTerm1 { get; private set; }
    public float BTwilightTerm { get; private set; }

    /// <summary>How far the sky of dusk goes over into the blue that ozone leaves, 0 to 1.</summary>
    public float DuskBlue { get; private set; }

    /// <summary>How low the Sun is, from 8 degrees to 2 and less: 0 to 1.</summary>
    public float LowSun { get; private set; }

    /// <summary>How far the sky stays darker than the Sun in it, 0 to 1: at a Sun that doesn't blind one looks with open eyes.</summary>
    public float Outshone { get; private set; }

    /// <summary>How much rose lies along the horizon, 0 to 1: it comes with the sunset and goes in the dusk.</summary>
    public float SunsetRose { get; private set; }

    /// <summary>Distribution of the chromaticity x, from A to E without its first factor, and of y.</summary>
    public Perez X { get; private set; }
    public Perez Y { get; private set; }

    /// <summary>Sets what the moment gives.</summary>
    /// <param name="sun">Direction of the Sun.</param>
    /// <param name="moon">Direction of the Moon.</param>
    /// <param name="latitude">Of the place, in radians.</param>
    public void SetSky(Vector3 sun, Vector3 moon, float latitude)
    {
        MoonPos = moon;
        SetParamsv(sun, Turbidity);
        SetLocation(latitude, altitude: 0, temperature: 15, relativeHumidity: 40);
        SetSunMoon(MoonPos.Y, FakeSunPos.Y);
    }

    /// <summary>Counts for the next <see cref="SetSky"/>.</summary>
    /// <param name="year">With the cycle of the Sun the night glows more or less.</param>
    /// <param name="month">1 to 12.</param>
    /// <param name="moonPhaseAngle">Radians, 0 at full Moon.</param>
    /// <param name="moonLight">What the shadow of the Earth leaves of it.</param>
    public void SetMoment(int year, int month, float moonPhaseAngle, float moonLight = 1)
    {
        var a = Math.Abs(moonPhaseAngle);
        SetDate(year, month, a, -12.73f + (1.4896903f * a) + (0.04310727f * a * a * a * a) - (2.5f * MathF.Log10(Math.Max(moonLight, LeastMoonlight))));
    }

    /// <summary>Sets the Sun and the colours of the day.</summary>
    public void SetParamsv(Vector3 sunPos, float turbidity)
    {
        SunPos = sunPos.Unit();
        FakeSunPos = new Vector3(SunPos.X, IncreaseLift(SunPos.Y), SunPos.Z).Unit();
        LowSun = MathEx.Smooth(0.139f, 0.035f, SunPos.Y);
        Outshone = MathEx.Smooth(0.208f, 0.104f, SunPos.Y);
        SunsetRose = LowSun * LowSun * MathEx.Smooth(-0.096f, -0.044f, SunPos.Y);
        DuskBlue = 0.7f * MathEx.Smooth(0.12f, -0.03f, FakeSunPos.Y) * MathEx.Smooth(-0.25f, -0.15f, FakeSunPos.Y);

        // Until sunset begins, a low Sun counts as a high one, and the haze round it is white.
        var altitude = float.RadiansToDegrees(MathF.Asin(ColorSunPos.Y));
        var missing = Math.Max(LowestForDay - altitude, 0) * MathEx.Smooth(_sunset.Full, _sunset.Begins, SunPos.Y);
        var theta = float.DegreesToRadians(90 - altitude - (1.5f * missing));
        var (cosTheta, warmth) = (MathF.Cos(theta), 1 - (0.03f * Math.Min(missing, 20)));
        var (t, t2, t3) = (turbidity, theta * theta, theta * theta * theta);
        var zenithX = (t * t * ((0.00216f * t3) - (0.00375f * t2) + (0.00209f * theta)))
            + (t * ((-0.02903f * t3) + (0.06377f * t2) - (0.03202f * theta) + 0.00394f))
            + ((0.10169f * t3) - (0.21196f * t2) + (0.06052f * theta) + 0.25886f);
        var zenithY = (t * t * ((0.00275f * t3) - (0.0061f * t2) + (0.00317f * theta)))
            + (t * ((-0.04214f * t3) + (0.0897f * t2) - (0.04153f * theta) + 0.00516f))
            + ((0.14535f * t3) - (0.26756f * t2) + (0.0667f * theta) + 0.26688f);
        X = new Perez(zenithX, theta, cosTheta,
            (-0.0148f * t) - 0.1703f, (-0.0664f * t) + 0.0011f, ((-0.0005f * t) + 0.2127f) * warmth, (-0.0641f * t) - 0.8992f, (-0.0035f * t) + 0.0453f);
        Y = new Perez(zenithY, theta, cosTheta,
            (-0.0131f * t) - 0.2498f, (-0.0951f * t) + 0.0092f, ((-0.0082f * t) + 0.2404f) * warmth, (-0.0438f * t) - 1.0539f, (-0.0109f * t) + 0.0531f);
    }

    /// <summary>At least ten degrees below the horizon, in the same azimuth.</summary>
    private static Vector3 ForColor(Vector3 sun)
    {
        if (sun.Y >= LowestForColor)
            return sun;
        var flat = new Vector2(sun.X, sun.Z);
        flat = flat.LengthSquared() > 0 ? Vector2.Normalize(flat) * MathF.Sqrt(1 - (LowestForColor * LowestForColor)) : Vector2.UnitX;
        return new(flat.X, LowestForColor, flat.Y);
    }

    /// <summary>A Sun on the horizon counts as 5.7 degrees high for the colours of the day.</summary>
    public static float IncreaseLift(float y) => y + (_liftPar.Z * Math.Clamp(1 - (y / (y > 0 ? _liftPar.X : _liftPar.Y)), 0, 1));

    public void SetSunMoon(float cosDistMoonZenith, float cosDistSunZenith)
    {
        var moon = FastPow10(-0.4f * (MoonMagnitude + 54.32f));
        BMoonTerm1 = cosDistMoonZenith >= 0 ? moon : cosDistMoonZenith >= -0.05f ? ((cosDistMoonZenith / 0.05f) + 1) * moon : 0;
        C3 = FastPow10(-0.4f * K * AirMass(cosDistMoonZenith));
        C4 = FastPow10(-0.4f * K * AirMass(cosDistSunZenith));
        BTwilightTerm = (22.918312f * ((MathF.PI / 2) - MathF.Acos(cosDistSunZenith))) - 6.724f;

        static float AirMass(float cosZenith) => cosZenith < 0 ? 40 : 1 / (cosZenith + (0.025f * MathF.Exp(-11 * cosZenith)));
    }

    public static float FastAcos(float x) => (MathF.PI / 2) - (x + (x * x * x * (0.16666667f + (x * x * (0.075f + (0.04464286f * x * x))))));

    public static float FastExp(float x) => x >= 0
        ? 1 + (x * (1 + (x / 2 * (1 + (x / 3 * (1 + (x / 4 * (1 + (x / 5)))))))))
        : 1 / (1 - (x * (1 - (x / 2 * (1 - (x / 3 * (1 - (x / 4 * (1 - (x / 5))))))))));

    public static float FastPow10(float x) => MathF.Exp(2.3025851f * x);

    /// <summary>One distribution of chromaticity over the sky.</summary>
    public readonly struct Perez
    {
        public Perez(float zenith, float theta, float cosTheta, float a, float b, float c, float d, float e)
        {
            A = a;
            B = b;
            C = c;
            D = d;
            E = e;
            Term = zenith / ((1 + (a * MathF.Exp(b))) * (1 + (c * MathF.Exp(d * theta)) + (e * cosTheta * cosTheta)));
        }

        /// <summary>The zenith's value divided by the distribution's there.</summary>
        public float Term { get; }
        public float A { get; }
        public float B { get; }
        public float C { get; }
        public float D { get; }
        public float E { get; }

        public double At(double oneOverCosZenith, double gamma, double cosGamma) =>
            Term * (1 + (A * Math.Exp(B * oneOverCosZenith))) * (1 + (C * Math.Exp(D * gamma)) + (E * cosGamma * cosGamma));
    }
}
