/*
 * Measures what it costs when the sky changes, in four parts that share one BenchSky and run one
 * after the other. Each part sets its own view and waits or runs some frames untimed before it
 * measures. Spread collects one number per step and makes median, high value and count of long
 * frames out of them; Turn feeds it with a flight round the sky. Sweep compares counts of objects
 * instead of times.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro.Settings;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>What a changing sky costs: dusk, clicks, all figures in turn, and a sweep over the whole sky from which nothing may stay behind.</summary>
internal static class SkyChangeBench
{
    private const double Minute = 1 / 1440.0;
    private const double FrameTime = 16.7;

    public static void Run()
    {
        using var sky = new BenchSky();
        Dusk(sky);
        Clicks(sky);
        Figures(sky);
        Sweep(sky);
    }

    /// <summary>The same steps of the clock with the Sun near the horizon and deep below it.</summary>
    private static void Dusk(BenchSky sky)
    {
        // Thrown away: what is done for the first time would otherwise weigh on the night, which
        // is measured first, and make dusk look cheaper.
        Own(sky, BenchSky.Evening);
        var (night, dusk) = (Own(sky, BenchSky.Evening), Own(sky, 2460688.19));
        Console.WriteLine(
            $"  dusk: before drawing {dusk.Median:0.00} ms, one of twenty over {dusk.High:0.00}; "
                + $"at night {night.Median:0.00} and {night.High:0.00} (limit: 1 ms more)");
    }

    private static (double Median, double High, int Long) Own(BenchSky sky, double start)
    {
        sky.Look(start, 250, 20, 60);
        sky.Stage.Step(60);
        return Spread(240, i =>
        {
            // A quarter of a minute for each frame: the 240 steps cover one hour of the sky. What
            // is returned is the engine's own time for two parts of the frame, not that of the
            // whole.
            sky.Core.TimeProvider.Jd = start + (i * Minute / 4);
            sky.Stage.Step();
            return Engine.Meter[FramePart.Update] + Engine.Meter[FramePart.LateUpdate];
        });
    }

    private static void Clicks(BenchSky sky)
    {
        sky.Look(BenchSky.Evening, 150, 30, 90);
        sky.Stage.Step(60);
        var selection = SceneObject.FindAny<SelectionScript>()!;
        // A grid of 20 columns and 10 rows, from (40, 40) to (1237, 751). The division i / 20 is
        // one of integers: place 45 is in column 5 of row 2, at (355, 198).
        var places = Enumerable.Range(0, 200).Select(i => (X: 40f + (i % 20 * 63), Y: 40f + (i / 20 * 79))).ToArray();
        // Each place is asked once untimed, so that the timed clicks below don't pay for first
        // use.
        foreach (var (x, y) in places)
            selection.ObjectByScreenPosition(x, y);
        var (median, high, _) = Spread(places.Length, i =>
        {
            var begin = Stopwatch.GetTimestamp();
            selection.ObjectByScreenPosition(places[i].X, places[i].Y);
            return Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
        });
        Console.WriteLine($"  a click at 90°: {median:0.00} ms, one of twenty over {high:0.00} (limit 5)");
    }

    /// <summary>Once round the sky in 15 seconds, up and down on the way. Without figures it tells what the machine itself adds.</summary>
    private static void Figures(BenchSky sky)
    {
        sky.Settings.ConstellationVisible.Value = ConstellationVisibility.Selected;
        // Takes up the change of the setting, untimed. The flight with all figures has no such run
        // before it, so what their first appearance costs is in its numbers.
        Turn(sky, 60, 300);
        var without = Turn(sky, 60, 900);
        sky.Settings.ConstellationVisible.Value = ConstellationVisibility.All;
        var with = Turn(sky, 60, 900);
        sky.Settings.ConstellationVisible.Value = ConstellationVisibility.SelectedAndNearest;
        Console.WriteLine($"  past all figures: {Tell(with)} (none should be longer); the same way without figures {Tell(without)}");

        static string Tell((double Median, double High, int Long) frames) =>
            $"{frames.Median:0.0} ms a frame, one of twenty over {frames.High:0.0}, {frames.Long} of 900 over {FrameTime}";
    }

    private static void Sweep(BenchSky sky)
    {
        // The first time fills the pools.
        Turn(sky, 5, 300);
        var before = Settled(sky);
        Turn(sky, 5, 300);
        var after = Settled(sky);
        Console.WriteLine($"  a sweep at 5°: renderers, textures, materials {before} before and {after} after");
    }

    private static (int Renderers, int Textures, int Materials) Settled(BenchSky sky)
    {
        // The same view and the same wait both times, so that a difference in the counts comes
        // from the sweep and not from what happens to be in sight.
        sky.Look(BenchSky.Evening, 150, 30, 60);
        sky.Stage.Step(200);
        var renderers = new List<Renderer>();
        SceneObject.FindAll(renderers);
        return (renderers.Count, Leaks.Count("texture"), Leaks.Count("material"));
    }

    private static (double Median, double High, int Long) Turn(BenchSky sky, float field, int frames) => Spread(frames, i =>
    {
        // Turned before the clock starts. With 900 frames each is 0.4° further round, while the
        // height swings eight times between -75° and 75°, once in 112.5 frames.
        sky.Look(BenchSky.Evening, 360.0 * i / frames, 75 * Math.Sin(i * 8 * Math.Tau / frames), field);
        var begin = Stopwatch.GetTimestamp();
        sky.Stage.Step();
        Graphics.Gl.Finish();
        return Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
    });

    private static (double Median, double High, int Long) Spread(int count, Func<int, double> measure)
    {
        var all = new double[count];
        for (var i = 0; i < count; i++)
            all[i] = measure(i);
        Array.Sort(all);
        // For 900 values the high one is at index 855, with 45 from there on. A count of 0 fails
        // here, as there is no element to take.
        return (all[count / 2], all[count * 19 / 20], all.Count(time => time > FrameTime));
    }
}
