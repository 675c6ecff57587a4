using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>How soon the calendar knows its days, and what leafing through them costs.</summary>
internal static class CalendarBench
{
    private const double Frame = 1000 / 60.0;
    private const int Rounds = 8;

    public static void Run()
    {
        using var stage = new Stage();
        UsualStart.Load();
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        stage.Step(60);
        KnowDays(stage, ServiceInitializer.Instance<IDayInfoProvider>()!);

        // One that was never used before has all its days to make.
        Print("The first page of a new calendar", SlowestFrame(stage, 4, 40, _ =>
        {
            var fresh = Open(stage);
            stage.Step(60);
            fresh.GridController.Grid.MoveToTarget(1);
        }), Frame);
        foreach (var old in Panels())
            old.SceneObject.Destroy();

        var panel = Open(stage);
        var controller = panel.GridController;
        foreach (var mode in new[] { "0", "1", "2", "3" })
        {
            controller.SelectMode(mode);
            stage.Step(60);
            Print($"Mode {mode}: a frame at rest, drawn", SlowestFrame(stage, Rounds, 5, _ => { }), Frame);
            Print($"Mode {mode}: leafing", SlowestFrame(stage, Rounds, 50, i => controller.Grid.MoveToTarget(i % 2 == 0 ? 1 : -1)), Frame);
            Measure.Calls($"Mode {mode}: layout at rest", 3e5, 100, count =>
            {
                for (var i = 0; i < count; i++)
                    panel.Layout(panel.Parent);
            });
        }

        controller.SelectMode("1");
        stage.Step(60);
        Print("Mode 1: choosing a day",
            SlowestFrame(stage, Rounds, 10, i => controller.UpdateDate(controller.SelectedParams.AddDays(i % 2 == 0 ? 1 : -1))), Frame);
    }

    private static List<CalendarPanel> Panels()
    {
        var all = new List<CalendarPanel>();
        SceneObject.FindAny<InterfaceScript>()!.RootContent.SceneObject.All(all);
        return all;
    }

    private static CalendarPanel Open(Stage stage)
    {
        foreach (var old in Panels())
            old.SceneObject.Active = false;
        var panel = TemplateParts.Create<CalendarPanel>("Templates/Panels/CalendarPanel", SceneObject.FindAny<InterfaceScript>()!.RootContent.SceneObject)!;
        panel.SetState(new CalendarPanelState(NavigationSource.Button), () => { });
        stage.Step(60);
        return panel;
    }

    private static void KnowDays(Stage stage, IDayInfoProvider days)
    {
        var place = new Location(-36.85, 174.76, 20, "Pacific/Auckland", Location.Type.User);
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!);
        days.Reset();
        var (watch, known) = (Stopwatch.StartNew(), 0);
        for (var day = 1; day <= 31; day++)
            days.GetVisibilityInfo(new(TimeUtils.StartOfDay(2027, 3, day, zone), place, zone), (_, _) => known++);
        stage.StepUntil(() => known == 31, 30);
        Print("A month at a new place", watch.Elapsed.TotalMilliseconds, 1000);

        // Nobody waits for these: they come outwards from that month.
        watch.Restart();
        var (last, provider) = (LocalDay.Of(TimeUtils.StartOfDay(2028, 3, 28, zone), zone), (ThreadDayInfoProvider)days);
        stage.StepUntil(() => provider.IsKnown(last) && provider.IsKnown(last.Add(-700)), 60);
        Print("A year to either side", watch.Elapsed.TotalMilliseconds, 5000);
    }

    /// <summary>
    /// The dearest moment of a movement, in milliseconds. Each of its frames counts with its quickest round:
    /// what it has to do is done in every round, what the machine does besides isn't.
    /// </summary>
    private static double SlowestFrame(Stage stage, int rounds, int frames, Action<int> begin)
    {
        var best = new double[frames];
        Array.Fill(best, double.MaxValue);
        for (var round = 0; round < rounds; round++)
        {
            begin(round);
            for (var frame = 0; frame < frames; frame++)
            {
                var start = Stopwatch.GetTimestamp();
                stage.Step();
                best[frame] = Math.Min(best[frame], Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }

        return best.Max();
    }

    private static void Print(string what, double milliseconds, double limit) =>
        Console.WriteLine($"  {what,-50} {milliseconds,8:0.0} ms  (limit {limit:0.#} ms)");
}
