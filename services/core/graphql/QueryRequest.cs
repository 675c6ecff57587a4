using System.Text.Json.Nodes;

namespace Ostrel.Service.Core.GraphQL;

/// <summary>One operation of the content server and who wants its answer.</summary>
/// <param name="queryName">Also the member of the answer that is delivered, unless <see cref="Tags"/> say otherwise.</param>
/// <param name="scheme">The text of the operation. The server knows it by its hash, so every sign counts.</param>
public sealed class QueryRequest(string queryName, string scheme, QueryRequest.ParseQueryDelegate? completion = null)
{
    public enum Status { Complete, ConnectionError, ParseDataError, DataError }

    /// <summary>Called once for each of the <see cref="Tags"/>, or once when the request has failed.</summary>
    public delegate void ParseQueryDelegate(string? tag, Status status, JsonNode? json);

    public string QueryName { get; } = queryName;
    public string Scheme { get; } = scheme;
    public string[] Tags { get; set; } = [queryName];
    public ParseQueryDelegate? Completion { get; } = completion;
}
