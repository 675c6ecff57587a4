using System.Text.Json.Nodes;
using Ostrel.Sky.Data;

namespace Ostrel.Service.NewsFeed;

/// <summary>A page of what has changed among the server's articles.</summary>
/// <param name="TotalCount">Of all pages.</param>
/// <param name="Offset">How many changes stand on the pages before.</param>
/// <param name="FeedCursor">Where the next page begins; null when nothing is new.</param>
/// <param name="NewsChanges">By id. An article that was removed comes as null.</param>
public readonly record struct NewsChangesFeed(int TotalCount, int Offset, string? FeedCursor, IReadOnlyDictionary<string, JsonNode?> NewsChanges)
{
    /// <summary>Null for what isn't a page. Of its elements the readable ones count.</summary>
    public static NewsChangesFeed? Parse(JsonNode? feed)
    {
        if (feed is not JsonObject)
            return null;
        if (feed.Whole("totalCount") is not { } totalCount || feed.Whole("offset") is not { } offset)
        {
            Log.Error("error parrse count or offset");
            return null;
        }
        if (feed.Member("edges") is not JsonArray edges)
            return null;
        var changes = new Dictionary<string, JsonNode?>();
        foreach (var edge in edges)
            if (edge.Member("node") is var node && node.Text("id") is { } id)
                changes[id] = edge.Truth("removed") == true ? null : node;
        return new(totalCount, offset, edges.Count > 0 ? edges[^1].Text("cursor") : null, changes);
    }
}
