using System.Text.Json.Nodes;

namespace Ostrel.Service.Core.GraphQL;

/// <summary>Sends operations to the content server.</summary>
/// <remarks>This build has no server: each request fails in the next frame, as it does without a network.</remarks>
public static class QueryPool
{
    public static void Post(QueryRequest request, JsonObject? queryVariables, IBaseServiceStates states, bool skipCachedRequest = false) =>
        Dispatcher.Add(() => request.Completion?.Invoke(request.QueryName, QueryRequest.Status.ConnectionError, null));
}
