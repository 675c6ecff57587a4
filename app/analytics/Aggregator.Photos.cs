/*
 * Reports what is done with photos: capturing, the gallery, the view, the editor and sharing. Some
 * methods also raise counters kept in IPhotoEditorSettings, and do so before they report. That
 * service may be missing, and each method that uses it decides by itself whether a report still
 * goes out.
 */
using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

public sealed partial class Aggregator
{
    private const string Photo = "Photo";
    private const string PhotoView = "PhotoView";

    private static IPhotoEditorSettings? PhotoSettings => ServiceInitializer.Instance<IPhotoEditorSettings>();

    public void LogPhotoCaptured(PhotoType type)
    {
        // Without settings for this type only the counting is left out; the capture is reported
        // all the same.
        if (PhotoSettings?.PhotoActivitySettings(type) is { } activity)
            activity.CapturedInCurrentSession++;
        LogCapture(type, "None", "Finished");
    }

    public void LogPhotoCaptureCanceled(PhotoType type, float progress, string reason) => LogCapture(type, reason, ReportValues.Progress(progress));

    public void LogPhotoGalleryOpen(bool isEmpty)
    {
        // Here the report consists largely of the counts, so without the settings there is none.
        if (PhotoSettings is not { } photos)
            return;
        // Raised before the report, which therefore includes this opening: the first one is told
        // as 1. The count of empty openings goes along even when the gallery is filled.
        photos.PhotoGalleryOpeningCount.Value++;
        photos.PhotoGalleryOpeningCountInCurrentSession.Value++;
        if (isEmpty)
            photos.EmptyPhotoGalleryOpeningCount.Value++;
        Log("PhotoGallery", "Open", (AnalyticsKeys.Info, ReportValues.Number(photos.PhotoGalleryOpeningCount.Value)),
            (AnalyticsKeys.Count, ReportValues.Number(photos.EmptyPhotoGalleryOpeningCount.Value)),
            (AnalyticsKeys.Status, isEmpty ? "Empty" : "Filled"), (AnalyticsKeys.Localization, Localization.ActiveLanguage));
    }

    public void LogPhotoViewOpen(PhotoType type, string from) => Log(PhotoView, "Open",
        (AnalyticsKeys.Type, type.ToString()), (AnalyticsKeys.From, from), (AnalyticsKeys.Localization, Localization.ActiveLanguage));

    public void LogPhotoEditorOpen(PhotoType type, string from, bool isNew)
    {
        if (PhotoSettings?.PhotoActivitySettings(type) is not { } activity)
            return;
        // Counts each opening of the editor, while only that of a new photo is reported.
        // EditorOpeningCount is just read here, not raised.
        activity.EditedInCurrentSession++;
        if (isNew)
            Log(PhotoView, "OpenEditor", (AnalyticsKeys.Type, type.ToString()), (AnalyticsKeys.From, from),
                (AnalyticsKeys.Info, ReportValues.Count(activity.EditorOpeningCount)), (AnalyticsKeys.Localization, Localization.ActiveLanguage));
    }

    public void LogPhotoSharing(PhotoType type, bool success) =>
        Log(Photo, "Sharing", (AnalyticsKeys.Type, type.ToString()), (AnalyticsKeys.Status, ReportValues.Truth(success)));

    /// <summary>
    /// Duration holds a word for a finished capture and the progress reached for a canceled one.
    /// </summary>
    private static void LogCapture(PhotoType type, string reason, string duration) => Log(Photo, "Captured",
        (AnalyticsKeys.Type, type.ToString()), (AnalyticsKeys.Reason, reason), (AnalyticsKeys.Duration, duration));
}
