using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel;

/// <summary>Reads numbers and texts with patience: a server may send a number as text, or a whole one for a fraction. What can't be read is none.</summary>
/// <remarks>Nor is anything a number that isn't finite, such as "NaN", or a text that is half a surrogate pair.</remarks>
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
        double number => Finite(number),
        long whole => whole,
        string text when double.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) => Finite(number),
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
                return int.TryParse(ParseString(node), NumberStyles.Any, CultureInfo.InvariantCulture, out var whole) ? whole : null;
            default:
                return null;
        }
    }

    public static double? ParseDouble(JsonNode? node) => node?.GetValueKind() switch
    {
        JsonValueKind.Number => Finite(Number(node)),
        JsonValueKind.String when double.TryParse(ParseString(node), NumberStyles.Any, CultureInfo.InvariantCulture, out var number) => Finite(number),
        _ => null,
    };

    public static string? ParseString(JsonNode? node)
    {
        try
        {
            return node?.GetValueKind() == JsonValueKind.String ? node.GetValue<string>() : null;
        }
        catch (InvalidOperationException)
        {
            return null;
        }
    }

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

    private static double? Finite(double number) => double.IsFinite(number) ? number : null;

    // A node that was read keeps its digits, one that was made its own type: both answer through their text.
    private static double Number(JsonNode node) => double.Parse(node.ToJsonString(), CultureInfo.InvariantCulture);
}
