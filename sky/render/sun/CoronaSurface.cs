/*
 * Keeps a star's corona up to date with two materials: one generates the picture, the other shows
 * it on the planes. OnEnable subscribes to the body's events, creates what is missing and updates
 * at once; after that, OnUpdate renders the picture and hands it to the planes in each frame. The
 * body's events adjust the planes for a faked distance and for their place among transparent
 * things. OnDisable gives back the picture but keeps both materials for the next enable.
 */
using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The corona of a star: a picture of its light, drawn anew in each frame, on planes through the star's middle that stand in all directions.</summary>
public partial class CoronaSurface : FadingSurface
{
    private const int FirstQueue = 2001, QueuesPerBody = 10;

    // The shader has faded it until then: a small Sun dazzles too much.
    private const float SmallestPixels = 80;

    private static readonly PropertyId _mainTexId = "_MainTex", _maskTexId = "_MaskTex",
        _colorId = "_Color", _worldPositionId = "_WorldPosition", _fadePowerId = "_FadePower",
        _clipPowerId = "_ClipPower", _fadeColorId = "_FadeColor", _phaseId = "_Phase";

    private Material? _planesMaterial;
    private Material? _coronaMaterial;

    /// <summary>Set in the template. The first corona decides about the planes of all.</summary>
    public int Seed { get; set; }
    public int PlaneCount { get; set; } = 8;
    public float Radius { get; set; } = 1;
    public float FadePower { get; set; } = 2;
    public float ClipPower { get; set; } = 2;
    public Mesh? RingMesh { get; set; }
    public Texture? NoiseTexture { get; set; }
    public Texture? MaskTexture { get; set; }
    public int Resolution { get; set; } = 1024;

    public override void UpdateTransformation() { }

    public override void UpdateMaterial()
    {
        if (_planesMaterial is not { } material || MeshRenderer == null)
            return;
        // At 80 pixels or less the planes are off, and the return below also saves drawing the
        // picture.
        MeshRenderer.Enabled = Viewer.PixelSize(SolarObject, TimeData.Jd) > SmallestPixels;
        if (!MeshRenderer.Enabled)
            return;
        RenderCorona();
        var share = Fade();
        material.Set(_mainTexId, _coronaTexture);
        // Alpha is scaled along with the colours: a share of 0.5 turns (1, 0.8, 0.6, 1) into (0.5,
        // 0.4, 0.3, 0.5).
        material.Set(_colorId, new Color(MainColor.R * share, MainColor.G * share, MainColor.B * share, MainColor.A * share));
        material.Set(_worldPositionId, new Vector4(SceneObject.Position, 0));
        material.Set(_fadePowerId, FadePower);
        material.Set(_clipPowerId, ClipPower);
        ApplyKeywords(material);
    }

    public override void UpdateFadeColor(Color color) => _planesMaterial?.Set(_fadeColorId, color);

    protected override void OnEnable()
    {
        // Without a body there is nothing to subscribe to; OnDisable makes the same test, so that
        // both calls match.
        if (BaseBody == null)
            return;
        BaseBody.EventMainSurfaceWillRender += OnMainSurfaceWillRender;
        BaseBody.EventTransparentSort += OnTransparentSorted;
        _planesMaterial ??= new Material(Shader.Find("Ostrel/CoronaPlanes"));
        if (_coronaMaterial == null)
        {
            _coronaMaterial = new Material(Shader.Find("Ostrel/CoronaGenerator"));
            // Noise and mask are read only here, so they must be set before the first enable;
            // MainColor is read at each update and may change at any time.
            _coronaMaterial.Set(_mainTexId, NoiseTexture);
            _coronaMaterial.Set(_maskTexId, MaskTexture);
        }
        MeshRenderer ??= SceneObject.Add<MeshRenderer>();
        (MeshRenderer.SharedMaterial, MeshRenderer.Mesh) = (_planesMaterial, _planeMesh ??= CreateMesh());
        UpdateMaterial();
    }

    protected override void OnUpdate() => UpdateMaterial();

    protected override void OnDisable()
    {
        if (BaseBody == null)
            return;
        BaseBody.EventMainSurfaceWillRender -= OnMainSurfaceWillRender;
        BaseBody.EventTransparentSort -= OnTransparentSorted;
        // The planes let go of the picture before it is returned, so that they don't hold a target
        // that is no longer theirs.
        _planesMaterial?.Set(_mainTexId, (Texture?)null);
        _coronaTexture?.Return();
        _coronaTexture = null;
    }

    protected override void OnDestroy()
    {
        // The plane mesh is left alone here, because other coronas may still draw with it.
        _coronaMaterial?.Dispose();
        _planesMaterial?.Dispose();
    }

    private void OnMainSurfaceWillRender(WillRenderInfo info)
    {
        if (_planesMaterial is { } material && BaseBody.BodyObject.UseFakeDistance)
            NewStarSurface.EnlargeSmall(this, material, info);
    }

    private void OnTransparentSorted(TransparentOrderInfo info)
    {
        // Each body gets ten queue numbers of its own: order 0 gives 2001, order 3 gives 2031.
        if (_planesMaterial is { } material)
            material.Queue = FirstQueue + (QueuesPerBody * info.Order);
    }
}
