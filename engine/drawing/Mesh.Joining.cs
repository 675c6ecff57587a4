using System.Numerics;

namespace Ostrel;

public sealed partial class Mesh
{
    /// <summary>Becomes all of these in one triangle group.</summary>
    public void Combine(ReadOnlySpan<(Mesh Mesh, Matrix4 Place)> meshes)
    {
        bool normals = false, tangents = false, colors = false, uv0 = false, uv1 = false, uv2 = false;
        foreach (var (mesh, _) in meshes)
        {
            if (mesh == this)
                throw new ArgumentException("A mesh can't be combined with itself.", nameof(meshes));
            normals |= mesh._normals.Count > 0;
            tangents |= mesh._tangents.Count > 0;
            colors |= mesh._colors.Count > 0;
            uv0 |= mesh._uv0.Count > 0;
            uv1 |= mesh._uv1.Count > 0;
            uv2 |= mesh._uv2.Count > 0;
        }

        Clear();
        foreach (var (mesh, place) in meshes)
        {
            for (var group = 0; group < mesh.GroupCount; group++)
            {
                AppendTriangles(mesh, group);
            }

            var count = mesh.VertexCount;
            AppendPositions(mesh, place);
            if (normals)
                Turn(_normals.Extend(count), mesh.Normals, (v, place) => place.Direction(v), place);
            if (tangents)
                Turn(_tangents.Extend(count), mesh.Tangents, (v, place) => new(place.Direction(new(v.X, v.Y, v.Z)), v.W), place);
            if (colors)
                _colors.Append(mesh.Colors, count, new(1, 1, 1));
            if (uv0)
                _uv0.Append(mesh.Uv0, count, default);
            if (uv1)
                _uv1.Append(mesh.Uv1, count, default);
            if (uv2)
                _uv2.Append(mesh.Uv2, count, default);
        }

        NoteSize();
    }

    /// <summary>Takes up a small mesh that is drawn together with others: without normals and tangents. Gives the number of its indices.</summary>
    internal int Append(Mesh mesh, int group, in Matrix4 place)
    {
        var indices = mesh.Triangles(group).Length;
        if (indices == 0)
            return 0;
        AppendTriangles(mesh, group);
        var count = mesh.VertexCount;
        AppendPositions(mesh, place);
        _colors.Append(mesh.Colors, count, new(1, 1, 1));
        _uv0.Append(mesh.Uv0, count, default);
        AppendRare(_uv1, mesh.Uv1, count);
        AppendRare(_uv2, mesh.Uv2, count);
        return indices;
    }

    /// <summary>Most small meshes have one set of texture coordinates. The first that has more fills up for those before it.</summary>
    private void AppendRare(VertexData<Vector2> data, ReadOnlySpan<Vector2> values, int count)
    {
        if (values.Length != count)
            values = [];
        if (data.Count == 0 && values.IsEmpty)
            return;
        var room = data.Extend(VertexCount - data.Count);
        room.Clear();
        values.CopyTo(room[^values.Length..]);
    }

    private static void Turn<T>(Span<T> to, ReadOnlySpan<T> from, Func<T, Matrix4, T> turn, in Matrix4 place)
    {
        to.Clear();
        for (var i = 0; i < from.Length && i < to.Length; i++)
        {
            to[i] = turn(from[i], place);
        }
    }

    /// <summary>Comes before the vertices: these begin where the mesh ends now.</summary>
    private void AppendTriangles(Mesh mesh, int group)
    {
        var first = VertexCount;
        var from = mesh.Triangles(group);
        var to = Group(0).Extend(from.Length);
        for (var i = 0; i < from.Length; i++)
        {
            to[i] = from[i] + first;
        }
    }

    private void AppendPositions(Mesh mesh, in Matrix4 place)
    {
        // The columns once for all vertices: this runs for every small picture in every frame.
        var (x, y, z) = (place.Direction(Vector3.UnitX), place.Direction(Vector3.UnitY), place.Direction(Vector3.UnitZ));
        var origin = new Vector3(place[0, 3], place[1, 3], place[2, 3]);
        var from = mesh.Positions;
        var to = _positions.Extend(from.Length);
        for (var i = 0; i < from.Length; i++)
        {
            to[i] = (x * from[i].X) + (y * from[i].Y) + (z * from[i].Z) + origin;
        }
    }
}
