using System.Text.Json.Nodes;

namespace Ostrel.Service.Core.GraphQL;

public sealed partial class QueryRequest
{
    /// <summary>Hands out the answer: with <see cref="Status.Complete"/> its "data", with <see cref="Status.DataError"/> all of it, else nothing.</summary>
    internal void Parse(Status status, JsonNode? node)
    {
        if (Completion == null)
            return;
        if (status == Status.DataError)
            ParseErrors(node);
        else if (status != Status.Complete)
            Completion(QueryName, status, node);
        else
            foreach (var tag in Tags)
                if ((node as JsonObject)?[tag] is { } member)
                    Completion(tag, Status.Complete, member);
                else
                    Completion(tag, Status.DataError, null);
    }

    /// <summary>One call for the first error that names one of the tags, or else for the operation.</summary>
    private void ParseErrors(JsonNode? node)
    {
        var errors = (node as JsonObject)?["errors"] as JsonArray;
        foreach (var error in errors ?? [])
            foreach (var step in (error as JsonObject)?["path"] as JsonArray ?? [])
                if (JsonHelper.ParseString(step) is { } tag && Tags.Contains(tag))
                {
                    Completion!(tag, Status.DataError, error);
                    return;
                }
        Completion!(QueryName, Status.DataError, null);
    }
}
