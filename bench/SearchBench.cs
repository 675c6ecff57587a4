/*
 * Measures the search in the running program, first with the provider alone and then through the
 * open panel. The index has to be complete and the panel's transition over before anything is
 * timed. Typing is measured twice, before and after the single queries, to set the first time
 * against a later one. Type takes its figures from Frame, which keeps to the pace of a 60 Hz
 * screen.
 */
using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>The search: how fast a key is answered, and what the open screen costs.</summary>
internal static class SearchBench
{
    private const double KeyLimit = 8e6, RestLimit = 3e5;

    public static void Run()
    {
        using var stage = new Stage();
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && ServiceInitializer.Instance<NxProSearchProvider>() != null, 30);
        var provider = ServiceInitializer.Instance<NxProSearchProvider>()!;
        // The index grows a piece with each call, so it is driven to its end here; otherwise its
        // making would fall into the measured times.
        while (!provider.IsComplete)
        {
            stage.Step();
            provider.UpdateIndex();
        }

        // As the program does while it starts.
        EarlyCode.Compile().Join();
        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        navigation.Open(new SearchPanelState(NavigationSource.Button));
        stage.Step();
        stage.StepUntil(() => !navigation.IsTransitInProgress, 7);
        stage.Step(30);
        var search = ((SearchPanel)navigation.TopPanel!).SearchTabMain!;
        Type(stage, search, "typed for the first time");
        foreach (var text in new[] { "s", "m", "a", "ngc", "hd", "2027", "2027 08 02", "andromeda", "m31 andromeda", "qqq" })
            Measure.Calls($"\"{text}\"", KeyLimit, 1, _ =>
            {
                // Emptied first so that each call goes from no text to the whole text; both
                // assignments are in the measured time.
                provider.ResultsTab.SearchText = "";
                provider.ResultsTab.SearchText = text;
            });

        foreach (var text in new[] { "", "s" })
        {
            search.EditText!.Text = text;
            stage.Step(120);
            Measure.Calls(text.Length == 0 ? "The empty screen at rest" : "18,000 rows at rest", RestLimit, 100, count =>
            {
                // Layout is called directly and repeatedly with unchanged text, without whole
                // frames around it.
                for (var i = 0; i < count; i++)
                    search.Layout(search.Parent);
            });
        }
        search.EditText!.Text = "";
        stage.Step(60);
        Type(stage, search, "typed again");
    }

    private static void Type(Stage stage, SearchTabControl search, string what)
    {
        const int FramesBetweenKeys = 6;
        // One frame goes by unrecorded before the 60 that give the value at rest.
        Frame(stage);
        var rest = 0.0;
        for (var i = 0; i < 60; i++)
            rest = Math.Max(rest, Frame(stage));
        var worst = 0.0;
        // The text grows by one letter, "a", "an", "and" and so on, with six frames after each: 9
        // × 6 = 54 frames in which late work can still show.
        for (var i = 1; i <= "andromeda".Length; i++)
        {
            search.EditText!.Text = "andromeda"[..i];
            for (var frame = 0; frame < FramesBetweenKeys; frame++)
                worst = Math.Max(worst, Frame(stage));
        }
        search.EditText!.Text = "";
        stage.Step(60);
        Console.WriteLine($"  The slowest frame while \"andromeda\" is {what} {worst:0.0} ms, at rest {rest:0.0} ms (limit 16.7 ms)");
    }

    /// <summary>With all that the driver has to draw in it, as in a window.</summary>
    private static double Frame(Stage stage)
    {
        var start = Stopwatch.GetTimestamp();
        stage.Step();
        Graphics.Gl.Finish();
        var taken = Stopwatch.GetElapsedTime(start);
        Engine.CollectBetweenFrames();
        // Sleeps for what is left of a sixtieth of a second: after 5 ms of work, about 11.7 ms.
        // The time was taken before the collection and the sleep, so neither counts.
        if (taken.TotalSeconds < 1 / 60.0)
            Thread.Sleep(TimeSpan.FromSeconds(1 / 60.0) - taken);
        return taken.TotalMilliseconds;
    }
}
