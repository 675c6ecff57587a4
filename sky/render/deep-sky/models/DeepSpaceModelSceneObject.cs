using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A deep-sky object whose body is a cloud of points with depth, each drawn as a small sprite.</summary>
public class DeepSpaceModelSceneObject : DeepSpaceSceneObject
{
    private static readonly PropertyId _minScaleId = "_MinScale", _scaleId = "_Scale", _rotationId = "_Rotation";

    private LodResource<Mesh>? _lodMesh;

    /// <summary>Of a sprite, in points, when the object is large.</summary>
    public float PointSize { get; set; } = 18;

    /// <summary>How many of its smallest sizes the object grows while its sprites, its point and its body appear.</summary>
    public float FadeSizeRate { get; set; } = 4;
    public float FadePointColorRate { get; set; } = 4;
    public float FadeColorRate { get; set; } = 4;
    protected float BrightnessCorrection { get; set; } = 1;

    /// <summary>The model. This object is its holder, and gives it back.</summary>
    protected LodResource<Mesh>? LodMesh
    {
        get => _lodMesh;
        set
        {
            _lodMesh?.Dispose();
            _lodMesh = value;
            if (MeshRenderer != null)
                MeshRenderer.Mesh = value?.Asset;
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
        MeshRenderer?.Material?.Set(_minScaleId, StarSize.MinRadius);
        MeshRenderer?.Material?.Set(_rotationId, Matrix4.Identity);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        LodMesh = null;
    }

    protected override void Refresh()
    {
        base.Refresh();
        var least = Dso.MinPixelSize;
        var x = (Viewer.PixelSize(Dso, Jd) - ((FadePointColorRate + 1) * least)) / least;

        // The sprites face the camera, the cloud turns with the sky.
        var rotation = (Quaternion)Viewer.Rotation.Inverse() * SceneObject.Rotation;
        MeshRenderer?.Material?.Set(_scaleId, Math.Clamp(x / FadeSizeRate, 0, 1) * PointSize * Utils.PixelScale(0));
        MeshRenderer?.Material?.Set(_rotationId, Matrix4.Rotation(rotation));

        var body = BodyOpacity * Math.Clamp(x / FadeColorRate, 0, 1);
        var small = SkyCoreBase.IsBusy(Dso, InfoState) ? 1 : Math.Clamp((x + FadePointColorRate) / FadePointColorRate, 0, 1);
        UpdateColor(Color, small - body, body * BrightnessCorrection);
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
