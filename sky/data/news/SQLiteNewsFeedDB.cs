/*
 * Keeps articles in one table, their sky objects and calendar events in two more that point back
 * by news_id, and the state of the feed as named rows in a fourth. ApplyNewsChangesFeed writes a
 * page of changes together with its cursor, and UpdateNewsFeedLanguage replaces the whole content
 * by the shipped articles of another language. GetNewsFeedItems joins the three tables in memory.
 * Without a connection the reading methods give null and the writing ones do nothing.
 */
using System.Text.Json.Nodes;
using Ostrel.Sky;
using Ostrel.SQLite;

namespace Ostrel.Service.NewsFeed;

/// <summary>The articles in their database file, which begins as a copy of the English ones that are shipped.</summary>
public sealed class SQLiteNewsFeedDB(string? dbPath) : INewsFeedDB
{
    private const string NewsFeedCursorName = "cursor", NewsFeedLanguageName = "language", NewsFeedWholeName = "whole";
    private const string NewsTableName = "news", NewsObjectsTableName = "news_objects", NewsEventsTableName = "news_events",
        ParametersTableName = "feed_params";
    private const string ShippedLanguage = "en", Yes = "yes";

    internal static readonly CatalogueFile DatabaseFile = new("SQLiteNewsFeedDB", "news",
        CatalogueFile.Has(NewsTableName, NewsObjectsTableName, NewsEventsTableName, ParametersTableName));

    // The shipped file of another language takes its place where no copy can be kept.
    private SQLiteConnection? _dbConnection = DatabaseFile.Open(dbPath);

    /// <summary>
    /// Only the stored yes counts as whole; another text, a missing row or a missing connection
    /// gives false.
    /// </summary>
    public bool IsNewsFeedWhole
    {
        get => Parameter(NewsFeedWholeName) == Yes;
        set => _dbConnection?.Update(new ParameterRow { Name = NewsFeedWholeName, Param = value ? Yes : "" });
    }

    /// <summary>
    /// The field is emptied in one step, so a second call finds nothing to close.
    /// </summary>
    public void Dispose() => Interlocked.Exchange(ref _dbConnection, null)?.Dispose();

    public string? GetNewsFeedCursor() => Parameter(NewsFeedCursorName);
    public string? GetNewsFeedLanguage() => Parameter(NewsFeedLanguageName);

    public void UpdateNewsFeedLanguage(string feedLanguage)
    {
        if (_dbConnection is not { } db)
            return;
        // A language that has no shipped file gets the English articles, yet is stored below under
        // its own name. The path is null when neither file is found.
        var path = Folders.Locate(ShippedPath(feedLanguage)) ?? Folders.Locate(ShippedPath(ShippedLanguage));
        if (db.IsReadOnly)
        {
            // A read-only database can't be refilled, so the connection itself is swapped for the
            // shipped file; when there is none, the old one stays open.
            if (path != null)
                Interlocked.Exchange(ref _dbConnection, new SQLiteConnection(path, readOnly: true))?.Dispose();
            return;
        }

        using var shipped = path == null ? null : new SQLiteConnection(path, readOnly: true);
        // One transaction for all, so that the articles and the language they are stored under
        // change together. With no shipped file the tables are just emptied.
        db.RunInTransaction(() =>
        {
            foreach (var table in (ReadOnlySpan<string>)[NewsTableName, NewsObjectsTableName, NewsEventsTableName])
                db.Execute("DELETE FROM " + table);
            if (shipped != null)
            {
                foreach (var row in shipped.Table<NewsFeedRow>())
                    db.Insert(row);
                foreach (var row in shipped.Table<ObjectRow>())
                    db.Insert(row);
                foreach (var row in shipped.Table<EventRow>())
                    db.Insert(row);
            }
            // Cursor and whole flag tell of the feed in the former language, so they are reset
            // along with it.
            foreach (var (name, value) in
                (ReadOnlySpan<(string, string)>)[(NewsFeedCursorName, ""), (NewsFeedWholeName, ""), (NewsFeedLanguageName, feedLanguage)])
                db.Update(new ParameterRow { Name = name, Param = value });
        });
    }

