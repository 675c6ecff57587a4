namespace Ostrel.Service.Media;

/// <summary>Gets the pictures of media items, from the disk where they are kept or from the server.</summary>
public interface IMediaDataProvider
{
    /// <summary>Files that nobody has read for so many days are deleted.</summary>
    int ExpiredDaysLimit { get; }
    string DataFolderPath { get; }
    int SimultaneousLoadsCount { get; }
    void ClearOldData();
    void LoadTexture(MediaFile media, string sourceUrl, LoadingArgs loadingArgs);

    /// <param name="local">Only from the disk.</param>
    void LoadTexture(MediaFile media, string sourceUrl, bool local, LoadingArgs loadingArgs);

    /// <summary>Gives a texture back that came from here.</summary>
    void Unload(Texture? texture);

    /// <summary>Whether the texture is at hand without loading.</summary>
    bool CanFastLoad(MediaFile media, string sourceUrl);
}
