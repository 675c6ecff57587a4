using System.Text.Json.Nodes;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;

namespace Ostrel.Sky.Data;

/// <summary>Asks the content server for sky objects, and brings the catalogue up to date.</summary>
/// <remarks>Belongs to the main thread. Without a server every question fails in a later frame, as it does without a network.</remarks>
public partial class SkyObjectsDataDownloader
{
    /// <summary>Objects on a page of a search.</summary>
    public const int OBJECTS_COUNT_SEARCH = 25;

    private const int PortionSize = 100;

    static SkyObjectsDataDownloader() => Engine.OnReset(() => Instance = new());

    public SkyObjectsDataDownloader()
    {
        _changes = new(() =>
        {
            _pages = default;
            DownloadChanges(SkyObjectsDB.Instance.GetSkyObjectsFeedCursor(), null);
        });
        _elements = new(DownloadElements);
    }

    public static SkyObjectsDataDownloader Instance { get; set; } = new();

    /// <summary>Tells in the log what each answer has brought.</summary>
    public bool DebugLog { get; set; }

    /// <summary>What a question about satellites asks of each, to be read with <see cref="ParseSkyObject"/>.</summary>
    public static string SatelliteFields_QueryPart => SkyObjectQueries.SatelliteFields;

    private static IBaseServiceStates? States => ServiceInitializer.Instance<IBaseServiceStates>();

    /// <summary>A page of what a text finds, and the bookmark of the next one; null records after a failure.</summary>
    public void SearchSkyObjects(string? key, string? bookmark, Action<string?, IReadOnlyList<SkyObject>?> completion)
    {
        if (string.IsNullOrEmpty(key))
        {
            completion(null, null);
            return;
        }
        var variables = new JsonObject { ["key"] = key, ["first"] = OBJECTS_COUNT_SEARCH, ["after"] = bookmark, ["langCode"] = States?.Language };
        Ask(nameof(SearchSkyObjects), SkyObjectQueries.Search, variables, "searchSkyObjects", found =>
        {
            var records = (found.Member("nodes") as JsonArray)?.Select(Read).OfType<SkyObject>().ToList();
            Tell($"SearchSkyObjects: key: {key} complete: {records?.Count ?? -1} bookmark: {found.Text("bookmark") ?? "NULL"}");
            completion(records == null ? null : found.Text("bookmark"), records);
        });
    }

    public void GetSkyObject(SkyObjectType type, int id, Action<SkyObject?> completion) =>
        Ask(nameof(GetSkyObject), SkyObjectQueries.One, new JsonObject { ["type"] = type.ToString(), ["id"] = id },
            "skyObject", found =>
            {
                var record = Read(found);
                Tell($"GetSkyObject: type: {type} id: {id} complete: {record != null}");
                completion(record);
            });

    /// <summary>In the order asked for, null for what doesn't come. A long list is asked in portions; after a failure the rest of it stays empty.</summary>
    public void GetSkyObjects(IReadOnlyList<(SkyObjectType Type, int Id)>? skyObjects, Action<IReadOnlyList<SkyObject?>?> completion)
    {
        if (skyObjects is not { Count: > 0 })
            completion(skyObjects == null ? null : []);
        else if (skyObjects.Count <= PortionSize)
            GetPortion(skyObjects, completion);
        else
            GetNext(new SkyObject?[skyObjects.Count], 0);

        void GetNext(SkyObject?[] all, int start) => GetPortion([.. skyObjects.Skip(start).Take(PortionSize)], portion =>
        {
            var next = start + PortionSize;
            for (var i = 0; i < Math.Min(portion?.Count ?? 0, Math.Min(PortionSize, all.Length - start)); i++)
                all[start + i] = portion![i];
            if (portion == null || next >= all.Length)
                completion(all);
            else
                GetNext(all, next);
        });
    }

    /// <summary>Sends a request; for tests.</summary>
    protected virtual void Post(QueryRequest request, JsonObject? variables)
    {
        if (States is { } states)
            QueryPool.Post(request, variables, states);
        else
            Dispatcher.Add(() => request.Completion?.Invoke(request.QueryName, QueryRequest.Status.ConnectionError, null));
    }

    private void GetPortion(IReadOnlyList<(SkyObjectType Type, int Id)> skyObjects, Action<IReadOnlyList<SkyObject?>?> completion)
    {
        var connections = new JsonArray([.. skyObjects.Select(one => new JsonObject { ["typename"] = one.Type.ToString(), ["id"] = one.Id })]);
        Ask(nameof(GetSkyObjects), SkyObjectQueries.Many, new JsonObject { ["connections"] = connections },
            "skyObjects", found =>
            {
                var records = (found as JsonArray)?.Select(Read).ToList();
                Tell($"GetSkyObjects: skyObjects: {skyObjects.Count} complete: {records != null}");
                completion(records);
            });
    }

    private void Tell(string answer)
    {
        if (DebugLog)
            Log.Info($"{WallClock.Utc.ToLocalTime()} SkyObjectsDataDownloader.{answer}");
    }

    /// <summary>A record that can be shown; bodies that move need their elements.</summary>
    private static SkyObject? Read(JsonNode? node) => ParseSkyObject(node) is { } record && CheckTleAndEphemeris(record) ? record : null;

    private void Ask(string name, string query, JsonObject? variables, string tag, Action<JsonNode?> completion, string? operation = null) =>
        Ask(name, query, variables, [tag], answer => completion(answer?[tag]), operation);

    /// <summary>Answers once: with the members of all tags, or null after a failure.</summary>
    /// <param name="name">The server's name for the question.</param>
    /// <param name="query">Its text.</param>
    /// <param name="variables">What it asks for.</param>
    /// <param name="tags">The members that make the answer whole.</param>
    /// <param name="completion">Called once.</param>
    /// <param name="operation">Stands in the log in place of the name.</param>
    private void Ask(string name, string query, JsonObject? variables, string[] tags,
        Action<IReadOnlyDictionary<string, JsonNode?>?> completion, string? operation = null)
    {
        var answer = new Dictionary<string, JsonNode?>();
        var hasFailed = false;
        Post(new QueryRequest(name, query, (tag, status, node) =>
        {
            if (status == QueryRequest.Status.Complete)
            {
                answer[tag ?? name] = node;
                if (!hasFailed && tags.All(answer.ContainsKey))
                    completion(answer);
                return;
            }
            // A program without a server has nothing to report.
            if (States?.HasServer(RequestType.Main) == true)
                Log.Error($"SkyObjectsDataDownloader.{operation ?? name}: completion: {tag ?? "NULL"} error: {node?.ToString() ?? "NULL"} status: {status}");
            if (!hasFailed)
                completion(null);
            hasFailed = true;
        })
        { Tags = tags }, variables);
    }
}
