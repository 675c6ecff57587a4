namespace Ostrel.Sky.HiRes;

/// <summary>Reads and decodes one tile at a time beside the picture; only the upload is left to the main thread.</summary>
public sealed class HDImageLoader
{
    private Action<Texture?>? _currentHandler;
    private string? _currentLoadName;
    private bool _isDestroyed;

    /// <param name="handler">Called in a later frame, with nothing for a tile that isn't there or can't be read.</param>
    public bool Load(string name, Action<Texture?> handler)
    {
        if (_currentLoadName != null)
        {
            Log.Error("Image loader error");
            return false;
        }

        (_currentLoadName, _currentHandler) = (name, handler);
        Task.Run(() =>
        {
            var texture = HDImageLoaderImpl.Load(name);
            Engine.MainThread.Post(_ => Finish(texture), null);
        });
        return true;
    }

    /// <summary>What is still on its way is dropped when it comes.</summary>
    public void Destroy() => _isDestroyed = true;

    private void Finish(Texture? texture)
    {
        if (_isDestroyed)
        {
            texture?.Dispose();
            return;
        }

        var handler = _currentHandler;
        (_currentLoadName, _currentHandler) = (null, null);
        handler?.Invoke(texture);
    }
}
