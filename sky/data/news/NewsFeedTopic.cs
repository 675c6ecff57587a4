using System.Text.Json.Nodes;
using Ostrel.Sky.Data;

namespace Ostrel.Service.NewsFeed;

/// <summary>A subject that several articles share.</summary>
/// <param name="Description">With the marks of an article's text.</param>
public sealed record NewsFeedTopic(string Id, string Title, string Description = "")
{
    internal static NewsFeedTopic Parse(JsonNode? node)
    {
        if (!NewsFeedElement.IsObject(node, "topic"))
            return new("", "");
        var content = node.Member("content");
        return new(node.Needed("id", "error parse news topic id!"), content.Needed("title", "error parse news topic title!"),
            content.Text("description") ?? "");
    }
}
