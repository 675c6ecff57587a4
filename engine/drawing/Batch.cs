using System.Numerics;
using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>Small meshes, moved into the world and sent to the driver as one.</summary>
internal sealed class Batch
{
    private readonly Mesh _stream = new(null) { Name = "batch" };
    private readonly List<Vector3> _positions = [];
    private readonly List<Color> _colors = [];
    private readonly List<Vector2> _uv0 = [];
    private readonly List<Vector2> _uv1 = [];
    private readonly List<Vector2> _uv2 = [];
    private readonly List<int> _indices = [];

    public int IndexCount => _indices.Count;

    public void Clear()
    {
        _positions.Clear();
        _colors.Clear();
        _uv0.Clear();
        _uv1.Clear();
        _uv2.Clear();
        _indices.Clear();
    }

    /// <summary>Gives the number of indices that the mesh adds.</summary>
    public int Add(Mesh mesh, int group, in Matrix4 place)
    {
        var triangles = mesh.Triangles(group);
        if (triangles.IsEmpty)
            return 0;
        var first = _positions.Count;
        var count = mesh.VertexCount;
        var (x, y, z) = (place.Direction(Vector3.UnitX), place.Direction(Vector3.UnitY), place.Direction(Vector3.UnitZ));
        var origin = new Vector3(place[0, 3], place[1, 3], place[2, 3]);
        CollectionsMarshal.SetCount(_positions, first + count);
        var positions = CollectionsMarshal.AsSpan(_positions)[first..];
        for (var i = 0; i < count; i++)
        {
            var p = mesh.Positions[i];
            positions[i] = (x * p.X) + (y * p.Y) + (z * p.Z) + origin;
        }

        Copy(mesh.Colors, _colors, count, new(1, 1, 1));
        Copy(mesh.Uv0, _uv0, count, default);
        Copy(mesh.Uv1, _uv1, count, default);
        Copy(mesh.Uv2, _uv2, count, default);
        var next = _indices.Count;
        CollectionsMarshal.SetCount(_indices, next + triangles.Length);
        var indices = CollectionsMarshal.AsSpan(_indices)[next..];
        for (var i = 0; i < triangles.Length; i++)
        {
            indices[i] = triangles[i] + first;
        }

        return triangles.Length;
    }

    /// <summary>All is gathered and can go to the driver.</summary>
    public void Close()
    {
        if (_indices.Count == 0)
            return;
        _stream.SetPositions(CollectionsMarshal.AsSpan(_positions));
        _stream.SetColors(CollectionsMarshal.AsSpan(_colors));
        _stream.SetUv0(CollectionsMarshal.AsSpan(_uv0));
        _stream.SetUv1(CollectionsMarshal.AsSpan(_uv1));
        _stream.SetUv2(CollectionsMarshal.AsSpan(_uv2));
        _stream.SetTriangles(CollectionsMarshal.AsSpan(_indices));
    }

    public void Draw(int firstIndex, int count, in Look look, Eye eye) =>
        Painter.Draw(_stream, 0, look with { FirstIndex = firstIndex, IndexCount = count }, eye, Matrix4.Identity);

    private static void Copy<T>(ReadOnlySpan<T> from, List<T> to, int count, T missing)
    {
        var first = to.Count;
        CollectionsMarshal.SetCount(to, first + count);
        var items = CollectionsMarshal.AsSpan(to)[first..];
        if (from.Length >= count)
            from[..count].CopyTo(items);
        else
            items.Fill(missing);
    }
}
