using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What the graphs have in common: curves with their dots, grids with their labels, and marks at moments.</summary>
/// <remarks>Lengths are in points, dates are Julian.</remarks>
public abstract partial class GraphProviderBase : Component, IGraphProvider
{
    protected const int VerticalItemCount = 5;

    private const double Minute = 1 / 1440.0;
    private const double ViewerDistance = 360;

    // Beyond both edges, which cut it.
    private static readonly TrajectorySettings _settings = new(0.5f, 0.05f, 0.15f, 0.05f, 0.15f);

    private readonly List<Trajectory> _trajectories = [];
    private readonly List<GraphObjectBase> _trajectoryObjects = [];
    private readonly List<GraphLineMesh> _lineMeshes = [];
    private readonly List<Sprite> _linePoints = [];
    private SkyObject[] _skyObjects = [];
    private NaturalViewer? _viewer;
    private bool _awake;

    // From the template.
    public Template HorizontalItemTemplate { get; set; } = null!;
    public Template VerticalItemTemplate { get; set; } = null!;
    public Template EventItemTemplate { get; set; } = null!;
    public Template LineMeshTemplate { get; set; } = null!;
    public Template ObjectPointTemplate { get; set; } = null!;

    /// <summary>Free room below (x) and above (y) the curves.</summary>
    public Vector2 FullBottomTopOffsets { get; set; }
    public float VerticalLabelWidth { get; set; } = 40;

    /// <summary>With the number of the curve, from 1, these are keys of the style sheet.</summary>
    public string LinePastColorTag { get; set; } = "GraphPastColor";
    public string LineFutureColorTag { get; set; } = "GraphFutureColor";

    /// <summary>Of the marks, and of the one at the moment shown.</summary>
    public string EventItemNormalColorTag { get; set; } = "TextColor";
    public string EventItemSpecialColorTag { get; set; } = "AccentColor";

    /// <summary>Windows in a second from which on the graph doesn't follow.</summary>
    public double GridUpdatingSpeed { get; set; } = 0.5;

    /// <summary>Labels that the edges would cut aren't shown.</summary>
    public bool IsHidingBorderText { get; set; }

    public ITimeProvider? TimeProvider { get; private set; }
    public TimeHrefClickedHandler? TimeHrefClicked { get; set; }
    public JdLongPressedHandler? JdLongPressed { get; set; }
    public GraphObjectBase? MainTrajectoryObject => _trajectoryObjects.Count == 0 ? null : _trajectoryObjects[0];
    public virtual double TrajectoryCenterJd => (TimeProvider?.Jd ?? 0) + (MainTrajectoryObject?.TrajectoryTimeShift ?? 0);
    public virtual double TrajectoryPeriod => MainTrajectoryObject?.TrajectoryPeriod(TrajectoryCenterJd) ?? 1;
    public virtual double HorizontalGridUpdatingSpeed => TrajectoryPeriod * GridUpdatingSpeed;

    protected float EventLabelMinGap { get; init; }
    protected IEventTimeItemInfoProvider? EventItemInfoProvider { get; private set; }
    protected IReadOnlyList<GraphObjectBase> TrajectoryObjects => _trajectoryObjects;
    protected static ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    protected static IObjects Objects => ServiceInitializer.Instance<IObjects>()!;
    protected AstronomyTimeZoneInfo Zone => TimeProvider?.TimeZone ?? AstronomyTimeZoneInfo.Utc;

    public virtual float PointsPerJd(Vector2 thisSize) => (float)(thisSize.X / TrajectoryPeriod);

    public virtual void SetState(SkyObject[] skyObjects, ITimeProvider timeProvider, IEventTimeItemInfoProvider? eventItemInfoProvider)
    {
        if (!_awake)
            Styles.Instance.OnModeChanged += OnStylesModeChanged;
        _awake = true;
        (_skyObjects, TimeProvider, EventItemInfoProvider) = (skyObjects, timeProvider, eventItemInfoProvider);
    }

