using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Draws a run of sampled points. Between rebuilds only the visible part, the present and the place of the line change.</summary>
/// <remarks>A point's place is rotation * (base position + vertex) + shift, so that single precision serves near the object however far it is.</remarks>
public class LineMesh : Component
{
    private const int Corners = 4;

    private static readonly PropertyId _fromId = "_From", _firstId = "_FirstVisible", _lastId = "_LastVisible", _fromPointId = "_FromPoint", _closedId = "_IsClosed",
        _lineWidthId = "_LineWidth", _dotWidthId = "_DotWidth", _lineColorId = "_LineColor", _dotColorId = "_DotColor";

    private Vector3[] _vertices = [];

    /// <summary>The point before each one.</summary>
    private Vector3[] _normals = [];

    /// <summary>The point after it, and its own number.</summary>
    private Vector4[] _tangents = [];
    private Vector2[] _uv = [];
    private int[] _indices = [];
    private MeshRenderer? _renderer;
    private Mesh? _mesh;
    private Vector3D _realPos;
    private QuaternionD _realRot = QuaternionD.Identity;
    private int _firstVertexIndex;

    public ITrajectoryObject? TrajectoryObject { get; set; }
    public IViewer? Viewer { get; set; }

    /// <summary>Set in the scene, as are the widths in points.</summary>
    public Material? Material { get; set; }
    public float LineWidth { get; set; } = 10;
    public float DotWidth { get; set; } = 10;
    public Color LineColor { get; set; } = new(1, 1, 1);
    public Color DotColor { get; set; } = new(1, 1, 1);

    /// <summary>Of both colours.</summary>
    public float Alpha { get; set; } = 1;
    public Vector3D BasePosition { get; private set; }

    /// <summary>The line's own copy.</summary>
    protected Material OwnMaterial => _renderer!.Material!;

    public static Color ApplyAlpha(Color color, float share) => color with { A = color.A * share };

    /// <param name="jd">The present.</param>
    /// <param name="pos">The samples.</param>
    /// <param name="from">Number of the one at or before the present.</param>
    /// <param name="firstVisible">The first one to draw.</param>
    /// <param name="lastVisible">The last one to draw.</param>
    /// <param name="current">Where the object is now.</param>
    /// <param name="trajectoryShift">Added to all points.</param>
    public virtual void GenerateMesh(double jd, IndexedDeque<Vector3D> pos, int from,
        int firstVisible, int lastVisible, Vector3D current, Vector3D trajectoryShift) =>
        GenerateBaseMesh(jd, pos, from, firstVisible, lastVisible, current, trajectoryShift);

    /// <inheritdoc cref="GenerateMesh"/>
    public virtual void RefreshParameters(double jd, int from, int firstVisible, int lastVisible, Vector3D current, Vector3D shift)
    {
        CheckMesh();
        if (TrajectoryObject != null && Viewer != null)
        {
            _realRot = TrajectoryObject.TrajectoryRotation(jd);
            _realPos = (_realRot * BasePosition) + shift;
            UpdateTransformation();
        }
        SetRange(from, firstVisible, lastVisible, (Vector3)(current - BasePosition));
        UpdateColors();
    }

    /// <summary>Told after every update whether the drawn points close into a whole orbit.</summary>
    public virtual void AllowToBeCycled(bool value) => OwnMaterial.Set(_closedId, value ? 1 : 0);

    protected void GenerateBaseMesh(double jd, IndexedDeque<Vector3D> pos, int from,
        int firstVisible, int lastVisible, Vector3D current, Vector3D trajectoryShift)
    {
        CheckMesh();
        if (pos.Count < 2)
        {
            _mesh!.Clear();
            return;
        }
        (BasePosition, _firstVertexIndex) = (current, pos.FirstIndex);
        var count = GenerateVertices(pos);
        FillMesh(count, _firstVertexIndex);
        RefreshParameters(jd, from, firstVisible, lastVisible, current, trajectoryShift);
    }

    /// <param name="from">Number of the point at or before the present.</param>
    /// <param name="firstVisible">The first one to draw.</param>
    /// <param name="lastVisible">The last one to draw.</param>
    /// <param name="present">In the mesh.</param>
    protected void SetRange(int from, int firstVisible, int lastVisible, Vector3 present)
    {
        OwnMaterial.Set(_fromId, from);
        OwnMaterial.Set(_firstId, firstVisible);
        OwnMaterial.Set(_lastId, lastVisible);
        OwnMaterial.Set(_fromPointId, new Vector4(present, 0));
    }

