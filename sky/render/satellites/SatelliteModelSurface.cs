using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A satellite's model, loaded when one comes near and lit by the Sun.</summary>
public class SatelliteModelSurface : SatelliteSurface
{
    protected static readonly PropertyId ColorId = "_Color", ReflectColorId = "_ReflectColor";
    private static readonly PropertyId _lightDirId = "_LightDir";
    private static readonly QuaternionD _baseRotation = QuaternionD.AngleAxis(Math.PI / 2, Vector3D.Up);

    private readonly List<(Material Material, Color Main, Color Reflect)> _materials = [];
    private SceneObject? _model;
    private Color _color = new(1, 1, 1);
    private bool _hasFailed;

    public override bool IsReady => _model != null;

    /// <summary>What it is made of, each with the colours that it came with.</summary>
    protected IReadOnlyList<(Material Material, Color Main, Color Reflect)> Materials => _materials;

    /// <summary>Which model it has.</summary>
    public string ModelTag => ModelName.Plain(Satellite?.ModelId);

    /// <summary>The share of it that falls on the model.</summary>
    protected float Sunlight => Viewer != null && TimeData != null ? DirectionalLights.IntensityOn(Satellite, Viewer, TimeData.Jd) : 1;

    /// <summary>Diameter that the model would have on the screen.</summary>
    public float PixelSize
    {
        get
        {
            if (Satellite == null || Viewer == null || TimeData == null || SkyCoreBase.Navigator is not { } navigator)
                return 0;
            var distance = (Satellite.GetPosition(TimeData.Jd, navigator) - Viewer.Position).Length;
            return (float)SkyUtils.PixelSizeByRadius(Viewer.Height,
                Math.Tan(double.DegreesToRadians(Viewer.TargetFov(Satellite) / 2)), Satellite.SurfaceRadius, distance);
        }
    }

    public void Load()
    {
        if (_model != null || _hasFailed)
            return;
        var folder = PathManager.SatelliteModelPathPrefix?.Invoke() ?? "Satellites";
        var template = Resources.Load<Template>($"{folder}/{ModelTag}") ?? Resources.Load<Template>($"{folder}/{ModelName.Common}");
        if (template == null)
        {
            // Once, not in every frame.
            _hasFailed = true;
            Log.Warning($"Satellite {Satellite?.Id} stays a point: there is no model \"{ModelTag}\" in {folder}");
            return;
        }
        _model = template.Create(SceneObject);
        var renderers = new List<MeshRenderer>();
        _model.All(renderers);
        foreach (var renderer in renderers)
            if (renderer.Material is { } material)
                _materials.Add((material, material.Color(ColorId), material.Has(ReflectColorId) ? material.Color(ReflectColorId) : default));
    }

    public void Unload()
    {
        _model?.Destroy();
        _model = null;
        _materials.Clear();
    }

    public override void UpdateTransformation()
    {
        if (_model == null || Satellite == null || TimeData == null || Viewer == null)
            return;
        var jd = TimeData.Jd;
        SceneObject.LocalRotation = Viewer.AstroToScene(Satellite.LocalRotation(jd) * _baseRotation, true);
        SceneObject.LocalScale = new((float)Satellite.SurfaceRadius);
        var toSun = Viewer.AstroToScene(-Satellite.GetPosition(jd, Vector3D.Zero).Normalized, true, true);
        var light = new Vector4(SceneObject.DirectionToLocal(toSun), 0);
        foreach (var (material, _, _) in _materials)
            material.Set(_lightDirId, light);
        UpdateColor(_color);
    }

    public override void UpdateColor(Color color)
    {
        _color = color;
        var light = Sunlight;
        foreach (var (material, main, _) in _materials)
            material.Set(ColorId, new Color(main.R * color.R * light, main.G * color.G * light, main.B * color.B * light, main.A * color.A));
    }
}
