using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>A photo that is being edited: its pictures, and all states of its settings since it was opened.</summary>
/// <remarks>The pictures belong to it until they are replaced or it is cleared.</remarks>
public sealed class PhotoProvider
{
    private readonly PhotoCacheManager _photoCacheManager = new();
    private readonly IDataProvider _dataProvider;

    private PhotoProvider(string id, IDataProvider dataProvider) => (PhotoId, _dataProvider) = (id, dataProvider);

    /// <summary>The state that an undo or redo has led to.</summary>
    public event MetadataChangedHandler? OnUndo;
    public event MetadataChangedHandler? OnRedo;

    public string PhotoId { get; }
    public Texture? Image { get; private set => Replace(ref field, value); }

    /// <summary>What the camera saw; without it the photo has no masks.</summary>
    public Texture? ArImage { get; private set => Replace(ref field, value); }
    public Texture? SkyMask { get; private set => Replace(ref field, value); }
    public Texture? AiSkyMask { get; private set => Replace(ref field, value); }

    public bool IsChangedAfterMarked => _photoCacheManager.IsChangedAfterMarked;
    public bool IsSavable => _photoCacheManager.IsSavable;
    public bool IsUndoable => _photoCacheManager.IsUndoable;
    public bool IsRedoable => _photoCacheManager.IsRedoable;
    public PhotoMetadata? Current => _photoCacheManager.Current;

    /// <summary>None for a photo whose picture can't be read.</summary>
    public static async Task<PhotoProvider?> Load(string id)
    {
        if (!DataHelper.IsPhotoValid(id) || ServiceInitializer.Instance<IDataProvider>() is not { } store)
        {
            Log.Error($"There is no photo \"{id}\"");
            return null;
        }

        var metadata = store.LoadMetadata<FullMetadata>(id);
        if (await store.LoadImage(id, TextureType.Image) is not { } image)
            return null;
        var photo = new PhotoProvider(id, store) { Image = image };
        photo._photoCacheManager.Saved = new(metadata);
        if (File.Exists(DataHelper.ImagePath(id, TextureType.Ar)))
            photo.ArImage = await store.LoadImage(id, TextureType.Ar);
        if (photo.ArImage == null)
            return photo;
        photo.SkyMask = await photo.LoadMask(TextureType.SkyMask);
        photo.AiSkyMask = await photo.LoadMask(TextureType.AiSkyMask);
        return photo;
    }

    public void MarkLastIteration() => _photoCacheManager.MarkLastIteration();
    public void ResetMarkedIteration() => _photoCacheManager.ResetMarkedIteration();

    /// <summary>Takes back what has come since the mark.</summary>
    public PhotoMetadata? ReturnToMarkedIteration() => _photoCacheManager.ReturnToMarkedIteration();

    public void AddToCache(PhotoMetadata photo) => _photoCacheManager.Add(photo);

    /// <summary>The new state takes the place of the current one.</summary>
    public void ReplaceInCache(PhotoMetadata photo)
    {
        _photoCacheManager.Undo();
        _photoCacheManager.Add(photo);
    }

    /// <summary>Nothing moves as long as nobody listens.</summary>
    public void Undo()
    {
        if (OnUndo != null && _photoCacheManager.Undo() is { } state)
            OnUndo(state);
    }

    /// <inheritdoc cref="Undo"/>
    public void Redo()
    {
        if (OnRedo != null && _photoCacheManager.Redo() is { } state)
            OnRedo(state);
    }

    /// <summary>Stores the current state with its pictures, which belong to the photo once that has worked.</summary>
    /// <inheritdoc cref="IDataProvider" path="/remarks"/>
    public async Task Save(Texture image, Texture? skyMask, Texture? aiSkyMask, int thumbnailWidth, int thumbnailHeight)
    {
        if (Current is not { } state)
            return;
        await _dataProvider.SavePhoto(PhotoId, state.Metadata, image, skyMask, aiSkyMask, thumbnailWidth, thumbnailHeight);
        (Image, SkyMask, AiSkyMask) = (image, skyMask, aiSkyMask);
        _photoCacheManager.Saved = state;
    }

    /// <summary>Keeps the service's mask, whatever becomes of the edit. It belongs to the photo at once.</summary>
    public Task SaveAiSkyMask(Texture mask)
    {
        AiSkyMask = mask;
        return _dataProvider.SaveTexture(PhotoId, mask, TextureType.AiSkyMask);
    }

    public void Clear()
    {
        (AiSkyMask, SkyMask, ArImage, Image) = (null, null, null, null);
        _photoCacheManager.Clear();
    }

    private static void Replace(ref Texture? held, Texture? given)
    {
        if (held != given)
            held?.Dispose();
        held = given;
    }

    private async Task<Texture?> LoadMask(TextureType type) =>
        File.Exists(DataHelper.ImagePath(PhotoId, type)) ? await _dataProvider.LoadImage(PhotoId, type) : null;
}
