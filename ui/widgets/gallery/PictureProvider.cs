using Ostrel.Interface.Media;

namespace Ostrel.Service.Gallery;

/// <summary>Turns the id of a picture in the gallery into a texture of a fitting size.</summary>
/// <remarks>Textures that it hands out belong to who asked.</remarks>
public abstract class PictureProvider : IDisposable
{
    private readonly PlaceholderMaterials _dummies;

    protected PictureProvider(GalleryProvider galleryProvider) => (GalleryProvider, _dummies) = (galleryProvider, new(DummyResourcePath));

    protected GalleryProvider GalleryProvider { get; }

    /// <summary>Comes after that of all pictures which it serves.</summary>
    public void Dispose()
    {
        _dummies.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Which of its files to show; empty for none.</summary>
    public virtual string ImageAttachment(MediaItem picData, bool isThumb) => "";

    /// <summary>Of the chosen file.</summary>
    public virtual string ImageContentType(string imageId, bool isThumb) =>
        MediaData(imageId) is { } item && item.Types.TryGetValue(ImageAttachment(item, isThumb), out var type) && type.Length > 0 ? type : "image/jpeg";

    /// <summary>Of the chosen file on the disk, whether it is there or not.</summary>
    public virtual string? ImagePath(string imageId, bool isThumb) =>
        MediaData(imageId) is { } item ? GalleryProvider.ImagePath(imageId, ImageAttachment(item, isThumb)) : null;

    /// <summary>The picture that stands there until then; empty for none.</summary>
    public virtual string DummyResourcePath(bool isThumb) => "";

    /// <param name="textureUpdate">Gets the id, and no texture when the file is no picture. Not called when there is no such picture.</param>
    public void GetTextureByMediaId(string mediaId, bool isThumb, Action<string, Texture?> textureUpdate, MediaItem? mediaItem = null) =>
        GalleryProvider.RequestMediaData(mediaId, mediaItem, document =>
        {
            if (document is not { Sizes.Count: > 0 })
                return;
            GalleryProvider.RequestMediaAttachment(mediaId, ImageAttachment(document, isThumb), path =>
            {
                if (path != null)
                    TextureLoader.LoadTextureDirect("file://" + path, texture => textureUpdate(mediaId, texture));
            });
        });

    public MediaItem? MediaData(string mediaId) => GalleryProvider.GetMedia(mediaId);
    public void MediaData(string mediaId, Action<MediaItem?> mediaDataUpdated) => GalleryProvider.RequestMediaData(mediaId, null, mediaDataUpdated);

    public Material? DummyMaterial(bool isThumb) => _dummies[isThumb];

    /// <summary>A new one for each picture.</summary>
    public static Material? ImageMaterial() => Resources.Load<Material>("Materials/SimpleColored") is { } plain ? new(plain) : null;
}
