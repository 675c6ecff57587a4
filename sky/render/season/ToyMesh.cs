using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Collects the round shapes of a toy, each in one of a few paints that lie side by side in a picture, from dark to light.</summary>
/// <param name="paints">How many there are.</param>
internal sealed class ToyMesh(int paints)
{
    private const int Around = 14, Up = 8, StepsInBend = 5;

    /// <summary>A little light from the side is painted on: the only lamp stands above, and what one sees from below would be flat.</summary>
    private static readonly Vector3 _lamp = Vector3.Normalize(new(0.7f, 0.6f, 0.3f));

    private readonly List<Vector3> _places = [], _normals = [];
    private readonly List<Vector2> _uv = [];
    private readonly List<int> _triangles = [];
    private int _paint;

    /// <summary>For the shapes that follow.</summary>
    public ToyMesh In(int paint)
    {
        _paint = paint;
        return this;
    }

    public ToyMesh Ball(Vector3 middle, Vector3 radii) => Grid(Up, Around, (up, around) =>
    {
        var (height, width) = MathF.SinCos((up - 0.5f) * MathF.PI);
        var (sin, cos) = MathF.SinCos(around * MathF.Tau);
        var direction = new Vector3(width * cos, width * sin, height);
        return (middle + (direction * radii), Vector3.Normalize(direction / radii));
    });

    /// <summary>Bends softly through all places, with round ends.</summary>
    public ToyMesh Limb(float thick, float thin, params ReadOnlySpan<Vector3> way)
    {
        var path = new Vector3[((way.Length - 1) * StepsInBend) + 1];
        for (var i = 0; i < path.Length; i++)
        {
            var at = Math.Min(i / StepsInBend, way.Length - 2);
            path[i] = Bend(way[Math.Max(at - 1, 0)], way[at], way[at + 1], way[Math.Min(at + 2, way.Length - 1)], (i / (float)StepsInBend) - at);
        }
        var first = Vector3.Normalize(path[1] - path[0]);
        var side = Vector3.Normalize(Vector3.Cross(first, Math.Abs(first.X) < 0.9f ? Vector3.UnitX : Vector3.UnitZ));
        var sides = new Vector3[path.Length];
        for (var i = 0; i < path.Length; i++)
        {
            var along = Vector3.Normalize(path[Math.Min(i + 1, path.Length - 1)] - path[Math.Max(i - 1, 0)]);
            sides[i] = side = Vector3.Normalize(side - (along * Vector3.Dot(side, along)));
        }
        Grid(path.Length - 1, Around / 2, (step, around) =>
        {
            var i = (int)MathF.Round(step * (path.Length - 1));
            var along = Vector3.Normalize(path[Math.Min(i + 1, path.Length - 1)] - path[Math.Max(i - 1, 0)]);
            var (sin, cos) = MathF.SinCos(around * MathF.Tau);
            var normal = (sides[i] * cos) + (Vector3.Cross(along, sides[i]) * sin);
            return (path[i] + (normal * float.Lerp(thick, thin, step)), normal);
        });
        return Ball(path[0], new(thick)).Ball(path[^1], new(thin));
    }

    /// <summary>A board that stands upright along y, between two edges.</summary>
    /// <param name="middle">Where it stands on x.</param>
    /// <param name="thickness">Along x.</param>
    /// <param name="edges">Y, and the heights of the lower and the upper edge there, from the back on.</param>
    public ToyMesh Board(float middle, float thickness, params ReadOnlySpan<Vector3> edges)
    {
        var outline = edges.ToArray();
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Grid(outline.Length - 1, 1, (along, up) => (Place(side, along, up), new(side, 0, 0)));
        foreach (var up in (ReadOnlySpan<int>)[0, 1])
            Grid(outline.Length - 1, 1, (along, across) => (Place((2 * across) - 1, along, up), Slope(along, up)));
        foreach (var end in (ReadOnlySpan<int>)[0, 1])
            Grid(1, 1, (across, up) => (Place((2 * across) - 1, end, up), new(0, (2 * end) - 1, 0)));
        return this;

        Vector3 Place(float side, float along, float up) =>
            outline[Index(along)] is var at ? new(middle + (side * thickness / 2), at.X, float.Lerp(at.Y, at.Z, up)) : default;

        Vector3 Slope(float along, int up)
        {
            var step = 1f / (outline.Length - 1);
            var way = Place(0, Math.Min(along + step, 1), up) - Place(0, Math.Max(along - step, 0), up);
            return Vector3.Normalize(new Vector3(0, -way.Z, way.Y) * ((2 * up) - 1));
        }

        int Index(float along) => (int)MathF.Round(along * (outline.Length - 1));
    }

    public Mesh Build(string name)
    {
        var mesh = new Mesh { Name = name };
        mesh.SetPositions([.. _places]);
        mesh.SetNormals([.. _normals]);
        mesh.SetTangents([.. _normals.Select(static _ => new Vector4(1, 0, 0, 1))]);
        mesh.SetUv0([.. _uv]);
        mesh.SetTriangles([.. _triangles]);
        mesh.ComputeBounds();
        return mesh;
    }

    /// <param name="rows">Steps of the first number, from 0 to 1.</param>
    /// <param name="columns">Of the second.</param>
    /// <param name="at">Place and normal.</param>
    private ToyMesh Grid(int rows, int columns, Func<float, float, (Vector3 Place, Vector3 Normal)> at)
    {
        var first = _places.Count;
        for (var row = 0; row <= rows; row++)
        {
            for (var column = 0; column <= columns; column++)
            {
                var (place, normal) = at(row / (float)rows, column / (float)columns);
                _places.Add(place);
                _normals.Add(normal);
                _uv.Add(new((_paint + 0.5f) / paints, 0.5f + (0.49f * Vector3.Dot(normal, _lamp))));
            }
        }
        for (var row = 0; row < rows; row++)
        {
            for (var column = 0; column < columns; column++)
            {
                var a = first + (row * (columns + 1)) + column;
                Triangle(a, a + columns + 1, a + 1);
                Triangle(a + 1, a + columns + 1, a + columns + 2);
            }
        }
        return this;
    }

    /// <summary>With its front outside.</summary>
    private void Triangle(int a, int b, int c)
    {
        var front = Vector3.Cross(_places[b] - _places[a], _places[c] - _places[a]);
        if (front.LengthSquared() < 1e-14f)
            return;
        _triangles.AddRange(Vector3.Dot(front, _normals[a] + _normals[b] + _normals[c]) > 0 ? [a, b, c] : [a, c, b]);
    }

    /// <summary>Between b and c.</summary>
    private static Vector3 Bend(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t) =>
        0.5f * ((2 * b) + ((c - a) * t) + (((2 * a) - (5 * b) + (4 * c) - d) * t * t) + (((3 * b) - a - (3 * c) + d) * t * t * t));
}
