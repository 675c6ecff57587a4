namespace Ostrel;

/// <summary>A clipping panel whose content fades towards the edges. Widths are in points; 0 leaves an edge sharp.</summary>
public class FadeClippingPanel : ClippingPanel
{
    private static readonly PropertyId FadeTop = "_FadeTop";
    private static readonly PropertyId FadeBottom = "_FadeBottom";
    private static readonly PropertyId FadeLeft = "_FadeLeft";
    private static readonly PropertyId FadeRight = "_FadeRight";

    private Material? _material;

    /// <summary>Without one the content is shown as it is.</summary>
    public Shader? fadeShader { get; set; } = Shader.Find("fade-edges");

    public float topFade { get; set; }
    public float bottomFade { get; set; }
    public float leftFade { get; set; }
    public float rightFade { get; set; }

    /// <summary>The shader knows both edges.</summary>
    public bool hasVertical { get; private set; }
    public bool hasHorizontal { get; private set; }

    public Material? material
    {
        get
        {
            if (_material != null || fadeShader == null)
                return _material;
            _material = new Material(fadeShader);
            hasVertical = _material.Has(FadeTop) && _material.Has(FadeBottom);
            hasHorizontal = _material.Has(FadeLeft) && _material.Has(FadeRight);
            return _material;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (clippingCamera!.Clear, clippingCamera.Background, clippingCamera.LaysOver) = (Clear.Color, new(0, 0, 0, 0), true);
    }

    protected override void OnImage(Texture source, RenderTarget? target)
    {
        if (material is { } fading)
        {
            if (hasVertical)
            {
                fading.Set(FadeTop, topFade * PixelScale / source.Height);
                fading.Set(FadeBottom, bottomFade * PixelScale / source.Height);
            }

            if (hasHorizontal)
            {
                fading.Set(FadeLeft, leftFade * PixelScale / source.Width);
                fading.Set(FadeRight, rightFade * PixelScale / source.Width);
            }
        }

        Gpu.Copy(source, target, _material);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _material?.Dispose();
    }
}
