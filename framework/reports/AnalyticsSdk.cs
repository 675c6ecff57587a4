using System.Globalization;
using System.Text;

namespace Ostrel;

/// <summary>
/// Where events and crash reports end: a file in the user's own folder, "reports.log". What came before it, the last run's or the beginning of
/// a long one, is kept as "reports.previous.log".
/// </summary>
/// <remarks>Belongs to the main thread. It never writes to the program's log, of which it may be given every line.</remarks>
public static class AnalyticsSdk
{
    /// <summary>Neither of the two files grows larger.</summary>
    internal const int MostBytes = 1_000_000;
    private const int MostCharacters = 25_000;

    // Nothing waits in it, so that closing it on a full disk does no harm.
    private static FileStream? _file;
    private static bool _isClosed;
    private static bool _isCollecting;

    static AnalyticsSdk() => Engine.OnReset(() =>
    {
        _file?.Dispose();
        (_file, _isClosed, _isCollecting, DependencyStatus) = (null, false, false, 0);
    });

    public static string LogPath => Path.Combine(Paths.PersistentDataPath, "reports.log");

    /// <summary>What <see cref="CheckDependencies"/> answers: 0 means available. Only tests set it.</summary>
    public static int DependencyStatus { get; set; }

    /// <summary>Answers on any thread, perhaps inside the call.</summary>
    public static void CheckDependencies(Action<int> answer) => answer(DependencyStatus);

    /// <summary>Whether events are kept; crash reports always are.</summary>
    public static void SetCollectionEnabled(bool enabled) => _isCollecting = enabled;

    public static void LogEvent(string name, IReadOnlyCollection<KeyValuePair<string, string>> parameters)
    {
        if (!_isCollecting)
            return;
        var line = new StringBuilder("event ").Append(name);
        foreach (var (key, value) in parameters)
            line.Append(' ').Append(Quote(key)).Append(": ").Append(Quote(value));
        Write(line.ToString());
    }

    public static void CrashLog(string message) => Write("line " + message);
    public static void SetCustomKey(string key, string value) => Write($"key {Quote(key)}: {Quote(value)}");
    public static void RecordException(Exception exception) => Write("failure " + exception);

    private static string Quote(string text) => $"\"{text.Replace("\"", "\\\"")}\"";

    private static void Write(string line)
    {
        if (_isClosed)
            return;
        var text = line.Length > MostCharacters ? line[..MostCharacters] : line;
        var bytes = Encoding.UTF8.GetBytes(
            $"{WallClock.Utc.ToString("yyyy-MM-dd HH:mm:ss.fff", CultureInfo.InvariantCulture)} {text.ReplaceLineEndings("\n  ")}\n");
        try
        {
            if (_file is { } full && full.Length + bytes.Length > MostBytes)
            {
                full.Dispose();
                _file = null;
            }
            _file ??= Open();
            _file.Write(bytes);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // A folder that can't be written is reported by the settings already.
            _isClosed = true;
        }
    }

    private static FileStream Open()
    {
        Utils.MoveFileSafe(LogPath, Path.ChangeExtension(LogPath, ".previous.log"));
        return new FileStream(LogPath, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0);
    }
}
