using System.Numerics;

namespace Ostrel;

/// <summary>Fits pictures into controls, and names those that stand in for pictures which are still loading.</summary>
public static class ScalerHelper
{
    /// <summary>Sets which part of its texture a sprite shows, and how large it is.</summary>
    /// <param name="sprite">Its picture's rectangle is 1 wide and 1 high.</param>
    /// <param name="textureSize">In pixels, as the next one.</param>
    /// <param name="modeProgress">From 0 to 1, for the modes that lead from one form to another.</param>
    public static void Scale(ScaleMode scaleMode, SpriteBase? sprite, Vector2 textureSize, Vector2 controlSize, float modeProgress, float pixelScale)
    {
        if (sprite?.Material == null && sprite?.ActualMaterial == null)
            return;
        if (textureSize == Vector2.Zero || !(controlSize.X > 0 && controlSize.Y > 0))
            return;
        if (Fit(scaleMode, textureSize, controlSize, modeProgress) is { } fit)
        {
            (sprite.UvLeft, sprite.UvTop, sprite.UvSize) = (fit.Origin.X, fit.Origin.Y, fit.Texture);
            (sprite.Anchor[0], sprite.Anchor[1]) = (AnchorRule.CENTER, AnchorRule.CENTER);
            sprite.DesignSize = fit.Design / pixelScale;
        }

        sprite.UpdateMesh();
    }

    /// <summary>Lets a sprite cover a control with the middle of its texture.</summary>
    /// <param name="controlSize">In pixels, as the texture's.</param>
    /// <param name="zoom">More than 1 shows less than would fit.</param>
    public static void Fill(SpriteBase sprite, Vector2 textureSize, Vector2 controlSize, float zoom, float pixelScale)
    {
        if (textureSize == Vector2.Zero || !(controlSize.X > 0 && controlSize.Y > 0))
            return;
        var pixels = textureSize / controlSize;
        var window = pixels / Math.Min(pixels.X, pixels.Y) * zoom;
        (sprite.UvLeft, sprite.UvTop, sprite.UvSize) = ((window.X - 1) / 2, (window.Y - 1) / 2, window);
        (sprite.Anchor[0], sprite.Anchor[1]) = (AnchorRule.CENTER, AnchorRule.CENTER);
        sprite.DesignSize = controlSize / pixelScale;
        sprite.UpdateMesh();
    }

    /// <param name="maxSize">The larger side of the picture that is awaited, in pixels.</param>
    public static string DummyResourcePath(float maxSize) => "Textures/Gallery/dummy_" + maxSize switch
    {
        < 158 => "142",
        < 320 => "210",
        < 768 => "480",
        _ => "1024",
    };

    // The texture's size is given in widths of what is shown of it.
    private static (Vector2 Origin, Vector2 Texture, Vector2 Design)? Fit(ScaleMode mode, Vector2 texture, Vector2 control, float progress)
    {
        var pixels = texture / control;
        var (least, most) = (Math.Min(pixels.X, pixels.Y), Math.Max(pixels.X, pixels.Y));
        var fill = pixels / least;
        return mode switch
        {
            ScaleMode.SCALE_FILL => (Vector2.Zero, Vector2.One, texture),
            ScaleMode.ASPECT_FILL => ((fill - Vector2.One) / 2, fill, control),
            ScaleMode.ASPECT_FIT => (Vector2.Zero, Vector2.One, texture / most),
            ScaleMode.ASPECT_FILL_TO_FIT => ToFit(fill),
            ScaleMode.ASPECT_FILL_TO_FIT_CALINFO => ToFit(fill * (1.1f - (0.1f * progress))),
            ScaleMode.ASPECT_FILLPIXELPERF => ((pixels - Vector2.One) / 2, pixels, control),
            ScaleMode.ASPECT_FILLPIXELPERF_TO_FIT => ToFit(pixels),
            _ => null,
        };

        (Vector2 Origin, Vector2 Texture, Vector2 Design) ToFit(Vector2 from) =>
            ((from - Vector2.One) / 2 * (1 - progress), Vector2.Lerp(from, Vector2.One, progress), texture / Vector2.Lerp(pixels, new(most), progress));
    }
}
