namespace Ostrel.Sky;

// How much of the light of the air is drawn at each zoom, and what it takes of all that is fainter.
public sealed partial class StAtmosphere
{
    // Fields of view in the viewer's scale between which the atmosphere goes: 2.4 and 16 degrees.
    private const float GoneScale = 0.2f;
    private const float FadeScale = 0.1f;

    // Degrees from the middle of the view within which the Sun drowns the stars by day, also where the air isn't drawn any more.
    private const double Drowns = 6;

    // Degrees: below the one the sky round the Sun has its colours at every zoom, above the other it is dark in a telescope.
    private const float LowSun = 2.5f, HighSun = 6;

    // The share of the light of day that is a little brighter than the dusk of a total eclipse.
    private const float AfterTotality = 0.5f;

    // What is taken from the light round the ring that the Moon may leave of the Sun, so that one sees it.
    private const float BesideRing = 0.5f;

    // Magnitude of the stars that come out together with the light of the Earth on the Moon.
    private const float FirstStars = 1;

    private float _dimming, _fromStars, _byMoon, _earthshine = 1;

    /// <summary>How far the ground lies before what has set, 0 to 1: not at all without a horizon, nor for who has left the Earth.</summary>
    public float Hides { get => IsRunning ? field : 0; private set; }

    /// <summary>The magnitudes by which the Sun's light in the air drowns faint lights and their names, none while something else takes its place.</summary>
    public float Dimming => IsRunning ? _dimming : 0;

    /// <summary>The magnitudes that stars lose to the Moon. It hides neither names nor figures: one needs them most when few stars are left.</summary>
    public float ByMoon => IsRunning ? _byMoon : 0;

    /// <summary>
    /// The magnitudes with which stars are drawn fainter: in dusk the Sun or the Moon takes more. By day a telescope shows the brightest ones, however dark
    /// its sky is.
    /// </summary>
    public float TakenFromStars => Math.Max(IsRunning ? _fromStars : 0, ByMoon);

    /// <summary>How far the night of the Moon has come out in the light of the Earth, 0 to 1. By day no telescope shows it, however dark its sky is.</summary>
    public float Earthshine => IsRunning ? _earthshine : 1;

    /// <summary>What the Sun's light leaves of all other faint lights.</summary>
    public float StarsLeft => StarDimming.Left(Dimming);

    /// <summary>How far a light of this magnitude has come out, 0 to 1.</summary>
    public float ComesOut(float magnitude) => Dimming <= 0 ? 1 : StarDimming.ComesOut(magnitude, Dimming, SkyCoreBase.Viewer?.UniversalFieldOfView ?? 60);

    /// <summary>Whether dusk leaves no star of a constellation. By day, when there are none at all, one finds its place by the figure.</summary>
    /// <param name="figure">The constellation.</param>
    /// <param name="isSeen">Which of its stars count, if not all do.</param>
    public bool HidesAllOf(Constellation figure, Func<Vector3D, bool>? isSeen = null) =>
        Dimming > 0 && _model.SunPos.Y < 0 && _skyCore?.Navigator is { } navigator
            && ComesOut(figure.MagnitudeOver(navigator.Up(_timeData!.Jd), isSeen)) < 1;

    /// <summary>The share of the light round a low Sun that is drawn in a field of so many degrees: its disc, with all that is on it, outshines it.</summary>
    private static float BesideDisc(double field)
    {
        const float Least = 0.35f;
        return float.Lerp(1, Least, Nearer(field, 20, 2));
    }

    /// <summary>How far the zoom has come from one field to another, evenly by the eye.</summary>
    private static float Nearer(double field, double from, double to) => (float)Math.Clamp(Math.Log(from / field) / Math.Log(from / to), 0, 1);

    /// <param name="viewer">Its zoom tells how much of the air is drawn.</param>
    /// <param name="navigator">Where the observer's home is.</param>
    /// <param name="fromSun">Degrees between the Sun and the middle of the picture.</param>
    private void SetBrightness(IViewer viewer, INavigator navigator, double fromSun)
    {
        var isShown = !IsHidden && _settings is { AtmosphereVisible.Value: true, NightMode.Value: false };
        var inView = isShown ? Math.Clamp((GoneScale - viewer.Scale) / FadeScale, 0, 1) : 0;
        var onGround = IsHidden ? 0 : Math.Clamp(1 - (Vector3D.Distance(viewer.Position, navigator.Position(_timeData!.Jd)) / ThicknessOfAir), 0, 1);
        _throughAir = isShown ? onGround : 0;
        var altitude = float.RadiansToDegrees(MathF.Asin(Math.Clamp(_model.SunPos.Y, -1, 1)));
        var atSun = isShown ? (float)Math.Clamp(2 - (fromSun / Drowns), 0, 1) : 0;

        // Beside the Sun by day no telescope shows any.
        var drowned = atSun * (1 + (Math.Clamp((altitude + 2) / 4, 0, 1) * (1 - Totality)));
        _dimming = StarDimming.Magnitudes(altitude, Totality, Math.Max(inView, drowned));
        _fromStars = StarDimming.Magnitudes(altitude, Totality, Math.Max((float)_throughAir, drowned));
        _earthshine = StarDimming.ComesOut(FirstStars, StarDimming.Magnitudes(altitude, Totality, (float)_throughAir), 60);
        _byMoon = (float)_throughAir * StarDimming.ByMoon(_model.MoonMagnitude, _model.MoonPos.Y);
        Shader.Globals.Set(_starDimmingId, TakenFromStars);

        // The dusk of a total eclipse is seen at every zoom. So is the sky round a low Sun, but the closer one looks at the disc, the darker.
        var atLowSun = atSun * Math.Clamp((HighSun - altitude) / (HighSun - LowSun), 0, 1) * BesideDisc(viewer.UniversalFieldOfView);

        // Where the Moon leaves a part of the Sun no telescope shows it darker than that dusk, or the first ray would bring the night.
        var atCoveredSun = atSun * AfterTotality * (1 - SunSurface.SunIntensity);
        var atRing = 1 - (atSun * SunTone.Ring(SunSurface.SunIntensity, SunShift) * BesideRing * Nearer(viewer.UniversalFieldOfView, 60, 12));
        _model.BrightnessScale = isShown ? float.Lerp(Math.Max(inView * atRing, Math.Max(atLowSun, atCoveredSun)), 1, Totality) : 0;
        Hides = _settings?.Horizon.Value == false ? 0 : (float)onGround;
        _model.Ground = isShown ? Hides * AtmosphereModel.GroundUnder(_model.SunPos) : 0;
        Shader.Globals.Set(_daylightId, inView * (1 - StarDimming.Left(StarDimming.Magnitudes(altitude, Totality, 1))));
    }
}
