using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// Curves of the chosen body, and how far in time the chosen satellite is known.
public sealed partial class MainScreenControlsRoot
{
    private const string NotVisibleKey = "INFO_NOTICE_CURVE_NOT_VISIBLE";
    private const string DotsKey = "INFO_NOTICE_CURVE_DOTS";
    private const string DotsWithSummerTimeKey = "INFO_NOTICE_CURVE_DOTS_SUMMER_TIME";

    // What was told of a curve, by the key: each once.
    private readonly Dictionary<string, string> _curveNotices = [];
    private (SkyCurveType?, SolarObject?) _toldCurve;
    private string? _oldOrbit;

    // Where a curve stopped the clock that followed the real moment.
    private double? _stoppedJd;

    /// <summary>A curve stands for many moments: the clock stops until it has gone.</summary>
    /// <param name="clampCurveType">A body without this curve gets its first one.</param>
    public void StopTimeAndDrawSkyCurve(SkyCurveType type, SolarObject? body, bool clampCurveType)
    {
        if (body == null || _skyCurveManager == null || _timeProvider is not { } clock)
            return;
        if (clampCurveType)
        {
            var supported = _skyCurveManager.SupportedCurves(body);
            if (supported.Count == 0)
                return;
            if (!supported.Contains(type))
            {
                type = supported[0];
                _skyCurveSettings?.CurveType = type;
            }
        }

        // A scale that was flicked would take the body away from its curve.
        TimeMachine.Halt();
        if (clock.Now)
        {
            clock.Now = false;
            _stoppedJd = clock.Jd;
        }

        _skyCurveManager.Draw(type, body);
    }

    public void UpdateMainButtonsBarState(SkyCurveState state, SkyObject? obj)
    {
        var canDraw = _skyCurveSettings is { IsCurveFeatureAvailable: true } && obj is SolarObject && _skyCurveManager?.SupportedCurves(obj).Count > 0;
        MainButtonsBar.State = !canDraw ? MainButtonsBarState.Normal
            : state == SkyCurveState.None ? MainButtonsBarState.ShareAvailable
            : MainButtonsBarState.Share;
    }

    private void ConnectCurves()
    {
        MainButtonsBar.IsShareButtonEnabled = Share != null
            && (_navigationManager is not { } navigation || CanShare?.Invoke(navigation.MainScreenState) != false);
        if (_skyCurveManager is not { } curves || _skyCurveSettings is not { } settings)
            return;
        On(() => curves.StateChanged += SkyCurveManagerStateChanged, () => curves.StateChanged -= SkyCurveManagerStateChanged);
        On(() => settings.CurveTypeChanged += SkyCurveTypeChanged, () => settings.CurveTypeChanged -= SkyCurveTypeChanged);
        MainButtonsBar.PhotoClicked += () => StopTimeAndDrawSkyCurve(settings.CurveType, _selection?.SelectedObject as SolarObject, true);
        MainButtonsBar.CloseShareClicked += curves.ResetCurve;
        MainButtonsBar.RefreshClicked += () =>
        {
            if (curves.Curve is { } curve)
                StopTimeAndDrawSkyCurve(curve, curves.SolarObject, false);
        };
        MainButtonsBar.ShareClicked += () =>
        {
            if (_selection?.SelectedObject != null && _navigationManager != null)
                Share?.Invoke(_navigationManager.MainScreenState);
        };
    }

    private void SkyCurveTypeChanged()
    {
        if (!SkyScreen.IsUsed)
            StopTimeAndDrawSkyCurve(_skyCurveSettings!.CurveType, _skyCurveManager!.SolarObject, true);
    }

    private void SkyCurveManagerStateChanged(SkyCurveType? type, SolarObject? body, SkyCurveState state)
    {
        if (SkyScreen.IsUsed)
            return;
        TellOfCurve(type, body, state);
        UpdateMainButtonsBarState(state, _selection?.SelectedObject);
        if (state == SkyCurveState.None)
            ReleaseClock();
    }

