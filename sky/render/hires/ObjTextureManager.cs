namespace Ostrel.Sky.HiRes;

/// <summary>Loads the pictures that tiles of a layer ask for, one after the other in the order of asking.</summary>
public sealed class ObjTextureManager(string dirName)
{
    private readonly Dictionary<string, (ObjTile Owner, int TexType)> _requests = [];
    private readonly List<string> _queue = [];
    private readonly HDImageLoader _imageLoader = new();
    private string? _currentPath;

    /// <summary>Nothing is on its way.</summary>
    public bool IsIdle => _queue.Count == 0;

    public void Load(ObjTile receiver, int texType)
    {
        var path = Path(receiver, texType);
        if (!_requests.TryAdd(path, (receiver, texType)))
        {
            // The load that runs was begun for a tile that is gone since.
            _requests[path] = (receiver, texType);
            return;
        }

        _queue.Add(path);
        if (_queue.Count == 1)
            NextRequest();
    }

    /// <summary>Withdraws a request. One that is being loaded runs to its end.</summary>
    public void Skip(ObjTile receiver, int texType)
    {
        if (_requests.Count == 0)
            return;
        var path = Path(receiver, texType);
        if (path != _currentPath && _requests.Remove(path))
            _queue.Remove(path);
    }

    public void Destroy() => _imageLoader.Destroy();

    private string Path(ObjTile tile, int texType) =>
        $"{dirName}/{tile.ParentObj.SceneObject.Name}/{tile.ParentObj.TexTypeList[texType].Name}/{tile.Level}_{tile.Address.X}_{tile.Address.Y}.jpeg";

    private void NextRequest()
    {
        if (_queue.Count == 0)
            return;
        _currentPath = _queue[0];
        _imageLoader.Load(_currentPath, OnTextureLoadedCallback);
    }

    private void OnTextureLoadedCallback(Texture? t)
    {
        var path = _currentPath!;
        _queue.RemoveAt(0);
        _currentPath = null;
        _requests.Remove(path, out var request);

        // The tile may have another address by now.
        if (t != null && request.Owner.IsShown && Path(request.Owner, request.TexType) == path)
            request.Owner.SetOwnTexture(t, request.TexType);
        else
            t?.Dispose();
        NextRequest();
    }
}
