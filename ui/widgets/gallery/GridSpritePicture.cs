using System.Numerics;

namespace Ostrel.Interface.Gallery;

/// <summary>Shows a texture held in memory, which belongs to the cell from then on.</summary>
public sealed class GridSpritePicture : GridPicture
{
    private const float Nothing = 1e-10f;
    private const float FadeSeconds = 0.2f;

    private readonly AnimatedFloat _fade = new();
    private Vector2 _lastSize;
    private bool _needScale;
    private string _imageId = "";

    // Set by the template.
    public Sprite Image { get; set; } = null!;
    public ScaleMode ScaleMode { get; set; } = ScaleMode.ASPECT_FILL;

    /// <summary>A cell of a grid: its picture fades in, and takes the place of the one before for good.</summary>
    public bool IsThumbnail { get; set; }

    /// <summary>Of the texture, in pixels.</summary>
    public Vector2 ImageSize { get; private set; }
    public Texture? Texture { get; private set; }
    public float ModeProgress { get; private set; }

    public override string ImageId => _imageId;

    public override float Progress
    {
        set
        {
            if (value != ModeProgress)
                (ModeProgress, _needScale) = (value, true);
        }
    }

    public void Init(string imageId, Texture? texture)
    {
        if (texture == null)
            return;
        if (IsThumbnail && texture != Texture)
        {
            Texture?.Dispose();
            _fade.StartAnimation(1, 0, Curve.Linear, FadeSeconds);
            Image.Alpha = 0;
        }

        (_imageId, Texture, ImageSize, _needScale) = (imageId, texture, new(texture.Width, texture.Height), true);
        Image.SetTexture(texture, sync: true);
    }

    /// <summary>Shows nothing any more. The texture belongs to the caller again.</summary>
    public Texture? Release()
    {
        var texture = Texture;
        (_imageId, Texture, ImageSize) = ("", null, Vector2.Zero);
        return texture;
    }

    public override void SetSize(Vector2 size) => (DesignSize, _needScale) = (size, true);

    public override void OnLayout()
    {
        base.OnLayout();
        var points = Size(inPoints: true);
        if ((points - _lastSize).LengthSquared() >= Nothing)
            (_lastSize, _needScale) = (points, true);

        if (_needScale && Texture != null)
        {
            _needScale = false;
            ScalerHelper.Scale(ScaleMode, Image, ImageSize, PixelSize, ModeProgress, PixelScale);
            ImageReady?.Invoke();
        }

        if (_fade.Processing)
            Image.Alpha = _fade.Update(Clock.Delta);
        Image?.SetActive(Texture != null);
    }

    protected override void OnDestroy()
    {
        Release()?.Dispose();
        base.OnDestroy();
    }
}
