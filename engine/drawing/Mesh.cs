using System.Numerics;

namespace Ostrel;

/// <summary>Vertices and triangles. Reading costs no copy, writing marks them for upload.</summary>
/// <remarks>Normals and tangents may carry anything: nobody makes them unit vectors on their way to the shader.</remarks>
public sealed partial class Mesh : IDisposable
{
    private readonly VertexData<Vector3> _positions = new();
    private readonly VertexData<Vector3> _normals = new();
    private readonly VertexData<Vector4> _tangents = new();
    private readonly VertexData<Color> _colors = new();
    private readonly VertexData<Vector2> _uv0 = new();
    private readonly VertexData<Vector2> _uv1 = new();
    private readonly VertexData<Vector2> _uv2 = new();
    private readonly List<IndexData> _groups = [];
    private readonly Leaks.Entry? _entry;
    private string _name = "";
    private Bounds _bounds;
    private bool _hasBounds;
    private bool _boundsAreGiven;
    private (bool NeverCull, bool BoundsAreGiven)? _settled;

    public Mesh() => _entry = Leaks.Add("mesh", "vertices");

    public Mesh(Mesh copy) : this()
    {
        _positions.Set(copy.Positions);
        _normals.Set(copy.Normals);
        _tangents.Set(copy.Tangents);
        _colors.Set(copy.Colors);
        _uv0.Set(copy.Uv0);
        _uv1.Set(copy.Uv1);
        _uv2.Set(copy.Uv2);
        for (var group = 0; group < copy.GroupCount; group++)
        {
            SetTriangles(copy.Triangles(group), group);
        }

        (Name, NeverCull, IsOfPoints) = (copy.Name, copy.NeverCull, copy.IsOfPoints);
        (_bounds, _hasBounds, _boundsAreGiven) = (copy._bounds, copy._hasBounds, copy._boundsAreGiven);
        NoteSize();
    }

    private Mesh(string name) => _name = name;

    public string Name
    {
        get => _name;
        set
        {
            _name = value;
            if (_entry != null)
                _entry.Name = value;
        }
    }

    public int VertexCount => _positions.Count;

    public int GroupCount => _groups.Count;

    /// <summary>Round all positions, unless someone set it to something else.</summary>
    public Bounds Bounds
    {
        get
        {
            if (!_hasBounds)
                (_bounds, _hasBounds) = (Enclose(Positions), true);
            return _bounds;
        }
        set => (_bounds, _hasBounds, _boundsAreGiven) = (value, true, true);
    }

    /// <summary>For what a shader moves away from its positions.</summary>
    public bool NeverCull { get; set; }

    /// <summary>Each vertex is a point, and it is drawn as such only. Otherwise the first corner of each quad stands for a point.</summary>
    public bool IsOfPoints { get; init; }

    public ReadOnlySpan<Vector3> Positions => _positions.Items;
    public ReadOnlySpan<Vector3> Normals => _normals.Items;
    public ReadOnlySpan<Vector4> Tangents => _tangents.Items;
    public ReadOnlySpan<Color> Colors => _colors.Items;
    public ReadOnlySpan<Vector2> Uv0 => _uv0.Items;
    public ReadOnlySpan<Vector2> Uv1 => _uv1.Items;
    public ReadOnlySpan<Vector2> Uv2 => _uv2.Items;

    internal bool IsDisposed { get; private set; }

    /// <summary>Never drawn, and nobody has changed anything since it settled.</summary>
    internal bool IsAsLoaded => _settled == (NeverCull, _boundsAreGiven) && !IsDisposed && _context == 0
        && !Array.Exists(All(), static data => data.IsChanged) && !_groups.Exists(static group => group.IsChanged);

    public ReadOnlySpan<int> Triangles(int group = 0) => group < _groups.Count ? _groups[group].Items : [];

    public void SetPositions(ReadOnlySpan<Vector3> values)
    {
        _positions.Set(values);
        if (!_boundsAreGiven)
            _hasBounds = false;
        NoteSize();
    }

    public void SetNormals(ReadOnlySpan<Vector3> values) => _normals.Set(values);
    public void SetTangents(ReadOnlySpan<Vector4> values) => _tangents.Set(values);
    public void SetColors(ReadOnlySpan<Color> values) => _colors.Set(values);
    public void SetUv0(ReadOnlySpan<Vector2> values) => _uv0.Set(values);
    public void SetUv1(ReadOnlySpan<Vector2> values) => _uv1.Set(values);
    public void SetUv2(ReadOnlySpan<Vector2> values) => _uv2.Set(values);

    public void SetTriangles(ReadOnlySpan<int> indices, int group = 0) => Group(group).Set(indices);

    /// <summary>Empties it. Its memory stays for what comes next.</summary>
    public void Clear()
    {
        foreach (var data in All())
        {
            data.Empty();
        }

        foreach (var group in _groups)
        {
            group.Write(0);
        }

        (_hasBounds, _boundsAreGiven) = (false, false);
        NoteSize();
    }

    /// <summary>The mean direction of the triangles round each vertex, large ones counting more.</summary>
    public void ComputeNormals()
    {
        var positions = Positions;
        var normals = _normals.Write(VertexCount);
        normals.Clear();
        foreach (var group in _groups)
        {
            var t = group.Items;
            for (var i = 0; i + 2 < t.Length; i += 3)
            {
                var normal = Vector3.Cross(positions[t[i + 1]] - positions[t[i]], positions[t[i + 2]] - positions[t[i]]);
                normals[t[i]] += normal;
                normals[t[i + 1]] += normal;
                normals[t[i + 2]] += normal;
            }
        }

        foreach (ref var normal in normals)
        {
            // Tiny triangles have tiny sums and still a direction.
            var length = normal.Length();
            normal = length > 0 ? normal / length : Vector3.Zero;
        }
    }

    /// <summary>From now on changes count. Before it is first drawn all of it goes to the driver anyway.</summary>
    internal void Settle()
    {
        if (_context != 0)
            return;
        _settled = (NeverCull, _boundsAreGiven);
        foreach (var data in All())
            data.Settle();
        foreach (var group in _groups)
            group.Settle();
    }

    public void ComputeBounds() => (_bounds, _hasBounds, _boundsAreGiven) = (Enclose(Positions), true, false);

    /// <summary>One that the engine itself keeps.</summary>
    internal static Mesh ForEngine(string name) => new(name);

    public void Dispose()
    {
        if (IsDisposed)
            return;
        IsDisposed = true;
        _entry?.Remove();
        Free();
    }

    /// <summary>Room for a kind of data, to be filled at once by parts of the engine.</summary>
    internal Span<Vector3> WritePositions(int count)
    {
        if (!_boundsAreGiven)
            _hasBounds = false;
        return _positions.Write(count);
    }

    internal Span<Color> WriteColors(int count) => _colors.Write(count);

    internal Span<Vector2> WriteUv0(int count) => _uv0.Write(count);

    internal Span<int> WriteTriangles(int count, int group = 0) => Group(group).Write(count);

    private IndexData Group(int group)
    {
        while (_groups.Count <= group)
        {
            _groups.Add(new IndexData());
        }

        return _groups[group];
    }

    private void NoteSize()
    {
        if (_entry != null)
            _entry.Amount = VertexCount;
    }

    private static Bounds Enclose(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
            return default;
        var (min, max) = (points[0], points[0]);
        foreach (var p in points)
        {
            min = Vector3.Min(min, p);
            max = Vector3.Max(max, p);
        }

        return new Bounds(min, max);
    }
}
