/*
 * Compares the sky before and after its small bodies change from fixed orbits to bent ways. Run
 * measures frames, lets RenewWays work out the ways, hands them over in portions with TakeWays,
 * and measures the same frames again; the order matters, since TakeWays changes the sky. The
 * limits are only printed: going over one stops nothing.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro.Core;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>The ways of small bodies, which the planets bend: how long they take beside the sky, and what the sky itself notices.</summary>
internal static class BentWaysBench
{
    private const double Year = 365.25;

    public static void Run()
    {
        using var sky = new RunningSky(TimeUtils.GetNowJD());
        Frames(sky, "on fixed orbits");
        // Taken after the first frames, so that what these set up isn't counted with the ways.
        var before = GC.GetTotalMemory(forceFullCollection: true);
        // Once each, as the program does.
        var start = Stopwatch.GetTimestamp();
        var changed = sky.Objects.RenewWays();
        Console.WriteLine($"  All ways from 1900 to 2100, on another thread: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms (limit 5000)");
        // The slowest portion counts, not the sum, as each falls into its own frame. Max throws if
        // no body has changed.
        var worst = changed.Chunk(Objects.WaysInAFrame).Max(some =>
        {
            start = Stopwatch.GetTimestamp();
            sky.Objects.TakeWays(some);
            return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        });
        Console.WriteLine($"  {changed.Count} bodies get them: at most {worst:0.0} ms in a frame (limit 8)");
        Console.WriteLine($"  They take {(GC.GetTotalMemory(forceFullCollection: true) - before) / 1024} kB");
        Frames(sky, "on bent ways");
    }

    private static void Frames(RunningSky sky, string how)
    {
        // The step is a sixtieth of a second in days: 1 / (86400 * 60).
        Measure.Calls($"A frame's places, {how}", 1e6, 500, count => Move(sky, count, 1 / 5184000.0));
        Measure.Calls($"The same a year later each, {how}", 10e6, 50, count => Move(sky, count, Year));
        // Move has carried the clock far ahead, so it is set back.
        sky.Time.Jd = TimeUtils.GetNowJD();
        var times = new List<double>();
        for (var frame = 0; frame < 100; frame++)
        {
            // Forward and back in turn: every frame jumps by a year, yet the clock stays near
            // today.
            sky.Time.Jd += frame % 2 == 0 ? Year : -Year;
            var start = Stopwatch.GetTimestamp();
            sky.Stage.Step();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        times.Sort();
        Console.WriteLine($"  Whole frames with a year's jump, {how}: {times[50]:0.0} ms, worst {times[^1]:0.0}");
    }

    /// <summary>
    /// Renews the places alone, without a step of the stage.
    /// </summary>
    private static void Move(RunningSky sky, int count, double days)
    {
        for (var i = 0; i < count; i++)
        {
            sky.Time.Jd += days;
            sky.Core.UpdateObjectsPositions();
        }
    }
}
