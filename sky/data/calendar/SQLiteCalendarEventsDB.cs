/*
 * Keeps the calendar's events in three tables of one SQLite database: the events, the objects that
 * take part in them, and the cursor up to which the server's changes are stored. Reading takes two
 * steps: a query brings event rows, then CompleteEvent or CompleteEvents leaves out unsound ones
 * and adds the objects to the rest. Changes come in through ApplyEventsChangesFeed, which hands
 * them one by one to Apply. An instance holds nothing but its connection; where that is null,
 * reading gives empty lists or null.
 */
using Ostrel.Sky.SkyCalculator;
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>The dated events in their database file. Without the file there are none.</summary>
public sealed class SQLiteCalendarEventsDB(string? dbPath) : ICalendarEventsDB
{
    /// <summary>Up to here each event is completed by a small query, beyond from one reading of the whole table.</summary>
    private const int BatchThreshold = 200;
    private const string EventsFeedCursorName = "events";
    private const string Select_Events_SqlExpr = "SELECT * FROM events";
    /// <summary>
    /// Each condition begins with a space, as it is put straight behind " WHERE" or " AND".
    /// </summary>
    private const string Events_TypeEqualTo_SqlExpr = " events.type = ?";
    /// <summary>
    /// Takes the same date twice. An event from 100 to 105 is found for a span that begins at 103,
    /// through its end; with no end stored only its start counts.
    /// </summary>
    private const string Events_DateGreaterThan_SqlExpr = " ( events.startDate >= ? OR ( events.endDate IS NOT NULL AND events.endDate >= ? ) )";
    /// <summary>
    /// The end of the span is outside it: an event that starts just then isn't found.
    /// </summary>
    private const string Events_DateLessThan_SqlExpr = " ( events.startDate < ? )";
    /// <summary>
    /// A subquery rather than a join, so that an event comes once even if it lists the object
    /// twice.
    /// </summary>
    private const string Events_ExistsEventObjectEqualTo_SqlExpr =
        " EXISTS ( SELECT 1 from event_objects WHERE event_objects.eventId = events.eventId AND event_objects.type = ? AND event_objects.objectId = ? )";

    /// <summary>Beyond, some 27,000 years away, no calendar knows the date.</summary>
    private const double LastJd = 1e7;

    /// <summary>
    /// A copy that lacks one of the three tables isn't whole, and is made anew from the shipped
    /// file. A database opened by its path isn't looked through.
    /// </summary>
    internal static readonly CatalogueFile DatabaseFile = new("SQLiteCalendarEventsDB", "calendar_events",
        CatalogueFile.Has("events", "event_objects", "feed_cursors"));

    private readonly SQLiteConnection? _dbConnection = DatabaseFile.Open(dbPath);

    public void Dispose() => _dbConnection?.Dispose();

    public bool ApplyEventsChangesFeed(IReadOnlyDictionary<string, CalendarEvent?>? eventsChanges, string? feedCursor)
    {
        // No changes at all count as stored, and leave the cursor alone; an empty dictionary still
        // writes it.
        if (eventsChanges == null)
            return true;
        try
        {
            // Thrown inside the try, so that a missing database is reported and answered with
            // false like any other failure.
            var db = _dbConnection ?? throw new InvalidOperationException("There is no calendar to store in");
            // Events and cursor go in together. Were the cursor stored without its events, the
            // server wouldn't be asked for them again.
            db.RunInTransaction(() =>
            {
                foreach (var (id, changed) in eventsChanges)
                    Apply(db, id, changed);
                // Updated, never inserted: the shipped file brings the row.
                db.Update(new FeedCursor { Name = EventsFeedCursorName, Cursor = feedCursor });
            });
            return true;
        }
        catch (Exception e)
        {
            if (GetEventsFeedCursor() is { } cursor)
                CrashReporterHelper.Log($"SQLiteCalendarEventsDB.ApplyEventsChangesFeed: cursor: {EventsFeedCursorName} - {cursor} ");
            DatabaseFile.Report(nameof(ApplyEventsChangesFeed), "events", _dbConnection, e);
            return false;
        }
    }

    public string? GetEventsFeedCursor() => _dbConnection?.Try(static db => db.Find<FeedCursor>(EventsFeedCursorName)?.Cursor);

    /// <summary>
    /// The rows come in no promised order; who needs one must sort.
    /// </summary>
    public List<CalendarEvent> GetEvents() => _dbConnection == null ? [] : CompleteEvents(_dbConnection, _dbConnection.Table<EventRow>().ToList());

    public List<CalendarEvent> GetEvents(CalendarEventObject? eventObject, CalendarEventType? type, double startJd, double endJd)
    {
        if (_dbConnection == null)
            return [];
        var (conditions, parameters) = (new List<string>(), new List<object?>());
        // Adds a condition together with its values, as the question marks are filled by position.
        void Where(string condition, params ReadOnlySpan<object?> values)
        {
            conditions.Add(condition);
            parameters.AddRange(values);
        }

        if (type != null)
            Where(Events_TypeEqualTo_SqlExpr, (int)type);
        if (startJd > 0)
            Where(Events_DateGreaterThan_SqlExpr, startJd, startJd);
        if (endJd > 0)
            Where(Events_DateLessThan_SqlExpr, endJd);
        if (eventObject != null)
            Where(Events_ExistsEventObjectEqualTo_SqlExpr, (int)eventObject.Type, eventObject.Number);
        // With only a type and an end, both conditions stand joined by AND, with the type as first
        // value and the end as second. With none, the whole table is read.
        var rows = _dbConnection.Query<EventRow>(
            $"{Select_Events_SqlExpr}{(conditions.Count > 0 ? " WHERE" : "")}{string.Join(" AND", conditions)};", [.. parameters]);
        return rows.Count > BatchThreshold
            ? CompleteEvents(_dbConnection, rows)
            : [.. rows.Select(row => CompleteEvent(_dbConnection, row)).OfType<CalendarEvent>()];
    }

