using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A ribbon along y, with the comet's head at its origin. It is bent anew when its shape changes.</summary>
public sealed class CometMesh : Component
{
    private const int N = 1025;

    private readonly Vector3[] _vertices = new Vector3[(3 * N) - 1];
    private Vector4 _values;

    public float Yscale { get; set; } = 1;

    /// <summary>Width and sideways bend at the end.</summary>
    public float Xscale { get; set; } = 1;
    public float Xshift { get; set; }

    /// <summary>1 by the radius of the arc on which the whole ribbon lies.</summary>
    public float Curve { get; set; }

    /// <summary>Rows up to which the head reaches, and rows in which it goes over into the tail.</summary>
    public float Head1 { get; set; } = 30;
    public float Head2 { get; set; } = 60;

    /// <summary>The vertex at the origin.</summary>
    public int Yhead { get; set; } = 120;
    public Material? Material { get; set; }
    public MeshRenderer? MeshRenderer { get; private set; }
    public ReadOnlySpan<Vector3> Vertices => _vertices;

    public static bool Differ(float a, float b) => Math.Abs(a - b) > 0.001f * Math.Min(Math.Abs(a), Math.Abs(b));

    /// <summary>Bends the ribbon, if its shape has changed by more than a thousandth.</summary>
    public bool Rebuild()
    {
        if (!Differ(Yscale, _values.X) && !Differ(Xscale, _values.Y) && !Differ(Xshift, _values.Z) && !Differ(Curve, _values.W))
            return false;
        _values = new Vector4(Yscale, Xscale, Xshift, Curve);
        var length = 0f;
        for (var i = 0; i < N; i++)
        {
            (_vertices[3 * i], _vertices[(3 * i) + 1]) = (new(-0.5f, length, 0), new(0.5f, length, 0));
            var tail = Head2 > 0 ? Math.Clamp((i - Head1) / Head2, 0, 1) : i >= Head1 ? 1 : 0;

            // The head keeps its shape while the tail grows.
            var step = float.Lerp(Math.Clamp(Yscale, 1, 1.2f), Yscale, tail) * 2 / (N - 1);
            if (i == N - 1)
                break;
            _vertices[(3 * i) + 2] = new(0, length + (step / 2), 0);
            length += step;
        }
        for (var i = 0; i < _vertices.Length; i++)
        {
            var share = _vertices[i].Y / length;
            _vertices[i].X = (Xshift * share * share) + (_vertices[i].X * (1 + (share * (Xscale - 1))));
        }
        var head = _vertices[Yhead].Y;
        for (var i = 0; i < _vertices.Length; i++)
        {
            _vertices[i].Y -= head;
            if (Curve != 0)
                _vertices[i] = OnArc(_vertices[i]);
        }
        return true;
    }

    protected override void OnCreate()
    {
        // Each tail fades for itself.
        Material = Material == null ? null : new Material(Material);
        MeshRenderer = SceneObject.Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>(it => it.SharedMaterial = Material);
        MeshRenderer.Mesh ??= new Mesh { Name = "comet tail" };
        Rebuild();
        var (uvs, triangles) = (new Vector2[_vertices.Length], new List<int>(12 * N));
        for (var i = 0; i < N; i++)
        {
            var along = i / (N - 1f);
            (uvs[3 * i], uvs[(3 * i) + 1]) = (new(0, along), new(1, along));
            if (i == N - 1)
                break;
            uvs[(3 * i) + 2] = new(0.5f, (i + 0.5f) / (N - 1));
            var left = 3 * i;
            var right = (3 * i) + 1;
            var middle = (3 * i) + 2;
            var nextLeft = (3 * i) + 3;
            var nextRight = (3 * i) + 4;
            triangles.AddRange([left, nextLeft, middle, nextLeft, nextRight, middle, nextRight, right, middle, right, left, middle]);
        }
        MeshRenderer.Mesh.SetPositions(_vertices);
        MeshRenderer.Mesh.SetUv0(uvs);
        MeshRenderer.Mesh.SetTriangles([.. triangles]);
        MeshRenderer.Mesh.ComputeBounds();
    }

    protected override void OnUpdate()
    {
        if (!Rebuild() || MeshRenderer?.Mesh is not { } mesh)
            return;
        mesh.SetPositions(_vertices);
        mesh.ComputeBounds();
    }

    protected override void OnDestroy()
    {
        MeshRenderer?.Mesh?.Dispose();
        Material?.Dispose();
    }

    private Vector3 OnArc(Vector3 flat)
    {
        var (radius, side) = (Math.Abs(1 / Curve), Curve >= 0 ? 1 : -1);
        var reach = radius - (side * flat.X);
        var (sin, cos) = MathF.SinCos(flat.Y / radius);
        return new((1 / Curve) - (side * cos * reach), sin * reach, 0);
    }
}
