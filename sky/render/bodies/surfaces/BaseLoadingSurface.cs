using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A layer whose mesh and pictures are loaded as finely as its size on the screen needs, and which is lit by the Sun.</summary>
public abstract class BaseLoadingSurface : BaseSurface
{
    /// <summary>A body so many times as large as the one that just fits the screen shows the most of its night.</summary>
    public const double MagicMissionDistance = 7;

    private const float LeastShadow = 0.2f;
    private const float ShadowRange = 0.3f;

    private static readonly PropertyId _colorId = "_Color";
    private static readonly PropertyId _lightDirId = "_LightDir";
    private static readonly PropertyId _shadowIntensityId = "_ShadowIntensity";

    private BaseResourceLoaderObject? _loader;

    public BaseResourceLoaderObject? Loader => _loader ??= SceneObject.Get<BaseResourceLoaderObject>();

    /// <summary>How much of the night side is seen.</summary>
    public float Shadow { get; private set; } = LeastShadow;

    public override bool IsReady => Loader?.IsReady() ?? false;

    /// <summary>The material that the loader put there; it belongs to this layer alone.</summary>
    protected Material? LoadedMaterial => MeshRenderer?.SharedMaterial;

    public override void LoadResources() => Loader?.LoadResources();
    public override void UnloadResources() => Loader?.UnloadResources();

    public override void UpdateMaterial()
    {
        if (MeshRenderer == null)
            return;
        var jd = TimeData.Jd;
        UpdateLightDir(ToSun);

        var alpha = MainColor.A * Opacity;
        if (!SolarObject.HasLandingMission(InfoState.SkyObject, jd) && !SolarObject.HasLandingMission(InfoState.PrevSkyObject, jd))
            alpha *= InfoState.AnimationAlpha(SolarObject, jd);
        UpdateColors(MainColor with { A = alpha });

        var distance = Vector3D.Distance(Viewer.Position, SolarObject.GetPosition(jd, SkyCoreBase.Navigator));
        Shadow = ShadowBySize(SolarObject.Radius / distance * InfoState.ScreenGap / Viewer.UniversalTan);
        UpdateShadowIntensity(Shadow);
    }

    /// <param name="size">1 for a body that just fits the screen.</param>
    public static float ShadowBySize(double size) => ((float)Math.Clamp((size - 1) / (MagicMissionDistance - 1), 0, 1) * ShadowRange) + LeastShadow;

    public virtual void LoadingComplete(int lod)
    {
        if (!this.IsAlive())
            return;
        UpdateTransformation();
        UpdateMaterial();
    }

    public virtual void UpdateColors(Color color) => LoadedMaterial?.Set(_colorId, color);
    public virtual void UpdateShadowIntensity(float shadow) => LoadedMaterial?.Set(_shadowIntensityId, new Vector4(shadow, 1 - shadow, 0, 0));

    /// <param name="light">From the body to the Sun, on the axes of the ecliptic.</param>
    public virtual void UpdateLightDir(Vector3D light) => LoadedMaterial?.Set(_lightDirId, new Vector4(ToSurface(light), 0));

    /// <summary>The Sun itself is lit from where it is seen.</summary>
    protected Vector3D ToSun => SolarObject.GetPosition(TimeData.Jd, Vector3D.Zero) is { LengthSquared: > 1 } fromSun
        ? -fromSun.Normalized : (Viewer.Position - SolarObject.GetPosition(TimeData.Jd, SkyCoreBase.Navigator)).Normalized;

    /// <summary>A direction in the layer's own frame.</summary>
    protected Vector3 ToSurface(Vector3D direction) => SceneObject.DirectionToLocal(Viewer.AstroToScene(direction, TimeData.Jd, true, true));

    protected override void OnUpdate()
    {
        UpdateTransformation();
        if (IsReady)
            UpdateMaterial();
    }
}
