using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The sheet on which the user says how many nights, which kinds, how faint, where, and which part of the sky.</summary>
/// <remarks>It changes the parameters and flags of its owner in place, and then tells so.</remarks>
public sealed class VisibleTonightSettings : Control
{
    private const string Event = "VisibleTonightSettings";
    private const string On = "on", Off = "off";

    private VisibleTonightParams? _params;
    private DisplayedObjects _displayed = new();

    public delegate void LocationPickedEventHandler(LocationPickHelper.LocationPickedCompletionHandler completion);
    public delegate void ParamsChangedEventHandler(VisibleTonightParams parameters);
    public delegate void DisplayedObjectsChangedHandler(DisplayedObjects objects);

    /// <summary>The user wants another place.</summary>
    public event LocationPickedEventHandler? LocationPicked;

    /// <summary>The user wants a part of the sky.</summary>
    public event Action? DirectionWanted;
    public event ParamsChangedEventHandler? ParamsChanged;
    public event DisplayedObjectsChangedHandler? DisplayedObjectsChanged;

    // From the template.
    public CellsGrid cellsGrid { get; set; } = null!;
    public Button locationPickButton { get; set; } = null!;
    public Button directionPick { get; set; } = null!;
    public SpriteText locationText { get; set; } = null!;
    public SpriteText locationComment { get; set; } = null!;
    public NoticeSlider magnitudeSlider { get; set; } = null!;
    public SpriteText bottomMagnitudeNotice { get; set; } = null!;

    /// <summary>With the faces "oneDay", "threeDays" and "week".</summary>
    public VariantButton timeInterval { get; set; } = null!;
    public SpriteText oneDayText { get; set; } = null!;
    public SpriteText threeDaysText { get; set; } = null!;
    public SpriteText weekText { get; set; } = null!;
    public Control directionTextsContainer { get; set; } = null!;
    public Control aboveHorizonIcon { get; set; } = null!;
    public SpriteText directionAngle { get; set; } = null!;
    public SpriteText compassDirection { get; set; } = null!;

    /// <summary>Each with the faces "on" and "off".</summary>
    public Dictionary<TonightKind, VariantButton> Kinds { get; } = [];

    public VariantButton multiSkyObjectType => Kinds[TonightKind.All];
    public VariantButton stars => Kinds[TonightKind.Stars];
    public VariantButton constellations => Kinds[TonightKind.Constellations];
    public VariantButton dso => Kinds[TonightKind.Dso];
    public VariantButton sso => Kinds[TonightKind.SolarObjects];
    public VariantButton satellite => Kinds[TonightKind.Satellites];
    public VariantButton meteorShower => Kinds[TonightKind.MeteorShowers];

    public VisibleTonightParams? Params
    {
        get => _params;
        set
        {
            _params = value;
            if (value == null)
                return;
            ShowPlace(value.Location);
            magnitudeSlider.Progress = MagnitudeSliderHelper.MagnitudeProgress(value.Magnitude);
            ShowMagnitude();
            ShowDirection(value);
            timeInterval.Highlight(value.TimeInterval switch
            {
                VisibleTonightTimeInterval.OneDay => "oneDay",
                VisibleTonightTimeInterval.ThreeDays => "threeDays",
                _ => "week",
            });
        }
    }

    public DisplayedObjects Displayed
    {
        get => _displayed;
        set
        {
            _displayed = value;
            foreach (var (kind, button) in Kinds)
                button.Highlight(kind == value.Kind ? On : Off);
        }
    }

    /// <summary>Points, for the width of the control in which it is to lie.</summary>
    public float GetHeight(Control parent) => (DesignSize = DesignSize with { Y = cellsGrid.GetHeight(parent.Size(true).X) }).Y;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (text, key) in (ReadOnlySpan<(SpriteText, string)>)[(oneDayText, "ONE_DAY"), (threeDaysText, "THREE_DAYS"), (weekText, "ONE_WEEK")])
            text.Text = Localization.Localize(key).InCapitals();
        magnitudeSlider.FormatedValue = MagnitudeSliderHelper.MagnitudeFormatedValue;
        magnitudeSlider.OnChanged += OnMagnitudeChanged;
        magnitudeSlider.OnSlideEnd += OnMagnitudeChosen;
        locationPickButton.OnButtonClick = _ => LocationPicked?.Invoke(OnLocationPicked);
        directionPick.OnButtonClick = _ => DirectionWanted?.Invoke();
        timeInterval.VariantButtonClicked = OnTimeIntervalClicked;
        foreach (var (kind, button) in Kinds)
            button.VariantButtonClicked = (_, variant) => OnKindClicked(kind, variant);
    }

    internal static void LogChange(string id, string status) =>
        Analytics.LogEvent(Event, null, new Dictionary<string, string?> { ["Id"] = id, ["Status"] = status });

    private void OnTimeIntervalClicked(VariantButton button, string variant)
    {
        LogChange("TimeInterval", variant);
        _params!.TimeInterval = variant switch
        {
            "oneDay" => VisibleTonightTimeInterval.OneDay,
            "threeDays" => VisibleTonightTimeInterval.ThreeDays,
            _ => VisibleTonightTimeInterval.Week,
        };
        ParamsChanged?.Invoke(_params);
    }

    /// <summary>One kind at a time; none of them is all.</summary>
    private void OnKindClicked(TonightKind clicked, string variant)
    {
        LogChange(clicked.Name, variant);
        _displayed.Kind = variant == On ? clicked : TonightKind.All;
        Displayed = _displayed;
        DisplayedObjectsChanged?.Invoke(_displayed);
        _params!.SkyObjectTypes = _displayed.Kind.Types is { Length: > 0 } types ? [.. types] : null;
        ParamsChanged?.Invoke(_params);
    }

    private void OnMagnitudeChanged(Slider slider, double progress, bool isMoving)
    {
        if (!isMoving || _params == null)
            return;
        _params.Magnitude = MagnitudeSliderHelper.MagnitudeValue(progress);
        ShowMagnitude();
    }

    private void OnMagnitudeChosen(Slider slider)
    {
        _params!.Magnitude = MagnitudeSliderHelper.MagnitudeValue(slider.Progress);
        LogChange("Magnitude", Aggregator.FormatFloat(_params.Magnitude));
        ParamsChanged?.Invoke(_params);
        ShowMagnitude();
    }

    private void OnLocationPicked(Location place)
    {
        _params!.Location = place;
        ShowPlace(place);
        ParamsChanged?.Invoke(_params);
    }

    private void ShowMagnitude() => bottomMagnitudeNotice.Text = MagnitudeSliderHelper.MagnitudeFormatedValue(magnitudeSlider.Progress);

    private void ShowPlace(Location? place)
    {
        locationText.Text = place is { type: Location.Type.User, Name: null or "" }
            ? Localization.Localize("LOCATION_TITLE_MANUAL") : DateBarParams.NameOf(place);
        locationComment.Text = place is { type: not Location.Type.Default } ? place.ToString(false) : "";

        // One line stands in the middle.
        const float AboveTheComment = 18;
        locationText.BorderMin = locationText.BorderMin with { Y = locationComment.Text.Length > 0 ? AboveTheComment : 0 };
    }

    private void ShowDirection(VisibleTonightParams shown)
    {
        var isWholeSky = shown.Direction == VisibleTonightArea.AboveHorizon;
        aboveHorizonIcon.SetActive(isWholeSky);
        directionTextsContainer.SetActive(!isWholeSky);
        directionAngle.Text = $"{(int)shown.DirectionVec.X}°";
        compassDirection.Text = FormatUtils.FormatDirection(shown.DirectionVec.X);
    }
}
