using System.Buffers.Binary;
using Ostrel.SQLite;

namespace Ostrel.Sky;

/// <summary>Opens a shipped database by way of a copy that the program may change. Each version of the program begins with a fresh copy.</summary>
/// <param name="owner">Names the database in the log and in the settings.</param>
/// <param name="name">The file's name without version and ending.</param>
/// <param name="copiedOnlyByNewVersions">Whether a copy at any other time is worth a report.</param>
internal sealed class CatalogueFile(string owner, string name, bool copiedOnlyByNewVersions)
{
    private readonly Lock _copying = new();

    public string Shipped => Path.Combine("catalogs", name + ".sqlite");

    public string PathOf(string? version) => Path.Combine(Paths.PersistentDataPath, name + version + ".sqlite");

    /// <summary>Null, with a line, when the program has no such database.</summary>
    public SQLiteConnection? Open(string? databasePath)
    {
        if (databasePath != null) return new SQLiteConnection(databasePath);
        databasePath = PathOf(Versions.Version.ToString());
        lock (_copying)
        {
            if (!IsWhole(databasePath) && !Copy(databasePath)) return null;
            // Only now that the new one is there.
            if (Versions.IsNewVersionLaunch) DeleteOthers(databasePath);
        }
        return new SQLiteConnection(databasePath);
    }

    private bool Copy(string databasePath)
    {
        if (Folders.Locate(Shipped) is not { } shipped)
        {
            Log.Error($"{owner}: No DB file to copy: {Shipped}. ");
            return false;
        }
        DeleteJournals(databasePath);
        var beside = databasePath + ".part";
        File.Copy(shipped, beside, overwrite: true);
        using (var file = File.Open(beside, FileMode.Open)) file.Flush(flushToDisk: true);
        File.Move(beside, databasePath, overwrite: true);
        Log.Info($"{owner}: DB is copied from bundle. ");
        Report();
        return true;
    }

    private void Report()
    {
        var key = owner + ".AppVersion";
        var current = Versions.Version.ToString();
        var saved = PreferencesEx.GetString(key);
        if ((copiedOnlyByNewVersions && !Versions.IsNewVersionLaunch) || saved == current)
        {
            var message = $"{owner}: Strange DB file copy: isNewVerLaunch: {Versions.IsNewVersionLaunch} | App Version: {current} Saved App Version: {(saved.Length > 0 ? saved : "NULL")}";
            Log.Error(message);
            CrashReporterHelper.LogException(new InvalidOperationException(message));
        }
        if (saved == current) return;
        PreferencesEx.SetString(key, current);
        PreferencesEx.Save();
    }

    private void DeleteOthers(string databasePath)
    {
        foreach (var old in (string[])[PathOf(Versions.PreviousVersion.ToString()), PathOf(null)])
        {
            if (old == databasePath) continue;
            Utils.DeleteFileSafe(old);
            DeleteJournals(old);
        }
    }

    private static void DeleteJournals(string databasePath)
    {
        foreach (var ending in (string[])["-journal", "-wal", "-shm"]) Utils.DeleteFileSafe(databasePath + ending);
    }

    // The head says how many pages of which size the file has.
    private static bool IsWhole(string databasePath)
    {
        if (!File.Exists(databasePath)) return false;
        using var file = File.OpenRead(databasePath);
        Span<byte> head = stackalloc byte[32];
        if (file.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) < head.Length || !head.StartsWith("SQLite format 3\0"u8)) return false;
        var pageSize = BinaryPrimitives.ReadUInt16BigEndian(head[16..]) is var size && size == 1 ? 65536 : size;
        return file.Length >= (long)pageSize * BinaryPrimitives.ReadUInt32BigEndian(head[28..]);
    }
}
