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
}