    /// <summary>Writes the points, four times each, and answers how many they are.</summary>
    protected virtual int GenerateVertices(IndexedDeque<Vector3D> pos)
    {
        for (var i = 0; i < pos.Count; i++)
            SetPoint(i, pos.Count, (Vector3)(pos[pos.FirstIndex + i] - BasePosition));
        return pos.Count;
    }

    protected void SetPoint(int i, int count, Vector3 point)
    {
        if (_vertices.Length < count * Corners)
            Array.Resize(ref _vertices, Capacity(count * Corners));
        _vertices.AsSpan(i * Corners, Corners).Fill(point);
    }

    /// <summary>Joins the points; the first of them has this number.</summary>
    protected void FillMesh(int count, int firstNumber)
    {
        CheckMesh();
        var size = count * Corners;
        if (_normals.Length < size)
            (_normals, _tangents) = (new Vector3[Capacity(size)], new Vector4[Capacity(size)]);
        for (var i = 0; i < count && count > 1; i++)
        {
            // Beyond its ends the line goes on as it came.
            var before = i > 0 ? _vertices[(i - 1) * Corners] : (2 * _vertices[0]) - _vertices[Corners];
            var after = i < count - 1 ? _vertices[(i + 1) * Corners] : (2 * _vertices[i * Corners]) - _vertices[(i - 1) * Corners];
            _normals.AsSpan(i * Corners, Corners).Fill(before);
            _tangents.AsSpan(i * Corners, Corners).Fill(new(after, firstNumber + i));
        }
        if (_uv.Length < size)
            MakeCorners(Capacity(size));
        _mesh!.SetPositions(_vertices.AsSpan(0, size));
        _mesh.SetNormals(_normals.AsSpan(0, size));
        _mesh.SetTangents(_tangents.AsSpan(0, size));
        _mesh.SetUv0(_uv.AsSpan(0, size));
        _mesh.SetTriangles(_indices.AsSpan(0, count * 6));
        _mesh.ComputeBounds();
    }

    /// <summary>Applies the last known place, seen from where the viewer is now.</summary>
    protected virtual void UpdateTransformation()
    {
        SceneObject.LocalPosition = Viewer!.AstroToScene(_realPos, true, false);
        SceneObject.Rotation = Viewer.AstroToScene(_realRot, true);
    }

    /// <summary>Pixels a point.</summary>
    protected virtual float PixelScale => Utils.PixelScale(1);

    protected virtual void UpdateColors()
    {
        OwnMaterial.Set(_lineWidthId, LineWidth * PixelScale);
        OwnMaterial.Set(_dotWidthId, DotWidth * PixelScale);
        OwnMaterial.Set(_lineColorId, ApplyAlpha(LineColor, Alpha));
        OwnMaterial.Set(_dotColorId, ApplyAlpha(DotColor, Alpha));
    }

    protected void CheckMesh()
    {
        if (_renderer != null)
            return;
        _renderer = SceneObject.Get<MeshRenderer>() ?? SceneObject.Add<MeshRenderer>();
        _renderer.SharedMaterial = Material;
        _renderer.Mesh = _mesh = new Mesh { Name = SceneObject.Name };
    }

    protected override void OnCreate() => CheckMesh();

    // After the viewer has moved.
    protected override void OnLateUpdate()
    {
        if (TrajectoryObject != null && Viewer != null)
            UpdateTransformation();
        UpdateColors();
    }

    protected override void OnDestroy() => _mesh?.Dispose();

    // A line often grows for some frames.
    private static int Capacity(int size) => (int)BitOperations.RoundUpToPowerOf2((uint)size);

    private void MakeCorners(int size)
    {
        (_uv, _indices) = (new Vector2[size], new int[size / Corners * 6]);
        for (var v = 0; v < size; v += Corners)
        {
            (_uv[v], _uv[v + 1], _uv[v + 2], _uv[v + 3]) = (new(-1, -1), new(-1, 1), new(1, -1), new(1, 1));
            ReadOnlySpan<int> quad = [v, v + 1, v + 2, v + 2, v + 1, v + 3];
            quad.CopyTo(_indices.AsSpan(v / Corners * 6));
        }
    }
}
