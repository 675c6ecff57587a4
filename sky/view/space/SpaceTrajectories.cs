using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The orbits of the small solar system.</summary>
[Order(-300)]
public sealed class SpaceTrajectories : Component
{
    /// <summary>Each body trails most of its orbit behind it. The gap before it shows where it is going.</summary>
    private static readonly TrajectorySettings _settings = new(1, -0.05f, -0.05f, 0, 0);

    /// <summary>By which all orbits together have grown in a frame. Time alone hardly changes their length.</summary>
    private const double GrownDays = 0.5;

    private readonly TrajectoryManager _trajectoryManager = new();
    private readonly Dictionary<SolarObject, SolarTrajectoryObject> _trajectoryObjects = [];
    private ISkyObjectsInfoProvider? _infoProvider;
    private SolarObject? _selectedObject;
    private double _length;
    private double _jd;

    // Set in the template.
    public SpaceViewer Viewer { get; set; } = null!;
    public SceneObject Trajectories { get; set; } = null!;
    public Template Template { get; set; } = null!;
    public Template SelectedTemplate { get; set; } = null!;

    public ITimeData? TimeData { get; set; }

    public void ShowTrajectories(IReadOnlyList<SolarObject> objects)
    {
        foreach (var one in objects)
            ShowTrajectory(one, false);
    }

    public void ShowTrajectory(SolarObject solarObject, bool selected)
    {
        if (TimeData == null || _trajectoryObjects.ContainsKey(solarObject))
            return;
        _infoProvider ??= ServiceInitializer.Instance<ISkyObjectsInfoProvider>();
        if (selected)
            _selectedObject = solarObject;
        var orbit = _trajectoryObjects[solarObject] = new(solarObject);
        var color = LineColor(solarObject, selected);
        _trajectoryManager.ShowTrajectory(orbit, Viewer, selected ? SelectedTemplate : Template, Trajectories, TimeData.Jd,
            _infoProvider.GetMainTag(solarObject) ?? solarObject.Name ?? "", _settings, color, color, true);
    }

    public void HideTrajectory(SolarObject solarObject)
    {
        if (_trajectoryObjects.Remove(solarObject, out var orbit))
            _trajectoryManager.HideTrajectory(orbit, Viewer, true);
        if (_selectedObject == solarObject)
            _selectedObject = null;
    }

    public static Color LineColor(SolarObject solarObject, bool selected) =>
        selected ? Styles.Instance.ColorByKey("selectedSpaceColor") : SolarColors.Of(solarObject.Name);

    protected override void OnCreate() => Styles.Instance.OnModeChanged += UpdateColors;

    protected override void OnUpdate()
    {
        if (TimeData == null)
            return;

        // An orbit ends at its body, so each other moment takes it anew from there.
        if (Math.Abs(TimeData.Jd - _jd) > SpaceViewer.LeastDays)
            _jd = TimeData.Jd;
        _trajectoryManager.Update(false, _jd);

        // A comet's orbit takes its time to be drawn out.
        var length = 0.0;
        foreach (var (_, orbit) in _trajectoryObjects)
            if (_trajectoryManager.GetTrajectory(orbit, Viewer) is { } line)
                length += line.LastVisibleJD - line.FirstVisibleJD;
        if (Math.Abs(length - _length) > GrownDays)
            Viewer.Redraw();
        _length = length;
    }

    protected override void OnDestroy()
    {
        Styles.Instance.OnModeChanged -= UpdateColors;
        _trajectoryManager.HideTrajectories(false);
    }

    private void UpdateColors()
    {
        foreach (var (solarObject, orbit) in _trajectoryObjects)
            _trajectoryManager.SetColors(orbit, Viewer, LineColor(solarObject, solarObject == _selectedObject),
                LineColor(solarObject, solarObject == _selectedObject));
    }
}
