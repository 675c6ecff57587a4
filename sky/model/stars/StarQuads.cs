using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// Puts star meshes together. Each star has four corners at its direction;
/// their normals carry the corner times half the star's size, and the magnitude.
/// </summary>
public sealed class StarQuads
{
    private static readonly Vector2[] _corners = [new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)];

    private readonly List<Vector3> _positions = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Vector2> _uvs = [];
    private readonly List<int> _triangles = [];

    /// <param name="direction">Of length 1.</param>
    /// <param name="magnitude">Visual.</param>
    /// <param name="bv">The colour index.</param>
    /// <param name="limit">The magnitude down to which stars must be shown for this one to be; its own if nothing is said.</param>
    public void Add(Vector3 direction, float magnitude, float bv, float? limit = null)
    {
        foreach (var corner in (ReadOnlySpan<int>)[0, 1, 2, 2, 1, 3])
            _triangles.Add(_positions.Count + corner);
        foreach (var corner in _corners)
        {
            _positions.Add(direction);
            _normals.Add(new Vector3(corner * StarSize.MeshRadius(magnitude), limit ?? magnitude));
            _uvs.Add(ColorCell(bv, (corner + Vector2.One) / 2));
        }
    }

    public void WriteTo(Mesh mesh)
    {
        mesh.SetPositions([.. _positions]);
        mesh.SetNormals([.. _normals]);
        mesh.SetUv0([.. _uvs]);
        mesh.SetTriangles([.. _triangles]);
        // The shader gives the stars their size.
        mesh.NeverCull = true;
    }

    /// <summary>A place in the star's picture among those of all colours: two columns of four rows, the bluest at the top left.</summary>
    public static Vector2 ColorCell(float bv, Vector2 uv)
    {
        var color = SkyUtils.ColorIndexFromBV(bv);
        return new Vector2(0.5f * (uv.X + (color >> 6)), 0.25f * (uv.Y + 3 - ((color >> 4) & 3)));
    }
}
