namespace Ostrel.Sky;

/// <summary>The ground of a globe: a ball, or a mesh of its own, with the pictures of this body.</summary>
public partial class SolidSurface : BaseLoadingSurface
{
    private const string MoonsFolder = "Moons";
    private const string Planets = "Planets";
    private const string Default = "Default";

    private static readonly PropertyId _mainTexId = "_MainTex";
    private static readonly PropertyId _skyColorId = "_SkyColor";

    private string? _complained;

    /// <summary>Without its pictures it isn't shown: the point stands in.</summary>
    public override bool IsReady => base.IsReady && LoadedMaterial?.Texture(_mainTexId) != null;

    /// <summary>Set in the template: the pictures have the body's own colours, which nothing shall tint.</summary>
    public bool HasOwnColors { get; set; } = true;

    protected LodResourceLoaderObject? LodLoader => Loader as LodResourceLoaderObject;

    public override void ConfigureLoader()
    {
        if (LodLoader is not { } loader)
            return;
        (loader.NeededLOD, loader.MaterialLoaded, loader.LoadingComplete, loader.LoadingFailed) = (LODNumber, LoadingComplete, Check, Check);
        loader.MeshRenderer ??= MeshRenderer;
        loader.TexturesPath = Path.Combine(SolarObject.IsMoon ? MoonsFolder : loader.TexturesPath, MainTag);
        loader.MeshPath = SolarObject.ObjectModelType == SolarObject.ModelType.Custom
            ? Path.Combine(SolarObject.IsMoon ? MoonsFolder : Planets, MainTag)
            : DefaultPath;
    }

    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        if (LoadedMaterial is not { } material)
            return;
        material.Set(_skyColorId, SkyBehind.Of(SolarObject, TimeData.Jd, Viewer));
        WriteMoonShadows(material);
    }

    public override void UpdateColors(Color color) => base.UpdateColors(Lit(color));

    /// <summary>The colour that it is drawn with. A moon in the shadow of its planet is no more than guessed at.</summary>
    protected Color Lit(Color color)
    {
        const float Guessed = 0.1f;
        var light = SkyCoreBase.Navigator is { } navigator ? Math.Max((float)SolarObject.SunlightPastPlanet(TimeData.Jd, navigator), Guessed) : 1;
        return HasOwnColors ? new Color(light, light, light, color.A) : new Color(color.R * light, color.G * light, color.B * light, color.A);
    }

    protected static string DefaultPath { get; } = Path.Combine(Planets, Default);

    private void Check(int lod)
    {
        if (IsReady || lod < 0 || _complained == MainTag)
            return;
        Log.Warning($"{MainTag} has no pictures and stays a point");
        _complained = MainTag;
    }
}
