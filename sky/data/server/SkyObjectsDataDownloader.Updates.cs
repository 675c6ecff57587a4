using System.Text.Json.Nodes;
using Ostrel.Service.Core;

namespace Ostrel.Sky.Data;

// What keeps the stored catalogue current: the feed of changes, page by page, and the elements of all that moves by them.
public partial class SkyObjectsDataDownloader
{
    private const int FeedPageSize = 500;

    private readonly HourlyDownload<SkyObjectsChangesFeed> _changes;
    private readonly HourlyDownload<TleAndEphemerisUpdate> _elements;

    // To read and store a page takes longer than a frame.
    private readonly BackgroundWorkQueue _storing = new();
    private Pages _pages;

    /// <summary>All that changed since the last time, then the elements.</summary>
    public void DownloadAndSaveAll(DownloadAndSaveCallback<SkyObjectsChangesFeed> completion) =>
        DownloadAndSaveSkyObjectsChangesFeed((areChangesSaved, areChangesOld, changes) =>
            DownloadAndSaveTleAndEphemeris((areElementsSaved, areElementsOld, _) =>
                completion(areChangesSaved && areElementsSaved, areChangesOld && areElementsOld, changes)));

    public void DownloadAndSaveSkyObjectsChangesFeed(DownloadAndSaveCallback<SkyObjectsChangesFeed>? completion) => _changes.Ask(completion);

    /// <summary>Elements alone: they grow old within days.</summary>
    public void DownloadAndSaveTleAndEphemeris(DownloadAndSaveCallback<TleAndEphemerisUpdate>? completion) => _elements.Ask(completion);

    /// <param name="cursor">Where the last page ended.</param>
    /// <param name="before">The pages that this run has stored already.</param>
    private void DownloadChanges(string? cursor, SkyObjectsChangesFeed? before) =>
        Ask("GetSkyObjectsChangesFeed", SkyObjectQueries.ChangesFeed,
            new JsonObject { ["first"] = FeedPageSize, ["after"] = cursor }, "skyObjectsChangesFeed", node => _changes.Go(() =>
        {
            if (node == null)
                _changes.End(saved: false, notModified: false, before);
            else
                Store(db =>
                {
                    var page = SkyObjectsChangesFeed.Parse(node);
                    // A cursor that stays where it is would be asked for ever.
                    if (page?.FeedCursor != null && page.FeedCursor != cursor)
                        db.ApplySkyObjectsChangesFeed(page.SkyObjectsChanges, page.FeedCursor);
                    return page;
                }, page => _changes.Go(() =>
                {
                    Tell("DownloadSkyObjectsChangesFeed: portion download complete: "
                        + $"{page?.SkyObjectsChanges.Count ?? -1} cursor: {page?.FeedCursor ?? cursor ?? "NULL"}");
                    if (page == null)
                        _changes.End(saved: false, notModified: false, before);
                    else if (page.FeedCursor == null || page.FeedCursor == cursor)
                        _changes.End(saved: true, notModified: before == null, before);
                    else if (SkyObjectsChangesFeed.CombineConsequent(before, page) is var all && page.Offset + page.SkyObjectsChanges.Count < page.TotalCount
                        && _pages.Turn(page.FeedCursor))
                        DownloadChanges(page.FeedCursor, all);
                    else
                        _changes.End(saved: true, notModified: false, all);
                }));
        }), "DownloadSkyObjectsChangesFeed");

    private void DownloadElements() =>
        Ask("GetTleAndEphemeris", SkyObjectQueries.TleAndEphemeris, null, TleAndEphemerisUpdate.Lists, answer => _elements.Go(() =>
    {
        if (answer == null)
            _elements.End(saved: false, notModified: false, null);
        else
            Store(db =>
            {
                var update = TleAndEphemerisUpdate.Parse(answer);
                db.UpdateTle(update.Tle);
                db.UpdateEphemeris(update.Ephemeris);
                return update;
            }, update => _elements.Go(() =>
            {
                Tell($"DownloadTleAndEphemeris: complete: TLE: {update?.Tle?.Count ?? -1} ephemeris: {update?.Ephemeris?.Count ?? -1}");
                _elements.End(update != null, notModified: false, update);
            }));
    }), "DownloadTleAndEphemeris");

    /// <summary>Hands over null when the catalogue can't be written, or anything else fails, so that the next run asks again.</summary>
    private void Store<T>(Func<ISkyObjectsDB, T?> write, Action<T?> then) where T : class
    {
        var db = SkyObjectsDB.Instance;
        _storing.EnqueueWork(() =>
        {
            T? stored = null;
            try
            {
                stored = write(db);
            }
            catch (Exception e)
            {
                Log.Error("News of the sky can't be stored", e);
            }
            Dispatcher.Add(() => then(stored));
        });
    }
}
