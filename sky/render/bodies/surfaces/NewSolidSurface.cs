namespace Ostrel.Sky;

/// <summary>A ground with softly coloured twilight and a rim of air. It tells the other layers of its body how each camera sees it.</summary>
public partial class NewSolidSurface : SolidSurface
{
    private static readonly PropertyId ColorId = "_Color";
    private static readonly PropertyId LightingLutId = "_LightingLut";
    private static readonly PropertyId PowerId = "_Power";
    private static readonly PropertyId DensityId = "_Density";
    private static readonly PropertyId RimColorId = "_RimColor";

    private readonly WillRenderInfo info = new();

    /// <summary>Set in the template: how narrow and how strong the rim is.</summary>
    public float Power { get; set; } = 3;
    public float Density { get; set; } = 10;
    public Color RimColor { get; set; }

    /// <summary>From the middle of the night, 0, to the middle of the day.</summary>
    public ColorGradient lightingColor { get; set; } = new((0.5f, new(0, 0, 0)), (1, new(1, 1, 1)));
    public ColorGradient? shadowColor { get; set; }
    protected Texture? lightingLut { get; private set; }
    protected Texture? shadowLut { get; private set; }

    public void RegenerateLightingLut()
    {
        lightingLut?.Dispose();
        lightingLut = lightingColor.ToTexture("lighting");
    }

    public void RegenerateShadowLut()
    {
        shadowLut?.Dispose();
        shadowLut = shadowColor?.ToTexture("shadow", whiteEnd: true);
    }

    public override void LoadingComplete(int lod)
    {
        base.LoadingComplete(lod);
        if (!this.IsAlive() || LoadedMaterial is not { } material)
            return;
        if (lightingLut == null)
            RegenerateLightingLut();
        material.Set(LightingLutId, lightingLut);
        material.Set(PowerId, Power);
        material.Set(DensityId, Density);
        material.Set(RimColorId, RimColor);
        baseBody.RaiseMainSurfaceLoadingComplete(lod, this);
    }

    // The flight to another object doesn't fade this layer.
    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        LoadedMaterial?.Set(ColorId, Lit(mainColor with { A = mainColor.A * opacity }));
    }

    protected override void OnBeforeDraw(Camera camera) => WillRender(camera);

    public override void WillRender(Camera camera)
    {
        if (baseBody == null)
            return;
        info.Take(camera, SceneObject);
        baseBody.RaiseMainSurfaceWillRender(info);
    }

    protected override void Ended()
    {
        lightingLut?.Dispose();
        shadowLut?.Dispose();
        base.Ended();
    }
}
