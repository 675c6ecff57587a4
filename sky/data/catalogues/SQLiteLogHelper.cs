namespace Ostrel.Sky;

/// <summary>Tells the crash reports what the database files look like when something about them is odd.</summary>
internal static class SQLiteLogHelper
{
    /// <summary>After a shipped database was copied: reports that an earlier copy has vanished, and remembers for which version this one was made.</summary>
    /// <remarks>A start that ended before its copy was whole has remembered nothing, so the next start's copy is the first one.</remarks>
    public static void CheckAndSaveAppVersionOnDbFileCopy(string logTitle, string prefKey)
    {
        var saved = PreferencesEx.GetString(prefKey);
        var current = Versions.Version.ToString();
        if (saved == current)
        {
            var message =
                $"{logTitle}: Strange DB file copy: isNewVerLaunch: {Versions.IsNewVersionLaunch} | App Version: "
                    + $"{current} Saved App Version: {(saved.Length > 0 ? saved : "NULL")}";
            Log.Error(message);
            CrashReporterHelper.LogException(new InvalidOperationException(message));
            return;
        }

        PreferencesEx.SetString(prefKey, current);
        PreferencesEx.Save();
    }

    /// <summary>
    /// Reports a database that was copied for this version and is gone, with the state of all our files. To be asked before the first one opens, which replaces
    /// what is missing.
    /// </summary>
    public static void CheckFiles()
    {
        var isMissing = false;
        var lines = new List<string>();
        foreach (var (title, file) in (ReadOnlySpan<(string, CatalogueFile)>)
            [
                ("CalendarDb", SQLiteCalendarEventsDB.DatabaseFile),
                ("SkyObjectsDb", SQLiteSkyObjectsDB.DatabaseFile),
                ("MediaDb", SQLiteMediaDB.DatabaseFile),
                ("LocationsDb", SQLiteLocationsDB.DatabaseFile),
            ])
        {
            var current = Versions.Version.ToString();
            var isCopied = PreferencesEx.GetString(file.VersionKey) == current;
            isMissing |= isCopied && !File.Exists(file.CombineDbPath(current));
            lines.Add($"{title}: {(isCopied ? StateOf(file.CombineDbPath(current)) : "Not Copied")}");
        }

        if (!isMissing)
            return;
        foreach (var (title, name) in (ReadOnlySpan<(string, string)>)
            [("RemoteConfig", "remote_config.json"), ("RateState", "RateState.json"), ("LocalModifEtag", "LocalizationModifier.zip.etag")])
            lines.Add($"{title}: {StateOf(Path.Combine(Paths.PersistentDataPath, name))}");
        var message = "Missing Files: " + string.Join(", ", lines);
        Log.Error(message);
        CrashReporterHelper.LogException(new FileNotFoundException(message));
    }

    /// <param name="testSql">Asks the database something; its failure is an answer too.</param>
    public static void LogDbState(string logTitle, string dbPath, Func<string?>? testSql)
    {
        var line = logTitle + ": ";
        if (File.Exists(dbPath))
        {
            line += $"Creation Time: {File.GetCreationTimeUtc(dbPath)} Modification Time: {File.GetLastWriteTimeUtc(dbPath)} ";
            string? result = null;
            try
            {
                result = testSql?.Invoke();
            }
            catch (Exception e) when (e is Microsoft.Data.Sqlite.SqliteException or InvalidOperationException)
            {
                // Then there is no result to tell.
            }
            CrashReporterHelper.Log($"{logTitle}: Test SQL Result: {(string.IsNullOrEmpty(result) ? "NULL" : result)} ");
        }
        else
            line += "NO FILE ";
        CrashReporterHelper.Log(
            $"{line}App Version: {Versions.Version} Prev App Version: {Versions.PreviousVersion} isNewVerLaunch: {Versions.IsNewVersionLaunch} ");
    }

    private static string StateOf(string path) => File.Exists(path) ? "Exists" : "No File";
}
