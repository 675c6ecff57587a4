/*
 * Turns the JSON of the favourites into two sets of keys and back. Read keeps each entry that it
 * can parse and reports the first fault beside them, so one bad entry doesn't cost the rest.
 * FavoritesProvider passes both methods to its user file and applies its changes to the sets in
 * between.
 */
using System.Text.Json.Nodes;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>Favourites as their file holds them, also those that the program can't show right now.</summary>
internal sealed class FavoriteKeys
{
    public HashSet<(SkyObjectType Type, int Id)> Objects { get; } = [];
    public HashSet<string> Events { get; } = [];

    /// <summary>Leaves out what can't be read, and says so.</summary>
    public static (FavoriteKeys, string? Fault) Read(JsonNode? root)
    {
        // Later faults only fill an empty place, so the first one stays. Without a list of
        // objects, for example, the events are still read and the fault names the objects.
        var (keys, fault) = (new FavoriteKeys(), root is JsonObject ? null : "It holds no favourites");
        foreach (var entry in Entries("objects"))
            if (JsonHelper.ParseInt(entry["id"]) is { } id && JsonHelper.ParseInt(entry["objType"]) is { } type)
                keys.Objects.Add(((SkyObjectType)type, id));
            else
                fault ??= "An object can't be read: " + entry.ToJsonString();
        foreach (var entry in Entries("events"))
            if (JsonHelper.ParseString(entry["id"]) is { Length: > 0 } id)
                keys.Events.Add(id);
            else
                fault ??= "An event can't be read: " + entry.ToJsonString();
        return (keys, fault);

        IEnumerable<JsonObject> Entries(string name)
        {
            if ((root as JsonObject)?[name] is JsonArray list)
                return list.OfType<JsonObject>();
            fault ??= $"There is no list of {name}";
            return [];
        }
    }

    /// <summary>
    /// Uses the names that Read looks for; the type goes out as its number.
    /// </summary>
    public static string Write(FavoriteKeys keys) => Json.Serialize(new JsonObject
    {
        ["objects"] = new JsonArray([.. keys.Objects.Select(key => new JsonObject { ["id"] = key.Id, ["objType"] = (int)key.Type })]),
        ["events"] = new JsonArray([.. keys.Events.Select(id => new JsonObject { ["id"] = id })]),
    });
}
