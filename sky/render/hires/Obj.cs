using System.Numerics;

namespace Ostrel.Sky.HiRes;

/// <summary>One face of a layer: a square grid bent onto the globe, covered by tiles of any level.</summary>
/// <remarks>Each tile draws what no smaller tile above it covers.</remarks>
public sealed partial class Obj : Component
{
    /// <summary>Halvings of the grid.</summary>
    public const int MeshLevel = 5;
    private const int Cells = 1 << MeshLevel;
    private const int Points = Cells + 1;
    private const int IndicesInCell = 6;

    // The same for all faces.
    private static readonly Vector3[] _statVertex = MakePoints();
    private static readonly Vector2[] _statUv = MakePlaces();
    private static readonly int[] _statTriangles = MakeTriangles();

    private readonly Mesh _mesh = new() { Name = "tiles" };
    private readonly Vector3[] _vertex = new Vector3[Points * Points];
    private readonly List<ObjTile> _tileList = [];
    private readonly List<ObjTile> _removedTileList = [];
    private readonly int[] _indices = new int[Cells * Cells * IndicesInCell];
    private Obj6 _owner = null!;
    private Obj6Layer _layer = null!;
    private MeshRenderer _renderer = null!;
    private int _objIndex;
    private int[] _deepest = [];

    public PropertyId[] TexTypeList => _layer.TexType;

    /// <summary>Coarse ones first.</summary>
    public IReadOnlyList<ObjTile> Tiles => _tileList;

    /// <summary>The tiles have changed since the mesh was made.</summary>
    public bool ObjNeedsUpdate { get; private set; }

    public bool RendererActive
    {
        set => _renderer.Enabled = value;
    }

    /// <summary>The picture of the whole face is there in each kind.</summary>
    public bool ObjReady
    {
        get
        {
            if (_tileList.Count == 0)
                return false;
            for (var i = 0; i < TexTypeList.Length; i++)
                if (_tileList[0].Picture(i) == null)
                    return false;
            return true;
        }
    }

    /// <param name="r">Of the layer, in radii of the body.</param>
    /// <param name="q">Turns the first face into this one.</param>
    public void Init(Obj6 myOwner, Obj6Layer myLayer, int index, float r, Quaternion q)
    {
        (_owner, _layer, _objIndex) = (myOwner, myLayer, index);
        _deepest = Array.ConvertAll(TexTypeList, kind => HDImageLoaderImpl.DeepestPicture(_owner.DirName, SceneObject.Name, kind.Name));
        var normal = new Vector3[_vertex.Length];
        for (var i = 0; i < _vertex.Length; i++)
        {
            normal[i] = Vector3.Transform(_statVertex[i], q);
            _vertex[i] = normal[i] * r;
        }

        _mesh.SetPositions(_vertex);
        _mesh.SetNormals(normal);
        _mesh.SetUv0(_statUv);
        _renderer = SceneObject.Add<MeshRenderer>();
        (_renderer.Mesh, _renderer.Enabled) = (_mesh, false);
        _renderer.SharedMaterials.Clear();
    }

    /// <summary>The tile, made with all those above it if need be; wanted from now on.</summary>
    public ObjTile GetTile(SimpleTile address)
    {
        if (FindTile(address) is { } known)
        {
            known.SetActive(true);
            return known;
        }

        var above = address.Level > 0 ? FindTile(address.LevelUp) ?? GetTile(address.LevelUp) : null;
        ObjNeedsUpdate = true;
        var tile = _layer.TileManager.Activate();
        tile.Init(address, this, above);
        var place = _tileList.Count;
        while (place > 0 && _tileList[place - 1].Level > address.Level)
            place--;
        _tileList.Insert(place, tile);
        return tile;
    }

    public ObjTile? FindTile(SimpleTile address)
    {
        foreach (var tile in _tileList)
            if (tile.Address == address)
                return tile;
        return null;
    }

    public void Deactivate()
    {
        foreach (var tile in _tileList)
            tile.SetActive(false);
    }

