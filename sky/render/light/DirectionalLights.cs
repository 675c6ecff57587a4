using System.Numerics;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// The two lights of the scene: one from the Sun, one along the view.
/// Shaders read them as global values; directions are those in which the light goes.
/// </summary>
[Order(-200)]
public sealed class DirectionalLights : Component
{
    private static readonly PropertyId _sunDirId = "_SunLightDir", _sunColorId = "_SunLightColor", _viewDirId = "_ViewLightDir", _viewColorId = "_ViewLightColor";

    private IObjects? _objects;
    private ISkySettings? _settings;
    private ITimeData? _timeData;

    public Color MainColor { get; set; } = new(1, 1, 1);
    public Color NightColor { get; set; } = new(1, 0, 0);
    public float MainIntensity { get; set; } = 1;

    protected override void OnStart()
    {
        (_objects, _settings, _timeData) =
            (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ITimeData>());
        Styles.Instance.OnModeChanged += Shine;
    }

    protected override void OnUpdate() => Shine();
    protected override void OnDestroy() => Styles.Instance.OnModeChanged -= Shine;

    private void Shine()
    {
        if (_timeData == null || _objects is not { Sun: { } sun, Earth: { } earth }
            || SkyCoreBase.Viewer is not { } viewer || SkyCoreBase.Navigator is not { } navigator)
            return;
        var jd = _timeData.Jd;
        var fromSun = (earth.GetPosition(jd, navigator) - sun.GetPosition(jd, navigator)).Normalized;
        var color = _settings is { NightMode.Value: true } ? NightColor : MainColor;
        var intensity = MainIntensity * IntensityOn(viewer.TrackedObject as Satellite, viewer, jd);

        Shader.Globals.Set(_sunDirId, new Vector4(viewer.AstroToScene(fromSun, fixedCameraMode: true, ignoreViewerPosition: true), 0));
        Shader.Globals.Set(_sunColorId, new Color(color.R * intensity, color.G * intensity, color.B * intensity, color.A));
        Shader.Globals.Set(_viewDirId, new Vector4(Vector3.Transform(Vector3.UnitZ, viewer.AstroToScene(viewer.Rotation)), 0));
        Shader.Globals.Set(_viewColorId, color);
    }

    /// <summary>The sunlight on a satellite, 1 outside of the Earth's shadow.</summary>
    /// <remarks>Only close up to the tracked one the shadow shows: from 10 degrees on it is a point that must stay visible.</remarks>
    public static float IntensityOn(Satellite? satellite, IViewer viewer, double jd)
    {
        const float InShadow = 0.2f;
        return satellite != null && viewer.TrackedObject == satellite && satellite.CheckInEarthShadow(jd)
            ? float.Lerp(InShadow, 1, Math.Clamp((viewer.UniversalFieldOfView - 1) / 9, 0, 1)) : 1;
    }
}
