/*
 * Turns an author and a link into JSON and back; a node that is no object is read as if both keys
 * were missing.
 */
using System.Text.Json.Nodes;

namespace Ostrel.Service.Media;

/// <summary>Whom a picture is owed to.</summary>
public sealed record Copyright(string? Author, string? Url)
{
    public static Copyright Parse(JsonNode? node) =>
        new(JsonHelper.ParseString((node as JsonObject)?["author"]), JsonHelper.ParseString((node as JsonObject)?["url"]));
    public JsonObject ToJson() => new() { ["author"] = Author, ["url"] = Url };
}
