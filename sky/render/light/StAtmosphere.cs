using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Lights the sky dome by the Sun and the Moon of the moment, and tells others how much of the sky is day.</summary>
[Order(-200)]
public sealed partial class StAtmosphere : Component
{
    private const int MoonHaloQuality = 6;

    // In Earth radii.
    private const double ThicknessOfAir = 0.02;

    private static readonly PropertyId _brightnessScaleId = "brightnessScale";
    private static readonly PropertyId _daylightId = "_Daylight", _starDimmingId = "_StarDimming";
    private static readonly PropertyId _bandTexId = "_BandTex", _bandId = "_Band", _bandColorId = "_BandColor";

    private readonly AtmosphereModel _model = new();
    private IObjects? _objects;
    private ISkyCore? _skyCore;
    private ISkySettings? _settings;
    private ITimeData? _timeData;
    private MeshRenderer? _renderer;
    private bool _hasHalo;

    // Whether bodies are seen through the air: a flight to one of them leaves it behind.
    private double _throughAir;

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

    /// <summary>Of the Sun, without what the air takes; an eclipse makes it fainter.</summary>
    public double SunMagnitude { get; private set; } = SunTone.FullMagnitude;

    /// <summary>How far an eclipse moves the middle of its light, as <see cref="SunTone.Shift"/> has it.</summary>
    public float SunShift { get; private set; }

    /// <summary>The height in degrees by which the air colours a body's light: its own, and 90 where no air lies before it.</summary>
    /// <remarks>The Sun stays red while it is down. A Moon doesn't, for that is how an eclipse looks: below the horizon it whitens as it did above.</remarks>
    public double HeightThroughAir(SolarObject body, double jd)
    {
        if (!IsRunning || _throughAir <= 0 || _skyCore?.Navigator is not { } navigator)
            return 90;
        var height = body.GetCorrectedAltitude(jd, navigator);
        return double.Lerp(90, body == _objects?.Sun ? height : Math.Abs(height), _throughAir);
    }

    /// <summary>How far the night of a total eclipse has come, 0 to 1.</summary>
    public float Totality => _model.Totality;

    /// <summary>Whoever looks there looks at the Sun: the black Moon before it has no name then, and a click on it doesn't mean the Moon.</summary>
    public bool ShowsCorona => Totality > 0.5f;
    public float AlphaWaOverAlphaDa => _model.AlphaWaOverAlphaDa;

    /// <summary>The colour in a direction of the observer's horizon, y to the zenith.</summary>
    public Color GetColor(Vector3D direction) => _model.GetColor(direction);

    /// <summary>The same as the dome draws it, where the Sun near the horizon stands a little higher.</summary>
    public Color ColorAsDrawn(Vector3D direction) => _model.ColorAsDrawn(direction);

    /// <summary>Draws the band of the Milky Way along with the air, from now on: in a narrow field each pass over the whole screen counts.</summary>
    /// <param name="light">Its alpha is 1, or 0 for no band.</param>
    /// <returns>False while the air itself isn't drawn.</returns>
    public bool DrawBehind(Texture? band, in Matrix4 place, Color light)
    {
        if (_renderer is not { Enabled: true, Material: { } material } || !IsRunning)
            return false;
        material.Set(_bandTexId, band);
        material.Set(_bandId, place);
        material.Set(_bandColorId, light);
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
        var toSun = toHorizon * (sun.GetPosition(jd, navigator) - viewer.Position).Normalized;
        var toMoon = toHorizon * (moon.GetPosition(jd, navigator) - viewer.Position).Normalized;

        var date = new AstroDate(jd, AstronomyTimeZoneInfo.Utc);
        _model.SetMoment(date.Year, date.Month, (float)moon.UnsignedPhaseAngle(sun, jd, navigator), EarthShadow.LightLeft(jd, navigator, _objects));
        _model.SetSky((Vector3)toSun, (Vector3)toMoon, (float)double.DegreesToRadians(_skyCore.LocationProvider.CurrentLocation?.Latitude ?? 0));
        CoverSun(double.DegreesToRadians(SkyUtils.Angle(toSun, toMoon)), sun.AngularSize(jd, navigator), moon.AngularSize(jd, navigator));
        _model.Adapt();
        SetBrightness(viewer, navigator, SkyUtils.Angle(toSun, toHorizon * viewer.Rotation * Vector3D.Forward));
        SwitchHalo(Device.Quality >= MoonHaloQuality && _model.SunPos.Y < 0 && Vector3.Dot(_model.SunPos, _model.MoonPos) < 0.95f);

        if (_renderer?.Material is not { } material)
            return;
        SkyDomeLight.Write(_model, material);
        material.Set(_brightnessScaleId, BrightnessScale);
        _renderer.Enabled = BrightnessScale > 0;
        if (Grids.Length > 0)
            Spread(_renderer, toHorizon * viewer.Rotation, viewer);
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
        Shader.Globals.Set(_daylightId, 0f);
        Shader.Globals.Set(_starDimmingId, 0f);

        // Nobody looks for the Moon before the Sun any more.
        (SunSurface.SunIntensity, SunMagnitude, SunShift) = (1, SunTone.FullMagnitude, 0);
    }

    /// <summary>What the Moon leaves of the Sun. All in radians.</summary>
    private void CoverSun(double apart, double sunSize, double moonSize)
    {
        _model.EclipseFactor = AtmosphereModel.Eclipse(apart, sunSize, moonSize);
        SunSurface.SunIntensity = SunSurface.FreeShare(sunSize / 2, moonSize / 2, apart);
        (SunMagnitude, SunShift) = SunSurface.SunIntensity >= 1 ? (SunTone.FullMagnitude, 0)
            : (SunTone.Magnitude(SunTone.Left(sunSize / 2, moonSize / 2, apart)), SunTone.Shift(SunSurface.SunIntensity, 2 * apart / sunSize));
    }

    private void SwitchHalo(bool isOn)
    {
        if (isOn != _hasHalo)
            Shader.Globals.Keyword("HIGH_QUALITY_MOON_HALO", _hasHalo = isOn);
    }
}
