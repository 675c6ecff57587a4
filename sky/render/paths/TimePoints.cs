/*
 * Keeps a set of time marks along the line's path and renews it in every late update. The apparent
 * speed of the object and the field of view give a time step; Mark then walks the path in such
 * steps and makes or wakes the marks that fit on the screen. Place gives every mark its position,
 * colour and fading, and marks no longer wanted are destroyed once faded. Marks are keyed by their
 * second, so the same hour finds its old mark again, and a change of time zone discards them all.
 */
using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.Sky;

/// <summary>Decides which hours are marked on the path of an object over the observer's sky.</summary>
public sealed class TimePoints : Component
{
    private const long EightHours = 28800;

    /// <summary>By their seconds: a mark stays the same while the view moves and its step changes.</summary>
    private readonly Dictionary<long, TimePoint> _timePoints = [];

    /// <summary>What names take on the screen; all marks look at the same list.</summary>
    private readonly List<(Vector2 Middle, Vector2 Half)> _namesRooms = [];
    private ISkySettings? _settings;
    private ITimeProvider? _timeProvider;
    private ITimeManager? _timeManager;
    private ITrajectoryManager? _trajectoryManager;
    private ISkyCurveManager? _curves;
    private ISkyCurveSettings? _curveSettings;
    private CaptionsScript? _names;
    private AstronomyTimeZoneInfo? _zone;

    // Set in the scene.
    public Template? PointTemplate { get; set; }
    public NxProLineMesh? Line { get; set; }

