namespace Ostrel;

/// <summary>A dialog with a picture: above the texts in an upright window, at their left in a wide one.</summary>
/// <remarks>The picture belongs to the dialog and ends with its closing, wherever it came from.</remarks>
public sealed partial class ImageAlert : Alert
{
    private Texture? _imageTexture;
    private string? _imagePath;

    public Texture? ImageTexture
    {
        get => _imageTexture;
        set
        {
            if (value == _imageTexture)
                return;
            _imageTexture?.Dispose();
            _imageTexture = value;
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

    protected override void DidClose()
    {
        (ImagePath, ImageTexture) = (null, null);
        base.DidClose();
    }

    protected override void OnDestroy()
    {
        ImageTexture = null;
        base.OnDestroy();
    }
}
