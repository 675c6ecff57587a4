namespace Ostrel.Sky;

/// <summary>The colour of the air between the observer and a body. The body's night shows it instead of black.</summary>
public static class SkyBehind
{
    // What has half set still stands before the sky: the radius of Sun and Moon.
    private static readonly Vector3D Rim = new(0, 0.0046, 0);

    private static StAtmosphere? _atmosphere;

    static SkyBehind() => Engine.OnReset(() => _atmosphere = null);

    public static StAtmosphere? Atmosphere => _atmosphere.IsAlive() ? _atmosphere : _atmosphere = SceneObject.FindAny<StAtmosphere>();

    public static Color Of(SolarObject body, double jd, IViewer viewer) =>
        SkyCoreBase.Navigator is { } navigator ? At(body.GetDirection(viewer, jd, navigator), jd, navigator) : new Color(0, 0, 0);

    /// <param name="direction">Of the place in the sky.</param>
    public static Color At(Vector3D direction, double jd, INavigator navigator) => Atmosphere is { BrightnessScale: > 0 } atmosphere
        ? atmosphere.ColorAsDrawn((navigator.LookRotation(jd).Inverse() * direction) + Rim) : new Color(0, 0, 0);
}
