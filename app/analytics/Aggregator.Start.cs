/*
 * Sends the reports that open a run. Init passes once, then sends the saved count of location
 * openings, the present settings and the photo counts left by the run before. Counters are read,
 * sent and only then set to 0; clearing them earlier would lose what they hold. The Report
 * overloads put each kind of setting into words and meet in one "SettingsInitial" event for each
 * setting.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

// Once in each run: what the user has set, and what the run before did.
public sealed partial class Aggregator
{
    private const string SessionStart = "SessionStart";

    /// <summary>
    /// The type of the setting picks the overload, and all of them lead to Report(string, string).
    /// A new kind of state needs only its own wording here.
    /// </summary>
    private static void Report(BoolState state) => Report(state.Key, ReportValues.Truth(state.Value));
    /// <summary>
    /// The format rounds down: with FormatFloat 5.9 becomes "5", with FormatFloat01 0.75 becomes
    /// "0.7".
    /// </summary>
    private static void Report(FloatState state, Func<float, string> format) => Report(state.Key, format(state.Value));
    private static void Report<T>(EnumState<T> state) where T : struct, Enum => Report(state.Key, state.Value.ToString());
    private static void Report(string id, string status) => Log("SettingsInitial", null, (AnalyticsKeys.Id, id), (AnalyticsKeys.Status, status));

    private static void LogAppSettings()
    {
        // Each service is asked for by itself. One that is not there leaves out its own group, and
        // the others are still reported.
        if (ServiceInitializer.Instance<IUnitSettings>() is { } units)
        {
            Report(units.IsFahrenheit);
            Report(units.IsImperial);
        }
        if (ServiceInitializer.Instance<IAudioSettings>() is { } audio)
        {
            Report(audio.Sounds);
            Report(audio.Music);
            Report(audio.Vibration);
        }
        if (ServiceInitializer.Instance<IOrvidSettings>() is { } sensors)
            Report(sensors.ActivateOrvidByMovement);
        if (ServiceInitializer.Instance<IUISettings>() is { } ui)
            Report(ui.FLBPlace);
        if (ServiceInitializer.Instance<ISkySettings>() is { } sky)
            Report(sky);
    }

    private static void Report(ISkySettings sky)
    {
        Report(sky.NightMode);
        Report(sky.AtmosphereVisible);
        Report(sky.MilkyWayBrightness, FormatFloat);
        Report(sky.ArtificialSatellites);
        Report(sky.OrreryMode);
        Report(sky.MeteorShowerAnimation);
        Report(sky.StarTwinkling);
        Report(sky.Brightness, FormatFloat01);
        Report(sky.LimitMagnitude, FormatFloat);
        Report(sky.LightPollution, FormatFloat);
        Report(sky.ConsiderLightPollution);
        Report(sky.Ecliptic);
        Report(sky.ObjectCaptions);
        Report(sky.GridVisible);
        Report(sky.SelectedTool);
        Report(sky.CenterCoordinates);
        Report(sky.ZenithNadir);
        Report(sky.CardinalPoints);
        Report(sky.Horizon);
        Report(sky.TrajectoryVisible);
        Report(sky.TimeMarks);
        Report(sky.PostEffects);
        Report(sky.ConstellationImageVisible);
        Report(sky.ConstellationGraphVisible);
        Report(sky.ConstellationBoundaryVisible);
        Report(sky.ConstellationVisible);
        Report(sky.AsterismLinesVisible);
        Report(sky.MagnifyStarsWhenConstellationSelected);
    }

    /// <summary>
    /// Without photo settings nothing is sent, not even for the gallery. Otherwise seven events go
    /// out: two for each of the three photo types and one for the gallery.
    /// </summary>
    private static void LogSessionStart()
    {
        if (PhotoSettings is not { } photos)
            return;
        foreach (var type in (ReadOnlySpan<PhotoType>)[PhotoType.Sky, PhotoType.Orvid, PhotoType.AR])
        {
            var activity = photos.PhotoActivitySettings(type);
            LogActivity("PhotoCaptured", activity.CapturedInCurrentSession, activity.Captured);
            LogActivity("PhotoEdited", activity.EditedInCurrentSession, activity.Edited);
            (activity.CapturedInCurrentSession, activity.EditedInCurrentSession) = (0, 0);

            void LogActivity(string action, int count, bool ever) =>
                Log(SessionStart, action, (AnalyticsKeys.Type, type.ToString()), (AnalyticsKeys.Count, ReportValues.Count(count)),
                    (AnalyticsKeys.Status, ReportValues.Truth(ever)), (AnalyticsKeys.Localization, Localization.ActiveLanguage));
        }

        var lately = photos.PhotoGalleryOpeningCountInCurrentSession;
        // Status tells whether the gallery was opened before the openings counted lately: 7 in all
        // with 2 lately gives "True", 5 with 5 gives "False". The comparison needs the late count
        // before it is cleared.
        Log(SessionStart, "PhotoGalleryOpened", (AnalyticsKeys.Count, ReportValues.Count(lately.Value)),
            (AnalyticsKeys.Status, ReportValues.Truth(photos.PhotoGalleryOpeningCount.Value > lately.Value)),
            (AnalyticsKeys.Localization, Localization.ActiveLanguage));
        lately.Value = 0;
    }

    private void Init()
    {
        if (_initialized)
            return;
        // Set before anything is sent, so that a second call sends nothing again, even if the
        // first one failed halfway.
        _initialized = true;
        Log(LocationCategory, "Open", (AnalyticsKeys.Count, ReportValues.Number(_locationOpenCount.Value)));
        _locationOpenCount.Value = 0;
        LogAppSettings();
        LogSessionStart();
    }
}
