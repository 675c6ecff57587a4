using System.Numerics;

namespace Ostrel.Sky;

// All names in view are dark or all are light, whatever can be read better before the sky behind them.
public partial class CaptionsScript
{
    private const float ToneSeconds = 0.3f;

    // Light that the eye sees everywhere on a screen.
    private const float Veil = 0.05f;

    // Of a light name, and what its dark rim leaves of a bright sky round it.
    private const float LightName = 0.5f, InsideRim = 0.4f;

    // The other tone must be that much better, or names would flicker at dusk.
    private const float ClearlyBetter = 1.15f;

    // Before the glow of dusk the colours of light names would be mud; from which brightness of the sky on they pale, and over how much more of it.
    private const float PaleFrom = 0.04f, PaleOver = 0.16f, Steps = 20;

    private const int SamplesAcross = 5, SamplesUp = 3;

    private bool? _isDark;

    private void ChooseTone(IViewer viewer, INavigator navigator)
    {
        var (darkest, brightest) = SkyInView(viewer, navigator);
        var (dark, light) = ((darkest + Veil) / Veil, (LightName + Veil) / ((InsideRim * brightest) + Veil));
        var isFirst = _isDark == null;
        _isDark = _isDark == true ? light < dark * ClearlyBetter : dark > light * ClearlyBetter;

        var darkness = SkyObjectCaption.Tone.Darkness;
        MathEx.go_to(ref darkness, _isDark == true ? 1 : 0, isFirst || _settings!.TemporarilyDisableEffects.Value ? 1 : Clock.Delta / ToneSeconds);

        // In steps, so that names don't change their colours in every frame of a dusk.
        var paleness = MathF.Round(Steps * Math.Clamp((brightest - PaleFrom) / PaleOver, 0, 1)) / Steps;
        SkyObjectCaption.Tone = (darkness, paleness);
    }

    private (float Darkest, float Brightest) SkyInView(IViewer viewer, INavigator navigator)
    {
        // Nobody knows how bright the picture of a camera is: there names are light with a dark rim.
        if (_reality is { Opened: true } || SkyBehind.Atmosphere is not { BrightnessScale: > 0 } air)
            return (0, 0);
        var toHorizon = navigator.LookRotation(_timeData!.Jd).Inverse() * viewer.Rotation;
        var (darkest, brightest) = (1f, 0f);
        for (var i = 0; i < SamplesAcross * SamplesUp; i++)
        {
            var place = new Vector2((((i % SamplesAcross) + 0.5f) / SamplesAcross * 2) - 1, (((i / SamplesAcross) + 0.5f) / SamplesUp * 2) - 1)
                * _half / _half.Y;
            var light = Brightness(air.ColorAsDrawn(toHorizon * new Vector3D(place.X * viewer.Tan, place.Y * viewer.Tan, 1)));
            (darkest, brightest) = (Math.Min(darkest, light), Math.Max(brightest, light));
        }
        return (darkest, brightest);
    }

    /// <summary>The light that a colour of the screen gives, 1 for white.</summary>
    private static float Brightness(Color color)
    {
        const float Gamma = 2.2f;
        return (0.2126f * MathF.Pow(color.R, Gamma)) + (0.7152f * MathF.Pow(color.G, Gamma)) + (0.0722f * MathF.Pow(color.B, Gamma));
    }
}
