namespace Ostrel.Sky;

/// <summary>The path of one object for one viewer: samples of its place on both sides of the present, drawn as a line that slides with time.</summary>
public sealed partial class Trajectory : ITrajectory
{
    private const float PastOfOpening = 0.05f;

    private readonly string _name;
    private readonly Template? _template;
    private readonly SceneObject? _parentTransform;
    private readonly AnimatedFloat _alphaAnimation = new();
    private readonly AnimatedFloat _openingAnimation = new();
    private ITrajectoryObject? _obj;
    private IViewer? _viewer;
    private float _orbitFade = 1;

    static Trajectory() => Engine.OnReset(SetDefaults);

    /// <param name="name">Of its line.</param>
    /// <param name="settings">How much is drawn.</param>
    /// <param name="template">Makes the line, below the next one. Whoever brings a line of its own needs neither.</param>
    public Trajectory(string name, TrajectorySettings settings, Template? template, SceneObject? parentTransform)
    {
        (_name, _template, _parentTransform) = (name, template, parentTransform);
        (_pastPart, _futurePart) = ((settings.PastTailBegin, settings.PastTailEnd), (settings.FutureTailBegin, settings.FutureTailEnd));
        _pastCount = ((int)(MaxPoints * settings.PastTailBegin), (int)(MaxPoints * settings.PastTailEnd));
        _futureCount = ((int)(MaxPoints * settings.FutureTailBegin), (int)(MaxPoints * settings.FutureTailEnd));
    }

    /// <summary>Lines that are seen from their end are sampled more coarsely.</summary>
    public static bool AngleSensitiveFrequency { get; set; }

    /// <summary>An animated path fades in; otherwise it is drawn out from its past end.</summary>
    public static bool AppearingViaAlpha { get; set; } = true;

    /// <summary>Seconds.</summary>
    public static float AppearingTime { get; set; } = 1;

    /// <summary>Length of a step between samples, as a share of the picture. Smaller is denser.</summary>
    public static double BaseSpaceStep { get; set; } = 0.05;

    public ITrajectoryObject? TrajectoryObject => _obj;
    public IViewer? Viewer => _viewer;
    public LineMesh? LineMesh { get; set; }
    public SceneObject? Line => LineMesh?.SceneObject;
    public bool IsDestroyed => _obj == null;
    public float Alpha => LineMesh?.Alpha ?? 0;

    public float TransformScale
    {
        get => Line?.LocalScale.X ?? 0;
        set
        {
            if (Line is { } line)
                line.LocalScale = new(value);
        }
    }

    public double FirstVisibleJD => _time.Count == 0 ? 0 : _time[Math.Clamp(_firstVisible, _time.FirstIndex, _time.LastIndex)];
    public double LastVisibleJD => _time.Count == 0 ? 0 : _time[Math.Clamp(_lastVisible, _time.FirstIndex, _time.LastIndex)];

    /// <summary>Shows it for a source, or anew.</summary>
    public void ShowTrajectory(ITrajectoryObject? obj, IViewer viewer, double jd, bool animated)
    {
        (_obj, _viewer, _jd) = (obj, viewer, jd);
        if (obj == null)
            return;
        LineMesh ??= FindOrMakeLine(obj, viewer);
        if (LineMesh == null)
            return;
        (LineMesh.TrajectoryObject, LineMesh.Viewer, _orbitFade) = (obj, viewer, 1);
        (_scale, _orbit, _parent) = (Scale, obj.TrajectoryOrbit(jd), obj.TrajectoryParent(jd));
        _way = obj.TrajectoryWay(jd);
        SampleAll(isWhole: !animated || AppearingTime == 0);

        (_alphaAnimation.OnFinish, _openingAnimation.OnFinish) = (null, null);
        _alphaAnimation.StartAnimation(1, animated && AppearingViaAlpha ? 0 : 1, Curve.NonLinear, animated && AppearingViaAlpha ? AppearingTime : 0);
        _openingAnimation.StartAnimation(1, animated && !AppearingViaAlpha ? 0 : 1, Curve.NonLinear, animated && !AppearingViaAlpha ? AppearingTime : 0);
        LineMesh.Alpha = _alphaAnimation.Current * viewer.TrajectoryAlpha(obj);
        Draw(obj, isNew: true);
        LineMesh.SceneObject.Active = true;
    }

