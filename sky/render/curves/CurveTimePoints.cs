using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <summary>Writes dates or hours beside the copies on a curve, as many as have room.</summary>
public sealed class CurveTimePoints : Component
{
    private const long Year = 31622400;

    private readonly Dictionary<long, CurveTimePoint> _timePoints = [];
    private readonly Queue<CurveTimePoint> _pointsPool = [];
    private readonly List<CurveTimePoint> _shown = [];
    private readonly List<long> _gone = [];
    private readonly List<(Vector2 Middle, Vector2 Half)> _rooms = [];
    private readonly Dictionary<long, (AstroDate Date, string Text)> _texts = [];
    private IReadOnlyList<SkyCurvePosition>? _positions;
    private SolarObject? _solarObject, _sunObject;
    private AstronomyTimeZoneInfo _timeZone = AstronomyTimeZoneInfo.Utc;
    private PointMark _pointMark;
    private ISkySettings? _settings;
    private CaptionsScript? _names;
    private bool _dayMonthFormat, _needsColor, _isMoving;
    private ((float, float), (float, float)) _tones;
    private IReadOnlyList<long> _first = [];
    private int _level = -1;
    private long _step;
    private ITimeData? _currentTime;
    private Vector2 _bodyPlace;
    private double _lastJd;
    private (Vector3D Forward, Vector3D Up, double Tan, int Width, int Height) _view;

    /// <summary>Set in the scene.</summary>
    public Template? PointTemplate { get; set; }

    /// <summary>The seconds that have their texts now.</summary>
    public List<long> Marked() => [.. _timePoints.Where(static it => it.Value.Visibility).Select(static it => it.Key).Order()];

    /// <param name="first">The seconds that get their texts before others.</param>
    public void Prepare(SolarObject obj, ITimeData currentTime, AstronomyTimeZoneInfo timeZone, PointMark pointMark, IReadOnlyList<long>? first)
    {
        // A curve that is only drawn anew keeps its marks where it can.
        if (obj != _solarObject || pointMark != _pointMark || timeZone != _timeZone)
            ResetTimes();
        _solarObject = obj;
        _currentTime = currentTime;
        _timeZone = timeZone;
        _pointMark = pointMark;
        _first = first ?? [];
        (_positions, _level, _view) = (null, -1, default);
    }

    /// <summary>Once a frame, with the moments in view.</summary>
    public void UpdateTimes(IReadOnlyList<SkyCurvePosition> points)
    {
        if (_solarObject == null || _pointMark == PointMark.None)
            return;
        if (points.Count < 2)
        {
            // A jump of the clock has taken the curve out of the picture: its texts would stay where it was.
            if (_currentTime?.Jd != _lastJd)
                HideAll();
            return;
        }
        if (_positions == null)
            ChooseTexts(points);
        _positions = points;
        if (HasMoved())
            Choose(points);
        RemoveInvisiblePoints();
        if (!_needsColor && _tones == SkyObjectCaption.Tones)
            return;
        (_needsColor, _tones) = (false, SkyObjectCaption.Tones);
        foreach (var (_, mark) in _timePoints)
            mark.SetColor(5, -5);
    }

    /// <summary>The moment whose text is hit, if there is one.</summary>
    /// <param name="pos">Pixels from the lower left corner.</param>
    public SkyCurvePosition? HitTest(Vector2 pos)
    {
        var fromMiddle = pos - (new Vector2(SkyScreen.Width, SkyScreen.Height) / 2);
        foreach (var point in _positions ?? [])
            if (_timePoints.TryGetValue(TimeSteps.SecondByJD(point.Jd), out var mark) && mark.Visibility && mark.HitTest(fromMiddle))
                return point;
        return null;
    }

    /// <summary>Adds where its texts stand.</summary>
    /// <param name="rooms">Takes the middle of each, in pixels from that of the screen, and half its size.</param>
    /// <param name="space">Pixels that stay free on each side.</param>
    public void FindTexts(List<(Vector2 Middle, Vector2 Half)> rooms, Vector2 space)
    {
        foreach (var mark in _shown)
            if (mark.ScreenPos.Z > 0)
                rooms.Add((mark.CaptionPosition, mark.HalfSize + space));
    }

    public void ResetTimes()
    {
        foreach (var (_, mark) in _timePoints)
            mark.SceneObject.Destroy();
        foreach (var mark in _pointsPool)
            mark.SceneObject.Destroy();
        _timePoints.Clear();
        _pointsPool.Clear();
        _shown.Clear();
        (_positions, _solarObject, _level) = (null, null, -1);
    }

