/*
 * Builds a new search provider for each of three languages and drives its index to the end, one
 * piece per frame at no more than 60 frames a second. Early code is compiled beforehand, so the
 * first language doesn't pay for it. Each round has its own stage, and reports the slowest frame,
 * the collector's share, the total time and the memory kept.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Search;

namespace Ostrel.Benches;

/// <summary>How long all that can be found takes to be ready beside the frames, with names that nobody has asked for yet, and what it costs.</summary>
internal static class SearchMakingBench
{
    public static void Run()
    {
        // As the program does while it starts.
        EarlyCode.Compile().Join();
        foreach (var language in new[] { "en", "ru", "ja" })
            Make(language);
    }

    private static void Make(string language)
    {
        using var stage = new Stage(draw: false);
        Localization.ActiveLanguage = language;
        var load = Scenes.Load("Lists");
        stage.StepUntil(() => load.IsDone);
        stage.Step(60);
        // Collects first, so that the difference at the end counts what is kept and not garbage;
        // the provider is still held then.
        var before = GC.GetTotalMemory(true);
        var start = Stopwatch.GetTimestamp();
        using var provider = new NxProSearchProvider(new FeaturedSearchProvider(), new RecentItemsProvider());
        // The constructor's time is told as the first frame, and the worst is then reset for the
        // indexing frames.
        var (worst, frames) = (Stopwatch.GetElapsedTime(start).TotalMilliseconds, 0);
        Console.WriteLine($"  The first frame takes {worst:0.0} ms");
        worst = 0;
        var begin = GC.GetTotalPauseDuration();
        // The collection count is a starting value here and becomes a difference after the loop.
        var (longestPause, paused, collections) = (0.0, GC.GetTotalPauseDuration(), GC.CollectionCount(0));
        for (; !provider.IsComplete; frames++)
        {
            // What the collector takes in the pause after a frame holds up nobody.
            paused = GC.GetTotalPauseDuration();
            var frame = Stopwatch.GetTimestamp();
            stage.Step();
            provider.UpdateIndex(NxProSearchProvider.MAX_INDEX_COUNT);
            var taken = Stopwatch.GetElapsedTime(frame);
            // Only pauses between the frame's start and here are counted, as the total was read
            // anew just before it.
            longestPause = Math.Max(longestPause, (GC.GetTotalPauseDuration() - paused).TotalMilliseconds);
            worst = Math.Max(worst, taken.TotalMilliseconds);
            if (taken.TotalSeconds < 1 / 60.0)
                Thread.Sleep(TimeSpan.FromSeconds(1 / 60.0) - taken);
        }
        collections = GC.CollectionCount(0) - collections;
        Console.WriteLine($"  {collections} collections take {(GC.GetTotalPauseDuration() - begin).TotalMilliseconds / collections:0.00} ms each, "
            + $"and up to {longestPause:0.0} ms of a frame");
        // The seconds run from before the constructor and include the sleeps between frames, as a
        // user would wait.
        Console.WriteLine($"  {SearchEngine.Instance.Count} items are ready in \"{language}\" after {Stopwatch.GetElapsedTime(start).TotalSeconds:0.00} s "
            + $"(limit 3 s) in {frames} frames, the slowest {worst:0.0} ms");
        Console.WriteLine($"  They take {(GC.GetTotalMemory(true) - before) / 1e6:0.0} MB (limit 60 MB)");
    }
}
