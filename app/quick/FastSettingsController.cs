using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Joins the quick settings with what they change: each follows its setting, and writes it at once.</summary>
/// <remarks>All parts may be missing; a template shows those that it has room for.</remarks>
public partial class FastSettingsController : Control
{
    private const string MagnitudeTutorial = "Tutorial06";
    private const int ThirdRow = 2;
    private const int FewPointsQuality = 3;

    private ISkySettings? _settings;
    private ISkyCurveSettings? _curveSettings;
    private ISkyCurveManager? _curveManager;
    private Control[] _allCurveTypeVariants = [];
    private bool _fastSettingsParamsChanged, _isPlaceShown;

    public NoticeSlider? magnitudeSlider { get; set; }
    public Slider? brightnessSlider { get; set; }
    public SpriteText? bottomMagnitudeNotice { get; set; }
    public SpriteText? brightnessText { get; set; }
    public SpriteText? locationText { get; set; }
    public SpriteText? locationComment { get; set; }

    /// <summary>So far the place's name stands above the middle when there is a comment below it.</summary>
    public float locationTextRise { get; set; }

    /// <summary>Of the strip.</summary>
    public SpriteText? placeName { get; set; }
    public SpriteText? placeCountry { get; set; }
    public SpriteText? magnitudeText { get; set; }
    public SpriteText? zoomText { get; set; }
    public Button? locationPickButton { get; set; }

    public VariantButton? skyVisibilityButton { get; set; }
    public VariantButton? selectedToolButton { get; set; }
    public VariantButton? nightModeButton { get; set; }
    public VariantButton? gridVisibilityButton { get; set; }
    public VariantButton? locationTypeCompact { get; set; }
    public VariantButton? locationTypeFull { get; set; }
    public VariantButton? curveTypeCompact { get; set; }
    public VariantButton? curveTypeButton { get; set; }
    public VariantButton? curvePointMarkButton { get; set; }
    public VariantButton? curveUnderHorizonButton { get; set; }
    public VariantButton? curvePointFrequencyButton { get; set; }
    public VariantButton? curveShowLineButton { get; set; }

    public CellsGrid? cellsGrid { get; set; }
    public CellsGrid.Line? locationGridRow { get; set; }
    public CellsGrid.Line? curveGridRow { get; set; }
    public LocationPickHelper locationPickHelper { get; set; } = null!;

    /// <summary>Tells the reports what is set, if anything was changed here since the last time.</summary>
    public void LogParams()
    {
        if (!_fastSettingsParamsChanged || _settings is not { } set)
            return;
        _fastSettingsParamsChanged = false;
        ServiceInitializer.Instance<IAggregator>()?.LogFastSettings(locationPickHelper.CurrentLocation?.Name, set.LimitMagnitude.Value, set.Brightness.Value,
            set.SelectedTool.Value, set.NightMode.Value, set.GridVisible.Value, set.ConstellationGraphVisible.Value, set.ConstellationImageVisible.Value);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (_settings, _curveSettings) = (ServiceInitializer.Instance<ISkySettings>(), ServiceInitializer.Instance<ISkyCurveSettings>());
        locationPickHelper.CurrentLocationChanged = ShowPlace;
        if (locationPickButton != null)
            locationPickButton.OnButtonClick = _ => PickPlace();
        if (_settings != null)
            Follow(_settings);
        if (_curveSettings != null)
            Follow(_curveSettings);
        foreach (var button in (ReadOnlySpan<VariantButton?>)[skyVisibilityButton, selectedToolButton, nightModeButton, gridVisibilityButton, curveTypeButton,
            curvePointMarkButton, curveUnderHorizonButton, curvePointFrequencyButton, curveShowLineButton])
            button?.VariantButtonClicked = OnVariantButtonClicked;
        ConnectSliders();
        _allCurveTypeVariants = curveTypeButton?.Variants ?? [];
        ShowCurveControls(false);
        Device.OnQualityChanged += OnQualityChanged;
    }

