namespace Ostrel.Sky;

/// <summary>What daylight leaves of the stars' size. Drawing, clicks and names follow from it together.</summary>
public static class StarDimming
{
    // Regulus is plain to see in the middle of a total eclipse, and a star of the third magnitude hardly.
    private const float InTotality = 0.2f;

    private static readonly (float SunAltitude, float Left)[] _dusk = [(-15, 1), (-12, 0.36f), (-9, 0.16f), (-6, 0.034f), (-4, 0)];

    /// <param name="sunAltitude">Degrees.</param>
    /// <param name="totality">How far the night of a total eclipse has come.</param>
    /// <param name="brightnessScale">How much of the atmosphere is drawn.</param>
    public static float Left(float sunAltitude, float totality, float brightnessScale) =>
        float.Lerp(1, Math.Max(AtDusk(sunAltitude), InTotality * totality), brightnessScale);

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
