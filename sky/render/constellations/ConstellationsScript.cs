/*
 * Holds the state of the constellation display and ties it to the life of the component. OnCreate
 * fetches the services and makes the groups of borders, and OnEnable and OnDisable add and remove
 * the same handlers. UpdateVisibility does the work; it is called from OnUpdate unless the viewer
 * is resting, and directly when the style mode changes or effects are switched off. When the
 * catalogue's constellations change, the kept lists are cleared and the next pass builds them
 * anew.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>Decides in every frame which figures, lines and borders are seen, makes what is missing, one thing a frame, and ends what has faded.</summary>
[Order(-200)]
public sealed partial class ConstellationsScript : Component
{
    /// <summary>
    /// Filled by Regular when it is empty, and cleared when the constellations change.
    /// </summary>
    private readonly List<Constellation> _regular = [];
    private readonly HashSet<string> _missingModels = [];
    /// <summary>
    /// Scratch lists of RemoveFaded, empty between passes.
    /// </summary>
    private readonly List<string> _fadedFigures = [];
    private readonly List<Constellation> _fadedGraphs = [];

    private IObjects? _objects;
    private ISkySettings? _settings;
    private ITimeData? _timeData;
    private IInfoState? _infoState;
    private Func<int, Star?>? _findStar;

    /// <summary>Set before it is created.</summary>
    public Template? BaseTemplate { get; set; }
    public Template? GraphTemplate { get; set; }
    public Template? BoundaryTemplate { get; set; }

    /// <summary>By the name of the figure's picture, which constellations may share.</summary>
    public Dictionary<string, NxProConstellationSceneObject> SceneObjects { get; } = [];
    public Dictionary<Constellation, NxProStarGraph> StarGraphs { get; } = [];
    public Dictionary<string, ConstellationBoundary> Boundaries { get; } = [];

    /// <summary>Those whose picture or lines are shown.</summary>
    public IEnumerable<Constellation> Shown =>
        SceneObjects.Values.Where(static figure => figure.TargetVisibility).Select(static figure => (Constellation)figure.SkyObject)
            .Union(StarGraphs.Where(static graph => graph.Value.LineVisibility).Select(static graph => graph.Key));

    /// <summary>Whether to make at most one thing a frame.</summary>
    public bool SingleCreating => !(_settings?.TemporarilyDisableEffects.Value ?? false);

    public NxProStarGraph? ConstellationStarGraph(Constellation? constellation) => constellation == null ? null : StarGraphs.GetValueOrDefault(constellation);

    /// <summary>
    /// Two constellations without a model are not equal, and null equals nothing, not even null.
    /// Callers may therefore pass a missing selection or Nearest.
    /// </summary>
    public static bool EqualModels(SkyObject? a, SkyObject? b) =>
        b is Constellation second && a is Constellation { Model: not null } first && first.Model == second.Model;

    protected override void OnCreate()
    {
        (_objects, _settings, _timeData, _infoState) = (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ISkySettings>(),
            ServiceInitializer.Instance<ITimeData>(), ServiceInitializer.Instance<IInfoState>());
        _findStar = id => _objects?.SkyObject<Star>(SkyObjectType.Star, id);

        // Figures are seen whole at 60 degrees, and give way to the stars when one comes closer.
        (Constellation.DefaultMinFOVCoefForDisappearing, Constellation.DefaultMaxFOVCoefForDisappearing,
            Constellation.DefaultMaxFOVForDisappearing) = (1, 2, 60);
        // Needs BoundaryTemplate, which must be set by now; without it there are no borders, as
        // nothing here calls this again.
        CreateBoundaries();
    }

    protected override void OnEnable()
    {
        // Calls the pass directly, so new colours are also seen while the viewer rests and
        // OnUpdate skips it.
        Styles.Instance.OnModeChanged += UpdateVisibility;
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged += OnEffectsChanged;
        if (_objects != null)
            _objects.ObjectsUpdated += OnObjectsUpdated;
    }

    protected override void OnDisable()
    {
        // Styles.Instance is shared and its event would go on calling a disabled component, so
        // each handler added in OnEnable is taken off here.
        Styles.Instance.OnModeChanged -= UpdateVisibility;
        if (_settings != null)
            _settings.TemporarilyDisableEffects.ValueChanged -= OnEffectsChanged;
        if (_objects != null)
            _objects.ObjectsUpdated -= OnObjectsUpdated;
    }

    protected override void OnUpdate()
    {
        // Without a viewer this condition holds as well, but UpdateVisibility then returns at
        // once.
        if (SkyCoreBase.Viewer is not { IsResting: true })
            UpdateVisibility();
    }

    private void OnEffectsChanged()
    {
        // Switching effects off completes everything in one pass, even at rest. Switching them on
        // needs no pass of its own.
        if (_settings!.TemporarilyDisableEffects.Value)
            UpdateVisibility();
    }

    /// <summary>
    /// Which objects changed doesn't matter: both lists are dropped whole. Graphs are kept by
    /// constellation, and one whose object has left the catalogue is no longer reached by the loop
    /// of UpdateVisibility, so its targets must be cleared here. Figures need no such step, since
    /// each pass clears theirs.
    /// </summary>
    private void OnObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? changed)
    {
        if (type != SkyObjectType.Constellation)
            return;
        _regular.Clear();
        _starDirections.Clear();

        // What isn't wanted again under its new object fades away.
        foreach (var graph in StarGraphs.Values)
            (graph.TargetVisibility, graph.LineVisibility) = (false, false);
    }

    private void CreateBoundaries()
    {
        if (SceneObject.Find("Boundaries") is not { } parent || BoundaryTemplate == null)
            return;
        var borders = new ConstellationBoundaryCollection();
        borders.Prepare(needPaths: true, needConstellationFromPoint: false);
        foreach (var path in borders.Paths!)
        {
            // Paths with the same Parents share one group, so a border of several pieces fades as
            // one.
            if (!Boundaries.TryGetValue(path.Parents, out var group))
            {
                // Made inactive, because the group builds its mesh from Paths when it is created,
                // and these are only added below. UpdateParameters activates it when it is first
                // wanted.
                var made = BoundaryTemplate.Create(parent, it => (it.Name, it.Active) = (path.Parents, false));
                Boundaries[path.Parents] = group = made.Get<ConstellationBoundary>()!;
                group.Parents = path.Parents;
            }
            group.Paths.Add(path);
        }
    }
}
