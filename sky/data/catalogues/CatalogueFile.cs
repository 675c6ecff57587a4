using System.Globalization;
using Microsoft.Data.Sqlite;
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>
/// A shipped database, of which the program opens a copy that it may change. Each version of the program begins with a fresh one, and so does each shipped file
/// that was made anew: the calendar's moves on with the years.
/// </summary>
/// <param name="owner">Names the database in the log and in the settings.</param>
/// <param name="name">The file's name without version and ending.</param>
/// <param name="proof">A question whose answer is 1 as long as all is there that the program can't do without.</param>
internal sealed class CatalogueFile(string owner, string name, string proof = "SELECT 1")
{
    private readonly Lock _copySyncRoot = new();

    // The shipped file whose copy was whole. A process that starts the program many times doesn't look through each copy.
    private (string Path, long Length, DateTime Written)? _proved;

    /// <summary>Which shipped file the open copy still equals, when this start has made it.</summary>
    public object? FreshCopyOf { get; private set; }

    /// <summary>The setting that remembers for which version the copy was made.</summary>
    public string VersionKey => owner + ".AppVersion";

    /// <summary>The setting that remembers of which shipped file.</summary>
    private string ShippedKey => owner + ".Shipped";

    /// <summary>How long another program may hold the file at the start.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(5);

    public string CombineDbFilename(string? suffix) => name + suffix + ".sqlite";
    public string CombineDbPath(string? suffix) => Path.Combine(Paths.PersistentDataPath, CombineDbFilename(suffix));

    /// <summary>The proof that a database has all of these tables.</summary>
    public static string Has(params string[] tables) =>
        $"SELECT count(*) = {tables.Length} FROM sqlite_schema WHERE type = 'table' AND name IN ('{string.Join("', '", tables)}')";

    /// <summary>Among the shipped files.</summary>
    public string CombineInBundleDbPath() => "catalogs/" + CombineDbFilename(null);

    /// <summary>The file at the path as it is, or without a path this version's copy. Null, after a line, when the program has no such database.</summary>
    /// <remarks>Where no copy can be kept the shipped file itself is opened, which never changes.</remarks>
    public SQLiteConnection? Open(string? dbPath)
    {
        FreshCopyOf = null;
        if (dbPath != null)
            return new SQLiteConnection(dbPath);
        lock (_copySyncRoot)
        {
            dbPath = CombineDbPath(Versions.Version.ToString());
            var lastCopied = PreferencesEx.GetString(VersionKey);
            SQLiteConnection? connection;
            bool isCopied;
            try
            {
                connection = OpenWhole(dbPath);
                if (connection != null && IsShippedAnew(dbPath))
                {
                    connection.Dispose();
                    connection = null;
                    // This copy hasn't vanished.
                    PreferencesEx.DeleteKey(VersionKey);
                }
                isCopied = connection == null;
                connection ??= Copy(dbPath);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or SqliteException)
            {
                Log.Warning($"{owner}: {dbPath} can't be used, so what the server sends is forgotten at the end: {e.Message}");
                return OpenWhole(Folders.Locate(CombineInBundleDbPath()), readOnly: true);
            }

            // A start that was interrupted may have left the old ones to a later one, which isn't the version's first any more.
            if (connection != null && (Versions.IsNewVersionLaunch || isCopied))
                DeleteOld([lastCopied, Versions.PreviousVersion.ToString(), null], dbPath);
            return connection;
        }
    }

    /// <summary>Tells the crash reports of a failure, and how the file and one of its tables look.</summary>
    public void Report(string operation, string table, SQLiteConnection? connection, Exception failure)
    {
        var title = $"{owner}.{operation}";
        SQLiteLogHelper.LogDbState(title, CombineDbPath(Versions.Version.ToString()),
            () => connection?.ExecuteScalar<string>($"select sql from sqlite_schema where type='table' and name='{table}';"));
        CrashReporterHelper.LogException(failure);
        Log.Error($"{title}: {connection?.DatabasePath ?? CombineInBundleDbPath()}: {failure.Message}");
    }

    private SQLiteConnection? Copy(string dbPath)
    {
        if (Folders.Locate(CombineInBundleDbPath()) is not { } shipped)
        {
            Log.Error($"{owner}: No DB file to copy: {CombineInBundleDbPath()}. ");
            return null;
        }
        DeleteWithJournals(dbPath);
        // Each start looks through it, and copies it again if need be.
        using (var source = File.OpenRead(shipped))
            AtomicFile.Write(dbPath, source.CopyTo, isPassing: true);
        var its = (shipped, new FileInfo(shipped).Length, File.GetLastWriteTimeUtc(shipped));
        if ((its == _proved ? new SQLiteConnection(dbPath) : OpenWhole(dbPath)) is not { } connection)
        {
            Log.Error($"{owner}: {shipped} isn't a database or was cut short");
            DeleteWithJournals(dbPath);
            return null;
        }
        FreshCopyOf = _proved = its;
        PreferencesEx.SetString(ShippedKey, Stamp(shipped));
        Log.Info($"{owner}: DB is copied from bundle. ");
        SQLiteLogHelper.CheckAndSaveAppVersionOnDbFileCopy(owner, VersionKey);
        return connection;
    }

    /// <summary>Whether the shipped file is another one than that of the copy. A damaged one takes no copy's place.</summary>
    private bool IsShippedAnew(string dbPath)
    {
        if (Folders.Locate(CombineInBundleDbPath()) is not { } shipped)
            return false;
        // Earlier programs remembered none. Their copies are younger than what they were made of, unless the clock was set back.
        if (PreferencesEx.GetString(ShippedKey) is { Length: > 0 } known
            ? known == Stamp(shipped) : File.GetLastWriteTimeUtc(shipped) <= File.GetLastWriteTimeUtc(dbPath))
            return false;
        using var whole = OpenWhole(shipped, readOnly: true);
        return whole != null;
    }

    private static string Stamp(string path) =>
        string.Create(CultureInfo.InvariantCulture, $"{new FileInfo(path).Length} {File.GetLastWriteTimeUtc(path).Ticks}");

    /// <summary>Null when there is no file, or a damaged one.</summary>
    private SQLiteConnection? OpenWhole(string? dbPath, bool readOnly = false)
    {
        if (!File.Exists(dbPath))
            return null;
        SQLiteConnection? connection = null;
        try
        {
            connection = new SQLiteConnection(dbPath, readOnly);
            using var patience = connection.WaitLonger(Patience);
            // The database first puts right what a killed process has left half written. An empty one is whole for it, but no catalogue.
            if (connection.ExecuteScalar<long>("PRAGMA page_count") > 0 && connection.ExecuteScalar<string>("PRAGMA quick_check(1)") == "ok"
                && connection.ExecuteScalar<long>(proof) == 1)
                return connection;
        }
        catch (SqliteException e) when (e.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_ERROR)
        {
            // Then it's made anew, also when only a table is missing.
        }
        catch
        {
            connection?.Dispose();
            throw;
        }

        connection?.Dispose();
        return null;
    }

    private void DeleteOld(ReadOnlySpan<string?> versions, string current)
    {
        // They come from the settings, and only a version becomes part of a path.
        foreach (var version in versions)
            if ((version == null || (Version.TryParse(version, out var number) && number.ToString() == version))
                && CombineDbPath(version) is var old && old != current)
                DeleteWithJournals(old);
    }

    private static void DeleteWithJournals(string dbPath)
    {
        foreach (var ending in (ReadOnlySpan<string>)["", "-journal", "-wal", "-shm"])
            Utils.DeleteFileSafe(dbPath + ending);
    }
}
