using Ostrel.EngineRawLoader;

namespace Ostrel;

/// <summary>Where textures are asked for by file name and size. What is there or on its way isn't loaded again.</summary>
/// <remarks>Belongs to the main thread. Whoever keeps a texture says so with <see cref="AddRef"/>; the last <see cref="RemoveRef"/> ends it.</remarks>
public sealed class TextureManager(IRawLoaderImpl impl)
{
    private static TextureManager? _instance;

    private readonly Dictionary<TextureLoadItem, TextureWithInfo> _loadedTextures = [];
    private readonly Dictionary<TextureLoadItem, List<Action<Texture?>>> _textureCallbacks = [];
    private readonly RawLoader _loader = new(impl);

    static TextureManager() => Engine.OnReset(() =>
    {
        if (_instance == null)
            return;
        foreach (var loaded in _instance._loadedTextures.Values)
            loaded.Texture.Dispose();
        _instance = null;
    });

    public static TextureManager Instance => _instance ??= new TextureManager(new RawLoaderImpl());

    private sealed class TextureWithInfo(Texture texture)
    {
        public Texture Texture { get; } = texture;

        public int Links { get; set; }
    }

    public bool FileExists(string path) => _loader.FileExists(path);

    /// <summary>Answers inside the call when the texture is there, else later; with null when there is none.</summary>
    public void GetTexture(string name, int desiredSize, Action<Texture?>? callback)
    {
        var item = new TextureLoadItem(name, desiredSize);
        if (_loadedTextures.TryGetValue(item, out var loaded))
        {
            callback?.Invoke(loaded.Texture);
            return;
        }

        var isLoading = _textureCallbacks.TryGetValue(item, out var callbacks);
        if (!isLoading)
            _textureCallbacks.Add(item, callbacks = []);
        if (callback != null)
            callbacks!.Add(callback);
        if (!isLoading)
            _loader.Load(item, OnTextureLoaded);
    }

    public Texture? GetTextureSimple(string name, int desiredSize) => _loadedTextures.GetValueOrDefault(new TextureLoadItem(name, desiredSize))?.Texture;

    public void AddRef(string name, int desiredSize, Texture tex)
    {
        var item = new TextureLoadItem(name, desiredSize);
        if (!_loadedTextures.TryGetValue(item, out var loaded))
            _loadedTextures.Add(item, loaded = new TextureWithInfo(tex));
        else if (loaded.Texture != tex)
            Log.Info($"WTF???? {name} {desiredSize} already present and not equal");
        loaded.Links++;
    }

    public void RemoveRef(string name, int desiredSize)
    {
        var item = new TextureLoadItem(name, desiredSize);
        if (!_loadedTextures.TryGetValue(item, out var loaded) || --loaded.Links > 0)
            return;
        _loadedTextures.Remove(item);
        loaded.Texture.Dispose();
    }

    private void OnTextureLoaded(TextureLoadItem item, Texture? texture)
    {
        if (_textureCallbacks.Remove(item, out var callbacks))
        {
            foreach (var callback in callbacks)
                callback(texture);
        }

        // Nobody wanted to keep it.
        if (texture != null && _loadedTextures.GetValueOrDefault(item)?.Texture != texture)
            texture.Dispose();
    }
}
