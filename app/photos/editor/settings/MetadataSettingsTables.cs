using Ostrel.NoctovaPro.PhotoEditor.Metadata;
using Ostrel.NoctovaPro.Settings;
using Ostrel.NoctovaPro.SkyCurves;
using Ostrel.Sky;
using static Ostrel.NoctovaPro.PhotoEditor.MetadataSetting;

namespace Ostrel.NoctovaPro.PhotoEditor;

/// <summary>All that can be changed in a photo's sky, in its order on the screen.</summary>
public static class MetadataSettingsTables
{
    /// <summary>Chooses the tool for painting what hides the sky, and changes nothing itself.</summary>
    public static readonly MetadataSetting SkyMask = new MetadataSetting
    {
        Name = "MASK",
        Icon = "brush",
        Read = _ => (int)PaintTool.Brush,
        Write = (ref _, _) => { },
        Choices = ["PHOTO_VIEW_EDITOR_TAB_ERASER", "PHOTO_VIEW_EDITOR_TAB_BRUSH"],
    }.When(it => it.Ar.ARMode);

    private static readonly MetadataSetting[] _constellations =
    [
        Switch("FIGURES", "constellation", (ref it) => ref it.Constellations.ConstellationImageVisible),
        Switch("BORDERS", "circle-dashed", (ref it) => ref it.Constellations.ConstellationBoundaryVisible),
        Switch("LINES", "asterism", (ref it) => ref it.Constellations.ConstellationGraphVisible),
        Switch("LARGE_STARS", "stars", (ref it) => ref it.Constellations.MagnifyStarsWhenConstellationSelected),
        Choice("SHOWN", "eye", (ref it) => ref it.Constellations.ConstellationVisible,
            (ConstellationVisibility.Selected, "PHOTO_VIEW_EDITOR_TAB_SHOWN_SELECTED"),
            (ConstellationVisibility.SelectedAndNearest, "PHOTO_VIEW_EDITOR_TAB_SHOWN_NEAREST"),
            (ConstellationVisibility.All, "MENU_CONSTELLATIONS_ALL")),
        Slider("FIGURE_BRIGHTNESS", "brightness", (ref it) => ref it.Constellations.ConstellationImageBrightness,
            value => (value + 1) / 2, place => (float)((place * 2) - 1)),
    ];

    private static readonly MetadataSetting[] _sky =
    [
        Slider("MAGNITUDE", "star", (ref it) => ref it.Sky.LimitMagnitude, MagnitudeSliderHelper.MagnitudeProgress, MagnitudeSliderHelper.MagnitudeValue)
            .Written(MagnitudeSliderHelper.MagnitudeFormatedValue),
        Slider("BRIGHTNESS", "brightness", (ref it) => ref it.Sky.Brightness),
        Switch("LARGE_BODIES", "planet", (ref it) => ref it.Sky.OrreryMode),
        Slider("BODY_SIZE", "zoom-in", (ref it) => ref it.Sky.OrreryScale),
        Switch("RED_LIGHT", "moon", (ref it) => ref it.Sky.NightMode),
        Choice("DEEP_SKY", "galaxy", (ref it) => ref it.Sky.DSOMode,
            (DSOModeType.ImageOnly, "MENU_DEEP_SKY_PICTURES"), (DSOModeType.All, "MENU_DEEP_SKY_BOTH"), (DSOModeType.Icon, "MENU_DEEP_SKY_SIGNS")),
        Switch("ATMOSPHERE", "sun", (ref it) => ref it.Sky.AtmosphereVisible),
        Slider("MILKY_WAY", "nebula", (ref it) => ref it.Sky.MilkyWayBrightness),
        Choice("SATELLITES", "satellite", (ref it) => ref it.Sky.ArtificialSatellites,
            (SatelliteModeType.Off, "MENU_SATELLITES_OFF"), (SatelliteModeType.Normal, "MENU_SATELLITES_SMALL"),
            (SatelliteModeType.Orrery, "MENU_SATELLITES_LARGE")),
    ];

