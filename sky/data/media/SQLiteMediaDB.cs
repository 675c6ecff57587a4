/*
 * Reads and updates the links between objects or events and their pictures, which lie in two link
 * tables and one image table. The public methods for objects and for events differ in SQL and link
 * rows alone, and hand these to shared generic methods. An update reads what is stored through
 * GetMedia, compares it with what was sent, and writes the differences in one transaction. Both
 * directions share a connection that is opened at construction and may be null; then reading gives
 * null and updating gives false.
 */
using System.Text.Json.Nodes;
using Ostrel.Service.Media;
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>The pictures of objects and events in their database file, each with its texts by language.</summary>
/// <remarks>Without the file there are none, and nothing is stored.</remarks>
public sealed class SQLiteMediaDB(string? dbPath) : IMediaDB
{
    /// <summary>
    /// Gives a row for each link and each text of its picture in the language or in English, so a
    /// picture with both comes twice for one place. The arguments must follow the order of the
    /// question marks: type, id, language.
    /// </summary>
    private const string Select_ObjectMedia_Join_Image_Sql =
        "SELECT\n*\nFROM object_media INNER JOIN image ON object_media.mediaId = image.id\n"
            + "WHERE object_media.objectType = ? AND object_media.objectId = ? AND\n(image.langCode = ? OR image.langCode = 'en');";

    private const string Select_EventMedia_Join_Image_Sql =
        "SELECT\n*\nFROM event_media INNER JOIN image ON event_media.mediaId = image.id\n"
            + "WHERE event_media.eventId = ? AND\n(image.langCode = ? OR image.langCode = 'en');";

    /// <summary>
    /// Removes the link alone. The image row stays, since links of other objects or events may lead
    /// to it.
    /// </summary>
    private const string Delete_ObjectMedia = "DELETE FROM object_media WHERE objectType = ? AND objectId = ? AND mediaType = ? AND mediaId = ?;";
    private const string Delete_EventMedia = "DELETE FROM event_media WHERE eventId = ? AND mediaType = ? AND mediaId = ?;";

    internal static readonly CatalogueFile DatabaseFile = new("SQLiteMediaDB", "media", CatalogueFile.Has("image", "object_media", "event_media"));

    private readonly SQLiteConnection? _dbConnection = DatabaseFile.Open(dbPath);

    public void Dispose() => _dbConnection?.Dispose();

    /// <summary>
    /// The language is passed twice: once to choose among the rows, and once as the last argument
    /// of the query.
    /// </summary>
    public Dictionary<SkyObjectMediaType, List<MediaItem<ImageContent>>>? GetMedia((SkyObjectType Type, int Id) skyObject, string language) =>
        GetMedia<SkyObjectMediaType>("GetMedia(Sky Object)", language, Select_ObjectMedia_Join_Image_Sql, (int)skyObject.Type, skyObject.Id, language);

    public Dictionary<CalendarEventMediaType, List<MediaItem<ImageContent>>>? GetMedia(string eventId, string language) =>
        string.IsNullOrEmpty(eventId)
            ? null
            : GetMedia<CalendarEventMediaType>("GetMedia(Event)", language, Select_EventMedia_Join_Image_Sql, eventId, language);

    /// <summary>
    /// The shared method gets three delegates: how to read what is stored, how to add a link and
    /// how to remove one. They hold the object's key, so the comparison itself needs to know
    /// nothing of the link table.
    /// </summary>
    public bool UpdateMedia((SkyObjectType Type, int Id) skyObject, string language,
        IReadOnlyDictionary<SkyObjectMediaType, List<MediaItem<ImageContent>>?>? media) =>
        UpdateMedia(language, media, () => GetMedia(skyObject, language),
            (db, place, id) => db.InsertOrReplace(new ObjectLink { ObjectType = skyObject.Type, ObjectId = skyObject.Id, MediaType = place, MediaId = id }),
            (db, place, id) => db.Execute(Delete_ObjectMedia, (int)skyObject.Type, skyObject.Id, (int)place, id));

    /// <summary>
    /// Without an event id nothing is read or written, and the answer is false.
    /// </summary>
    public bool UpdateMedia(string eventId, string language, IReadOnlyDictionary<CalendarEventMediaType, List<MediaItem<ImageContent>>?>? media) =>
        !string.IsNullOrEmpty(eventId) && UpdateMedia(language, media, () => GetMedia(eventId, language),
            (db, place, id) => db.InsertOrReplace(new EventLink { EventId = eventId, MediaType = place, MediaId = id }),
            (db, place, id) => db.Execute(Delete_EventMedia, eventId, (int)place, id));

