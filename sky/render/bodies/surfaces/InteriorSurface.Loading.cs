/*
 * Loads the two meshes and one picture of a body's inside, and releases them. LoadResources starts
 * three loads, and each ends in its own Take method, which stores the result, hands it to the
 * renderers and raises the count that IsReady compares with PartCount. UnloadResources puts the
 * count back to Unloaded, so that loading can start again.
 */
namespace Ostrel.Sky;

// Two meshes and the picture of the shells. What is missing counts as there, or the modes of the body would wait for ever.
public partial class InteriorSurface
{
    private const int Unloaded = -1;

    private readonly List<ICancelable> _loads = [];
    private LodResource<Mesh>? _mesh1, _mesh2;
    private LodResource<Texture>? _tex1;
    private int _countLoaded = Unloaded;

    public override bool IsReady => _countLoaded == PartCount;

    public override void LoadResources()
    {
        if (_countLoaded >= 0)
            return;
        // Must come before the calls to Wait: a load that is already complete raises the count at
        // once, and a later reset would lose it.
        _countLoaded = 0;
        var folder = $"{PathManager.InteriorSurfacePathPrefix?.Invoke()}/Interiors";
        var source = PathManager.UseStreamingAssets?.Invoke() == true ? ResourceSourceType.StreamingAssetsAssetBundle : ResourceSourceType.LocalAssetBundle;
        var loader = LodResourceLoader.MainLoader;
        Wait(loader.EnqueueLoadMeshAsync($"{folder}/{MainTag}0", 0, TakeFirst, source), TakeFirst);
        Wait(loader.EnqueueLoadMeshAsync($"{folder}/{MainTag}1", 0, TakeSecond, source), TakeSecond);
        Wait(loader.EnqueueLoadTextureAsync($"{folder}/Textures/{MainTag}", 0, TakePicture, source), TakePicture);
    }

    public override void UnloadResources()
    {
        _countLoaded = Unloaded;
        foreach (var load in _loads)
            load.Cancel();
        _loads.Clear();
        // OnDestroy also comes through here, when the renderers may be gone. Meshes and picture
        // are detached before they are disposed of, so no renderer keeps a dead one.
        if (O1Renderer.IsAlive())
            (O1Renderer.Mesh, O2Renderer.Mesh) = (null, null);
        SetPicture(null);
        _mesh1?.Dispose();
        _mesh2?.Dispose();
        _tex1?.Dispose();
        (_mesh1, _mesh2, _tex1) = (null, null, null);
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
        _mesh1 = mesh;
        O1Renderer.Mesh = mesh?.Asset;
        // Counts a null mesh too: the layer then becomes ready with HasContent false, and Show
        // falls back to the ground.
        _countLoaded++;
    }

    private void TakeSecond(LodResource<Mesh>? mesh)
    {
        _mesh2 = mesh;
        O2Renderer.Mesh = mesh?.Asset;
        _countLoaded++;
    }

    private void TakePicture(LodResource<Texture>? picture)
    {
        _tex1 = picture;
        SetPicture(picture?.Asset);
        _countLoaded++;
    }

    private void SetPicture(Texture? picture)
    {
        // Starts at CutIndex because the skin in slot 0 takes its looks from the ground; a
        // renderer with fewer materials just ends the loop sooner.
        foreach (var renderer in (ReadOnlySpan<MeshRenderer>)[O1Renderer, O2Renderer])
            for (var i = CutIndex; i <= CoreIndex && renderer.IsAlive() && i < renderer.SharedMaterials.Count; i++)
                renderer.SharedMaterials[i]?.Set(_mainTexId, picture);
    }
}
