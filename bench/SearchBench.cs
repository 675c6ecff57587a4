using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Search;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>The search: how long all that can be found takes to be ready, what it costs, and how fast a key is answered.</summary>
internal static class SearchBench
{
    private const double KeyLimit = 8e6, RestLimit = 3e5;

    public static void Run()
    {
        Make();
        using var stage = new Stage();
        Scenes.Load("Boot");
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && ServiceInitializer.Instance<NxProSearchProvider>() != null, 30);
        var provider = ServiceInitializer.Instance<NxProSearchProvider>()!;
        while (!provider.IsComplete)
        {
            stage.Step();
            provider.UpdateIndex();
        }

        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        navigation.Open(new SearchPanelState(NavigationSource.Button));
        stage.Step();
        stage.StepUntil(() => !navigation.IsTransitInProgress, 7);
        stage.Step(30);
        foreach (var text in new[] { "s", "m", "a", "ngc", "hd", "2027", "2027 08 02", "andromeda", "m31 andromeda", "qqq" })
            Measure.Calls($"\"{text}\"", KeyLimit, 1, _ =>
            {
                provider.ResultsTab.SearchText = "";
                provider.ResultsTab.SearchText = text;
            });

        var search = ((SearchPanel)navigation.TopPanel!)._searchTabMain!;
        foreach (var text in new[] { "", "s" })
        {
            search._editText!.Text = text;
            stage.Step(120);
            Measure.Calls(text.Length == 0 ? "The empty screen at rest" : "18,000 rows at rest", RestLimit, 100, count =>
            {
                for (var i = 0; i < count; i++)
                    search.Layout(search.parent);
            });
        }
        search._editText!.Text = "";
        stage.Step(60);
        Type(stage, search);
    }

    /// <summary>With the names that nobody has asked for yet.</summary>
    private static void Make()
    {
        using var stage = new Stage(draw: false);
        var load = Scenes.Load("Lists");
        stage.StepUntil(() => load.IsDone);
        stage.Step(60);
        var before = GC.GetTotalMemory(true);
        var start = Stopwatch.GetTimestamp();
        var provider = new NxProSearchProvider(new FeaturedSearchProvider(), new RecentItemsProvider());
        var (worst, frames) = (Stopwatch.GetElapsedTime(start).TotalMilliseconds, 0);
        Console.WriteLine($"  The first frame takes {worst:0.0} ms");
        worst = 0;
        var (longestPause, paused, collections) = (0.0, GC.GetTotalPauseDuration(), GC.CollectionCount(0));
        for (; !provider.IsComplete; frames++)
        {
            var frame = Stopwatch.GetTimestamp();
            stage.Step();
            provider.UpdateIndex(NxProSearchProvider.MAX_INDEX_COUNT);
            var taken = Stopwatch.GetElapsedTime(frame);
            worst = Math.Max(worst, taken.TotalMilliseconds);
            if (taken.TotalSeconds < 1 / 60.0)
                Thread.Sleep(TimeSpan.FromSeconds(1 / 60.0) - taken);
            longestPause = Math.Max(longestPause, (GC.GetTotalPauseDuration() - paused).TotalMilliseconds);
            paused = GC.GetTotalPauseDuration();
        }
        Console.WriteLine($"  {GC.CollectionCount(0) - collections} collections stop it for up to {longestPause:0.0} ms a frame");
        Console.WriteLine($"  {SearchEngine.Instance.Count} items are ready after {Stopwatch.GetElapsedTime(start).TotalSeconds:0.00} s (limit 3 s) in {frames} frames, the slowest {worst:0.0} ms");
        Console.WriteLine($"  They take {(GC.GetTotalMemory(true) - before) / 1e6:0.0} MB (limit 60 MB)");
        GC.KeepAlive(provider);
    }

    private static void Type(Stage stage, SearchTabControl search)
    {
        const int FramesBetweenKeys = 6;
        var worst = 0.0;
        for (var round = 0; round < 3; round++)
        {
            worst = 0;
            for (var i = 1; i <= "andromeda".Length; i++)
            {
                search._editText!.Text = "andromeda"[..i];
                for (var frame = 0; frame < FramesBetweenKeys; frame++)
                {
                    var start = Stopwatch.GetTimestamp();
                    stage.Step();
                    worst = Math.Max(worst, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                }
            }
            search._editText!.Text = "";
            stage.Step(60);
        }
        Console.WriteLine($"  The slowest frame while \"andromeda\" is typed {worst:0.0} ms (limit 16.7 ms)");
    }
}
