/*
 * Builds the state objects behind the user's settings, one for each choice, from a default, a key
 * and the shared prefix; the single transient switch goes without them. Property initializers run
 * before any constructor body, so the states already exist when OnCreate hands the audio service
 * its callbacks. Callers keep a state object and read or set its Value, while the other half of
 * the class derives plain answers from several of them, such as the light pollution that counts.
 * The key ties a setting to what was stored, so a property can be renamed freely but its key
 * can't.
 */
using Ostrel.NoctovaPro.SkyCurves;

namespace Ostrel.NoctovaPro.Settings;

/// <remarks>Stored keys keep their letters for ever, also where a name was mended since.</remarks>
public sealed partial class AppSettings
{
    /// <summary>
    /// The default is not fixed here: MeasurementUtils is consulted while the settings object is
    /// being constructed.
    /// </summary>
    public BoolState IsImperial { get; } = new(MeasurementUtils.IsImperial, "IsImperial", SettingsPrefix);
    public BoolState IsFahrenheit { get; } = new(MeasurementUtils.IsFahrenheit, "IsFahrenheit", SettingsPrefix);
    /// <summary>
    /// Magnitudes run backwards, a larger number being a fainter object. With the defaults the eye
    /// ends at 6 and binoculars at 10, and those 4 magnitudes are a factor of about 40 in light;
    /// the telescope's 15 is another factor of 100.
    /// </summary>
    public FloatState EyeMinMagnitude { get; } = new(0, "EyeMinMagnitude", SettingsPrefix);
    public FloatState EyeMaxMagnitude { get; } = new(6, "EyeMaxMagnitude", SettingsPrefix);
    public FloatState DsoEyeMaxMagnitude { get; } = new(5, "DsoEyeMaxMagnitude", SettingsPrefix);
    public FloatState BinocularMaxMagnitude { get; } = new(10, "BinocularMaxMagnitude", SettingsPrefix);
    public FloatState TelescopeMaxMagnitude { get; } = new(15, "TelescopeMaxMagnitude", SettingsPrefix);
    public BoolState NightMode { get; } = new(false, "NightMode", SettingsPrefix);
    public BoolState Ecliptic { get; } = new(true, "Ecliptic", SettingsPrefix);
    public BoolState ObjectCaptions { get; } = new(true, "ObjectCaptions", SettingsPrefix);
    /// <summary>
    /// The key is GridVisibility, not the name of the property.
    /// </summary>
    public EnumState<GridVisibility> GridVisible { get; } = new(GridVisibility.Off, "GridVisibility", SettingsPrefix);
    public EnumState<SelectedToolType> SelectedTool { get; } = new(SelectedToolType.Off, "SelectedTool", SettingsPrefix);
    public EnumState<CenterCoordinatesType> CenterCoordinates { get; } = new(CenterCoordinatesType.Off, "CenterCoordinates", SettingsPrefix);
    public BoolState AtmosphereVisible { get; } = new(true, "AtmosphereVisible", SettingsPrefix);
    public FloatState MilkyWayBrightness { get; } = new(0.5f, "MilkyWayBrightness", SettingsPrefix);
    public BoolState ConstellationImageVisible { get; } = new(true, "ConstellationImageVisible", SettingsPrefix);
    public BoolState ConstellationGraphVisible { get; } = new(true, "ConstellationGraphVisible", SettingsPrefix);
    public BoolState ConstellationBoundaryVisible { get; } = new(false, "ConstellationBoundaryVisible", SettingsPrefix);
    /// <summary>
    /// Stored as 1, the position of SelectedAndNearest in its enum. A member inserted before it
    /// would give stored numbers another meaning, so new ones belong at the end; this holds for
    /// each EnumState here.
    /// </summary>
    public EnumState<ConstellationVisibility> ConstellationVisible { get; } = new(ConstellationVisibility.SelectedAndNearest,
        "ConstellationVisible", SettingsPrefix);
    public BoolState AsterismLinesVisible { get; } = new(true, "AsterismLinesVisible", SettingsPrefix);
    public BoolState TimeMarks { get; } = new(true, "TimeMarks", SettingsPrefix);
    public FloatState Brightness { get; } = new(0.5f, "Brightness", SettingsPrefix);
    public FloatState LimitMagnitude { get; } = new(12, "LimitMagnitude", SettingsPrefix);
    /// <summary>
    /// Drawing code gets this through EstimatedLightPollution, which gives 0 while
    /// ConsiderLightPollution is off: a level of 0.7 then counts as 0 but stays stored.
    /// </summary>
    public FloatState LightPollution { get; } = new(0, "LightPollution", SettingsPrefix);
    public BoolState StarTwinkling { get; } = new(true, "StarTwinkling", SettingsPrefix);
    /// <summary>
    /// The suffix belongs to the key. Without it the setting would look up another entry and miss
    /// the value the user chose.
    /// </summary>
    public FloatState SunAndMoonScale { get; } = new(1, "SunAndMoonScale_v2", SettingsPrefix);
    public BoolState PostEffects { get; } = new(true, "PostEffects", SettingsPrefix);
    public BoolState MagnifyStarsWhenConstellationSelected { get; } = new(true, "MagnifyStarsWhenConstellationSelected", SettingsPrefix);
    /// <summary>
    /// The key is spelled differently from the property and has to stay so, or stored choices are
    /// no longer found.
    /// </summary>
    public EnumState<SatelliteModeType> ArtificialSatellites { get; } = new(SatelliteModeType.Normal, "ArtificalSatelites", SettingsPrefix);
    public BoolState ConsiderLightPollution { get; } = new(false, "ConsiderLightPollution_v2", SettingsPrefix);
    public BoolState OrreryMode { get; } = new(true, "OrreryMode_v2", SettingsPrefix);
    public BoolState ZenithNadir { get; } = new(true, "ZenithNadir", SettingsPrefix);
    public BoolState CardinalPoints { get; } = new(true, "CardinalPoints", SettingsPrefix);
    public BoolState Horizon { get; } = new(true, "Horizon", SettingsPrefix);
    public BoolState MirrorSkyWhenUsingTelescope { get; } = new(true, "MirrorSkyWhenUsingTelescope", SettingsPrefix);
    public BoolState MeteorShowerAnimation { get; } = new(true, "MeteorShowerAnimation", SettingsPrefix);
    public BoolState SimulateLightSpeed { get; } = new(true, "SimulateLightSpeed", SettingsPrefix);
    public EnumState<TrajectoryVisibility> TrajectoryVisible { get; } = new(TrajectoryVisibility.RelativeToObserver, "TrajectoryVisible", SettingsPrefix);

