using System.Numerics;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The surface of a graph. It follows the time of its clock, and moves it: by a drag, a fling, or a tap on a mark.</summary>
public sealed class GraphControl : Control
{
    private const float LeastFling = 10, FlingShare = 0.1f, UsualFrame = 1 / 60f;

    private IGraphProvider? _graphProvider;
    private Vector2 _prevSize;
    private float _prevScale;
    private bool _needRecreateLines;
    private double _centerJdUpdate;
    private bool _isOwnChange;

    // The way the time goes by itself: what is left of it after a frame.
    private Func<float, bool>? _slide;

    // From the template.
    public Control HorizontalGridControl { get; set; } = null!;
    public Control VerticalGridControl { get; set; } = null!;
    public Control LineGridControl { get; set; } = null!;
    public Curve ToJdSlideCurve { get; set; } = Curve.InOutCubic;

    /// <summary>Seconds.</summary>
    public float ToJdSlideDuration { get; set; } = 0.5f;
    public float ToPosSlideDuration { get; set; } = 0.8f;

    /// <summary>Whether the graph follows the time.</summary>
    public Func<bool> IsUpdating { get; set; } = static () => true;
    public bool IsSliding => _slide != null;
    public override bool HasHorizontalRespond => true;

    /// <summary>What is drawn, and whose clock counts.</summary>
    public IGraphProvider? Provider => _graphProvider;

    public void Init(IGraphProvider graphProvider)
    {
        Release();
        _graphProvider = graphProvider;
        graphProvider.TimeHrefClicked = TimeHrefClicked;
        graphProvider.TimeProvider?.TimeChanged += OnTimeChanged;
        _needRecreateLines = true;
    }

    public void StopSlide() => _slide = null;

    /// <summary>To a date.</summary>
    public void AnimateSlide(double fromJd, double toJd)
    {
        var (elapsed, way) = (0f, toJd - fromJd);
        if (way == 0)
        {
            StopSlide();
            return;
        }
        Change(clock => clock.Now = false);
        _slide = seconds =>
        {
            elapsed += seconds;
            var share = AnimatedFloat.ProgressCurveValue(Math.Min(1, elapsed / ToJdSlideDuration), ToJdSlideCurve);
            Change(clock => clock.Jd = fromJd + (way * share));
            return elapsed < ToJdSlideDuration;
        };
    }

    /// <summary>On and on, ever slower.</summary>
    /// <param name="deltaPos">The way of its first frame, of which sixty make a second.</param>
    public void AnimateSlide(Vector2 deltaPos)
    {
        var elapsed = 0f;
        _slide = seconds =>
        {
            elapsed += seconds;
            var left = 1 - Math.Min(1, elapsed / ToPosSlideDuration);
            ApplyTouchDelta(deltaPos * (left * left * seconds / UsualFrame));
            return elapsed < ToPosSlideDuration;
        };
    }

