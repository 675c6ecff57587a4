/*
 * Covers the window of a MapView with quads, one for each map tile that falls into it. Changes of
 * the view or the cache only mark the drawing as outdated; OnLayout does the work, and repeats it
 * at each layout while a wanted tile has neither loaded nor failed. Draw picks the zoom level and
 * the tiles, Stand finds a texture for each, and Place cuts the quad to the control. The quads
 * come from a pool that is reused from its start at each drawing.
 */
using System.Numerics;

namespace Ostrel.Interface.Map;

/// <summary>Draws the tiles that the map shows now. Until one has come, a coarser one stands in for it.</summary>
public sealed class MapTileSet : Colored
{
    public const int TilePixels = 512;
    private const int LeastTileZoom = 1;

    /// <summary>Halvings of its size by which a tile may be drawn too large before finer ones are taken.</summary>
    private const double Enlarged = 0.25;

    private static readonly PropertyId _mainTexId = "_MainTex";
    private static readonly int[] _triangles = [0, 1, 2, 2, 1, 3];

    /// <summary>
    /// Grows as needed; pieces that the last drawing had no use for stay at the end, inactive.
    /// </summary>
    private readonly List<Piece> _pieces = [];
    /// <summary>
    /// The tiles asked for, not the coarser ones drawn instead, so IsSettled stays false while a
    /// wanted one is still to come.
    /// </summary>
    private readonly List<MapTile> _shown = [];
    private MapView? _view;
    private Color _drawnColor;
    private bool _isOutdated = true;

    // Set in the template.
    public MapTileCache? Cache { get; set; }
    public Material? Material { get; set; }

    /// <summary>The finest tiles that there are.</summary>
    public int LargestTileZoom { get; set; } = 5;

    public MapView? View
    {
        get => _view;
        set
        {
            // A view that was replaced would otherwise go on calling Redraw and keep this object
            // in memory.
            if (_view != null)
                _view.Changed -= Redraw;
            _view = value;
            if (value != null)
                value.Changed += Redraw;
        }
    }

    /// <summary>Whether all tiles in view have come, or can't.</summary>
    internal bool IsSettled => _shown.TrueForAll(static tile => tile.State is MapTile.TileState.Loaded or MapTile.TileState.Failed);
    internal bool HasFailed => _shown.Exists(static tile => tile.State == MapTile.TileState.Failed);

    public void Redraw() => _isOutdated = true;

    public override void OnLayout()
    {
        base.OnLayout();
        FinalColor = Color with { A = Color.A * FinalAlpha };
        // Before the first drawing no tiles are listed and IsSettled is true, so that drawing
        // hangs on _isOutdated starting as true.
        if (_view == null || Cache == null || _view.Size.X <= 0 || (!_isOutdated && FinalColor == _drawnColor && IsSettled))
            return;
        (_isOutdated, _drawnColor) = (false, FinalColor);
        // Comes after the flag is reset, so that a change reported meanwhile counts for the next
        // layout. Place also needs the new _drawnColor.
        Draw(_view, Cache);
        Cache.Tidy();
    }

    /// <summary>
    /// Cache must be set by now and stay the same until OnDestroy, since only these two methods
    /// subscribe and unsubscribe.
    /// </summary>
    protected override void OnCreate()
    {
        base.OnCreate();
        if (Cache != null)
            Cache.TileChanged += Redraw;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (Cache != null)
            Cache.TileChanged -= Redraw;
        // Goes through the setter, which unsubscribes from the view.
        View = null;
        foreach (var piece in _pieces)
            piece.Mesh.Dispose();
    }

