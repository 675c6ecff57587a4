using Ostrel.Interface.Gallery;
using Ostrel.NoctovaPro.PhotoEditor.Providers;

namespace Ostrel.NoctovaPro;

/// <summary>Gives the cells of the viewer whole photos, and keeps the last ones: who turns back sees them at once.</summary>
/// <remarks>All textures are its own, also those that cells show.</remarks>
public sealed class PhotoViewImagesManager : ImagesManager_Photo
{
    /// <summary>Seven beside those in the three cells.</summary>
    private const int MostPictures = 10;

    // The latest last.
    private readonly List<(string Id, Texture Picture)> _cache = [];
    private readonly Dictionary<GridSpritePicture, string> _wanted = [];
    private readonly HashSet<string> _unreadable = [];

    /// <summary>A photo couldn't be read.</summary>
    public event Action<string>? ImageFailed;

    public bool IsUnreadable(string? id) => id != null && _unreadable.Contains(id);

    public override async void InitPicture(GridPicture picture, int index)
    {
        if (GetId(index) is not { } id || picture is not GridSpritePicture cell || cell.ImageId == id || Store is not { } store)
            return;
        _wanted[cell] = id;
        if (Find(id) is { } kept)
        {
            cell.Init(id, kept);
            return;
        }

        cell.Release();
        if (_unreadable.Contains(id))
            return;
        var loaded = await store.LoadImage(id, TextureType.Image);

        // Another cell may have asked for the same, and the viewer may be empty by now.
        if (loaded != null && (!this.IsAlive() || Find(id) != null || !_wanted.ContainsValue(id)))
        {
            loaded.Dispose();
            loaded = Find(id);
        }
        else if (loaded != null)
        {
            Keep(id, loaded);
        }
        else if (_wanted.ContainsValue(id) && _unreadable.Add(id))
        {
            ImageFailed?.Invoke(id);
        }

        if (loaded != null && cell.IsAlive() && _wanted.GetValueOrDefault(cell) == id)
            cell.Init(id, loaded);
    }

    /// <summary>An edit has changed the photo.</summary>
    public void RemoveFromCache(string id)
    {
        foreach (var cell in _wanted.Keys)
            if (cell.ImageId == id)
                cell.Release();
        End(_cache.FindIndex(entry => entry.Id == id));
    }

    public override void Reset()
    {
        foreach (var cell in _wanted.Keys)
            cell.Release();
        _wanted.Clear();
        _unreadable.Clear();
        while (_cache.Count > 0)
            End(0);
    }

    protected override void OnDestroy()
    {
        Reset();
        base.OnDestroy();
    }

    private Texture? Find(string id)
    {
        var index = _cache.FindIndex(entry => entry.Id == id);
        if (index < 0)
            return null;
        var found = _cache[index];
        _cache.RemoveAt(index);
        _cache.Add(found);
        return found.Picture;
    }

    private void Keep(string id, Texture picture)
    {
        _cache.Add((id, picture));
        for (var i = 0; _cache.Count > MostPictures && i < _cache.Count;)
        {
            if (_wanted.ContainsValue(_cache[i].Id))
                i++;
            else
                End(i);
        }
    }

    private void End(int index)
    {
        if (index < 0)
            return;
        _cache[index].Picture.Dispose();
        _cache.RemoveAt(index);
    }
}
