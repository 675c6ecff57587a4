/*
 * Lets the user pick a curve type and a look for the chosen body, then draws the curve through the
 * curve manager. OnCreate finds the services, listens to the manager and the selection, and gives
 * the buttons their actions. A new selection resets the curve and loads the types which that body
 * supports; ChosenCurve picks one of them by the stored index, and Draw uses it. UpdateTexts reads
 * the labels afresh from the manager and the settings, so whatever changes one of these has to
 * lead there.
 */
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;

namespace Ostrel;

/// <summary>Draws the curves of the chosen body by hand, in any look, and shows what their manager is about. It serves in every scene with a sky.</summary>
internal sealed class SkyCurveDebugSettings : Control
{
    private ISelection? _selection;
    /// <summary>
    /// This and the settings may be missing; the panel then works without them. Only the manager is
    /// required.
    /// </summary>
    private ITimeManager? _timeManager;
    private ISkyCurveManager? _manager;
    private ISkyCurveSettings? _settings;
    /// <summary>
    /// Filled by a change of selection, and empty again when something other than a solar object is
    /// chosen.
    /// </summary>
    private IReadOnlyList<SkyCurveType> _supportedCurves = [];
    /// <summary>
    /// Kept as it was given, even below zero or past the end; ChosenCurve wraps it when it is read.
    /// </summary>
    private int _currentCurveTypeIndex;

    // From the template. The small form is shown while it is closed.
    public Control MiniContent { get; set; } = null!;
    public Control ExtendContent { get; set; } = null!;
    public Button OpenButton { get; set; } = null!;
    public Button CloseButton { get; set; } = null!;
    public Button ResetButton { get; set; } = null!;
    public Button DrawButton { get; set; } = null!;
    public Button CurveTypeButton { get; set; } = null!;
    public Button CaptureButton { get; set; } = null!;
    public SpriteText CurveTypeText { get; set; } = null!;
    public Button CurvePointMarkButton { get; set; } = null!;
    public SpriteText CurvePointMarkText { get; set; } = null!;
    public Button CurveUnderHorizonButton { get; set; } = null!;
    public SpriteText CurveUnderHorizonText { get; set; } = null!;
    public Button CurveShowLineButton { get; set; } = null!;
    public SpriteText CurveShowLineText { get; set; } = null!;
    public Button CurveFrequencyButton { get; set; } = null!;
    public SpriteText CurveFrequencyText { get; set; } = null!;

    /// <summary>For later: it does nothing yet.</summary>
    public ButtonDisabled CurveSunSpriteButton { get; set; } = null!;
    public SpriteText StatusText { get; set; } = null!;

    public bool IsOpen
    {
        // Has no field of its own: the visible form is the state, so the two forms should be
        // switched only through the setter.
        get => !MiniContent.SceneObject.Active;
        set
        {
            MiniContent.SetActive(!value);
            ExtendContent.SetActive(value);
        }
    }

    /// <summary>Counts the curves of the chosen body, and goes on with that of another one.</summary>
    public int CurveType
    {
        get => _currentCurveTypeIndex;
        // Takes any number. With three curves, -1 chooses the last and 4 the second, while reading
        // it back still gives -1 or 4.
        set
        {
            _currentCurveTypeIndex = value;
            UpdateTexts();
        }
    }

    /// <summary>Among those of this body, whatever the one before had; none without any.</summary>
    private SkyCurveType? ChosenCurve =>
        _supportedCurves.Count is > 0 and var count ? _supportedCurves[((_currentCurveTypeIndex % count) + count) % count] : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        _manager = ServiceInitializer.Instance<ISkyCurveManager>();
        // Without a manager the panel hides and stops here, so the later code that uses the
        // manager runs only where there is one.
        if (_manager == null)
        {
            SceneObject.Active = false;
            return;
        }

        _manager.StateChanged += OnStateChanged;
        _selection = ServiceInitializer.Instance<ISelector>()?.Selection;
        // The handler is tied to the selection found at this moment; OnDestroy takes it off the
        // same one.
        _selection?.SelectionChanged += OnSelectionChanged;
        (_timeManager, _settings) = (ServiceInitializer.Instance<ITimeManager>(), ServiceInitializer.Instance<ISkyCurveSettings>());
        UpdateTexts();
        OpenButton.OnButtonClick = _ => IsOpen = true;
        CloseButton.OnButtonClick = _ => IsOpen = false;
        ResetButton.OnButtonClick = _ => _manager.ResetCurve();
        DrawButton.OnButtonClick = _ => Draw();
        // Without any curves the index becomes -1, so the first click after some have arrived
        // leads to index 0.
        CurveTypeButton.OnButtonClick = _ => CurveType = _supportedCurves.Count > 0 ? (CurveType + 1) % _supportedCurves.Count : -1;
        CaptureButton.OnButtonClick = _ => Capture();
        // Without settings these four buttons get no action here, and their labels show an empty
        // text or "NO".
        if (_settings is { } its)
        {
            Bind(CurvePointMarkButton, () => its.CurvePointMark.Value = its.CurvePointMark.Value.Next());
            Bind(CurveUnderHorizonButton, () => its.CurveUnderHorizon.Value = !its.CurveUnderHorizon.Value);
            Bind(CurveShowLineButton, () => its.CurveShowLine.Value = !its.CurveShowLine.Value);
            Bind(CurveFrequencyButton, () => its.CurvePointFrequency.Value = its.CurvePointFrequency.Value.Next());
        }

