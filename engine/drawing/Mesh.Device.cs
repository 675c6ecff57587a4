using Silk.NET.OpenGL;

namespace Ostrel;

public sealed partial class Mesh
{
    // Seconds.
    private const double UntilGivenBack = 10;

    // Those that the driver has a copy of.
    private static readonly HashSet<Mesh> _atDriver = [];

    private VertexData[]? _all;
    private uint _triangles;
    private uint _points;
    private int _context;
    private IndexData? _connected;
    private bool _isReported;
    private double _drawn;

    static Mesh() => Engine.OnReset(_atDriver.Clear);

    /// <summary>
    /// The driver's copies of what nobody draws by now, such as the faintest stars after a look through the telescope, go. Drawn again, they are sent again.
    /// </summary>
    internal static void GiveBack()
    {
        foreach (var mesh in _atDriver)
        {
            Array.ForEach(mesh.All(), static data => data.Shrink());
            mesh._groups.ForEach(static group => group.Shrink());
            if (Clock.Real - mesh._drawn > UntilGivenBack && !Array.Exists(mesh.All(), static data => data.IsOnlyAtDriver)
                && !mesh._groups.Exists(static group => group.IsOnlyAtDriver))
            {
                mesh.Free();
                _atDriver.Remove(mesh);
            }
        }
    }

    /// <summary>Draws a triangle group with the program in use: the whole of it, or so many of its indices.</summary>
    internal unsafe void DrawTriangles(int group, int first = 0, int count = -1)
    {
        if (group >= _groups.Count || VertexCount == 0)
            return;
        Prepare(ref _triangles, 1);
        var indices = _groups[group];
        if (_connected != indices || indices.IsChanged)
            indices.Use();
        _connected = indices;
        count = count < 0 ? indices.Count : Math.Min(count, indices.Count - first);
        if (count <= 0)
            return;
        Graphics.Gl.DrawElements(PrimitiveType.Triangles, (uint)count, DrawElementsType.UnsignedInt, (void*)(first * sizeof(int)));
        Graphics.Drew(count);
    }

    /// <summary>All points, or those for the quads of so many indices.</summary>
    internal void DrawPoints(int indexCount = -1)
    {
        var step = IsOfPoints ? 1 : 4;
        var count = indexCount < 0 ? VertexCount / step : Math.Min(indexCount / 6, VertexCount / step);
        if (count <= 0)
            return;
        Prepare(ref _points, step);
        Graphics.Gl.DrawArrays(PrimitiveType.Points, 0, (uint)count);
        Graphics.Drew(count);
    }

    /// <summary>Somebody draws it after its end: one line, and the rest of the picture stands.</summary>
    internal void ReportUse()
    {
        if (!_isReported)
            Log.Error($"The mesh \"{Name}\" is drawn after it was disposed.");
        _isReported = true;
    }

    private VertexData[] All() => _all ??= [_positions, _normals, _tangents, _colors, _uv0, _uv1, _uv2];

    private void Prepare(ref uint vertexArray, int step)
    {
        if (_context != Graphics.Context)
            Lose(free: false);
        (_context, _drawn) = (Graphics.Context, Clock.Real);

        var isStale = false;
        foreach (var data in All())
        {
            isStale |= data.IsChanged;
        }

        if (isStale)
            Send();
        if (vertexArray != 0)
        {
            Graphics.UseVertices(vertexArray);
            return;
        }

        vertexArray = Graphics.Gl.GenVertexArray();
        Graphics.UseVertices(vertexArray);
        for (var location = 0u; location < All().Length; location++)
        {
            // Data that doesn't fit the vertices is left out: the driver would read beyond its end.
            if (All()[location].Count >= VertexCount)
                All()[location].Connect(location, step);
        }

        if (step == 1)
            _connected = null;
    }

    private void Send()
    {
        _atDriver.Add(this);
        foreach (var data in All())
        {
            var had = data.IsConnectable;
            if (data.IsChanged)
                data.Send();

            // Which kinds of data there are is part of the vertex arrays.
            data.IsConnectable = data.Count >= VertexCount;
            if (had != data.IsConnectable)
                FreeArrays();
        }
    }

    private void FreeArrays()
    {
        foreach (var name in (ReadOnlySpan<uint>)[_triangles, _points])
        {
            if (name == 0)
                continue;
            Graphics.Forget(vertexArray: name);
            Graphics.Gl.DeleteVertexArray(name);
        }

        (_triangles, _points, _connected) = (0, 0, null);
    }

    private void Free()
    {
        if (_context != Graphics.Context || !Graphics.IsOpen)
            return;
        _atDriver.Remove(this);
        FreeArrays();
        Lose(free: true);
    }

    private void Lose(bool free)
    {
        foreach (var data in All())
        {
            data.Lose(free);
            data.IsConnectable = false;
        }

        foreach (var group in _groups)
        {
            group.Lose(free);
        }

        (_triangles, _points, _connected) = (0, 0, null);
    }
}
