using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Hands the values of the atmosphere to the shader that evaluates it for each pixel.</summary>
internal static class SkyDomeLight
{
    private static readonly PropertyId SunPos = "sunPos", ColorSunPos = "colorSunPos", MoonPos = "moonPos",
        EclipseFactor = "eclipseFactor", Totality = "eclipseNight", LightPollutionLuminance = "lightPollutionLuminance",
        BMoonTerm1 = "bMoonTerm1", BTwilightTerm = "bTwilightTerm", BNightTerm = "bNightTerm",
        DuskBlue = "duskBlue", LowSun = "lowSun", Outshone = "outshoneBySun", SunsetRose = "sunsetRose",
        K = "K", C3 = "C3", C4 = "C4", AlphaWaOverAlphaDa = "alphaWaOverAlphaDa",
        OneOverGamma = "oneOverGamma", Term2 = "term2TimesOneOverMaxdLpOneOverGamma", Ground = "groundShare";

    private static readonly PropertyId[] _x = ["term_x", "Ax", "Bx", "Cx", "Dx", "Ex"];
    private static readonly PropertyId[] _y = ["term_y", "Ay", "By", "Cy", "Dy", "Ey"];

    public static void Write(AtmosphereModel model, Material material)
    {
        // The lifted Sun: dusk stays bright a little longer.
        material.Set(SunPos, new Vector4(model.FakeSunPos, 0));
        material.Set(ColorSunPos, new Vector4(model.ColorSunPos, 0));
        material.Set(MoonPos, new Vector4(model.MoonPos, 0));
        material.Set(EclipseFactor, model.DaylightLeft);
        material.Set(Totality, model.Totality);
        material.Set(LightPollutionLuminance, model.LightPollutionLuminance);
        material.Set(BMoonTerm1, model.BMoonTerm1);
        material.Set(BTwilightTerm, model.BTwilightTerm);
        material.Set(BNightTerm, model.BNightTerm);
        material.Set(DuskBlue, model.DuskBlue);
        material.Set(LowSun, model.LowSun);
        material.Set(Outshone, model.Outshone);
        material.Set(SunsetRose, model.SunsetRose);
        material.Set(K, model.K);
        material.Set(C3, model.C3);
        material.Set(C4, model.C4);
        material.Set(AlphaWaOverAlphaDa, model.AlphaWaOverAlphaDa);
        material.Set(OneOverGamma, model.OneOverGamma);
        material.Set(Term2, model.Term2TimesOneOverMaxdLpOneOverGamma);
        material.Set(Ground, model.Ground);
        Write(model.X, _x, material);
        Write(model.Y, _y, material);
    }

    private static void Write(in AtmosphereModel.Perez values, PropertyId[] names, Material material)
    {
        ReadOnlySpan<float> all = [values.Term, values.A, values.B, values.C, values.D, values.E];
        for (var i = 0; i < all.Length; i++)
            material.Set(names[i], all[i]);
    }
}
