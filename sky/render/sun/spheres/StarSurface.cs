using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A distant star as a ball of its own, apart from the bodies of the solar system. It is shown only while somebody keeps it active.</summary>
public class StarSurface : Component
{
    public const int MAX_LODS = 4;

    // A ball of 64 pixels gets level 1, and each doubling the next one.
    private const int LevelShift = 6;

    private static readonly PropertyId AAFactorId = "_AAFactor";

    private LodResource<Mesh>? lodMesh;
    private LodResource<Material>? lodMaterial;
    private Texture? gradientTexture;
    private int targetLOD = -1;
    private bool isLoading;

    public Color color { get; set; } = new(1, 1, 1);

    /// <summary>Radius by distance.</summary>
    public float Size { get; set; } = 0.001f;

    /// <summary>Set by the owner.</summary>
    public IViewer? Viewer { get; set; }

    /// <summary>Set in the template, as all that follows. An empty shader stands for the one of the level below.</summary>
    public MeshRenderer? meshRenderer { get; set; }
    public string[] shaders { get; set; } = new string[MAX_LODS];
    public string meshPrefix { get; set; } = "";
    public string textureName { get; set; } = "";
    public float Speed { get; set; } = 0.3f;

    public int currentLOD { get; private set; } = -1;
    public virtual bool IsReady { get; protected set; }

    /// <summary>How wide it is on the screen.</summary>
    public virtual float PixelSize => Viewer == null ? 0 : (float)(Size * SkyScreen.Height / Viewer.Tan);

    public virtual int LODNumber =>
        Level(VisualState.SupportPreloadSelectedObject?.Invoke() == true ? Math.Max(SkyScreen.Width, SkyScreen.Height) / 2 : PixelSize);

    public static int Level(float pixels)
    {
        if (!(pixels >= 1))
            return 0;
        var doubled = 2.0 * Math.Truncate(pixels);
        var below = Math.Floor(Math.Log2(doubled));
        var closest = doubled - Math.Pow(2, below) < Math.Pow(2, below + 1) - doubled ? below : below + 1;
        return Math.Clamp((int)closest - LevelShift, 0, MAX_LODS);
    }

    /// <summary>The shader of a level, or of the next lower one that has one.</summary>
    public static string ShaderFor(string[] shaders, int level)
    {
        for (var i = Math.Clamp(level, 0, shaders.Length - 1); i > 0; i--)
            if (!string.IsNullOrEmpty(shaders[i]))
                return shaders[i];
        return shaders[0];
    }

    public virtual void SurfaceUpdate()
    {
        UpdateTransformation();
        UpdateMaterial();
    }

    public virtual void UpdateTransformation() => SceneObject.LocalScale = new Vector3(Size);

    public virtual void UpdateMaterial()
    {
        if (lodMaterial?.Asset is not { } material)
            return;
        StarDetail.Slide(material, gradientTexture ??= Resources.Load<Texture>("Textures/Gradient"), Speed);
        var tint = VisualState.GetColorByKey?.Invoke("starMultiplier", null) ?? new Color(1, 1, 1);
        material.Set(StarDetail.ColorId, new Color(color.R * tint.R, color.G * tint.G, color.B * tint.B, color.A * tint.A));
    }

    public virtual void UpdateMesh(LodResource<Mesh> newLodMesh)
    {
        if (lodMesh != newLodMesh)
            lodMesh?.Dispose();
        lodMesh = newLodMesh;
        if (meshRenderer != null)
            meshRenderer.Mesh = newLodMesh.Asset;
    }

    public virtual void LoadResources()
    {
        var level = LODNumber;
        if (level == targetLOD || isLoading)
            return;
        (targetLOD, isLoading) = (level, true);
        var work = LodResourceLoader.MainLoader.EnqueueLoadMeshAndMaterialAsync(ShaderFor(shaders, level), textureName, meshPrefix, level, LoadingCompleted,
            materialParams: new LodMaterialLoadParams { MaterialTextureNameToParams = StarDetail.Pictures(level) });
        if (work.IsCompleted)
            LoadingCompleted(work.LoadedResource);
    }

    /// <summary>Only once it is out of sight.</summary>
    public virtual void UnloadResources()
    {
        if (!SceneObject.ActiveInHierarchy)
            Release();
    }

    protected override void OnStart() => SceneObject.Active = false;

    protected override void OnUpdate() => SurfaceUpdate();

    protected override void OnBeforeDraw(Camera camera)
    {
        if (Viewer != null)
            lodMaterial?.Asset?.Set(AAFactorId, 3 + (3 * Math.Clamp(PixelSize / SkyScreen.Height, 0, 1)));
    }

    protected override void OnDestroy() => Release();

    private void LoadingCompleted(LodMeshAndMaterial? loaded)
    {
        isLoading = false;
        if (loaded == null)
            return;
        if (!this.IsAlive())
        {
            loaded.Dispose();
            return;
        }

        UpdateMesh(loaded.LodMesh);
        lodMaterial?.Dispose();
        lodMaterial = loaded.LodMaterial;
        if (meshRenderer != null)
            meshRenderer.SharedMaterial = lodMaterial.Asset;
        SurfaceUpdate();
        (currentLOD, IsReady) = (targetLOD, true);
    }

    private void Release()
    {
        if (meshRenderer.IsAlive())
            (meshRenderer!.SharedMaterial, meshRenderer.Mesh) = (null, null);
        lodMaterial?.Dispose();
        lodMesh?.Dispose();
        (lodMaterial, lodMesh, gradientTexture) = (null, null, null);
        (currentLOD, targetLOD, IsReady) = (-1, -1, false);
    }
}
