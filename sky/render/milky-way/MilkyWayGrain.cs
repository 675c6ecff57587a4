using System.Numerics;

namespace Ostrel.Sky;

/// <summary>
/// The stars of which the Milky Way is made, fainter than those of the catalogue. They stand the closer together the brighter the band is,
/// and the closer one looks, the more of them come out: on the screen they are nearly always as many.
/// </summary>
/// <remarks>
/// Each part of the band has stars of its own, the same at every visit. They are scattered when it comes into view, and stay until the view has turned or
/// zoomed by a good part. In the axes of the band: the galactic centre lies along z, and y is the pole.
/// </remarks>
public sealed class MilkyWayGrain : Component
{
    // Degrees.
    private const float HalfBand = 22.5f, Side = 7.5f;
    private const int Columns = (int)(360 / Side), Rows = (int)(2 * HalfBand / Side);

    /// <summary>Stars of the first depth for a square degree of the brightest cloud. Each further depth has four times as many.</summary>
    private const float Crowd = 7;

    /// <summary>Pixels for each degree at which one sees the first depth.</summary>
    private const float FirstView = 9.5f;

    /// <summary>
    /// Depths for each doubling of the zoom. With a whole one the same clouds would always have as many stars on the screen, and near ones fill it.
    /// </summary>
    private const float Deeper = 0.85f;

    // How far the view may zoom in, in depths, and turn, as a share of its own reach, before the next stars are scattered.
    private const float DeeperBy = 0.25f, TurnsBy = 0.2f;
    private const int Deepest = 3;

    // Room for so many stars stays.
    private const int UsualCount = 4096;

    // Radians.
    private const float Margin = 0.01f;

    private static readonly PropertyId _depthId = "_Depth";

    private readonly Mesh _mesh = new() { Name = "milky way's stars", NeverCull = true, IsOfPoints = true };

    private Vector3[] _places = new Vector3[UsualCount];
    private Color[] _colors = new Color[UsualCount];
    private int _count;
    private byte[] _crowd = [];
    private int _width, _height;
    private Vector3 _middle;
    private float _reach = float.NegativeInfinity, _depth;

    public MeshRenderer Renderer { get; set; } = null!;

    /// <summary>Reads where the band is bright from its picture, which goes once round and from edge to edge.</summary>
    public void Follow(Texture? band)
    {
        if (band == null)
            return;
        (_width, _height) = (band.Width, band.Height);
        _crowd = new byte[_width * _height];
        var pixels = band.Pixels();
        var bytes = pixels.Length / _crowd.Length;

        // Where the clouds are twice as bright, one tells nearly four times as many stars apart.
        Span<byte> share = stackalloc byte[256];
        for (var i = 0; i < share.Length; i++)
            share[i] = (byte)(255 * MathF.Pow(i / 255f, 1.9f));
        for (var i = 0; i < _crowd.Length; i++)
            _crowd[i] = share[pixels[(bytes * i) + 1]];
    }

    protected override void OnCreate()
    {
        Show();
        _mesh.SetTriangles([0, 0, 0]);
        Renderer.Mesh = _mesh;
    }

    protected override void OnBeforeDraw(Camera camera)
    {
        var toBand = SceneObject.LocalToWorld.Inverse * camera.View.Inverse;
        var middle = toBand.Direction(-Vector3.UnitZ).Unit();
        var radius = Math.Min(StarsInView.Radius(camera.Projection), MathF.PI);
        var pixelsPerDegree = float.DegreesToRadians(camera.PixelHeight * Math.Abs(camera.Projection[1, 1]) / 2) / Utils.NotRoundedPixelScale(1);
        var depth = Math.Clamp(Deeper * MathF.Log2(pixelsPerDegree / FirstView), 0, Deepest);
        Renderer.Material?.Set(_depthId, depth);
        var turned = MathF.Acos(Math.Clamp(Vector3.Dot(middle, _middle), -1, 1));
        if (depth > _depth || depth < _depth - (2 * DeeperBy) || (turned + radius + Margin > _reach && _reach < MathF.PI))
            Scatter(middle, Math.Min(((1 + TurnsBy) * radius) + (2 * Margin), MathF.PI), depth + DeeperBy);
    }

