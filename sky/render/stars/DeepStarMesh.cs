using System.Numerics;
using System.Runtime.InteropServices;

namespace Ostrel.Sky;

/// <summary>
/// The stars that only a telescope shows: of two millions those that stand in the view, as deep as it reaches. They are drawn like all others, but have no
/// place in the index of the star field: this mesh itself tells which ones they are.
/// </summary>
/// <remarks>Like <see cref="StarsInView"/> they stay until the view has turned or widened by a part, or reaches deeper.</remarks>
public sealed class DeepStarMesh : StarMesh
{
    // Magnitudes beyond what is seen now: while one zooms in, more come out every frame. And how many more than needed may stay.
    private const float Ahead = 0.5f, Spare = 1.5f;

    // Of the way from the middle to the corner, and radians.
    private const float Wider = 1.2f, Margin = 0.002f;
    private const float SecondsToAppear = 0.7f;

    // Whoever zooms out and in again finds them there. Then their catalogue is given back.
    private const double SecondsKept = 20;

    private static readonly PropertyId _alphaId = "_Alpha";
    private static readonly Vector2[] _corners = [new(-1, -1), new(-1, 1), new(1, -1), new(1, 1)];
    private static readonly Vector2[] _colors = [.. Enumerable.Range(0, 8).SelectMany(static color =>
        _corners.Select(corner => StarQuads.ColorCell(new DeepStar { Color = (byte)color }.Bv, (corner + Vector2.One) / 2)))];

    private readonly List<DeepStar> _stars = new(4096);
    private Mesh? _mesh;
    private Task<DeepStarTiles?>? _shipped;
    private DeepStarTiles? _tiles;
    private double _lastSeen;
    private float _appeared;
    private int _seen;
    private Vector3 _middle;
    private float _reach = float.NegativeInfinity, _depth;

    public override bool IsSorted => false;
    public override Mesh? SharedMesh => Renderer.Mesh ??= _mesh = new Mesh { Name = SceneObject.Name, NeverCull = true };

    /// <summary>Magnitude of the faintest star that is drawn now.</summary>
    public float Faintest { get; set; }

    /// <summary>Those that are drawn now, with some round the view, the brightest first.</summary>
    public ReadOnlySpan<DeepStar> Stars => CollectionsMarshal.AsSpan(_stars)[..(Renderer.Enabled ? _seen : 0)];

    /// <summary>They are still being read, or come out.</summary>
    public bool IsAppearing => Renderer.Enabled ? _appeared < 1 : _shipped is { IsCompleted: false };

    /// <summary>The number by which one of them is known everywhere.</summary>
    public int Id(int star) => _tiles!.NumberOf(_stars[star].Index).Id;

    protected override void OnCreate()
    {
        base.OnCreate();
        Fill();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();

        // In a wide field none of them is seen, and no file is read for them.
        var areSeen = Faintest > DeepStarTiles.First;
        if (areSeen)
        {
            _lastSeen = Clock.Real;
            _shipped ??= DeepStarTiles.Shipped;
            if (_tiles == null && _shipped.IsCompleted)
                _tiles = _shipped.Result;
        }
        else if (_shipped != null && _lastSeen < Clock.Real - SecondsKept)
            (_shipped, _tiles, _appeared) = (null, null, 0);
        Renderer.Enabled = _tiles != null && areSeen;
        if (!Renderer.Enabled)
            return;
        MathEx.GoTo(ref _appeared, 1, Clock.Delta / SecondsToAppear);
        if (_appeared < 1)
            Renderer.Material?.Set(_alphaId, Alpha * InfoFade * _appeared);
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        if (_tiles is not { } tiles)
            return;
        var toMesh = SceneObject.LocalToWorld.Inverse * camera.View.Inverse;
        var radius = Math.Min(StarsInView.Radius(camera.Projection), MathF.PI / 4);
        var middle = toMesh.Direction(-Vector3.UnitZ).Unit();
        var turned = MathF.Acos(Math.Clamp(Vector3.Dot(middle, _middle), -1, 1));
        if (Faintest > _depth || Faintest < _depth - Ahead - Spare || turned + radius + Margin > _reach || _reach > (1.6f * radius) + (4 * Margin))
        {
            (_middle, _reach, _depth) = (middle, (Wider * radius) + (2 * Margin), Faintest + Ahead);
            tiles.Find(_middle, _reach, _depth, _stars);

            // So that those too faint for the view are the end of the mesh.
            CollectionsMarshal.AsSpan(_stars).Sort(static (a, b) => a.Magnitude.CompareTo(b.Magnitude));
            Fill();
        }
        _seen = CountSeen();

        // Nobody would ask again for an empty mesh.
        Renderer.Quads = Math.Max(_seen, 1);
    }

    protected override void OnDestroy()
    {
        _mesh?.Dispose();
        base.OnDestroy();
    }

    private int CountSeen()
    {
        var (seen, hidden) = (0, _stars.Count);
        while (seen < hidden)
        {
            var middle = (seen + hidden) / 2;
            if (_stars[middle].Magnitude < Faintest)
                seen = middle + 1;
            else
                hidden = middle;
        }
        return seen;
    }

    private void Fill()
    {
        // An empty mesh has one star that nobody sees.
        var (mesh, count) = (SharedMesh!, Math.Max(_stars.Count, 1));
        var positions = mesh.WritePositions(4 * count);
        var normals = mesh.WriteNormals(4 * count);
        var uvs = mesh.WriteUv0(4 * count);
        var triangles = mesh.WriteTriangles(6 * count);
        ReadOnlySpan<int> corners = [0, 1, 2, 2, 1, 3];
        for (var i = 0; i < count; i++)
        {
            var (_, direction, magnitude, color) = _stars.Count > 0 ? _stars[i] : new DeepStar { Magnitude = 99 };
            var radius = StarSize.MeshRadius(magnitude);
            for (var corner = 0; corner < 4; corner++)
            {
                positions[(4 * i) + corner] = direction;
                normals[(4 * i) + corner] = new(_corners[corner] * radius, magnitude);
                uvs[(4 * i) + corner] = _colors[(4 * color) + corner];
            }
            for (var corner = 0; corner < 6; corner++)
                triangles[(6 * i) + corner] = (4 * i) + corners[corner];
        }
    }
}
