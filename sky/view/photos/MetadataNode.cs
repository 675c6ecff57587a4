using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>Reads the values of a photo's records.</summary>
internal static class MetadataNode
{
    public static double Double(this JsonNode node, string key) => JsonHelper.ParseDouble(Member(node, key)) ?? 0;
    public static float Float(this JsonNode node, string key) => (float)node.Double(key);
    public static int Int(this JsonNode node, string key) => JsonHelper.ParseInt(Member(node, key)) ?? 0;

    public static bool Flag(this JsonNode node, string key) => Member(node, key) is { } value && value.GetValueKind() switch
    {
        JsonValueKind.True => true,
        JsonValueKind.String => bool.TryParse(JsonHelper.ParseString(value), out var flag) && flag,
        JsonValueKind.Number => JsonHelper.ParseDouble(value) is { } number && number != 0,
        _ => false,
    };

    /// <exception cref="FormatException">There is none, or none that we know.</exception>
    public static T Choice<T>(this JsonNode node, string key) where T : struct, Enum =>
        JsonHelper.ParseInt(Member(node, key)) is { } number && Enum.IsDefined(typeof(T), number)
            ? (T)Enum.ToObject(typeof(T), number)
            : throw new FormatException($"{key} can't be read");

    public static JsonNode? Member(JsonNode? node, string key) => (node as JsonObject)?[key];
}
