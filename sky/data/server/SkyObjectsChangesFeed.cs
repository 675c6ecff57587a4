using System.Text.Json.Nodes;

namespace Ostrel.Sky.Data;

/// <summary>A page of what has changed in the server's catalogue.</summary>
/// <param name="TotalCount">Of all pages.</param>
/// <param name="Offset">How many changes stand on the pages before.</param>
/// <param name="FeedCursor">Where the next page begins; null when nothing is new.</param>
/// <param name="SkyObjectsChanges">An object that was removed comes as null.</param>
public sealed record SkyObjectsChangesFeed(int TotalCount, int Offset, string? FeedCursor,
    IReadOnlyDictionary<(SkyObjectType Type, int Id), SkyObject?> SkyObjectsChanges)
{
    /// <summary>Null for what isn't a page. Of its elements those count that are readable and leave us a sky.</summary>
    public static SkyObjectsChangesFeed? Parse(JsonNode? feed)
    {
        if (feed.Whole("totalCount") is not { } totalCount || feed.Whole("offset") is not { } offset || feed.Member("edges") is not JsonArray edges)
            return null;
        var changes = new Dictionary<(SkyObjectType, int), SkyObject?>();
        foreach (var edge in edges)
        {
            if (SkyObjectsDataDownloader.ParseSkyObject(edge.Member("node")) is not { } record)
                continue;
            var (key, changed) = ((record.Type, record.Id), edge.Truth("removed") == true ? null : record);
            if (FirstBodies.Allow(key, changed))
                changes[key] = changed;
            else
                Log.Warning($"The server's change to {key} would end the sky, and is left out");
        }
        return new(totalCount, offset, edges.Count > 0 ? edges[^1].Text("cursor") : null, changes);
    }

    /// <summary>Both pages as one; what came later counts.</summary>
    public static SkyObjectsChangesFeed CombineConsequent(SkyObjectsChangesFeed? previous, SkyObjectsChangesFeed consequent)
    {
        if (previous == null)
            return consequent;
        var changes = new Dictionary<(SkyObjectType, int), SkyObject?>(previous.SkyObjectsChanges);
        foreach (var (key, record) in consequent.SkyObjectsChanges)
            changes[key] = record;
        return new(consequent.TotalCount, previous.Offset, consequent.FeedCursor ?? previous.FeedCursor, changes);
    }
}