    protected override void OnCreate()
    {
        (_settings, _sunObject) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<IObjects>()?.Sun);
        _names = SceneObject.FindAny<CaptionsScript>();
        _settings?.NightMode.ValueChanged += ColorAnew;
        Accessibility.PreferredContentSizeChanged += UpdateFontSize;
        SkyScreen.Changed += Measure;
    }

    protected override void OnDestroy()
    {
        _settings?.NightMode.ValueChanged -= ColorAnew;
        Accessibility.PreferredContentSizeChanged -= UpdateFontSize;
        SkyScreen.Changed -= Measure;
    }

    // The colours of the mode change with the setting, before or after this.
    private void ColorAnew() => Dispatcher.Add(() => _needsColor = true);

    private void UpdateFontSize()
    {
        foreach (var (_, mark) in _timePoints)
            mark.Caption?.UpdateFontSize();
        Measure();
    }

    private void Measure()
    {
        foreach (var (_, mark) in _timePoints)
            mark.MeasureCaption();
    }

    /// <summary>With neither view nor clock all stays as it is, after one more frame: the names know only then where the stars are.</summary>
    private bool HasMoved()
    {
        if (SkyCoreBase.Viewer is not { } viewer || _currentTime == null)
            return false;
        var view = (viewer.Forward, viewer.Up, viewer.Tan, SkyScreen.Width, SkyScreen.Height);
        var wasMoving = _isMoving;
        _isMoving = view != _view || _currentTime.Jd != _lastJd;
        if (!_isMoving)
            return wasMoving;
        _needsColor |= _currentTime.Jd != _lastJd;
        (_view, _lastJd) = (view, _currentTime.Jd);
        return true;
    }

    private void HideAll()
    {
        foreach (var (_, mark) in _timePoints)
        {
            mark.Visibility = false;
            mark.Vanish();
        }
        _shown.Clear();
        _view = default;
        RemoveInvisiblePoints();
    }

    private void Choose(IReadOnlyList<SkyCurvePosition> points)
    {
        foreach (var (_, mark) in _timePoints)
            mark.Visibility = false;
        _shown.Clear();
        _names?.FindRoomsOfMarks(_rooms);
        if (SkyCoreBase.Viewer is { } viewer && SkyCoreBase.Navigator is { } navigator)
            _bodyPlace = (Vector2)viewer.WorldToScreenCenteredPoint(_solarObject!.GetPosition(_lastJd, navigator) - viewer.Position);
        for (var i = 0; i < points.Count; i++)
            if (_timePoints.TryGetValue(TimeSteps.SecondByJD(points[i].Jd), out var mark) && mark.Level == _level)
                Keep(mark, i);
        if (_first.Count > 0)
            AddMissing(points, isFirst: true);
        AddMissing(points, isFirst: false);
    }

    private void AddMissing(IReadOnlyList<SkyCurvePosition> points, bool isFirst)
    {
        for (var i = 0; i < points.Count; i++)
            if (TimeSteps.SecondByJD(points[i].Jd) is var second && !_timePoints.ContainsKey(second) && (!isFirst || _first.Contains(second))
                && CurveCalculatorHelper.IsVisible(points[i].Position, 1))
                Add(i);
    }

    /// <summary>One kind of text for the whole curve, after its shortest step; the year only where there are two.</summary>
    private void ChooseTexts(IReadOnlyList<SkyCurvePosition> points)
    {
        var (shortest, year) = (double.MaxValue, new AstroDate(points[0].Jd, _timeZone).Year);
        _dayMonthFormat = true;
        for (var i = 1; i < points.Count; i++)
        {
            shortest = Math.Min(shortest, points[i].Jd - points[i - 1].Jd);
            _dayMonthFormat &= new AstroDate(points[i].Jd, _timeZone).Year == year;
        }

        // A Julian date is good to some microseconds.
        (_level, _step) = TimeSteps.Choose(Math.Round(shortest * TimeSteps.Day, 2));
        _texts.Clear();
    }

    private string Text(AstroDate date)
    {
        if (_step >= Year)
            return AstroDateFormatter.FormatYear(date);
        if (_step >= TimeSteps.Day)
            return _dayMonthFormat ? AstroDateFormatter.FormatMonthDay(date, DateTimeFormatterStyle.Medium)
                : AstroDateFormatter.FormatDate(date, DateTimeFormatterStyle.Short);

        // Also full hours have their minutes.
        return TimeSteps.FormatTime(date, Math.Min(_step, 60));
    }

    /// <summary>It stays unless its text has come to lie over that of another one.</summary>
    private void Keep(CurveTimePoint mark, int index)
    {
        Place(mark, index);
        mark.Visibility = !MeetsShown(mark);
        if (mark.Visibility)
            _shown.Add(mark);
    }

    private void Add(int index)
    {
        if (!_pointsPool.TryDequeue(out var mark))
            mark = PointTemplate?.Create(SceneObject).Get<CurveTimePoint>();
        if (mark == null || _positions == null)
            return;
        var key = TimeSteps.SecondByJD(_positions[index].Jd);
        if (!_texts.TryGetValue(key, out var text))
        {
            // A full hour that went through a Julian date may come back a hair short: it is still that hour.
            var date = new AstroDate(_positions[index].Jd, _timeZone);
            _texts[key] = text = (date, Text(date.AddSeconds(0.5)));
        }
        mark.Init(_solarObject!, text.Date, _sunObject, text.Text, _level);
        (mark.LineAlpha, mark.PointAlpha, mark.CaptionAlpha) = (1, _pointMark == PointMark.TimePointer ? 1 : 0, 1);
        Place(mark, index);
        mark.Visibility = !MeetsShown(mark);
        mark.SceneObject.Active = mark.Visibility;
        if (!mark.Visibility)
        {
            _pointsPool.Enqueue(mark);
            return;
        }
        mark.Vanish();
        mark.SetColor(5, -5);
        _timePoints[key] = mark;
        _shown.Add(mark);
    }

    private void Place(CurveTimePoint mark, int index) =>
        mark.Place(_positions![index].Position, _positions[Math.Max(index - 1, 0)].Position, _positions[Math.Min(index + 1, _positions.Count - 1)].Position);

    private bool MeetsShown(CurveTimePoint mark)
    {
        foreach (var other in _shown)
            if (other != mark && mark.Intersects(other))
                return true;
        foreach (var (middle, half) in _rooms)
            if (mark.Covers(middle, half))
                return true;
        return mark.CoversNameOf(_bodyPlace);
    }

    private void RemoveInvisiblePoints()
    {
        foreach (var (key, mark) in _timePoints)
            if (!mark.Visibility && mark.VisibilityAlpha == 0)
                _gone.Add(key);
        foreach (var key in _gone)
        {
            _timePoints.Remove(key, out var mark);
            mark!.SceneObject.Active = false;
            _pointsPool.Enqueue(mark);
        }
        _gone.Clear();
    }
}