    public void Update(bool priority, double jd)
    {
        if (_alphaAnimation.Processing)
            _alphaAnimation.Update(Clock.Delta);
        if (_obj == null || _viewer == null)
            return;
        _jd = jd;
        MathEx.GoTo(ref _orbitFade, HiddenPoint(jd) ? 0 : 1, Clock.Delta);
        if (LineMesh == null)
            return;
        LineMesh.Alpha = _alphaAnimation.Current * _orbitFade * _viewer.TrajectoryAlpha(_obj);
        var isSeen = LineMesh.Alpha > 0 && TransformScale > 0;
        if (Line!.Active != isSeen)
            Line.Active = isSeen;
        if (_openingAnimation.Processing)
            _openingAnimation.Update(Clock.Delta);
        if (isSeen)
            Draw(_obj, RefreshList(priority));
    }

    public void SetColors(Color lineColor, Color dotColor)
    {
        if (LineMesh != null)
            (LineMesh.LineColor, LineMesh.DotColor) = (lineColor, dotColor);
    }

    /// <param name="animated">Fades out first.</param>
    /// <param name="onHide">Called when nothing is left of it.</param>
    public void Hide(bool animated, Action? onHide)
    {
        _alphaAnimation.OnFinish = onHide == null ? null : new(onHide);
        if (LineMesh == null)
            return;
        if (!animated)
            LineMesh.Alpha = 0;
        _alphaAnimation.StartAnimation(0, animated ? _alphaAnimation.Current : 0, Curve.NonLinear, animated ? AppearingTime : 0);
    }

    public void HideAndDestroy(bool animated)
    {
        // So that a new path of the same object doesn't take over a line that is about to go.
        if (Line is { } line)
            line.Name = "toDestroy";
        else
            Destroy();
        Hide(animated, Destroy);
    }

    public void Destroy()
    {
        Line?.Destroy();
        (LineMesh, _obj) = (null, null);
        _pos.Clear();
        _time.Clear();
        (_from, _firstVisible, _lastVisible) = (0, 0, 0);
    }

    private static void SetDefaults() => (AngleSensitiveFrequency, AppearingViaAlpha, AppearingTime, BaseSpaceStep) = (false, true, 1, 0.05);

    private LineMesh? FindOrMakeLine(ITrajectoryObject obj, IViewer viewer)
    {
        if ((_parentTransform?.Children.FirstOrDefault(it => it.Name == _name) ?? _template?.Create(_parentTransform)) is not { } line)
            return null;
        line.Name = _name;
        if (line.Get<LineMesh>() is not { } mesh)
            return null;
        mesh.Alpha = viewer.TrajectoryAlpha(obj);
        return mesh;
    }

    private void Draw(ITrajectoryObject obj, bool isNew)
    {
        var shift = obj.TrajectoryFocus(_jd, _viewer!, true);
        var isHidden = _from >= _pos.FirstIndex && _from <= _pos.LastIndex && HiddenPoint(_jd);
        var current = isHidden ? _pos[_from] : obj.TrajectoryPosition(_jd, true);
        var last = LastVisible(_openingAnimation.Current);
        if (isNew)
            LineMesh!.GenerateMesh(_jd, _pos, _from, _firstVisible, last, current, shift);
        else
            LineMesh!.RefreshParameters(_jd, _from, _firstVisible, last, current, shift);
        LineMesh.AllowToBeCycled(CanBeCycled());
    }

    /// <summary>The past is drawn in the first moments, the future in all the rest.</summary>
    private int LastVisible(float opened) => opened switch
    {
        1 => _lastVisible,
        < PastOfOpening => (int)(_firstVisible + ((_from - _firstVisible) * opened / PastOfOpening)),
        _ => (int)(_from + ((opened - PastOfOpening) * (_lastVisible - _from) / (1 - PastOfOpening))),
    };
}
