/*
 * Stores each photo as a folder of pictures and metadata, whose name tells its state. `Grow` lets
 * a worker fill new photos and copies under a prefixed name and renames them to the bare id at the
 * end, while `Delete` renames first and then erases, so `GetPhotoIds` finds finished ones. The
 * first listing of an existing root also runs `Tidy`, which settles folders left by an earlier
 * run. Saves of pictures copy the pixels before their worker starts, and `Noted` lists their tasks
 * so that `Finish` can wait for them.
 */
using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>Keeps the photos that the user has taken, in folders on the disk.</summary>
/// <remarks>
/// A new photo grows in a folder that no list shows, and a deleted one leaves its name first: so a killed program leaves whole photos or none.
/// </remarks>
public sealed partial class DataProvider : IDataProvider
{
    private const string Growing = "growing_";
    private const string Leaving = "leaving_";

    // Whoever writes into a growing folder does so without long pauses.
    private static readonly TimeSpan _abandoned = TimeSpan.FromMinutes(10);

    // As long at most a disk that hangs holds up the end of the program.
    private static readonly TimeSpan _longestEnd = TimeSpan.FromSeconds(20);

    /// <summary>
    /// `Noted` changes the list and `Finish` reads it without a lock, so both belong on the main
    /// thread.
    /// </summary>
    private readonly List<Task> _writing = [];
    private bool _isTidy;

    public string PhotoPath(string id) => DataHelper.ImagePath(id, TextureType.Image);

    public List<string> GetPhotoIds()
    {
        var root = new DirectoryInfo(DataHelper.RootFolderPath);
        if (!root.Exists)
            return [];
        try
        {
            Tidy(root);
            // The pattern passes over prefixed folders such as growing_photo_…, whose names don't
            // begin with photo_, and `IsPhotoValid` drops those without a picture.
            var ids = root.EnumerateDirectories(DataHelper.IdPrefix + "*").Select(folder => folder.Name).Where(DataHelper.IsPhotoValid).ToList();
            // Ids carry their time in digits of fixed width after the same prefix, so ordinal
            // order is order of time: hour 09 comes before hour 10 of the same day.
            ids.Sort(StringComparer.Ordinal);
            return ids;
        }
        catch (Exception e) when (IsOfDisk(e))
        {
            Log.Error($"The photos can't be listed: {e.Message}");
            return [];
        }
    }

    public Task<string> CreatePhoto(Texture image, Texture? arImage, FullMetadata metadata, int thumbnailWidth, int thumbnailHeight)
    {
        // The pixels are copied before the worker starts, so the caller may end both textures as
        // soon as it has the task.
        var (photo, camera) = (new PictureFile(image), Taken(arImage));
        return Noted(Grow(folder =>
        {
            using var first = photo;
            using var second = camera;
            MetadataProvider.Save(folder, metadata);
            camera?.Write(Path.Combine(folder, DataHelper.ImageFileName(TextureType.Ar)));
            photo.WriteThumbnail(folder, thumbnailWidth, thumbnailHeight);
            // Last, because `FinishAll` takes this file as the sign that a folder left behind can
            // become a photo.
            photo.Write(Path.Combine(folder, DataHelper.ImageFileName(TextureType.Image)));
        }));
    }

    /// <summary>
    /// The copy's id has the time of copying, which gives it its place in the list. A missing
    /// source gives a failed task instead of a throw here, and its `FileNotFoundException` is an
    /// `IOException`, so handlers of disk errors catch it too.
    /// </summary>
    public Task<string> DuplicatePhoto(string id)
    {
        if (!DataHelper.IsPhotoValid(id))
            return Task.FromException<string>(new FileNotFoundException($"DataProvider.Duplicate(): photo {id} does not exist."));
        var source = DataHelper.PhotoFolderPath(id);
        return Noted(Grow(folder =>
        {
            foreach (var file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories).Where(file => !Path.GetFileName(file).StartsWith('.')))
            {
                var copy = Path.Combine(folder, Path.GetRelativePath(source, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy);
            }

            // Needs the copied files: it reads the record from the new folder and changes just the
            // favourite mark.
            MetadataProvider.Save(folder, MetadataProvider.Load<OtherMetadata>(folder) with { IsFavorite = false });
        }));
    }

    public Task SaveTexture(string id, Texture texture, TextureType type)
    {
        var (picture, path) = (new PictureFile(texture), DataHelper.ImagePath(id, type));
        return Noted(Task.Run(() =>
        {
            using (picture)
                picture.Write(path);
        }));
    }

    /// <summary>
    /// Runs on the caller's thread and lets disk errors out to it. Parts of the moment of capture
    /// that are already on the disk keep their first content.
    /// </summary>
    public void SaveMetadata<T>(string id, T metadata) where T : struct, IMetadata<T> => MetadataProvider.Save(DataHelper.PhotoFolderPath(id), metadata);

    /// <summary>
    /// An id without a picture gives `default`, with fields of zero or null; usual values fill gaps
    /// only for a photo that has its picture.
    /// </summary>
    public T LoadMetadata<T>(string id) where T : struct, IMetadata<T> =>
        DataHelper.IsPhotoValid(id) ? MetadataProvider.Load<T>(DataHelper.PhotoFolderPath(id)) : default;

