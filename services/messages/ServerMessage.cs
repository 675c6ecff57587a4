using System.Text.Json.Nodes;

namespace Ostrel.Service;

/// <summary>A short message of the maker, due at a certain visit to one of its places.</summary>
internal sealed record ServerMessage(
    string Identifier, string Title, string Body, string OkTitle, string OkAction, string CancelTitle, IReadOnlyList<ServerMessage.Place> Places)
{
    /// <param name="Due">The visit at which the message is shown.</param>
    public sealed record Place(string Name, int Due)
    {
        public int Visits { get; set; }
    }

    /// <summary>Null for what lacks an identifier, places or buttons. The identifier becomes part of a file's name, so only plain ones count.</summary>
    public static ServerMessage? Parse(JsonNode? node)
    {
        if (node is not JsonObject message || Text(message, "_id") is not { } identifier || !IsPlain(identifier))
            return null;
        var places = message["appear_after"] is JsonArray texts
            ? texts.Select(JsonHelper.ParseString).OfType<string>().Select(AfterVisits).ToList()
            : (message["actions"] as JsonArray ?? []).OfType<JsonObject>().Where(action => Text(action, "name") != null).Select(Counted).ToList();
        var (ok, cancel) = (message["ok_button"] as JsonObject, message["cancel_button"] as JsonObject);
        return places.Count == 0 || Text(ok, "title") is not { } okTitle || Text(cancel, "title") is not { } cancelTitle
            ? null
            : new(identifier, Text(message, "title") ?? "", Text(message, "text") ?? "", okTitle, Text(ok, "action") ?? "", cancelTitle, places);
    }

    public static bool IsPlain(string identifier) => identifier.Length > 0 && identifier.All(sign => char.IsAsciiLetterOrDigit(sign) || sign is '-' or '_');

    public JsonObject ToJson() => new()
    {
        ["_id"] = Identifier,
        ["title"] = Title,
        ["text"] = Body,
        ["actions"] = new JsonArray([.. Places.Select(place =>
            new JsonObject { ["name"] = place.Name, ["launchCount"] = place.Due, ["currentLaunchCount"] = place.Visits })]),
        ["ok_button"] = new JsonObject { ["title"] = OkTitle, ["action"] = OkAction },
        ["cancel_button"] = new JsonObject { ["title"] = CancelTitle },
    };

    private static string? Text(JsonObject? node, string key) => JsonHelper.ParseString(node?[key]);

    private static Place Counted(JsonObject action) =>
        new(Text(action, "name")!, JsonHelper.ParseInt(action["launchCount"]) ?? 0) { Visits = JsonHelper.ParseInt(action["currentLaunchCount"]) ?? 0 };

    /// <summary>"news_3" is the third visit to "news".</summary>
    private static Place AfterVisits(string text) =>
        text.LastIndexOf('_') is > 0 and var at && int.TryParse(text.AsSpan(at + 1), out var visits) ? new(text[..at], visits) : new(text, 0);
}
