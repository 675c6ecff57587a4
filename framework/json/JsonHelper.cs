using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>Reads numbers and texts with patience: a server may send a number as text, or a whole one for a fraction. What can't be read is none.</summary>
public static class JsonHelper
{
    public static long? GetLong(IReadOnlyDictionary<string, object?>? dict, string? key) => GetLong(Stored(dict, key));

    public static long? GetLong(object? value) => value switch
    {
        long whole => whole,
        string text when long.TryParse(text, NumberStyles.Integer, CultureInfo.CurrentCulture, out var whole) => whole,
        _ => null,
    };

    public static double? GetDouble(IReadOnlyDictionary<string, object?>? dict, string? key) => GetDouble(Stored(dict, key));

    public static double? GetDouble(object? value) => value switch
    {
        double number => number,
        long whole => whole,
        string text when double.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) => number,
        _ => null,
    };

    public static int? ParseInt(JsonNode? node)
    {
        switch (node?.GetValueKind())
        {
            case JsonValueKind.Number:
                var number = Math.Truncate(Number(node));
                return number is >= int.MinValue and <= int.MaxValue ? (int)number : null;
            case JsonValueKind.String:
                return int.TryParse(node.GetValue<string>(), NumberStyles.Any, CultureInfo.InvariantCulture, out var whole) ? whole : null;
            default:
                return null;
        }
    }

    public static double? ParseDouble(JsonNode? node) => node?.GetValueKind() switch
    {
        JsonValueKind.Number => Number(node),
        JsonValueKind.String when double.TryParse(node.GetValue<string>(), NumberStyles.Any, CultureInfo.InvariantCulture, out var number) => number,
        _ => null,
    };

    public static string? ParseString(JsonNode? node) => node?.GetValueKind() == JsonValueKind.String ? node.GetValue<string>() : null;
    public static JsonNode? StringNode(string? text) => text is null ? null : JsonValue.Create(text);

    public static JsonNode? ParseToJsonTree(string jsonString)
    {
        try
        {
            return Json.Parse(jsonString);
        }
        catch (Exception e) when (e is JsonException or ArgumentException)
        {
            Log.Error($"JsonHelper.ParseToJsonTree string parsing error: {e.Message} | {e.StackTrace}");
            return null;
        }
    }

    private static object? Stored(IReadOnlyDictionary<string, object?>? dict, string? key) =>
        dict != null && !string.IsNullOrEmpty(key) && dict.TryGetValue(key, out var value) ? value : null;

    // A node that was read keeps its digits, one that was made its own type: both answer through their text.
    private static double Number(JsonNode node) => double.Parse(node.ToJsonString(), CultureInfo.InvariantCulture);
}
