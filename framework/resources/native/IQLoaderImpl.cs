namespace Ostrel;

/// <summary>Reads texture files and fills textures by itself. It reports through <see cref="QLoader.OnDataLoadedStatic"/> and its sister.</summary>
public interface IQLoaderImpl
{
    bool FileExists(string textureName);
    void LoadTextureData(TextureLoadItem item);
    void LoadTextureDataSynch(TextureLoadItem item);
    void LoadTexture(Texture texture, bool mipmap, bool sync);
    void FreeTexture(Texture texture);

    /// <summary>Drops what was read for the present request.</summary>
    void Reset();
    void RegisterOnDataQLoadedCallback();
    void RegisterOnTextureQLoadedCallback();
}
