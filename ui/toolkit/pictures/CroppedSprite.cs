using System.Numerics;

namespace Ostrel;

/// <summary>Shows the middle of a picture, cut to the control's shape, in its child "Sprite".</summary>
public class CroppedSprite : Control
{
    private const float Nothing = 1e-10f;

    private CropMode _lastCropMode;
    private bool _cropRequired = true;
    private Vector2 _prevSize;

    /// <summary>How many times too wide the picture is stored.</summary>
    public float TextureAspect { get; set; } = 1;

    public CropMode CropMode { get; set; }

    // It may get its picture before it is first seen.
    private SpriteBase? Picture => field ??= this.GetChild<SpriteBase>("Sprite");

    /// <summary>Of what is shown, in points.</summary>
    public Vector2 ImageSize => Picture?.DesignSize ?? Vector2.Zero;

    public void SetTexture(string folder, string name)
    {
        _cropRequired = true;
        Picture?.SetTexture(folder, name);
    }

    public void SetTexture(Texture? texture)
    {
        _cropRequired = true;
        Picture?.SetTexture(texture);
    }

    public override void OnLayout()
    {
        var points = Size(inPoints: true);
        if ((points - _prevSize).LengthSquared() >= Nothing || CropMode != _lastCropMode)
            (_cropRequired, _prevSize) = (true, points);
        if (!_cropRequired || Picture?.RealTex is not { } texture || points.X <= 0 || points.Y <= 0)
            return;
        Crop(Picture, points, new(texture.Width / TextureAspect, texture.Height));
        (_cropRequired, _lastCropMode) = (false, CropMode);
    }

    /// <summary>The part of the picture that is seen, in its pixels, and the size in points at which it is shown.</summary>
    internal static (Vector2 Window, Vector2 Size) Fit(CropMode mode, Vector2 control, Vector2 picture, float pixelScale)
    {
        var pictureAspect = picture.X / picture.Y;
        switch (mode)
        {
            case CropMode.CropAll:
                var ratio = picture / (pixelScale * control);
                if (Math.Min(ratio.X, ratio.Y) >= 1)
                    return (Vector2.Min(picture, pixelScale * control), control);
                return (ratio.X > ratio.Y ? new(picture.Y * control.X / control.Y, picture.Y) : new(picture.X, picture.X * control.Y / control.X), control);
            case CropMode.CropX:
                var width = Math.Min(control.X, control.Y * pictureAspect);
                return (new(picture.Y * width / control.Y, picture.Y), control with { X = width });
            case CropMode.CropY:
                var height = Math.Min(control.Y, control.X / pictureAspect);
                return (new(picture.X, picture.X * height / control.X), control with { Y = height });
            case CropMode.HorizontalBanner:
                return (control / Math.Max(control.Y / picture.Y, control.X / picture.X), control);
            default:
                return default;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();

        // Its rectangle is given in shares of the picture.
        if (Picture != null)
            Picture.UvSize = Vector2.One;
    }

    private void Crop(SpriteBase sprite, Vector2 points, Vector2 picture)
    {
        var (window, shown) = Fit(CropMode, points, picture, PixelScale);
        var share = window / picture;
        (sprite.UvLeft, sprite.UvWidth) = ((1 - share.X) / 2, share.X);
        (sprite.UvTop, sprite.UvHeight) = ((1 - share.Y) / 2, share.Y);
        sprite.DesignSize = shown;
        sprite.UpdateMesh();
    }
}