    protected override void OnUpdate()
    {
        // The sky, and with it curves and place, may stand later than the interface.
        if (_curveManager == null && ServiceInitializer.Instance<ISkyCurveManager>() is { } curves)
        {
            _curveManager = curves;
            curves.StateChanged += OnCurveStateChanged;
            ShowCurveControls(curves.State != SkyCurveState.None);
        }
        if (!_isPlaceShown && locationPickHelper.CurrentLocation is { } place)
        {
            _isPlaceShown = true;
            ShowPlace(place);
        }

        if (zoomText == null || SkyCoreBase.Viewer is not ISkyCamera viewer)
            return;
        var (across, field) = (viewer.HorizontalFieldOfView, viewer.FieldOfView);
        if (_shownField == (across, field))
            return;
        _shownField = (across, field);
        zoomText.Text = $"{FormatUtils.DegreeToStringShort(across, false, true)} x {FormatUtils.DegreeToStringShort(field, false, true)}";
    }

    protected override void OnDestroy()
    {
        foreach (var stop in _unsubscribe)
            stop();
        if (_curveManager != null)
            _curveManager.StateChanged -= OnCurveStateChanged;
        Device.OnQualityChanged -= OnQualityChanged;
        base.OnDestroy();
    }

    private void PickPlace() => locationPickHelper.PickLocation(_ =>
    {
        _fastSettingsParamsChanged = true;
        LogParams();
    });

    private void ConnectSliders()
    {
        if (brightnessSlider != null)
        {
            brightnessSlider.OnChanged += (_, progress, _) => SetBrightness(progress);
            brightnessSlider.OnSlideEnd += slider => SetBrightness(slider.Progress);
        }

        if (magnitudeSlider == null)
            return;
        magnitudeSlider.FormatedValue = MagnitudeSliderHelper.MagnitudeFormatedValue;
        magnitudeSlider.OnChanged += (_, progress, _) => SetMagnitude(progress);
        magnitudeSlider.OnSlideEnd += slider =>
        {
            ServiceInitializer.Instance<IExperienceProvider>()?.CompleteTutorial(MagnitudeTutorial, false);
            SetMagnitude(slider.Progress);
        };
    }

    private void SetBrightness(double progress)
    {
        _fastSettingsParamsChanged = true;
        _settings?.Brightness.Value = (float)progress;
    }

    private void SetMagnitude(double progress)
    {
        _fastSettingsParamsChanged = true;
        _settings?.LimitMagnitude.Value = MagnitudeSliderHelper.MagnitudeValue(progress);
    }

    private void OnCurveStateChanged(SkyCurveType? curve, SolarObject? body, SkyCurveState state) => ShowCurveControls(state != SkyCurveState.None);

    private void ShowCurveControls(bool isShown)
    {
        locationTypeCompact?.SetActive(!isShown);
        locationPickButton?.SetActive(!isShown);
        foreach (var button in (ReadOnlySpan<VariantButton?>)[curveTypeCompact, curveTypeButton,
            curvePointMarkButton, curveUnderHorizonButton, curvePointFrequencyButton, curveShowLineButton])
            button?.SetActive(isShown);
        if (cellsGrid is { Rows.Count: > ThirdRow } grid && (isShown ? curveGridRow : locationGridRow) is { } row)
            grid.Rows[ThirdRow] = row;
        if (!isShown || curveTypeButton == null || _curveManager?.SolarObject is not { } body
            || _curveManager.SupportedCurves(body) is not { Count: > 0 } supported)
            return;
        var variants = new List<Control>();
        foreach (var type in supported)
            if (Array.Find(_allCurveTypeVariants, face => face.SceneObject.Name == NameOf(type)) is { } face)
                variants.Add(face);
        foreach (var face in _allCurveTypeVariants)
            face.SetActive(false);
        curveTypeButton.Variants = [.. variants];
        if (_curveSettings != null)
            curveTypeButton.Highlight(NameOf(_curveSettings.CurveType));
    }

    /// <summary>A slow machine draws fewer points.</summary>
    private void OnQualityChanged()
    {
        if (_curveManager?.State == SkyCurveState.Ready && _curveSettings?.CurvePointFrequency.Value == PointFrequency.High
            && Device.DynamicQuality <= FewPointsQuality)
            _curveSettings.CurvePointFrequency.Value = PointFrequency.Medium;
    }
}
