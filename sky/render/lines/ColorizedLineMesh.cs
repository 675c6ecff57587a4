using System.Numerics;
using System.Runtime.InteropServices;

namespace Ostrel.Sky;

/// <summary>Makes lines through points into one mesh for the shader "line", with a quad for each point.</summary>
public class ColorizedLineMesh : Component
{
    private const int Corners = 4;

    private static readonly PropertyId _lineColorId = "_LineColor", _lineWidthId = "_LineWidth", _alphaId = "_Alpha";

    private readonly List<Vector3> _vertices = [];

    /// <summary>The point before each one.</summary>
    private readonly List<Vector3> _normals = [];

    /// <summary>The point after it; w is 1 at the first and -1 at the last point of an open line.</summary>
    private readonly List<Vector4> _tangents = [];
    private List<Color>? _colors;
    private Mesh? _mesh;

    /// <summary>Also there while the object sleeps.</summary>
    public MeshRenderer MeshRenderer
    {
        get
        {
            if (field != null)
                return field;
            field = SceneObject.Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>();
            field.SharedMaterial ??= Resources.Load<Material>("Materials/SkyLine");
            return field;
        }
    }

    public void SetColor(Color color) => MeshRenderer.Material?.Set(_lineColorId, color);

    /// <param name="pixels">Of the screen.</param>
    public void SetLineWidth(float pixels) => MeshRenderer.Material?.Set(_lineWidthId, pixels);
    public void SetAlpha(float alpha) => MeshRenderer.Material?.Set(_alphaId, alpha);

    /// <summary>Another line for the same mesh.</summary>
    /// <param name="colors">For each point; the last one serves for all that follow.</param>
    public void AddVertices(ReadOnlySpan<Vector3> points, ReadOnlySpan<Color> colors, bool closed)
    {
        if (colors.Length > 0 && _colors == null)
        {
            _colors = [];
            for (var i = 0; i < _vertices.Count; i++)
                _colors.Add(colors[0]);
        }
        Expect(points.Length);
        for (var i = 0; i < points.Length; i++)
        {
            var (first, last) = (i == 0, i == points.Length - 1);
            var before = points[!first ? i - 1 : closed ? ^1 : 0];
            var after = points[!last ? i + 1 : closed ? 0 : i];
            var end = closed ? 0 : first ? 1 : last ? -1 : 0;
            AddQuad(points[i], before, after, end);
            for (var corner = 0; corner < Corners && colors.Length > 0; corner++)
                _colors!.Add(colors[Math.Min(i, colors.Length - 1)]);
        }
    }

    public void GenerateMesh(ReadOnlySpan<Vector3> points, ReadOnlySpan<Color> colors, bool closed)
    {
        AddVertices(points, colors, closed);
        GenerateMesh();
    }

    /// <summary>Puts all lines so far into the mesh.</summary>
    public void GenerateMesh()
    {
        MeshRenderer.Mesh = _mesh ??= new Mesh { Name = SceneObject.Name };
        Fill(_mesh);
        _mesh.ComputeBounds();
    }

    private void Fill(Mesh mesh)
    {
        var quads = _vertices.Count / Corners;
        var (places, triangles) = (new Vector2[_vertices.Count], new int[quads * 6]);
        for (var quad = 0; quad < quads; quad++)
        {
            var v = quad * Corners;
            (places[v], places[v + 1], places[v + 2], places[v + 3]) = (new(-1, -1), new(-1, 1), new(1, -1), new(1, 1));
            ReadOnlySpan<int> corners = [v, v + 1, v + 2, v + 2, v + 1, v + 3];
            corners.CopyTo(triangles.AsSpan(quad * 6));
        }
        mesh.Clear();
        mesh.SetPositions(CollectionsMarshal.AsSpan(_vertices));
        mesh.SetNormals(CollectionsMarshal.AsSpan(_normals));
        mesh.SetTangents(CollectionsMarshal.AsSpan(_tangents));
        if (_colors != null)
            mesh.SetColors(CollectionsMarshal.AsSpan(_colors));
        mesh.SetUv0(places);
        mesh.SetTriangles(triangles);
    }

    /// <summary>Forgets all lines, to make others.</summary>
    public void ClearVertices()
    {
        _vertices.Clear();
        _normals.Clear();
        _tangents.Clear();
        _colors = null;
    }

    /// <summary>Puts all lines into the mesh for good: nothing else remembers them.</summary>
    protected void FinishMesh()
    {
        GenerateMesh();
        _mesh!.LeaveToDriver();
        ClearVertices();
        _vertices.Capacity = _normals.Capacity = _tangents.Capacity = 0;
    }

    /// <summary>Makes room for so many more points at once.</summary>
    protected void Expect(int points)
    {
        var count = _vertices.Count + (points * Corners);
        _vertices.EnsureCapacity(count);
        _normals.EnsureCapacity(count);
        _tangents.EnsureCapacity(count);
    }

    /// <summary>One point with neighbours of its own choice.</summary>
    protected void AddQuad(Vector3 point, Vector3 before, Vector3 after, float end)
    {
        for (var corner = 0; corner < Corners; corner++)
        {
            _vertices.Add(point);
            _normals.Add(before);
            _tangents.Add(new(after, end));
        }
    }

    /// <summary>An open line for many renderers.</summary>
    public static Mesh MakeMesh(ReadOnlySpan<Vector3> points)
    {
        var line = new ColorizedLineMesh();
        line.AddVertices(points, [], closed: false);
        var mesh = new Mesh { NeverCull = true };
        line.Fill(mesh);
        return mesh;
    }

    protected override void Ended()
    {
        base.Ended();
        _mesh?.Dispose();
    }
}
