/*
 * Copies what AtmosphereModel has worked out for the moment into a material, so that the shader
 * starts from the same numbers as GetColor. It computes nothing and keeps nothing between calls,
 * so the model must have been set for the frame before Write runs. BrightnessScale is not among
 * the values: GroundGlass sets it on its material itself.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Hands the values of the atmosphere to the shader that evaluates it for each pixel.</summary>
internal static class SkyDomeLight
{
    private static readonly PropertyId _sunPos = "sunPos", _colorSunPos = "colorSunPos", _moonPos = "moonPos",
        _eclipseFactor = "eclipseFactor", _totality = "eclipseNight", _lightPollutionLuminance = "lightPollutionLuminance",
        _bMoonTerm1 = "bMoonTerm1", _bTwilightTerm = "bTwilightTerm", _bNightTerm = "bNightTerm",
        _duskBlue = "duskBlue", _lowSun = "lowSun", _outshone = "outshoneBySun", _sunsetRose = "sunsetRose",
        _k = "K", _c3 = "C3", _c4 = "C4", _alphaWaOverAlphaDa = "alphaWaOverAlphaDa",
        _oneOverGamma = "oneOverGamma", _term2 = "term2TimesOneOverMaxdLpOneOverGamma", _ground = "groundShare";

    /// <summary>
    /// The order is that of the values in the private Write, which pairs them by index: the factor
    /// Term first, then A to E.
    /// </summary>
    private static readonly PropertyId[] _x = ["term_x", "Ax", "Bx", "Cx", "Dx", "Ex"];
    private static readonly PropertyId[] _y = ["term_y", "Ay", "By", "Cy", "Dy", "Ey"];

    public static void Write(AtmosphereModel model, Material material)
    {
        // The lifted Sun: dusk stays bright a little longer.
        material.Set(_sunPos, new Vector4(model.FakeSunPos, 0));
        // The same as sunPos until the lifted Sun is about ten degrees down; below that it stays
        // at that depth.
        material.Set(_colorSunPos, new Vector4(model.ColorSunPos, 0));
        material.Set(_moonPos, new Vector4(model.MoonPos, 0));
        // Takes DaylightLeft, not EclipseFactor: GetColor multiplies the luminance by it before
        // adding light pollution.
        material.Set(_eclipseFactor, model.DaylightLeft);
        material.Set(_totality, model.Totality);
        material.Set(_lightPollutionLuminance, model.LightPollutionLuminance);
        material.Set(_bMoonTerm1, model.BMoonTerm1);
        material.Set(_bTwilightTerm, model.BTwilightTerm);
        material.Set(_bNightTerm, model.BNightTerm);
        material.Set(_duskBlue, model.DuskBlue);
        material.Set(_lowSun, model.LowSun);
        material.Set(_outshone, model.Outshone);
        material.Set(_sunsetRose, model.SunsetRose);
        material.Set(_k, model.K);
        material.Set(_c3, model.C3);
        material.Set(_c4, model.C4);
        material.Set(_alphaWaOverAlphaDa, model.AlphaWaOverAlphaDa);
        material.Set(_oneOverGamma, model.OneOverGamma);
        // Already raised to OneOverGamma in Derive, so it multiplies the result of the power, as
        // in XyYToRGB.
        material.Set(_term2, model.Term2TimesOneOverMaxdLpOneOverGamma);
        material.Set(_ground, model.Ground);
        Write(model.X, _x, material);
        Write(model.Y, _y, material);
    }

    private static void Write(in AtmosphereModel.Perez values, PropertyId[] names, Material material)
    {
        ReadOnlySpan<float> all = [values.Term, values.A, values.B, values.C, values.D, values.E];
        // A name missing at the end would throw here, and a surplus one would never be set.
        for (var i = 0; i < all.Length; i++)
            material.Set(names[i], all[i]);
    }
}
