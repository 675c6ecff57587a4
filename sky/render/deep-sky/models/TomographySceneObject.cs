/*
 * Crossfades a nebula's flat picture into a rendered body during info mode, and back afterwards.
 * Refresh drives it in steps: entering the mode requests mesh and material, Keep stores them,
 * StartCamera lets TomographyCamera draw them into a render target, and once that has a picture
 * the body renderer is activated to show it. The shared _fade then weights both in UpdateColor. On
 * leaving, the fade must run back to 0 before Release gives up the target and the loaded assets.
 */
using System.Numerics;
using static Ostrel.Sky.TomographyAvailability;

namespace Ostrel.Sky;

/// <summary>A nebula as its picture, which turns into a body with depth while one visits it.</summary>
public sealed class TomographySceneObject : DeepSpaceImageSceneObject
{
    private const string Folder = "DSOTomography/";

    /// <summary>Of the change from the picture to the body, a second.</summary>
    private const float FadeSpeed = 0.5f;

    private static readonly PropertyId _mainTexId = "_MainTex", _fadeId = "_Fade", _rotationId = "_Rotation";

    /// <summary>
    /// Owned here: disposed in Release, or in Keep when a newer load replaces it.
    /// </summary>
    private LodMeshAndMaterial? _loaded;
    /// <summary>
    /// Null until StartCamera first finds it; until then Rotate does nothing.
    /// </summary>
    private DSONebulaInfo? _info;
    /// <summary>
    /// The camera draws into it and the body's material reads it, so both must let go before it is
    /// returned.
    /// </summary>
    private RenderTarget? _renderTexture;
    private Quaternion _tomographyRotation = Quaternion.Identity;
    private bool _lastIsInfoMode;
    /// <summary>
    /// Where _fade is heading, which differs from where it is for as long as the change runs.
    /// </summary>
    private bool _showTomography;
    /// <summary>
    /// The grid last asked for, compared with what the device now allows.
    /// </summary>
    private bool _useFullGrid;
    /// <summary>
    /// 0 is the picture alone, 1 the body alone. At FadeSpeed the whole way takes two seconds.
    /// </summary>
    private float _fade;

    /// <summary>Set by the template.</summary>
    public TomographyCamera? TomographyCamera { get; set; }
    public MeshRenderer? InfoBodyRenderer { get; set; }

    private bool IsInfoMode => InfoState?.IsInfoMode == true;

    public override void Rotate(QuaternionD rotation)
    {
        if (_info != null)
            _tomographyRotation = Quaternion.Inverse(SceneObject.Rotation) * (Quaternion)rotation * (Quaternion)_info.BaseRotation.Inverse();
    }

    /// <summary>
    /// Splits the opacity between body and picture: with an alpha of 0.8 and a fade of 0.25 the
    /// body gets 0.2 and the picture 0.6. Until the camera has drawn, the picture keeps what the
    /// base class gave it.
    /// </summary>
    public override void UpdateColor(Color color, float pointAlpha, float bodyAlpha)
    {
        base.UpdateColor(color, pointAlpha, bodyAlpha);
        if (TomographyCamera is not { SceneObject.Active: true, Material: { } material } camera || InfoBodyRenderer?.Material is not { } body)
            return;
        material.Set(ColorId, color);
        body.Set(ColorId, color with { A = color.A * _fade });
        if (camera.IsReady)
            MeshRenderer?.Material?.Set(ColorId, color with { A = color.A * (1 - _fade) });
    }

    protected override void Refresh()
    {
        MathEx.GoTo(ref _fade, _showTomography && SupportTomography ? 1 : 0, FadeSpeed * Clock.Delta);
        if (TomographyCamera != null && InfoBodyRenderer != null)
            CheckInfoBody(TomographyCamera, InfoBodyRenderer);
        base.Refresh();
        if (InfoBodyRenderer?.SceneObject is { Active: true } body && Point != null)
            body.Rotation = Point.Rotation;
        TomographyCamera?.Material?.Set(_rotationId, Matrix4.Rotation(Quaternion.Inverse(_tomographyRotation)));
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Release();
    }

