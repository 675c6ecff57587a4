using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A line through fixed points, coloured from a small palette that repeats.</summary>
public class StaticLine : Component
{
    private const int Corners = 4;

    private Mesh? _mesh;

    /// <summary>Points.</summary>
    public float LineWidth { get; set; } = 10;
    public IReadOnlyList<Color> LineColors { get; set; } = [new(1, 1, 1), new(1, 0, 0)];

    /// <summary>The last point is joined with the first one.</summary>
    public bool Cyclic { get; set; } = true;
    protected MeshRenderer Renderer { get; private set; } = null!;

    public void GenerateMesh(ReadOnlySpan<Vector3> points)
    {
        if (points.Length == 0)
            return;
        var (count, last) = (points.Length, points.Length - 1);
        var (places, before, after) = (new Vector3[count * Corners], new Vector3[count * Corners], new Vector4[count * Corners]);
        var (colors, corners, triangles) = (new Color[count * Corners], new Vector2[count * Corners], new int[count * 6]);

        // Beyond the ends of an open line it goes on as it came.
        var first = Cyclic || count == 1 ? points[last] : (2 * points[0]) - points[1];
        var end = Cyclic || count == 1 ? points[0] : (2 * points[last]) - points[last - 1];
        for (var i = 0; i < count; i++)
        {
            var v = i * Corners;
            places.AsSpan(v, Corners).Fill(points[i]);
            before.AsSpan(v, Corners).Fill(i > 0 ? points[i - 1] : first);
            after.AsSpan(v, Corners).Fill(new(i < last ? points[i + 1] : end, Cyclic ? 0 : i == 0 ? 1 : i == last ? -1 : 0));
            colors.AsSpan(v, Corners).Fill(LineColors.Count > 0 ? LineColors[i % LineColors.Count] : new(1, 1, 1));
            (corners[v], corners[v + 1], corners[v + 2], corners[v + 3]) = (new(-1, -1), new(-1, 1), new(1, -1), new(1, 1));
            ReadOnlySpan<int> quad = [v, v + 1, v + 2, v + 2, v + 1, v + 3];
            quad.CopyTo(triangles.AsSpan(i * 6));
        }
        _mesh!.Clear();
        _mesh.SetPositions(places);
        _mesh.SetNormals(before);
        _mesh.SetTangents(after);
        _mesh.SetColors(colors);
        _mesh.SetUv0(corners);
        _mesh.SetTriangles(triangles);
        _mesh.ComputeBounds();
    }

    protected override void OnCreate()
    {
        Renderer = SceneObject.Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>();
        Renderer.Mesh = _mesh = new Mesh { Name = SceneObject.Name };
    }

    protected override void OnDestroy() => _mesh?.Dispose();
}
