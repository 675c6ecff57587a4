/*
 * Shows a feed picture by id, on top of the loading steps in ProvidedPicture. A new id brings back
 * the dummy and asks for the small texture; turning IsThumb off asks for the whole one. Both
 * answers come back through the update callbacks to the base class, which owns the texture, while
 * the material made here is disposed here.
 */
using Ostrel.Interface.Gallery;
using Ostrel.Service.Gallery;

namespace Ostrel.Interface.NewsFeed;

/// <summary>A picture beside a text: it covers its room, and the whole one is drawn a little larger.</summary>
public class NewsFeedPicture : ProvidedPicture
{
    private const float FullZoom = 1.1f;

    private Material? _material;

    /// <summary>Without it pictures are asked for at once.</summary>
    public Func<bool>? IsReadyToRequestImage { get; set; }
    public MediaItem? MediaItem { get; private set; }

    public override string ImageId
    {
        get;
        set
        {
            if (field == value)
                return;
            ResetToDummy();
            (field, IsThumb, IsWholeAsked) = (value, true, false);
            // The id is stored by now: the request reads it, and Take disposes textures that
            // arrive for another id.
            RequestThumbImage();
        }
    } = "";

    public bool HasMedia => ImageId.Length > 0 && PictureProvider?.MediaData(ImageId) != null;
    public virtual Material? ImageMaterial => _material ??= PictureProvider.ImageMaterial();

    public void Initialize(PictureProvider provider, string imageId, MediaItem? item)
    {
        (PictureProvider, MediaItem) = (provider, item ?? MediaItem);
        // Comes last, since the setter may request at once with the provider and item. A null item
        // keeps the former one.
        ImageId = imageId;
    }

    public void RequestThumbImage()
    {
        // Without a delegate the result is null, which is not false, so the request goes out. On
        // false nothing is queued; the caller has to call again.
        if (IsReadyToRequestImage?.Invoke() != false)
            RequestTexture(ImageId, MediaItem, isThumb: true, ThumbUpdate);
    }

    protected virtual void RequestTexture(string imageId, MediaItem? item, bool isThumb, Action<string, Texture?> textureUpdate)
    {
        if (imageId.Length == 0 || PictureProvider == null)
            return;
        // Set only past the checks, so a request that never left does not stop TakeThumb from
        // asking later.
        IsWholeAsked |= !isThumb;
        PictureProvider.GetTextureByMediaId(imageId, isThumb, textureUpdate, item);
    }

    protected override void Request(bool isThumb)
    {
        if (isThumb)
            RequestThumbImage();
        else
            RequestTexture(ImageId, MediaItem, isThumb: false, ImageUpdate);
    }

    protected override void UsePictureMaterial(bool isThumb) => ImageSprite!.SetMaterial(ImageMaterial, sync: true);

    protected override void Fit(SpriteBase sprite)
    {
        // IsThumb tells what is wanted, not what has come: a small texture is also fitted with 1.1
        // once the whole one is wanted.
        ScalerHelper.Fill(sprite, ImageSize, PixelSize, IsThumb ? 1 : FullZoom, PixelScale);
        sprite.Alpha = 1;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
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

    /// <summary>
    /// Asks again for the size now wanted, without consulting IsReadyToRequestImage.
    /// </summary>
    private void OnOrientationChanged() => RequestTexture(ImageId, MediaItem, IsThumb, IsThumb ? ThumbUpdate : ImageUpdate);
    private void ThumbUpdate(string mediaId, Texture? texture) => TakeThumb(mediaId, texture);
    private void ImageUpdate(string mediaId, Texture? texture) => Take(mediaId, texture, isThumb: false);
}
