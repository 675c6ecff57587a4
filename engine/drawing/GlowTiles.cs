using System.Numerics;

namespace Ostrel;

/// <summary>Draws a picture with its glow. Where there is none, which by night is nearly everywhere, it is only copied.</summary>
/// <remarks>The device itself finds those tiles, so that nobody waits for it.</remarks>
internal static class GlowTiles
{
    // Pixels: what a software renderer paints in one go.
    private const int Side = 64;

    // In pictures of fewer tiles looking costs more than it saves.
    private const int Fewest = 64;

    private static readonly PropertyId _glowId = "_GlowTex";
    private static readonly PropertyId _tilesId = "_TilesTex";

    private static readonly Mesh _tiles = Mesh.ForEngine("tiles");
    private static (int Width, int Height) _size;
    private static Material? _finding;
    private static Material? _rest;

    /// <summary>Marks the tiles that glow; null when there are too few to look.</summary>
    /// <param name="source">The whole picture.</param>
    /// <param name="bright">What shines in it, smaller.</param>
    /// <param name="glow">The same, blurred.</param>
    public static RenderTarget? Find(Texture source, RenderTarget bright, RenderTarget glow)
    {
        var (columns, rows) = Count(source);
        if (columns * rows < Fewest)
            return null;
        _finding ??= Material.ForEngine("glow-tiles");
        var found = RenderTarget.Take(columns, rows, 0);
        found.Filter = Filter.Nearest;
        _finding.Set(_glowId, glow);
        Gpu.Copy(bright, found, _finding);
        _finding.Set(_glowId, (Texture?)null);
        return found;
    }

    /// <param name="source">The picture, of which each pixel meets one of the target.</param>
    /// <param name="target">The window when null.</param>
    /// <param name="through">A variant of "tone-map" that has the glow already.</param>
    /// <param name="found">Its tiles.</param>
    public static void Draw(Texture source, RenderTarget? target, Material through, RenderTarget? found)
    {
        if (found == null)
        {
            Gpu.Copy(source, target, through);
            return;
        }

        _rest ??= Material.ForEngine("tone-map+REST");
        through.Set(_tilesId, found);
        _rest.Set(_tilesId, found);
        Gpu.Push(target);
        var mesh = For(source);
        Gpu.CopyHere(source, through, over: mesh);
        Gpu.CopyHere(source, _rest, over: mesh);
        Gpu.Pop();
        through.Set(_tilesId, (Texture?)null);
        _rest.Set(_tilesId, (Texture?)null);
    }

    private static (int Columns, int Rows) Count(Texture picture) => ((picture.Width + Side - 1) / Side, (picture.Height + Side - 1) / Side);

    /// <summary>Rows count from the top, where a screen's memory begins.</summary>
    private static Mesh For(Texture picture)
    {
        var (width, height) = (picture.Width, picture.Height);
        if (_size == (width, height))
            return _tiles;
        _size = (width, height);
        var (columns, rows) = Count(picture);
        var count = columns * rows;
        var (places, tiles, triangles) = (new Vector3[4 * count], new Vector2[4 * count], new int[6 * count]);
        for (var i = 0; i < count; i++)
        {
            var (column, row) = (i % columns, i / columns);
            for (var corner = 0; corner < 4; corner++)
            {
                var (x, y) = ((column + Quads.Corners[corner].X) * Side, height - ((row + 1 - Quads.Corners[corner].Y) * Side));
                places[(4 * i) + corner] = new(Math.Min(x / width, 1), Math.Max(y / height, 0), 0);
                tiles[(4 * i) + corner] = new((column + 0.5f) / columns, (row + 0.5f) / rows);
            }

            for (var corner = 0; corner < 6; corner++)
                triangles[(6 * i) + corner] = (4 * i) + Quads.Triangles[corner];
        }

        _tiles.SetPositions(places);
        _tiles.SetUv0([.. places.Select(place => new Vector2(place.X, place.Y))]);
        _tiles.SetUv1(tiles);
        _tiles.SetTriangles(triangles);
        return _tiles;
    }
}
