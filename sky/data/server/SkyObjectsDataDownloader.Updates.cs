using System.Text.Json.Nodes;

namespace Ostrel.Sky.Data;

// What keeps the stored catalogue current: the feed of changes, page by page, and the elements of all that moves by them.
public partial class SkyObjectsDataDownloader
{
    private const int FeedPageSize = 500;

    private readonly HourlyDownload<SkyObjectsChangesFeed> _changes;
    private readonly HourlyDownload<TleAndEphemerisUpdate> _elements;

    /// <summary>All that changed since the last time, then the elements.</summary>
    public void DownloadAndSaveAll(DownloadAndSaveCallback<SkyObjectsChangesFeed> completion) =>
        DownloadAndSaveSkyObjectsChangesFeed((areChangesSaved, areChangesOld, changes) =>
            DownloadAndSaveTleAndEphemeris((areElementsSaved, areElementsOld, _) => completion(areChangesSaved && areElementsSaved, areChangesOld && areElementsOld, changes)));

    public void DownloadAndSaveSkyObjectsChangesFeed(DownloadAndSaveCallback<SkyObjectsChangesFeed>? completion) => _changes.Ask(completion);

    /// <summary>Elements alone: they grow old within days.</summary>
    public void DownloadAndSaveTleAndEphemeris(DownloadAndSaveCallback<TleAndEphemerisUpdate>? completion) => _elements.Ask(completion);

    /// <param name="cursor">Where the last page ended.</param>
    /// <param name="before">The pages that this run has stored already.</param>
    private void DownloadChanges(string? cursor, SkyObjectsChangesFeed? before) =>
        Ask("GetSkyObjectsChangesFeed", SkyObjectQueries.ChangesFeed, new JsonObject { ["first"] = FeedPageSize, ["after"] = cursor }, "skyObjectsChangesFeed", node => _changes.Go(() =>
        {
            if (SkyObjectsChangesFeed.Parse(node) is not { } page)
                _changes.End(saved: false, notModified: false, before);
            // A cursor that stays where it is would be asked for ever.
            else if (page.FeedCursor == null || page.FeedCursor == cursor)
                _changes.End(saved: true, notModified: before == null, before);
            else if (!Store(db => db.ApplySkyObjectsChangesFeed(page.SkyObjectsChanges, page.FeedCursor)))
                _changes.End(saved: false, notModified: false, before);
            else
            {
                var all = SkyObjectsChangesFeed.CombineConsequent(before, page);
                if (page.Offset + page.SkyObjectsChanges.Count < page.TotalCount)
                    DownloadChanges(page.FeedCursor, all);
                else
                    _changes.End(saved: true, notModified: false, all);
            }
        }), "DownloadSkyObjectsChangesFeed");

    private void DownloadElements() => Ask("GetTleAndEphemeris", SkyObjectQueries.TleAndEphemeris, null, TleAndEphemerisUpdate.Lists, answer => _elements.Go(() =>
    {
        var update = answer == null ? null : TleAndEphemerisUpdate.Parse(answer);
        var isSaved = update != null && Store(db =>
        {
            db.UpdateTle(update.Tle);
            db.UpdateEphemeris(update.Ephemeris);
        });
        _elements.End(isSaved, notModified: false, isSaved ? update : null);
    }), "DownloadTleAndEphemeris");

    /// <summary>False when the catalogue can't be written, so that the next run asks again.</summary>
    private static bool Store(Action<ISkyObjectsDB> write)
    {
        try
        {
            write(SkyObjectsDB.Instance);
            return true;
        }
        catch (Exception e) when (e is Microsoft.Data.Sqlite.SqliteException or InvalidOperationException)
        {
            Log.Error("News of the sky can't be stored", e);
            return false;
        }
    }
}
