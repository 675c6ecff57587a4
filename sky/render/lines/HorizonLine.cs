using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>The observer's horizon with a tick at each of the eight directions. By night it has half its strength.</summary>
public sealed class HorizonLine : StaticLine
{
    private const int Marks = 8;

    /// <summary>Enough for a smooth line at half a degree.</summary>
    private const int Points = 720;
    private const float Radius = 1024;

    /// <summary>Altitude of the Sun, in degrees, from which on the line grows no dimmer.</summary>
    private const double Dusk = -6;

    // Earth radii: from farther away it is no great circle.
    private const double AtHome = 1e-3;

    private static readonly PropertyId _lineColorId = "_LineColor", _lineWidthId = "_LineWidth", _colorId = "_Color", _axisId = "_Axis", _angleId = "_Angle",
        _lengthId = "_Length", _widthId = "_Width", _offsetId = "_Offset";

    private readonly List<MeshRenderer> _azimuthMarks = [];
    private IObjects? _objects;
    private ISkySettings? _settings;
    private IRealityPlaneState? _reality;
    private ITimeData? _timeData;
    private Color _baseColor;

    /// <summary>Makes a tick; set in the scene.</summary>
    public Template? AzimuthMarkTemplate { get; set; }

    // Points.
    public float AzimuthMarkLength { get; set; } = 3;
    public float AzimuthMarkOffset { get; set; } = 4;

    /// <summary>What is left of an opacity while the Sun is down.</summary>
    public static float NightDecreasingAlpha(float alpha, SkyObject sun, double jd, INavigator navigator)
    {
        if (alpha <= 0 || SkyCoreBase.Viewer is not { } viewer)
            return alpha;
        var altitude = 90 - double.RadiansToDegrees(Vector3D.Angle(navigator.Up(jd), sun.GetDirection(viewer, jd, navigator)));
        return alpha * (1 - (0.5f * (float)Math.Clamp(altitude / Dusk, 0, 1)));
    }

    public static float GetAlpha(SkyObject sun, double jd, INavigator navigator) => NightDecreasingAlpha(1, sun, jd, navigator);

    protected override void OnCreate()
    {
        base.OnCreate();
        var points = new Vector3[Points];
        for (var i = 0; i < Points; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Points);
            points[i] = new(sin * Radius, 0, cos * Radius);
        }
        GenerateMesh(points);
    }

    protected override void OnStart()
    {
        (_objects, _settings) = (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkySettings>());
        (_reality, _timeData) = (ServiceInitializer.Instance<IRealityPlaneState>(), ServiceInitializer.Instance<ITimeManager>());
        for (var i = 0; i < Marks && AzimuthMarkTemplate != null; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Marks);
            var mark = AzimuthMarkTemplate.Create(SceneObject);
            mark.LocalPosition = new(sin, 0, cos);
            _azimuthMarks.Add(mark.Get<MeshRenderer>()!);
        }
        SkyScreen.Changed += UpdateSize;
        Styles.Instance.OnModeChanged += UpdateColor;
        if (_reality != null)
            _reality.RealityChanged += OnRealityChanged;
        if (_settings != null)
            _settings.Horizon.ValueChanged += RefreshVisibility;
        UpdateSize();
        UpdateColor();
        RefreshVisibility();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        SkyScreen.Changed -= UpdateSize;
        Styles.Instance.OnModeChanged -= UpdateColor;
        if (_reality != null)
            _reality.RealityChanged -= OnRealityChanged;
        if (_settings != null)
            _settings.Horizon.ValueChanged -= RefreshVisibility;
    }

    // After the viewer has moved.
    protected override void OnLateUpdate()
    {
        if (!Renderer.Enabled || _timeData == null || SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator)
            return;
        var jd = _timeData.Jd;
        var isInView = GreatCircle.IsInView(viewer, navigator.Up(jd)) || Vector3D.Distance(viewer.Position, navigator.Position(jd)) > AtHome;
        Renderer.Quads = isInView ? -1 : 0;
        foreach (var mark in _azimuthMarks)
            mark.Quads = Renderer.Quads;
        if (!isInView)
            return;
        var alpha = _objects?.Sun is { } sun ? GetAlpha(sun, jd, navigator) : 1;
        var color = _baseColor with { A = _baseColor.A * alpha };
        Renderer.Material?.Set(_lineColorId, color);

        var (sin, cos) = MathF.SinCos(float.DegreesToRadians((float)SkyCoreBase.AngleForCaptions));
        foreach (var mark in _azimuthMarks)
        {
            var material = mark.Material!;
            material.Set(_colorId, color);
            material.Set(_axisId, new Vector4(sin, cos, 0, 0));
            material.Set(_angleId, new Vector4(sin, cos, 0, 0));
        }
        SceneObject.Rotation = viewer.AstroToScene(navigator.LookRotation(jd), true);
        SceneObject.Position = viewer.AstroToScene(navigator.Position(jd), true, false);
    }

    private void UpdateSize()
    {
        Renderer.Material?.Set(_lineWidthId, LineWidth * Utils.PixelScale(0));
        var point = Utils.PixelScale(0) / Math.Max(SkyScreen.Width, SkyScreen.Height);
        foreach (var mark in _azimuthMarks)
        {
            mark.Material?.Set(_lengthId, point * AzimuthMarkLength);
            mark.Material?.Set(_widthId, point * LineWidth);
            mark.Material?.Set(_offsetId, point * (LineWidth + AzimuthMarkOffset));
        }
    }

    private void UpdateColor() => _baseColor = Styles.Instance.ColorByKey(_reality?.Opened == true ? "horizonARLineColor" : "horizonLineColor");
    private void OnRealityChanged(bool opened) => UpdateColor();

    private void RefreshVisibility()
    {
        Renderer.Enabled = _settings?.Horizon.Value ?? true;
        foreach (var mark in _azimuthMarks)
            mark.SceneObject.Active = Renderer.Enabled;
    }
}
