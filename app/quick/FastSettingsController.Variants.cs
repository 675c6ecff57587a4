using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.NoctovaPro;

// What each button shows, and what it writes. Variants go by the names of the faces.
public partial class FastSettingsController
{
    private readonly List<Action> _unsubscribe = [];
    private (float, float) _shownField;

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
            if (Enum.IsDefined(set.SelectedTool.Value))
                selectedToolButton?.Highlight(set.SelectedTool.Value switch
                {
                    SelectedToolType.Telrad => "telrad",
                    SelectedToolType.Ruler => "ruler",
                    _ => "off"
                });
        });
        Follow(set.NightMode, () => nightModeButton?.Highlight(set.NightMode.Value ? "on" : "off"));
        Follow(set.GridVisible, () =>
            gridVisibilityButton?.Highlight(set.GridVisible.Value switch
            {
                GridVisibility.Off => "off",
                GridVisibility.Equatorial => "equatorial",
                _ => "azimuth"
            }));
        Follow(set.Brightness, () =>
        {
            brightnessSlider?.Progress = set.Brightness.Value;
            brightnessText?.Text = FormatUtils.FormatPercent(set.Brightness.Value);
        });
        Follow(set.LimitMagnitude, () =>
        {
            var (value, progress) = (set.LimitMagnitude.Value, MagnitudeSliderHelper.MagnitudeProgress(set.LimitMagnitude.Value));
            magnitudeSlider?.Progress = progress;
            magnitudeText?.Text = FormatUtils.FormatSigned(value);
            bottomMagnitudeNotice?.Text = $"{MagnitudeSliderHelper.MagnitudeFormatedValue(progress)} {Localization.Localize("QUICK_SETTINGS_MAGNITUDE_UNIT")}";
        });

        void ShowSky() =>
            skyVisibilityButton?.Highlight(set.ConstellationImageVisible.Value ? "image" : set.ConstellationGraphVisible.Value ? "graph" : "stars");
    }

    private void Follow(ISkyCurveSettings set)
    {
        Follow(set.CurvePointMark, () =>
            curvePointMarkButton?.Highlight(set.CurvePointMark.Value switch { PointMark.Time => "time", PointMark.TimePointer => "timePointer", _ => "none" }));
        Follow(set.CurveUnderHorizon, () => curveUnderHorizonButton?.Highlight(NameOf(set.CurveUnderHorizon.Value)));
        Follow(set.CurveShowLine, () => curveShowLineButton?.Highlight(NameOf(set.CurveShowLine.Value)));
        Follow(set.CurvePointFrequency, () =>
            curvePointFrequencyButton?.Highlight(set.CurvePointFrequency.Value switch
            {
                PointFrequency.Medium =>
                "medium",
                PointFrequency.High => "high",
                _ => "low"
            }));
        set.CurveTypeChanged += ShowType;
        _unsubscribe.Add(() => set.CurveTypeChanged -= ShowType);
        ShowType();

        void ShowType()
        {
            curveTypeCompact?.Highlight(NameOf(set.CurveType));
            curveTypeButton?.Highlight(NameOf(set.CurveType));
        }
    }

    private void Follow<T>(State<T> state, Action show)
    {
        state.ValueChanged += show;
        _unsubscribe.Add(() => state.ValueChanged -= show);
        show();
    }

    private void ShowPlace(Location place)
    {
        var (table, hasName) = ("main", place.type == Location.Type.User && !string.IsNullOrEmpty(place.Name));
        var country = hasName && !string.IsNullOrEmpty(place.Country) ? Localization.Localize("iso3166_" + place.Country, "iso") : "";
        var title = hasName ? place.Name! : Localization.Localize(place.type switch
        {
            Location.Type.GPS => "LOCATION_TITLE_CURRENT",
            Location.Type.User => "LOCATION_TITLE_MANUAL",
            _ => "LOCATION_TITLE_NOT_SET",
        }, table);
        locationText?.Text = country.Length > 0 ? $"{title} ({country})" : title;
        var coordinates = place.type == Location.Type.Default ? "" : place.ToString(false);
        locationComment?.Text = coordinates;

        // Larger letters move both lines apart.
        var (name, comment) = (locationText?.GetTextSizeSimple("1").Y ?? 0, locationComment?.GetTextSizeSimple("1").Y ?? 0);
        locationText?.BorderMin = locationText.BorderMin with { Y = coordinates.Length > 0 ? Math.Max(locationTextRise, comment) : 0 };
        locationComment?.BorderMax = locationComment.BorderMax with { Y = Math.Max(locationComment.BorderMax.Y, name) };
        placeName?.Text = title;
        placeCountry?.Text = hasName ? country : coordinates;

        // The default place has a face of its own only where the template gives it one.
        var kind = place.type == Location.Type.GPS ? "gps" : place.type == Location.Type.Default ? "unset" : hasName ? "search" : "coordinate";
        locationTypeCompact?.Highlight(kind);
        locationTypeFull?.Highlight(kind);
    }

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
        if (button == skyVisibilityButton)
            (set.ConstellationGraphVisible.Value, set.ConstellationImageVisible.Value) = (variant != "stars", variant is not ("stars" or "graph"));
        else if (button == selectedToolButton)
            set.SelectedTool.Value = variant switch
            {
                "off" => SelectedToolType.Off,
                "telrad" => SelectedToolType.Telrad,
                "ruler" => SelectedToolType.Ruler,
                _ => set.SelectedTool.Value
            };
        else if (button == nightModeButton)
            set.NightMode.Value = variant == "on";
        else if (button == gridVisibilityButton)
            set.GridVisible.Value = variant switch { "off" => GridVisibility.Off, "equatorial" => GridVisibility.Equatorial, _ => GridVisibility.Azimuth };
    }

    private void Write(ISkyCurveSettings set, VariantButton button, string variant)
    {
        if (button == curveTypeButton)
            set.CurveType = variant switch
            {
                "analemma" => SkyCurveType.Analemma,
                "dayPass" => SkyCurveType.DayPass,
                "moonSCurve" => SkyCurveType.MoonSCurve,
                "radec" => SkyCurveType.RaDec,
                _ => set.CurveType
            };
        else if (button == curvePointMarkButton)
            set.CurvePointMark.Value = variant switch { "time" => PointMark.Time, "timePointer" => PointMark.TimePointer, _ => PointMark.None };
        else if (button == curveUnderHorizonButton)
            set.CurveUnderHorizon.Value = variant == "true";
        else if (button == curvePointFrequencyButton)
            set.CurvePointFrequency.Value = variant switch { "medium" => PointFrequency.Medium, "high" => PointFrequency.High, _ => PointFrequency.Low };
        else if (button == curveShowLineButton)
            set.CurveShowLine.Value = variant == "true";
    }
}