    protected override void OnCreate()
    {
        (_settings, _timeManager) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ITimeManager>());
        (_trajectoryManager, _timeProvider) = (ServiceInitializer.Instance<ITrajectoryManager>(), ServiceInitializer.Instance<ISkyCore>()?.TimeProvider);
        (_curves, _names) = (ServiceInitializer.Instance<ISkyCurveManager>(), SceneObject.FindAny<CaptionsScript>());
        _curveSettings = ServiceInitializer.Instance<ISkyCurveSettings>();
        Accessibility.PreferredContentSizeChanged += UpdateFontSize;
    }

    /// <summary>
    /// The event is static and would otherwise keep calling, and keep alive, a destroyed component.
    /// </summary>
    protected override void OnDestroy() => Accessibility.PreferredContentSizeChanged -= UpdateFontSize;

    // After the line has been placed.
    protected override void OnLateUpdate()
    {
        if (Line?.TrajectoryObject is not { } source || _timeManager == null || _settings == null || SkyCoreBase.Viewer is not { } viewer)
            return;
        var path = _trajectoryManager?.GetTrajectory(source, Line.Viewer);
        var jd = _timeManager.Jd;
        var way = new Way(source, source.TrajectoryRotation(jd), source.TrajectoryFocus(jd, viewer, false));
        var period = source.TrajectoryPeriod(jd);
        // A 360th of the period, in days: four minutes for a period of one day. The lower bound
        // keeps the division below from meeting a zero period.
        var near = Math.Max(period, 0.01) / 360;

        // Seconds in which the object crosses a tenth of the picture.
        var tenth = viewer.UniversalFieldOfView / 10;
        var now = way.At(jd) - viewer.Position;
        var degreesPerDay = Vector3D.Angle(now, way.At(jd + near) - viewer.Position) * 180 / Math.PI / near;
        // With a field of 60 degrees and an object that moves 360 degrees a day, a tenth is 6
        // degrees and takes 6/360 of a day, 1440 seconds.
        var wanted = tenth * TimeSteps.Day / degreesPerDay;
        var (index, step) = TimeSteps.Choose(wanted);

        // The pattern "is var" matches null too, so it only names the zone; the comparison
        // decides. A mark's Time takes its zone at creation, so old marks can't be relabelled.
        if (_timeProvider?.TimeZone is var zone && !Equals(zone, _zone))
            ForgetAll();
        _zone = zone;
        // Withdraws all wishes first; Mark renews those that still hold, and the rest fade out.
        foreach (var (_, point) in _timePoints)
            point.Visibility = false;

        // A curve may have marks of its own.
        var hasOthers = _curves is { State: not SkyCurveState.None } && _curveSettings?.CurvePointMark.Value != PointMark.None;
        var isShown = path != null && !hasOthers
            && _settings.TimeMarks.Value && (_timeManager.JdSpeed == 0 || _timeManager.NowMode)
            && source is RelativeTrajectoryObject && wanted < TimeSteps.Day;
        if (isShown)
            Mark(way, viewer, now, Math.Max(jd - period, path!.FirstVisibleJD), Math.Min(jd + period, path.LastVisibleJD), tenth, index, step);
        if (_timePoints.Count > 0)
            _names?.FindRoomsToLeaveFree(_namesRooms);
        foreach (var (key, point) in _timePoints)
        {
            point.KeptFree = _namesRooms;
            Place(point, way, path, jd, period, near);
            // A mark no longer wanted may finish fading unless the step index has dropped by two
            // or more: one of level 4 stays at index 3 but goes at once at index 2.
            if (point.Visibility || (point.VisibilityAlpha > 0 && index >= point.Level - 1))
                continue;
            point.SceneObject.Destroy();
            // Dictionary allows removal during its own enumeration; adding an entry here would
            // throw.
            _timePoints.Remove(key);
        }
    }

    /// <summary>Their hours are those of another place.</summary>
    private void ForgetAll()
    {
        foreach (var point in _timePoints.Values)
            point.SceneObject.Destroy();
        _timePoints.Clear();
    }

    private void Mark(in Way way, IViewer viewer, Vector3D now, double from, double to, double tenth, int index, long step)
    {
        // No mark on the object itself, nor on its rings.
        var selected = SkyCoreBase.SelectedObject;
        // Radius, in radians, of the zone kept free around the selected object: half its size with
        // rings, plus 10 points, turned from pixels into an angle. With Tan 0.5, a height of 1000
        // and 100 pixels it is atan(50 / 500), about 5.7 degrees.
        var room = selected == null
            ? 0
            : Math.Atan2(viewer.Tan * ((viewer.PixelSize(selected, _timeManager!.Jd) * RingShare(selected) / 2) + (10 * Utils.PixelScale(1))),
                viewer.Height / 2);
        var zone = _timeProvider?.TimeZone ?? default!;
        if (step >= EightHours)
            from = TimeUtils.StartOfDay(from, zone);
        var (key, last) = (TimeSteps.SecondByJD(from), TimeSteps.SecondByJD(to));
        if (step <= EightHours)
        {
            // Full hours for clocks that are half an hour off too.
            var odd = (long)Math.Round(TimeUtils.LocalZoneHour(from, zone) * 3600.0) % 3600;
            // Integer division rounds down to a whole step on the shifted clock. With odd 1800 and
            // step 3600, key 10000 becomes 3 * 3600 - 1800 = 9000.
            key = ((key + odd) / step * step) - odd;
        }
        Vector3D? accepted = null;
        for (; key <= last; key += step)
        {
            var jd = TimeSteps.JDBySecond(key);
            var sight = way.At(jd) - viewer.Position;
            var place = viewer.WorldToScreenCenteredPoint(sight);
            if (place.Z <= 0 || Math.Abs(place.X) > SkyScreen.Width / 2f || Math.Abs(place.Y) > SkyScreen.Height / 2f)
                continue;
            // Compares with the last accepted place, so the earlier mark wins; in a field of 60
            // degrees they stand at least 3 degrees apart.
            if (accepted is { } other && Vector3D.Angle(sight, other) * 180 / Math.PI < tenth / 2)
                continue;
            // Set before the test for the object's zone, so a place hidden there still keeps its
            // neighbours at a distance.
            accepted = sight;
            if (selected != null && Vector3D.Angle(sight, now) < room)
                continue;
            if (!_timePoints.TryGetValue(key, out var point))
            {
                _timePoints[key] = point = PointTemplate!.Create(SceneObject).Get<TimePoint>()!;
                point.Time = new(jd, zone);
                point.Caption?.SetAlpha(0);
            }
            // The text depends on the step, so it is rewritten only when the index changes; a new
            // mark has level -1 and gets its first text here.
            if (point.Level != index)
            {
                var text = TimeSteps.FormatDateAndTime(point.Time, step);
                (point.Level, point.SceneObject.Name) = (index, text);
                point.Caption?.SetText(text);
            }
            point.Visibility = true;
        }
    }

    private double RingShare(SkyObject obj) => obj is PlanetSolarObject planet && SkyCoreBase.Navigator is { } navigator
        ? planet.AngularSizeWithRing(_timeManager!.Jd, navigator) / planet.AngularSize(_timeManager.Jd, navigator) : 1;

    private void Place(TimePoint point, in Way way, ITrajectory? path, double jd, double period, double near)
    {
        (point.WorldPos, point.WorldPrev, point.WorldNext) = (way.At(point.JD), way.At(point.JD - near), way.At(point.JD + near));
        point.SetColor(5, -5);
        point.LineAlpha = Line!.Alpha;
        // Falls from 1 at the present to 0 half a period away. The label takes this value on the
        // next line, before the tick's own is replaced below.
        point.PointAlpha = 1 - (float)Math.Clamp(Math.Abs(point.JD - jd) * 2 / period, 0, 1);
        point.CaptionAlpha = point.PointAlpha * point.LineAlpha;
        point.AnimatedAlpha = _settings!.TemporarilyDisableEffects.Value != true;

        // Ticks fade towards the ends of the line that is drawn.
        var end = path == null ? 0 : point.JD > jd ? path.LastVisibleJD : path.FirstVisibleJD;
        // Before the present both differences are negative, so the share is still positive. With a
        // period of 1 day, a mark 0.125 days ahead and the end at 0.2, the tick gets 0.375 while
        // its label keeps 0.75.
        if (end > 0)
            point.PointAlpha = 1 - (float)Math.Clamp((point.JD - jd) / (end - jd), 0, 1);
    }

    private void UpdateFontSize()
    {
        foreach (var (_, point) in _timePoints)
            point.Caption?.UpdateFontSize();
    }

    /// <summary>The path as it lies in space now.</summary>
    private readonly record struct Way(ITrajectoryObject Source, QuaternionD Rotation, Vector3D Focus)
    {
        /// <summary>
        /// Turns the point about the origin before shifting it to the focus. Rotation and focus are
        /// taken once per frame, so all marks lie on the same path as it stands now.
        /// </summary>
        public Vector3D At(double jd) => (Rotation * Source.TrajectoryPosition(jd, false)) + Focus;
    }
}
