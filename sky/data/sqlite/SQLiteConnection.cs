using Microsoft.Data.Sqlite;

namespace Ostrel.SQLite;

/// <summary>An open database file. Rows are records; each "?" of a statement takes the next value and never becomes part of its text.</summary>
/// <remarks>Any thread: one statement or transaction runs at a time, and the others wait.</remarks>
public sealed class SQLiteConnection : IDisposable
{
    // How long a statement waits for a file that another process holds. The package would try again by itself, a second at least: below 0 it doesn't.
    private const int BusyMilliseconds = 100;
    private const int NoRetries = -1;

    private readonly Lock _gate = new();
    private readonly SqliteConnection _connection;
    private int _depth;
    private bool _hasToldOfSkipping;
    private bool _hasToldOfSilence;

    /// <exception cref="SqliteException">The file can't be opened.</exception>
    public SQLiteConnection(string databasePath, bool readOnly = false)
    {
        DatabasePath = databasePath;
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder
        {
            DataSource = databasePath,
            Mode = readOnly ? SqliteOpenMode.ReadOnly : SqliteOpenMode.ReadWriteCreate,
            Pooling = false,
            DefaultTimeout = NoRetries,
        }.ConnectionString);
        _connection.Open();
        IsReadOnly = SQLitePCL.raw.sqlite3_db_readonly(_connection.Handle, "main") == 1;
        Wait(BusyMilliseconds);
    }

    public string DatabasePath { get; }

    /// <summary>Rows that are written, changed or deleted are skipped, with one line for the first.</summary>
    public bool IsReadOnly { get; }

    public bool IsInTransaction => _depth > 0;

    /// <summary>What the function reads; null also when the file can't answer, of which the log hears once.</summary>
    public T? Try<T>(Func<SQLiteConnection, T?> read) where T : class
    {
        try
        {
            return read(this);
        }
        catch (SqliteException e)
        {
            if (!_hasToldOfSilence)
                Log.Error($"{DatabasePath} can't answer, so something will be missing: {e.Message}");
            _hasToldOfSilence = true;
            return null;
        }
    }

    public TableQuery<T> Table<T>() where T : class, new() => new(this);

    public List<T> Query<T>(string query, params ReadOnlySpan<object?> args) where T : class, new()
    {
        lock (_gate)
        {
            using var command = Command(query, args);
            using var reader = command.ExecuteReader();
            var columns = RowMap<T>.Match(reader);
            var rows = new List<T>();
            while (reader.Read())
                rows.Add(RowMap<T>.Read(new(reader.Handle!.DangerousGetHandle()), columns));
            return rows;
        }
    }

    /// <summary>The first value of the first row; the default of T when there is none.</summary>
    public T? ExecuteScalar<T>(string query, params ReadOnlySpan<object?> args)
    {
        lock (_gate)
        {
            using var command = Command(query, args);
            var value = command.ExecuteScalar();
            return value is null or DBNull
                ? default
                : (T)Convert.ChangeType(value, Nullable.GetUnderlyingType(typeof(T)) ?? typeof(T), System.Globalization.CultureInfo.InvariantCulture);
        }
    }

    /// <returns>How many rows have changed.</returns>
    public int Execute(string query, params ReadOnlySpan<object?> args)
    {
        lock (_gate)
        {
            using var command = Command(query, args);
            return command.ExecuteNonQuery();
        }
    }

    /// <exception cref="InvalidOperationException">There is no row with that key.</exception>
    public T Get<T>(object key) where T : class, new() => Find<T>(key) ?? throw new InvalidOperationException($"{RowMap<T>.Table} has no row {key}");

    /// <summary>The row with that key, or null.</summary>
    public T? Find<T>(object key) where T : class, new() =>
        Query<T>($"SELECT * FROM {RowMap<T>.Table} WHERE {KeyOf<T>().Name} = ? LIMIT 1", key).FirstOrDefault();

    /// <returns>How many rows have changed, as with all that follow.</returns>
    public int Insert<T>(T row) where T : class, new() => Write("INSERT ", row);

    /// <summary>Replaces what collides with the row on a key or another unique column.</summary>
    public int InsertOrReplace<T>(T row) where T : class, new() => Write("INSERT OR REPLACE ", row);

    /// <summary>Writes to the row with the same key; without one nothing happens.</summary>
    public int Update<T>(T row) where T : class, new()
    {
        if (Skips())
            return 0;
        var key = KeyOf<T>();
        var columns = RowMap<T>.Columns.Where(column => column != key).ToList();
        return Execute($"UPDATE {RowMap<T>.Table} SET {string.Join(", ", columns.Select(column => column.Name + " = ?"))} WHERE {key.Name} = ?",
            [.. columns.Select(column => column.Value(row)), key.Value(row)]);
    }

    public int Delete<T>(object key) where T : class, new() =>
        Skips() ? 0 : Execute($"DELETE FROM {RowMap<T>.Table} WHERE {KeyOf<T>().Name} = ?", key);

    /// <summary>All or nothing. Inside another one the work waits for the outer one's end, and a failure undoes both.</summary>
    public void RunInTransaction(Action action)
    {
        if (Skips())
            return;
        lock (_gate)
        {
            var savepoint = "s" + _depth;
            Execute("SAVEPOINT " + savepoint);
            _depth++;
            try
            {
                action();
                Execute("RELEASE " + savepoint);
                _depth--;
            }
            catch when (_depth > 0)
            {
                // Undoes the outer ones too: they have nothing left to undo.
                _depth = 0;
                RollBack();
                throw;
            }
        }
    }

    /// <summary>Until the answer is disposed, statements wait that long for another process. Not for the main thread once the program runs.</summary>
    internal IDisposable WaitLonger(TimeSpan time)
    {
        Wait((int)time.TotalMilliseconds);
        return new Patience(this);
    }

    /// <summary>Waits for the statement of another thread.</summary>
    public void Dispose()
    {
        lock (_gate)
            _connection.Dispose();
    }

    private void Wait(int milliseconds) => Execute($"PRAGMA busy_timeout = {milliseconds}");

    private void RollBack()
    {
        try
        {
            Execute("ROLLBACK");
        }
        catch (SqliteException)
        {
            // A full disk, among others, has ended the transaction already. What matters is the failure before.
        }
    }

    private int Write<T>(string verb, T row) where T : class, new() =>
        Skips() ? 0 : Execute(verb + RowMap<T>.InsertSql, [.. RowMap<T>.Columns.Select(column => column.Value(row))]);

    private bool Skips()
    {
        if (IsReadOnly && !_hasToldOfSkipping)
        {
            _hasToldOfSkipping = true;
            Log.Warning($"{DatabasePath} can't be changed: what is new isn't stored.");
        }

        return IsReadOnly;
    }

    private static RowMap<T>.IColumn KeyOf<T>() where T : class, new() =>
        RowMap<T>.Key ?? throw new NotSupportedException($"The table {RowMap<T>.Table} has no key");

    private SqliteCommand Command(string query, ReadOnlySpan<object?> args)
    {
        var command = _connection.CreateCommand();
        command.CommandText = args.Length == 0 ? query : Numbered(query);
        for (var i = 0; i < args.Length; i++)
            command.Parameters.Add(new SqliteParameter("?" + (i + 1), args[i] ?? DBNull.Value));
        return command;
    }

    // The package finds a value by the name of its place only.
    private static string Numbered(string query)
    {
        var parts = query.Split('?');
        return string.Concat(parts.Select((part, i) => i == 0 ? part : "?" + i + part));
    }

    private sealed class Patience(SQLiteConnection connection) : IDisposable
    {
        public void Dispose() => connection.Wait(BusyMilliseconds);
    }
}
