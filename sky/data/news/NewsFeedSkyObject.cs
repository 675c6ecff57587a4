using System.Text.Json.Nodes;

namespace Ostrel.Service.NewsFeed;

/// <summary>An object that an article names.</summary>
/// <param name="Type">As the content server calls its kind, such as "Planet".</param>
public sealed record NewsFeedSkyObject(string? Id, string? Type)
{
    internal static NewsFeedSkyObject Parse(JsonNode? node) => NewsFeedElement.IsObject(node, "sky object")
        ? new(node.Needed("id", "error parse news sky object id!"), node.Needed("__typename", "error parse news sky object type!"))
        : new("", "");
}