    private void Draw(MapView view, MapTileCache cache)
    {
        var world = view.WorldPixels;
        // A world of 1200 pixels gives log2(1200 / 512) - 0.25 = 0.98, so zoom 1 with tiles of 600
        // pixels; 1300 gives 1.09, so zoom 2 with tiles of 325.
        var zoom = Math.Clamp((int)Math.Ceiling(Math.Log2(world / TilePixels) - Enlarged), LeastTileZoom, LargestTileZoom);
        var count = 1 << zoom;
        var tile = world / count;

        // Pixels from the upper left corner of the world.
        var (left, top) = ((view.Center.X * world) - (view.Size.X / 2), ((1 - view.Center.Y) * world) - (view.Size.Y / 2));
        // With left = -100, tiles of 600 and a width of 800, columns -1 to 1 are taken. A tile
        // that only touches the right edge isn't.
        var (firstX, lastX) = ((int)Math.Floor(left / tile), (int)Math.Ceiling((left + view.Size.X) / tile) - 1);
        // Rows count from the top and are held within the world, which repeats only sideways.
        var (firstY, lastY) = (Math.Max(0, (int)Math.Floor(top / tile)), Math.Min(count, (int)Math.Ceiling((top + view.Size.Y) / tile)) - 1);
        _shown.Clear();
        var used = 0;
        for (var y = firstY; y <= lastY; y++)
            for (var x = firstX; x <= lastX; x++)
            {
                // Column -1 of 4 becomes 3; the remainder alone would stay negative.
                var wanted = cache.Want(zoom, ((x % count) + count) % count, y);
                _shown.Add(wanted);
                if (Stand(cache, wanted) is not { } drawn)
                    continue;
                var part = 1f / (1 << (zoom - drawn.Zoom));
                // Tile 5, 2 at zoom 3 drawn from tile 2, 1 at zoom 2 has part = 0.5 and the window
                // 0.5, 0.5: the upper right quarter, as the texture counts from below.
                var window = new Rect((wanted.X * part) - drawn.X, 1 - (((wanted.Y + 1) * part) - drawn.Y), part, part);
                Place(used++, drawn.Texture!, new((x * tile) - left, top + view.Size.Y - ((y + 1) * tile)), tile, window);
            }
        for (var i = used; i < _pieces.Count; i++)
            _pieces[i].Object.Active = false;
    }

    /// <summary>
    /// Tries the tile itself, then its ancestors; each step up halves both numbers. Null leaves the
    /// place empty.
    /// </summary>
    private static MapTile? Stand(MapTileCache cache, MapTile wanted)
    {
        for (var up = 0; wanted.Zoom - up >= LeastTileZoom; up++)
            if (cache.Find(wanted.Zoom - up, wanted.X >> up, wanted.Y >> up) is { } found)
                return found;
        return null;
    }

    /// <param name="corner">The lower left one, in pixels from that of the control.</param>
    /// <param name="window">The part of the texture.</param>
    private void Place(int number, Texture texture, (double X, double Y) corner, double side, Rect window)
    {
        // Numbers rise by one from 0 in each drawing, so at most one piece is missing here.
        if (number == _pieces.Count)
            _pieces.Add(MakePiece());
        var piece = _pieces[number];

        // Neighbours share their edges to the last digit. What reaches beyond the control is cut off.
        var (width, height) = (_view!.Size.X, _view.Size.Y);
        var (left, right) = ((float)Math.Max(corner.X, 0), (float)Math.Min(corner.X + side, width));
        var (bottom, top) = ((float)Math.Max(corner.Y, 0), (float)Math.Min(corner.Y + side, height));
        // The texture is cut by the same share as the quad: a side of 600 with its corner at -150
        // starts a quarter into the window.
        var (u0, u1) = (window.X + (window.Width * (float)((left - corner.X) / side)), window.X + (window.Width * (float)((right - corner.X) / side)));
        var (v0, v1) = (window.Y + (window.Height * (float)((bottom - corner.Y) / side)), window.Y + (window.Height * (float)((top - corner.Y) / side)));
        // Positions in the mesh count from the middle of the control, not from its corner.
        var (x0, x1, y0, y1) = (left - (width / 2), right - (width / 2), bottom - (height / 2), top - (height / 2));
        piece.Mesh.SetPositions([new(x0, y0, 0), new(x0, y1, 0), new(x1, y0, 0), new(x1, y1, 0)]);
        piece.Mesh.SetUv0([new(u0, v0), new(u0, v1), new(u1, v0), new(u1, v1)]);
        piece.Mesh.SetColors([_drawnColor, _drawnColor, _drawnColor, _drawnColor]);
        piece.Mesh.ComputeBounds();
        if (piece.Texture != texture)
        {
            piece.Renderer.Material!.Set(_mainTexId, texture);
            piece.Texture = texture;
        }
        if (!piece.Object.Active)
            piece.Object.Active = true;
    }

    private Piece MakePiece()
    {
        var made = new SceneObject("tile", SceneObject);
        var mesh = new Mesh { Name = "tile" };
        // The indices 0 to 3 need four vertices to point at; Place fills in the real ones.
        mesh.SetPositions(new Vector3[4]);
        mesh.SetTriangles(_triangles);
        var renderer = made.Add<MeshRenderer>(it => (it.Mesh, it.SharedMaterial) = (mesh, Material));
        return new(made, renderer, mesh);
    }

    private sealed class Piece(SceneObject made, MeshRenderer renderer, Mesh mesh)
    {
        public SceneObject Object => made;
        public MeshRenderer Renderer => renderer;
        public Mesh Mesh => mesh;
        public Texture? Texture { get; set; }
    }
}
