namespace Ostrel;

/// <summary>Reads the files for a <see cref="RawLoader"/>.</summary>
public interface IRawLoaderImpl
{
    bool FileExists(string textureName);

    /// <summary>Reads off the main thread and ends in every case: with null, and a line in the log, when there is nothing to draw.</summary>
    Task<RawTexture?> LoadTextureData(TextureLoadItem item);
}