    protected override void OnDestroy() => _mesh.Dispose();

    private void Scatter(Vector3 middle, float reach, float depth)
    {
        (_middle, _reach, _depth, _count) = (middle, reach, depth, 0);
        if (_crowd.Length > 0)
            for (var level = 0; level < depth + 1; level++)
                Scatter(level);
        Show();
    }

    private void Show()
    {
        if (_places.Length > 4 * Math.Max(_count, UsualCount))
        {
            Array.Resize(ref _places, Math.Max(_count, UsualCount));
            Array.Resize(ref _colors, _places.Length);
        }

        // Nobody would ask again for an empty mesh.
        var points = Math.Max(_count, 1);
        _mesh.SetPositions(_places.AsSpan(0, points));
        _mesh.SetColors(_colors.AsSpan(0, points));
    }

    /// <summary>The deeper, the smaller the parts: all have as many stars.</summary>
    private void Scatter(int level)
    {
        var parts = 1 << level;
        var side = Side / parts;
        var candidates = (int)(Crowd * Side * Side * (level == 0 ? 1 : 0.75f));
        var nearest = MathF.Cos(Math.Min(_reach + float.DegreesToRadians(0.75f * side), MathF.PI));
        for (var row = 0; row < Rows * parts; row++)
            for (var column = 0; column < Columns * parts; column++)
            {
                var (longitude, latitude) = ((column * side) - 180, (row * side) - HalfBand);
                if (Vector3.Dot(Direction(longitude + (side / 2), latitude + (side / 2)), _middle) >= nearest)
                    Scatter(level, longitude, latitude, side, candidates, (uint)((((level * 8191) + row) * 131071) + column));
            }
    }

    private void Scatter(int level, float longitude, float latitude, float side, int candidates, uint seed)
    {
        var least = MathF.Cos(_reach);
        var chance = (seed * 2654435761u) | 1;
        for (var i = 0; i < candidates; i++)
        {
            var (l, b, luck) = (longitude + (side * Next(ref chance)), latitude + (side * Next(ref chance)), Next(ref chance));
            var column = Math.Min((int)((l + 180) / 360 * _width), _width - 1);
            var row = Math.Min((int)((b + HalfBand) / (2 * HalfBand) * _height), _height - 1);
            if (luck * 256 >= _crowd[(row * _width) + column])
                continue;

            // The number of stars grows with the depth as it does from one to the next.
            var share = Next(ref chance);
            var depth = level == 0 ? MathF.Log2(Math.Max(share, 0.02f)) / 2 : level - 1 + (MathF.Log2(1 + (3 * share)) / 2);
            var place = Direction(l, b);
            if (depth < _depth && Vector3.Dot(place, _middle) >= least)
                Add(place, Tint(l, b, Next(ref chance)) with { A = depth });
        }
    }

    private void Add(Vector3 place, Color color)
    {
        if (_count == _places.Length)
        {
            Array.Resize(ref _places, 2 * _places.Length);
            Array.Resize(ref _colors, 2 * _colors.Length);
        }
        (_places[_count], _colors[_count]) = (place, color);
        _count++;
    }

    /// <summary>Old stars stand round the centre, young ones in the arms, and everywhere a few of the others.</summary>
    private static Color Tint(float longitude, float latitude, float chance)
    {
        var (along, across) = (longitude / 45, latitude / 16);
        var warmth = Math.Clamp((1.1f * MathF.Exp(-(along * along) - (across * across))) + (1.2f * (chance - 0.4f)), 0, 1);
        return new(float.Lerp(0.78f, 1, warmth), float.Lerp(0.88f, 0.88f, warmth), float.Lerp(1, 0.7f, warmth));
    }

    private static Vector3 Direction(float longitude, float latitude)
    {
        var (sinL, cosL) = MathF.SinCos(float.DegreesToRadians(longitude));
        var (sinB, cosB) = MathF.SinCos(float.DegreesToRadians(latitude));
        return new(sinL * cosB, sinB, cosL * cosB);
    }

    /// <summary>0 to 1.</summary>
    private static float Next(ref uint state)
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (state >> 8) / 16777216f;
    }
}