        IsOpen = false;
    }

    protected override void OnStart() => CurveSunSpriteButton.Enabled = false;

    /// <summary>
    /// Takes back both subscriptions, or the manager and the selection would go on calling a
    /// destroyed panel. Both fields can be null here if OnCreate stopped early.
    /// </summary>
    protected override void OnDestroy()
    {
        _manager?.StateChanged -= OnStateChanged;
        _selection?.SelectionChanged -= OnSelectionChanged;
        base.OnDestroy();
    }

    /// <summary>
    /// A missing value counts as "NO".
    /// </summary>
    private static string YesNo(bool? isOn) => isOn == true ? "YES" : "NO";

    /// <summary>
    /// Wraps a change of a setting so that the labels are read after it; an action set without this
    /// would leave the old text standing.
    /// </summary>
    private void Bind(Button button, Action change) => button.OnButtonClick = _ =>
    {
        change();
        UpdateTexts();
    };

    /// <summary>
    /// The arguments aren't used, since UpdateTexts asks the manager for its state.
    /// </summary>
    private void OnStateChanged(SkyCurveType? curve, SolarObject? body, SkyCurveState state) => UpdateTexts();

    private void OnSelectionChanged(SkyObject? chosen)
    {
        // The manager can't be null here, as the handler is added only after OnCreate has checked
        // it. The reset keeps the former body's curve from staying behind.
        _manager!.ResetCurve();
        // A star leaves the list empty, so the type reads "None" and Draw does nothing. The index
        // is kept: 4 from the former body means the second of three curves here.
        _supportedCurves = chosen is SolarObject ? _manager.SupportedCurves(chosen) : [];
        UpdateTexts();
    }

    /// <summary>
    /// Copes with missing services, because OnCreate calls it whether or not the settings were
    /// found.
    /// </summary>
    private void UpdateTexts()
    {
        StatusText.Text = _manager?.State.ToString() ?? "";
        CurveTypeText.Text = ChosenCurve?.ToString() ?? "None";
        CurvePointMarkText.Text = _settings?.CurvePointMark.Value.ToString() ?? "";
        CurveUnderHorizonText.Text = "Under: " + YesNo(_settings?.CurveUnderHorizon.Value);
        CurveShowLineText.Text = "Line: " + YesNo(_settings?.CurveShowLine.Value);
        CurveFrequencyText.Text = _settings?.CurvePointFrequency.Value.ToString() ?? "";
    }

    /// <summary>The curve belongs to a moment, so the clock stands still.</summary>
    private void Draw()
    {
        // Asks for the body itself and not only for a curve, since both are handed to the manager.
        if (_selection?.SelectedObject is not SolarObject body || ChosenCurve is not { } curve)
            return;
        // Done before the drawing, so that the clock no longer moves when the manager begins.
        if (_timeManager != null)
            (_timeManager.NowMode, _timeManager.JdSpeed) = (false, 0);
        _manager!.Draw(curve, body);
    }

    /// <summary>
    /// Takes a picture of the sky with whatever is chosen, a star included, unlike Draw. It quietly
    /// does nothing if there is no selection, sky core or camera.
    /// </summary>
    private void Capture()
    {
        if (_selection?.SelectedObject is not { } chosen || ServiceInitializer.Instance<ISkyCore>() is not { } core
            || ServiceInitializer.Instance<ICaptureScreenshotManager>() is not { } camera)
            return;
        // Made before the capture, as the callback needs it either way: it receives the pictures
        // on success and is disposed of on failure.
        var sharing = new SharingManager();
        camera.Capture(new SharingSkyCurveState(core.SkyParamsProvider().Current, chosen),
            (success, state, previewPath, sharingPath, sharingType, frameInsets) =>
            {
                if (success)
                    sharing.ScreenshotCaptured(state, previewPath, sharingPath, sharingType, frameInsets, fullscreen: true, completion: null);
                else
                    sharing.Dispose();
            });
    }
}
