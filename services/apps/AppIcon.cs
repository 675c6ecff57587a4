using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>Where a program's icon is found, and in which sizes.</summary>
/// <param name="SourceUrl">What the addresses of all sizes begin with.</param>
/// <param name="Sizes">"x120": the letter, then pixels.</param>
public readonly record struct AppIcon(string Identifier, string? Name, string? ContentType, string? SourceUrl, IReadOnlyList<string> Sizes)
{
    internal static AppIcon Parse(JsonNode? node)
    {
        string? Text(string key) => JsonHelper.ParseString((node as JsonObject)?[key]);

        return Text("id") is { Length: > 0 } identifier
            ? new(identifier, Text("name"), Text("contentType"), Text("sourceUrl"),
                [.. (node!["sizes"] as JsonArray ?? []).Select(JsonHelper.ParseString).OfType<string>()])
            : throw new FormatException("Identifier is empty");
    }
}
