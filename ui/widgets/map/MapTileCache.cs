using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Ostrel.Network;

namespace Ostrel.Interface.Map;

/// <summary>Gets the tiles of a map server, keeps them on the disk, and those that were seen lately in memory.</summary>
public sealed class MapTileCache : Component
{
    private const string FolderName = "MapTiles";
    private const int SimultaneousLoads = 8;

    /// <summary>Each takes a megabyte.</summary>
    private const int MostKept = 64;

    private readonly Dictionary<(int Zoom, int X, int Y), MapTile> _tiles = [];
    private int _loads;

    /// <summary>With "{z}", "{x}" and "{y}".</summary>
    public string UrlTemplate
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ClearMemory();
        }
    } = "";

    internal event Action? TileChanged;

    private static string Folder => Path.Combine(Paths.PersistentDataPath, FolderName);

    /// <summary>Also those on the disk, of all servers.</summary>
    public void ClearAll()
    {
        ClearMemory();
        if (!Directory.Exists(Folder))
            return;
        try
        {
            Directory.Delete(Folder, recursive: true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The tiles in {Folder} stay: {e.Message}");
        }
    }

    public void ClearMemory()
    {
        foreach (var (_, tile) in _tiles)
            tile.Texture?.Dispose();
        _tiles.Clear();
        TileChanged?.Invoke();
    }

    /// <summary>The tile, whose load begins unless it has.</summary>
    internal MapTile Want(int zoom, int x, int y)
    {
        if (!_tiles.TryGetValue((zoom, x, y), out var tile))
            _tiles.Add((zoom, x, y), tile = new(zoom, x, y));
        tile.Frame = Clock.Frame;
        if (tile.State == MapTile.TileState.Waiting && _loads < SimultaneousLoads)
            Load(tile);
        return tile;
    }

    /// <summary>The tile if it is at hand.</summary>
    internal MapTile? Find(int zoom, int x, int y) => _tiles.TryGetValue((zoom, x, y), out var tile) && tile.Texture != null ? tile : null;

    /// <summary>Lets go of those that nobody has wanted for the longest time.</summary>
    internal void Tidy()
    {
        while (_tiles.Count > MostKept)
        {
            var oldest = _tiles.Values.First();
            foreach (var (_, tile) in _tiles)
                if (tile.Frame < oldest.Frame)
                    oldest = tile;
            if (oldest.Frame >= Clock.Frame - 1)
                return;
            _tiles.Remove((oldest.Zoom, oldest.X, oldest.Y));
            oldest.Texture?.Dispose();
        }
    }

    protected override void OnDestroy() => ClearMemory();

    private void Load(MapTile tile)
    {
        tile.State = MapTile.TileState.Loading;
        _loads++;
        var url = UrlTemplate.Replace("{z}", Text(tile.Zoom)).Replace("{x}", Text(tile.X)).Replace("{y}", Text(tile.Y));

        // The address becomes no part of a path: it may come from a server.
        var server = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(UrlTemplate)).AsSpan(0, 8));
        var path = Path.Combine(Folder, server, $"{Text(tile.Zoom)}-{Text(tile.X)}-{Text(tile.Y)}.png");
        DownloadFile.LoadWithEtag(url, path, _ =>
        {
            // An older one does without a network.
            if (File.Exists(path))
                TextureLoader.LoadTextureDirect(Utils.AddFileScheme(path), texture => Finish(tile, texture));
            else
                Finish(tile, null);
        });

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }

    private void Finish(MapTile tile, Texture? texture)
    {
        _loads--;
        if (!this.IsAlive() || _tiles.GetValueOrDefault((tile.Zoom, tile.X, tile.Y)) != tile)
        {
            texture?.Dispose();
            return;
        }
        texture?.Wrap = Wrap.Clamp;
        (tile.Texture, tile.State) = (texture, texture == null ? MapTile.TileState.Failed : MapTile.TileState.Loaded);
        TileChanged?.Invoke();
    }
}