    public virtual void CreateLines(Control parent)
    {
        var (size, scale) = (parent.Size(true), parent.PixelScale);
        var graphSize = new Vector2(size.X, size.Y - FullBottomTopOffsets.X - FullBottomTopOffsets.Y) * scale;
        if (ServiceInitializer.Instance<ITimeManager>() is not { } time
            || SceneObject.FindAny("/BaseInterface/InterfaceCamera")?.Get<Camera>() is not { } camera)
            return;
        _viewer = new NaturalViewer(camera, time) { GetPosition = () => new(MainTrajectoryObject?.ValueX(TrajectoryCenterJd) ?? 0, 0, -ViewerDistance) };
        for (var i = 0; i < _skyObjects.Length; i++)
        {
            _trajectoryObjects.Add(GetGraphObject(_skyObjects[i], Sky.Navigator, graphSize, 1));
            var path = new Trajectory(_skyObjects[i].Name ?? "", _settings, null, null);
            _trajectories.Add(path);
            if (_lineMeshes.Count == i)
                AddLine(parent, i);
            (_lineMeshes[i].Reach, _lineMeshes[i].Lift) = (graphSize.X / 2, (FullBottomTopOffsets.X - FullBottomTopOffsets.Y) / 2 * scale);
            _lineMeshes[i].SceneObject.Active = true;
            path.LineMesh = _lineMeshes[i];
            path.ShowTrajectory(_trajectoryObjects[i], _viewer, TrajectoryCenterJd, false);
        }
        SetScale();
    }

    public void UpdateTrajectories()
    {
        foreach (var path in _trajectories)
            path.Update(true, TrajectoryCenterJd);
    }

    /// <summary>For curves whose shape changes with the moment shown.</summary>
    public virtual void UpdateLines() { }

    public virtual void UpdatePoints()
    {
        for (var i = 0; i < _linePoints.Count; i++)
        {
            var (dot, line) = (_linePoints[i], _lineMeshes[i]);
            var above = (float)(line.CurrentY + line.Lift) / dot.PixelScale;
            dot.BorderMin = dot.BorderMin with { Y = 2 * above };
        }
    }

    public virtual void ReleaseResources()
    {
        foreach (var line in _lineMeshes)
            line.SceneObject.Destroy();
        foreach (var dot in _linePoints)
            dot.SceneObject.Destroy();
        _lineMeshes.Clear();
        _linePoints.Clear();
        _trajectoryObjects.Clear();
        _trajectories.Clear();
        ReleaseMarks();
        ReleaseGrids();
    }

    protected abstract GraphObjectBase GetGraphObject(SkyObject skyObject, INavigator navigator, Vector2 graphSize, double length);

    /// <summary>Samples the curves again.</summary>
    protected void ShowLines()
    {
        for (var i = 0; i < _trajectories.Count; i++)
            _trajectories[i].ShowTrajectory(_trajectoryObjects[i], _viewer!, TrajectoryCenterJd, false);
    }

    protected override void Ended()
    {
        base.Ended();
        if (_awake)
            Styles.Instance.OnModeChanged -= OnStylesModeChanged;
        ReleaseResources();
    }

    /// <summary>A copy of a template in the colours of the present mode.</summary>
    protected T Make<T>(Template template, Control parent) where T : Component
    {
        var made = template.Create(parent.SceneObject);
        made.SetLayer(parent.SceneObject.Layer);
        UIUtils.ChangeStyleRecursively(made, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
        return made.Get<T>()!;
    }

    private void AddLine(Control parent, int i)
    {
        // Each later curve lies a little nearer.
        var line = Make<GraphLineMesh>(LineMeshTemplate, parent);
        (line.Depth, line.Ground) = (-i, parent);
        _lineMeshes.Add(line);
        var dot = Make<Sprite>(ObjectPointTemplate, parent);
        dot.SceneObject.LocalPosition = new(0, 0, -_skyObjects.Length - i);
        _linePoints.Add(dot);
        OnStylesModeChanged();
    }

    private void OnStylesModeChanged()
    {
        for (var i = 0; i < _lineMeshes.Count; i++)
            (_lineMeshes[i].LineColor, _lineMeshes[i].DotColor) =
                (Styles.Instance.ColorByKey($"{LinePastColorTag}{i + 1}"), Styles.Instance.ColorByKey($"{LineFutureColorTag}{i + 1}"));
    }
}