    public async Task<Texture?> LoadImage(string id, TextureType type)
    {
        if (!DataHelper.IsPhotoValid(id))
            return null;
        var path = DataHelper.ImagePath(id, type);
        var texture = await Read(() => PictureFile.Read(path));
        texture?.Name = id + DataHelper.ImageFilePostfix(type);
        return texture;
    }

    public async Task<(Texture? Thumbnail, bool IsFavorite)> LoadThumbnail(string id, int width, int height)
    {
        if (!DataHelper.IsPhotoValid(id))
            return default;
        var (folder, isFavorite) = (DataHelper.PhotoFolderPath(id), false);
        var thumbnail = await Read(() =>
        {
            // Set before the picture is looked for, so the stored mark comes back even when the
            // thumbnail is null. If `Read` skips the work because the engine is over, it stays
            // false.
            isFavorite = MetadataProvider.Load<OtherMetadata>(folder).IsFavorite;
            return PictureFile.ReadThumbnail(folder, width, height);
        });
        thumbnail?.Name = id + "_thumbnail";
        return (thumbnail, isFavorite);
    }

    public void Finish()
    {
        try
        {
            Task.WaitAll([.. _writing], _longestEnd);
        }
        catch (AggregateException e)
        {
            Log.Error("A photo isn't stored", e);
        }
    }

    public bool Delete(string id)
    {
        var folder = new DirectoryInfo(DataHelper.PhotoFolderPath(id));
        try
        {
            if (folder.Exists)
            {
                // The rename takes the photo out of the lists at once; if the erasing then fails,
                // `FinishAll` removes the rest in a later run.
                folder.MoveTo(Path.Combine(DataHelper.RootFolderPath, Leaving + id));
                folder.Delete(recursive: true);
            }

            return true;
        }
        catch (Exception e) when (IsOfDisk(e))
        {
            Log.Error($"The photo {id} can't be deleted: {e.Message}");
            // Judged by what is left: after a rename that worked no picture lies under the id, so
            // the answer is true though files remain under the other name. If the rename failed,
            // the picture is still there and the answer is false.
            return !DataHelper.IsPhotoValid(id);
        }
    }

    private T Noted<T>(T writing) where T : Task
    {
        _writing.RemoveAll(static one => one.IsCompleted);
        _writing.Add(writing);
        return writing;
    }

    /// <summary>When the program ends meanwhile, nobody gets the picture, and it is let go.</summary>
    private static async Task<Texture?> Read(Func<Texture?> read)
    {
        var reading = BackgroundReading.Start(() => Engine.IsOver ? null : read());
        try
        {
            return await reading;
        }
        finally
        {
            BackgroundReading.Take(reading);
        }
    }

    private static PictureFile? Taken(Texture? texture) => texture == null ? null : new PictureFile(texture);

    /// <summary>Fills a folder and gives it its name when it is whole.</summary>
    private static Task<string> Grow(Action<string> fill)
    {
        var id = DataHelper.CreateId();
        return Task.Run(() =>
        {
            var folder = Path.Combine(DataHelper.RootFolderPath, Growing + id);
            try
            {
                fill(folder);
                // Both names lie in the same root, so a filled folder is only renamed: before this
                // no list shows the photo.
                Directory.Move(folder, DataHelper.PhotoFolderPath(id));
                return id;
            }
            catch
            {
                Remove(new(folder));
                throw;
            }
        });
    }

    /// <summary>Once in a run: ends what a killed program has begun.</summary>
    private void Tidy(DirectoryInfo root)
    {
        if (_isTidy)
            return;
        // Set before the work, so a failure isn't repeated at each listing.
        _isTidy = true;
        try
        {
            FinishAll(root);
        }
        catch (Exception e) when (IsOfDisk(e))
        {
            // Whole photos are there to see also where nothing can be written.
            Log.Warning($"Unfinished photos stay as they are: {e.Message}");
        }
    }

    private static void FinishAll(DirectoryInfo root)
    {
        foreach (var folder in root.GetDirectories(Leaving + DataHelper.IdPrefix + "*"))
            Remove(folder);
        FinishChanges(root);
        foreach (var folder in root.GetDirectories(Growing + DataHelper.IdPrefix + "*"))
        {
            // A folder changed 3 minutes ago may still be in a worker's hands and is passed over;
            // one unchanged for 10 minutes or longer counts as left behind.
            if (DateTime.UtcNow - folder.LastWriteTimeUtc < _abandoned)
                continue;

            // The picture comes last: with it the photo is whole.
            var place = Path.Combine(root.FullName, folder.Name[Growing.Length..]);
            if (File.Exists(Path.Combine(folder.FullName, DataHelper.ImageFileName(TextureType.Image))) && !Directory.Exists(place))
                folder.MoveTo(place);
            else
                Remove(folder);
        }
    }

    /// <summary>
    /// Disk errors end here, so that `Grow` passes on the exception that stopped the writing, and
    /// one stuck folder doesn't keep `FinishAll` from the others.
    /// </summary>
    private static void Remove(DirectoryInfo folder)
    {
        try
        {
            if (folder.Exists)
                folder.Delete(recursive: true);
        }
        catch (Exception e) when (IsOfDisk(e))
        {
            Log.Warning($"{folder.Name} stays: {e.Message}");
        }
    }

    private static bool IsOfDisk(Exception e) => e is IOException or UnauthorizedAccessException;
}