    /// <summary>
    /// A row that isn't sound gives null, just like a missing one.
    /// </summary>
    public CalendarEvent? GetEvent(string id) => _dbConnection?.Try(db => db.Find<EventRow>(id) is { } row ? CompleteEvent(db, row) : null);

    private static void Apply(SQLiteConnection db, string id, CalendarEvent? changed)
    {
        // Old members go first in either case: inserting doesn't replace them, so a changed event
        // would otherwise keep those it has lost and double the others.
        db.Execute("DELETE FROM event_objects WHERE eventId = ?;", id);
        if (changed == null)
        {
            db.Delete<EventRow>(id);
            return;
        }
        // The row is keyed by the event's own id, its members by the dictionary's. Both must be
        // equal, as EventsChangesFeed.Parse makes them, or the members aren't found again.
        db.InsertOrReplace(EventRow.Of(changed));
        foreach (var member in changed.Objects ?? [])
            db.Insert(new MemberRow { EventId = id, Type = member.Type, ObjectId = member.Number });
    }

    /// <summary>An event without objects gets no list here, and an empty one where it is completed alone.</summary>
    private static List<CalendarEvent> CompleteEvents(SQLiteConnection db, List<EventRow> rows)
    {
        var objects = new Dictionary<string, List<CalendarEventObject>>();
        foreach (var row in db.Table<MemberRow>())
        {
            // A null can't be a key of the dictionary.
            if (row.EventId == null)
                continue;
            if (!objects.TryGetValue(row.EventId, out var members))
                objects.Add(row.EventId, members = []);
            members.Add(row.ToRecord());
        }
        // IsSound must come before the lookup, which needs an id that isn't null.
        return [.. rows.Where(IsSound).Select(row => row.ToRecord(objects.GetValueOrDefault(row.EventId!)))];
    }

    private static CalendarEvent? CompleteEvent(SQLiteConnection db, EventRow row) =>
        !IsSound(row) ? null : row.ToRecord(db.Table<MemberRow>().Where("eventId", row.EventId!).ToList().ConvertAll(static member => member.ToRecord()));

    private static bool IsSound(EventRow row)
    {
        if (row.EventId == null)
            return false;
        // NaN fails each comparison, and so is left out as well. A missing end is judged by the
        // start.
        var isDated = Math.Abs(row.StartDate) < LastJd && Math.Abs(row.EndDate ?? row.StartDate) < LastJd;
        if (!isDated)
            Log.Warning($"Calendar: the event {row.EventId} from {row.StartDate} to {row.EndDate} has no date, and is left out");
        return isDated;
    }

    [Table("events")]
    private sealed class EventRow
    {
        [PrimaryKey]
        public string? EventId { get; set; }
        public CalendarEventType Type { get; set; }
        public double StartDate { get; set; }
        public double? EndDate { get; set; }
        public string? TypeTag { get; set; }
        public string? NameTag { get; set; }
        public string? DescriptionTag { get; set; }
        public string? WikiUrlTag { get; set; }
        public string? HintTag { get; set; }
        public string? FullnameTag { get; set; }
        public double? Magnitude { get; set; }

        /// <summary>
        /// Of and ToRecord mirror each other: a new column must be added to both, or it is lost on
        /// writing or reading.
        /// </summary>
        public static EventRow Of(CalendarEvent e) => new()
        {
            EventId = e.Id,
            Type = e.Type,
            StartDate = e.StartDate,
            EndDate = e.EndDate,
            TypeTag = e.TypeTag,
            NameTag = e.NameTag,
            DescriptionTag = e.DescriptionTag,
            WikiUrlTag = e.WikiUrlTag,
            HintTag = e.HintTag,
            FullnameTag = e.FullnameTag,
            Magnitude = e.Magnitude,
        };

        /// <summary>
        /// A missing end becomes the start: a row with only 2460000.5 gives an event that begins
        /// and ends there.
        /// </summary>
        public CalendarEvent ToRecord(List<CalendarEventObject>? objects) => new(EventId, Type, StartDate, EndDate ?? StartDate, objects)
        {
            TypeTag = TypeTag,
            NameTag = NameTag,
            DescriptionTag = DescriptionTag,
            WikiUrlTag = WikiUrlTag,
            HintTag = HintTag,
            FullnameTag = FullnameTag,
            Magnitude = Magnitude,
        };
    }

    [Table("event_objects")]
    private sealed class MemberRow
    {
        public string? EventId { get; set; }
        public SkyObjectType Type { get; set; }
        public int ObjectId { get; set; }

        public CalendarEventObject ToRecord() => new(Type, ObjectId);
    }
}
