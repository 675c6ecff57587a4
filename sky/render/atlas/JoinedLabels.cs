using System.Numerics;

namespace Ostrel.Sky.Atlas;

/// <summary>Labels in one mesh: first the dark edges of all, then the letters, so that no edge darkens a letter beside it.</summary>
internal sealed class JoinedLabels : IDisposable
{
    // In pixels of the font: room for an edge, also round a small name.
    private const float Margin = 12;

    private static readonly Vector2 _letter = new(1, 0), _edge = default;

    private readonly float _atlasSide;
    private Vector3[] _places = [];
    private Vector4[] _glyphs = [];
    private Vector2[] _uv = [], _parts = [];
    private int[] _triangles = [];
    private int _count;

    /// <param name="atlasSide">Pixels of the glyphs' picture.</param>
    public JoinedLabels(int atlasSide)
    {
        _atlasSide = atlasSide;

        // Room for all names there can be: it needn't be measured each time.
        Mesh.Bounds = new(new(-1.1f), new(1.1f));
    }

    public Mesh Mesh { get; } = new() { Name = "names" };

    /// <param name="labels">As the builder of text meshes makes them.</param>
    public void Join(IReadOnlyList<Mesh> labels)
    {
        _count = 0;
        var most = 0;
        for (var i = 0; i < labels.Count; i++)
            most += 2 * labels[i].VertexCount;
        MakeRoom(most);
        for (var i = 0; i < labels.Count; i++)
            Add(labels[i], Margin / _atlasSide, _edge);
        for (var i = 0; i < labels.Count; i++)
            Add(labels[i], 0, _letter);
        Mesh.SetPositions(_places.AsSpan(0, _count));
        Mesh.SetTangents(_glyphs.AsSpan(0, _count));
        Mesh.SetUv0(_uv.AsSpan(0, _count));
        Mesh.SetUv1(_parts.AsSpan(0, _count));
        Mesh.SetTriangles(_triangles.AsSpan(0, _count / 4 * 6));
    }

    public void Dispose() => Mesh.Dispose();

    /// <param name="label">Its corners go: upper left, lower left, upper right, lower right.</param>
    /// <param name="margin">In the glyphs' picture.</param>
    /// <param name="part">Edge or letter.</param>
    private void Add(Mesh label, float margin, Vector2 part)
    {
        var places = label.Positions;
        var uv = label.Uv0;
        var halfPixel = new Vector2(0.5f / _atlasSide);
        for (var first = 0; first < places.Length; first += 4)
        {
            var (low, high) = (uv[first + 1], uv[first + 2]);
            var size = high - low;
            if (size.X <= 0 || size.Y <= 0)
                continue;
            var right = (places[first + 2] - places[first]) * (margin / size.X);
            var up = (places[first] - places[first + 1]) * (margin / size.Y);
            var glyph = new Vector4(low.X + halfPixel.X, low.Y + halfPixel.Y, high.X - halfPixel.X, high.Y - halfPixel.Y);
            for (var i = 0; i < 4; i++)
            {
                var (x, y) = (i < 2 ? -1 : 1, i % 2 == 0 ? 1 : -1);
                var place = places[first + i];
                _places[_count] = Vector3.Normalize(place + (right * x) + (up * y)) * place.Length();
                _uv[_count] = uv[first + i] + (new Vector2(x, y) * margin);
                (_glyphs[_count], _parts[_count]) = (glyph, part);
                _count++;
            }
        }
    }

    private void MakeRoom(int count)
    {
        if (count <= _places.Length)
            return;
        count = (int)BitOperations.RoundUpToPowerOf2((uint)count);
        (_places, _glyphs, _uv, _parts, _triangles) = (new Vector3[count], new Vector4[count], new Vector2[count], new Vector2[count], new int[count / 4 * 6]);
        for (var quad = 0; quad < count / 4; quad++)
            ((ReadOnlySpan<int>)[4 * quad, (4 * quad) + 3, (4 * quad) + 1, 4 * quad, (4 * quad) + 2, (4 * quad) + 3]).CopyTo(_triangles.AsSpan(6 * quad));
    }
}
