using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Collects the boxes and tubes of a craft that are made of the same stuff.</summary>
internal sealed class CraftMesh
{
    private const int Sides = 16;

    /// <summary>What one sees of a craft from the ground is lit by the day side of the Earth.</summary>
    private const float EarthLight = 1;

    /// <summary>Pictures are repeated after so much.</summary>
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
    /// <param name="from">The middle of the one.</param>
    /// <param name="to">The middle of the other.</param>
    /// <param name="radius">Of the first.</param>
    /// <param name="last">Radius of the other, where it is a cone.</param>
    public CraftMesh Tube(Vector3 from, Vector3 to, float radius, float? last = null)
    {
        var end = last ?? radius;
        var slope = (radius - end) / Vector3.Distance(from, to);

        // As many pictures round it as fit without a seam.
        var (around, length) = (MathF.Max(1, MathF.Round(MathF.Tau * Math.Max(radius, end) / PictureSize)) / Sides, Vector3.Distance(from, to) / PictureSize);
        var along = Vector3.Normalize(to - from);
        var side = Vector3.Normalize(Vector3.Cross(along, Math.Abs(along.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
        var other = Vector3.Cross(side, along);
        for (var i = 0; i < Sides; i++)
        {
            var (a, b) = (Out(i), Out(i + 1));
            var first = _places.Count;
            Add(from + (radius * a), Vector3.Normalize(a + (slope * along)), along, new(i * around, 0));
            Add(to + (end * a), Vector3.Normalize(a + (slope * along)), along, new(i * around, length));
            Add(from + (radius * b), Vector3.Normalize(b + (slope * along)), along, new((i + 1) * around, 0));
            Add(to + (end * b), Vector3.Normalize(b + (slope * along)), along, new((i + 1) * around, length));
            _triangles.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
            foreach (var (middle, reach, normal) in (ReadOnlySpan<(Vector3, float, Vector3)>)[(from, radius, -along), (to, end, along)])
            {
                first = _places.Count;
                foreach (var place in (ReadOnlySpan<Vector3>)[middle, middle + (reach * a), middle + (reach * b)])
                    Add(place, normal, side, default);
                _triangles.AddRange(normal == along ? [first, first + 2, first + 1] : [first, first + 1, first + 2]);
            }
        }
        return this;

        Vector3 Out(int i) => (side * MathF.Cos(i * MathF.Tau / Sides)) + (other * MathF.Sin(i * MathF.Tau / Sides));
    }

    /// <param name="root">What it becomes a part of.</param>
    /// <param name="color">Of all of it.</param>
    /// <param name="picture">On it.</param>
    /// <param name="fromBehind">How much of it is seen where the Sun doesn't shine.</param>
    public MeshRenderer Build(SceneObject root, Color color, Texture? picture = null, float fromBehind = EarthLight)
    {
        var mesh = new Mesh { Name = root.Name };
        mesh.SetPositions([.. _places]);
        mesh.SetNormals([.. _normals]);
        mesh.SetTangents([.. _tangents]);
        mesh.SetUv0([.. _uv]);
        mesh.SetTriangles([.. _triangles]);
        mesh.ComputeBounds();
        return Show(root, mesh, color, picture, fromBehind);
    }

    /// <summary>A part that ends with its mesh.</summary>
    public static MeshRenderer Show(SceneObject root, Mesh mesh, Color color, Texture? picture, float fromBehind = EarthLight)
    {
        // Whoever tints a craft remembers the colours of its materials by their names.
        var material = new Material(Shader.Find("body")) { Name = $"craft {color}" };
        material.Set("_Color", color);
        if (picture != null)
            material.Set("_MainTex", picture);

        material.Set("_ShadowIntensity", new Vector4(fromBehind, 0.5f, 0, 0));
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