    private static readonly MetadataSetting[] _tools =
    [
        Switch("NAMES", "names", (ref it) => ref it.Tools.ObjectCaptions),
        Switch("ECLIPTIC", "orbit", (ref it) => ref it.Tools.Ecliptic),
        Choice("PATH", "path", (ref it) => ref it.Tools.TrajectoryVisible,
            (TrajectoryVisibility.Off, "MENU_OFF"), (TrajectoryVisibility.Classic, "MENU_PATH_SUN"),
            (TrajectoryVisibility.RelativeToObserver, "MENU_PATH_SKY")).When(HasPath),
        Switch("TIMES", "clock", (ref it) => ref it.Tools.TimeMarks)
            .When(it => HasPath(it) && it.Tools.TrajectoryVisible == TrajectoryVisibility.RelativeToObserver),
        Choice("GRID", "grid", (ref it) => ref it.Tools.GridVisible,
            (GridVisibility.Off, "QUICK_SETTINGS_OFF"), (GridVisibility.Equatorial, "MENU_GRID_EQUATORIAL"), (GridVisibility.Azimuth, "MENU_GRID_AZIMUTH")),
        Choice("POSITION", "locate", (ref it) => ref it.Tools.CenterCoordinates, (CenterCoordinatesType.Off, "QUICK_SETTINGS_OFF"),
            (CenterCoordinatesType.RaDec, "MENU_GRID_EQUATORIAL"), (CenterCoordinatesType.AltAzm, "MENU_GRID_AZIMUTH")),
        Choice("MEASURE", "telrad", (ref it) => ref it.Tools.SelectedTool,
            (SelectedToolType.Off, "QUICK_SETTINGS_OFF"), (SelectedToolType.Telrad, "MENU_FINDER_TELRAD"), (SelectedToolType.Ruler, "MENU_FINDER_RULER"))
            .WhenChoice((it, choice) => choice != (int)SelectedToolType.Telrad || Telrad.IsVisible(it.General.Scale)),
        Switch("HORIZON", "set", (ref it) => ref it.Tools.Horizon),
        Switch("CARDINAL_POINTS", "compass", (ref it) => ref it.Tools.CardinalPoints),
        Switch("ZENITH", "culmination", (ref it) => ref it.Tools.ZenithNadir),
    ];

    private static readonly MetadataSetting[] _camera = [Switch("PICTURE", "camera-view", (ref it) => ref it.Ar.ARMode), SkyMask];

    // The first choice is no curve at all.
    private static readonly (SkyCurveType? Type, string Text)[] _curves = [(null, "MENU_OFF"), (SkyCurveType.Analemma, "QUICK_SETTINGS_ANALEMMA"),
        (SkyCurveType.MoonSCurve, "QUICK_SETTINGS_MONTH"), (SkyCurveType.DayPass, "QUICK_SETTINGS_DAY_PATH"), (SkyCurveType.RaDec, "QUICK_SETTINGS_YEAR")];

    private static readonly MetadataSetting[] _timelapse =
    [
        new MetadataSetting
        {
            Name = "CURVE",
            Icon = "analemma",
            Read = it => Math.Max(0, Array.FindIndex(_curves, curve => it.Timelapse.HasCurve && curve.Type == it.Timelapse.CurveType)),
            Write = (ref it, choice) =>
            {
                var type = _curves[(int)choice].Type;
                (it.Timelapse.HasCurve, it.Timelapse.CurveType) = (type != null, type ?? it.Timelapse.CurveType);
            },
            Choices = Array.ConvertAll(_curves, curve => curve.Text),
        }.WhenChoice((it, choice) => _curves[choice].Type is not { } type || SupportedCurves(it).Contains(type)),
        Choice("POINTS", "more", (ref it) => ref it.Timelapse.CurvePointFrequency, (PointFrequency.Low, "QUICK_SETTINGS_FEW"),
            (PointFrequency.Medium, "QUICK_SETTINGS_SOME"), (PointFrequency.High, "QUICK_SETTINGS_MANY")).When(HasCurve),
        Switch("LINE", "s-curve", (ref it) => ref it.Timelapse.CurveShowLine).When(HasCurve),
        Choice("MARKS", "clock", (ref it) => ref it.Timelapse.CurvePointMark, (PointMark.None, "QUICK_SETTINGS_OFF"),
            (PointMark.Time, "QUICK_SETTINGS_TIMES"), (PointMark.TimePointer, "QUICK_SETTINGS_LINES")).When(HasCurve),
        Switch("BELOW", "day-path", (ref it) => ref it.Timelapse.CurveUnderHorizon).When(HasCurve),
    ];

    public static IReadOnlyList<MetadataSetting> Of(SettingsMode mode) => mode switch
    {
        SettingsMode.Constellations => _constellations,
        SettingsMode.Sky => _sky,
        SettingsMode.Tools => _tools,
        SettingsMode.AR => _camera,
        SettingsMode.Timelapse => _timelapse,
        _ => [],
    };

    /// <summary>The curves of the body that is chosen in a photo.</summary>
    public static IReadOnlyList<SkyCurveType> SupportedCurves(FullMetadata photo) =>
        ServiceInitializer.Instance<IObjects>()?.SkyObject(photo.Other.SelectedType, photo.Other.SelectedId) is SolarObject body
            ? ServiceInitializer.Instance<ISkyCurveManager>()?.SupportedCurves(body) ?? [] : [];

    private static bool HasPath(FullMetadata photo) => photo.Other.SelectedType is not (SkyObjectType.None or SkyObjectType.Constellation);
    private static bool HasCurve(FullMetadata photo) => photo.Timelapse.HasCurve;
}
