namespace Ostrel.Sky;

// What the season, the air and the lights of a town add. The frame's step sets the first two for usual air.
public sealed partial class AtmosphereModel
{
    /// <summary>Mean brightness of the sky that the eye adapts to.</summary>
    public float GetAverageLuminance { get; private set; }

    /// <param name="year">With the cycle of the Sun the night glows more or less.</param>
    /// <param name="month">1 to 12.</param>
    /// <param name="moonPhase">Part of the magnitude already.</param>
    /// <param name="moonMag">The Moon's.</param>
    public void SetDate(int year, int month, float moonPhase, float moonMag) =>
        (MoonMagnitude, _monthAngle, BNightTerm) = (moonMag, (month - 3) * MonthAngle, 1e-13f + (3e-14f * MathF.Cos(0.57118f * (year - 1992))));

    /// <summary>Sets how much light the air takes: gas, haze, ozone and water.</summary>
    /// <param name="latitude">Radians.</param>
    /// <param name="altitude">Metres.</param>
    /// <param name="temperature">Degrees Celsius.</param>
    /// <param name="relativeHumidity">Per cent, below 100.</param>
    public void SetLocation(float latitude, float altitude, float temperature, float relativeHumidity)
    {
        var (sin, cos) = MathF.SinCos(_monthAngle);
        var (height, humidity) = (MathF.Exp(-altitude / 8200), relativeHumidity / 100);
        K = (0.1066f * height)
            + (0.1f * MathF.Exp(-altitude / 1500) * MathF.Pow(1 - (0.32f / MathF.Log(humidity)), 1.33f) * (1 + ((latitude < 0 ? -1 : 1) * 0.33f * sin)))
            + (0.031f * height * (3 + (0.4f * ((latitude * cos) - MathF.Cos(3 * latitude)))) / 3)
            + (0.02914f * humidity * MathF.Exp(temperature / 15) * height);
    }

    /// <param name="bIndex">1 for the darkest places, 9 for the middle of a city.</param>
    public void SetAtmosphereBortleLightPollution(int bIndex) => LightPollutionLuminance = MathF.Pow(Math.Max(bIndex - 1, 0), 2.1f) * 0.0004f;
    public void SetLightPollutionLuminance(float f) => LightPollutionLuminance = f;
    public void SetAtmosphereLightPollutionLuminance(float f) => LightPollutionLuminance = f;

    /// <summary>The eye adapts at once, whatever is asked for.</summary>
    public void ReportLuminanceInView(float lum, bool fastAdaptation) => SetWorldAdaptationLuminance(lum);
}
