using System.Text.Json.Nodes;

namespace Ostrel.Service.Core.GraphQL;

/// <summary>One operation of the content server and who wants its answer.</summary>
/// <param name="queryName">Also the member of the answer that is delivered, unless <see cref="Tags"/> say otherwise.</param>
/// <param name="type">The server that knows the operation.</param>
/// <param name="scheme">The text of the operation. The server knows it by its hash, so every sign counts.</param>
/// <param name="customHeader">Replaces headers of the same name that every request has.</param>
/// <param name="completion">Called on the main thread.</param>
public sealed partial class QueryRequest(
    string queryName, RequestType type, string scheme, IReadOnlyDictionary<string, string>? customHeader, QueryRequest.ParseQueryDelegate? completion)
{
    public QueryRequest(string queryName, string scheme, ParseQueryDelegate? completion = null)
        : this(queryName, RequestType.Main, scheme, null, completion)
    {
    }

    public QueryRequest(string queryName, RequestType type, string scheme, ParseQueryDelegate? completion)
        : this(queryName, type, scheme, null, completion)
    {
    }

    public enum Status { Complete = 0, ConnectionError = 1, ParseDataError = 2, DataError = 3 }

    /// <summary>Called once for each of the <see cref="Tags"/>, or once when the request has failed.</summary>
    public delegate void ParseQueryDelegate(string? tag, Status status, JsonNode? json);

    public string QueryName { get; } = queryName;
    public RequestType Type { get; } = type;
    public string Scheme { get; } = scheme;
    public IReadOnlyDictionary<string, string>? Header { get; } = customHeader;
    public string[] Tags { get; set; } = [queryName];
    public ParseQueryDelegate? Completion { get; } = completion;

    /// <summary>It changes something on the server, which therefore gets its whole text.</summary>
    public bool IsMutation => Scheme.Contains("mutation ", StringComparison.Ordinal);
}
