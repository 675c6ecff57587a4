using System.Numerics;

namespace Ostrel.Sky;

/// <summary>Stars that become two when one zooms in, each where it stands in that year. From afar they shine as one, with the light of both.</summary>
public sealed class DoubleStarMesh : StarMesh
{
    // Pixels between two stars that begin to part, and between two that nobody takes for one.
    private const double Joined = 3, Parted = 12;

    // By so many magnitudes a companion is fainter while its light is still part of the star's.
    private const float Hidden = 8;

    // The fastest pairs turn by a degree or two in so many days.
    private const double Lasting = 30;

    private readonly StarQuads _quads = new();
    private readonly List<Light> _lights = [];
    private Func<int, Star?> _find = static _ => null;
    private Mesh? _mesh;
    private Vector3[] _positions = [], _normals = [];
    private (double Jd, double PixelsOfDegree) _drawn = (double.NaN, 0);

    public override bool IsSorted => false;
    public override Mesh? SharedMesh => Renderer.Mesh ??= _mesh = new Mesh { Name = SceneObject.Name };

    /// <summary>Of its lights.</summary>
    public int Count => _lights.Count;

    /// <summary>The star to which each light belongs: a companion without a number of its own is chosen with its star.</summary>
    public IEnumerable<int> Ids => _lights.Select(static light => light.Id);

    /// <summary>The star beside which a companion stands, and where and how bright that is drawn now; no star for a light that is the star itself.</summary>
    public (Star? Star, Vector3 Direction, float Magnitude) Companion(int index) =>
        (_lights[index].IsStar ? null : _lights[index].Star, _positions[4 * index], _normals[4 * index].Z);

    /// <param name="find">A star by its number.</param>
    public void Fill(Func<int, Star?> find)
    {
        _find = find;
        foreach (var group in StarCompanion.All.GroupBy(static it => it.StarId))
        {
            if (find(group.Key) is not { } star)
                continue;
            foreach (var companion in group)
                Add(new(star, companion, companion.OwnId > 0 ? find(companion.OwnId) : null));

            // The last one with its number is the star itself.
            Add(new(star, group.First(), star) { IsStar = true });
        }
        _quads.WriteTo(SharedMesh!);
        (_positions, _normals) = (SharedMesh!.Positions.ToArray(), SharedMesh.Normals.ToArray());

        void Add(Light light)
        {
            _lights.Add(light);
            _quads.Add((Vector3)light.Star.Direction, light.Alone, light.Bv);
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (SkyCoreBase.Viewer is not { } viewer || ServiceInitializer.Instance<ITimeData>() is not { } time)
            return;

        // In a wide view all are one, however wide it is.
        var pixels = Math.Max(double.DegreesToRadians(viewer.Height / (2 * viewer.Tan)), 1);
        if (pixels == _drawn.PixelsOfDegree && Math.Abs(time.Jd - _drawn.Jd) < Lasting)
            return;
        _drawn = (time.Jd, pixels);
        for (var i = 0; i < _lights.Count; i++)
            Place(i, time.Jd, pixels);
        SharedMesh!.SetPositions(_positions);
        SharedMesh.SetNormals(_normals);
    }

    protected override void OnDestroy()
    {
        _mesh?.Dispose();
        base.OnDestroy();
    }

    private void Place(int index, double jd, double pixelsOfDegree)
    {
        var light = _lights[index];
        var (east, north) = light.Companion.PlaceAt(jd);
        var parted = (float)Math.Clamp(((double.Hypot(east, north) * pixelsOfDegree) - Joined) / (Parted - Joined), 0, 1);
        var magnitude = float.Lerp(light.Together, light.Alone, parted);
        double ra = light.Star.Ra, dec = light.Star.Dec;
        if (!light.IsStar)
            (ra, dec) = (ra + (east / 15 / Math.Cos(double.DegreesToRadians(dec))), dec + north);

        // Its name and its mark go along.
        if (light is { IsStar: false, Own: { } own } && (_find(own.Id) ?? own) is var shown)
            (shown.Ra, shown.Dec) = ((float)ra, (float)dec);
        var (direction, radius) = ((Vector3)SkyUtils.RaDecToWorld(ra, dec), StarSize.MeshRadius(magnitude));
        for (var corner = 4 * index; corner < (4 * index) + 4; corner++)
        {
            _positions[corner] = direction;
            _normals[corner] = new(MathF.CopySign(radius, _normals[corner].X), MathF.CopySign(radius, _normals[corner].Y), magnitude);
        }
    }

    /// <param name="Star">The brighter one of the pair.</param>
    /// <param name="Companion">Of which this is the star or the companion.</param>
    /// <param name="Own">This one in the catalogue, if it has it.</param>
    private sealed record Light(Star Star, StarCompanion Companion, Star? Own)
    {
        public bool IsStar { get; init; }
        public int Id => Own?.Id ?? Star.Id;
        public float Bv => Own?.Bv ?? Companion.Bv;

        /// <summary>Magnitudes: in a close view, and from afar.</summary>
        public float Alone => IsStar ? Companion.StarMagnitude ?? Star.Magnitude : Own?.Magnitude ?? Companion.Magnitude;
        public float Together => Own?.Magnitude ?? Alone + Hidden;
    }
}
