using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

// An edit replaces several files. They are written beside the photo, and take their places only when all of them are there.
public sealed partial class DataProvider
{
    private const string Changing = "changing_";
    private const string Changed = "changed_";

    public Task SavePhoto(string id, FullMetadata metadata, Texture image, Texture? skyMask, Texture? aiSkyMask, int thumbnailWidth, int thumbnailHeight)
    {
        var photo = DataHelper.PhotoFolderPath(id);
        var (picture, mask, found) = (new PictureFile(image), Taken(skyMask), Taken(aiSkyMask));
        return Noted(Task.Run(() =>
        {
            using var first = picture;
            using var second = mask;
            using var third = found;
            var (folder, whole) = (Path.Combine(DataHelper.RootFolderPath, Changing + id), Path.Combine(DataHelper.RootFolderPath, Changed + id));
            if (Directory.Exists(whole))
                TakePlaces(whole, photo);
            try
            {
                Remove(new(folder));
                MetadataProvider.SaveChanges(folder, metadata, photo);
                mask?.Write(Path.Combine(folder, DataHelper.ImageFileName(TextureType.SkyMask)));
                found?.Write(Path.Combine(folder, DataHelper.ImageFileName(TextureType.AiSkyMask)));
                picture.WriteThumbnail(folder, thumbnailWidth, thumbnailHeight);
                picture.Write(Path.Combine(folder, DataHelper.ImageFileName(TextureType.Image)));

                // From here on the photo is the new one, whatever happens.
                Directory.Move(folder, whole);
            }
            catch
            {
                Remove(new(folder));
                throw;
            }

            TakePlaces(whole, photo);
        }));
    }

    /// <summary>Can be broken off anywhere and begun again.</summary>
    private static void TakePlaces(string changes, string photo)
    {
        // Small copies of other sizes show the old picture.
        Remove(new(DataHelper.ThumbnailFolderPath(photo)));
        foreach (var file in Directory.GetFiles(changes, "*", SearchOption.AllDirectories))
        {
            var place = Path.Combine(photo, Path.GetRelativePath(changes, file));
            Directory.CreateDirectory(Path.GetDirectoryName(place)!);
            File.Move(file, place, overwrite: true);
        }

        Directory.Delete(changes, recursive: true);
    }

    /// <summary>What a killed program has written whole becomes the photo, the rest goes.</summary>
    private static void FinishChanges(DirectoryInfo root)
    {
        foreach (var folder in root.GetDirectories(Changed + DataHelper.IdPrefix + "*"))
        {
            var id = folder.Name[Changed.Length..];
            if (DataHelper.IsPhotoValid(id))
                TakePlaces(folder.FullName, DataHelper.PhotoFolderPath(id));
            else
                Remove(folder);
        }

        foreach (var folder in root.GetDirectories(Changing + DataHelper.IdPrefix + "*"))
            if (DateTime.UtcNow - folder.LastWriteTimeUtc >= _abandoned)
                Remove(folder);
    }
}