    /// <summary>For captures. In memory only: a program that was ended in the middle of one starts with its usual sky.</summary>
    public BoolState TemporarilyDisableEffects { get; } = new TransientBoolState();
    public EnumState<DSOModeType> DSOMode { get; } = new(DSOModeType.ImageOnly, "DSOMode", SettingsPrefix);
    /// <summary>
    /// The audio service asks for this and Music through callbacks that read Value on each call, so
    /// a change needs no new registration.
    /// </summary>
    public BoolState Sounds { get; } = new(true, "Sounds", SettingsPrefix);
    public BoolState Music { get; } = new(true, "Music", SettingsPrefix);
    public BoolState Vibration { get; } = new(true, "Vibration", SettingsPrefix);
    public BoolState IsVibrationNeededAlertShown { get; } = new(false, "IsVibrationNeededAlertShown", SettingsPrefix);
    /// <summary>
    /// While true, ShowIntroOrLocationCheckerPanel is true without a look at the location. Once
    /// false, the panel still shows if the sky core reports an undetermined location; with no core
    /// it doesn't.
    /// </summary>
    public BoolState ShowIntro { get; } = new(true, "ShowIntro", SettingsPrefix);
    /// <summary>
    /// The default is drawn at each construction: 0.3 gives the circle chart, 0.5 doesn't.
    /// </summary>
    public BoolState IsCircleChartSelected { get; set; } = new(RandomSource.Value < 0.5f, "IsCircleChartSelected", SettingsPrefix);
    public IntState VisibilityLaunchCount { get; } = new(0, "VisibilityLaunchCount", SettingsPrefix);
    public BoolState AgreePolicy { get; } = new(false, "Policy", SettingsPrefix);
    public BoolState AskedSaveToGallery { get; } = new(false, "AskedSaveToGallery", SettingsPrefix);
    public BoolState AgreeSaveToGallery { get; } = new(false, "AgreeSaveToGallery", SettingsPrefix);
    public StringState TutorialsViewingStatus { get; } = new("", "TutorialsViewingStatus", SettingsPrefix);
    public StringState TutorialsCompletionStatus { get; } = new("", "TutorialsCompletionStatus", SettingsPrefix);
    public IntState PhotoGalleryOpeningCount { get; } = new(0, "PhotoGalleryOpeningCount_v2", SettingsPrefix);
    public IntState EmptyPhotoGalleryOpeningCount { get; } = new(0, "EmptyPhotoGalleryOpeningCount_v2", SettingsPrefix);
    /// <summary>
    /// Kept in the preferences despite its name, so the count outlives the process until it is set
    /// back.
    /// </summary>
    public IntState PhotoGalleryOpeningCountInCurrentSession { get; } = new(0, "PhotoGalleryOpeningCountInCurrentSession_v2", SettingsPrefix);
    /// <summary>
    /// The setter swaps the whole state object, and whoever holds the former one keeps it. To
    /// change the lead time, set Value instead.
    /// </summary>
    public FloatState OffsetReminder { get; set; } = new(30, "OffsetReminder", SettingsPrefix);
    public BoolState CustomSoundABTest { get; set; } = new(false, "CustomSoundABTest", SettingsPrefix);
    public EnumState<PointMark> CurvePointMark { get; } = new(PointMark.TimePointer, "CurvePointMark", SettingsPrefix);
    public EnumState<PointFrequency> CurvePointFrequency { get; } = new(PointFrequency.Medium, "CurvePointFrequency", SettingsPrefix);
    public BoolState CurveUnderHorizon { get; } = new(true, "CurveUnderHorizon", SettingsPrefix);
    public BoolState CurveShowLine { get; } = new(false, "CurveShowLine", SettingsPrefix);
    /// <summary>
    /// This key and the next differ only by the ending Shown. They must stay distinct, since one
    /// records that the question was answered and the other holds the permission.
    /// </summary>
    public BoolState IsARKitAllowedInOrvidAlertShown { get; } = new(false, "IsARKitAllowedInOrvidShown", SettingsPrefix);
    public BoolState IsARKitAllowedInOrvid { get; } = new(true, "IsARKitAllowedInOrvid", SettingsPrefix);
    public BoolState ActivateOrvidByMovement { get; } = new(true, "ActivateOrvidByMovement", SettingsPrefix);
    /// <summary>
    /// FLBAnchorX turns this into a horizontal anchor: Right gives 1, Left gives 0.
    /// </summary>
    public EnumState<FLBPlace> FLBPlace { get; } = new(Settings.FLBPlace.Right, "FLBPlace", SettingsPrefix);
    public BoolState ShowLandscapeSurvey { get; } = new(true, "ShowLandscapeSurvey", SettingsPrefix);
    public BoolState TimeMachineWithSeconds { get; } = new(false, "TimeMachineWithSeconds", SettingsPrefix);
}
