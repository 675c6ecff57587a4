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

    private static readonly PropertyId _shadowTexId = "_ShadowTex";
    private static readonly PropertyId _polarRatioId = "_PolarRatio";
    private static readonly PropertyId _colorId = "_Color";

    private const int ShadowLevels = 5;

    private static readonly IReadOnlyDictionary<string, LodMaterialTextureLoadParams>[] _shadowParams =
        [.. Enumerable.Range(0, ShadowLevels).Select(static level =>
        new Dictionary<string, LodMaterialTextureLoadParams>
        {
            [ShadowName] = new() { CustomFullName = LodResourceLoaderHelper.CombineNameWithLOD("PlanetRings/Shadow", level),
                SourceType = ResourceSourceType.EngineResource },
        })];

    private readonly AnimatedFloat _anim = new();

    public override void Init(BaseBody baseBody, ITimeData timeData, IViewer viewer, IInfoState infoState, string mainTag)
    {
        base.Init(baseBody, timeData, viewer, infoState, mainTag);
        _anim.StartAnimation(1, 1, Curve.NonLinear, 0);
    }

    public override void ConfigureLoader()
    {
        if (LodLoader is not { } loader)
            return;
        // A measured profile is as fine from near as from far.
        (loader.NeededLOD, loader.MaterialLoaded) = (static () => 0, LoadingComplete);
        loader.TexturesPath = Path.Combine(loader.TexturesPath, MainTag);
        loader.MeshPath = Path.Combine(loader.MeshPath, $"{MainTag}Rings");
        loader.MaterialTextureNameParams = static level => _shadowParams[Math.Min(level, ShadowLevels - 1)];
    }

    public override void UpdateTransformation()
    {
        if (SceneObject.Parent is not { } body)
            return;
        var sun = body.DirectionToLocal(Viewer.AstroToScene(-SolarObject.GetPosition(TimeData.Jd, Vector3D.Zero).Normalized, TimeData.Jd, true, true));
        SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(sun.X, sun.Z) + MathF.PI);
        LoadedMaterial?.SetScale(_shadowTexId,
            new Vector2(1, Math.Max(ShadowScale * Math.Abs(sun.Y) / MathF.Sqrt((sun.X * sun.X) + (sun.Z * sun.Z)), LeastShadowScale)));
    }

    public override void LoadingComplete(int lod)
    {
        base.LoadingComplete(lod);
        if (this.IsAlive())
            LoadedMaterial?.Set(_polarRatioId, (float)SolarObject.Flatness);
    }

    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        if (_anim.Processing)
            _anim.Update(Clock.Delta);
        if (_anim.Current < 1 && LoadedMaterial is { } material)
        {
            var color = material.Color(_colorId);
            material.Set(_colorId, color with { A = color.A * _anim.Current });
        }
    }

    public override void Show()
    {
        VisibilityChangeFinished?.Invoke();
        if (SceneObject.Active && !_anim.Processing)
            return;
        SceneObject.Active = true;
        _anim.StartAnimation(1, _anim.Current, Curve.NonLinear, FadeSeconds);
        _anim.OnFinish = null;
        UpdateTransformation();
    }

    public override void Hide()
    {
        if (!SceneObject.Active && !_anim.Processing)
        {
            OnHideDone();
            return;
        }
        VisibilityChangeFinished?.Invoke();
        _anim.StartAnimation(0, _anim.Current, Curve.NonLinear, FadeSeconds);
        _anim.OnFinish = () => SceneObject.Active = false;
    }
}
