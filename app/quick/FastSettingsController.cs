/*
 * Fills the quick settings and writes back what the user changes. OnCreate fetches the settings,
 * follows them and connects buttons and sliders; OnUpdate waits for the curve manager and the
 * first place, and keeps the zoom text current. ShowCurveControls exchanges the controls of the
 * place for those of the curve, depending on the curve's state. Changes made here set
 * _fastSettingsParamsChanged, which LogParams reads and clears, and OnDestroy takes back the
 * subscriptions to settings, curve manager and device.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Joins the quick settings with what they change: each follows its setting, and writes it at once.</summary>
/// <remarks>All parts may be missing; a template shows those that it has room for.</remarks>
public partial class FastSettingsController : Control
{
    private const string MagnitudeTutorial = "Tutorial06";
    /// <summary>
    /// An index counted from 0: the grid row that belongs to the place or to the curve, whichever
    /// is shown.
    /// </summary>
    private const int ThirdRow = 2;
    private const int FewPointsQuality = 3;

    private ISkySettings? _settings;
    private ISkyCurveSettings? _curveSettings;
    private ISkyCurveManager? _curveManager;
    /// <summary>
    /// All faces the template gave the curve button. ShowCurveControls replaces the button's own
    /// list by a selection, so the next body has to be matched against this one.
    /// </summary>
    private Control[] _allCurveTypeVariants = [];
    /// <summary>
    /// The first is set by clicks, slides and a picked place; the second stops OnUpdate from
    /// looking for a first place once it has one.
    /// </summary>
    private bool _fastSettingsParamsChanged, _isPlaceShown;

    public NoticeSlider? MagnitudeSlider { get; set; }
    public Slider? BrightnessSlider { get; set; }
    public SpriteText? BottomMagnitudeNotice { get; set; }
    public SpriteText? BrightnessText { get; set; }
    public SpriteText? LocationText { get; set; }
    public SpriteText? LocationComment { get; set; }

    /// <summary>So far the place's name stands above the middle when there is a comment below it.</summary>
    public float LocationTextRise { get; set; }

    /// <summary>Of the strip.</summary>
    public SpriteText? PlaceName { get; set; }
    public SpriteText? PlaceCountry { get; set; }
    public SpriteText? MagnitudeText { get; set; }
    public SpriteText? ZoomText { get; set; }
    public Button? LocationPickButton { get; set; }

    public VariantButton? SkyVisibilityButton { get; set; }
    public VariantButton? SelectedToolButton { get; set; }
    public VariantButton? NightModeButton { get; set; }
    public VariantButton? GridVisibilityButton { get; set; }
    public VariantButton? LocationTypeCompact { get; set; }
    public VariantButton? LocationTypeFull { get; set; }
    public VariantButton? CurveTypeCompact { get; set; }
    public VariantButton? CurveTypeButton { get; set; }
    public VariantButton? CurvePointMarkButton { get; set; }
    public VariantButton? CurveUnderHorizonButton { get; set; }
    public VariantButton? CurvePointFrequencyButton { get; set; }
    public VariantButton? CurveShowLineButton { get; set; }

    public CellsGrid? CellsGrid { get; set; }
    public CellsGrid.Line? LocationGridRow { get; set; }
    public CellsGrid.Line? CurveGridRow { get; set; }
    /// <summary>
    /// Needed, unlike the parts above: OnCreate, OnUpdate and LogParams use it directly.
    /// </summary>
    public LocationPickHelper LocationPickHelper { get; set; } = null!;

    /// <summary>Tells the reports what is set, if anything was changed here since the last time.</summary>
    public void LogParams()
    {
        // Without sky settings the mark stays set and nothing is reported.
        if (!_fastSettingsParamsChanged || _settings is not { } set)
            return;
        _fastSettingsParamsChanged = false;
        ServiceInitializer.Instance<IAggregator>()?.LogFastSettings(LocationPickHelper.CurrentLocation?.Name, set.LimitMagnitude.Value, set.Brightness.Value,
            set.SelectedTool.Value, set.NightMode.Value, set.GridVisible.Value, set.ConstellationGraphVisible.Value, set.ConstellationImageVisible.Value);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (_settings, _curveSettings) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ISkyCurveSettings>());
        LocationPickHelper.CurrentLocationChanged = ShowPlace;
        if (LocationPickButton != null)
            LocationPickButton.OnButtonClick = _ => PickPlace();
        if (_settings != null)
            Follow(_settings);
        if (_curveSettings != null)
            Follow(_curveSettings);
        // CurveTypeCompact and the two buttons for the kind of place are left out: they only show,
        // and Write has no case for them.
        foreach (var button in (ReadOnlySpan<VariantButton?>)[SkyVisibilityButton, SelectedToolButton, NightModeButton, GridVisibilityButton, CurveTypeButton,
            CurvePointMarkButton, CurveUnderHorizonButton, CurvePointFrequencyButton, CurveShowLineButton])
            button?.VariantButtonClicked = OnVariantButtonClicked;
        ConnectSliders();
        _allCurveTypeVariants = CurveTypeButton?.Variants ?? [];
        // No curve manager is known yet, so the place's controls come first; OnUpdate sets this
        // right once the manager is found.
        ShowCurveControls(false);
        Device.OnQualityChanged += OnQualityChanged;
    }

    protected override void OnUpdate()
    {
        // The sky, and with it curves and place, may stand later than the interface.
        if (_curveManager == null && ServiceInitializer.Instance<ISkyCurveManager>() is { } curves)
        {
            // Looked for at each update until it is there, then subscribed to once. Its state may
            // have changed before that, so it is also read directly.
            _curveManager = curves;
            curves.StateChanged += OnCurveStateChanged;
            ShowCurveControls(curves.State != SkyCurveState.None);
        }
        // For a place that is known without a reported change; later ones come through
        // CurrentLocationChanged.
        if (!_isPlaceShown && LocationPickHelper.CurrentLocation is { } place)
        {
            _isPlaceShown = true;
            ShowPlace(place);
        }

        if (ZoomText == null || SkyCoreBase.Viewer is not ISkyCamera viewer)
            return;
        var (across, field) = (viewer.HorizontalFieldOfView, viewer.FieldOfView);
        if (_shownField == (across, field))
            return;
        _shownField = (across, field);
        ZoomText.Text = $"{FormatUtils.DegreeToStringShort(across, false, true)} x {FormatUtils.DegreeToStringShort(field, false, true)}";
    }

    protected override void OnDestroy()
    {
        foreach (var stop in _unsubscribe)
            stop();
        if (_curveManager != null)
            _curveManager.StateChanged -= OnCurveStateChanged;
        // Left in place, the handler would keep this control reachable and be called after its
        // end.
        Device.OnQualityChanged -= OnQualityChanged;
        base.OnDestroy();
    }

    /// <summary>
    /// A picked place is reported at once together with the other settings, so closing the view
    /// afterwards reports nothing more unless something else was changed.
    /// </summary>
    private void PickPlace() => LocationPickHelper.PickLocation(_ =>
    {
        _fastSettingsParamsChanged = true;
        LogParams();
    });

    private void ConnectSliders()
    {
        if (BrightnessSlider != null)
        {
            // The setting follows while the slider moves, and the end of the slide writes its
            // final progress once more.
            BrightnessSlider.OnChanged += (_, progress, _) => SetBrightness(progress);
            BrightnessSlider.OnSlideEnd += slider => SetBrightness(slider.Progress);
        }

        if (MagnitudeSlider == null)
            return;
        MagnitudeSlider.FormatedValue = MagnitudeSliderHelper.MagnitudeFormatedValue;
        MagnitudeSlider.OnChanged += (_, progress, _) => SetMagnitude(progress);
        MagnitudeSlider.OnSlideEnd += slider =>
        {
            // At the end of a slide only, so that the steps on the way do not complete the
            // tutorial.
            ServiceInitializer.Instance<IExperienceProvider>()?.CompleteTutorial(MagnitudeTutorial, false);
            SetMagnitude(slider.Progress);
        };
    }

    private void SetBrightness(double progress)
    {
        _fastSettingsParamsChanged = true;
        _settings?.Brightness.Value = (float)progress;
    }

    /// <summary>
    /// Writes only the setting; the slider and its texts are brought up to date by the subscription
    /// in Follow.
    /// </summary>
    private void SetMagnitude(double progress)
    {
        _fastSettingsParamsChanged = true;
        _settings?.LimitMagnitude.Value = MagnitudeSliderHelper.MagnitudeValue(progress);
    }

    private void OnCurveStateChanged(SkyCurveType? curve, SolarObject? body, SkyCurveState state) => ShowCurveControls(state != SkyCurveState.None);

    private void ShowCurveControls(bool isShown)
    {
        LocationTypeCompact?.SetActive(!isShown);
        LocationPickButton?.SetActive(!isShown);
        foreach (var button in (ReadOnlySpan<VariantButton?>)[CurveTypeCompact, CurveTypeButton,
            CurvePointMarkButton, CurveUnderHorizonButton, CurvePointFrequencyButton, CurveShowLineButton])
            button?.SetActive(isShown);
        // Needs at least three rows; with fewer, or without a row for this case, the grid stays as
        // it is.
        if (CellsGrid is { Rows.Count: > ThirdRow } grid && (isShown ? CurveGridRow : LocationGridRow) is { } row)
            grid.Rows[ThirdRow] = row;
        // The rest only narrows the choice of curves to what the body supports. Without a body or
        // supported curves the button keeps the variants it has.
        if (!isShown || CurveTypeButton == null || _curveManager?.SolarObject is not { } body
            || _curveManager.SupportedCurves(body) is not { Count: > 0 } supported)
            return;
        var variants = new List<Control>();
        // The order follows the supported curves, not the template, and a curve without a face of
        // its name is left out.
        foreach (var type in supported)
            if (Array.Find(_allCurveTypeVariants, face => face.SceneObject.Name == NameOf(type)) is { } face)
                variants.Add(face);
        // Turned off before the list is replaced, because the button no longer holds the faces
        // that are left out, and these would stay visible.
        foreach (var face in _allCurveTypeVariants)
            face.SetActive(false);
        CurveTypeButton.Variants = [.. variants];
        // The new list needs its highlight set again, since the curve type itself has not changed
        // and reports nothing.
        if (_curveSettings != null)
            CurveTypeButton.Highlight(NameOf(_curveSettings.CurveType));
    }

    /// <summary>A slow machine draws fewer points.</summary>
    private void OnQualityChanged()
    {
        // Only high is lowered, only while a curve is ready, and only at a quality of 3 or less;
        // at 4 the choice stays. When the quality rises again, medium remains until the user
        // changes it.
        if (_curveManager?.State == SkyCurveState.Ready && _curveSettings?.CurvePointFrequency.Value == PointFrequency.High
            && Device.DynamicQuality <= FewPointsQuality)
            _curveSettings.CurvePointFrequency.Value = PointFrequency.Medium;
    }
}
