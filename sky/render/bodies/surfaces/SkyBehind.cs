namespace Ostrel.Sky;

/// <summary>The colour of the air between the observer and a body, and of the Milky Way behind it. The body's night shows them instead of black.</summary>
public static class SkyBehind
{
    // What has half set still stands before the sky: the radius of Sun and Moon.
    private static readonly Vector3D Rim = new(0, 0.0046, 0);

    private static StAtmosphere? _atmosphere;
    private static MilkyWayScript? _band;

    static SkyBehind() => Engine.OnReset(() => (_atmosphere, _band) = (null, null));

    public static StAtmosphere? Atmosphere => _atmosphere.IsAlive() ? _atmosphere : _atmosphere = SceneObject.FindAny<StAtmosphere>();

    private static MilkyWayScript? Band => _band.IsAlive() ? _band : _band = SceneObject.FindAny<MilkyWayScript>();

    public static Color Of(SolarObject body, double jd, IViewer viewer) =>
        SkyCoreBase.Navigator is { } navigator ? At(body.GetDirection(viewer, jd, navigator), jd, navigator) : new Color(0, 0, 0);

    /// <param name="direction">Of the place in the sky.</param>
    public static Color At(Vector3D direction, double jd, INavigator navigator) => Atmosphere is { BrightnessScale: > 0 } atmosphere
        ? atmosphere.ColorAsDrawn((navigator.LookRotation(jd).Inverse() * direction) + Rim) : new Color(0, 0, 0);

    public static Color BandOf(SolarObject body, double jd, IViewer viewer) =>
        SkyCoreBase.Navigator is { } navigator && Band is { } band ? band.LightAt(body.GetDirection(viewer, jd, navigator)) : new Color(0, 0, 0);
}
