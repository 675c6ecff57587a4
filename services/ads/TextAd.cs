/*
 * Adds only a type line to the description BaseAd gives.
 */
using System.Text.Json.Nodes;

namespace Ostrel.Service.Ads;

public sealed class TextAd(JsonNode? node) : BaseAd(node)
{
    public override string ToString() => $"{base.ToString()}\nType: Text";
}
