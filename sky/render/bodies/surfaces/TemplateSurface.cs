using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A layer whose content is a whole loaded template: the model of a spacecraft, for instance.</summary>
public class TemplateSurface : BaseLoadingSurface
{
    private static readonly PropertyId _colorId = "_Color";
    private static readonly PropertyId _lightDirId = "_LightDir";
    private static readonly PropertyId _shadowIntensityId = "_ShadowIntensity";

    private readonly List<Renderer> _renderers = [];

    /// <summary>What each material was coloured in before the first change.</summary>
    public Dictionary<string, Color> OriginalColors { get; } = [];

    private TemplateResourceLoaderObject? TemplateLoader => Loader as TemplateResourceLoaderObject;

    public override void ConfigureLoader()
    {
        if (TemplateLoader is not { } loader)
            return;
        // Each object has a folder of its own.
        (loader.SourcePath, loader.NeededLOD, loader.LoadingComplete) = ($"{loader.SourcePath}/{MainTag}", LODNumber, LoadingComplete);
    }

    public override void LoadingComplete(int lod)
    {
        _renderers.Clear();
        if (TemplateLoader?.LodInstance is { } model)
        {
            model.SetLayer(SceneObject.Layer);
            model.All(_renderers);
        }
        base.LoadingComplete(lod);
    }

    public override void UpdateColors(Color color)
    {
        foreach (var renderer in _renderers)
        {
            if (renderer.Material is not { } material)
                continue;
            if (!OriginalColors.TryGetValue(material.Name, out var own))
                OriginalColors[material.Name] = own = material.Color(_colorId);
            material.Set(_colorId, new Color(own.R * color.R, own.G * color.G, own.B * color.B, own.A * color.A));
        }
    }

    public override void UpdateShadowIntensity(float shadow) => UpdateShadowIntensity(new Vector2(shadow, 1 - shadow));

    /// <param name="shadow">How much of the night side is seen, and the rest.</param>
    protected void UpdateShadowIntensity(Vector2 shadow)
    {
        foreach (var renderer in _renderers)
            renderer.Material?.Set(_shadowIntensityId, new Vector4(shadow, 0, 0));
    }

    public override void UpdateLightDir(Vector3D light)
    {
        var direction = new Vector4(ToSurface(light), 0);
        foreach (var renderer in _renderers)
            renderer.Material?.Set(_lightDirId, direction);
    }
}
