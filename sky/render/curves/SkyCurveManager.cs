using System.Numerics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;
using static Ostrel.AstroConstants;

namespace Ostrel.NoctovaPro.SkyCurves;

/// <inheritdoc/>
/// <remarks>After the viewer has moved and before the bodies are placed.</remarks>
[Order(-300)]
public sealed partial class SkyCurveManager : Component, ISkyCurveManager
{
    private const int MaxLinePoints = 500;

    private readonly SkyCurveFactory _factory = new();
    private ISkyCurveCalculator? _calculator;
    private ITimeProvider? _timeProvider;
    private ITimeData? _timeData;
    private double _drawnJd;

    // Where a click on the curve has led the clock.
    private double? _clickedJd;
    private ISkyCurveSettings? _skyCurveSettings;
    private ISkySettings? _skySettings;

    public event Action<SkyCurveType?, SolarObject?, SkyCurveState>? StateChanged;

    // Set in the scene.
    public SkyCurveRenderer? CurveRenderer { get; set; }
    public CurveTimePoints? TimePoints { get; set; }
    public SkyCurveLine? Line { get; set; }

    public SkyCurveType? Curve { get; private set; }
    public SolarObject? SolarObject { get; private set; }

    public SkyCurveState State
    {
        get;
        private set
        {
            if (value == field)
                return;
            field = value;
            Log.Info($"SkyCurve.StateChanged: {value}");
            StateChanged?.Invoke(Curve, SolarObject, value);
        }
    }

    public CurveLayout? Layout => _calculator?.Layout is { } layout ? layout with { Marked = TimePoints?.Marked() } : null;
    public bool IsLine => _calculator is { IsLine: true };

    private bool HasLine => IsLine || _skyCurveSettings?.CurveShowLine.Value == true;
    private PointMark PointMark => _skyCurveSettings?.CurvePointMark.Value ?? PointMark.None;

    public IReadOnlyList<SkyCurveType> SupportedCurves(SkyObject? obj) => _factory.SupportedCurves(obj);

    public void Draw(SkyCurveType type, SolarObject obj, CurveLayout? layout = null) =>
        Draw(type, obj, layout?.Jd ?? _timeProvider?.Jd ?? 0, layout);

    public void ResetCurve()
    {
        Clear();
        ShowSkySettings();
        State = SkyCurveState.None;
    }

    public bool HitTest(Vector2 pos)
    {
        if (State == SkyCurveState.None || _timeProvider == null)
            return false;
        var hit = PointMark == PointMark.None ? null : TimePoints?.HitTest(pos);
        if ((hit ?? CurveRenderer?.HitTest(pos)) is not { } moment)
            return false;

        // Under the pointer, and not where it was: there the curve would leap.
        if (SolarObject != null && SkyCoreBase.Viewer is ISkyCamera viewer)
            viewer.Expect(SolarObject, viewer.WorldToScreenCenteredPoint(moment.Position - viewer.Position));
        _timeProvider.Jd = moment.Jd;
        _clickedJd = moment.Jd;
        return true;
    }

    /// <summary>Adds where dates or hours of the curve stand; names yield to them.</summary>
    /// <param name="rooms">Takes the middle of each, in pixels from that of the screen, and half its size.</param>
    /// <param name="space">Pixels that stay free on each side.</param>
    public void FindTexts(List<(Vector2 Middle, Vector2 Half)> rooms, Vector2 space)
    {
        if (_calculator != null && PointMark != PointMark.None)
            TimePoints?.FindTexts(rooms, space);
    }

    protected override void OnCreate()
    {
        ServiceInitializer.RegisterInstance<ISkyCurveManager>(this);
        (_timeProvider, _timeData) = (ServiceInitializer.Instance<ISkyCore>()?.TimeProvider, ServiceInitializer.Instance<ITimeData>());
        Subscribe();
    }

    protected override void OnUpdate()
    {
        if (_calculator == null || _timeData == null)
            return;
        var state = _calculator.UpdateState(_timeData.Jd, _skyCurveSettings?.CurveUnderHorizon.Value == false);
        if (state == SkyCurveState.ForceRedraw)
            Redraw();
        else if (state != SkyCurveState.None)
            State = state;

        var points = _calculator.CalculateVisibleTimes(_timeData.Jd, skipCurrent: true);
        CurveRenderer?.UpdateTimes(IsLine ? [] : points);
        if (PointMark != PointMark.None)
            TimePoints?.UpdateTimes(points);
        if (HasLine)
            Line?.UpdateTimes(_calculator.CalculateTimes(_timeData.Jd, MaxLinePoints), _calculator.LastPointJd(_timeData.Jd, points));
    }

    protected override void OnDestroy()
    {
        Unsubscribe();
        ServiceInitializer.UnregisterInstance<ISkyCurveManager>(this);
    }

    private void Draw(SkyCurveType type, SolarObject obj, double jd, CurveLayout? layout)
    {
        if (_timeData == null || _timeProvider == null || SkyCoreBase.Viewer == null)
            return;

        // The same curve in another density keeps what it can.
        var calculator = _calculator != null && Curve == type && SolarObject == obj ? _calculator : _factory.CreateCalculator(type, obj);
        if (calculator == null)
        {
            ResetCurve();
            return;
        }

        if (calculator != _calculator)
            Clear();
        HideSkySettings();
        (_calculator, Curve, SolarObject, _drawnJd) = (calculator, type, obj, jd);
        var frequency = _skyCurveSettings?.CurvePointFrequency.Value ?? default;
        calculator.IsLine = !StarlikePoint.IsSeenUnchosen(obj, SkyCoreBase.Viewer);
        if (layout is { } known)
            calculator.Prepare(known, frequency, _timeProvider.TimeZone);
        else
            calculator.Prepare(jd, frequency, _timeProvider.TimeZone);
        CurveRenderer?.Prepare(type, obj, _timeData, calculator.IsHorizontal, calculator.OrderByJd);
        PrepareLine();
        PrepareTimePoints();
        State = SkyCurveState.Redrawing;
    }

    private void Clear()
    {
        (_calculator, Curve, SolarObject, _clickedJd) = (null, null, null, null);
        CurveRenderer?.ResetCurve();
        TimePoints?.ResetTimes();
        Line?.ResetCurve();
    }

    private void Redraw()
    {
        if (Curve is not { } curve || SolarObject is not { } body)
            return;
        Log.Info("SkyCurve.RedrawCurve");

        // It follows the clock, but who went along the curve by its own marks stays on the same one.
        var now = _timeData?.Jd ?? _drawnJd;
        Draw(curve, body, _clickedJd is { } clicked && Math.Abs(now - clicked) < Second ? _drawnJd : now, layout: null);
    }

    private void PrepareLine()
    {
        Line?.ResetCurve();
        if (_calculator != null && SolarObject != null && _timeData != null && SkyCoreBase.Viewer is { } viewer)
            Line?.Prepare(SolarObject, viewer, _timeData, _calculator.IsHorizontal);
    }

    private void PrepareTimePoints()
    {
        if (PointMark == PointMark.None)
            TimePoints?.ResetTimes();
        else if (SolarObject != null && _timeData != null && _timeProvider != null)
            TimePoints?.Prepare(SolarObject, _timeData, _timeProvider.TimeZone, PointMark, _calculator?.Layout.Marked);
    }
}
