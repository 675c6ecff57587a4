using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// Quads whose four vertices share a place; what else they carry tells the shader where to move them.
/// Filled on any thread, made a mesh on the main one.
/// </summary>
internal sealed class QuadData
{
    private readonly List<Vector3> _positions = [];
    private readonly List<Vector3> _normals = [];
    private readonly List<Vector4> _tangents = [];
    private readonly List<Vector2> _uvs = [];

    public static ReadOnlySpan<Vector2> Corners => _corners;
    private static readonly Vector2[] _corners = [new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)];

    public int Count => _positions.Count / 4;

    public void Add(Vector3 place, Vector4 tangent) => Add(place, default, tangent, default);

    public void Add(Vector3 place, Vector3 normal, Vector4 tangent, Vector2 uv)
    {
        _positions.Add(place);
        _normals.Add(normal);
        _tangents.Add(tangent);
        _uvs.Add(uv);
    }

    public Mesh ToMesh(string name)
    {
        var triangles = new int[Count * 6];
        for (var i = 0; i < Count; i++)
            ((ReadOnlySpan<int>)[4 * i, (4 * i) + 1, (4 * i) + 2, (4 * i) + 2, (4 * i) + 1, (4 * i) + 3]).CopyTo(triangles.AsSpan(6 * i));
        var mesh = new Mesh { Name = name };
        mesh.SetPositions([.. _positions]);
        if (_normals.Exists(normal => normal != default))
            mesh.SetNormals([.. _normals]);
        if (_tangents.Exists(tangent => tangent != default))
            mesh.SetTangents([.. _tangents]);
        mesh.SetUv0([.. _uvs]);
        mesh.SetTriangles(triangles);
        return mesh;
    }
}
