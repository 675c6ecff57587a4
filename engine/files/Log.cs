namespace Ostrel;

/// <summary>
/// The program's log, usable from any thread.
/// Lines go to "log.txt" in the profile and to whoever listens; without a running program, to the terminal.
/// </summary>
public static class Log
{
    private static readonly HashSet<string> _told = [];
    private static LogFile? _file;

    /// <summary>Stops a listener that itself logs from being told of its own line, for ever.</summary>
    [ThreadStatic]
    private static bool _telling;

    /// <summary>Raised on the thread that logged: level, line, and for warnings and errors the stack.</summary>
    public static event Action<LogLevel, string, string>? Written;

    /// <summary>Where the lines of this run are, once the program runs.</summary>
    public static string? FilePath => _file?.Folder is { } folder ? Path.Combine(folder, LogFile.Name) : null;

    public static void Info(string line) => Write(LogLevel.Info, line, null);

    public static void Warning(string line) => Write(LogLevel.Warning, line, null);

    public static void Error(string line) => Write(LogLevel.Error, line, null);

    /// <summary>The line, followed by what was thrown and where.</summary>
    public static void Error(string line, Exception thrown) =>
        Write(LogLevel.Error, $"{line}: {thrown.GetType().Name}: {thrown.Message}",
            thrown.InnerException == null ? thrown.StackTrace ?? "" : thrown.ToString());

    /// <summary>What the user has to know or can mend, as one plain sentence with the path and the remedy: it also stands in the terminal, once.</summary>
    public static void Tell(string sentence, LogLevel level = LogLevel.Warning)
    {
        if (_file != null)
        {
            lock (_told)
                if (_told.Add(sentence))
                    Print(level, sentence);
        }

        Write(level, sentence, null);
    }

    /// <summary>From now on the terminal is quiet, and the lines go to the profile.</summary>
    internal static void UseFile()
    {
        if (_file != null)
            return;
        // Finding the folder may itself have something to say.
        var file = _file = new LogFile();
        AppDomain.CurrentDomain.ProcessExit += (_, _) => file.Dispose();
        file.Folder = Folders.Persistent;
    }

    private static void Print(LogLevel level, string line)
    {
        try
        {
            (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(line);
        }
        catch (IOException)
        {
            // Desktops keep what programs say in a file, and the disk may be full. That alone stops nobody.
        }
    }

    private static void Write(LogLevel level, string line, string? stack)
    {
        if (_file is { } file)
            file.Write(level, line, stack ?? "");
        else
            Print(level, string.IsNullOrEmpty(stack) ? line : line + Environment.NewLine + stack);
        if (_telling || Written is not { } listeners)
            return;
        _telling = true;
        try
        {
            // Looking up the stack takes longer than writing the line, so only what may need it pays.
            listeners(level, line, stack ?? (level == LogLevel.Info ? "" : Environment.StackTrace));
        }
        catch (Exception e)
        {
            var failure = $"A listener of the log failed: {e}";
            if (_file != null)
                _file.Write(LogLevel.Error, failure, "");
            else
                Print(LogLevel.Error, failure);
        }
        finally
        {
            _telling = false;
        }
    }
}
