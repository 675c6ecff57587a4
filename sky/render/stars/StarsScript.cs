namespace Ostrel.Sky;

/// <summary>
/// The star field: all stars of the catalogue in a few ready meshes,
/// an index from star to place and back, and empty meshes for stars that come later.
/// </summary>
/// <remarks>Meshes 0 and 1 hold the bright stars; the following ones are bands of fainter and fainter ones.</remarks>
[Order(-200)]
public partial class StarsScript : Component
{
    private const int MaxCachedStars = 100;

    private readonly Dictionary<int, Star?> _starsCache = [];
    private IObjects? _objects;
    private ITimeData? _timeData;

    // Number of the mesh, or less than 0.
    private int _deep = -1;

    /// <summary>Meshes from this number on are for stars that come later.</summary>
    public int usualBuffers { get; set; } = 9;

    /// <summary>By number. Set before the star field is created.</summary>
    public IReadOnlyList<StarMesh> stars { get; set; } = [];
    public Mesh?[] starMeshes { get; private set; } = [];

    /// <summary>Of those that have a place in the index.</summary>
    public int[] starCounts { get; private set; } = [];
    public DoubleStarMesh? Doubles { get; private set; }
    public DeepStarMesh? Deep => _deep < 0 ? null : (DeepStarMesh)stars[_deep];
    public StarTrails? trails { get; set; }
    public StarSelectedSceneObject? starSelectedScript { get; set; }
    public StarIndex Index { get; private set; } = StarIndex.Empty;
    protected IObjects? Objects => _objects;
    protected IInfoState? InfoState { get; private set; }

    protected override void OnCreate()
    {
        (_objects, _timeData, InfoState) =
            (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ITimeData>(), ServiceInitializer.Instance<IInfoState>());
        Doubles = stars.OfType<DoubleStarMesh>().FirstOrDefault();
        _deep = Enumerable.Range(0, stars.Count).FirstOrDefault(i => stars[i] is DeepStarMesh, -1);
        Doubles?.Fill(GetStar);
        starMeshes = [.. stars.Select(mesh => mesh.SharedMesh)];
        starCounts = [.. stars.Select(mesh => mesh.IsNameless ? 0 : (mesh.SharedMesh?.VertexCount ?? 0) / 4)];
        foreach (var mesh in stars)
            (mesh.SetAdditionalParams, mesh.InfoState) = (SetAdditionalParams, InfoState);
        if (starSelectedScript != null)
            starSelectedScript.InfoState = InfoState;
        ReadIndex();
        Index.Grow(stars.Count);
        for (var i = 0; i < stars.Count; i++)
            if (stars[i] is DoubleStarMesh mesh)
                Enter(mesh, i * StarIndex.SlotsPerMesh);
    }

    /// <summary>Named stars are those of the registry; others are made of their catalogue record.</summary>
    public Star? GetStar(int id)
    {
        if (_starsCache.TryGetValue(id, out var known))
            return known;
        var star = _objects?.SkyObject<Star>(SkyObjectType.Star, id);
        if (_starsCache.Count > MaxCachedStars)
            _starsCache.Clear();
        return _starsCache[id] = star;
    }

    public Star? GetStar(int buffer, int offset) =>
        (stars[buffer] is DeepStarMesh deep ? deep.Id(offset) : Index.Id(buffer, offset)) is > 0 and var id ? GetStar(id) : null;

    /// <summary>How many stars of a mesh can be chosen now.</summary>
    public int Count(int buffer) => stars[buffer] is DeepStarMesh deep ? deep.Stars.Length : starCounts[buffer];

    /// <summary>Gives a star without a place the next one of an additional mesh.</summary>
    public void AddStar(Star star)
    {
        _starsCache.Remove(star.id);
        if (star.id < 0 || Index.TryGetSlot(star.id, out _) || stars.Count == 0)
            return;
        var borderMagnitude = GetStar(Math.Min(3, stars.Count - 1), 0)?.magnitude ?? float.PositiveInfinity;
        var target = Math.Min(stars.Count - 1, usualBuffers + (!SkyUtils.IsInSmallChain(star) ? 0 : star.magnitude < borderMagnitude ? 1 : 2));
        Log.Info($"{star.magnitude} / {borderMagnitude} -> {target}");
        if (stars[target] is not AdditionalStarMesh mesh)
            return;
        if (starCounts[target] >= StarIndex.SlotsPerMesh)
        {
            Log.Warning($"Star {star.id} isn't drawn: mesh {target} is full");
            return;
        }
        Index.Grow(stars.Count);
        Index.Set(star.id, (target * StarIndex.SlotsPerMesh) + starCounts[target]++);
        mesh.AddStar(star);
    }

    private void Enter(DoubleStarMesh mesh, int slot)
    {
        foreach (var id in mesh.Ids)
            Index.Set(id, slot++);
    }

    /// <summary>A sky without stars is still a sky.</summary>
    private void ReadIndex()
    {
        const string Path = "catalogs/StarsIndex";
        var file = Resources.Load<byte[]>(Path);
        try
        {
            Index = StarIndex.Read(file ?? throw new InvalidDataException("it is missing"));
        }
        catch (InvalidDataException e)
        {
            Log.Tell($"No star field: \"{Path}\" can't be used, {e.Message}. \"./run content stars\" makes it anew.", LogLevel.Error);
            // The renderers: the objects are switched on again by each change of brightness, and have no pictures yet.
            foreach (var mesh in stars)
                mesh.Renderer.Enabled = false;
            Array.Clear(starCounts);
            Enabled = false;
        }
        Resources.Release(file);
    }
}
