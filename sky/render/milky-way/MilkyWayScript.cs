using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Shows the band of the Milky Way as bright as the night and the settings leave it.</summary>
public sealed class MilkyWayScript : Component
{
    /// <summary>Fainter things than this can't be seen where nobody sees the Milky Way.</summary>
    private const float NeededMagnitude = 5.6f;

    // Degrees of the Sun's altitude at which it appears, and how many more bring it out fully.
    private const double Appears = -8;
    private const double FullyAfter = 10;

    // Degrees. In a narrow view the band dissolves into its stars; its own picture would be a grey blur there.
    private const double FullFrom = 50;
    private const double GoneBelow = 4;

    // The same for its stars: nobody shall look for them in an atlas.
    private const double StarsFrom = 10, StarsTo = 4.5;

    // Degrees. Up to here the air draws it, in the few cells of its grid: the band is so weak that its finest grains can't be seen.
    private const float BehindAirUpTo = 6;

    private const float GrainPoints = 2.2f;

    private static readonly PropertyId _mainTexId = "_MainTex";
    private static readonly PropertyId _alphaId = "_Alpha";
    private static readonly PropertyId _sizeId = "_Size";
    private static readonly PropertyId _brightnessId = "_Brightness";
    private static readonly PropertyId _colorId = "_Color";

    private ISkySettings? _settings;
    private IObjects? _objects;
    private ITimeData? _timeData;
    private float _settingsAlpha;
    private Color _color;

    // Of its picture, as much as is drawn.
    private float _share;

    public MeshRenderer Renderer { get; set; } = null!;

    /// <summary>Its stars, as points.</summary>
    public MeshRenderer Grain { get; set; } = null!;

    /// <summary>The light of its clouds in a direction, without their stars.</summary>
    public Color LightAt(Vector3D direction)
    {
        if (_share <= 0)
            return new(0, 0, 0);
        var light = MilkyWayBand.LightAt(GalacticAxes.Rotation.Inverse() * direction) * _share;
        return new(_color.R * light.X, _color.G * light.Y, _color.B * light.Z);
    }

    protected override void OnCreate()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _objects = ServiceInitializer.Instance<IObjects>();
        _timeData = ServiceInitializer.Instance<ITimeManager>();
        Styles.Instance.OnModeChanged += Recolor;
    }

    protected override void OnStart() => Recolor();

    protected override void OnDisable()
    {
        _share = 0;
        SkyBehind.Atmosphere?.DrawBehind(null, Matrix4.Identity, default);
    }

    protected override void OnDestroy() => Styles.Instance.OnModeChanged -= Recolor;

    protected override void OnUpdate()
    {
        if (_settings == null || SkyCoreBase.Viewer is not { } viewer)
            return;
        SceneObject.Rotation = viewer.AstroToScene(GalacticAxes.Rotation, fixedCameraMode: SceneObject.Layer != SkyLayers.Stars);
        MathEx.GoTo(ref _settingsAlpha, Visibility(viewer), _settings.TemporarilyDisableEffects.Value ? 1 : Clock.Delta);
        var brightness = (float)Math.Clamp(Math.Log(viewer.UniversalFieldOfView / GoneBelow) / Math.Log(FullFrom / GoneBelow), 0, 1);
        _share = (1 - viewer.Scale) * _settingsAlpha * brightness * _color.A;
        var stars = (float)Math.Clamp((viewer.UniversalFieldOfView - StarsTo) / (StarsFrom - StarsTo), 0, 1);
        Grain.Enabled = _settingsAlpha > 0 && stars > 0;
        Renderer.Enabled = !IsBehindAir(viewer) && _settingsAlpha > 0 && brightness > 0;
        if (Renderer.Enabled)
        {
            Show(Renderer, brightness);
            Renderer.Material?.Keyword("ENLARGED", Math.Max(SkyScreen.Width, SkyScreen.Height) / viewer.UniversalFieldOfView > MilkyWayBand.PixelsPerDegree);
            Renderer.Quads = MilkyWayBand.SeenCells(_share * Math.Max(_color.R, Math.Max(_color.G, _color.B)));
        }
        if (!Grain.Enabled)
            return;
        Show(Grain, stars);
        Grain.Material?.Set(_sizeId, GrainPoints * Utils.NotRoundedPixelScale(1));

        void Show(MeshRenderer renderer, float brightness)
        {
            renderer.Material?.Set(_alphaId, (1 - viewer.Scale) * _settingsAlpha);
            renderer.Material?.Set(_brightnessId, brightness);
        }
    }

    private bool IsBehindAir(IViewer viewer)
    {
        var isNear = _share > 0 && viewer.UniversalFieldOfView <= BehindAirUpTo;
        var light = isNear ? _share : 0;
        return SkyBehind.Atmosphere?.DrawBehind(Renderer.SharedMaterial?.Texture(_mainTexId), SceneObject.LocalToWorld,
            new Color(_color.R * light, _color.G * light, _color.B * light, isNear ? 1 : 0)) == true && isNear;
    }

    private float Visibility(IViewer viewer)
    {
        double visibility = 2 * _settings!.MilkyWayBrightness.Value;
        if (visibility <= 0 || _settings.LimitMagnitude.Value < NeededMagnitude)
            return 0;
        visibility *= _settings.Brightness.Value * SkyUtils.BortleInScale(_settings.EstimatedLightPollution);
        if (_settings.AtmosphereVisible.Value && _objects?.Sun is { } sun && SkyCoreBase.Navigator is { } navigator && _timeData != null)
        {
            var altitude = SkyUtils.Altitude(sun.GetDirection(viewer, _timeData.Jd, navigator), navigator.Up(_timeData.Jd));
            visibility *= Math.Clamp((Appears - altitude) / FullyAfter, 0, 1) * StarDimming.BandLeft(SkyBehind.Atmosphere?.ByMoon ?? 0);
        }
        return (float)Math.Clamp(visibility, 0, 1);
    }

    private void Recolor()
    {
        _color = Styles.Instance.ColorByKey("milkywayColor");
        Renderer.Material?.Set(_colorId, _color);
        Grain.Material?.Set(_colorId, _color);
    }
}
