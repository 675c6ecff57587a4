using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>The ground of texts: the blurred picture that lies behind them, darkened.</summary>
public sealed class SharingGlass : MaskedSprite
{
    private const int Downsample = 8, BlurIterations = 2, GlowIterations = 14;
    private const float BlurSize = 0.01f;

    private const string Shape = "round-16", Atlas = "Textures/Interface/icons@2";

    private RenderTarget? _blurred;

    /// <summary>Lies over it and gives it its shape; from the template.</summary>
    public Sprite9 Shade { get; set; } = null!;

    /// <summary>Blurs the picture that fills the card.</summary>
    /// <param name="isGlow">Only a glow is left of it: behind a whole page a half clear subject would be a stain.</param>
    public void Show(Texture? background, bool isGlow = false)
    {
        Clear();
        _blurred = ServiceInitializer.Instance<Effects>()?.Blur(background, true, Downsample, isGlow ? GlowIterations : BlurIterations, BlurSize, true);
        if (_blurred != null)
            SetTexture(_blurred, sync: true);
    }

    /// <summary>Chooses the part of the picture that lies behind a glass of this size, as far above the lower edge as from the sides.</summary>
    /// <param name="isWhole">It fills the frame: all its corners are round, not only the lower ones.</param>
    public void Fit(Vector2 glass, bool isWhole)
    {
        CutCorners(isWhole);
        if (_blurred == null)
            return;
        (UvSize, var window) = Window(new(_blurred.Width, _blurred.Height), glass);
        (UvLeft, UvTop, UvWidth, UvHeight) = (window.X, window.Y, window.Width, window.Height);
        UpdateMesh();
    }

    public void Clear()
    {
        _blurred?.Return();
        _blurred = null;
    }

    private void CutCorners(bool isWhole)
    {
        Shade.ShowShape(Shape);
        if (!isWhole)
        {
            // The lower half of the shape.
            (Shade.UvTop, Shade.UvHeight, Shade.BorderTop) = (Shade.UvTop + (Shade.UvHeight / 2), Shade.UvHeight / 2, 0);
            Shade.UpdateMesh();
        }

        MaskUvLeft = Shade.UvLeft;
        MaskUvTop = Shade.UvTop;
        MaskUvWidth = Shade.UvWidth;
        MaskUvHeight = Shade.UvHeight;
        MaskUvSize = Shade.UvSize;
        (MaskBorderLeft, MaskBorderRight, MaskBorderTop, MaskBorderBottom) = (Shade.BorderLeft, Shade.BorderRight, Shade.BorderTop, Shade.BorderBottom);
        SetMaskTexture(Resources.Load<Texture>(Atlas));
    }

    /// <summary>All in widths of the card; the window counts from the top. The picture covers the card and is cut evenly.</summary>
    internal static (Vector2 Scale, Rect Window) Window(Vector2 picture, Vector2 glass)
    {
        const float Card = BaseSharing.DefaultSharingSize;
        var scale = picture / Math.Min(picture.X, picture.Y);
        var side = (Card - glass.X) / 2;
        return (scale, new(((scale.X - 1) / 2) + (side / Card), ((scale.Y - 1) / 2) + ((Card - glass.Y - side) / Card), glass.X / Card, glass.Y / Card));
    }
}
