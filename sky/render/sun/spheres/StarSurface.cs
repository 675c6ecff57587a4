/*
 * Shows a star as a scaled ball whose mesh and material are loaded to suit its size on the screen.
 * The owner sets Viewer and Size and calls LoadResources, which picks a level and queues the load;
 * LoadingCompleted then swaps the new resources in and sets IsReady. Each update scales the ball
 * and slides and tints its grain. Release gives everything back, on destruction or when
 * UnloadResources finds the ball inactive.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A distant star as a ball of its own, apart from the bodies of the solar system. It is shown only while somebody keeps it active.</summary>
public class StarSurface : Component
{
    public const int MAX_LODS = 4;

    // A ball of 64 pixels gets level 1, and each doubling the next one.
    private const int LevelShift = 6;

    private static readonly PropertyId _aaFactorId = "_AAFactor";

    private LodResource<Mesh>? _lodMesh;
    private LodResource<Material>? _lodMaterial;
    private Texture? _gradientTexture;
    /// <summary>
    /// The level last asked for, or -1 for none. CurrentLOD takes it over only when the load has
    /// succeeded.
    /// </summary>
    private int _targetLOD = -1;
    private bool _isLoading;

    public Color Color { get; set; } = new(1, 1, 1);

    /// <summary>Radius by distance.</summary>
    public float Size { get; set; } = 0.001f;

    /// <summary>Set by the owner.</summary>
    public IViewer? Viewer { get; set; }

    /// <summary>Set in the template, as all that follows. An empty shader stands for the one of the level below.</summary>
    public MeshRenderer? MeshRenderer { get; set; }
    public string[] Shaders { get; set; } = new string[MAX_LODS];
    public string MeshPrefix { get; set; } = "";
    public string TextureName { get; set; } = "";
    public float Speed { get; set; } = 0.3f;

    public int CurrentLOD { get; private set; } = -1;
    public virtual bool IsReady { get; protected set; }

    /// <summary>How wide it is on the screen.</summary>
    public virtual float PixelSize => Viewer == null ? 0 : (float)(Size * SkyScreen.Height / Viewer.Tan);

    /// <summary>
    /// When the selected object is to be preloaded, half the longer side of the screen stands in
    /// for the present size, so the level needn't rise step by step on the way there.
    /// </summary>
    public virtual int LODNumber =>
        Level(VisualState.SupportPreloadSelectedObject?.Invoke() == true ? Math.Max(SkyScreen.Width, SkyScreen.Height) / 2 : PixelSize);

    public static int Level(float pixels)
    {
        // Written as a negation so that NaN gives level 0 too.
        if (!(pixels >= 1))
            return 0;
        var doubled = 2.0 * Math.Truncate(pixels);
        var below = Math.Floor(Math.Log2(doubled));
        // Rounds to the closer power of two, a tie going up: 47 pixels double to 94, nearer to 64
        // than to 128, and get level 0; 48 double to 96, a tie, and get level 1. Level 1 lasts up
        // to 95.
        var closest = doubled - Math.Pow(2, below) < Math.Pow(2, below + 1) - doubled ? below : below + 1;
        // MAX_LODS itself can come out, one more than the last index of Shaders; ShaderFor clamps
        // it.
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
        if (_lodMaterial?.Asset is not { } material)
            return;
        StarDetail.Slide(material, _gradientTexture ??= Resources.Load<Texture>("Textures/Gradient"), Speed);
        // Without a delegate or a colour from it the tint is white, which leaves Color as it is.
        var tint = VisualState.GetColorByKey?.Invoke("starMultiplier", null) ?? new Color(1, 1, 1);
        material.Set(StarDetail.ColorId, new Color(Color.R * tint.R, Color.G * tint.G, Color.B * tint.B, Color.A * tint.A));
    }

    public virtual void UpdateMesh(LodResource<Mesh> newLodMesh)
    {
        // The same resource may be handed in again and must survive that.
        if (_lodMesh != newLodMesh)
            _lodMesh?.Dispose();
        _lodMesh = newLodMesh;
        if (MeshRenderer != null)
            MeshRenderer.Mesh = newLodMesh.Asset;
    }

    public virtual void LoadResources()
    {
        var level = LODNumber;
        // One load at a time: LoadingCompleted reads _targetLOD, so it mustn't change in between.
        // A level that changes meanwhile is picked up by a later call.
        if (level == _targetLOD || _isLoading)
            return;
        (_targetLOD, _isLoading) = (level, true);
        var work = LodResourceLoader.MainLoader.EnqueueLoadMeshAndMaterialAsync(ShaderFor(Shaders, level), TextureName, MeshPrefix, level, LoadingCompleted,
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
        // From 3 for a tiny ball to 6 for one as large as the screen is high; at half the height
        // it is 4.5.
        if (Viewer != null)
            _lodMaterial?.Asset?.Set(_aaFactorId, 3 + (3 * Math.Clamp(PixelSize / SkyScreen.Height, 0, 1)));
    }

    protected override void OnDestroy() => Release();

    private void LoadingCompleted(LodMeshAndMaterial? loaded)
    {
        _isLoading = false;
        if (loaded == null)
            return;
        // Release has already run for a destroyed star, so nobody else would dispose what arrives
        // now.
        if (!this.IsAlive())
        {
            loaded.Dispose();
            return;
        }

        UpdateMesh(loaded.LodMesh);
        _lodMaterial?.Dispose();
        _lodMaterial = loaded.LodMaterial;
        if (MeshRenderer != null)
            MeshRenderer.SharedMaterial = _lodMaterial.Asset;
        // Gives the new material its grain and colour before the star is reported ready.
        SurfaceUpdate();
        (CurrentLOD, IsReady) = (_targetLOD, true);
    }

    private void Release()
    {
        // Taken off the renderer first, so that it doesn't hold disposed resources. On destruction
        // the renderer may be gone already.
        if (MeshRenderer.IsAlive())
            (MeshRenderer!.SharedMaterial, MeshRenderer.Mesh) = (null, null);
        _lodMaterial?.Dispose();
        _lodMesh?.Dispose();
        (_lodMaterial, _lodMesh, _gradientTexture) = (null, null, null);
        (CurrentLOD, _targetLOD, IsReady) = (-1, -1, false);
    }
}
