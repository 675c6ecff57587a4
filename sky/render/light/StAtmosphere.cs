using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Lights the sky dome by the Sun and the Moon of the moment, and tells others how much of the sky is day.</summary>
[Order(-200)]
public sealed class StAtmosphere : Component
{
    // Fields of view in the viewer's scale between which the atmosphere goes: 2.4 and 16 degrees.
    private const float GoneScale = 0.2f;
    private const float FadeScale = 0.1f;

    // Degrees from the middle of the view within which the Sun drowns the stars by day, also where the air isn't drawn any more.
    private const double Drowns = 6;
    private const int MoonHaloQuality = 6;

    private static readonly PropertyId BrightnessScaleId = "brightnessScale";
    private static readonly PropertyId DaylightId = "_Daylight";
    private static readonly PropertyId BandTexId = "_BandTex", BandId = "_Band", BandColorId = "_BandColor";

    private readonly AtmosphereModel _model = new();
    private IObjects? _objects;
    private ISkyCore? _skyCore;
    private ISkySettings? _settings;
    private ITimeData? _timeData;
    private MeshRenderer? _renderer;
    private bool _hasHalo;
    private float _starsLeft = 1;

    /// <summary>As <see cref="SkyDomeGrid"/> has them.</summary>
    internal Mesh?[] Grids { get; set; } = [];

    /// <summary>Something else takes the place of the air. What the Sun and the Moon do, such as an eclipse, goes on.</summary>
    public bool IsHidden { get; set; }

    /// <summary>What the colours come from.</summary>
    public AtmosphereModel Model => _model;

    /// <summary>How visible the atmosphere is, 0 to 1.</summary>
    public float BrightnessScale => _model.BrightnessScale;

    /// <summary>The share of the Sun's disc that a solar eclipse leaves.</summary>
    public float EclipseFactor => _model.EclipseFactor;

    /// <summary>How far the night of a total eclipse has come, 0 to 1.</summary>
    public float Totality => _model.Totality;
    public float AlphaWaOverAlphaDa => _model.AlphaWaOverAlphaDa;

    /// <summary>What daylight leaves of the size of stars, and of all other faint lights. All of it while something else takes the place of the sky.</summary>
    public float StarsLeft => IsRunning ? _starsLeft : 1;

    /// <summary>The colour in a direction of the observer's horizon, y to the zenith.</summary>
    public Color getColor(Vector3D direction) => _model.getColor(direction);

    /// <summary>The same as the dome draws it, where the Sun near the horizon stands a little higher.</summary>
    public Color ColorAsDrawn(Vector3D direction) => _model.ColorAsDrawn(direction);

    /// <summary>Draws the band of the Milky Way along with the air, from now on: in a narrow field each pass over the whole screen counts.</summary>
    /// <param name="light">Its alpha is 1, or 0 for no band.</param>
    /// <returns>False while the air itself isn't drawn.</returns>
    public bool DrawBehind(Texture? band, in Matrix4 place, Color light)
    {
        if (_renderer is not { Enabled: true, Material: { } material } || !IsRunning)
            return false;
        material.Set(BandTexId, band);
        material.Set(BandId, place);
        material.Set(BandColorId, light);
        return true;
    }

    protected override void OnCreate()
    {
        (_objects, _skyCore) = (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkyCore>());
        (_settings, _timeData) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ITimeData>());
        _renderer = SceneObject.Get<MeshRenderer>();
    }

    protected override void OnUpdate()
    {
        if (_timeData == null || _objects is not { Sun: { } sun, Moon: { } moon }
            || _skyCore is not { Navigator: { } navigator } || SkyCoreBase.Viewer is not { } viewer)
            return;
        var jd = _timeData.Jd;
        var toHorizon = navigator.LookRotation(jd).Inverse();
        var toSun = toHorizon * (sun.GetPosition(jd, navigator) - viewer.Position).normalized;
        var toMoon = toHorizon * (moon.GetPosition(jd, navigator) - viewer.Position).normalized;

        _model.SetSky((Vector3)toSun, (Vector3)toMoon, (float)double.DegreesToRadians(_skyCore.LocationProvider.CurrentLocation?.Latitude ?? 0));
        var date = new AstroDate(jd, AstronomyTimeZoneInfo.Utc);
        _model.SetMoment(date.year, date.month, (float)moon.UnsignedPhaseAngle(sun, jd, navigator), EarthShadow.LightLeft(jd, navigator, _objects));
        var (apart, sunSize, moonSize) =
            (double.DegreesToRadians(SkyUtils.Angle(toSun, toMoon)), sun.AngularSize(jd, navigator), moon.AngularSize(jd, navigator));
        _model.EclipseFactor = AtmosphereModel.Eclipse(apart, sunSize, moonSize);
        SunSurface.sunIntensity = SunSurface.FreeShare(sunSize / 2, moonSize / 2, apart);
        _model.Adapt();

        var isShown = !IsHidden && _settings is { AtmosphereVisible.Value: true, NightMode.Value: false };
        var inView = isShown ? Math.Clamp((GoneScale - viewer.Scale) / FadeScale, 0, 1) : 0;
        var altitude = float.RadiansToDegrees(MathF.Asin(Math.Clamp(_model.SunPos.Y, -1, 1)));
        var atSun = isShown ? (float)Math.Clamp(2 - (SkyUtils.Angle(toSun, toHorizon * viewer.Rotation * Vector3D.forward) / Drowns), 0, 1) : 0;
        _starsLeft = StarDimming.Left(altitude, Totality, Math.Max(inView, atSun));

        // The dusk of a total eclipse is seen at every zoom.
        _model.BrightnessScale = isShown ? Math.Max(inView, Totality) : 0;
        Shader.Globals.Set(DaylightId, 1 - StarDimming.Left(altitude, Totality, inView));
        SwitchHalo(Device.Quality >= MoonHaloQuality && _model.SunPos.Y < 0 && Vector3.Dot(_model.SunPos, _model.MoonPos) < 0.95f);

        if (_renderer?.Material is not { } material)
            return;
        SkyDomeLight.Write(_model, material);
        material.Set(BrightnessScaleId, BrightnessScale);
        _renderer.Enabled = BrightnessScale > 0;
        if (Grids.Length > 0)
            _renderer.Mesh = Grids[SkyDomeGrid.For((float)viewer.UniversalFieldOfView)];
    }

    protected override void OnLateUpdate()
    {
        if (_renderer != null && _settings is { NightMode.Value: true })
            _renderer.Enabled = false;
        if (_timeData == null || _skyCore is not { Navigator: { } navigator } || SkyCoreBase.Viewer is not { } viewer)
            return;
        SceneObject.Rotation = viewer.AstroToScene(navigator.LookRotation(_timeData.Jd), fixedCameraMode: SceneObject.Layer != SkyLayers.Stars);
    }

    protected override void OnDisable()
    {
        Shader.Globals.Set(DaylightId, 0f);

        // Nobody looks for the Moon before the Sun any more.
        SunSurface.sunIntensity = 1;
    }

    private void SwitchHalo(bool isOn)
    {
        if (isOn != _hasHalo)
            Shader.Globals.Keyword("HIGH_QUALITY_MOON_HALO", _hasHalo = isOn);
    }
}
