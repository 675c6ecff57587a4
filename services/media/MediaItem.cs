using System.Text.Json.Nodes;

namespace Ostrel.Service.Media;

/// <summary>A picture or film of the content server.</summary>
public sealed class MediaItem<T> where T : MediaItemContent
{
    public MediaItem(string id, T? content)
    {
        Id = id;
        Content = content;
    }

    /// <exception cref="FormatException">The item has no object or no id. A content that can't be read only costs a log line.</exception>
    public MediaItem(JsonNode? node)
    {
        var item = node as JsonObject ?? throw new FormatException("Node in null");
        Id = JsonHelper.ParseString(item["id"]) is { Length: > 0 } id ? id : throw new FormatException("Id is null");
        CurrentLangs = (item["contentLangs"] as JsonArray)?.Select(JsonHelper.ParseString).OfType<string>().ToArray();
        Content = ParseMediaItemContent(Id, item["content"]);
        Contents = (item["contents"] as JsonArray)?.Select(content => ParseMediaItemContent(Id, content)).OfType<T>().ToArray();
    }

    public string Id { get; }

    /// <summary>In the language that was asked for, or the nearest to it.</summary>
    public T? Content { get; }

    /// <summary>The languages in which it is described; null unless the server told them.</summary>
    public string[]? CurrentLangs { get; }

    /// <summary>In all languages; null unless the server told them.</summary>
    public T[]? Contents { get; }

    /// <summary>To be shown turned by half.</summary>
    public bool IsUpsideDown { get; private init; }

    /// <summary>Itself upside down: what hangs in the sky stands so over the other half of the Earth.</summary>
    public MediaItem<T> UpsideDown() => new(Id, Content) { IsUpsideDown = true };

    public static T? ParseMediaItemContent(string id, JsonNode? node)
    {
        if (node == null)
            return null;
        try
        {
            MediaItemContent? content = typeof(T) == typeof(ImageContent) ? new ImageContent(id, node)
                : typeof(T) == typeof(VideoContent) ? new VideoContent(id, node)
                : null;
            return (T?)content;
        }
        catch (FormatException e)
        {
            Log.Error("Can't parse Content: " + e.Message);
            return null;
        }
    }
}
