namespace Ostrel;

/// <summary>Textures that are made one after the other. Every request that isn't dropped ends with one answer, and then the next one begins.</summary>
/// <remarks>Belongs to the main thread.</remarks>
internal sealed class TextureQueue(string owner, Func<TextureLoadItem, Task<Texture?>> load)
{
    private readonly List<TextureLoadItem> _queue = [];
    private readonly Dictionary<TextureLoadItem, Action<TextureLoadItem, Texture?>> _requests = [];
    private TextureLoadItem? _current;

    /// <summary>Whether somebody still waits for it.</summary>
    public bool IsWanted(TextureLoadItem item) => _requests.ContainsKey(item);

    public bool Load(TextureLoadItem item, Action<TextureLoadItem, Texture?> handler)
    {
        if (_requests.TryAdd(item, handler))
        {
            _queue.Add(item);
            LoadNext();
        }

        return true;
    }

    public void Unload(TextureLoadItem item)
    {
        _queue.Remove(item);
        _requests.Remove(item);
    }

    private async void LoadNext()
    {
        while (_current == null && _queue.Count > 0)
        {
            var item = _current = _queue[0];
            var texture = await load(item);
            _current = null;
            if (!_requests.Remove(item, out var handler))
            {
                texture?.Dispose();
                continue;
            }

            _queue.Remove(item);
            try
            {
                handler(item, texture);
            }
            catch (Exception e)
            {
                Log.Error($"{owner}: {item}: {e}");
            }
        }
    }
}
