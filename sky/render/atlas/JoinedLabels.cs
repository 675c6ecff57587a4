using System.Numerics;

namespace Ostrel.Sky.Atlas;

/// <summary>Labels in one mesh, each letter with room for its dark edge.</summary>
/// <remarks>Neighbours share the space between them, so that no edge darkens a letter beside it and each pixel is drawn once.</remarks>
internal sealed class JoinedLabels : IDisposable
{
    /// <summary>Of an edge, with some to spare for names that lie at a slant and for a zoom.</summary>
    private const float EdgePixels = 5;

    private readonly Texture _font;
    private readonly LetterPicture _letters;
    private Vector3[] _places = [];
    private Vector2[] _uv = [];
    private int[] _triangles = [];
    private int _count;

    /// <param name="font">The glyphs' picture, to which the labels point.</param>
    /// <param name="fontSize">Of the labels.</param>
    public JoinedLabels(Texture font, int fontSize)
    {
        (_font, _letters) = (font, new(font, fontSize));

        // Room for all names there can be: it needn't be measured each time.
        Mesh.Bounds = new(new(-1.1f), new(1.1f));
    }

    public Mesh Mesh { get; } = new() { Name = "names" };

    /// <summary>For the shader of names.</summary>
    public Texture Letters => _letters.Texture;

    /// <param name="labels">As the builder of text meshes makes them.</param>
    /// <param name="radius">Of the globe, in pixels of the window.</param>
    public void Join(IReadOnlyList<Mesh> labels, float radius)
    {
        _count = 0;
        var most = 0;
        for (var i = 0; i < labels.Count; i++)
            most += labels[i].VertexCount;
        MakeRoom(most);
        for (var i = 0; i < labels.Count; i++)
            Add(labels[i], radius);
        Mesh.SetPositions(_places.AsSpan(0, _count));
        Mesh.SetUv0(_uv.AsSpan(0, _count));
        Mesh.SetTriangles(_triangles.AsSpan(0, _count / 4 * 6));
    }

    public void Dispose()
    {
        Mesh.Dispose();
        _letters.Dispose();
    }

    /// <param name="label">Its name is its text. Corners go: upper left, lower left, upper right, lower right.</param>
    /// <param name="radius">Of the globe.</param>
    private void Add(Mesh label, float radius)
    {
        var places = label.Positions;
        var uv = label.Uv0;
        var fontSize = new Vector2(_font.Width, _font.Height);
        var first = Next(uv, 0);
        if (first == uv.Length)
            return;

        // Large letters need few of their own pixels for an edge.
        var pixel = Vector3.Distance(places[first], places[first + 1]) / ((uv[first + 2].Y - uv[first + 1].Y) * fontSize.Y);
        var reach = Math.Min(EdgePixels / (pixel * radius), LetterPicture.Reach);
        var left = reach;
        while (first < uv.Length)
        {
            var (low, high) = (uv[first + 1] * fontSize, uv[first + 2] * fontSize);
            var size = high - low;
            var (right, up) = ((places[first + 2] - places[first]) / size.X, (places[first] - places[first + 1]) / size.Y);
            var next = Next(uv, first + 4);
            var gap = next < uv.Length ? Vector3.Dot(places[next] - places[first + 2], right) / right.LengthSquared() : 2 * reach;
            var half = Math.Clamp(gap / 2, 0, reach);
            if (_letters.Place(label.Name[first / 4], low, high) is { } at)
            {
                for (var i = 0; i < 4; i++)
                {
                    var more = new Vector2(i < 2 ? -left : half, i % 2 == 0 ? reach : -reach);
                    var place = places[first + i];
                    _places[_count] = Vector3.Normalize(place + (right * more.X) + (up * more.Y)) * place.Length();
                    _uv[_count++] = (at + (uv[first + i] * fontSize) - low + more) / LetterPicture.Size;
                }
            }
            (left, first) = (half, next);
        }
    }

    /// <summary>Where the next character begins that has a picture.</summary>
    private static int Next(ReadOnlySpan<Vector2> uv, int first)
    {
        while (first < uv.Length && (uv[first + 2].X <= uv[first + 1].X || uv[first + 2].Y <= uv[first + 1].Y))
            first += 4;
        return first;
    }

    private void MakeRoom(int count)
    {
        if (count <= _places.Length)
            return;
        count = (int)BitOperations.RoundUpToPowerOf2((uint)count);
        (_places, _uv, _triangles) = (new Vector3[count], new Vector2[count], new int[count / 4 * 6]);
        for (var quad = 0; quad < count / 4; quad++)
            ((ReadOnlySpan<int>)[4 * quad, (4 * quad) + 3, (4 * quad) + 1, 4 * quad, (4 * quad) + 2, (4 * quad) + 3]).CopyTo(_triangles.AsSpan(6 * quad));
    }
}
