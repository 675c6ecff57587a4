using System.Text.Json.Nodes;

namespace Ostrel.Service.Ads;

/// <summary>Reads what the ad server has for each place. What can't be read costs one line in the log and only itself.</summary>
public static class AdParser
{
    /// <summary>By their ids; null unless there is a list.</summary>
    public static IReadOnlyDictionary<string, AdUnit>? ParseAdUnits(JsonNode? node)
    {
        if (node is not JsonArray list)
            return null;
        var units = new Dictionary<string, AdUnit>();
        foreach (var item in list)
            try
            {
                var unit = ParseAdUnit(item);
                units[unit.Id] = unit;
            }
            catch (FormatException e)
            {
                Log.Error($"Can't parse FillAdUnits: {e.Message}");
            }

        return units;
    }

    /// <exception cref="FormatException">It isn't there or empty; the message says so.</exception>
    internal static string Text(JsonNode? node, string key, string name) =>
        JsonHelper.ParseString((node as JsonObject)?[key]) is { Length: > 0 } text ? text : throw new FormatException(name + " is null");

    private static AdUnit ParseAdUnit(JsonNode? node)
    {
        var id = Text(node, "id", nameof(AdUnit.Id));
        return new(id, node!["ad"] is not { } ad ? null : JsonHelper.ParseString((ad as JsonObject)?["__typename"]) switch
        {
            nameof(AdType.TextAd) => new TextAd(ad),
            nameof(AdType.ImageAd) => new ImageAd(ad),
            nameof(AdType.VideoAd) => new VideoAd(ad),
            _ => throw new FormatException("Unsupported type of ad"),
        });
    }
}
