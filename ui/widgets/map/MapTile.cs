namespace Ostrel.Interface.Map;

/// <summary>One square picture of the map. Each zoom has twice as many in a row; they count eastwards and southwards.</summary>
internal sealed class MapTile(int zoom, int x, int y)
{
    public enum TileState { Waiting, Loading, Loaded, Failed }

    public int Zoom { get; } = zoom;
    public int X { get; } = x;
    public int Y { get; } = y;
    public TileState State { get; set; }
    public Texture? Texture { get; set; }

    /// <summary>When it was last wanted.</summary>
    public int Frame { get; set; }
}
