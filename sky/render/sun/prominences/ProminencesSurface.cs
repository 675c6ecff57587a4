namespace Ostrel.Sky;

/// <summary>Arcs of glowing gas at the limb of a star. They appear once the star is large enough on the screen.</summary>
public class ProminencesSurface : FadingSurface
{
    private const int FirstQueue = 2000, QueuesPerBody = 10;

    // Of half the picture's height: the radius at which they begin, and the way to their full strength.
    private const float FirstSize = 0.1f, SizeRange = 0.35f;
    private const float RadiiPerUnit = 0.1f;

    private static readonly PropertyId DistanceFadeId = "_DistanceFade", FadeColorId = "_FadeColor";

    private bool prominenceShouldBeActive;

    /// <summary>Set in the template.</summary>
    public int RenderQueueOffset { get; set; }
    public TemplateResourceLoaderObject templateLoader { get; set; } = null!;

    public override bool IsReady => templateLoader.IsReady();

    /// <summary>Once loaded.</summary>
    protected ProManager? pro { get; private set; }

    public override void ConfigureLoader() => templateLoader.LoadingComplete = LoadingComplete;
    public override void LoadResources() => templateLoader.LoadResources();
    public override void UnloadResources() => templateLoader.UnloadResources();
    public override void UpdateTransformation() { }
    public override void UpdateFadeColor(Color color) => pro?.material.Set(FadeColorId, color);

    public void LoadingComplete(int lod)
    {
        pro = templateLoader.LodInstance?.Get<ProManager>();
        if (pro == null)
            return;
        pro.ItemsScale = RadiiPerUnit;
        UpdateMaterial();
    }

    public override void UpdateMaterial()
    {
        if (!pro.IsAlive())
            return;
        // Nor does anybody before a bright sky.
        var sky = SkyBehind.Atmosphere is { } air ? air.BrightnessScale * (1 - air.Totality) : 0;
        var share = Fade() * LeftInEclipse(SunSurface.sunIntensity) * (1 - sky);
        pro!.color = new Color(mainColor.R * share, mainColor.G * share, mainColor.B * share, mainColor.A * share);
        ApplyKeywords(pro.material);
    }

    /// <param name="radius">Of the star, as a share of half the picture's height.</param>
    public static float Strength(float radius) => Math.Clamp((radius - FirstSize) / SizeRange, 0, 1);

    /// <summary>Beside the last thread of the disc nobody sees them, so an eclipse shows them when it is total.</summary>
    /// <param name="freeShare">Of the disc.</param>
    public static float LeftInEclipse(float freeShare) =>
        Math.Max(1 - SunSurface.LastHalfMinute(freeShare), Math.Clamp((freeShare - 0.97f) / 0.03f, 0, 1));

    protected override void OnUpdate()
    {
        if (!IsReady || !pro.IsAlive())
            return;
        if (pro!.SceneObject.Active != prominenceShouldBeActive)
            pro.SceneObject.Active = prominenceShouldBeActive;
        UpdateMaterial();
    }

    protected override void OnEnable()
    {
        if (baseBody == null)
            return;
        baseBody.eventMainSurfaceWillRender += OnMainSurfaceWillRender;
        baseBody.eventTransparentSort += OnTransparentSorted;
    }

    protected override void OnDisable()
    {
        if (baseBody == null)
            return;
        baseBody.eventMainSurfaceWillRender -= OnMainSurfaceWillRender;
        baseBody.eventTransparentSort -= OnTransparentSorted;
    }

    private void OnMainSurfaceWillRender(WillRenderInfo info)
    {
        if (!IsReady || !pro.IsAlive())
            return;
        var strength = Strength(info.verticalScreenSize);
        prominenceShouldBeActive = strength > 0;
        pro!.material.Set(DistanceFadeId, strength);
    }

    private void OnTransparentSorted(TransparentOrderInfo info)
    {
        if (pro.IsAlive())
            pro!.material.Queue = FirstQueue + RenderQueueOffset + (QueuesPerBody * info.order);
    }
}
