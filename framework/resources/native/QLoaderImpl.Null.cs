/*
 * Answers each load by reporting straight to QLoader, so that its queue goes on without a library.
 */
namespace Ostrel.NullImpl;

/// <summary>Answers without a library: there is never a picture.</summary>
public sealed class QLoaderImpl : IQLoaderImpl
{
    public bool FileExists(string textureName) => true;
    /// <summary>
    /// A width of 0 makes QLoader give null for the request, so LoadTexture isn't reached this way.
    /// </summary>
    public void LoadTextureData(TextureLoadItem item) => QLoader.OnDataLoadedStatic(false, 0, 0, 0);
    public void LoadTextureDataSynch(TextureLoadItem item) => QLoader.OnDataLoadedStatic(true, 1, 1, 1);
    public void LoadTexture(Texture texture, bool mipmap, bool sync) => QLoader.OnTextureLoadedStatic(sync);
    public void FreeTexture(Texture texture) { }
    public void Reset() { }
    public void RegisterOnDataQLoadedCallback() { }
    public void RegisterOnTextureQLoadedCallback() { }
}
