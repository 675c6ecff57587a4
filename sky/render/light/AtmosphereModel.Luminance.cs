namespace Ostrel.Sky;

public sealed partial class AtmosphereModel
{
    // Cosine of the radius of the part of the sky round the Sun that the eye adapts to: 70 degrees. At dusk the small bright part alone would darken the rest.
    private const float CosAdaptedRadius = 0.34202f;

    // What the ground gives the eye of the light that is drawn in its place.
    private const float GroundLight = 0.8f;

    // Mean brightness of the sky when the Sun has just set.
    private const float DuskLuminance = 3000;

    // Near the horizon the mean changes with the Sun in every frame; a new one only after the Sun has moved that far.
    private const float FreshDegrees = 0.01f;

    // Extinction changes by a tenth with the season; nobody sees what so little does.
    private const float SameAir = 0.002f;

    // By the Sun's altitude, for air of one kind.
    private readonly Dictionary<int, float> _averageLuminances = [];
    private float _averagedK;
    private float _freshAltitude = float.NaN;
    private float _fresh;

    /// <summary>Without eclipse and light pollution. Below the horizon the air is as thick as above.</summary>
    public float GetLuminance(float cosDistMoon, float cosDistSun, float cosDistZenith)
    {
        var height = Math.Abs(cosDistZenith);
        var airMass = 1 / (height + (0.025f * FastExp(-11 * height)));
        var through = FastPow10(-0.4f * K * airMass);
        var scattered = 1 - through;

        var sun = FastAcos(cosDistSun);
        var day = scattered * 9.289663e-12f * ((C4 * ((229086.77f * (1.06f + (cosDistSun * cosDistSun))) + (18886.28f / ((sun * sun) + 0.0007f))
            + FastPow10(6.15f - (1.43239f * (sun + 0.001f))))) + ((1 - C4) * 440000));
        var twilight = scattered * (1.7453293f / (sun + 1)) * FastPow10(BTwilightTerm + (0.06366198f * FastAcos(height) / Math.Max(K, 0.05f)));

        // The lesser of the two, without an edge where they meet.
        var b = day / (1 + (day / twilight));

        if (scattered * BMoonTerm1 * ((C3 * 28860206) + ((1 - C3) * 440000)) / b > 0.01f)
        {
            var cosMoon = Math.Min(cosDistMoon, 1);
            // Exact at all angles: a change of formula would draw a ring round the Moon.
            var moon = MathF.Acos(cosMoon);
            b += scattered * BMoonTerm1 * (((1 - C3) * 440000) + (C3 * ((229086.77f * (1.06f + (cosMoon * cosMoon))) + (18886.28f / ((moon * moon) + 0.0005f))
                + FastPow10(6.15f - (1.43239f * moon)))));
        }
        if (through * BNightTerm / b > 0.01f)
            b += through * BNightTerm * (0.4f + (0.6f / MathF.Sqrt(0.04f + (0.96f * cosDistZenith * cosDistZenith))));
        return b < 0 ? 0 : b * 2.7504975e9f;
    }

    /// <summary>Lets the eye adapt to the sky round the Sun.</summary>
    public void Adapt()
    {
        if (Math.Abs(K - _averagedK) > SameAir)
        {
            _averageLuminances.Clear();
            (_averagedK, _freshAltitude) = (K, float.NaN);
        }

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

        // The eye follows the falling light, but not wholly: dusk grows darker.
        average *= MathF.Pow(Math.Max(DuskLuminance / average, 1), 0.1f);
        GetAverageLuminance = (average * DaylightLeft) + 0.0001f + LightPollutionLuminance;
        SetWorldAdaptationLuminance((3.5f * GetAverageLuminance) + 3.75f);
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
        var (sum, total) = (0f, 0f);
        for (var g = -90; g <= 90; g++)
        {
            if (Math.Abs(g + altitude) > 90)
                continue;
            var cosG = MathF.Cos(float.DegreesToRadians(g));
            if (cosG < CosAdaptedRadius)
                continue;
            var weight = cosG * Math.Min(((g + altitude) / 90) + 1, 1);
            var cosZenith = MathF.Sin(float.DegreesToRadians(g + altitude));
            var seen = cosZenith < 0 ? GroundLight : 1;
            for (var l = 0; l <= 90; l++)
            {
                var cosSun = cosG * MathF.Cos(float.DegreesToRadians(l));
                if (cosSun < CosAdaptedRadius)
                    break;
                // Left and right of the Sun are alike.
                var both = l == 0 ? weight : 2 * weight;
                sum += both * seen * GetLuminance(-1, cosSun, cosZenith);
                total += both;
            }
        }
        return sum / total;
    }
}
