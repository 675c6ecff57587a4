using System.Numerics;

namespace Ostrel.Sky;

// All names over the horizon are dark or all are light, whatever can be read better before the sky behind them. Before the ground they are light.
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

    // Before the ground they are white while few stars are out: magnitudes that the sky takes of these.
    private const float WhiteFrom = 3, WhiteOver = 1.5f;

    private const int SamplesAcross = 5, SamplesUp = 3;

    private static readonly PropertyId _daylightId = "_Daylight";

    private readonly Material? _letters = Resources.Load<Material>("Materials/Caption");

    private bool? _isDark;

    // To the zenith, as a place of the screen in pixels from the middle is measured by it.
    private Vector3 _zenith;

    private void ChooseTone(IViewer viewer, INavigator navigator)
    {
        // By night no name has a rim, and to look for one takes a software renderer three times as long.
        _letters?.Keyword("DAYLIGHT", Shader.Globals.Float(_daylightId) > 0);
        var zenith = (Vector3)(QuaternionD.Conjugate(viewer.Rotation) * navigator.Up(_timeData!.Jd));
        _zenith = zenith with { Z = zenith.Z * _half.Y / (float)viewer.Tan };
        var hasGround = SkyBehind.Atmosphere is { BrightnessScale: > 0, Model.Ground: >= 0.5f } && _reality is not { Opened: true };
        var sky = SkyInView(viewer, navigator, hasGround);
        var (dark, light) = ((sky.Darkest + Veil) / Veil, (LightName + Veil) / ((InsideRim * sky.Brightest) + Veil));
        var isFirst = _isDark == null;
        if (sky.Brightest >= sky.Darkest)
            _isDark = _isDark == true ? light < dark * ClearlyBetter : dark > light * ClearlyBetter;

        var step = isFirst || _settings!.TemporarilyDisableEffects.Value ? 1 : Clock.Delta / ToneSeconds;
        var (darkness, darknessBelow) = (SkyObjectCaption.Tone.Darkness, SkyObjectCaption.GroundTone.Darkness);
        MathEx.GoTo(ref darkness, _isDark == true ? 1 : 0, step);
        MathEx.GoTo(ref darknessBelow, _isDark == true && !hasGround ? 1 : 0, step);
        SkyObjectCaption.Tone = (darkness, Stepped((sky.Brightest - PaleFrom) / PaleOver));
        SkyObjectCaption.GroundTone = (darknessBelow,
            hasGround ? Stepped((SkyBehind.Atmosphere!.Dimming - WhiteFrom) / WhiteOver) : SkyObjectCaption.Tone.Paleness);
    }

    // In steps, so that names don't change their colours in every frame of a dusk.
    private static float Stepped(float share) => MathF.Round(Steps * Math.Clamp(share, 0, 1)) / Steps;

    /// <param name="place">Pixels from the middle.</param>
    private bool IsBelowHorizon(Vector3 place) => (place.X * _zenith.X) + (place.Y * _zenith.Y) + _zenith.Z < 0;

    /// <summary>Without the ground. While no sky is in view its darkest place is brighter than its brightest.</summary>
    private (float Darkest, float Brightest) SkyInView(IViewer viewer, INavigator navigator, bool hasGround)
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
            var direction = toHorizon * new Vector3D(place.X * viewer.Tan, place.Y * viewer.Tan, 1);
            if (hasGround && direction.Y < 0)
                continue;
            var light = Brightness(air.ColorAsDrawn(direction));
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
