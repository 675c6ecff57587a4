using System.Numerics;
using System.Runtime.InteropServices;

namespace Ostrel.Sky;

/// <summary>
/// Of a mesh with stars all round the sky, the part that a camera can see: each star costs a software renderer its time, whether it stands in the picture or
/// not.
/// </summary>
/// <remarks>It lasts until the view has turned or widened by a third, so little is copied while the sky drifts by.</remarks>
internal sealed class StarsInView : IDisposable
{
    // In radians, from the middle of the picture to its corner. A wider view has use for most stars.
    private const float Widest = 1;

    // Radians; for stars whose glare reaches into the picture, and for a camera beside the middle of the sphere.
    private const float Margin = 0.02f;
    private const float FarthestFromMiddle = 0.01f;

    // Times as much as the present stars need: a wide view has many more than a narrow one.
    private const int MostRoom = 4;

    private readonly Mesh _mesh = new() { Name = "stars in view", NeverCull = true };
    private readonly List<Vector3> _positions = [], _normals = [];
    private readonly List<Vector2> _uvs = [];
    private Vector3 _middle;
    private float _reach;
    private int _counted;

    /// <param name="all">Sorted by brightness, four corners for each star.</param>
    /// <param name="visible">How many of them are bright enough.</param>
    /// <param name="place">Of the mesh in the world.</param>
    /// <returns>All of them where the view is too wide for a choice.</returns>
    public Mesh Choose(Mesh all, int visible, Camera camera, in Matrix4 place)
    {
        var toMesh = place.Inverse * camera.View.Inverse;
        var radius = Radius(camera.Projection);
        if (radius > Widest || toMesh.Point(Vector3.Zero).Length() > FarthestFromMiddle)
            return all;
        var middle = toMesh.Direction(-Vector3.UnitZ).Unit();
        var turned = MathF.Acos(Math.Clamp(Vector3.Dot(middle, _middle), -1, 1));
        if (visible > _counted || turned + radius + Margin > _reach || _reach > (2 * radius) + (4 * Margin))
            Gather(all, visible, middle, (1.33f * radius) + (2 * Margin));
        return _mesh;
    }

    public void Dispose() => _mesh.Dispose();

    /// <summary>From the middle to the farthest corner of the picture; more than any for a view without perspective.</summary>
    internal static float Radius(in Matrix4 projection) => projection[3, 2] == 0 ? float.MaxValue : MathF.Atan(new Vector2(
        (1 + Math.Abs(projection[0, 2])) / Math.Abs(projection[0, 0]), (1 + Math.Abs(projection[1, 2])) / Math.Abs(projection[1, 1])).Length());

    private void Gather(Mesh all, int visible, Vector3 middle, float reach)
    {
        // With some fainter ones, which the shader leaves out: while one zooms in, more come in every frame.
        (_middle, _reach, _counted) = (middle, reach, visible + (visible / 4));
        _positions.Clear();
        _normals.Clear();
        _uvs.Clear();
        var positions = all.Positions;
        var (count, least) = (Math.Min(_counted, all.VertexCount / 4), MathF.Cos(reach));
        for (var i = 0; i < count; i++)
            if (Vector3.Dot(positions[4 * i], middle) >= least)
                Add(all, i);

        if (_positions.Capacity > MostRoom * _positions.Count)
        {
            _positions.TrimExcess();
            _normals.TrimExcess();
            _uvs.TrimExcess();
        }

        // An empty mesh would never be asked for again.
        if (_positions.Count == 0)
            Add(all, 0);
        _mesh.SetPositions(CollectionsMarshal.AsSpan(_positions));
        _mesh.SetNormals(CollectionsMarshal.AsSpan(_normals));
        _mesh.SetUv0(CollectionsMarshal.AsSpan(_uvs));
        _mesh.SetTriangles(all.Triangles()[..(_positions.Count / 4 * 6)]);
    }

    private void Add(Mesh all, int star)
    {
        _positions.AddRange(all.Positions.Slice(4 * star, 4));
        _normals.AddRange(all.Normals.Slice(4 * star, 4));
        if (!all.Uv0.IsEmpty)
            _uvs.AddRange(all.Uv0.Slice(4 * star, 4));
    }
}
