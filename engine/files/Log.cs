namespace Ostrel;

/// <summary>The program's log, usable from any thread. Lines go to the terminal and to whoever listens.</summary>
public static class Log
{
    /// <summary>Stops a listener that itself logs from being told of its own line, for ever.</summary>
    [ThreadStatic]
    private static bool _telling;

    /// <summary>Raised on the thread that logged: level, line, and for warnings and errors the stack.</summary>
    public static event Action<LogLevel, string, string>? Written;

    public static void Info(string line) => Write(LogLevel.Info, line, null);

    public static void Warning(string line) => Write(LogLevel.Warning, line, null);

    public static void Error(string line) => Write(LogLevel.Error, line, null);

    /// <summary>The line, followed by what was thrown and where.</summary>
    public static void Error(string line, Exception thrown)
    {
        var stack = thrown.StackTrace ?? "";
        Write(LogLevel.Error, $"{line}: {thrown.GetType().Name}: {thrown.Message}", stack);
        if (stack.Length > 0)
            Console.Error.WriteLine(stack);
    }

    private static void Write(LogLevel level, string line, string? stack)
    {
        (level == LogLevel.Info ? Console.Out : Console.Error).WriteLine(line);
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
            Console.Error.WriteLine($"A listener of the log failed: {e}");
        }
        finally
        {
            _telling = false;
        }
    }
}
