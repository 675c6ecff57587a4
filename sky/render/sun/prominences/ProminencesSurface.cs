namespace Ostrel.Sky;

/// <summary>Arcs of glowing gas at the limb of a star. They appear once the star is large enough on the screen.</summary>
public class ProminencesSurface : FadingSurface
{
    private const int FirstQueue = 2000, QueuesPerBody = 10;

    // Of half the picture's height: the radius at which they begin, and the way to their full strength.
    private const float FirstSize = 0.1f, SizeRange = 0.35f;
    private const float RadiiPerUnit = 0.1f;

    private static readonly PropertyId _distanceFadeId = "_DistanceFade", _fadeColorId = "_FadeColor";

    private bool _prominenceShouldBeActive;

    /// <summary>Set in the template.</summary>
    public int RenderQueueOffset { get; set; }
    public TemplateResourceLoaderObject TemplateLoader { get; set; } = null!;

    public override bool IsReady => TemplateLoader.IsReady();

    /// <summary>Once loaded.</summary>
    protected ProManager? Pro { get; private set; }

    public override void ConfigureLoader() => TemplateLoader.LoadingComplete = LoadingComplete;
    public override void LoadResources() => TemplateLoader.LoadResources();
    public override void UnloadResources() => TemplateLoader.UnloadResources();
    public override void UpdateTransformation() { }
    public override void UpdateFadeColor(Color color) => Pro?.Material.Set(_fadeColorId, color);

    public void LoadingComplete(int lod)
    {
        Pro = TemplateLoader.LodInstance?.Get<ProManager>();
        if (Pro == null)
            return;
        Pro.ItemsScale = RadiiPerUnit;
        UpdateMaterial();
    }

    public override void UpdateMaterial()
    {
        if (!Pro.IsAlive())
            return;
        // Nor does anybody before a bright sky.
        var sky = SkyBehind.Atmosphere is { } air ? air.BrightnessScale * (1 - air.Totality) : 0;
        var share = Fade() * LeftInEclipse(SunSurface.SunIntensity) * (1 - sky);
        Pro!.Color = new Color(MainColor.R * share, MainColor.G * share, MainColor.B * share, MainColor.A * share);
        ApplyKeywords(Pro.Material);
    }

    /// <param name="radius">Of the star, as a share of half the picture's height.</param>
    public static float Strength(float radius) => Math.Clamp((radius - FirstSize) / SizeRange, 0, 1);

    /// <summary>Beside the last thread of the disc nobody sees them, so an eclipse shows them when it is total.</summary>
    /// <param name="freeShare">Of the disc.</param>
    public static float LeftInEclipse(float freeShare) =>
        Math.Max(1 - SunSurface.LastHalfMinute(freeShare), Math.Clamp((freeShare - 0.97f) / 0.03f, 0, 1));

    protected override void OnUpdate()
    {
        if (!IsReady || !Pro.IsAlive())
            return;
        if (Pro!.SceneObject.Active != _prominenceShouldBeActive)
            Pro.SceneObject.Active = _prominenceShouldBeActive;
        UpdateMaterial();
    }

    protected override void OnEnable()
    {
        if (BaseBody == null)
            return;
        BaseBody.EventMainSurfaceWillRender += OnMainSurfaceWillRender;
        BaseBody.EventTransparentSort += OnTransparentSorted;
    }

    protected override void OnDisable()
    {
        if (BaseBody == null)
            return;
        BaseBody.EventMainSurfaceWillRender -= OnMainSurfaceWillRender;
        BaseBody.EventTransparentSort -= OnTransparentSorted;
    }

    private void OnMainSurfaceWillRender(WillRenderInfo info)
    {
        if (!IsReady || !Pro.IsAlive())
            return;
        var strength = Strength(info.VerticalScreenSize);
        _prominenceShouldBeActive = strength > 0;
        Pro!.Material.Set(_distanceFadeId, strength);
    }

    private void OnTransparentSorted(TransparentOrderInfo info)
    {
        if (Pro.IsAlive())
            Pro!.Material.Queue = FirstQueue + RenderQueueOffset + (QueuesPerBody * info.Order);
    }
}