    /// <summary>
    /// Takes at most one step per call, so the camera has a chance to draw between its start and
    /// the body's appearance.
    /// </summary>
    private void CheckInfoBody(TomographyCamera camera, MeshRenderer body)
    {
        // Another grid where the device has become faster or slower meanwhile.
        var isNew = IsInfoMode && (!_lastIsInfoMode || (SupportTomography && SupportFullTomographyGrid != _useFullGrid));
        _lastIsInfoMode = IsInfoMode;
        // Loading also updates _useFullGrid, so a change of quality from 3 to 2 asks for the other
        // grid only once.
        if (isNew)
            LoadInfoResources();

        var isWanted = IsInfoMode && SupportTomography;
        if (isWanted && _loaded != null && !camera.SceneObject.Active)
            StartCamera(camera, _loaded);
        else if (isWanted && camera is { SceneObject.Active: true, IsReady: true } && !body.SceneObject.Active)
        {
            body.Material?.Set(_mainTexId, _renderTexture);
            // Transparent at first, or the body could flash up before UpdateColor gives it its
            // share.
            body.Material?.Set(ColorId, new Color(0, 0, 0, 0));
            body.SceneObject.LocalScale = new(_info?.Scale ?? 1);
            body.SceneObject.Active = _showTomography = true;
        }
        else if (!isWanted && _fade != 0)
            _showTomography = false;
        else if (!isWanted && !_showTomography && _loaded != null)
            Release();
    }

    /// <summary>
    /// Also called while the camera is running, when another grid arrives; the render target is
    /// then kept, with its size, and IsReady starts again from false.
    /// </summary>
    private void StartCamera(TomographyCamera camera, LodMeshAndMaterial loaded)
    {
        _info ??= ServiceInitializer.Instance<IDSOInfoProvider>()?.NebulaInfo(Dso.Id);
        if (_info != null)
            _tomographyRotation = (Quaternion)_info.BaseRotation.Inverse();
        var size = SupportFullTomographyTexture ? 256 : 128;
        _renderTexture ??= RenderTarget.Take(size, size, depthBits: 0);
        (camera.Material, camera.Mesh, camera.RenderTexture, camera.IsReady) = (loaded.LodMaterial.Asset, loaded.LodMesh.Asset, _renderTexture, false);

        // The full grid has twice as many sheets.
        camera.Material?.Set(_fadeId, (_info?.Fade ?? 1) * (_useFullGrid ? 0.5f : 1));
        camera.SceneObject.Active = true;
    }

    private void LoadInfoResources()
    {
        _useFullGrid = SupportFullTomographyGrid;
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
            new LodMeshLoadParams { CustomFullName = BundlePath(Folder + "Mesh/Grid" + (_useFullGrid ? "Full" : "")) },
            new LodMaterialLoadParams { MaterialTextureNameToParams = textures }).TakeIfCompleted(Keep);
    }

    /// <summary>What comes after the visit is handed back.</summary>
    private void Keep(LodMeshAndMaterial? loaded)
    {
        // The visit may have ended or the object been destroyed while loading ran, and then
        // nothing else would dispose of the result.
        if (loaded == null || !this.IsAlive() || !IsInfoMode)
        {
            loaded?.Dispose();
            return;
        }
        var before = _loaded;
        _loaded = loaded;
        if (TomographyCamera is { SceneObject.Active: true })
            StartCamera(TomographyCamera, loaded);
        // Only now, since the camera has been given the new mesh and material.
        before?.Dispose();
    }

    /// <summary>
    /// Detaches the texture and assets from their users first, then gives them up. Fields are
    /// cleared, so a second call does no harm.
    /// </summary>
    private void Release()
    {
        // On destruction the renderer or the camera may be gone before this object.
        if (InfoBodyRenderer.IsAlive())
        {
            InfoBodyRenderer!.Material?.Set(_mainTexId, (Texture?)null);
            InfoBodyRenderer.SceneObject.Active = false;
        }
        if (TomographyCamera.IsAlive())
        {
            (TomographyCamera!.Material, TomographyCamera.Mesh, TomographyCamera.RenderTexture) = (null, null, null);
            TomographyCamera.SceneObject.Active = false;
        }
        _renderTexture?.Return();
        _renderTexture = null;
        _loaded?.Dispose();
        _loaded = null;
    }
}
