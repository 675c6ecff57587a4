using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.ObservingCondition;
using Ostrel.Sky;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>Tonight's list: how soon it stands, how soon it has its answer, whether frames wait for it, and what it takes at rest.</summary>
internal static class TonightBench
{
    private const double FirstFrameLimit = 60, ListLimit = 500, WayLimit = 1100, WeekLimit = 2500, FrameLimit = 16.7, RestLimit = 3e5, PlaceLimit = 2e6;

    private static readonly Location _greenwich = new(51.48, 0, 50, "Europe/London", Location.Type.User);

    public static void Run()
    {
        using var stage = new Stage();
        WallClock.Utc = new DateTime(2026, 12, 23, 12, 0, 0, DateTimeKind.Utc);
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        ServiceInitializer.Instance<ISkyCore>()!.LocationProvider.CurrentLocation = _greenwich;
        stage.Step(60);

        // As the program does while it starts.
        EarlyCode.Compile().Join();
        GC.Collect();
        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        for (var i = 0; i < 3; i++)
        {
            Open(stage, navigation, i == 0 ? "The first opening" : "Another one");
            if (i < 2)
                navigation.Back();
            stage.StepUntil(() => !navigation.IsTransitInProgress);
        }

        var panel = (VisibleTonightView)navigation.TopPanel!;
        var its = panel.VisibleTonightController;
        Answer(stage, panel, "Another day", ListLimit, () => its.ChangeDay(1));
        Answer(stage, panel, "A week", WeekLimit, () =>
            its.UpdateParams(new(its.State!.VisibleTonightParams!) { TimeInterval = VisibleTonightTimeInterval.Week }));
        Scroll(stage, panel.VisibleTonightList);
        var solar = new HashSet<SkyObjectType> { SkyObjectType.Planet, SkyObjectType.Asteroid, SkyObjectType.Dwarf, SkyObjectType.Comet };
        Answer(stage, panel, "A week of the solar system", WeekLimit, () =>
            its.UpdateParams(new(its.State!.VisibleTonightParams!) { SkyObjectTypes = solar }));
        Answer(stage, panel, "A week of the deep sky", WeekLimit, () =>
            its.UpdateParams(new(its.State!.VisibleTonightParams!) { SkyObjectTypes = [SkyObjectType.DeepSpace] }));
        Answer(stage, panel, "A night of the deep sky", ListLimit, () =>
            its.UpdateParams(new(its.State!.VisibleTonightParams!) { TimeInterval = VisibleTonightTimeInterval.OneDay }));
        Scroll(stage, panel.VisibleTonightList);
        stage.Step(60);
        Measure.Calls("A frame at rest", RestLimit, 100, count =>
        {
            for (var i = 0; i < count; i++)
                panel.Layout(panel.Parent);
        });
        var at = 0;
        Measure.Calls("Light pollution of a place", PlaceLimit, 20, count =>
        {
            for (var i = 0; i < count; i++)
                Measure.Sink += LightPollution.At(new(30 + (at++ % 30), 10 + (at % 7), 0)) ?? 0;
        });
    }

    private static void Open(Stage stage, NavigationManager navigation, string name)
    {
        var button = SceneObject.FindAny<MainButtonsBar>()!.VisibleTonightButton;
        var (start, first) = (Stopwatch.GetTimestamp(), 0.0);
        button.OnClick(button.PixelPosition);
        Frame(stage);
        first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Console.WriteLine($"  {name + ", to the first frame",-50} {first,7:0.0} ms  (limit {FirstFrameLimit} ms)");
        Wait(stage, "its list", ListLimit, start, () => SceneObject.FindAny<VisibleTonightList>() is { IsRunning: true, HasAllRows: true });
        Wait(stage, "the whole way in", WayLimit, start, () => !navigation.IsTransitInProgress);
    }

    /// <summary>With all that the driver has to draw in it; a window waits for that too.</summary>
    private static void Frame(Stage stage)
    {
        stage.Step();
        Graphics.Gl.Finish();
    }

    /// <summary>On and back, a notch of the wheel each frame.</summary>
    private static void Scroll(Stage stage, VisibleTonightList list)
    {
        stage.StepUntil(() => list is { IsRunning: true, HasAllRows: true });
        var (longest, frames) = (0.0, 0);
        for (var notches = 0; notches < 240; notches++, frames++)
        {
            var frame = Stopwatch.GetTimestamp();
            list.OnWheel(notches < 120 ? -1 : 1);
            Frame(stage);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(frame).TotalMilliseconds);
            Engine.CollectBetweenFrames();
        }

        Console.WriteLine($"  {"Scrolling through it",-50} longest frame of {frames}: {longest:0.0} ms  (limit {FrameLimit} ms)");
    }

    private static void Answer(Stage stage, VisibleTonightView panel, string name, double limit, Action change)
    {
        var start = Stopwatch.GetTimestamp();
        change();
        Wait(stage, name, limit, start, () => !panel.TickDisk.IsRunning);
    }

    private static void Wait(Stage stage, string name, double limit, long start, Func<bool> isThere)
    {
        var longest = 0.0;
        while (!isThere())
        {
            var frame = Stopwatch.GetTimestamp();
            Frame(stage);
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(frame).TotalMilliseconds);
            Engine.CollectBetweenFrames();
            Thread.Sleep(Math.Max(0, (int)(FrameLimit - Stopwatch.GetElapsedTime(frame).TotalMilliseconds)));
        }

        Console.WriteLine($"  {name,-50} {Stopwatch.GetElapsedTime(start).TotalMilliseconds,7:0.0} ms  (limit {limit} ms), "
            + $"longest frame {longest:0.0} ms  (limit {FrameLimit} ms)");
    }
}