    private void TellOfCurve(SkyCurveType? type, SolarObject? body, SkyCurveState state)
    {
        // What was told goes with its curve. Each click, step and zoom draws the same one again.
        if (_toldCurve != (type, body))
        {
            foreach (var told in _curveNotices.Values)
                Notices?.Hide(InfoNoticeType.MainScreen, told, false);
            _curveNotices.Clear();
        }
        _toldCurve = (type, body);
        if (state == SkyCurveState.NotVisible)
            Tell(NotVisibleKey);
        else if (state == SkyCurveState.Ready && _curveNotices.Remove(NotVisibleKey, out var outdated))
            Notices?.Hide(InfoNoticeType.MainScreen, outdated, false);

        // The Moon's dots are further apart than a day. The others are whole days apart, whatever the clocks do meanwhile.
        if (state == SkyCurveState.Ready && type == SkyCurveType.Analemma && !_skyCurveManager!.IsLine && body is not PlanetSolarObject { IsMoon: true })
            Tell(_timeProvider is { } clock && clock.TimeZone.ChangesClocks(clock.Jd, clock.Jd + 365) ? DotsWithSummerTimeKey : DotsKey);

        void Tell(string key)
        {
            var name = body == null ? null : ServiceInitializer.Instance<ISkyObjectsInfoProvider>()?.GetTitle(body);
            var text = Localization.Localize(key).Replace("%{RT_OBJECT}", name);
            if (_curveNotices.TryAdd(key, text))
                Notices?.Show(InfoNoticeType.MainScreen, text, TimeMachine, false, null);
        }
    }

    /// <summary>It runs on, unless somebody has set it to another moment meanwhile.</summary>
    private void ReleaseClock()
    {
        if (_timeProvider is { Now: false } clock && clock.Jd == _stoppedJd)
            clock.Now = true;
        _stoppedJd = null;
    }

    private void OnSelectionChanged(SkyObject? obj)
    {
        if (SkyScreen.IsUsed)
            return;
        LimitTime(obj as ISatelliteValidInterval);
        TellOldOrbit(obj);
        if (_skyCurveManager is not { State: not SkyCurveState.None } curves)
            UpdateMainButtonsBarState(SkyCurveState.None, obj);
        else if (obj is SolarObject body && curves.SupportedCurves(body).Count > 0)
            StopTimeAndDrawSkyCurve(_skyCurveSettings!.CurveType, body, true);
        else
            curves.ResetCurve();
    }

    /// <summary>A satellite whose orbit is out of date isn't shown: whoever chooses it learns why.</summary>
    private void TellOldOrbit(SkyObject? obj)
    {
        if (_oldOrbit != null)
            Notices?.Hide(InfoNoticeType.MainScreen, _oldOrbit, false);
        _oldOrbit = null;
        if (Satellite.Of(obj) is not { } satellite || _timeProvider is not { } clock || satellite.ValidInterval(clock.NowJd) != null)
            return;
        _oldOrbit = Localization.Localize("INFO_NOTICE_ORBIT_OUT_OF_DATE")
            .Replace("%{RT_OBJECT}", ServiceInitializer.Instance<ISkyObjectsInfoProvider>()?.GetTitle(satellite))
            .Replace("%{RT_DATE}", AstroDateFormatter.FormatDate(new AstroDate(satellite.EpochJd, clock.TimeZone), DateTimeFormatterStyle.Medium));
        Notices?.Show(InfoNoticeType.MainScreen, _oldOrbit, TimeMachine, false, null);
    }

    /// <summary>A satellite has been chosen for days: it has others now, or none any more.</summary>
    private void OnRangeOutlived()
    {
        LimitTime(_selection?.SelectedObject as ISatelliteValidInterval);
        TellOldOrbit(_selection?.SelectedObject);
    }

    /// <summary>The chosen satellite waited for them, and with it the view.</summary>
    private void OnElementsUpdated(Sky.Satellites.Category category)
    {
        if (_oldOrbit == null || _selection?.SelectedObject is not { } chosen || _timeProvider is not { } clock
            || Satellite.Of(chosen)?.ValidInterval(clock.NowJd) == null)
            return;
        OnSelectionChanged(chosen);
        ServiceInitializer.Instance<ISelector>()?.Select(chosen);
    }

    /// <summary>Old elements lead nowhere: whose place isn't known any more limits nothing.</summary>
    private void LimitTime(ISatelliteValidInterval? satellite)
    {
        if (_timeProvider is not { } clock)
            return;
        if (satellite?.ValidInterval(clock.NowJd) is { } interval)
            (clock.MinJd, clock.MaxJd) = interval;
        else
            clock.ResetMinMaxJd();
        TimeMachine.ReloadView();
    }
}
