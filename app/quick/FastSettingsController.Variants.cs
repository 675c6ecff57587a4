/*
 * Carries values both ways between the buttons and the two settings objects. Follow subscribes to
 * a setting, shows its present value and keeps the way to unsubscribe in _unsubscribe, which
 * OnDestroy runs. A click goes through OnVariantButtonClicked to the Write methods, which turn the
 * variant's name back into a value, so the names in Follow and in Write have to agree with each
 * other and with the button's variants. ShowPlace does the showing for the place, which has no
 * Write here.
 */
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.NoctovaPro;

// What each button shows, and what it writes. Variants go by the names of the faces.
public partial class FastSettingsController
{
    private readonly List<Action> _unsubscribe = [];
    /// <summary>
    /// The two fields of view that ZoomText was last written for; OnUpdate makes the text again
    /// only when one of them differs.
    /// </summary>
    private (float, float) _shownField;

    /// <summary>
    /// Used for the highlight and also to find the faces of the supported curves in
    /// ShowCurveControls, so a name changed here must change in Write and in the template as well.
    /// </summary>
    private static string NameOf(SkyCurveType type) => type switch
    {
        SkyCurveType.Analemma => "analemma",
        SkyCurveType.DayPass => "dayPass",
        SkyCurveType.MoonSCurve => "moonSCurve",
        _ => "radec",
    };

    private static string NameOf(bool value) => value ? "true" : "false";

    private void Follow(ISkySettings set)
    {
        Follow(set.ConstellationGraphVisible, ShowSky);
        Follow(set.ConstellationImageVisible, ShowSky);
        Follow(set.SelectedTool, () =>
        {
            // A value outside the enum leaves the highlight as it was, while a defined one without
            // a case here shows as off.
            if (Enum.IsDefined(set.SelectedTool.Value))
                SelectedToolButton?.Highlight(set.SelectedTool.Value switch
                {
                    SelectedToolType.Telrad => "telrad",
                    SelectedToolType.Ruler => "ruler",
                    _ => "off"
                });
        });
        Follow(set.NightMode, () => NightModeButton?.Highlight(set.NightMode.Value ? "on" : "off"));
        Follow(set.GridVisible, () =>
            GridVisibilityButton?.Highlight(set.GridVisible.Value switch
            {
                GridVisibility.Off => "off",
                GridVisibility.Equatorial => "equatorial",
                _ => "azimuth"
            }));
        Follow(set.Brightness, () =>
        {
            BrightnessSlider?.Progress = set.Brightness.Value;
            BrightnessText?.Text = FormatUtils.FormatPercent(set.Brightness.Value);
        });
        Follow(set.LimitMagnitude, () =>
        {
            // The slider works with progress and the setting with magnitudes: converted here for
            // showing, and back in SetMagnitude.
            var (value, progress) = (set.LimitMagnitude.Value, MagnitudeSliderHelper.MagnitudeProgress(set.LimitMagnitude.Value));
            MagnitudeSlider?.Progress = progress;
            MagnitudeText?.Text = FormatUtils.FormatSigned(value);
            BottomMagnitudeNotice?.Text = $"{MagnitudeSliderHelper.MagnitudeFormatedValue(progress)} {Localization.Localize("QUICK_SETTINGS_MAGNITUDE_UNIT")}";
        });

        // Two settings share one button, and the image wins: image on gives "image" whatever the
        // graph is, the graph alone gives "graph", and neither gives "stars".
        void ShowSky() =>
            SkyVisibilityButton?.Highlight(set.ConstellationImageVisible.Value ? "image" : set.ConstellationGraphVisible.Value ? "graph" : "stars");
    }

    private void Follow(ISkyCurveSettings set)
    {
        Follow(set.CurvePointMark, () =>
            CurvePointMarkButton?.Highlight(set.CurvePointMark.Value switch { PointMark.Time => "time", PointMark.TimePointer => "timePointer", _ => "none" }));
        Follow(set.CurveUnderHorizon, () => CurveUnderHorizonButton?.Highlight(NameOf(set.CurveUnderHorizon.Value)));
        Follow(set.CurveShowLine, () => CurveShowLineButton?.Highlight(NameOf(set.CurveShowLine.Value)));
        Follow(set.CurvePointFrequency, () =>
            CurvePointFrequencyButton?.Highlight(set.CurvePointFrequency.Value switch
            {
                PointFrequency.Medium =>
                "medium",
                PointFrequency.High => "high",
                _ => "low"
            }));
        // The curve type is a plain property with an event, not a State, so the steps of the
        // generic Follow are done by hand.
        set.CurveTypeChanged += ShowType;
        _unsubscribe.Add(() => set.CurveTypeChanged -= ShowType);
        ShowType();

        void ShowType()
        {
            CurveTypeCompact?.Highlight(NameOf(set.CurveType));
            CurveTypeButton?.Highlight(NameOf(set.CurveType));
        }
    }