    private Dictionary<TPlace, List<MediaItem<ImageContent>>>? GetMedia<TPlace>(string operation, string language, string query, params object?[] args)
        where TPlace : struct, Enum
    {
        if (_dbConnection == null || string.IsNullOrEmpty(language))
            return null;
        try
        {
            var rows = _dbConnection.Query<LinkedImage>(query, args);
            // English only stands in for a missing text.
            var items = new Dictionary<string, MediaItem<ImageContent>>();
            foreach (var row in rows)
            {
                // A text in the wanted language is final; an English one may still be replaced.
                // For "de", the rows en, de choose en and then de, while de, en keep de and skip
                // en. So the query needs no order.
                if (row.MediaId == null || (items.TryGetValue(row.MediaId, out var chosen) && chosen.Content!.LangCode == language))
                    continue;
                // An unreadable row leaves the earlier choice in place: if the German row fails, a
                // readable English one still serves.
                if (ContentOf(row) is { } content)
                    items[row.MediaId] = new(row.MediaId, content);
            }

            var media = new Dictionary<TPlace, List<MediaItem<ImageContent>>>();
            foreach (var row in rows)
            {
                // The second pass goes through the rows again because one picture may be linked to
                // several places, which then share the same item. A picture without any readable
                // text is missing from all of them.
                if (row.MediaId == null || !items.TryGetValue(row.MediaId, out var item))
                    continue;
                // The number is read by the enum of the caller: 1 is Gallery for an object but
                // Tavoro for an event. Reordering either enum would change the meaning of stored
                // rows.
                var place = (TPlace)Enum.ToObject(typeof(TPlace), row.MediaType);
                if (!media.TryGetValue(place, out var list))
                    media.Add(place, list = []);
                // Two languages give two rows for the same link. Both find the same instance in
                // items, so comparing by reference is enough to list it once.
                if (!list.Contains(item))
                    list.Add(item);
            }
            // Empty when there are no pictures, unlike the null of a failure or a missing
            // connection.
            return media;
        }
        catch (Microsoft.Data.Sqlite.SqliteException e)
        {
            DatabaseFile.Report(operation, "object_media", _dbConnection, e);
            return null;
        }
    }

    private bool UpdateMedia<TPlace>(string language, IReadOnlyDictionary<TPlace, List<MediaItem<ImageContent>>?>? media,
        Func<Dictionary<TPlace, List<MediaItem<ImageContent>>>?> read,
        Action<SQLiteConnection, TPlace, string> link, Action<SQLiteConnection, TPlace, string> unlink) where TPlace : struct, Enum
    {
        // Null means that nothing was told, and leaves the links alone. An empty dictionary gets
        // past this line and removes the links that are read.
        if (_dbConnection is not { } db || string.IsNullOrEmpty(language) || media == null)
            return false;
        try
        {
            return MakeEqual(db, media, read, link, unlink);
        }
        catch (Microsoft.Data.Sqlite.SqliteException e)
        {
            // Whoever waits for the pictures gets them all the same.
            DatabaseFile.Report(nameof(UpdateMedia), "image", db, e);
            return true;
        }
    }

    private static bool MakeEqual<TPlace>(SQLiteConnection db, IReadOnlyDictionary<TPlace, List<MediaItem<ImageContent>>?> media,
        Func<Dictionary<TPlace, List<MediaItem<ImageContent>>>?> read,
        Action<SQLiteConnection, TPlace, string> link, Action<SQLiteConnection, TPlace, string> unlink) where TPlace : struct, Enum
    {
        var hasChanged = false;
        db.RunInTransaction(() =>
        {
            // Reads inside the transaction, on the same connection. Since this is GetMedia, it
            // sees one text for each picture, in the language or in English; a null answer counts
            // as nothing stored.
            var stored = read() ?? [];
            var storedLinks = stored.SelectMany(place => place.Value.Select(item => (place.Key, item.Id))).ToHashSet();
            // The language is part of the key: an English text that was sent is compared with a
            // stored English one, never with a German one.
            var storedContents = new Dictionary<(string, string?), ImageContent>();
            foreach (var item in stored.Values.SelectMany(items => items))
                storedContents[(item.Id, item.Content!.LangCode)] = item.Content;

            var links = new HashSet<(TPlace, string)>();
            foreach (var (place, items) in media)
            {
                foreach (var item in items ?? [])
                {
                    // An item without content isn't entered in links, so it doesn't keep a stored
                    // link from being removed below.
                    if (item.Content is not { } content)
                        continue;
                    // Also true when nothing is stored under this id and language, because
                    // AreEqual is false for null.
                    if (!AreEqual(storedContents.GetValueOrDefault((item.Id, content.LangCode)), content))
                    {
                        db.InsertOrReplace(Image.Of(item.Id, content));
                        hasChanged = true;
                    }
                    // Add has to come first, as it must also note links that are already stored;
                    // otherwise the loop below would remove them. It returns false for a picture
                    // that is sent twice for one place.
                    if (!links.Add((place, item.Id)) || storedLinks.Contains((place, item.Id)))
                        continue;
                    link(db, place, item.Id);
                    hasChanged = true;
                }
            }
            // What is stored but wasn't sent goes. With A and B stored and B and C sent, C was
            // linked above and A is unlinked here. The order within a place isn't compared.
            foreach (var (place, id) in storedLinks)
            {
                if (links.Contains((place, id)))
                    continue;
                unlink(db, place, id);
                hasChanged = true;
            }
        });
        return hasChanged;
    }

