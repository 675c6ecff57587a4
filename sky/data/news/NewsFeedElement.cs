using System.Text.Json.Nodes;
using Ostrel.Sky.Data;

namespace Ostrel.Service.NewsFeed;

/// <summary>Reads the lists of an article. What is missing or no text becomes the empty text; only what an element can't do without costs a line.</summary>
internal static class NewsFeedElement
{
    public static T[] Each<T>(JsonNode? list, Func<JsonNode?, T> read) => list is JsonArray array ? [.. array.Select(read)] : [];

    public static string Needed(this JsonNode? node, string key, string error)
    {
        if (node.Text(key) is { } text)
            return text;
        Log.Error(error);
        return "";
    }

    /// <summary>Tells of an element that isn't one.</summary>
    public static bool IsObject(JsonNode? node, string kind)
    {
        if (node is JsonObject)
            return true;
        Log.Error($"error parse news {kind}: node is not an object!");
        return false;
    }
}
