using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Collects the boxes and tubes of a craft that are made of the same stuff.</summary>
internal sealed class CraftMesh
{
    private const int Sides = 16;

    /// <summary>Pictures on boxes are repeated after so much.</summary>
    private const float PictureSize = 0.05f;

    private readonly List<Vector3> _places = [], _normals = [];
    private readonly List<Vector4> _tangents = [];
    private readonly List<Vector2> _uv = [];
    private readonly List<int> _triangles = [];

    public CraftMesh Box(Vector3 middle, Vector3 size)
    {
        foreach (var normal in (ReadOnlySpan<Vector3>)[Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ])
        {
            // Seen from outside, right and up go with the hands of a clock.
            var up = normal.Y != 0 ? Vector3.UnitZ : Vector3.UnitY;
            var right = Vector3.Cross(normal, up);
            var first = _places.Count;
            foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1), (1, 1)])
            {
                var corner = (right * x) + (up * y);
                Add(middle + (size * (normal + corner) / 2), normal, right,
                    new Vector2(Vector3.Dot(corner * size, right), Vector3.Dot(corner * size, up)) / (2 * PictureSize));
            }
            _triangles.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
        }
        return this;
    }

    /// <summary>With flat ends.</summary>
    public CraftMesh Tube(Vector3 from, Vector3 to, float radius)
    {
        var along = Vector3.Normalize(to - from);
        var side = Vector3.Normalize(Vector3.Cross(along, Math.Abs(along.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
        var other = Vector3.Cross(side, along);
        for (var i = 0; i < Sides; i++)
        {
            var (a, b) = (Out(i), Out(i + 1));
            var first = _places.Count;
            foreach (var (place, normal) in (ReadOnlySpan<(Vector3, Vector3)>)[(from, a), (to, a), (from, b), (to, b)])
                Add(place + (radius * normal), normal, along, default);
            _triangles.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
            foreach (var (end, normal) in (ReadOnlySpan<(Vector3, Vector3)>)[(from, -along), (to, along)])
            {
                first = _places.Count;
                foreach (var place in (ReadOnlySpan<Vector3>)[end, end + (radius * a), end + (radius * b)])
                    Add(place, normal, side, default);
                _triangles.AddRange(normal == along ? [first, first + 2, first + 1] : [first, first + 1, first + 2]);
            }
        }
        return this;

        Vector3 Out(int i) => (side * MathF.Cos(i * MathF.Tau / Sides)) + (other * MathF.Sin(i * MathF.Tau / Sides));
    }

    /// <param name="root">What it becomes a part of.</param>
    /// <param name="color">Of all of it.</param>
    /// <param name="picture">On the boxes.</param>
    public MeshRenderer Build(SceneObject root, Color color, Texture? picture = null)
    {
        var mesh = new Mesh { Name = root.Name };
        mesh.SetPositions([.. _places]);
        mesh.SetNormals([.. _normals]);
        mesh.SetTangents([.. _tangents]);
        mesh.SetUv0([.. _uv]);
        mesh.SetTriangles([.. _triangles]);
        mesh.ComputeBounds();
        return Show(root, mesh, color, picture);
    }

    /// <summary>A part that ends with its mesh.</summary>
    public static MeshRenderer Show(SceneObject root, Mesh mesh, Color color, Texture? picture)
    {
        // Who tints a craft remembers the colours of its materials by their names.
        var material = new Material(Shader.Find("body")) { Name = $"craft {color}" };
        material.Set("_Color", color);
        if (picture != null)
            material.Set("_MainTex", picture);

        // What one sees of it from the ground is lit by the day side of the Earth.
        material.Set("_ShadowIntensity", new Vector4(0.75f, 0.5f, 0, 0));
        var part = new SceneObject("Part", root).Add<MeshRenderer>();
        part.Mesh = mesh;
        part.Own(material);
        part.SceneObject.Add<Owner>().Owned = [mesh];
        return part;
    }

    private void Add(Vector3 place, Vector3 normal, Vector3 right, Vector2 uv)
    {
        _places.Add(place);
        _normals.Add(normal);
        _tangents.Add(new(right, 1));
        _uv.Add(uv);
    }
}
