using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Decides in every frame which figures, lines and borders are seen, makes what is missing, one thing a frame, and ends what has faded.</summary>
[Order(-200)]
public sealed partial class ConstellationsScript : Component
{
    private readonly List<Constellation> _regular = [];
    private readonly HashSet<string> _missingModels = [];
    private readonly List<string> _fadedFigures = [];
    private readonly List<Constellation> _fadedGraphs = [];

    private IObjects? _objects;
    private ISkySettings? _settings;
    private ITimeData? _timeData;
    private IInfoState? _infoState;
    private Func<int, Star?>? _findStar;

    /// <summary>Set before it is created.</summary>
    public Template? baseTemplate { get; set; }
    public Template? graphTemplate { get; set; }
    public Template? boundaryTemplate { get; set; }

    /// <summary>By the name of the figure's picture, which constellations may share.</summary>
    public Dictionary<string, NxProConstellationSceneObject> sceneObjects { get; } = [];
    public Dictionary<Constellation, NxProStarGraph> starGraphs { get; } = [];
    public Dictionary<string, ConstellationBoundary> boundaries { get; } = [];

    /// <summary>Those whose picture or lines are shown.</summary>
    public IEnumerable<Constellation> Shown =>
        sceneObjects.Values.Where(static figure => figure.targetVisibility).Select(static figure => (Constellation)figure.SkyObject)
            .Union(starGraphs.Where(static graph => graph.Value.lineVisibility).Select(static graph => graph.Key));

    /// <summary>Whether to make at most one thing a frame.</summary>
    public bool SingleCreating => !(_settings?.TemporarilyDisableEffects.Value ?? false);

    public NxProStarGraph? ConstellationStarGraph(Constellation? constellation) => constellation == null ? null : starGraphs.GetValueOrDefault(constellation);

    public static bool EqualModels(SkyObject? a, SkyObject? b) =>
        b is Constellation second && a is Constellation { model: not null } first && first.model == second.model;

    protected override void OnCreate()
    {
        (_objects, _settings, _timeData, _infoState) = (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkySettings>(),
            ServiceInitializer.Instance<ITimeData>(), ServiceInitializer.Instance<IInfoState>());
        _findStar = id => _objects?.SkyObject<Star>(SkyObjectType.Star, id);

        // Figures are seen whole at 60 degrees, and give way to the stars when one comes closer.
        (Constellation.defaultMinFOVCoefForDisappearing, Constellation.defaultMaxFOVCoefForDisappearing,
            Constellation.defaultMaxFOVForDisappearing) = (1, 2, 60);
        CreateBoundaries();
    }

    protected override void OnEnable()
    {
        Styles.Instance.OnModeChanged += UpdateVisibility;
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged += OnEffectsChanged;
        if (_objects != null)
            _objects.ObjectsUpdated += OnObjectsUpdated;
    }

    protected override void OnDisable()
    {
        Styles.Instance.OnModeChanged -= UpdateVisibility;
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged -= OnEffectsChanged;
        if (_objects != null)
            _objects.ObjectsUpdated -= OnObjectsUpdated;
    }

    protected override void OnUpdate()
    {
        if (SkyCoreBase.Viewer is not { IsResting: true })
            UpdateVisibility();
    }

    private void OnEffectsChanged()
    {
        if (_settings!.TemporarilyDisableEffects.Value)
            UpdateVisibility();
    }

    private void OnObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? changed)
    {
        if (type != SkyObjectType.Constellation)
            return;
        _regular.Clear();
        _starDirections.Clear();

        // What isn't wanted again under its new object fades away.
        foreach (var graph in starGraphs.Values)
            (graph.targetVisibility, graph.lineVisibility) = (false, false);
    }

    private void CreateBoundaries()
    {
        if (SceneObject.Find("Boundaries") is not { } parent || boundaryTemplate == null)
            return;
        var borders = new ConstellationBoundaryCollection();
        borders.Prepare(needPaths: true, needConstellationFromPoint: false);
        foreach (var path in borders.Paths!)
        {
            if (!boundaries.TryGetValue(path.parents, out var group))
            {
                var made = boundaryTemplate.Create(parent, it => (it.Name, it.Active) = (path.parents, false));
                boundaries[path.parents] = group = made.Get<ConstellationBoundary>()!;
                group.parents = path.parents;
            }
            group.paths.Add(path);
        }
    }
}
