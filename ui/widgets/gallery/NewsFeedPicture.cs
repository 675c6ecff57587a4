using System.Numerics;
using Ostrel.Service.Gallery;

namespace Ostrel.Interface.NewsFeed;

/// <summary>A picture of the gallery by its id: first a grey one, then a small one, then the whole one if it is wanted.</summary>
/// <remarks>What comes for another id, or is replaced, is given back.</remarks>
public class NewsFeedPicture : Control
{
    private const float FullZoom = 1.1f;

    private Texture? _texture;
    private Material? _material;
    private Vector2 _fitted;
    private bool _isThumb = true, _isWhole;

    /// <summary>Shows it; set in the template.</summary>
    public SpriteBase? imageSprite { get; set; }

    /// <summary>Another texture is shown.</summary>
    public event Action? imageUpdated;

    /// <summary>Without it pictures are asked for at once.</summary>
    public Func<bool>? IsReadyToRequestImage { get; set; }

    /// <summary>Gets the id.</summary>
    public Action<string>? OnPictureClick { get; set; }
    public PictureProvider? pictureProvider { get; private set; }
    public MediaItem? mediaItem { get; private set; }

    /// <summary>Pixels of the texture that is shown.</summary>
    public Vector2 ImageSize { get; private set; }

    public string ImageId
    {
        get;
        set
        {
            if (field == value)
                return;
            ResetToDummy();
            (field, _isThumb) = (value, true);
            RequestThumbImage();
        }
    } = "";

    /// <summary>False also asks for the whole picture.</summary>
    public bool IsThumb
    {
        get => _isThumb;
        set
        {
            if (_isThumb == value)
                return;
            _isThumb = value;
            if (!value)
                RequestTexture(ImageId, mediaItem, isThumb: false, ImageUpdate);
        }
    }

    public bool HasMedia => ImageId.Length > 0 && pictureProvider?.mediaData(ImageId) != null;
    public virtual Material? ImageMaterial => _material ??= PictureProvider.ImageMaterial();

    public void Initialize(PictureProvider provider, string imageId, MediaItem? item)
    {
        (pictureProvider, mediaItem) = (provider, item ?? mediaItem);
        ImageId = imageId;
    }

    public void RequestThumbImage()
    {
        if (IsReadyToRequestImage?.Invoke() != false)
            RequestTexture(ImageId, mediaItem, isThumb: true, ThumbUpdate);
    }

    public override void OnClick(Vector2 pos) => OnPictureClick?.Invoke(ImageId);

    public override void OnLayout()
    {
        base.OnLayout();
        if (_fitted != size)
            Fit();
    }

    protected virtual void RequestTexture(string imageId, MediaItem? item, bool isThumb, Action<string, Texture?> textureUpdate)
    {
        if (imageId.Length > 0)
            pictureProvider?.GetTextureByMediaId(imageId, isThumb, textureUpdate, item);
    }

    protected virtual Material? DummyMaterial(bool isThumb) => pictureProvider?.DummyMaterial(isThumb);

    // For those who decorate the picture.
    protected virtual void DummyPostEffect() { }
    protected virtual void ImagePostEffect(Texture texture) { }
    protected virtual void DestroyPostEffect() { }

    protected override void OnCreate()
    {
        base.OnCreate();
        ResetToDummy();
        RequestThumbImage();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        DestroyTexture();
        _material?.Dispose();
    }

    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        Orientation.Instance?.OrientationChanged += OnOrientationChanged;
    }

    public override void OnDisableImplOstrel()
    {
        Orientation.Instance?.OrientationChanged -= OnOrientationChanged;
        base.OnDisableImplOstrel();
    }

    private void OnOrientationChanged() => RequestTexture(ImageId, mediaItem, _isThumb, _isThumb ? ThumbUpdate : ImageUpdate);

    /// <summary>One that comes after the whole picture is too late.</summary>
    private void ThumbUpdate(string mediaId, Texture? texture)
    {
        if (_isWhole && mediaId == ImageId)
            texture?.Dispose();
        else
            Take(mediaId, texture);
    }

    private void ImageUpdate(string mediaId, Texture? texture) => _isWhole |= Take(mediaId, texture);

    private bool Take(string mediaId, Texture? texture)
    {
        if (texture == null)
            return false;
        if (!this.IsAlive() || mediaId != ImageId || imageSprite == null)
        {
            texture.Dispose();
            return false;
        }
        DestroyTexture();
        texture.Wrap = Wrap.Clamp;
        Show(ImageMaterial, _texture = texture);
        ImagePostEffect(texture);
        imageUpdated?.Invoke();
        return true;
    }

    private void ResetToDummy()
    {
        if (imageSprite == null || pictureProvider == null)
            return;
        DestroyTexture();
        if (DummyMaterial(_isThumb) is { } dummy && dummy.Texture("_MainTex") is { } grey)
            Show(dummy, grey);
        DummyPostEffect();
        imageUpdated?.Invoke();
    }

    private void DestroyTexture()
    {
        _texture?.Dispose();
        (_texture, _isWhole) = (null, false);
        DestroyPostEffect();
    }

    private void Show(Material? material, Texture texture)
    {
        imageSprite!.SetMaterial(material, sync: true);
        imageSprite.SetTexture(texture, sync: true);
        ImageSize = new(texture.Width, texture.Height);
        Fit();
    }

    private void Fit()
    {
        _fitted = size;
        if (imageSprite == null)
            return;
        ScalerHelper.Fill(imageSprite, ImageSize, size, _isThumb ? 1 : FullZoom, PixelScale);
        imageSprite.alpha = 1;
    }
}
