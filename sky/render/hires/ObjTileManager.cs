namespace Ostrel.Sky.HiRes;

/// <summary>The tiles of a layer that wait for their next address.</summary>
public sealed class ObjTileManager
{
    private readonly Stack<ObjTile> _inactive = [];

    public ObjTile Activate() => _inactive.TryPop(out var tile) ? tile : new ObjTile();
    public void Deactivate(ObjTile tile) => _inactive.Push(tile);

    /// <summary>Ends those that nobody uses.</summary>
    public void Destroy()
    {
        while (_inactive.TryPop(out var tile))
            tile.Mat.Dispose();
    }
}
