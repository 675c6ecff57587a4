using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.Sky;

/// <summary>
/// Keeps one scene object for each satellite that the registry knows, that the server counts among the brightest, or that somebody has chosen.
/// </summary>
public sealed class SatellitesScript : Component
{
    private const int SpaceStation = 25544;

    private readonly List<Satellite> _satellites = [], _drawn = [], _seen = [];
    private readonly List<SatelliteSceneObject> _sceneObjects = [];
    private readonly Dictionary<int, int> _numbers = [];
    private IObjects? _objects;
    private NxProSatelliteLoader? _loader;
    private ITimeData? _timeData;
    private IInfoState? _infoState;
    private ISkySettings? _settings;
    private ISelection? _selection;

    /// <summary>Set in the scene: a satellite with a point and a model.</summary>
    public Template? SatelliteTemplate { get; set; }

    /// <summary>Those that the last frame has drawn.</summary>
    public IReadOnlyList<Satellite> Drawn => _drawn;

    /// <summary>Those of them that one notices: in sunlight and bright enough, chosen, or shown because the user wants to see all.</summary>
    public IReadOnlyList<Satellite> Seen => _seen;

    /// <summary>Place in both lists; -1 for none.</summary>
    public int GetNumber(int noradId) => _numbers.GetValueOrDefault(noradId, -1);
    public Satellite? GetSatellite(int noradId) => GetNumber(noradId) is >= 0 and var number ? _satellites[number] : null;
    public SatelliteSceneObject? GetSceneObject(int noradId) => GetNumber(noradId) is >= 0 and var number ? _sceneObjects[number] : null;

    public int AddSatellite(Satellite satellite)
    {
        if (GetNumber(satellite.Id) is >= 0 and var known)
            return known;
        if (_timeData == null || SkyCoreBase.Viewer is not { } viewer || SatelliteTemplate == null)
            return -1;
        var made = SatelliteTemplate.Create(SceneObject).Get<SatelliteSceneObject>()!;
        if (satellite.Id != SpaceStation)
        {
            // Nobody comes near enough to the others.
            made.Model?.SceneObject.Destroy();
            made.Model = null;
        }
        made.Create(satellite, _timeData, viewer, _infoState);
        UpdateColors(made);
        _satellites.Add(satellite);
        _sceneObjects.Add(made);
        return _numbers[satellite.Id] = _satellites.Count - 1;
    }

    public void AddSatellites(IEnumerable<Satellite> satellites)
    {
        foreach (var satellite in satellites)
            AddSatellite(satellite);
    }

    /// <summary>Adds those that are new; the others go on with the elements that came.</summary>
    public void UpdateSatellites(IEnumerable<SkyObject> satellites)
    {
        foreach (var satellite in satellites.OfType<Satellite>())
        {
            if (GetNumber(satellite.Id) is not (>= 0 and var number))
                AddSatellite(satellite);
            else if (_satellites[number] != satellite)
            {
                // In place, so that it doesn't blink.
                _satellites[number] = satellite;
                _sceneObjects[number].Replace(satellite);
            }
        }
    }

    protected override void OnStart()
    {
        (_objects, _timeData, _infoState) =
            (ServiceInitializer.Instance<IObjects>(), ServiceInitializer.Instance<ITimeManager>(), ServiceInitializer.Instance<IInfoState>());
        if (_objects == null)
            return;
        _loader = _objects.SatellitesLoader as NxProSatelliteLoader;
        UpdateSatellites(_objects.SkyObjects(SkyObjectType.Satellite));
        if (_loader != null)
            _loader.CategoryUpdated += OnCategoryUpdated;
        _objects.ObjectsUpdated += OnObjectsUpdated;
        (_settings, _selection) = (ServiceInitializer.Instance<ISkySettings>(), SceneObject.FindAny<SelectionScript>());
        _settings?.ArtificialSatellites.ValueChanged += RequestElements;
        _selection?.SelectionChanged += OnSelectionChanged;
        Styles.Instance.OnModeChanged += UpdateColor;
        if (SceneObject.FindAny<CaptionsScript>() is { } captions)
            captions.SatellitesOnScreen = () => _seen;
    }

    protected override void OnDestroy()
    {
        if (_loader != null)
            _loader.CategoryUpdated -= OnCategoryUpdated;
        if (_objects != null)
            _objects.ObjectsUpdated -= OnObjectsUpdated;
        _settings?.ArtificialSatellites.ValueChanged -= RequestElements;
        _selection?.SelectionChanged -= OnSelectionChanged;
        Styles.Instance.OnModeChanged -= UpdateColor;
    }

    // After the viewer has moved.
    protected override void OnLateUpdate()
    {
        _drawn.Clear();
        _seen.Clear();
        for (var i = 0; i < _sceneObjects.Count; i++)
        {
            _sceneObjects[i].UpdateVisibility();
            if (!_sceneObjects[i].SceneObject.Active)
                continue;
            _drawn.Add(_satellites[i]);
            if (IsSeen(_satellites[i]))
                _seen.Add(_satellites[i]);
        }
    }

    private bool IsSeen(Satellite satellite) => SkyCoreBase.Viewer is { } viewer && satellite.IsValidTime(_timeData!, viewer)
        && (satellite.IsEqualTo(SkyCoreBase.SelectedObject) || _settings?.ArtificialSatellites.Value == SatelliteModeType.Orrery
            || (StarlikePoint.IsSeen(satellite, viewer) && !satellite.CheckInEarthShadow(_timeData!.Jd)));

    private static void UpdateColors(SatelliteSceneObject satellite)
    {
        var styles = Styles.Instance;
        satellite.UpdateColors(styles.ColorByKey("objectSatelliteSprite"), styles.ColorByKey("objectSatelliteTailSprite"), styles.ColorByKey("object"));
    }

    private void UpdateColor()
    {
        foreach (var satellite in _sceneObjects)
            UpdateColors(satellite);
    }

    // Whoever looks for satellites wants to see them where they are.
    private void RequestElements() => _objects?.SatellitesLoader?.RequestElements();

    private void OnSelectionChanged(SkyObject? chosen)
    {
        if (chosen is Satellite or SatelliteGroup)
            RequestElements();
    }

    private void OnCategoryUpdated(Satellites.Category category)
    {
        if (category != _loader!.BrightestCategory)
            return;
        Log.Info($"SatellitesScript.OnCategoryUpdated: {category.Identifier}");
        UpdateSatellites(category.Satellites);
    }

    private void OnObjectsUpdated(SkyObjectType type, IEnumerable<SkyObject>? objects)
    {
        if (type == SkyObjectType.Satellite && objects != null)
            UpdateSatellites(objects);
    }
}
