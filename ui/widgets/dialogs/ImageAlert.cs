using System.Numerics;

namespace Ostrel;

/// <summary>A dialog with a picture: above the texts in an upright window, at their left in a wide one.</summary>
/// <remarks>The picture belongs to the dialog and ends with its closing, wherever it came from.</remarks>
public sealed class ImageAlert : Alert
{
    /// <summary>Of the picture's side, in points; the whole box is at most twice as long.</summary>
    private const float PreferedImageSize = 420;
    private const float PreferedAspect = 2;

    private Texture? _imageTexture;
    private string? _imagePath;

    // Set by the template.
    public CroppedSprite? Picture { get; set; }

    /// <summary>Holds title, message and buttons.</summary>
    public Control? TextControl { get; set; }

    public Texture? ImageTexture
    {
        get => _imageTexture;
        set
        {
            if (value == _imageTexture)
                return;
            _imageTexture?.Dispose();
            _imageTexture = value;
            if (value != null)
                Picture?.SetTexture(value);
        }
    }

    /// <summary>A file. What comes after the dialog has closed, or has another picture, is thrown away.</summary>
    public string? ImagePath
    {
        get => _imagePath;
        set
        {
            if (value == _imagePath)
                return;
            _imagePath = value;
            ImageTexture = null;
            if (string.IsNullOrEmpty(value))
                return;
            TextureLoader.LoadTextureDirect(Utils.AddFileScheme(value), texture =>
            {
                if (this.IsAlive() && _imagePath == value)
                    ImageTexture = texture;
                else
                    texture?.Dispose();
            });
        }
    }

    protected override Vector2 TextRoom => Device.IsPortrait ? FittedSize - new Vector2(0, Side) : FittedSize - new Vector2(Side, 0);

    // Of the picture, which is a square.
    private float Side => Device.IsPortrait ? FittedSize.X : FittedSize.Y;

    protected override Vector2 BoxFor(Vector2 texts)
    {
        if (Device.IsPortrait)
            return new(FittedSize.X, Side + texts.Y);

        // The message begins below its title; what is left over lies above the buttons.
        if (AlertText != null)
            AlertText.BorderMin += new Vector2(0, Math.Max(0, FittedSize.Y - texts.Y));
        return FittedSize;
    }

    protected override void SetAlertBoxSizes(float boxMaxX, float boxMaxY, float borderX, float borderY)
    {
        var room = Size(inPoints: true) - (2 * new Vector2(borderX, borderY));
        var isUpright = Device.IsPortrait;
        var side = WholePixel(Math.Min(PreferedImageSize, isUpright ? Math.Min(room.X, room.Y / PreferedAspect) : Math.Min(room.Y, room.X / PreferedAspect)));
        base.SetAlertBoxSizes(isUpright ? side : PreferedAspect * side, isUpright ? PreferedAspect * side : side, borderX, borderY);
    }

    protected override void UpdateLayout()
    {
        // Without a title it is hidden, but its room stays.
        CancelButton?.SetActive(!string.IsNullOrEmpty(CancelTitle));
        base.UpdateLayout();
        if (Picture == null || TextControl == null)
            return;
        Picture.DesignSize = new(Side - (2 * Picture.BorderMin.X));
        (TextControl.BorderMin, TextControl.BorderMax) = Device.IsPortrait ? (Vector2.Zero, new(0, Side)) : (new Vector2(Side, 0), Vector2.Zero);
    }

    protected override void DidClose()
    {
        (ImagePath, ImageTexture) = (null, null);
        base.DidClose();
    }

    protected override void OnDestroy()
    {
        (_imagePath, ImageTexture) = (null, null);
        base.OnDestroy();
    }
}
