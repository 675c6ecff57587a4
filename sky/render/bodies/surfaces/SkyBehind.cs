namespace Ostrel.Sky;

/// <summary>The colour of the air between the observer and a body. The body's night shows it instead of black.</summary>
public static class SkyBehind
{
    private static StAtmosphere? _atmosphere;

    static SkyBehind() => Engine.OnReset(() => _atmosphere = null);

    public static StAtmosphere? Atmosphere => _atmosphere.IsAlive() ? _atmosphere : _atmosphere = SceneObject.FindAny<StAtmosphere>();

    public static Color Of(SolarObject body, double jd, IViewer viewer)
    {
        if (SkyCoreBase.Navigator is not { } navigator || Atmosphere is not { BrightnessScale: > 0 } atmosphere)
            return new Color(0, 0, 0);
        return atmosphere.ColorAsDrawn(navigator.LookRotation(jd).Inverse() * body.GetDirection(viewer, jd, navigator));
    }
}
