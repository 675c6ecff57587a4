using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky.Data;

namespace Ostrel.Service.NewsFeed;

/// <summary>Brings the articles up to date from the content server: page by page of what has changed since the last time, at most once an hour.</summary>
/// <remarks>Belongs to the main thread; pages are read and stored on another. Whoever asks during a run is told when that run ends.</remarks>
public sealed class NewsFeedDataDownloader
{
    private readonly IBaseServiceStates _states;
    private readonly INewsFeedDB _newsFeedDb;
    private readonly HourlyDownload<NewsFeedChanges> _download;
    private readonly BackgroundWorkQueue _storing = new();

    // Of the run that is under way.
    private readonly List<string> _changed = [];
    private string _language = "";
    private bool _isFirst;
    private Pages _pages;

    public NewsFeedDataDownloader(IBaseServiceStates states, INewsFeedDB newsFeedDb)
    {
        (_states, _newsFeedDb) = (states, newsFeedDb);
        _download = new(Begin);
    }

    /// <summary>The question for a page.</summary>
    public static string Query => NewsFeedQuery.Text(AsksForSiblings);

    private static bool AsksForSiblings => AppIds.Instance.SelfApp?.Family is AppInfo.AppFamily.Kelvane2 or AppInfo.AppFamily.Noctova2;

    /// <summary>Whatever has come and was stored is told, also when the run has failed after it.</summary>
    public void DownloadAndSaveNewsChangesFeed(NewsFeedDataUpdatedHandler completion) =>
        _download.Ask((saved, notModified, changes) => completion(saved, notModified || changes == null, changes?.IsFirst == true, changes?.Ids ?? []));

    /// <summary>Asks for the changes after a cursor, or for the first ones. The answer is a "newsChangesFeed", or null after a failure.</summary>
    private void DownloadNewsChangesFeed(string? feedCursor, Action<JsonNode?> completion)
    {
        var hasFailed = false;
        var request = new QueryRequest(NewsFeedQuery.Name, Query, (tag, status, node) =>
        {
            if (status == QueryRequest.Status.Complete)
            {
                completion(node);
                return;
            }
            Log.Error($"NewsFeedDataDownloader.DownloadNewsChangesFeed: completion: {tag ?? "NULL"} error: {node?.ToString() ?? "NULL"} status: {status}");
            if (!hasFailed)
                completion(null);
            hasFailed = true;
        })
        { Tags = [NewsFeedQuery.NewsChangesFeedQueryRootObject] };
        var variables = new JsonObject { ["after"] = feedCursor, ["langCode"] = _language };
        if (AsksForSiblings)
            variables["platforms"] = new JsonArray(AppInfo.CurrentPlatform);
        QueryPool.Post(request, variables, _states);
    }

    private void Begin()
    {
        _changed.Clear();
        _pages = default;
        _language = _states.Language;
        _isFirst = !_newsFeedDb.IsNewsFeedWhole;
        DownloadPage(_newsFeedDb.GetNewsFeedCursor());
    }

    private void DownloadPage(string? cursor) => DownloadNewsChangesFeed(cursor, node => _download.Go(() =>
    {
        if (node == null)
            End(saved: false);
        else
            _storing.EnqueueWork(() =>
            {
                NewsChangesFeed? page = null;
                try
                {
                    page = Store(node, cursor);
                }
                catch (Exception e)
                {
                    Log.Error("Articles can't be stored", e);
                }
                Dispatcher.Add(() => _download.Go(() => GoOn(page, cursor)));
            });
    }));

    /// <summary>Runs on another thread. Null for what isn't a page.</summary>
    private NewsChangesFeed? Store(JsonNode node, string? cursor)
    {
        if (NewsChangesFeed.Parse(node) is not { } page)
            return null;
        var isLast = IsLast(page, cursor);
        if (HasNews(page, cursor))
        {
            if (_newsFeedDb.GetNewsFeedLanguage() != _language)
                throw new InvalidOperationException("The reader has another language now");
            _newsFeedDb.ApplyNewsChangesFeed(page.NewsChanges, page.FeedCursor);
        }
        if (isLast && _isFirst)
            _newsFeedDb.IsNewsFeedWhole = true;
        return page;
    }

    private void GoOn(NewsChangesFeed? stored, string? cursor)
    {
        if (stored is not { } page)
        {
            End(saved: false);
            return;
        }
        if (HasNews(page, cursor))
            _changed.AddRange(page.NewsChanges.Keys);
        if (IsLast(page, cursor) || !_pages.Turn(page.FeedCursor))
            End(saved: true);
        else
            DownloadPage(page.FeedCursor);
    }

    // A cursor that stays where it is would be asked for ever.
    private static bool HasNews(NewsChangesFeed page, string? cursor) => page.FeedCursor != null && page.FeedCursor != cursor;
    private static bool IsLast(NewsChangesFeed page, string? cursor) => !HasNews(page, cursor) || page.Offset + page.NewsChanges.Count >= page.TotalCount;

    private void End(bool saved) => _download.End(saved, notModified: _changed.Count == 0, new(_isFirst, [.. _changed]));
}
