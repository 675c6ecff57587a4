namespace Ostrel;

/// <summary>Loads textures one after the other: the file on another thread, the texture on the main one.</summary>
/// <remarks>Belongs to the main thread. Every request that isn't dropped ends with one answer, and then the next one begins.</remarks>
public sealed class RawLoader(IRawLoaderImpl impl)
{
    private readonly List<TextureLoadItem> _queue = [];
    private readonly Dictionary<TextureLoadItem, Action<TextureLoadItem, Texture?>> _requests = [];
    private TextureLoadItem? _currentLoadItem;

    /// <param name="handler">Gets the texture, which then belongs to it, or null.</param>
    public bool Load(TextureLoadItem item, Action<TextureLoadItem, Texture?> handler)
    {
        if (_requests.TryAdd(item, handler))
        {
            _queue.Add(item);
            LoadNext();
        }

        return true;
    }

    /// <summary>Drops a request: it gets no answer.</summary>
    public void Unload(TextureLoadItem item)
    {
        _queue.Remove(item);
        _requests.Remove(item);
    }

    public bool FileExists(string path) => impl.FileExists(path);

    private async void LoadNext()
    {
        while (_currentLoadItem == null && _queue.Count > 0)
        {
            var item = _currentLoadItem = _queue[0];
            var raw = await impl.LoadTextureData(item);
            _currentLoadItem = null;
            if (!_requests.Remove(item, out var handler))
                continue;
            _queue.Remove(item);
            try
            {
                handler(item, raw == null ? null : Fill(item, raw));
            }
            catch (Exception e)
            {
                Log.Error($"RawLoader: {item}: {e}");
            }
        }
    }

    private static Texture Fill(TextureLoadItem item, RawTexture raw)
    {
        var texture = new Texture(raw.Size, raw.Size, raw.Format) { Name = Path.GetFileName(item.FilePath), Filter = Filter.Linear };
        raw.Pixels.CopyTo(texture.Pixels());
        texture.Upload();
        return texture;
    }
}
