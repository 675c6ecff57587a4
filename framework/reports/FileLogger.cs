using System.Globalization;

namespace Ostrel;

/// <summary>An aid for hunting faults: once started, it copies every line of the program's log into a file and to the crash reports.</summary>
public sealed class FileLogger : Singleton<FileLogger>
{
    private readonly Lock _gate = new();
    private int _count;
    private StreamWriter? _stream;

    public string LogPath => Path.Combine(Paths.PersistentDataPath, "current_log.txt");

    /// <summary>The log of the run before.</summary>
    public string PrevLogPath => Path.Combine(Paths.PersistentDataPath, "prev_log.txt");

    public void StartLog()
    {
        StopLog();
        Utils.MoveFileSafe(LogPath, PrevLogPath);
        lock (_gate)
            _stream = new StreamWriter(LogPath);
        Log.Written += Write;
    }

    public void StopLog()
    {
        Log.Written -= Write;
        lock (_gate)
        {
            _stream?.Dispose();
            _stream = null;
        }
    }

    public void Flush()
    {
        lock (_gate)
            _stream?.Flush();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopLog();
    }

    /// <summary>Lines come from any thread; each gets its number with its place in the file.</summary>
    private void Write(LogLevel level, string message, string stack)
    {
        string line;
        lock (_gate)
        {
            line = string.Create(CultureInfo.InvariantCulture, $"{_count++}: {(level == LogLevel.Info ? "Log" : level)}: {message} stack: {stack}");
            _stream?.WriteLine(line);
        }
        // Without a dispatcher the reports would answer with a line of their own.
        if (Dispatcher.HasInstance)
            CrashReporterHelper.Log(line);
    }
}
