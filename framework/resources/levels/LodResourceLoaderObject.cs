namespace Ostrel;

/// <summary>Shows a mesh with its material on its object, each at the level of detail that is needed.</summary>
/// <remarks>
/// The mesh never stands there without a material, and what is shown stays until something at least as good has arrived.
/// The material is this object's own, so its values may be written through <see cref="Renderer.SharedMaterial"/>, anew for each level.
/// </remarks>
public sealed class LodResourceLoaderObject : BaseResourceLoaderObject
{
    private readonly List<ICancelable> _loadWorks = [];
    private LodResource<Mesh>? _lodMesh;
    private LodResource<Material>? _lodMaterial;

    // Holders of their own: what is shown may go while these stay.
    private LodResource<Mesh>? _keptMesh;
    private LodResource<Material>? _keptMaterial;

    /// <summary>Where both are shown; that of the same object unless it is set.</summary>
    public MeshRenderer? MeshRenderer { get; set; }

    /// <summary>A shader for each level. Where one is empty, that of the next lower level serves.</summary>
    public IReadOnlyList<string> Shaders { get; set; } = [];

    public string MeshPath { get; set; } = "";

    public ResourceSourceType MeshType { get; set; } = ResourceSourceType.StreamingAssetsAssetBundle;

    public string TexturesPath { get; set; } = "";

    public ResourceSourceType TexturesType { get; set; } = ResourceSourceType.StreamingAssetsAssetBundle;

    public Action<int>? MeshLoaded { get; set; }

    public Action<int>? MaterialLoaded { get; set; }

    /// <summary>How single textures of a level are loaded.</summary>
    public Func<int, IReadOnlyDictionary<string, LodMaterialTextureLoadParams>?>? MaterialTextureNameParams { get; set; }

    /// <summary>Shows mesh and material each as soon as it is there, not as a pair.</summary>
    public bool MeshAndMaterialAreNotSynced { get; set; }

    public override bool IsReady() => _lodMesh != null && _lodMaterial != null;

    /// <summary>Shows nothing from now on, whatever is still on its way.</summary>
    public override void UnloadResources()
    {
        CancelLoads();
        IsLoading = false;
        if (MeshRenderer.IsAlive())
            (MeshRenderer.SharedMaterial, MeshRenderer.Mesh) = (null, null);
        _lodMaterial?.Dispose();
        _lodMesh?.Dispose();
        (_lodMaterial, _lodMesh) = (null, null);
        base.UnloadResources();
    }

    public override void ClearLodCache()
    {
        _keptMesh?.Dispose();
        _keptMaterial?.Dispose();
        (_keptMesh, _keptMaterial) = (null, null);
    }

    protected override void OnCreate() => MeshRenderer ??= SceneObject.Get<MeshRenderer>();

    protected override void LoadTargetLOD()
    {
        CancelLoads();
        var textures = MaterialTextureNameParams?.Invoke(TargetLOD);
        var material = textures == null ? null : new LodMaterialLoadParams { MaterialTextureNameToParams = textures };
        if (MeshAndMaterialAreNotSynced)
            LoadEach(material);
        else if (TargetLOD == 0 && _keptMesh != null && _keptMaterial != null)
            Complete(_keptMesh.Again(), _keptMaterial.Again());
        else
            Wait(LodResourceLoader.MainLoader.EnqueueLoadMeshAndMaterialAsync(
                ShaderByLOD(TargetLOD), TexturesPath, MeshPath, TargetLOD, CompletePair, MeshType, TexturesType, null, material), CompletePair);

        void CompletePair(LodMeshAndMaterial? pair) => Complete(pair?.LodMesh, pair?.LodMaterial);
    }

    private void Complete(LodResource<Mesh>? mesh, LodResource<Material>? material)
    {
        var materialIsGood = LoadMaterialCompletion(material);
        FinishLoad(materialIsGood, LoadMeshCompletion(mesh));
    }

