using System.Text.Json.Nodes;
using Ostrel.Sky.Data;
using Ostrel.Sky.SkyCalculator;

namespace Ostrel.Sky;

/// <summary>A page of what has changed in the server's calendar.</summary>
/// <param name="TotalCount">Of all pages.</param>
/// <param name="Offset">How many changes stand on the pages before.</param>
/// <param name="FeedCursor">Where the next page begins; null when nothing is new.</param>
/// <param name="EventsChanges">By id. An event that was removed comes as null.</param>
public sealed record EventsChangesFeed(int TotalCount, int Offset, string? FeedCursor, IReadOnlyDictionary<string, CalendarEvent?> EventsChanges)
{
    /// <summary>Null for what isn't a page. Of its elements the readable ones count.</summary>
    public static EventsChangesFeed? Parse(JsonNode? feed)
    {
        if (feed.Whole("totalCount") is not { } totalCount || feed.Whole("offset") is not { } offset || feed.Member("edges") is not JsonArray edges)
            return null;
        var changes = new Dictionary<string, CalendarEvent?>();
        foreach (var edge in edges)
        {
            var node = edge.Member("node");
            if (edge.Truth("removed") == true)
            {
                if (node.Text("id") is { Length: > 0 } removed)
                    changes[removed] = null;
            }
            else if (ParseEvent(node) is { } changed)
                changes[changed.Id!] = changed;
        }
        return new(totalCount, offset, edges.Count > 0 ? edges[^1].Text("cursor") : null, changes);
    }

    /// <summary>Null without an id, a kind that we know, a start, or an end; a null end is the start.</summary>
    public static CalendarEvent? ParseEvent(JsonNode? node)
    {
        if (node.Text("id") is not { Length: > 0 } id || node.Named<CalendarEventType>("eventType") is not { } type || node.Date("startDate") is not { } start)
            return null;
        if (node is not JsonObject members || !members.ContainsKey("endDate") || (members["endDate"] == null ? start : node.Date("endDate")) is not { } end)
            return null;
        var objects = node.Member("skyObjects") is JsonArray list ? list.Select(ParseEventObject).OfType<CalendarEventObject>().ToList() : null;
        var tags = node.Member("contentL10nTags");
        return new(id, type, start, end, objects)
        {
            Magnitude = node.Number("magnitude"),
            TypeTag = tags.Text("eventType"),
            NameTag = tags.Text("name"),
            DescriptionTag = tags.Text("description"),
            WikiUrlTag = tags.Text("wikiUrl"),
            HintTag = tags.Text("hint"),
            FullnameTag = tags.Text("fullname"),
        };
    }

    public static CalendarEventObject? ParseEventObject(JsonNode? node) =>
        node.Named<SkyObjectType>("__typename") is { } type && node.Whole("id") is { } id ? new(type, id) : null;
}
