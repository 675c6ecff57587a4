using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Ostrel.Sky.Data;

/// <summary>Reads what the content server sends. Nothing of it can throw: what is missing or of another kind is none.</summary>
public static class ServerNode
{
    // Nothing that is measured reaches it, whatever its unit. With more, places in the sky would be no numbers.
    private const double LargestNumber = 1e15;

    /// <summary>Null for anything but an object, and for one that names a member twice.</summary>
    public static JsonNode? Member(this JsonNode? node, string key)
    {
        try
        {
            return (node as JsonObject)?[key];
        }
        catch (ArgumentException)
        {
            return null;
        }
    }

    public static string? Text(this JsonNode? node, string key) => JsonHelper.ParseString(node.Member(key));
    public static double? Number(this JsonNode? node, string key) =>
        JsonHelper.ParseDouble(node.Member(key)) is { } number && Math.Abs(number) < LargestNumber ? number : null;
    public static int? Whole(this JsonNode? node, string key) => JsonHelper.ParseInt(node.Member(key));

    public static bool? Truth(this JsonNode? node, string key) => node.Member(key)?.GetValueKind() switch
    {
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => null,
    };

    /// <summary>By the exact name of a member.</summary>
    public static T? Named<T>(this JsonNode? node, string key) where T : struct, Enum =>
        // The platform also takes numbers and lists of names.
        node.Text(key) is { } name && Enum.TryParse<T>(name, out var value) && value.ToString() == name ? value : null;

    /// <summary>The Julian date of a moment; a text that doesn't tell its zone is none.</summary>
    public static double? Date(this JsonNode? node, string key) =>
        DateTime.TryParse(node.Text(key), CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out var utc) ? AstroDate.Convert(utc)?.Jd : null;

    /// <summary>The "id" of each object of a list that has one; null when there is none.</summary>
    public static List<int>? Ids(this JsonNode? node, string key) => node.Each(key, static item => item.Whole("id"));

    /// <summary>What can be read of a list; null when that is nothing.</summary>
    public static List<T>? Each<T>(this JsonNode? node, string key, Func<JsonNode?, T?> read) where T : struct
    {
        if (node.Member(key) is not JsonArray array)
            return null;
        List<T>? list = null;
        foreach (var item in array)
            if (read(item) is { } value)
                (list ??= []).Add(value);
        return list;
    }
}
