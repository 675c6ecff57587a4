namespace Ostrel.Sky;

/// <summary>Arcs of glowing gas at the limb of a star. They are there when the star is large enough to show them.</summary>
public class ProminencesSurface : FadingSurface
{
    private const int FirstQueue = 2000, QueuesPerBody = 10;
    private const float ItemsScale = 0.1f;

    // Radius of the star as a share of half the picture's height, where they begin, and over which they grow to their full light.
    private const float FirstSize = 0.1f, FadeSize = 0.35f;

    private static readonly PropertyId DistanceFadeId = "_DistanceFade", FadeColorId = "_FadeColor";

    private TemplateResourceLoaderObject? _loader;
    private bool prominenceShouldBeActive;

    /// <summary>Set in the template.</summary>
    public int RenderQueueOffset { get; set; }
    public ProManager? pro { get; private set; }

    public override bool IsReady => templateLoader?.IsReady() ?? false;

    protected TemplateResourceLoaderObject? templateLoader => _loader ??= SceneObject.Get<TemplateResourceLoaderObject>();

    /// <summary>How much of their light a star of that size shows.</summary>
    public static float ShareAt(float verticalScreenSize) => Math.Clamp((verticalScreenSize - FirstSize) / FadeSize, 0, 1);

    public override void ConfigureLoader()
    {
        if (templateLoader is { } loader) loader.LoadingComplete = LoadingComplete;
    }

    public override void LoadResources() => templateLoader?.LoadResources();

    public override void UnloadResources()
    {
        templateLoader?.UnloadResources();
        pro = null;
    }

    public override void UpdateTransformation() { }

    public override void UpdateMaterial()
    {
        if (pro is not { material: { } material } manager) return;
        var share = Fade();
        manager.color = new Color(mainColor.R * share, mainColor.G * share, mainColor.B * share, mainColor.A * share);
        ApplyKeywords(material);
    }

    public override void UpdateFadeColor(Color color) => pro?.material?.Set(FadeColorId, color);

    protected override void OnEnable()
    {
        if (baseBody == null) return;
        baseBody.eventMainSurfaceWillRender += OnMainSurfaceWillRender;
        baseBody.eventTransparentSort += OnTransparentSorted;
    }

    protected override void OnDisable()
    {
        if (baseBody == null) return;
        baseBody.eventMainSurfaceWillRender -= OnMainSurfaceWillRender;
        baseBody.eventTransparentSort -= OnTransparentSorted;
    }

    protected override void OnUpdate()
    {
        if (!IsReady || pro == null) return;
        if (pro.SceneObject.Active != prominenceShouldBeActive) pro.SceneObject.Active = prominenceShouldBeActive;
        UpdateMaterial();
    }

    private void LoadingComplete(int lod)
    {
        if (!this.IsAlive() || templateLoader?.LodInstance is not { } made) return;
        made.SetLayer(SceneObject.Layer);
        pro = made.Get<ProManager>();
        if (pro == null) return;
        pro.ItemsScale = ItemsScale;
        UpdateMaterial();
    }

    private void OnMainSurfaceWillRender(WillRenderInfo info)
    {
        if (!IsReady || pro == null) return;
        var share = ShareAt(info.verticalScreenSize);
        prominenceShouldBeActive = share > 0;
        pro.material?.Set(DistanceFadeId, share);
    }

    private void OnTransparentSorted(TransparentOrderInfo info)
    {
        if (pro?.material is { } material) material.Queue = FirstQueue + RenderQueueOffset + (QueuesPerBody * info.order);
    }
}
