using System.Numerics;

namespace Ostrel.Sky;

public sealed partial class AtmosphereModel
{
    /// <summary>Altitude of the lifted Sun, and the radius of the part of the sky round it that the eye adapts to, in degrees.</summary>
    private static readonly (float Altitude, float Radius)[] LumArea = [(0.5f, 25), (1, 35), (3, 70)];

    // Near the horizon the mean changes with the Sun in every frame; a new one only after the Sun has moved that far.
    private const float FreshDegrees = 0.01f;

    private readonly Dictionary<int, float> _averageLuminances = [];
    private float _freshAltitude = float.NaN;
    private float _fresh;

    /// <summary>Without eclipse and light pollution.</summary>
    public float getLuminance(float cosDistMoon, float cosDistSun, float cosDistZenith)
    {
        var airMass = 1 / (Math.Max(cosDistZenith, 0) + (0.025f * fastExp(-11 * cosDistZenith)));
        var through = fastPow10(-0.4f * K * airMass);
        var scattered = 1 - through;

        var sun = fastAcos(cosDistSun);
        var day = scattered * 9.289663e-12f * ((C4 * ((229086.77f * (1.06f + (cosDistSun * cosDistSun))) + (18886.28f / ((sun * sun) + 0.0007f))
            + fastPow10(6.15f - (1.43239f * (sun + 0.001f))))) + ((1 - C4) * 440000));
        var twilight = scattered * (1.7453293f / sun) * fastPow10(BTwilightTerm + (0.06366198f * fastAcos(cosDistZenith) / Math.Max(K, 0.05f)));
        var b = Math.Min(day, twilight);

        if (scattered * BMoonTerm1 * ((C3 * 28860206) + ((1 - C3) * 440000)) / b > 0.01f)
        {
            var cosMoon = Math.Min(cosDistMoon, 1);
            // Exact at all angles: a change of formula would draw a ring round the Moon.
            var moon = MathF.Acos(cosMoon);
            b += scattered * BMoonTerm1 * (((1 - C3) * 440000) + (C3 * ((229086.77f * (1.06f + (cosMoon * cosMoon))) + (18886.28f / ((moon * moon) + 0.0005f))
                + fastPow10(6.15f - (1.43239f * moon)))));
        }
        if (through * BNightTerm / b > 0.01f)
            b += through * BNightTerm * (0.4f + (0.6f / MathF.Sqrt(0.04f + (0.96f * cosDistZenith * cosDistZenith))));
        return b < 0 ? 0 : b * 2.7504975e9f;
    }

    /// <summary>Lets the eye adapt to the sky round the Sun.</summary>
    public void Adapt()
    {
        var altitude = float.RadiansToDegrees(MathF.Asin(FakeSunPos.Y));
        float average;
        if (altitude is > -5 and < 5)
        {
            if (!(Math.Abs(altitude - _freshAltitude) < FreshDegrees))
                (_fresh, _freshAltitude) = (CalculateAverageLuminance(altitude), altitude);
            average = _fresh;
        }
        else
        {
            var key = (int)MathF.Floor(10 * altitude);
            average = float.Lerp(Cached(key), Cached(key + 1), (10 * altitude) - key);
        }
        getAverageLuminance = (average * EclipseFactor) + 0.0001f + LightPollutionLuminance;
        setWorldAdaptationLuminance((3.5f * getAverageLuminance) + 3.75f);
    }

    private float Cached(int key)
    {
        if (!_averageLuminances.TryGetValue(key, out var average))
            _averageLuminances.Add(key, average = CalculateAverageLuminance(key / 10f));
        return average;
    }

    /// <summary>Mean over a cap round the Sun; the ground below it counts less and less.</summary>
    private float CalculateAverageLuminance(float altitude)
    {
        var cosRadius = MathF.Cos(float.DegreesToRadians(CapRadius(altitude)));
        var (sum, total) = (0f, 0f);
        for (var g = -90; g <= 90; g++)
        {
            if (Math.Abs(g + altitude) > 90)
                continue;
            var cosG = MathF.Cos(float.DegreesToRadians(g));
            if (cosG < cosRadius)
                continue;
            var weight = cosG * Math.Min(((g + altitude) / 90) + 1, 1);
            var cosZenith = MathF.Sin(float.DegreesToRadians(g + altitude));
            for (var l = 0; l <= 90; l++)
            {
                var cosSun = cosG * MathF.Cos(float.DegreesToRadians(l));
                if (cosSun < cosRadius)
                    break;
                // Left and right of the Sun are alike.
                var both = l == 0 ? weight : 2 * weight;
                sum += both * getLuminance(-1, cosSun, cosZenith);
                total += both;
            }
        }
        return sum / total;
    }

    private static float CapRadius(float altitude)
    {
        var i = Math.Max(0, Array.FindLastIndex(LumArea, area => area.Altitude < altitude));
        if (altitude <= LumArea[i].Altitude || i + 1 >= LumArea.Length)
            return LumArea[i].Radius;
        return float.Lerp(LumArea[i].Radius, LumArea[i + 1].Radius, (altitude - LumArea[i].Altitude) / (LumArea[i + 1].Altitude - LumArea[i].Altitude));
    }
}
