using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.Sky;

// The settings that change the halos, and how they face the camera.
public partial class MoonHaloSurface
{
    /// <summary>Copies of the Moon along a curve would drown in the halo: the closer they stand, the smaller it is.</summary>
    public void UpdateScales()
    {
        _scales = _settings?.OrreryMode.Value == true ? OtherPlanetSizeModeScales : RealPlanetSizeModeScales;
        if (_skyCurveManager is null or { State: SkyCurveState.None })
            return;
        var room = _curveSettings?.CurvePointFrequency.Value switch
        {
            PointFrequency.High => 0.3f,
            PointFrequency.Medium => 0.6f,
            _ => 0.75f,
        };
        _scales = _scales with { Radius = _scales.Radius * room };
    }

    /// <summary>One radius before the middle, so that the disc lies before the ground.</summary>
    protected override void OnBeforeDraw(Camera camera)
    {
        var toCamera = (camera.SceneObject.Position - (SceneObject.Parent?.Position ?? SceneObject.Position)).Unit();
        SceneObject.Rotation = (Quaternion)QuaternionD.LookRotation(toCamera);
        SceneObject.LocalPosition = Vector3.Transform(Vector3.UnitZ, SceneObject.LocalRotation);

        var toSun = SceneObject.DirectionToLocal(Viewer.AstroToScene(-SolarObject.GetPosition(TimeData.Jd, Vector3D.Zero).Normalized, TimeData.Jd, true, true));
        var aside = new Vector3(toSun.X, toSun.Y, 0).Unit();
        SetLight(Halo, aside);
        SetLight(SmallHalo, aside);
    }

    /// <summary>The light comes from what is lit, on the side of the Sun.</summary>
    private void SetLight(MeshRenderer? halo, Vector3 toSun)
    {
        if (halo is not { Enabled: true, SharedMaterial: { } material, SceneObject: { } place })
            return;

        // A radius of the Moon is half a unit here.
        place.LocalPosition = toSun * (0.5f * (1 - _lit));
        material.Set(_phaseId, new Vector4(toSun.X, toSun.Y, _lit, 1 / place.LocalScale.X));
    }

    private void Subscribe()
    {
        _settings = ServiceInitializer.Instance<ISkySettings>();
        _curveSettings = ServiceInitializer.Instance<ISkyCurveSettings>() ?? _settings as ISkyCurveSettings;
        _skyCurveManager = ServiceInitializer.Instance<ISkyCurveManager>();
        if (_settings != null)
            _settings.OrreryMode.ValueChanged += UpdateScales;
        if (_curveSettings != null)
            _curveSettings.CurvePointFrequency.ValueChanged += UpdateScales;
        if (_skyCurveManager != null)
            _skyCurveManager.StateChanged += OnCurveChanged;
    }

    private void Unsubscribe()
    {
        if (_settings != null)
            _settings.OrreryMode.ValueChanged -= UpdateScales;
        if (_curveSettings != null)
            _curveSettings.CurvePointFrequency.ValueChanged -= UpdateScales;
        if (_skyCurveManager != null)
            _skyCurveManager.StateChanged -= OnCurveChanged;
    }

    private void OnCurveChanged(SkyCurveType? type, SolarObject? of, SkyCurveState state) => UpdateScales();
}
