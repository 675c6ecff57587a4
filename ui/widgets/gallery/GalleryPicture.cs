using Ostrel.Service.Gallery;

namespace Ostrel.Interface.Gallery;

/// <summary>A picture fitted into its room by a scale mode. While it is small, a mask may give it an outline.</summary>
public sealed class GalleryPicture : ProvidedPicture
{
    private static readonly PropertyId _mainTex = "_MainTex";

    private Material? _ownDummy, _ownImage;

    // Set by the template. Copies of them are used; without them the gallery's own.
    public Material? DummySource { get; set; }
    public Material? ImageSource { get; set; }

    /// <summary>Draws small pictures while <see cref="IsThumbMasked"/> says so.</summary>
    public Material? MaskMaterial { get; set; }
    public bool IsThumbMasked { get; set; }

    public override string ImageId
    {
        get;
        set
        {
            if (field == value)
                return;
            (field, IsWholeAsked) = (value, false);
            ResetToDummy();
            Request(isThumb: true);
        }
    } = "";

    public ScaleMode ImageMode
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            LayoutAgain();
        }
    }

    /// <summary>From 0 to 1, for the modes that lead from one form to another.</summary>
    public float ModeProgress
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            LayoutAgain();
        }
    }

    /// <summary>The gallery knows it, and in which sizes it is there.</summary>
    public bool HasMedia => ImageId.Length > 0 && PictureProvider?.MediaData(ImageId) is { Sizes.Count: > 0 };

    public Material? ImageMaterial => _ownImage ??= ImageSource != null ? new(ImageSource) : PictureProvider.ImageMaterial();

    public void Initialize(PictureProvider provider, string imageId, bool isThumbMasked)
    {
        (PictureProvider, IsThumbMasked) = (provider, isThumbMasked);
        ImageId = imageId;
    }

    /// <summary>That of the template is made once, for whichever size is wanted first.</summary>
    public override Material? DummyMaterial(bool isThumb)
    {
        if (DummySource == null || _ownDummy != null)
            return _ownDummy ?? base.DummyMaterial(isThumb);
        _ownDummy = new(DummySource);
        if (_ownDummy.Texture(_mainTex) == null)
            _ownDummy.Set(_mainTex, Resources.Load<Texture>(PictureProvider?.DummyResourcePath(isThumb) ?? ""));
        return _ownDummy;
    }

    public void SetImageMaterial(bool isMasked) => ImageSprite?.SetMaterial(isMasked && MaskMaterial != null ? MaskMaterial : ImageMaterial, sync: true);

    public void ThumbUpdate(string mediaId, Texture? texture) => TakeThumb(mediaId, texture);
    public void ImageUpdate(string mediaId, Texture? texture) => Take(mediaId, texture, isThumb: false);

    protected override void Request(bool isThumb)
    {
        if (ImageId.Length == 0 || PictureProvider == null)
            return;
        IsWholeAsked |= !isThumb;
        PictureProvider.GetTextureByMediaId(ImageId, isThumb, isThumb ? ThumbUpdate : ImageUpdate);
    }

    protected override void UsePictureMaterial(bool isThumb) => SetImageMaterial(isThumb && IsThumbMasked);
    protected override void Fit(SpriteBase sprite) => ScalerHelper.Scale(ImageMode, sprite, ImageSize, PixelSize, ModeProgress, PixelScale);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _ownDummy?.Dispose();
        _ownImage?.Dispose();
    }
}
