using System.Text.Json.Nodes;

namespace Ostrel.Service.Media;

/// <summary>A list of films on the server.</summary>
public sealed class MediaCategory
{
    /// <exception cref="FormatException">It has no id.</exception>
    public MediaCategory(JsonNode? node)
    {
        Id = JsonHelper.ParseString((node as JsonObject)?["id"]) is { Length: > 0 } id ? id : throw new FormatException("Id is null");
        Append(node);
    }

    public string Id { get; }

    /// <summary>Of all pages, as the last one has told.</summary>
    public int TotalCount { get; private set; }

    /// <summary>Where the next page begins; null behind an empty one.</summary>
    public JsonNode? Cursor { get; private set; }
    public List<MediaItem<VideoContent>> MediaItemsList { get; } = [];

    /// <summary>Takes in another page. One that can't be read costs a line and changes nothing.</summary>
    /// <returns>Whether it has brought anything.</returns>
    public bool Append(JsonNode? node)
    {
        var page = (node as JsonObject)?["mediaItems"] as JsonObject;
        if (page?["edges"] is not JsonArray edges)
            return false;
        try
        {
            List<MediaItem<VideoContent>> items = [.. edges.Select(static edge => new MediaItem<VideoContent>((edge as JsonObject)?["node"]))];
            TotalCount = JsonHelper.ParseInt(page["totalCount"]) ?? 0;
            MediaItemsList.AddRange(items);
            Cursor = edges.Count > 0 ? (edges[^1] as JsonObject)?["cursor"]?.DeepClone() : null;
            return items.Count > 0;
        }
        catch (FormatException e)
        {
            Log.Error("Can't parse RequestMediaCategory: " + e.Message);
            return false;
        }
    }
}
