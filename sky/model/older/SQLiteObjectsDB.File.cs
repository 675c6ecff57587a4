using Microsoft.Data.Sqlite;
using Ostrel.SQLite;

namespace Ostrel.Sky;

public sealed partial class SQLiteObjectsDB
{
    private const string DatabaseName = "objects.sqlite";

    private static readonly Lock _preparing = new();
    private static bool _isPrepared;

    static SQLiteObjectsDB() => Engine.OnReset(() => _isPrepared = false);

    /// <summary>Each version of the program begins with a fresh copy of the shipped file. Once in each run, before the first use.</summary>
    private static void Prepare(string path)
    {
        lock (_preparing)
        {
            if (_isPrepared)
                return;
            _isPrepared = true;
            if (File.Exists(path) && !Versions.IsNewVersionLaunch)
                return;
            if (Folders.Locate("catalogs/" + DatabaseName) is not { } shipped)
            {
                Log.Error("SQLiteObjectsDB: Original database does not exist");
                return;
            }
            try
            {
                using var source = File.OpenRead(shipped);
                AtomicFile.Write(path, file =>
                {
                    source.CopyTo(file);

                    // What a killed program had begun to write belongs to the old file and would damage the new one.
                    Utils.DeleteFileSafe(path + "-journal");
                });
                Log.Info("SQLiteObjectsDB: Database updated from bundle");
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                Log.Error($"SQLiteObjectsDB: {path} can't be written: {e.Message}");
            }
        }
    }

    /// <summary>Null, after a line, when there is nothing to open: an empty file would pass for the catalogue at the next start.</summary>
    private static SQLiteConnection? Open(string path)
    {
        SQLiteConnection? connection = null;
        if (!File.Exists(path))
            Report("SQLiteObjectsDB.ctor.DB file does not exist");
        else
            try
            {
                connection = new SQLiteConnection(path);
            }
            catch (SqliteException e)
            {
                Log.Error($"SQLiteObjectsDB: {path} can't be opened: {e.Message}");
            }
        if (connection == null)
            Report("SQLiteObjectsDB.ctor.Null DB connection");
        return connection;
    }

    private static void Report(string message)
    {
        CrashReporterHelper.Log(message);
        Log.Error(message);
    }
}