    /// <summary>Lets go of what the pass didn't want, with the next mesh.</summary>
    public void RemoveInactive()
    {
        for (var i = _tileList.Count - 1; i >= 0; i--)
        {
            if (_tileList[i].Active)
                continue;
            _removedTileList.Add(_tileList[i]);
            ObjNeedsUpdate = true;
        }
    }

    /// <summary>Ends a tile and all below it.</summary>
    public void RemoveTileImmediately(ObjTile tile)
    {
        if (!_tileList.Remove(tile))
            return;
        for (var i = 0; i < TexTypeList.Length; i++)
            _layer.TextureManager.Skip(tile, i);
        tile.CleanData();
        _layer.TileManager.Deactivate(tile);
    }

    /// <summary>Gives everything back.</summary>
    public void CleanData()
    {
        if (_tileList.Count == 0)
            return;
        RemoveTileImmediately(_tileList[0]);
        ObjNeedsUpdate = true;
        FixUpdate();
    }

    public void RequestTexture(ObjTile tile, int texType)
    {
        if (tile.Level <= _deepest[texType])
            _layer.TextureManager.Load(tile, texType);
    }

    /// <summary>Makes the mesh anew if the tiles have changed.</summary>
    public void FixUpdate()
    {
        if (!ObjNeedsUpdate)
            return;
        ObjNeedsUpdate = false;
        foreach (var tile in _removedTileList)
            RemoveTileImmediately(tile);
        _removedTileList.Clear();

        _renderer.SharedMaterials.Clear();
        for (var group = 0; group < _tileList.Count; group++)
        {
            var tile = _tileList[group];
            _mesh.SetTriangles(_indices.AsSpan(0, Uncovered(tile)), group);
            _renderer.SharedMaterials.Add(tile.Mat);
        }
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        if (!_renderer.Enabled || !_owner.WillRender(camera) || _layer.ShaderLike(_owner.Ordinary!.Shader) is not { } shader)
            return;
        foreach (var tile in _tileList)
            tile.Follow(_owner.Ordinary, shader, _owner.Finest);
    }

    protected override void OnDestroy()
    {
        if (_tileList.Count > 0)
            RemoveTileImmediately(_tileList[0]);
        _mesh.Dispose();
    }

    /// <summary>Gathers the triangles of the quarters on which no smaller tile lies.</summary>
    private int Uncovered(ObjTile tile)
    {
        var length = IndicesInCell << (2 * (MeshLevel - tile.Level));
        var all = _statTriangles.AsSpan(ObjUtils.XYToIndex(tile.Address.X, tile.Address.Y) * length, length);
        var (quarter, count) = (length / 4, 0);
        for (var slot = 0; slot < 4; slot++)
        {
            if (tile.Children[slot] != null)
                continue;

            // Children are counted by column, cells by row.
            all.Slice((((slot % 2) * 2) + (slot / 2)) * quarter, quarter).CopyTo(_indices.AsSpan(count));
            count += quarter;
        }

        return count;
    }

    private static Vector3[] MakePoints()
    {
        var points = new Vector3[Points * Points];
        for (var i = 0; i < points.Length; i++)
            points[i] = Vector3.Normalize(new(((i % Points) / (float)Cells) - 0.5f, ((i / Points) / (float)Cells) - 0.5f, -0.5f));
        return points;
    }

    private static Vector2[] MakePlaces()
    {
        var places = new Vector2[Points * Points];
        for (var i = 0; i < places.Length; i++)
            places[i] = new Vector2(i % Points, i / Points) / Cells;
        return places;
    }

    private static int[] MakeTriangles()
    {
        var triangles = new int[Cells * Cells * IndicesInCell];
        for (var y = 0; y < Cells; y++)
        {
            for (var x = 0; x < Cells; x++)
            {
                var (at, b) = (ObjUtils.XYToIndex(x, y) * IndicesInCell, x + (y * Points));
                ((ReadOnlySpan<int>)[b, b + Points, b + 1, b + Points + 1, b + 1, b + Points]).CopyTo(triangles.AsSpan(at));
            }
        }

        return triangles;
    }
}
