using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A deep-sky object whose body is a cloud of points with depth, each drawn as a small sprite.</summary>
public class DeepSpaceModelSceneObject : DeepSpaceSceneObject
{
    private static readonly PropertyId MinScaleId = "_MinScale", ScaleId = "_Scale", RotationId = "_Rotation";

    private LodResource<Mesh>? lodMesh;

    /// <summary>Of a sprite, in points, when the object is large.</summary>
    public float pointSize { get; set; } = 18;

    /// <summary>How many of its smallest sizes the object grows while its sprites, its point and its body appear.</summary>
    public float fadeSizeRate { get; set; } = 4;
    public float fadePointColorRate { get; set; } = 4;
    public float fadeColorRate { get; set; } = 4;
    protected float brightnessCorrection { get; set; } = 1;

    /// <summary>The model. This object is its holder, and gives it back.</summary>
    protected LodResource<Mesh>? LodMesh
    {
        get => lodMesh;
        set
        {
            lodMesh?.Dispose();
            lodMesh = value;
            if (meshRenderer != null)
                meshRenderer.Mesh = value?.Asset;
            if (value != null)
                ResourcesLoaded();
        }
    }

    protected void LoadModel(string name) => LodResourceLoader.MainLoader.EnqueueLoadMeshAsync(
        null, null, Keep, ResourceSourceType.LocalAssetBundle,
        new LodMeshLoadParams { CustomFullName = BundlePath("DSO/Mesh/" + name) }).TakeIfCompleted(Keep);

    protected override void OnStart()
    {
        base.OnStart();
        meshRenderer?.Material?.Set(MinScaleId, StarSize.MinRadius);
        meshRenderer?.Material?.Set(RotationId, Matrix4.Identity);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        LodMesh = null;
    }

    protected override void Refresh()
    {
        base.Refresh();
        var least = dso.MinPixelSize;
        var x = (Viewer.PixelSize(dso, Jd) - ((fadePointColorRate + 1) * least)) / least;

        // The sprites face the camera, the cloud turns with the sky.
        var rotation = (Quaternion)Viewer.Rotation.Inverse() * SceneObject.Rotation;
        meshRenderer?.Material?.Set(ScaleId, Math.Clamp(x / fadeSizeRate, 0, 1) * pointSize * Utils.PixelScale(0));
        meshRenderer?.Material?.Set(RotationId, Matrix4.Rotation(rotation));

        var body = bodyOpacity * Math.Clamp(x / fadeColorRate, 0, 1);
        var small = SkyCoreBase.IsBusy(dso, InfoState) ? 1 : Math.Clamp((x + fadePointColorRate) / fadePointColorRate, 0, 1);
        UpdateColor(color, small - body, body * brightnessCorrection);
    }

    /// <summary>What comes too late is handed back.</summary>
    private void Keep(LodResource<Mesh>? model)
    {
        if (this.IsAlive())
            LodMesh = model;
        else
            model?.Dispose();
    }
}
