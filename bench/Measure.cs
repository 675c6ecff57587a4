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
    public static double Work() => Milliseconds(File.ReadAllText("/proc/thread-self/schedstat"));

    /// <summary>Milliseconds until all is drawn: by the clock, and of this thread's work.</summary>
    public static (double Clock, double Work) Frame(Action frame)
    {
        Graphics.Gl.Finish();
        var (start, work) = (Stopwatch.GetTimestamp(), Work());
        frame();
        Graphics.Gl.Finish();
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, Work() - work);
    }

    /// <summary>After a start: steps until the jobs of other threads have ended, or for a minute.</summary>
    public static void LetOthersFinish(Stage stage)
    {
        const double HardlyMs = 50;
        for (var second = 0; second < 60; second++)
        {
            var (start, before) = (Stopwatch.GetTimestamp(), Others());
            while (Stopwatch.GetElapsedTime(start).TotalSeconds < 1)
                stage.Step();
            if (Others() - before < HardlyMs)
                return;
        }

        Console.WriteLine("  Other threads are still at work.");

        // Those of the software renderer always are.
        static double Others() => Directory.EnumerateDirectories("/proc/self/task")
            .Where(static task => Path.GetFileName(task) != Path.GetFileName(File.ResolveLinkTarget("/proc/thread-self", true)?.FullName))
            .Sum(static task => Read(task, "comm").StartsWith("llvmpipe", StringComparison.Ordinal) ? 0 : Milliseconds(Read(task, "schedstat")));

        // A thread may end between its listing and its reading.
        static string Read(string task, string file)
        {
            try
            {
                return File.ReadAllText(Path.Combine(task, file));
            }
            catch (IOException)
            {
                return "0";
            }
        }
    }

    /// <summary>On a busy machine the clock also counts the others: there the work is what holds.</summary>
    public static void Tell(string what, (double Clock, double Work) taken, double limit) =>
        Console.WriteLine($"  {what,-60} {taken.Clock,7:0.0} ms, {taken.Work:0.0} of them work  (limit {limit} ms)");

    private static double Milliseconds(string schedule) => double.Parse(schedule.Split(' ')[0], CultureInfo.InvariantCulture) / 1e6;

    private static string Text(double nanoseconds) => nanoseconds switch
    {
        < 1e4 => $"{nanoseconds:0.#} ns",
        < 1e7 => $"{nanoseconds / 1e3:0.#} µs",
        _ => $"{nanoseconds / 1e6:0.#} ms",
    };
}
