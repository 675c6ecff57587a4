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
    public int UsualBuffers { get; set; } = 9;

    /// <summary>By number. Set before the star field is created.</summary>
    public IReadOnlyList<StarMesh> Stars { get; set; } = [];
    public Mesh?[] StarMeshes { get; private set; } = [];

    /// <summary>Of those that have a place in the index.</summary>
    public int[] StarCounts { get; private set; } = [];
    public DoubleStarMesh? Doubles { get; private set; }
    public DeepStarMesh? Deep => _deep < 0 ? null : (DeepStarMesh)Stars[_deep];
    public StarTrails? Trails { get; set; }
    public StarSelectedSceneObject? StarSelectedScript { get; set; }
    public StarIndex Index { get; private set; } = StarIndex.Empty;
    protected IObjects? Objects => _objects;
    protected IInfoState? InfoState { get; private set; }

    protected override void OnCreate()
    {
        (_objects, _timeData, InfoState) =
            (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ITimeData>(), ServiceInitializer.Instance<IInfoState>());
        Doubles = Stars.OfType<DoubleStarMesh>().FirstOrDefault();
        _deep = Enumerable.Range(0, Stars.Count).FirstOrDefault(i => Stars[i] is DeepStarMesh, -1);
        Doubles?.Fill(GetStar);
        StarMeshes = [.. Stars.Select(mesh => mesh.SharedMesh)];
        StarCounts = [.. Stars.Select(mesh => mesh.IsNameless ? 0 : (mesh.SharedMesh?.VertexCount ?? 0) / 4)];
        foreach (var mesh in Stars)
            (mesh.SetAdditionalParams, mesh.InfoState) = (SetAdditionalParams, InfoState);
        if (StarSelectedScript != null)
            StarSelectedScript.InfoState = InfoState;
        ReadIndex();
        Index.Grow(Stars.Count);
        for (var i = 0; i < Stars.Count; i++)
            if (Stars[i] is DoubleStarMesh mesh)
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
        (Stars[buffer] is DeepStarMesh deep ? deep.Id(offset) : Index.Id(buffer, offset)) is > 0 and var id ? GetStar(id) : null;

    /// <summary>How many stars of a mesh can be chosen now.</summary>
    public int Count(int buffer) => Stars[buffer] is DeepStarMesh deep ? deep.Stars.Length : StarCounts[buffer];

    /// <summary>Gives a star without a place the next one of an additional mesh.</summary>
    public void AddStar(Star star)
    {
        _starsCache.Remove(star.Id);
        if (star.Id < 0 || Index.TryGetSlot(star.Id, out _) || Stars.Count == 0)
            return;
        var borderMagnitude = GetStar(Math.Min(3, Stars.Count - 1), 0)?.Magnitude ?? float.PositiveInfinity;
        var target = Math.Min(Stars.Count - 1, UsualBuffers + (!SkyUtils.IsInSmallChain(star) ? 0 : star.Magnitude < borderMagnitude ? 1 : 2));
        Log.Info($"{star.Magnitude} / {borderMagnitude} -> {target}");
        if (Stars[target] is not AdditionalStarMesh mesh)
            return;
        if (StarCounts[target] >= StarIndex.SlotsPerMesh)
        {
            Log.Warning($"Star {star.Id} isn't drawn: mesh {target} is full");
            return;
        }
        Index.Grow(Stars.Count);
        Index.Set(star.Id, (target * StarIndex.SlotsPerMesh) + StarCounts[target]++);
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
            foreach (var mesh in Stars)
                mesh.Renderer.Enabled = false;
            Array.Clear(StarCounts);
            Enabled = false;
        }
        Resources.Release(file);
    }
}
