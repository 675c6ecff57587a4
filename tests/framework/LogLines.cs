
/*
 * Collects log lines from construction until disposal by subscribing Add to Log.Written; the lock
 * and the copy handed out by All let one thread read while another logs.
 */
namespace Ostrel.Tests;

/// <summary>What is written to the log while this lives, as "Error: text".</summary>
internal sealed class LogLines : IDisposable
{
    private readonly List<string> _lines = [];

    public LogLines() => Log.Written += Add;

    public IReadOnlyList<string> All
    {
        get { lock (_lines) return [.. _lines]; }
    }

    /// <summary>
    /// Works on the copy from All and cuts the prefix, so "Error: no date" comes back as "no date".
    /// </summary>
    public IReadOnlyList<string> Errors => [.. All.Where(line => line.StartsWith("Error: ")).Select(line => line["Error: ".Length..])];

    public void Dispose() => Log.Written -= Add;

    private void Add(LogLevel level, string line, string stack)
    {
        lock (_lines)
            _lines.Add($"{level}: {line}");
    }
}
