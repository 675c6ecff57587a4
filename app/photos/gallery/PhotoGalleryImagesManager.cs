using Ostrel.Interface.Gallery;

namespace Ostrel.NoctovaPro;

/// <summary>Gives the cells of the gallery small copies of the photos: a few at a time, and first those that came into view last.</summary>
public sealed class PhotoGalleryImagesManager : ImagesManager_Photo
{
    private const int AtOnce = 4;

    private readonly List<(GridSpritePicture Cell, string Id)> _waiting = [];
    private int _loading;

    public override void InitPicture(GridPicture picture, int index)
    {
        if (GetId(index) is not { } id || picture is not GridSpritePicture cell
            || (cell.ImageId == id && (int)cell.ImageSize.X == PhotoGalleryList.ThumbnailPixels))
            return;
        _waiting.Add((cell, id));
        LoadNext();
    }

    private void LoadNext()
    {
        while (_loading < AtOnce && _waiting.Count > 0)
        {
            var (cell, id) = _waiting[^1];
            _waiting.RemoveAt(_waiting.Count - 1);
            if (cell.IsAlive())
                Load(cell, id);
        }
    }

    private async void Load(GridSpritePicture cell, string id)
    {
        if (Store is not { } store)
            return;
        var side = PhotoGalleryList.ThumbnailPixels;
        _loading++;
        try
        {
            var (thumbnail, isFavorite) = await store.LoadThumbnail(id, side, side);

            // It may have left the view meanwhile.
            if (cell.IsAlive())
            {
                cell.Init(id, thumbnail);
                cell.IsSpecial = isFavorite;
            }
            else
            {
                thumbnail?.Dispose();
            }
        }
        finally
        {
            _loading--;
            LoadNext();
        }
    }
}
