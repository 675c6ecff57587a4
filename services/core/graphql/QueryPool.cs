using System.Text.Json.Nodes;

namespace Ostrel.Service.Core.GraphQL;

/// <summary>Sends operations to the content server.</summary>
public static class QueryPool
{
    public static void Post(QueryRequest request, IBaseServiceStates states) => Post(request, null, states);

    public static void Post(QueryRequest request, JsonObject? queryVariables, IBaseServiceStates states, bool skipCachedRequest = false) =>
        Dispatcher.Add(() => request.Completion?.Invoke(request.QueryName, QueryRequest.Status.ConnectionError, null));
}
