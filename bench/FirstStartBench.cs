using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>The pages of the first start: whether they stand as soon as the sky would, and what they cost while somebody reads.</summary>
internal static class FirstStartBench
{
    private const double PageLimit = 3e5, HintsLimit = 1e6;

    public static void Run()
    {
        // The first one finds nothing compiled.
        Start(UsualStart.Load, "A start for the first time").Dispose();
        Start(UsualStart.Load, "The sky stands after").Dispose();
        using var stage = Start(() => Scenes.Load("Boot"), "The first page stands after");
        var intro = (IntroPanel)ServiceInitializer.Instance<NavigationManager>()!.TopPanel!;
        stage.Step(60);
        Measure.Calls("The first page at rest", PageLimit, 200, count => Lay(intro, count));
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = new(52.52, 13.41, 40);
        intro.SetState(new IntroPanelState(), static () => { });
        stage.Step(60);
        Measure.Calls("The hints at rest", HintsLimit, 200, count => Lay(intro, count));
    }

    private static Stage Start(Action load, string what)
    {
        var stage = new Stage { SkipsPictures = true };
        var (begin, frames) = (Stopwatch.GetTimestamp(), 0);
        load();
        while (Scenes.Loaded.Count != 2)
        {
            stage.Step();
            frames++;
        }

        Console.WriteLine($"  {what,-50} {Stopwatch.GetElapsedTime(begin).TotalMilliseconds,7:0} ms, {frames} frames");
        return stage;
    }

    private static void Lay(Control panel, int count)
    {
        for (var i = 0; i < count; i++)
            panel.Layout(panel.Parent);
    }
}
