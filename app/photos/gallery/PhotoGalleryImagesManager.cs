using Ostrel.Interface.Gallery;

namespace Ostrel.NoctovaPro;

/// <summary>Gives the cells of the gallery small copies of the photos.</summary>
public sealed class PhotoGalleryImagesManager : ImagesManager_Photo
{
    public override async void InitPicture(GridPicture picture, int index)
    {
        var side = PhotoGalleryList.ThumbnailPixels;
        if (GetId(index) is not { } id || picture is not GridSpritePicture cell || Store is not { } store
            || (cell.ImageId == id && (int)cell.ImageSize.X == side))
            return;
        var (thumbnail, isFavorite) = await store.LoadThumbnail(id, side, side);

        // It may have left the view meanwhile.
        if (!cell.IsAlive())
        {
            thumbnail?.Dispose();
            return;
        }

        cell.Init(id, thumbnail);
        cell.IsSpecial = isFavorite;
    }
}