    /// <summary>Null, after a line, for a picture whose sizes can't be read: the others of its object remain.</summary>
    private static ImageContent? ContentOf(LinkedImage row)
    {
        try
        {
            // ParseThumbnails drops single unreadable entries, but throws when none is left, which
            // includes an empty list. A column without text gives null instead, and the picture is
            // kept.
            return new(row.LangCode, row.Name, row.Description, MediaItemContent.ParseCopyrights(Tree(row.Copyrights)), row.SourceUrl,
                MediaItemContent.ParseThumbnails(row.MediaId, Tree(row.Thumbnails)), row.DownloadUrl, row.ShareUrl);
        }
        catch (FormatException e)
        {
            Log.Error($"SQLiteMediaDB: the picture {row.MediaId} is left out: {e.Message}");
            return null;
        }

        static JsonNode? Tree(string? text) => string.IsNullOrEmpty(text) ? null : JsonHelper.ParseToJsonTree(text);
    }

    // The address for sharing changes without the picture being another one.
    private static bool AreEqual(ImageContent? a, ImageContent b) => a != null &&
        (a.LangCode, a.Name, a.Description, a.SourceUrl, a.DownloadUrl) == (b.LangCode, b.Name, b.Description, b.SourceUrl, b.DownloadUrl) &&
        AreListsEqual(a.Copyrights, b.Copyrights) && AreListsEqual(a.Thumbnails, b.Thumbnails);

    /// <summary>
    /// Null equals only null, not an empty array. Otherwise the elements must be equal in the same
    /// order.
    /// </summary>
    private static bool AreListsEqual<T>(T[]? a, T[]? b) => a == null || b == null ? a == b : a.SequenceEqual(b);

    private class ImageTexts
    {
        public string? LangCode { get; set; }
        public string? Name { get; set; }
        public string? Description { get; set; }
        public string? SourceUrl { get; set; }
        public string? DownloadUrl { get; set; }
        public string? ShareUrl { get; set; }
        public string? Copyrights { get; set; }
        public string? Thumbnails { get; set; }
    }

    [Table("image")]
    private sealed class Image : ImageTexts
    {
        public string? Id { get; set; }

        public static Image Of(string id, ImageContent content) => new()
        {
            Id = id,
            LangCode = content.LangCode,
            Name = content.Name,
            Description = content.Description,
            SourceUrl = content.SourceUrl,
            DownloadUrl = content.DownloadUrl,
            ShareUrl = content.ShareUrl,
            Copyrights = Text(MediaItemContent.ToJson(content.Copyrights)),
            Thumbnails = Text(MediaItemContent.ToJson(content.Thumbnails)),
        };

        /// <summary>
        /// A null list stays a null column, so that it is read back as null and compares as
        /// unchanged.
        /// </summary>
        private static string? Text(JsonArray? list) => list == null ? null : Json.Serialize(list);
    }

    /// <summary>A row of both questions: the link to a picture and the picture.</summary>
    private sealed class LinkedImage : ImageTexts
    {
        /// <summary>
        /// A plain number, because the same class serves both queries and their enums differ.
        /// </summary>
        public int MediaType { get; set; }
        public string? MediaId { get; set; }
    }

    /// <summary>
    /// A row to be stored. The same four values identify it in Delete_ObjectMedia, where the enums
    /// are cast to int by hand.
    /// </summary>
    [Table("object_media")]
    private sealed class ObjectLink
    {
        public SkyObjectType ObjectType { get; set; }
        public int ObjectId { get; set; }
        public SkyObjectMediaType MediaType { get; set; }
        public string? MediaId { get; set; }
    }

    [Table("event_media")]
    private sealed class EventLink
    {
        public string? EventId { get; set; }
        public CalendarEventMediaType MediaType { get; set; }
        public string? MediaId { get; set; }
    }
}
