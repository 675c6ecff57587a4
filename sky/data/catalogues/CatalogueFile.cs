using Microsoft.Data.Sqlite;
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>A shipped database, of which the program opens a copy that it may change. Each version of the program begins with a fresh one.</summary>
/// <param name="owner">Names the database in the log and in the settings.</param>
/// <param name="name">The file's name without version and ending.</param>
/// <param name="copiedOnlyByNewVersions">Whether a copy at any other time is worth a report.</param>
internal sealed class CatalogueFile(string owner, string name, bool copiedOnlyByNewVersions)
{
    private readonly Lock _copySyncRoot = new();

    public string CombineDbFilename(string? suffix) => name + suffix + ".sqlite";
    public string CombineDbPath(string? suffix) => Path.Combine(Paths.PersistentDataPath, CombineDbFilename(suffix));

    /// <summary>Among the shipped files.</summary>
    public string CombineInBundleDbPath() => "catalogs/" + CombineDbFilename(null);

    /// <summary>The file at the path as it is, or without a path this version's copy. Null, after a line, when the program has no such database.</summary>
    public SQLiteConnection? Open(string? dbPath)
    {
        if (dbPath != null)
            return new SQLiteConnection(dbPath);
        lock (_copySyncRoot)
        {
            dbPath = CombineDbPath(Versions.Version.ToString());
            var lastCopied = PreferencesEx.GetString(VersionKey);
            var connection = OpenWhole(dbPath);
            var isCopied = connection == null;
            connection ??= Copy(dbPath);
            // A start that was interrupted may have left the old ones to a later one, which isn't the version's first any more.
            if (connection != null && (isCopied || Versions.IsNewVersionLaunch))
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

    private string VersionKey => owner + ".AppVersion";

    private SQLiteConnection? Copy(string dbPath)
    {
        if (Folders.Locate(CombineInBundleDbPath()) is not { } shipped)
        {
            Log.Error($"{owner}: No DB file to copy: {CombineInBundleDbPath()}. ");
            return null;
        }
        DeleteWithJournals(dbPath);
        Utils.WriteAllBytes(dbPath, File.ReadAllBytes(shipped));
        if (OpenWhole(dbPath) is not { } connection)
        {
            Log.Error($"{owner}: {shipped} isn't a database or was cut short");
            DeleteWithJournals(dbPath);
            return null;
        }
        Log.Info($"{owner}: DB is copied from bundle. ");
        SQLiteLogHelper.CheckAndSaveAppVersionOnDbFileCopy(owner, VersionKey, copiedOnlyByNewVersions);
        return connection;
    }

    /// <summary>Null when there is no file, or one that lacks pages.</summary>
    private static SQLiteConnection? OpenWhole(string dbPath)
    {
        if (!File.Exists(dbPath))
            return null;
        SQLiteConnection? connection = null;
        try
        {
            connection = new SQLiteConnection(dbPath);
            // Asked of the database, not read from the file: it first puts right what a killed process has left half written.
            var length = connection.ExecuteScalar<long>("SELECT page_count * page_size FROM pragma_page_count, pragma_page_size");
            if (length > 0 && length <= new FileInfo(dbPath).Length)
                return connection;
        }
        catch (SqliteException e) when (e.SqliteErrorCode is SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB)
        {
            // Then it's made anew.
        }
        connection?.Dispose();
        return null;
    }

    private void DeleteOld(ReadOnlySpan<string?> versions, string current)
    {
        foreach (var version in versions)
            if (CombineDbPath(version) is var old && old != current)
                DeleteWithJournals(old);
    }

    private static void DeleteWithJournals(string dbPath)
    {
        foreach (var ending in (ReadOnlySpan<string>)["", "-journal", "-wal", "-shm"])
            Utils.DeleteFileSafe(dbPath + ending);
    }
}