    /// <summary>
    /// Takes changes by article id, where a null node means that the article was removed. Without
    /// changes the cursor stays as it was.
    /// </summary>
    public void ApplyNewsChangesFeed(IReadOnlyDictionary<string, JsonNode?>? newsChanges, string? feedCursor)
    {
        if (newsChanges == null || _dbConnection is not { } db)
            return;
        db.RunInTransaction(() =>
        {
            foreach (var (id, node) in newsChanges)
                Apply(db, id, node);
            // Saved in the same transaction as the articles, so that the cursor can't run ahead of
            // what is stored. A spoiled article is logged and doesn't hold it back.
            db.Update(new ParameterRow { Name = NewsFeedCursorName, Param = feedCursor });
        });
    }

    public List<NewsFeedItem>? GetNewsFeedItems()
    {
        if (_dbConnection is not { } db)
            return null;
        // Each link table is read once and grouped by article, which spares two queries for every
        // article. A lookup gives an empty sequence for an unknown id, so an article without links
        // gets empty arrays.
        var objects = db.Table<ObjectRow>().ToLookup(static row => row.NewsId, static row => new NewsFeedSkyObject(row.ObjectId, row.ObjectType));
        var events = db.Table<EventRow>().ToLookup(static row => row.NewsId, static row => row.EventId ?? "");
        return [.. db.Table<NewsFeedRow>().Where(static row => row.Id != null)
            .Select(row => new NewsFeedItem(row, [.. objects[row.Id]], [.. events[row.Id]]))];
    }

    /// <summary>
    /// For "de" the name is built with the suffix "_de" and looked for under catalogs; English lies
    /// at the bundle path.
    /// </summary>
    private static string ShippedPath(string language) => language == ShippedLanguage
        ? DatabaseFile.CombineInBundleDbPath()
        : $"catalogs/{DatabaseFile.CombineDbFilename("_" + language)}";

    /// <summary>
    /// A table name can't be an SQL parameter and is put into the text, so pass only the constants
    /// above; the id goes in as a parameter.
    /// </summary>
    private static string Combine_Delete_ByNewsId_Sql(string table) => $"DELETE FROM {table} WHERE news_id = ?;";

    private static void Apply(SQLiteConnection db, string id, JsonNode? node)
    {
        if (node == null)
        {
            Unlink();
            db.Delete<NewsFeedRow>(id);
            return;
        }
        try
        {
            // All three are read before the first write: if one throws, the former article and its
            // links remain.
            var (row, objects, events) = (NewsFeedNode.Row(node), NewsFeedNode.SkyObjects(node), NewsFeedNode.CalendarEvents(node));
            db.InsertOrReplace(row);
            // The old links must go before the new ones are inserted, or they would pile up with
            // each change of the article.
            Unlink();
            // Links are stored under the key of the change, the article under the id in its node;
            // the two must agree, since reading joins them by that id.
            foreach (var named in objects)
                db.Insert(new ObjectRow { NewsId = id, ObjectType = named.Type, ObjectId = named.Id });
            foreach (var e in events)
                db.Insert(new EventRow { NewsId = id, EventId = e });
        }
        catch (FormatException e)
        {
            Log.Error($"Error parse news! news id {id}: {e.Message}");
        }

        void Unlink()
        {
            db.Execute(Combine_Delete_ByNewsId_Sql(NewsObjectsTableName), id);
            db.Execute(Combine_Delete_ByNewsId_Sql(NewsEventsTableName), id);
        }
    }

    private string? Parameter(string name) => _dbConnection?.Try(db => db.Find<ParameterRow>(name)?.Param);

    /// <summary>
    /// Has no key of its own, as one article may name several objects; its rows are deleted by
    /// news_id.
    /// </summary>
    [Table(NewsObjectsTableName)]
    private sealed class ObjectRow
    {
        [Column("news_id")]
        public string? NewsId { get; set; }

        [Column("object_type")]
        public string? ObjectType { get; set; }

        [Column("object_id")]
        public string? ObjectId { get; set; }
    }

    [Table(NewsEventsTableName)]
    private sealed class EventRow
    {
        [Column("news_id")]
        public string? NewsId { get; set; }

        [Column("event_id")]
        public string? EventId { get; set; }
    }

    /// <summary>
    /// One row for each setting, found by its name: cursor, language or whole.
    /// </summary>
    [Table(ParametersTableName)]
    private sealed class ParameterRow
    {
        [PrimaryKey]
        public string? Name { get; set; }
        public string? Param { get; set; }
    }
}