    private void LoadEach(LodMaterialLoadParams? materialParams)
    {
        bool? meshIsGood = null, materialIsGood = null;
        if (_lodMaterial == null && _keptMaterial != null)
            LoadMaterialCompletion(_keptMaterial.Again(), lod: 0);

        if (TargetLOD == 0 && _keptMesh != null)
            MeshIsThere(_keptMesh.Again());
        else
            Wait(LodResourceLoader.MainLoader.LoadMeshAsync(MeshPath, TargetLOD, MeshIsThere, MeshType), MeshIsThere);
        if (TargetLOD == 0 && _keptMaterial != null)
            MaterialIsThere(_keptMaterial.Again());
        else
            Wait(LodResourceLoader.MainLoader.EnqueueLoadMaterialAsync(ShaderByLOD(TargetLOD),
                TexturesPath, TargetLOD, MaterialIsThere, TexturesType, materialParams), MaterialIsThere);

        void MeshIsThere(LodResource<Mesh>? mesh)
        {
            meshIsGood = LoadMeshCompletion(mesh);
            Finish();
        }

        void MaterialIsThere(LodResource<Material>? material)
        {
            materialIsGood = LoadMaterialCompletion(material);
            Finish();
        }

        void Finish()
        {
            if (meshIsGood != null && materialIsGood != null)
                FinishLoad(materialIsGood.Value, meshIsGood.Value);
        }
    }

    private void Wait<T>(LodResourceLoadWork<T> work, Action<T?> complete) where T : class
    {
        if (work.IsCompleted)
            complete(work.LoadedResource);
        else
            _loadWorks.Add(work);
    }

    private bool LoadMaterialCompletion(LodResource<Material>? material, int? lod = null)
    {
        if (material == null)
            return false;
        if (CacheZeroLodIsEnabled && material.Lod == 0)
            _keptMaterial ??= material.Again();
        if (IsWorse(material.Lod, _lodMaterial?.Lod))
        {
            material.Dispose();
            return true;
        }

        var before = _lodMaterial;
        _lodMaterial = material;
        if (MeshRenderer != null)
            (MeshRenderer.SharedMaterial, MeshRenderer.Mesh) = (material.Asset, _lodMesh?.Asset);
        before?.Dispose();
        MaterialLoaded?.Invoke(lod ?? TargetLOD);
        return true;
    }

    private bool LoadMeshCompletion(LodResource<Mesh>? mesh)
    {
        if (mesh == null)
            return false;
        if (CacheZeroLodIsEnabled && mesh.Lod == 0)
            _keptMesh ??= mesh.Again();
        if (IsWorse(mesh.Lod, _lodMesh?.Lod))
        {
            mesh.Dispose();
            return true;
        }

        var before = _lodMesh;
        _lodMesh = mesh;
        if (MeshRenderer != null && _lodMaterial != null)
            MeshRenderer.Mesh = mesh.Asset;
        before?.Dispose();
        MeshLoaded?.Invoke(TargetLOD);
        return true;
    }

    /// <summary>A level lower than wanted doesn't take the place of a higher one.</summary>
    private bool IsWorse(int? loaded, int? shown) => loaded < TargetLOD && loaded < shown;

    private void FinishLoad(bool materialIsGood, bool meshIsGood)
    {
        IsLoading = false;
        _loadWorks.Clear();
        if (materialIsGood && meshIsGood)
            LoadingComplete?.Invoke(TargetLOD);
        else
            LoadingFailed?.Invoke(TargetLOD);
    }

    private void CancelLoads()
    {
        foreach (var work in _loadWorks)
            work.Cancel();
        _loadWorks.Clear();
    }

    private string? ShaderByLOD(int lod)
    {
        for (var i = Math.Clamp(lod, 0, Math.Max(Shaders.Count - 1, 0)); i >= 0 && i < Shaders.Count; i--)
        {
            if (Shaders[i].Length > 0)
                return Shaders[i];
        }

        return Shaders.Count > 0 ? Shaders[0] : null;
    }
}
