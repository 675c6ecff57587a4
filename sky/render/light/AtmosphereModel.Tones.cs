using System.Numerics;

namespace Ostrel.Sky;

public sealed partial class AtmosphereModel
{
    private const float OneOverMaxdL = 0.01f;
    private const double Pi = 3.1415927;

    // How white the haze is that is brighter than the screen, and between which brightnesses it becomes so: softly, or the Sun would stand in a disc.
    private const double HazeWhite = 0.65, HazeFrom = 0.8, HazeTo = 1.3;

    // From this brightness on that round a low Sun grows more and more slowly, and never by more than the other.
    private const double SunsetKnee = 0.79, SunsetRoom = 0.07;

    private float _alphaDa, _betaDa, _alphaWa, _betaWa;

    public float OneOverGamma => 0.45000452f;
    public float AlphaWaOverAlphaDa { get; private set; }
    public float Term2TimesOneOverMaxdLpOneOverGamma { get; private set; }

    /// <summary>What the eye before the screen is used to.</summary>
    public void SetDisplayAdaptationLuminance(float luminance)
    {
        (_alphaDa, _betaDa) = Adaptation(luminance);
        Derive();
    }

    /// <summary>What the eye under the sky is used to.</summary>
    public void SetWorldAdaptationLuminance(float luminance)
    {
        (_alphaWa, _betaWa) = Adaptation(luminance);
        Derive();
    }

    /// <summary>The colour of the sky in a direction of any length, each channel at most 1.</summary>
    public Color GetColor(Vector3D direction) => GetColor(direction, SunPos);

    /// <summary>The colour that the dome has there: with the lifted Sun.</summary>
    public Color ColorAsDrawn(Vector3D direction) => GetColor(direction, FakeSunPos);

    private Color GetColor(Vector3D direction, Vector3 sun)
    {
        var v = (Vector3)(direction / direction.Length);
        var luminance = LightPollutionLuminance + (GetLuminance(Vector3.Dot(v, MoonPos), Vector3.Dot(v, sun), v.Y) * DaylightLeft) + 0.0001f;
        var (x, y) = Chromaticity(v, sun, luminance);
        var rgb = XyYToRGB(x, y, luminance);
        rgb = Exposed(rgb, Math.Abs(v.Y));
        if (Totality > 0)
            rgb += (InTotality(Math.Abs(v.Y)) - rgb) * Totality;
        rgb = Faded(rgb);
        if (v.Y < 0 && Ground > 0)
            rgb += (GroundOf(rgb, -v.Y) - rgb) * Ground;
        return new Color((float)Math.Min(rgb.X, 1), (float)Math.Min(rgb.Y, 1), (float)Math.Min(rgb.Z, 1));
    }

    /// <summary>
    /// The brightest haze by day is nearly white; that of a sunset keeps its colour, and stays darker than the Sun in it. The horizon is rose.
    /// </summary>
    private Vector3D Exposed(Vector3D rgb, float height)
    {
        var brightest = Math.Max(Math.Max(rgb.X, rgb.Y), rgb.Z);
        if (brightest <= 0)
            return rgb;
        var over = Math.Max(brightest - SunsetKnee, 0);
        var level = double.Lerp(Math.Min(brightest, 1), Math.Min(brightest, SunsetKnee) + (over / (1 + (over / SunsetRoom))), Outshone) / brightest;
        var haze = Math.Clamp((brightest - HazeFrom) / (HazeTo - HazeFrom), 0, 1);
        var white = (1 - LowSun) * haze * haze * (3 - (2 * haze)) * HazeWhite;
        var rose = SunsetRose * Math.Exp(-16 * height);
        return new Vector3D(Channel(rgb.X) * (1 - (0.13 * rose)), Channel(rgb.Y) * (1 - (0.32 * rose)), Channel(rgb.Z) * (1 - (0.1 * rose)));

        double Channel(double value) => level * double.Lerp(Math.Max(value, 0), brightest, white);
    }

