using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;
using Ostrel.Sky.Data;

namespace Ostrel.Sky;

/// <summary>Brings the calendar up to date from the content server: page by page of what has changed since the last time, at most once an hour.</summary>
/// <remarks>Belongs to the main thread. Whoever asks during a run is told when that run ends.</remarks>
public sealed class CalendarDataDownloader
{
    private const string QueryName = "GetEventsChangesFeed";
    private const string EventsChangesFeedQueryRootObject = "eventsChangesFeed";
    private const int PageSize = 500;

    // The server knows this text by its hash: not a blank may change.
    private static readonly string _query = """
        query GetEventsChangesFeed($first: Int!, $after: EventsChangesFeedCursor) {
          eventsChangesFeed(first: $first, after: $after) {
            totalCount
            offset
            edges {
              cursor
              removed
              node {
                id
                eventType
                startDate
                endDate
                skyObjects {
                  __typename
                  id
                }
                magnitude
                contentL10nTags {
                  eventType
                  name
                  description
                  wikiUrl
                  hint
                  fullname
                }
              }
            }
          }
        }
        """.ReplaceLineEndings("\n");

    private static CalendarDataDownloader? _instance;

    private readonly ICalendarEventsDB _eventsDb;
    private readonly Action<QueryRequest, JsonObject> _post;
    private readonly Func<bool> _hasServer;
    private readonly HourlyDownload<EventsChangesFeed> _download;

    // Changes were stored that no caller has been told of: a run that fails later on leaves them to the next one.
    private bool _isModified;
    private Pages _pages;

    static CalendarDataDownloader() => Engine.OnReset(() => _instance = null);

    /// <param name="eventsDb">What is brought up to date.</param>
    /// <param name="post">Sends a request with its variables.</param>
    /// <param name="hasServer">Whether there is somebody to send it to.</param>
    internal CalendarDataDownloader(ICalendarEventsDB eventsDb, Action<QueryRequest, JsonObject> post, Func<bool> hasServer)
    {
        (_eventsDb, _post, _hasServer) = (eventsDb, post, hasServer);
        _download = new(() =>
        {
            _pages = default;
            DownloadPage(_eventsDb.GetEventsFeedCursor());
        });
    }

    /// <param name="saved">The run has come to its end, or there was none because the last is too young.</param>
    /// <param name="notModified">The calendar is as before.</param>
    public delegate void DownloadAndSaveCallback(bool saved, bool notModified);

    /// <summary>Null as long as the program has no request context.</summary>
    public static CalendarDataDownloader? Instance => _instance ??= Create(ServiceInitializer.Instance<IBaseServiceStates>(), CalendarEventsDB.Instance);

    public static CalendarDataDownloader? Create(IBaseServiceStates? states, ICalendarEventsDB? eventsDb) =>
        states == null || eventsDb == null ? null
            : new(eventsDb, (request, variables) => QueryPool.Post(request, variables, states), () => states.HasServer(RequestType.Main));

    public void DownloadAndSaveEventsChangesFeed(DownloadAndSaveCallback? completion) =>
        _download.Ask(completion == null ? null : (saved, notModified, _) => completion(saved, notModified));

    /// <summary>Asks for the changes after a cursor, or for the first ones. A failure comes as null.</summary>
    public void DownloadEventsChangesFeed(string? feedCursor, Action<EventsChangesFeed?> completion) =>
        Ask(feedCursor, node => completion(EventsChangesFeed.Parse(node)));

    private void DownloadPage(string? feedCursor) =>
        Ask(feedCursor, node => _download.Go(() => Receive(EventsChangesFeed.Parse(node))));

    private void Ask(string? feedCursor, Action<JsonNode?> completion)
    {
        var hasFailed = false;
        var request = new QueryRequest(QueryName, _query, (tag, status, node) =>
        {
            if (status == QueryRequest.Status.Complete)
            {
                completion(node);
                return;
            }

            // A program without a server has nothing to report.
            if (_hasServer())
                Log.Error(
                    $"CalendarDataDownloader.DownloadEventsChangesFeed: completion: {tag ?? "NULL"} error: {node?.ToString() ?? "NULL"} status: {status}");
            if (!hasFailed)
                completion(null);
            hasFailed = true;
        })
        { Tags = [EventsChangesFeedQueryRootObject] };
        _post(request, new JsonObject { ["first"] = PageSize, ["after"] = feedCursor });
    }

    private void Receive(EventsChangesFeed? page)
    {
        if (page == null)
            End(saved: false, notModified: false);
        else if (page.FeedCursor == null)
            End(saved: true, notModified: !_isModified);
        // The cursor stays where it was, so that the next run asks for this page again.
        else if (!_eventsDb.ApplyEventsChangesFeed(page.EventsChanges, page.FeedCursor))
            End(saved: false, notModified: false);
        else
        {
            _isModified = true;
            if (page.Offset + page.EventsChanges.Count < page.TotalCount && _pages.Turn(page.FeedCursor))
                DownloadPage(page.FeedCursor);
            else
                End(saved: true, notModified: false);
        }
    }

    private void End(bool saved, bool notModified)
    {
        if (saved)
            _isModified = false;
        _download.End(saved, notModified, null);
    }
}
