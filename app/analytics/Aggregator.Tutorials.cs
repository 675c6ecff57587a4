/*
 * Notes each view of an unfinished tutorial in ExperienceData and reads those notes when it is
 * completed.
 */
namespace Ostrel.NoctovaPro;

public sealed partial class Aggregator
{
    private readonly ExperienceData _experienceData = new();

    public void LogTutorialView(Tutorial tutorial)
    {
        if (!tutorial.IsCompleted)
            _experienceData.LogView(tutorial);
    }

    public void LogTutorialComplete(Tutorial tutorial)
    {
        // One moment serves both spans. First seen ten minutes ago gives "30m", last seen 40
        // seconds ago "1m"; without any view both are "-".
        var (views, now) = (_experienceData.ViewData(tutorial), TimeUtils.GetNowJD());
        Log("Tutorial", "Complete", (AnalyticsKeys.Id, tutorial.TutorialTag), (AnalyticsKeys.Info, ReportValues.Truth(tutorial.IsViewed)),
            (AnalyticsKeys.Count, ReportValues.Number(views?.ViewCount ?? 0)),
            (AnalyticsKeys.From, ReportValues.Since(views?.FirstView.Jd, now)), (AnalyticsKeys.To, ReportValues.Since(views?.LastView.Jd, now)));
    }
}
