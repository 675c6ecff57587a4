using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel.NoctovaPro.PhotoEditor.Metadata;

/// <summary>Reads the values of a photo's records.</summary>
internal static class MetadataNode
{
    public static double Double(this JsonNode node, string key, double otherwise = 0) => JsonHelper.ParseDouble(Member(node, key)) ?? otherwise;
    public static float Float(this JsonNode node, string key, float otherwise = 0) => (float)node.Double(key, otherwise);
    public static int Int(this JsonNode node, string key, int otherwise) => JsonHelper.ParseInt(Member(node, key)) ?? otherwise;

    public static bool Flag(this JsonNode node, string key, bool otherwise = false) =>
        Member(node, key) is not { } value ? otherwise : value.GetValueKind() switch
        {
            JsonValueKind.True => true,
            JsonValueKind.String => bool.TryParse(JsonHelper.ParseString(value), out var flag) && flag,
            JsonValueKind.Number => JsonHelper.ParseDouble(value) is { } number && number != 0,
            _ => false,
        };

    /// <summary>One that only a newer version knows counts as none.</summary>
    /// <exception cref="FormatException">It is no number.</exception>
    public static T Choice<T>(this JsonNode node, string key, T otherwise) where T : struct, Enum =>
        Member(node, key) is not { } value ? otherwise
            : JsonHelper.ParseInt(value) is not { } number ? throw new FormatException($"{key} can't be read")
            : Enum.IsDefined(typeof(T), number) ? (T)Enum.ToObject(typeof(T), number) : otherwise;

    public static JsonNode? Member(JsonNode? node, string key) => (node as JsonObject)?[key];
}
