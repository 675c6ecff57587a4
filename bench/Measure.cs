using System.Diagnostics;
using System.Globalization;

namespace Ostrel.Benches;

/// <summary>Times calls and counts the bytes that they allocate. Compare figures of one machine only.</summary>
internal static class Measure
{
    /// <summary>What the measured code computes goes here, so that the compiler can't leave it out.</summary>
    public static double Sink { get; set; }

    /// <summary>Prints the best of several rounds, for one call.</summary>
    /// <param name="limit">What the call may take, in nanoseconds.</param>
    /// <param name="calls">Makes the given number of calls.</param>
    public static void Calls(string what, double limit, int count, Action<int> calls)
    {
        // The first rounds are for the compiler, which improves code that runs often.
        var best = double.MaxValue;
        var bytes = 0L;
        for (var round = 0; round < 12; round++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            calls(count);
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalNanoseconds / count);
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
            Thread.Sleep(20);
        }

        Console.WriteLine($"  {what,-50} {Text(best),10}  (limit {Text(limit)}), {bytes / (double)count:0.#} bytes");
    }

    /// <summary>Milliseconds that this thread has worked, which also draws if LP_NUM_THREADS is 0. Unlike the clock they hold on a busy machine.</summary>
    public static double Work() => double.Parse(File.ReadAllText("/proc/thread-self/schedstat").Split(' ')[0], CultureInfo.InvariantCulture) / 1e6;

    private static string Text(double nanoseconds) => nanoseconds switch
    {
        < 1e4 => $"{nanoseconds:0.#} ns",
        < 1e7 => $"{nanoseconds / 1e3:0.#} µs",
        _ => $"{nanoseconds / 1e6:0.#} ms",
    };
}