    /// <summary>
    /// Subscribing, keeping the way back and showing belong together: without the second the
    /// setting would go on calling a destroyed control, and without the last the button would stay
    /// blank until the first change.
    /// </summary>
    private void Follow<T>(State<T> state, Action show)
    {
        state.ValueChanged += show;
        _unsubscribe.Add(() => state.ValueChanged -= show);
        show();
    }

    private void ShowPlace(Location place)
    {
        // Only a place of the user's own with a name counts as named; a GPS place goes by its
        // general title even if it has a name.
        var (table, hasName) = ("main", place.Kind == Location.Type.User && !string.IsNullOrEmpty(place.Name));
        var country = hasName && !string.IsNullOrEmpty(place.Country) ? Localization.Localize("iso3166_" + place.Country, "iso") : "";
        var title = hasName ? place.Name! : Localization.Localize(place.Kind switch
        {
            Location.Type.GPS => "LOCATION_TITLE_CURRENT",
            Location.Type.User => "LOCATION_TITLE_MANUAL",
            _ => "LOCATION_TITLE_NOT_SET",
        }, table);
        LocationText?.Text = country.Length > 0 ? $"{title} ({country})" : title;
        // Empty for the default place, which then gets no second line.
        var coordinates = place.Kind == Location.Type.Default ? "" : place.ToString(false);
        LocationComment?.Text = coordinates;

        // Larger letters move both lines apart.
        var (name, comment) = (LocationText?.GetTextSizeSimple("1").Y ?? 0, LocationComment?.GetTextSizeSimple("1").Y ?? 0);
        // With a second line the name rises by LocationTextRise or by the height of that line,
        // whichever is more: 10 and 14 give 14. Without one it returns to 0.
        LocationText?.BorderMin = LocationText.BorderMin with { Y = coordinates.Length > 0 ? Math.Max(LocationTextRise, comment) : 0 };
        // The present border takes part, so a larger one from the template is kept.
        LocationComment?.BorderMax = LocationComment.BorderMax with { Y = Math.Max(LocationComment.BorderMax.Y, name) };
        PlaceName?.Text = title;
        // A named place shows its country here, which may be empty; the others show their
        // coordinates.
        PlaceCountry?.Text = hasName ? country : coordinates;

        // The default place has a face of its own only where the template gives it one.
        var kind = place.Kind == Location.Type.GPS ? "gps" : place.Kind == Location.Type.Default ? "unset" : hasName ? "search" : "coordinate";
        LocationTypeCompact?.Highlight(kind);
        LocationTypeFull?.Highlight(kind);
    }

    /// <summary>
    /// Both Write methods get the click, and each does nothing for a button that is not among its
    /// own. The highlight is not set here; it comes from the subscriptions made in Follow.
    /// </summary>
    private void OnVariantButtonClicked(VariantButton button, string variant)
    {
        _fastSettingsParamsChanged = true;
        if (_settings is { } set)
            Write(set, button, variant);
        if (_curveSettings is { } curves)
            Write(curves, button, variant);
    }

    private void Write(ISkySettings set, VariantButton button, string variant)
    {
        // "stars" writes false and false, "graph" true and false, any other name true and true;
        // ShowSky turns these pairs back into the same names.
        if (button == SkyVisibilityButton)
            (set.ConstellationGraphVisible.Value, set.ConstellationImageVisible.Value) = (variant != "stars", variant is not ("stars" or "graph"));
        else if (button == SelectedToolButton)
            set.SelectedTool.Value = variant switch
            {
                "off" => SelectedToolType.Off,
                "telrad" => SelectedToolType.Telrad,
                "ruler" => SelectedToolType.Ruler,
                _ => set.SelectedTool.Value
            };
        else if (button == NightModeButton)
            set.NightMode.Value = variant == "on";
        else if (button == GridVisibilityButton)
            set.GridVisible.Value = variant switch { "off" => GridVisibility.Off, "equatorial" => GridVisibility.Equatorial, _ => GridVisibility.Azimuth };
    }

    /// <summary>
    /// An unknown name keeps the curve type, but for the other buttons it falls to none, low or
    /// false.
    /// </summary>
    private void Write(ISkyCurveSettings set, VariantButton button, string variant)
    {
        if (button == CurveTypeButton)
            set.CurveType = variant switch
            {
                "analemma" => SkyCurveType.Analemma,
                "dayPass" => SkyCurveType.DayPass,
                "moonSCurve" => SkyCurveType.MoonSCurve,
                "radec" => SkyCurveType.RaDec,
                _ => set.CurveType
            };
        else if (button == CurvePointMarkButton)
            set.CurvePointMark.Value = variant switch { "time" => PointMark.Time, "timePointer" => PointMark.TimePointer, _ => PointMark.None };
        else if (button == CurveUnderHorizonButton)
            set.CurveUnderHorizon.Value = variant == "true";
        else if (button == CurvePointFrequencyButton)
            set.CurvePointFrequency.Value = variant switch { "medium" => PointFrequency.Medium, "high" => PointFrequency.High, _ => PointFrequency.Low };
        else if (button == CurveShowLineButton)
            set.CurveShowLine.Value = variant == "true";
    }
}
