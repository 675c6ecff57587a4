using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>Lays limiting magnitudes out on a slider: a third of it for the naked eye, one for binoculars, one for the telescope.</summary>
public static class MagnitudeSliderHelper
{
    private static readonly float[] _magnitudeProgress = [0, 1 / 3f, 2 / 3f, 1];
    private static float[]? _magnitudeValues;

    static MagnitudeSliderHelper() => Engine.OnReset(() => _magnitudeValues = null);

    // Read once: the ends of the scale don't move while the program runs.
    private static float[] Values
    {
        get
        {
            if (_magnitudeValues == null && ServiceInitializer.Instance<IMagnitudeSettings>() is { } settings)
            {
                _magnitudeValues = [settings.EyeMinMagnitude.Value, settings.EyeMaxMagnitude.Value,
                    settings.BinocularMaxMagnitude.Value, settings.TelescopeMaxMagnitude.Value];
            }

            return _magnitudeValues ?? [0, 6, 10, 15];
        }
    }

    public static double MagnitudeProgress(float value) => Map(value, Values, _magnitudeProgress);

    public static float MagnitudeValue(double progress) => Map((float)progress, _magnitudeProgress, Values);

    public static string MagnitudeFormatedValue(double progress) => FormatUtils.FormatMagnitude(MagnitudeValue(progress));

    private static float Map(float value, float[] from, float[] to)
    {
        var i = 1;
        while (i < from.Length - 1 && from[i] < value)
            i++;
        var share = Math.Clamp((value - from[i - 1]) / (from[i] - from[i - 1]), 0, 1);
        return to[i - 1] + ((to[i] - to[i - 1]) * share);
    }
}
