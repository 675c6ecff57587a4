/*
 * Passes the camera's image through a shader that fades its edges. OnCreate makes the camera clear
 * to a transparent colour, and OnImage sets the fade widths anew before it copies each image. The
 * material is built when first read, and the panel owns it until OnDestroy.
 */
namespace Ostrel;

/// <summary>A clipping panel whose content fades towards the edges. Widths are in points; 0 leaves an edge sharp.</summary>
public class FadeClippingPanel : ClippingPanel
{
    private static readonly PropertyId _fadeTop = "_FadeTop";
    private static readonly PropertyId _fadeBottom = "_FadeBottom";
    private static readonly PropertyId _fadeLeft = "_FadeLeft";
    private static readonly PropertyId _fadeRight = "_FadeRight";

    private Material? _material;

    /// <summary>Without one the content is shown as it is.</summary>
    public Shader? FadeShader { get; set; } = Shader.Find("fade-edges");

    public float TopFade { get; set; }
    public float BottomFade { get; set; }
    public float LeftFade { get; set; }
    public float RightFade { get; set; }

    /// <summary>The shader knows both edges.</summary>
    public bool HasVertical { get; private set; }
    /// <summary>
    /// Like HasVertical, it stays false until Material has been read with a shader set.
    /// </summary>
    public bool HasHorizontal { get; private set; }

    public Material? Material
    {
        get
        {
            // Once the material exists, a different FadeShader has no effect.
            if (_material != null || FadeShader == null)
                return _material;
            _material = new Material(FadeShader);
            HasVertical = _material.Has(_fadeTop) && _material.Has(_fadeBottom);
            HasHorizontal = _material.Has(_fadeLeft) && _material.Has(_fadeRight);
            return _material;
        }
    }

    protected override void OnCreate()
    {
        // The base creates ClippingCamera, so it must run first.
        base.OnCreate();
        (ClippingCamera!.Clear, ClippingCamera.Background, ClippingCamera.LaysOver) = (Clear.Color, new(0, 0, 0, 0), true);
    }

    protected override void OnImage(Texture source, RenderTarget? target)
    {
        if (Material is { } fading)
        {
            if (HasVertical)
            {
                // Points become a share of the image: 20 points at a scale of 2 in 400 pixels give
                // 0.1.
                fading.Set(_fadeTop, TopFade * PixelScale / source.Height);
                fading.Set(_fadeBottom, BottomFade * PixelScale / source.Height);
            }

            if (HasHorizontal)
            {
                fading.Set(_fadeLeft, LeftFade * PixelScale / source.Width);
                fading.Set(_fadeRight, RightFade * PixelScale / source.Width);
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
