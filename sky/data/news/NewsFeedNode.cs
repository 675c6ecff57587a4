/*
 * Turns the server's JSON for one article into the texts of a NewsFeedRow and the two lists that
 * have tables of their own. SQLiteNewsFeedDB calls the three entry methods before it writes
 * anything, so an exception from one of them leaves the stored article untouched. For the row only
 * the outer kind of a list or object is checked; its inside is looked at when NewsFeedItem parses
 * the text.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Ostrel.Sky.Data;

namespace Ostrel.Service.NewsFeed;

/// <summary>Reads an article as the server sends it. Members may be missing; one of another kind spoils the whole article.</summary>
/// <remarks>Then a <see cref="FormatException"/> names it.</remarks>
internal static class NewsFeedNode
{
    public static NewsFeedRow Row(JsonNode node)
    {
        // The two things an article can't do without: the node must be an object, and its content
        // must be one too.
        var content = node is JsonObject ? node.Member("content") as JsonObject ?? throw Spoiled("content") : throw Spoiled("node");
        return new()
        {
            Id = Text(node, "id", "id"),
            Title = Text(content, "title", "title"),
            EnTitle = Text(content, "enTitle", "enTitle"),
            Preview = Text(content, "preview", "preview"),
            Description = Text(content, "text", "description"),
            ContentTitle = Text(content, "tocHeader", "content title"),
            ReadingTime = Tree(content, "readingTime", JsonValueKind.Number, "reading time"),
            ShareUrl = Text(node, "shareUrl", "share url"),
            Copyright = Tree(node, "copyright", JsonValueKind.Object, "copyright"),
            Date = Text(node, "date", "date"),
            Tags = Tree(node, "tags", JsonValueKind.Array, "tags"),
            Topics = Tree(node, "topics", JsonValueKind.Array, "topics"),
            Buttons = Tree(node, "buttons", JsonValueKind.Array, "buttons"),
            ButtonsNx = Tree(node, "nxButtons", JsonValueKind.Array, "buttonsNx"),
            PromoApps = Tree(node, "promoApps", JsonValueKind.Array, "promo apps"),
            Image = Tree(node, "image", JsonValueKind.Object, "image"),
            TextImages = Tree(node, "textImages", JsonValueKind.Array, "text images"),
        };
    }

    /// <summary>
    /// A value that is no list throws, but a faulty entry in the list doesn't: it gets empty texts
    /// and costs a line.
    /// </summary>
    public static NewsFeedSkyObject[] SkyObjects(JsonNode node) => Each(node, "skyObjects", "objects", NewsFeedSkyObject.Parse);

    /// <summary>Their ids.</summary>
    public static string[] CalendarEvents(JsonNode node) => Each(node, "events", "events", static e => e.Text("id") ?? "");

    private static string? Text(JsonNode node, string key, string field) =>
        node.Member(key) is { } value ? JsonHelper.ParseString(value) ?? throw Spoiled(field) : null;

    /// <summary>
    /// The kind is checked first and the value then written back as JSON: a readingTime of 7 passes
    /// as a number, while the string "7" throws.
    /// </summary>
    private static string? Tree(JsonNode node, string key, JsonValueKind kind, string field) => node.Member(key) is not { } value ? null
        : value.GetValueKind() == kind ? Json.Serialize(value) : throw Spoiled(field);

    private static T[] Each<T>(JsonNode node, string key, string field, Func<JsonNode?, T> read) =>
        node.Member(key) is { } value ? value is JsonArray list ? [.. list.Select(read)] : throw Spoiled(field) : [];

    /// <summary>
    /// The field is the word for the log and may differ from the JSON key, as description does for
    /// text.
    /// </summary>
    private static FormatException Spoiled(string field) => new($"SQLiteNewsFeedDB: error parse news {field}!");
}
