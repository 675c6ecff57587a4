using System.Text.Json.Nodes;
using Ostrel.NoctovaPro.Search;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What names a recent thing in its file.</summary>
/// <param name="Kind">"object", "event" or "news".</param>
/// <param name="Type">Of an object.</param>
/// <param name="Id">A number in digits for an object.</param>
internal readonly record struct RecentEntry(string Kind, SkyObjectType Type, string Id)
{
    public const string Object = "object", Event = "event", News = "news";

    /// <summary>Null for what can't be found again.</summary>
    public static RecentEntry? Of(SearchItem item) => item switch
    {
        ObjectSearchItem { SkyObject: var it } => new(Object, it.Type, it.Id.ToString(System.Globalization.CultureInfo.InvariantCulture)),
        EventSearchItem { CalendarEvent.Id: { } id } => new(Event, SkyObjectType.None, id),
        NewsSearchItem { NewsFeedItem.ID: var id } => new(News, SkyObjectType.None, id),
        _ => null,
    };

    /// <summary>Leaves out what can't be read, and says so.</summary>
    public static (List<RecentEntry>, string? Fault) Read(JsonNode? file)
    {
        var root = StoredJson.Read(file, out var fault);
        if (root is not JsonArray)
            fault ??= "It holds no list";
        var entries = new List<RecentEntry>();
        foreach (var node in root as JsonArray ?? [])
        {
            var (kind, id) = (JsonHelper.ParseString((node as JsonObject)?["__type"]), (node as JsonObject)?["id"]);
            if (kind == Object && JsonHelper.ParseInt(id) is { } number
                && SearchQueryDetails.SkyObjectType(JsonHelper.ParseString(node!["type"])) is not SkyObjectType.None and var type)
                entries.Add(new(kind, type, number.ToString(System.Globalization.CultureInfo.InvariantCulture)));
            else if (kind is Event or News && JsonHelper.ParseString(id) is { Length: > 0 } text)
                entries.Add(new(kind, SkyObjectType.None, text));
            else if (node != null)
                fault ??= "An entry can't be read: " + node.ToJsonString();
        }
        return (entries, fault);
    }

    public static string Write(List<RecentEntry> entries) => StoredJson.Write(new JsonArray([.. entries.Select(static entry => entry.ToJson())]));

    private JsonObject ToJson() => Kind == Object
        ? new() { ["__type"] = Kind, ["id"] = int.Parse(Id, System.Globalization.CultureInfo.InvariantCulture), ["type"] = Type.ToString() }
        : new() { ["__type"] = Kind, ["id"] = Id };
}
