namespace Ostrel.Sky;

/// <summary>The colour of the air between the observer and a body, and of the Milky Way behind it. The body's night shows them instead of black.</summary>
public static class SkyBehind
{
    // What has half set still stands before the sky: the radius of Sun and Moon.
    private static readonly Vector3D _rim = new(0, 0.0046, 0);

    // What the glow adds in a narrow field.
    private const float GlowOfSun = 1;

    private static StAtmosphere? _atmosphere;
    private static MilkyWayScript? _band;

    static SkyBehind() => Engine.OnReset(() => (_atmosphere, _band) = (null, null));

    public static StAtmosphere? Atmosphere => _atmosphere.IsAlive() ? _atmosphere : _atmosphere = SceneObject.FindAny<StAtmosphere>();

    private static MilkyWayScript? Band => _band.IsAlive() ? _band : _band = SceneObject.FindAny<MilkyWayScript>();

    public static Color Of(SolarObject body, double jd, IViewer viewer)
    {
        if (SkyCoreBase.Navigator is not { } navigator)
            return new Color(0, 0, 0);
        var sky = At(body.GetDirection(viewer, jd, navigator), jd, navigator);
        if (!body.IsBeforeSun(jd, navigator))
            return sky;

        // The glow of the Sun will lie over the dark spot before it: it is taken off before.
        var glow = GlowOfSun * (1 - (Atmosphere?.BrightnessScale ?? 0));
        return new Color(sky.R - glow, sky.G - glow, sky.B - glow);
    }

    /// <param name="direction">Of the place in the sky.</param>
    public static Color At(Vector3D direction, double jd, INavigator navigator) => Atmosphere is { BrightnessScale: > 0 } atmosphere
        ? atmosphere.ColorAsDrawn((navigator.LookRotation(jd).Inverse() * direction) + _rim) : new Color(0, 0, 0);

    public static Color BandOf(SolarObject body, double jd, IViewer viewer) =>
        SkyCoreBase.Navigator is { } navigator && Band is { } band ? band.LightAt(body.GetDirection(viewer, jd, navigator)) : new Color(0, 0, 0);
}
