using Ostrel.NoctovaPro.PhotoEditor.Metadata;

namespace Ostrel.NoctovaPro.PhotoEditor.Providers;

/// <summary>Keeps the photos that the user has taken.</summary>
/// <remarks>
/// Main thread; files are read and written by workers. Textures that are given stay with the caller and may be drawn or ended at once, those that come
/// belong to the receiver. A save that fails ends its task with the reason, an <see cref="IOException"/> or <see cref="UnauthorizedAccessException"/>.
/// </remarks>
public interface IDataProvider
{
    /// <summary>The file of the photo itself.</summary>
    string PhotoPath(string id);

    /// <summary>All photos, the oldest first.</summary>
    List<string> GetPhotoIds();

    /// <summary>Stores a new photo, and answers its id once it is whole.</summary>
    /// <param name="arImage">What the camera saw, if it was open.</param>
    /// <param name="thumbnailWidth">Pixels.</param>
    Task<string> CreatePhoto(Texture image, Texture? arImage, FullMetadata metadata, int thumbnailWidth, int thumbnailHeight);

    /// <summary>Copies a photo and answers the new id. The copy is no favourite.</summary>
    Task<string> DuplicatePhoto(string id);

    /// <summary>Replaces what an edit may change, the photo itself last.</summary>
    /// <param name="skyMask">None leaves the stored one, like the next.</param>
    Task SavePhoto(string id, FullMetadata metadata, Texture image, Texture? skyMask, Texture? aiSkyMask, int thumbnailWidth, int thumbnailHeight);

    Task SaveTexture(string id, Texture texture, TextureType type);

    /// <summary>Small, and so at once.</summary>
    void SaveMetadata<T>(string id, T metadata) where T : struct, IMetadata<T>;

    /// <summary>All or one part. What isn't there has the values of a new profile.</summary>
    T LoadMetadata<T>(string id) where T : struct, IMetadata<T>;

    /// <summary>None when it is missing or damaged.</summary>
    Task<Texture?> LoadImage(string id, TextureType type);

    /// <summary>A square or other part of the photo, cut evenly; made and kept when it is first asked for.</summary>
    Task<(Texture? Thumbnail, bool IsFavorite)> LoadThumbnail(string id, int width, int height);

    /// <summary>Waits for photos that are still being written: the program ends.</summary>
    void Finish();

    /// <summary>False, with a line in the log, when it can't be deleted.</summary>
    bool Delete(string id);
}
