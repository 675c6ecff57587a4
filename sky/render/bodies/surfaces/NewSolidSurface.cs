namespace Ostrel.Sky;

/// <summary>A ground with softly coloured twilight and a rim of air. It tells the other layers of its body how each camera sees it.</summary>
public partial class NewSolidSurface : SolidSurface
{
    private static readonly PropertyId _colorId = "_Color";
    private static readonly PropertyId _lightingLutId = "_LightingLut";
    private static readonly PropertyId _powerId = "_Power";
    private static readonly PropertyId _densityId = "_Density";
    private static readonly PropertyId _rimColorId = "_RimColor";

    private readonly WillRenderInfo _info = new();

    /// <summary>Set in the template: how narrow and how strong the rim is.</summary>
    public float Power { get; set; } = 3;
    public float Density { get; set; } = 10;
    public Color RimColor { get; set; }

    /// <summary>From the middle of the night, 0, to the middle of the day.</summary>
    public ColorGradient LightingColor { get; set; } = new((0.5f, new(0, 0, 0)), (1, new(1, 1, 1)));
    public ColorGradient? ShadowColor { get; set; }
    protected Texture? LightingLut { get; private set; }
    protected Texture? ShadowLut { get; private set; }

    public void RegenerateLightingLut()
    {
        LightingLut?.Dispose();
        LightingLut = LightingColor.ToTexture("lighting");
    }

    public void RegenerateShadowLut()
    {
        ShadowLut?.Dispose();
        ShadowLut = ShadowColor?.ToTexture("shadow", whiteEnd: true);
    }

    public override void LoadingComplete(int lod)
    {
        base.LoadingComplete(lod);
        if (!this.IsAlive() || LoadedMaterial is not { } material)
            return;
        if (LightingLut == null)
            RegenerateLightingLut();
        material.Set(_lightingLutId, LightingLut);
        material.Set(_powerId, Power);
        material.Set(_densityId, Density);
        material.Set(_rimColorId, RimColor);
        BaseBody.RaiseMainSurfaceLoadingComplete(lod, this);
    }

    // The flight to another object doesn't fade this layer.
    public override void UpdateMaterial()
    {
        base.UpdateMaterial();
        LoadedMaterial?.Set(_colorId, Lit(MainColor with { A = MainColor.A * Opacity }));
    }

    protected override void OnBeforeDraw(Camera camera) => WillRender(camera);

    public override void WillRender(Camera camera)
    {
        if (BaseBody == null)
            return;
        _info.Take(camera, SceneObject);
        BaseBody.RaiseMainSurfaceWillRender(_info);
    }

    protected override void Ended()
    {
        LightingLut?.Dispose();
        ShadowLut?.Dispose();
        base.Ended();
    }
}
