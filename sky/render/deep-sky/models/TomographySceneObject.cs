using System.Numerics;
using static Ostrel.Sky.TomographyAvailability;

namespace Ostrel.Sky;

/// <summary>A nebula as its picture, which turns into a body with depth while one visits it.</summary>
public sealed class TomographySceneObject : DeepSpaceImageSceneObject
{
    private const string Folder = "DSOTomography/";

    /// <summary>Of the change from the picture to the body, a second.</summary>
    private const float FadeSpeed = 0.5f;

    private static readonly PropertyId MainTexId = "_MainTex", FadeId = "_Fade", RotationId = "_Rotation";

    private LodMeshAndMaterial? _loaded;
    private DSONebulaInfo? info;
    private RenderTarget? renderTexture;
    private Quaternion tomographyRotation = Quaternion.Identity;
    private bool lastIsInfoMode;
    private bool showTomography;
    private bool useFullGrid;
    private float fade;

    /// <summary>Set by the template.</summary>
    public TomographyCamera? tomographyCamera { get; set; }
    public MeshRenderer? infoBodyRenderer { get; set; }

    private bool IsInfoMode => InfoState?.IsInfoMode == true;

    public override void Rotate(QuaternionD rotation)
    {
        if (info != null)
            tomographyRotation = Quaternion.Inverse(SceneObject.Rotation) * (Quaternion)rotation * (Quaternion)info.BaseRotation.Inverse();
    }

    public override void UpdateColor(Color color, float pointAlpha, float bodyAlpha)
    {
        base.UpdateColor(color, pointAlpha, bodyAlpha);
        if (tomographyCamera is not { SceneObject.Active: true, material: { } material } camera || infoBodyRenderer?.Material is not { } body)
            return;
        material.Set(ColorId, color);
        body.Set(ColorId, color with { A = color.A * fade });
        if (camera.isReady)
            meshRenderer?.Material?.Set(ColorId, color with { A = color.A * (1 - fade) });
    }

    protected override void Refresh()
    {
        MathEx.go_to(ref fade, showTomography && SupportTomography ? 1 : 0, FadeSpeed * Clock.Delta);
        if (tomographyCamera != null && infoBodyRenderer != null)
            CheckInfoBody(tomographyCamera, infoBodyRenderer);
        base.Refresh();
        if (infoBodyRenderer?.SceneObject is { Active: true } body && point != null)
            body.Rotation = point.Rotation;
        tomographyCamera?.material?.Set(RotationId, Matrix4.Rotation(Quaternion.Inverse(tomographyRotation)));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Release();
    }

    private void CheckInfoBody(TomographyCamera camera, MeshRenderer body)
    {
        // Another grid where the device has become faster or slower meanwhile.
        var isNew = IsInfoMode && (!lastIsInfoMode || (SupportTomography && SupportFullTomographyGrid != useFullGrid));
        lastIsInfoMode = IsInfoMode;
        if (isNew)
            LoadInfoResources();

        var isWanted = IsInfoMode && SupportTomography;
        if (isWanted && _loaded != null && !camera.SceneObject.Active)
            StartCamera(camera, _loaded);
        else if (isWanted && camera is { SceneObject.Active: true, isReady: true } && !body.SceneObject.Active)
        {
            body.Material?.Set(MainTexId, renderTexture);
            body.Material?.Set(ColorId, new Color(0, 0, 0, 0));
            body.SceneObject.LocalScale = new(info?.Scale ?? 1);
            body.SceneObject.Active = showTomography = true;
        }
        else if (!isWanted && fade != 0)
            showTomography = false;
        else if (!isWanted && !showTomography && _loaded != null)
            Release();
    }

    private void StartCamera(TomographyCamera camera, LodMeshAndMaterial loaded)
    {
        info ??= ServiceInitializer.Instance<IDSOInfoProvider>()?.NebulaInfo(dso.id);
        if (info != null)
            tomographyRotation = (Quaternion)info.BaseRotation.Inverse();
        var size = SupportFullTomographyTexture ? 256 : 128;
        renderTexture ??= RenderTarget.Take(size, size, depthBits: 0);
        (camera.material, camera.mesh, camera.renderTexture, camera.isReady) = (loaded.LodMaterial.Asset, loaded.LodMesh.Asset, renderTexture, false);

        // The full grid has twice as many sheets.
        camera.material?.Set(FadeId, (info?.Fade ?? 1) * (useFullGrid ? 0.5f : 1));
        camera.SceneObject.Active = true;
    }

    private void LoadInfoResources()
    {
        useFullGrid = SupportFullTomographyGrid;
        var textures = new Dictionary<string, LodMaterialTextureLoadParams>
        {
            ["Main"] = new()
            {
                CustomFullName = BundlePath(Folder + "Main/" + MainTag),
                SourceType = ResourceSourceType.LocalAssetBundle
            }
        };
        LodResourceLoader.MainLoader.EnqueueLoadMeshAndMaterialAsync("TomographyModel", MainTag, null,
            null, Keep, ResourceSourceType.LocalAssetBundle, ResourceSourceType.LocalAssetBundle,
            new LodMeshLoadParams { CustomFullName = BundlePath(Folder + "Mesh/Grid" + (useFullGrid ? "Full" : "")) },
            new LodMaterialLoadParams { MaterialTextureNameToParams = textures }).TakeIfCompleted(Keep);
    }

    /// <summary>What comes after the visit is handed back.</summary>
    private void Keep(LodMeshAndMaterial? loaded)
    {
        if (loaded == null || !this.IsAlive() || !IsInfoMode)
        {
            loaded?.Dispose();
            return;
        }
        var before = _loaded;
        _loaded = loaded;
        if (tomographyCamera is { SceneObject.Active: true })
            StartCamera(tomographyCamera, loaded);
        before?.Dispose();
    }

    private void Release()
    {
        if (infoBodyRenderer.IsAlive())
        {
            infoBodyRenderer!.Material?.Set(MainTexId, (Texture?)null);
            infoBodyRenderer.SceneObject.Active = false;
        }
        if (tomographyCamera.IsAlive())
        {
            (tomographyCamera!.material, tomographyCamera.mesh, tomographyCamera.renderTexture) = (null, null, null);
            tomographyCamera.SceneObject.Active = false;
        }
        renderTexture?.Return();
        renderTexture = null;
        _loaded?.Dispose();
        _loaded = null;
    }
}