    /// <summary>In a narrow field the sky darkens as in a telescope: the haze of the day towards deep blue, and a sunset in its own colours.</summary>
    private Vector3D Faded(Vector3D rgb)
    {
        var (brightest, gone) = (Math.Max(Math.Max(rgb.X, rgb.Y), rgb.Z), 1 - BrightnessScale);
        return gone <= 0 || brightest <= 0 ? rgb : new Vector3D(Channel(rgb.X, 0.34), Channel(rgb.Y, 0.5), Channel(rgb.Z, 1));

        double Channel(double value, double deep) => BrightnessScale * brightest
            * double.Lerp(Math.Pow(Math.Max(value, 0) / brightest, 1 + (1.5 * gone)), deep, gone * (1 - LowSun));
    }

    public Vector3D XyYToRGB(double x, double y, double luminance)
    {
        double exponent = AlphaWaOverAlphaDa * OneOverGamma;
        double scale = Term2TimesOneOverMaxdLpOneOverGamma;
        if (luminance <= 0.01)
        {
            // The dark-adapted eye sees blue-grey only.
            var dark = Math.Pow(Math.Abs(luminance * 0.5121445 * Pi * 0.0001), exponent) * scale;
            return new Vector3D(0.787077 * dark, 0.9898434 * dark, 1.9256125 * dark);
        }
        if (luminance < 3.9810717055349722)
        {
            var s = (Math.Log10(luminance) + 2) / 2.6;
            s = s * s * (3 - (2 * s));
            x = (x * s) + (0.25 * (1 - s));
            y = (y * s) + (0.25 * (1 - s));
            luminance = (luminance * s) + (0.4468 * (1 - s) * luminance * ((1.33 * (1 + (y / x) + (x * (1 - x - y)))) - 1.68));
        }
        var a = Math.Pow(Math.Abs(luminance * Pi * 0.0001), exponent) * scale;
        var (bigX, bigZ) = (x * a / y, (1 - x - y) * a / y);
        return new Vector3D(
            (3.2404542 * bigX) - (1.5371385 * a) - (0.4985314 * bigZ),
            (-0.969266 * bigX) + (1.8760108 * a) + (0.041556 * bigZ),
            (0.0556434 * bigX) - (0.2040259 * a) + (1.0572252 * bigZ));
    }

    private (double X, double Y) Chromaticity(Vector3 v, Vector3 sun, float luminance)
    {
        if (luminance <= 0.01f)
            return (0.25, 0.25);
        // At the Sun's own centre the product may end just above 1.
        var cosGamma = Math.Clamp((double)Vector3.Dot(v, ForColor(sun)), -1, 1);
        var gamma = Math.Acos(cosGamma);
        var height = Math.Max(Math.Abs(v.Y), 1e-6);
        var (x, y) = (X.At(1 / height, gamma, cosGamma), Y.At(1 / height, gamma, cosGamma));
        if (x < 0 || y < 0)
            return (0.25, 0.25);

        // Dusk is warm only low in the sky, most of all where the Sun went.
        var blue = DuskBlue * (1 - (Math.Exp(-4 * height) * (0.35 + (0.65 * Math.Max(cosGamma, 0)))));
        return (double.Lerp(x, 0.24, blue), double.Lerp(y, 0.245, blue));
    }

    private static (float Alpha, float Beta) Adaptation(float luminance)
    {
        var lg = MathF.Log10(luminance);
        return ((0.4f * lg) + 1.619f, (-0.4f * lg * lg) + (0.218f * lg) + 6.1642f);
    }

    private void Derive()
    {
        AlphaWaOverAlphaDa = _alphaWa / _alphaDa;
        var term2 = FastPow10((_betaWa - _betaDa) / _alphaDa) / 0.00031415926f;
        Term2TimesOneOverMaxdLpOneOverGamma = MathF.Pow(OneOverMaxdL * term2, OneOverGamma);
    }
}
