using System.Text.Json.Nodes;

namespace Ostrel.Service.Ads;

/// <summary>A button of an ad.</summary>
/// <param name="TargetURL">Where it leads; nowhere when empty.</param>
public sealed record AdAction(string Id, string Title, string? TargetURL)
{
    /// <exception cref="FormatException">Something is missing; the message names it.</exception>
    public static AdAction Parse(JsonNode? node) =>
        new(AdParser.Text(node, "id", "Id"), AdParser.Text(node, "title", "Title"), JsonHelper.ParseString((node as JsonObject)?["targetUrl"]));

    public override string ToString() => $"Id: {Id}\nTitle: {Title}\nTargetURL: {TargetURL}";
}
