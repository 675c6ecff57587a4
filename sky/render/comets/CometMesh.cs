using System.Numerics;

namespace Ostrel.Sky;

/// <summary>A ribbon along y, with the comet's head at its origin. It is bent anew when its shape changes.</summary>
public sealed class CometMesh : Component
{
    private const int N = 1025;

    private readonly Vector3[] vertices = new Vector3[(3 * N) - 1];
    private Vector4 values;

    public float yscale { get; set; } = 1;

    /// <summary>Width and sideways bend at the end.</summary>
    public float xscale { get; set; } = 1;
    public float xshift { get; set; }

    /// <summary>1 by the radius of the arc on which the whole ribbon lies.</summary>
    public float curve { get; set; }

    /// <summary>Rows up to which the head reaches, and rows in which it goes over into the tail.</summary>
    public float head1 { get; set; } = 30;
    public float head2 { get; set; } = 60;

    /// <summary>The vertex at the origin.</summary>
    public int yhead { get; set; } = 120;
    public Material? material { get; set; }
    public MeshRenderer? meshRenderer { get; private set; }
    public ReadOnlySpan<Vector3> Vertices => vertices;

    public static bool Differ(float a, float b) => Math.Abs(a - b) > 0.001f * Math.Min(Math.Abs(a), Math.Abs(b));

    /// <summary>Bends the ribbon, if its shape has changed by more than a thousandth.</summary>
    public bool Rebuild()
    {
        if (!Differ(yscale, values.X) && !Differ(xscale, values.Y) && !Differ(xshift, values.Z) && !Differ(curve, values.W))
            return false;
        values = new Vector4(yscale, xscale, xshift, curve);
        var length = 0f;
        for (var i = 0; i < N; i++)
        {
            (vertices[3 * i], vertices[(3 * i) + 1]) = (new(-0.5f, length, 0), new(0.5f, length, 0));
            var tail = head2 > 0 ? Math.Clamp((i - head1) / head2, 0, 1) : i >= head1 ? 1 : 0;

            // The head keeps its shape while the tail grows.
            var step = float.Lerp(Math.Clamp(yscale, 1, 1.2f), yscale, tail) * 2 / (N - 1);
            if (i == N - 1)
                break;
            vertices[(3 * i) + 2] = new(0, length + (step / 2), 0);
            length += step;
        }
        for (var i = 0; i < vertices.Length; i++)
        {
            var share = vertices[i].Y / length;
            vertices[i].X = (xshift * share * share) + (vertices[i].X * (1 + (share * (xscale - 1))));
        }
        var head = vertices[yhead].Y;
        for (var i = 0; i < vertices.Length; i++)
        {
            vertices[i].Y -= head;
            if (curve != 0)
                vertices[i] = OnArc(vertices[i]);
        }
        return true;
    }

    protected override void OnCreate()
    {
        // Each tail fades for itself.
        material = material == null ? null : new Material(material);
        meshRenderer = SceneObject.Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>(it => it.SharedMaterial = material);
        meshRenderer.Mesh ??= new Mesh { Name = "comet tail" };
        Rebuild();
        var (uvs, triangles) = (new Vector2[vertices.Length], new List<int>(12 * N));
        for (var i = 0; i < N; i++)
        {
            var along = i / (N - 1f);
            (uvs[3 * i], uvs[(3 * i) + 1]) = (new(0, along), new(1, along));
            if (i == N - 1)
                break;
            uvs[(3 * i) + 2] = new(0.5f, (i + 0.5f) / (N - 1));
            var (left, right, middle, nextLeft, nextRight) = (3 * i, (3 * i) + 1, (3 * i) + 2, (3 * i) + 3, (3 * i) + 4);
            triangles.AddRange([left, nextLeft, middle, nextLeft, nextRight, middle, nextRight, right, middle, right, left, middle]);
        }
        meshRenderer.Mesh.SetPositions(vertices);
        meshRenderer.Mesh.SetUv0(uvs);
        meshRenderer.Mesh.SetTriangles([.. triangles]);
        meshRenderer.Mesh.ComputeBounds();
    }

    protected override void OnUpdate()
    {
        if (!Rebuild() || meshRenderer?.Mesh is not { } mesh)
            return;
        mesh.SetPositions(vertices);
        mesh.ComputeBounds();
    }

    protected override void OnDestroy()
    {
        meshRenderer?.Mesh?.Dispose();
        material?.Dispose();
    }

    private Vector3 OnArc(Vector3 flat)
    {
        var (radius, side) = (Math.Abs(1 / curve), curve >= 0 ? 1 : -1);
        var reach = radius - (side * flat.X);
        var (sin, cos) = MathF.SinCos(flat.Y / radius);
        return new((1 / curve) - (side * cos * reach), sin * reach, 0);
    }
}