    /// <summary>Moves the time by what lies under the finger's way.</summary>
    public void ApplyTouchDelta(Vector2 deltaPos)
    {
        if (_graphProvider is not { } provider)
            return;
        var days = deltaPos.X / PixelScale / provider.PointsPerJd(Size(true));
        Change(clock => clock.Jd -= days);
    }

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        base.OnMove(pos, deltaPos);
        StopSlide();
        ApplyTouchDelta(deltaPos);
    }

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        base.OnSlide(pos, deltaPos, deltaTime);
        var ofUsualFrame = deltaTime > 0 ? deltaPos * (UsualFrame / deltaTime) : deltaPos;
        if (Math.Abs(ofUsualFrame.X) > LeastFling)
            AnimateSlide(ofUsualFrame * FlingShare);
    }

    public override void OnLayout()
    {
        if (_graphProvider is not { } provider)
            return;

        // The curves go on while the time races.
        var isUpdating = IsUpdating();
        Show(HorizontalGridControl, isUpdating);
        Show(VerticalGridControl, isUpdating);
        var size = Size(true);
        if (size.X <= 0)
            return;
        var isNew = _needRecreateLines || Vector2.DistanceSquared(size, _prevSize) >= 1e-10f || PixelScale != _prevScale;
        if (isNew)
            CreateLines(provider, size);
        if (provider.MainTrajectoryObject == null)
            return;
        provider.UpdateTrajectories();
        var (center, period, update) = (provider.TrajectoryCenterJd, provider.TrajectoryPeriod, provider.HorizontalGridUpdatePeriod);
        if (isNew)
        {
            provider.CreateVerticalGrid(VerticalGridControl, center);
            provider.CreateHorizontalGrid(HorizontalGridControl, center);
            _centerJdUpdate = 0;
        }
        if (Math.Abs(_centerJdUpdate - center) >= update)
        {
            // Lines and marks are placed in the layer, which begins at the edge again.
            _centerJdUpdate = center;
            MoveLayer(0);
            provider.UpdateVerticalItems(center);
            provider.UpdateHorizontalItems(HorizontalGridControl, center);
            provider.UpdateLines();
            provider.CreateEvents(HorizontalGridControl, center, center - period + update, center + period + update);
        }
        MoveLayer((float)(provider.PointsPerJd(size) * (_centerJdUpdate - center)));
        provider.UpdatePoints();
        provider.UpdateEvents(HorizontalGridControl, center);
        provider.UpdateGridItemsAlpha(HorizontalGridControl);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_slide is { } slide && !slide(Clock.Delta) && _slide == slide)
            _slide = null;
    }

    protected override void OnDestroy()
    {
        Release();
        base.OnDestroy();
    }

    private static void Show(Control layer, bool isShown)
    {
        if (layer.SceneObject.Active != isShown)
            layer.SceneObject.Active = isShown;
    }

    private void MoveLayer(float left) => HorizontalGridControl.BorderMin = HorizontalGridControl.BorderMin with { X = left };

    private void CreateLines(IGraphProvider provider, Vector2 size)
    {
        provider.ReleaseResources();
        foreach (var layer in (ReadOnlySpan<Control>)[HorizontalGridControl, VerticalGridControl, LineGridControl])
        {
            layer.DesignSize = size;
            layer.Layout(this);
        }
        (_prevSize, _prevScale, _needRecreateLines) = (size, PixelScale, false);
        provider.CreateLines(LineGridControl);
    }

    private void Release()
    {
        StopSlide();
        if (_graphProvider is not { } provider)
            return;
        provider.ReleaseResources();
        provider.TimeProvider?.TimeChanged -= OnTimeChanged;
        _graphProvider = null;
    }

    /// <summary>The first tap on a mark brings its moment to the middle, the next one shows it in the sky.</summary>
    private void TimeHrefClicked(EventTimeItem item)
    {
        if (_graphProvider is not { TimeProvider: { } time } provider)
            return;
        if (!provider.IsTimeNearProviderTime(item))
        {
            AnimateSlide(time.Jd, item.Jd);
            return;
        }
        if (provider.MainTrajectoryObject?.SkyObject is not { } skyObject)
        {
            Log.Error($"{nameof(GraphControl)}: skyObject is null!");
            return;
        }
        time.Jd = item.Jd;
        if (ServiceInitializer.Instance<ISkyCore>()?.LocationProvider is not { } place)
            return;
        var moment = new SkyParams(item.Jd, place.CurrentLocation, place.TimeZone);
        ServiceInitializer.Instance<NavigationManager>()?.MinimizeTopPanel(() => ServiceInitializer.Instance<ISelector>()?.Select(skyObject, moment, false));
    }

    // The clock tells of a change while it is made.
    private void Change(Action<ITimeProvider> change)
    {
        if (_graphProvider?.TimeProvider is not { } time)
            return;
        _isOwnChange = true;
        change(time);
        _isOwnChange = false;
    }

    private void OnTimeChanged(double jd)
    {
        if (!_isOwnChange)
            StopSlide();
        _graphProvider?.SetEventItemsParameters(false);
    }
}
