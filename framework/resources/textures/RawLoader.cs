namespace Ostrel;

/// <summary>Loads textures one after the other: the file on another thread, the texture on the main one.</summary>
/// <remarks>Belongs to the main thread. Every request that isn't dropped ends with one answer, and then the next one begins.</remarks>
public sealed class RawLoader(IRawLoaderImpl impl)
{
    private readonly TextureQueue _queue = new("RawLoader", async item => await impl.LoadTextureData(item) is { } raw ? Fill(item, raw) : null);

    /// <param name="item">What is wanted.</param>
    /// <param name="handler">Gets the texture, which then belongs to it, or null.</param>
    public bool Load(TextureLoadItem item, Action<TextureLoadItem, Texture?> handler) => _queue.Load(item, handler);

    /// <summary>Drops a request: it gets no answer.</summary>
    public void Unload(TextureLoadItem item) => _queue.Unload(item);

    public bool FileExists(string path) => impl.FileExists(path);

    private static Texture Fill(TextureLoadItem item, RawTexture raw)
    {
        var texture = new Texture(raw.Size, raw.Size, raw.Format) { Name = Path.GetFileName(item.FilePath), Filter = Filter.Linear };
        raw.Pixels.CopyTo(texture.Pixels());
        texture.Upload();
        return texture;
    }
}
