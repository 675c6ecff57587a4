namespace Ostrel.Sky;

/// <summary>A deep-sky object whose body is a picture, with a second one for what is seen through it.</summary>
public class DeepSpaceImageSceneObject : DeepSpaceSceneObject
{
    private LodResource<Texture>? lodTexture;
    private LodResource<Texture>? lodAlphaTexture;

    /// <summary>How many of its smallest sizes the object grows while its point, and then its body, appear.</summary>
    public float fadePointColorRate { get; set; } = 4;
    public float fadeColorRate { get; set; } = 4;

    /// <summary>Degrees; in wider views the picture dims, by this share at most.</summary>
    public float fadeFovRate { get; set; } = 40;
    public float fadeFovMax { get; set; } = 0.7f;

    public override void LoadResources()
    {
        Load("DSO/Main/", resource => lodTexture = Keep(lodTexture, resource));
        Load("DSO/Alpha/", resource => lodAlphaTexture = Keep(lodAlphaTexture, resource));
    }

    public override void Rotate(QuaternionD rotation)
    {
    }

    protected override void Refresh()
    {
        base.Refresh();
        var least = dso.MinPixelSize;
        var x = (Viewer.PixelSize(dso, Jd) - ((fadePointColorRate + 1) * least)) / least;
        var body = bodyOpacity * Math.Clamp(x / fadeColorRate, 0, 1);
        var small = SkyCoreBase.IsBusy(dso, InfoState) ? 1 : Math.Clamp((x + fadePointColorRate) / fadePointColorRate, 0, 1);
        var wide = lodTexture == null ? 0 : Math.Clamp((Viewer.UniversalFieldOfView - fadeFovRate) / fadeFovRate, 0, fadeFovMax);
        UpdateColor(color, (small - body) * (1 - wide), body * (1 - wide));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        lodTexture?.Dispose();
        lodAlphaTexture?.Dispose();
    }

    private void Load(string folder, Action<LodResource<Texture>?> done) => LodResourceLoader.MainLoader.EnqueueLoadTextureAsync(
        null, null, done, ResourceSourceType.LocalAssetBundle,
        new LodTextureLoadParams { CustomFullName = BundlePath(folder + MainTag) }).TakeIfCompleted(done);

    /// <summary>What comes too late, or twice, is handed back.</summary>
    private LodResource<Texture>? Keep(LodResource<Texture>? held, LodResource<Texture>? resource)
    {
        if (resource == null || held != null || !point.IsAlive())
        {
            resource?.Dispose();
            return held;
        }
        var (main, alpha) = (lodTexture ?? resource, lodAlphaTexture ?? resource);
        if (main == alpha)
            return resource;
        meshRenderer?.Material?.Set("_MainTex", main.Asset);
        meshRenderer?.Material?.Set("_AlphaTex", alpha.Asset);
        ResourcesLoaded();
        return resource;
    }
}
