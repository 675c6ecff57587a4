using System.Diagnostics;
using System.Globalization;

namespace Ostrel;

/// <summary>What the last frame cost: milliseconds of each step and camera, draw calls and memory.</summary>
public sealed class Meter
{
    private const double ReportSeconds = 10;
    private const int PartCount = (int)FramePart.Show + 1;

    private readonly double[] _parts = new double[PartCount];
    private readonly List<(Camera Camera, double Milliseconds)> _cameras = [];

    // Kept for the report only: one row for each part, and one for the whole frame.
    private readonly List<double>[] _history = [.. Enumerable.Range(0, PartCount + 1).Select(_ => new List<double>())];
    private long _mark;
    private long _bytesAtBegin;
    private double _historySeconds;

    internal Meter() { }

    /// <summary>Writes median and worst of the frame times, and the whole program's memory, to the terminal every ten seconds.</summary>
    public bool IsLogging { get; set; }

    public int DrawCalls { get; private set; }

    /// <summary>What the main thread allocated.</summary>
    public long AllocatedBytes { get; private set; }

    /// <summary>Cameras that drew, in order; one that is rendered inside another's time counts twice.</summary>
    public IReadOnlyList<(Camera Camera, double Milliseconds)> Cameras => _cameras;

    /// <summary>The whole frame without the wait at its end.</summary>
    public double Milliseconds
    {
        get
        {
            var sum = 0.0;
            foreach (var part in _parts)
                sum += part;
            return sum;
        }
    }

    public double this[FramePart part] => _parts[(int)part];

    internal void Begin()
    {
        _cameras.Clear();
        Array.Clear(_parts);
        _bytesAtBegin = GC.GetAllocatedBytesForCurrentThread();
        _mark = Stopwatch.GetTimestamp();
    }

    /// <summary>All time since the last mark belongs to this part.</summary>
    internal void Mark(FramePart part)
    {
        var now = Stopwatch.GetTimestamp();
        _parts[(int)part] += Stopwatch.GetElapsedTime(_mark, now).TotalMilliseconds;
        _mark = now;
    }

    internal void Add(Camera camera, double milliseconds) => _cameras.Add((camera, milliseconds));

    internal void End(int drawCalls, double seconds)
    {
        DrawCalls = drawCalls;
        AllocatedBytes = GC.GetAllocatedBytesForCurrentThread() - _bytesAtBegin;
        if (!IsLogging)
            return;
        for (var i = 0; i < PartCount; i++)
            _history[i].Add(_parts[i]);
        _history[PartCount].Add(Milliseconds);
        _historySeconds += seconds;
        if (_historySeconds >= ReportSeconds)
            Report();
    }

    private void Report()
    {
        var frames = _history[0].Count;
        var rows = _history.Select((values, i) => $"{(i < PartCount ? ((FramePart)i).ToString() : "whole")} {MedianAndWorst(values)}");
        Log.Tell(string.Create(CultureInfo.InvariantCulture,
            $"{frames / _historySeconds:0.0} frames a second; median and worst in ms: {string.Join(", ", rows)}; "
            + $"{DrawCalls} draw calls, {AllocatedBytes} bytes; "
            + $"{Environment.WorkingSet / 1e6:0} MB of memory, {GC.GetTotalMemory(forceFullCollection: false) / 1e6:0} of them objects"), LogLevel.Info);
        foreach (var values in _history)
            values.Clear();
        _historySeconds = 0;
    }

    private static string MedianAndWorst(List<double> values)
    {
        values.Sort();
        return string.Create(CultureInfo.InvariantCulture, $"{values[values.Count / 2]:0.00} {values[^1]:0.00}");
    }
}
