/*
 * Turns one entry of an article's promo app list into a record, with empty texts and a log line
 * for what is missing.
 */
using System.Text.Json.Nodes;

namespace Ostrel.Service.NewsFeed;

/// <summary>Another program that an article speaks of.</summary>
public sealed record NewsFeedPromoApp(string Id, string MarketUrl)
{
    internal static NewsFeedPromoApp Parse(JsonNode? node) => NewsFeedElement.IsObject(node, "promo app")
        ? new(node.Needed("id", "error parse news promo app id!"), node.Needed("marketUrl", "error parse news promo app market url!"))
        : new("", "");
}
