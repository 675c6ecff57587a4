namespace Ostrel.Sky;

/// <summary>A deep-sky object whose body is a picture, with a second one for what is seen through it.</summary>
public class DeepSpaceImageSceneObject : DeepSpaceSceneObject
{
    private LodResource<Texture>? _lodTexture;
    private LodResource<Texture>? _lodAlphaTexture;

    /// <summary>How many of its smallest sizes the object grows while its point, and then its body, appear.</summary>
    public float FadePointColorRate { get; set; } = 4;
    public float FadeColorRate { get; set; } = 4;

    /// <summary>Degrees; in wider views the picture dims, by this share at most.</summary>
    public float FadeFovRate { get; set; } = 40;
    public float FadeFovMax { get; set; } = 0.7f;

    public override void LoadResources()
    {
        Load("DSO/Main/", resource => _lodTexture = Keep(_lodTexture, resource));
        Load("DSO/Alpha/", resource => _lodAlphaTexture = Keep(_lodAlphaTexture, resource));
    }

    public override void Rotate(QuaternionD rotation)
    {
    }

    protected override void Refresh()
    {
        base.Refresh();
        var least = Dso.MinPixelSize;
        var x = (Viewer.PixelSize(Dso, Jd) - ((FadePointColorRate + 1) * least)) / least;
        var body = BodyOpacity * Math.Clamp(x / FadeColorRate, 0, 1);
        var small = SkyCoreBase.IsBusy(Dso, InfoState) ? 1 : Math.Clamp((x + FadePointColorRate) / FadePointColorRate, 0, 1);
        var wide = _lodTexture == null ? 0 : Math.Clamp((Viewer.UniversalFieldOfView - FadeFovRate) / FadeFovRate, 0, FadeFovMax);
        UpdateColor(Color, (small - body) * (1 - wide), body * (1 - wide));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _lodTexture?.Dispose();
        _lodAlphaTexture?.Dispose();
    }

    private void Load(string folder, Action<LodResource<Texture>?> done) => LodResourceLoader.MainLoader.EnqueueLoadTextureAsync(
        null, null, done, ResourceSourceType.LocalAssetBundle,
        new LodTextureLoadParams { CustomFullName = BundlePath(folder + MainTag) }).TakeIfCompleted(done);

    /// <summary>What comes too late, or twice, is handed back.</summary>
    private LodResource<Texture>? Keep(LodResource<Texture>? held, LodResource<Texture>? resource)
    {
        if (resource == null || held != null || !Point.IsAlive())
        {
            resource?.Dispose();
            return held;
        }
        var (main, alpha) = (_lodTexture ?? resource, _lodAlphaTexture ?? resource);
        if (main == alpha)
            return resource;
        MeshRenderer?.Material?.Set("_MainTex", main.Asset);
        MeshRenderer?.Material?.Set("_AlphaTex", alpha.Asset);
        ResourcesLoaded();
        return resource;
    }
}
