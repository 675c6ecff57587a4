namespace Ostrel.Sky;

/// <summary>What daylight leaves of the stars' size. Drawing, clicks and names follow from it together.</summary>
public static class StarDimming
{
    // In the middle of a total eclipse the stars are those of a Sun 6 degrees below the horizon.
    private const float InTotality = 0.034f;
    private const float DeepEclipse = 0.02f;

    private static readonly (float SunAltitude, float Left)[] _dusk = [(-15, 1), (-12, 0.36f), (-9, 0.16f), (-6, InTotality), (-4, 0)];

    /// <param name="sunAltitude">Degrees.</param>
    /// <param name="eclipseFactor">Share of daylight that an eclipse leaves.</param>
    /// <param name="brightnessScale">How much of the atmosphere is drawn.</param>
    public static float Left(float sunAltitude, float eclipseFactor, float brightnessScale)
    {
        var eclipsed = InTotality * Math.Clamp(1 - (eclipseFactor / DeepEclipse), 0, 1);
        return float.Lerp(1, Math.Max(AtDusk(sunAltitude), eclipsed), brightnessScale);
    }

    private static float AtDusk(float altitude)
    {
        if (altitude <= _dusk[0].SunAltitude)
            return 1;
        for (var i = 1; i < _dusk.Length; i++)
        {
            var (from, to) = (_dusk[i - 1], _dusk[i]);
            if (altitude < to.SunAltitude)
                return float.Lerp(from.Left, to.Left, (altitude - from.SunAltitude) / (to.SunAltitude - from.SunAltitude));
        }
        return 0;
    }
}
