using System.Numerics;

namespace Ostrel.Sky;

/// <summary>The corona of a star: a picture of its light, drawn anew in each frame, on planes through the star's middle that stand in all directions.</summary>
public partial class CoronaSurface : FadingSurface
{
    private const int FirstQueue = 2001, QueuesPerBody = 10;

    // The shader has faded it until then: a small Sun dazzles too much.
    private const float SmallestPixels = 80;

    private static readonly PropertyId MainTexId = "_MainTex", MaskTexId = "_MaskTex",
        ColorId = "_Color", WorldPositionId = "_WorldPosition", FadePowerId = "_FadePower",
        ClipPowerId = "_ClipPower", FadeColorId = "_FadeColor", PhaseId = "_Phase";

    private Material? planesMaterial;
    private Material? coronaMaterial;

    /// <summary>Set in the template. The first corona decides about the planes of all.</summary>
    public int Seed { get; set; }
    public int PlaneCount { get; set; } = 8;
    public float Radius { get; set; } = 1;
    public float FadePower { get; set; } = 2;
    public float ClipPower { get; set; } = 2;
    public Mesh? ringMesh { get; set; }
    public Texture? noiseTexture { get; set; }
    public Texture? maskTexture { get; set; }
    public int Resolution { get; set; } = 1024;

    public override void UpdateTransformation() { }

    public override void UpdateMaterial()
    {
        if (planesMaterial is not { } material || meshRenderer == null)
            return;
        meshRenderer.Enabled = Viewer.PixelSize(solarObject, timeData.Jd) > SmallestPixels;
        if (!meshRenderer.Enabled)
            return;
        RenderCorona();
        var share = Fade();
        material.Set(MainTexId, coronaTexture);
        material.Set(ColorId, new Color(mainColor.R * share, mainColor.G * share, mainColor.B * share, mainColor.A * share));
        material.Set(WorldPositionId, new Vector4(SceneObject.Position, 0));
        material.Set(FadePowerId, FadePower);
        material.Set(ClipPowerId, ClipPower);
        ApplyKeywords(material);
    }

    public override void UpdateFadeColor(Color color) => planesMaterial?.Set(FadeColorId, color);

    protected override void OnEnable()
    {
        if (baseBody == null)
            return;
        baseBody.eventMainSurfaceWillRender += OnMainSurfaceWillRender;
        baseBody.eventTransparentSort += OnTransparentSorted;
        planesMaterial ??= new Material(Shader.Find("Ostrel/CoronaPlanes"));
        if (coronaMaterial == null)
        {
            coronaMaterial = new Material(Shader.Find("Ostrel/CoronaGenerator"));
            coronaMaterial.Set(MainTexId, noiseTexture);
            coronaMaterial.Set(MaskTexId, maskTexture);
        }
        meshRenderer ??= SceneObject.Add<MeshRenderer>();
        (meshRenderer.SharedMaterial, meshRenderer.Mesh) = (planesMaterial, planeMesh ??= CreateMesh());
        UpdateMaterial();
    }

    protected override void OnUpdate() => UpdateMaterial();

    protected override void OnDisable()
    {
        if (baseBody == null)
            return;
        baseBody.eventMainSurfaceWillRender -= OnMainSurfaceWillRender;
        baseBody.eventTransparentSort -= OnTransparentSorted;
        planesMaterial?.Set(MainTexId, (Texture?)null);
        coronaTexture?.Return();
        coronaTexture = null;
    }

    protected override void OnDestroy()
    {
        coronaMaterial?.Dispose();
        planesMaterial?.Dispose();
    }

    private void OnMainSurfaceWillRender(WillRenderInfo info)
    {
        if (planesMaterial is { } material && baseBody.bodyObject.UseFakeDistance)
            NewStarSurface.EnlargeSmall(this, material, info);
    }

    private void OnTransparentSorted(TransparentOrderInfo info)
    {
        if (planesMaterial is { } material)
            material.Queue = FirstQueue + (QueuesPerBody * info.order);
    }
}
