using System.Text.Json.Nodes;
using Ostrel.Network;

namespace Ostrel.Service.Core.GraphQL;

/// <summary>Sends operations to the content server and hands each answer to who asked.</summary>
/// <remarks>Belongs to the main thread; only the answer is awaited and read elsewhere.</remarks>
public static class QueryPool
{
    static QueryPool() => NativeLog.RegisterTagColor("graphql", new Color(1, 0, 1));

    public static void Post(QueryRequest request, IBaseServiceStates states) => Post(request, null, states);

    /// <param name="request">Its completion is called in a later frame.</param>
    /// <param name="queryVariables">Read at once.</param>
    /// <param name="states">Names the server. Without one the request fails, and nothing is said about it.</param>
    /// <param name="skipCachedRequest">Sends the whole text, for answers that nobody on the way may have kept.</param>
    public static void Post(QueryRequest request, JsonObject? queryVariables, IBaseServiceStates states, bool skipCachedRequest = false)
    {
        var url = states.ServerUrl(request.Type);
        if (url.Length == 0)
        {
            Dispatcher.Add(() => request.Parse(QueryRequest.Status.ConnectionError, null));
            return;
        }
        var query = new Query(request, queryVariables == null ? null : Json.Serialize(queryVariables), url, Header(states, request.Header));
        Http.Run(
            async cancel =>
            {
                var reply = await query.Run(skipCachedRequest, cancel).ConfigureAwait(false);
                return (Reply: reply, Node: reply.Error == null ? Read(reply) : null);
            },
            (HttpExchange.Failure("The request was given up"), null),
            answer => QueryCompletion(request, query, answer.Reply, answer.Node));
    }

    /// <summary>Who asks, with what the request adds or replaces.</summary>
    private static Dictionary<string, string> Header(IBaseServiceStates states, IReadOnlyDictionary<string, string>? customHeader)
    {
        var header = new Dictionary<string, string>
        {
            ["X-UDTag"] = states.ViewerId,
            ["X-Ostrel-App-Id"] = states.ChannelId,
            ["X-Ostrel-App-Ver"] = states.AppVersion.ToString(),
            ["X-Ostrel-OS-Ver"] = Device.OSVersion.ToString(),
        };
        foreach (var (name, value) in customHeader ?? new Dictionary<string, string>())
            header[name] = value;
        return header;
    }

    private static JsonNode? Read(HttpReply reply) => reply.Bytes.Length == 0 ? null : JsonHelper.ParseToJsonTree(reply.Text);

    private static void QueryCompletion(QueryRequest request, Query query, HttpReply reply, JsonNode? node)
    {
        if (reply.Error != null)
        {
            if (reply.Error != Query.NoJson)
                Log.Error($"GraphQL.WaitForRequest: There was an error sending request: {reply.Error}");
            request.Parse(QueryRequest.Status.ConnectionError, null);
            if (reply.Error != Query.NoJson)
                LogRequestError(request, query, reply);
        }
        else if (node is not JsonObject answer)
        {
            request.Parse(QueryRequest.Status.ParseDataError, null);
            LogParseError(request.QueryName, "null");
        }
        else if (answer["errors"] != null || answer["data"] == null)
        {
            request.Parse(QueryRequest.Status.DataError, answer);
            foreach (var error in answer["errors"] as JsonArray ?? [])
                AnalyseRequestParseError(request, error);
        }
        else
            request.Parse(QueryRequest.Status.Complete, answer["data"]);
    }

    private static void LogRequestError(QueryRequest request, Query query, HttpReply reply) =>
        Analytics.LogEvent("RequestError", new OrderedDictionary<string, string?>
        {
            ["URL"] = ServerAddress.Parse(query.Source)?.Authority,
            ["Source"] = query.Source,
            ["Status"] = reply.Code.ToString(),
            ["Info"] = reply.Text,
            ["Type"] = query.Method,
            ["Id"] = request.QueryName,
        });

    private static void LogParseError(string queryName, string error) =>
        Analytics.LogEvent("RequestParseError", new OrderedDictionary<string, string?> { ["Id"] = queryName, ["Status"] = error });

    private static void AnalyseRequestParseError(QueryRequest request, JsonNode? error)
    {
        var code = ((error as JsonObject)?["extensions"] as JsonObject)?["code"];
        LogParseError(request.QueryName, $"{Json.Serialize(code)}:{Json.Serialize((error as JsonObject)?["message"])}");
    }
}
