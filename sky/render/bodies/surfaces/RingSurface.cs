using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The rings of a planet, turned about their axis so that the planet's shadow on them falls along their own z.</summary>
public class RingSurface : SolidSurface
{
    private const string ShadowName = "Shadow";
    private const float FadeSeconds = 0.35f;

    // How long the shadow is: the height of the Sun over the rings, which is never quite 0.
    private const float ShadowScale = 1.5f;
    private const float LeastShadowScale = 0.1f;

    private static readonly PropertyId ShadowTexId = "_ShadowTex";
    private static readonly PropertyId PolarRatioId = "_PolarRatio";
    private static readonly PropertyId ColorId = "_Color";

    private const int ShadowLevels = 5;

    private static readonly IReadOnlyDictionary<string, LodMaterialTextureLoadParams>[] ShadowParams =
        [.. Enumerable.Range(0, ShadowLevels).Select(static level =>
        new Dictionary<string, LodMaterialTextureLoadParams>
        {
            [ShadowName] = new() { CustomFullName = LodResourceLoaderHelper.CombineNameWithLOD("PlanetRings/Shadow", level),
                SourceType = ResourceSourceType.EngineResource },
        })];

    private readonly AnimatedFloat anim = new();

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        anim.StartAnimation(1, 1, Curve.NonLinear, 0);
    }

    public override void ConfigureLoader()
    {
        if (LodLoader is not { } loader)
            return;
        // A measured profile is as fine from near as from far.
        (loader.NeededLOD, loader.MaterialLoaded) = (static () => 0, LoadingComplete);
        loader.TexturesPath = Path.Combine(loader.TexturesPath, MainTag);
        loader.MeshPath = Path.Combine(loader.MeshPath, $"{MainTag}Rings");
        loader.MaterialTextureNameParams = static level => ShadowParams[Math.Min(level, ShadowLevels - 1)];
    }

    public override void UpdateTransformation()
    {
        if (SceneObject.Parent is not { } body)
            return;
        var sun = body.DirectionToLocal(Viewer.AstroToScene(-solarObject.GetPosition(timeData.Jd, Vector3D.zero).normalized, timeData.Jd, true, true));
        SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(sun.X, sun.Z) + MathF.PI);
        LoadedMaterial?.SetScale(ShadowTexId,
            new Vector2(1, Math.Max(ShadowScale * Math.Abs(sun.Y) / MathF.Sqrt((sun.X * sun.X) + (sun.Z * sun.Z)), LeastShadowScale)));
    }

    public override void LoadingComplete(int lod)
    {
        base.LoadingComplete(lod);
        if (this.IsAlive())
            LoadedMaterial?.Set(PolarRatioId, (float)solarObject.Flatness);
    }

    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        if (anim.Processing)
            anim.Update(Clock.Delta);
        if (anim.Current < 1 && LoadedMaterial is { } material)
        {
            var color = material.Color(ColorId);
            material.Set(ColorId, color with { A = color.A * anim.Current });
        }
    }

    public override void Show()
    {
        VisibilityChangeFinished?.Invoke();
        if (SceneObject.Active && !anim.Processing)
            return;
        SceneObject.Active = true;
        anim.StartAnimation(1, anim.Current, Curve.NonLinear, FadeSeconds);
        anim.OnFinish = null;
        UpdateTransformation();
    }

    public override void Hide()
    {
        if (!SceneObject.Active && !anim.Processing)
        {
            OnHideDone();
            return;
        }
        VisibilityChangeFinished?.Invoke();
        anim.StartAnimation(0, anim.Current, Curve.NonLinear, FadeSeconds);
        anim.OnFinish = () => SceneObject.Active = false;
    }
}
