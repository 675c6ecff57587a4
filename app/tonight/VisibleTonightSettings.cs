/*
 * Shows the parameters and the chosen kind of tonight's list on a sheet of controls and takes the
 * user's changes to them. The owner sets Params and Displayed, whose setters bring the controls in
 * line; a click or the end of a slide then writes into those same objects and raises an event, so
 * the owner sees the change in its own instance. Params must be set before the user changes
 * anything, since the handlers that write to it rely on it; only the moving slider does without.
 */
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
    public CellsGrid CellsGrid { get; set; } = null!;
    public Button LocationPickButton { get; set; } = null!;
    public Button DirectionPick { get; set; } = null!;
    public SpriteText LocationText { get; set; } = null!;
    public SpriteText LocationComment { get; set; } = null!;
    public NoticeSlider MagnitudeSlider { get; set; } = null!;
    public SpriteText BottomMagnitudeNotice { get; set; } = null!;

    /// <summary>With the faces "oneDay", "threeDays" and "week".</summary>
    public VariantButton TimeInterval { get; set; } = null!;
    public SpriteText OneDayText { get; set; } = null!;
    public SpriteText ThreeDaysText { get; set; } = null!;
    public SpriteText WeekText { get; set; } = null!;
    public Control DirectionTextsContainer { get; set; } = null!;
    public Control AboveHorizonIcon { get; set; } = null!;
    public SpriteText DirectionAngle { get; set; } = null!;
    public SpriteText CompassDirection { get; set; } = null!;

    /// <summary>Each with the faces "on" and "off".</summary>
    public Dictionary<TonightKind, VariantButton> Kinds { get; } = [];

    /// <summary>
    /// These look the kind up in Kinds and throw KeyNotFoundException while it has no button there.
    /// </summary>
    public VariantButton MultiSkyObjectType => Kinds[TonightKind.All];
    public VariantButton Stars => Kinds[TonightKind.Stars];
    public VariantButton Constellations => Kinds[TonightKind.Constellations];
    public VariantButton Dso => Kinds[TonightKind.Dso];
    public VariantButton Sso => Kinds[TonightKind.SolarObjects];
    public VariantButton Satellite => Kinds[TonightKind.Satellites];
    public VariantButton MeteorShower => Kinds[TonightKind.MeteorShowers];

    public VisibleTonightParams? Params
    {
        get => _params;
        set
        {
            _params = value;
            if (value == null)
                return;
            ShowPlace(value.Location);
            MagnitudeSlider.Progress = MagnitudeSliderHelper.MagnitudeProgress(value.Magnitude);
            ShowMagnitude();
            ShowDirection(value);
            TimeInterval.Highlight(value.TimeInterval switch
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
    public float GetHeight(Control parent) => (DesignSize = DesignSize with { Y = CellsGrid.GetHeight(parent.Size(true).X) }).Y;

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var (text, key) in (ReadOnlySpan<(SpriteText, string)>)[(OneDayText, "ONE_DAY"), (ThreeDaysText, "THREE_DAYS"), (WeekText, "ONE_WEEK")])
            text.Text = Localization.Localize(key).InCapitals();
        MagnitudeSlider.FormatedValue = MagnitudeSliderHelper.MagnitudeFormatedValue;
        MagnitudeSlider.OnChanged += OnMagnitudeChanged;
        MagnitudeSlider.OnSlideEnd += OnMagnitudeChosen;
        LocationPickButton.OnButtonClick = _ => LocationPicked?.Invoke(OnLocationPicked);
        DirectionPick.OnButtonClick = _ => DirectionWanted?.Invoke();
        TimeInterval.VariantButtonClicked = OnTimeIntervalClicked;
        // Kinds must be filled by now: a button added later would get no handler.
        foreach (var (kind, button) in Kinds)
            button.VariantButtonClicked = (_, variant) => OnKindClicked(kind, variant);
    }

    /// <summary>
    /// The controller logs a picked direction through this too, so it stands under the same event
    /// name as the sheet's own changes.
    /// </summary>
    internal static void LogChange(string id, string status) =>
        Analytics.LogEvent(Event, null, new Dictionary<string, string?> { ["Id"] = id, ["Status"] = status });

    private void OnTimeIntervalClicked(VariantButton button, string variant)
    {
        LogChange("TimeInterval", variant);
        // The names are the faces of the button, and the setter of Params maps them back; both
        // treat whatever is neither one nor three days as a week.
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
        // The variant is the face the button has turned to: Stars turned on gives Stars, Stars
        // turned off gives All, and All turned off stays All.
        _displayed.Kind = variant == On ? clicked : TonightKind.All;
        // Assigning the same object runs the setter, which puts out the button of the former kind.
        Displayed = _displayed;
        DisplayedObjectsChanged?.Invoke(_displayed);
        // The new kind is told first, so the owner can show what it already has by it before the
        // parameters change. A kind without types gives null, not an empty array, and the types
        // are copied so that the parameters don't share the kind's own collection.
        _params!.SkyObjectTypes = _displayed.Kind.Types is { Length: > 0 } types ? [.. types] : null;
        ParamsChanged?.Invoke(_params);
    }

    private void OnMagnitudeChanged(Slider slider, double progress, bool isMoving)
    {
        // Values reported outside a movement aren't written to the parameters. During one the
        // number follows, but no event is raised; that waits for OnMagnitudeChosen, so one slide
        // tells the owner once.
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

    private void ShowMagnitude() => BottomMagnitudeNotice.Text = MagnitudeSliderHelper.MagnitudeFormatedValue(MagnitudeSlider.Progress);

    private void ShowPlace(Location? place)
    {
        // A place the user set without naming it gets a general title; anything else, null
        // included, is left to NameOf.
        LocationText.Text = place is { Kind: Location.Type.User, Name: null or "" }
            ? Localization.Localize("LOCATION_TITLE_MANUAL") : DateBarParams.NameOf(place);
        LocationComment.Text = place is { Kind: not Location.Type.Default } ? place.ToString(false) : "";

        // One line stands in the middle.
        const float AboveTheComment = 18;
        // The comment has to be set before this, as its length decides: 18 with a second line, 0
        // without.
        LocationText.BorderMin = LocationText.BorderMin with { Y = LocationComment.Text.Length > 0 ? AboveTheComment : 0 };
    }

    private void ShowDirection(VisibleTonightParams shown)
    {
        var isWholeSky = shown.Direction == VisibleTonightArea.AboveHorizon;
        AboveHorizonIcon.SetActive(isWholeSky);
        DirectionTextsContainer.SetActive(!isWholeSky);
        // The fraction is cut off, as on the direction overlay: 212.9 reads 212°, while the
        // compass name is found from the full value. Both texts are filled even while their
        // container is hidden.
        DirectionAngle.Text = $"{(int)shown.DirectionVec.X}°";
        CompassDirection.Text = FormatUtils.FormatDirection(shown.DirectionVec.X);
    }
}
