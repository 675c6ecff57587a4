using System.Globalization;
using Ostrel.Interface.Media;

namespace Ostrel.Service.Gallery;

/// <summary>Chooses the files that suit the screen.</summary>
public sealed class GalleryImageProvider(GalleryProvider galleryProvider) : PictureProvider(galleryProvider)
{
    /// <summary>Small pictures are no narrower, in pixels.</summary>
    public int TargetThumbWidth { get; set; } = 1;

    /// <summary>The one nearest to the screen's width; for a small picture the narrowest that is wide enough.</summary>
    public override string ImageAttachment(MediaItem picData, bool isThumb)
    {
        if (picData.Sizes.Count == 0)
            return "";
        var chosen = picData.Sizes[0];
        foreach (var size in picData.Sizes)
            if (Math.Abs(size.Width - Screen.Width) <= Math.Abs(chosen.Width - Screen.Width))
                chosen = size;
        if (isThumb)
            foreach (var size in picData.Sizes)
                if (size.Width >= TargetThumbWidth && size.Width <= chosen.Width)
                    chosen = size;
        return string.Create(CultureInfo.InvariantCulture, $"{chosen.Width}x{chosen.Height}");
    }

    public override string DummyResourcePath(bool isThumb) => PlaceholderMaterials.Fitting(isThumb);

    /// <summary>The pictures of a tag, in order; an empty list for an unknown one.</summary>
    public void MediaListByObjectTag(string tag, Action<List<string>> mediaListUpdated) => GalleryProvider.RequestGalleryTags(tags =>
    {
        if (tags.TryGetValue(tag, out var folder))
            GalleryProvider.RequestGalleryFolderMedia(folder, mediaListUpdated);
        else
            mediaListUpdated([]);
    });

    /// <summary>As far as they are known.</summary>
    public List<string> MediaListByObjectTag(string tag) =>
        GalleryProvider.GetFolderId(tag) is { } folder && GalleryProvider.GetFolderMedia(folder) is { } media ? media : [];
}
