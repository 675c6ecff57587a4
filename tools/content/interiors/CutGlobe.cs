using System.Numerics;

namespace Ostrel.Content;

/// <summary>A part of a ball between two meridians, with its ground, its cuts and the core that stands out of them as triangle groups.</summary>
/// <remarks>
/// As on whole globes longitude 0 lies towards x and 90 degrees east towards z. Pictures of the inside run from the centre, 0, to the ground, 1.
/// </remarks>
internal sealed class CutGlobe
{
    private const int Around = 108, Up = Around / 2, CoreAround = 72;

    private readonly List<Vector3> _places = [], _normals = [];
    private readonly List<Vector4> _tangents = [];
    private readonly List<Vector2> _uv = [];
    private readonly List<int>[] _groups = [[], [], []];

    /// <summary>From west to east, in degrees: whole faces.</summary>
    public CutGlobe AddGround(int from, int to)
    {
        AddBall(0, from, to, Around, 1, static (longitude, latitude) => new((longitude / 360) + 0.5f, (latitude / 180) + 0.5f));
        return this;
    }

    /// <summary>A half disc along a meridian.</summary>
    /// <param name="longitude">Degrees.</param>
    /// <param name="looksEast">Else it is seen from the west.</param>
    public CutGlobe AddCut(int longitude, bool looksEast)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(longitude));
        var normal = new Vector3(-sin, 0, cos) * (looksEast ? 1 : -1);
        for (var row = 0; row < Up; row++)
        {
            var first = _places.Count;
            Add(Vector3.Zero, new(0, (row + 0.5f) / Up));
            for (var end = row; end <= row + 1; end++)
            {
                var (height, width) = MathF.SinCos(((end / (float)Up) - 0.5f) * MathF.PI);
                Add(new(width * cos, height, width * sin), new(1, end / (float)Up));
            }
            _groups[1].AddRange(looksEast ? [first, first + 1, first + 2] : [first, first + 2, first + 1]);
        }
        return this;

        void Add(Vector3 place, Vector2 uv) => this.Add(place, normal, new(0, 1, 0, 1), uv);
    }

    /// <param name="radius">By that of the ground.</param>
    public CutGlobe AddCore(float radius)
    {
        // It glows brightest where it stands out most, as if one saw deeper there.
        AddBall(2, -180, 180, CoreAround, radius, (longitude, latitude) =>
        {
            var ahead = Math.Max(0, MathF.Cos(float.DegreesToRadians(longitude)) * MathF.Cos(float.DegreesToRadians(latitude)));
            return new(radius * (0.96f - (0.6f * ahead * ahead)), 0.999f);
        });
        return this;
    }

    public Mesh Build(string name)
    {
        var mesh = new Mesh { Name = name };
        mesh.SetPositions([.. _places]);
        mesh.SetNormals([.. _normals]);
        mesh.SetTangents([.. _tangents]);
        mesh.SetUv0([.. _uv]);
        for (var group = 0; group < _groups.Length; group++)
            if (_groups[group].Count > 0)
                mesh.SetTriangles([.. _groups[group]], group);
        return mesh;
    }

    private void AddBall(int group, int from, int to, int around, float radius, Func<float, float, Vector2> picture)
    {
        var (columns, up) = ((to - from) * around / 360, around / 2);
        var first = _places.Count;
        for (var row = 0; row <= up; row++)
        {
            for (var column = 0; column <= columns; column++)
            {
                var (longitude, latitude) = (from + (column * 360f / around), (row * 180f / up) - 90);
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(longitude));
                var (height, width) = row == 0 ? (-1f, 0f) : row == up ? (1f, 0f) : MathF.SinCos(float.DegreesToRadians(latitude));
                var normal = new Vector3(width * cos, height, width * sin);
                Add(normal * radius, normal, new(-sin, 0, cos, -1), picture(longitude, latitude));
                if (row == up || column == columns)
                    continue;
                var i = first + (row * (columns + 1)) + column;
                var above = i + columns + 1;
                if (row > 0)
                    _groups[group].AddRange([i, above + 1, i + 1]);
                if (row < up - 1)
                    _groups[group].AddRange([i, above, above + 1]);
            }
        }
    }

    private void Add(Vector3 place, Vector3 normal, Vector4 tangent, Vector2 uv)
    {
        _places.Add(place);
        _normals.Add(normal);
        _tangents.Add(tangent);
        _uv.Add(uv);
    }
}
