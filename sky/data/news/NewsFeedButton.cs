using System.Text.Json.Nodes;
using Ostrel.Sky.Data;

namespace Ostrel.Service.NewsFeed;

/// <summary>A button below an article, as the article brings it.</summary>
/// <param name="MarketUrl">Where the program that opens the address can be had.</param>
public sealed record NewsFeedButton(string Id, string Title, string IconName, string Url, string MarketUrl)
{
    internal static NewsFeedButton Parse(JsonNode? node) => NewsFeedElement.IsObject(node, "button")
        ? new(node.Needed("id", "error parse news button id!"), node.Needed("title", "error parse news button title!"), node.Text("iconName") ?? "",
            node.Needed("url", "error parse news button url!"), node.Text("marketUrl") ?? "")
        : new("", "", "", "", "");
}
