using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel.Benches;

/// <summary>The search: how fast a key is answered, and what the open screen costs.</summary>
internal static class SearchBench
{
    private const double KeyLimit = 8e6, RestLimit = 3e5;

    public static void Run()
    {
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

    private static void Type(Stage stage, SearchTabControl search)
    {
        const int FramesBetweenKeys = 6;
        var rest = 0.0;
        for (var i = 0; i < 60; i++)
            rest = Math.Max(rest, Frame(stage));
        var worst = 0.0;
        for (var round = 0; round < 3; round++)
        {
            worst = 0;
            for (var i = 1; i <= "andromeda".Length; i++)
            {
                search._editText!.Text = "andromeda"[..i];
                for (var frame = 0; frame < FramesBetweenKeys; frame++)
                    worst = Math.Max(worst, Frame(stage));
            }
            search._editText!.Text = "";
            stage.Step(60);
        }
        Console.WriteLine($"  The slowest frame while \"andromeda\" is typed {worst:0.0} ms, at rest {rest:0.0} ms (limit 16.7 ms)");
    }

    private static double Frame(Stage stage)
    {
        var start = Stopwatch.GetTimestamp();
        stage.Step();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
