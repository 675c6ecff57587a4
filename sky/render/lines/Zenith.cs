using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Marks the zenith, or the nadir. It grows brighter when one looks there.</summary>
public sealed class Zenith : Component
{
    private const float RestingAlpha = 0.6f;

    /// <summary>Share of the field of view within which it reaches its full strength.</summary>
    private const double PolarRadius = 0.05;

    // Points across.
    private const float Width = 14;

    private static readonly PropertyId _alphaId = "_Alpha", _colorId = "_Color", _widthId = "_Width";

    private MeshRenderer _renderer = null!;
    private ISkySettings? _settings;
    private ITimeData? _timeData;

    /// <summary>The direction as the observer sees it.</summary>
    public Vector3 LocalSkyPosition { get; set; } = Vector3.UnitY;

    /// <param name="lift">Of the view over the horizon, in radians.</param>
    /// <param name="fov">Radians.</param>
    public static float AlphaFor(double lift, double fov)
    {
        var border = (Math.PI / 2) - (PolarRadius * fov);
        var near = (float)Math.Clamp((Math.Abs(lift) - border) / ((Math.PI / 2) - border), 0, 1);
        return near + ((1 - near) * RestingAlpha);
    }

    protected override void OnStart()
    {
        _renderer = SceneObject.Get<MeshRenderer>()!;
        (_settings, _timeData) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ITimeManager>());
        Styles.Instance.OnModeChanged += UpdateColor;
        UpdateColor();
    }

    protected override void OnDestroy() => Styles.Instance.OnModeChanged -= UpdateColor;

    // After the viewer has moved.
    protected override void OnLateUpdate()
    {
        if (_settings == null || _timeData == null || SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator)
            return;
        _renderer.Enabled = _settings.ZenithNadir.Value;
        if (!_renderer.Enabled)
            return;
        var horizon = navigator.LookRotation(_timeData.Jd);
        var alpha = _settings.GridVisible.Value == GridVisibility.Equatorial
            ? RestingAlpha
            : AlphaFor(MathEx.RotationLiftOverHorizont(viewer.Rotation, horizon), double.DegreesToRadians(viewer.UniversalFieldOfView));
        _renderer.Material?.Set(_alphaId, alpha);
        _renderer.Material?.Set(_widthId, Width * Utils.PixelScale(0));
        SceneObject.Position = viewer.AstroToScene(horizon * (Vector3D)LocalSkyPosition * ((viewer.Near + viewer.Far) / 2), true, true);
        SceneObject.Rotation = viewer.AstroToScene(horizon, true);
    }

    private void UpdateColor() => _renderer.Material?.Set(_colorId, Styles.Instance.ColorByKey("gridColor"));
}
