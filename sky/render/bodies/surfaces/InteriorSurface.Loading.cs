namespace Ostrel.Sky;

// Two meshes and the picture of the shells. What is missing counts as there, or the modes of the body would wait for ever.
public partial class InteriorSurface
{
    private const int Unloaded = -1;

    private readonly List<ICancelable> _loads = [];
    private LodResource<Mesh>? mesh1, mesh2;
    private LodResource<Texture>? tex1;
    private int countLoaded = Unloaded;

    public override bool IsReady => countLoaded == PartCount;

    public override void LoadResources()
    {
        if (countLoaded >= 0)
            return;
        countLoaded = 0;
        var folder = $"{PathManager.InteriorSurfacePathPrefix?.Invoke()}/Interiors";
        var source = PathManager.UseStreamingAssets?.Invoke() == true ? ResourceSourceType.StreamingAssetsAssetBundle : ResourceSourceType.LocalAssetBundle;
        var loader = LodResourceLoader.MainLoader;
        Wait(loader.EnqueueLoadMeshAsync($"{folder}/{MainTag}0", 0, TakeFirst, source), TakeFirst);
        Wait(loader.EnqueueLoadMeshAsync($"{folder}/{MainTag}1", 0, TakeSecond, source), TakeSecond);
        Wait(loader.EnqueueLoadTextureAsync($"{folder}/Textures/{MainTag}", 0, TakePicture, source), TakePicture);
    }

    public override void UnloadResources()
    {
        countLoaded = Unloaded;
        foreach (var load in _loads)
            load.Cancel();
        _loads.Clear();
        if (o1Renderer.IsAlive())
            (o1Renderer.Mesh, o2Renderer.Mesh) = (null, null);
        SetPicture(null);
        mesh1?.Dispose();
        mesh2?.Dispose();
        tex1?.Dispose();
        (mesh1, mesh2, tex1) = (null, null, null);
    }

    private void Wait<T>(LodResourceLoadWork<T> load, Action<T?> take) where T : class
    {
        if (load.IsCompleted)
            take(load.LoadedResource);
        else
            _loads.Add(load);
    }

    private void TakeFirst(LodResource<Mesh>? mesh)
    {
        mesh1 = mesh;
        o1Renderer.Mesh = mesh?.Asset;
        countLoaded++;
    }

    private void TakeSecond(LodResource<Mesh>? mesh)
    {
        mesh2 = mesh;
        o2Renderer.Mesh = mesh?.Asset;
        countLoaded++;
    }

    private void TakePicture(LodResource<Texture>? picture)
    {
        tex1 = picture;
        SetPicture(picture?.Asset);
        countLoaded++;
    }

    private void SetPicture(Texture? picture)
    {
        foreach (var renderer in (ReadOnlySpan<MeshRenderer>)[o1Renderer, o2Renderer])
            for (var i = CutIndex; i <= CoreIndex && renderer.IsAlive() && i < renderer.SharedMaterials.Count; i++)
                renderer.SharedMaterials[i]?.Set(MainTexId, picture);
    }
}
