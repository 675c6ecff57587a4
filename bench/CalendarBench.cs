using System.Diagnostics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.Benches;

/// <summary>How soon the calendar knows its days, and what leafing through them costs.</summary>
internal static class CalendarBench
{
    private const double Frame = 1000 / 60.0;

    public static void Run()
    {
        using var stage = new Stage();
        Scenes.Load("Boot");
        stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 30);
        stage.Step(60);
        var (sky, days) = (ServiceInitializer.Instance<ISkyCore>()!, ServiceInitializer.Instance<IDayInfoProvider>()!);
        KnowDays(stage, sky, days);

        var navigation = ServiceInitializer.Instance<NavigationManager>()!;
        navigation.Open(new CalendarPanelState(NavigationSource.Button));
        stage.StepUntil(() => !navigation.IsTransitInProgress, 10);
        stage.Step(60);
        var controller = ((CalendarPanel)navigation.TopPanel!).gridController;
        var root = SceneObject.FindAny<BaseInterface>()!;
        foreach (var mode in new[] { "0", "1", "2", "3" })
        {
            controller.SelectMode(mode);
            stage.Step(60);
            Leaf(stage, controller, mode);
            Measure.Calls($"Mode {mode} at rest: layout of all controls", 3e5, 100, count =>
            {
                for (var i = 0; i < count; i++)
                    root.Layout(null);
            });
        }

        controller.SelectMode("1");
        stage.Step(60);
        Print("Choosing days in mode Moon, the slowest frame", Slowest(stage, 20, i => controller.UpdateDate(controller.SelectedParams.AddDays(1 - (2 * (i % 2))))), Frame);
    }

    private static void KnowDays(Stage stage, ISkyCore sky, IDayInfoProvider days)
    {
        var place = new Location(-36.85, 174.76, 20, "Pacific/Auckland", Location.Type.User);
        var zone = AstronomyTimeZoneInfo.FindSystemTimeZoneById(place.TimeZone!);
        days.Reset();
        var (watch, known) = (Stopwatch.StartNew(), 0);
        for (var day = 1; day <= 31; day++)
            days.GetVisibilityInfo(new(TimeUtils.StartOfDay(2027, 3, day, zone), place, zone), (_, _) => known++);
        stage.StepUntil(() => known == 31, 30);
        Print("A month at a new place", watch.Elapsed.TotalMilliseconds, 1000);
        watch.Restart();
        foreach (var year in new[] { 2026, 2028 })
        {
            var isKnown = false;
            while (!isKnown)
            {
                stage.Step();
                days.GetMoonInfo(new(TimeUtils.StartOfDay(year, 3, year == 2026 ? 20 : 10, zone), place, zone), (_, _) => isKnown = true);
            }
        }

        Print("A year to either side", watch.Elapsed.TotalMilliseconds, 5000);
        _ = sky;
    }

    private static void Leaf(Stage stage, CalendarGridController controller, string mode)
    {
        var slowest = Slowest(stage, 12, i => controller.grid.MoveToTarget(i < 6 ? 1 : -1));
        Print($"Leafing through mode {mode}, the slowest frame", slowest, Frame);
    }

    /// <summary>Milliseconds, of all frames in which something happens.</summary>
    private static double Slowest(Stage stage, int rounds, Action<int> act)
    {
        const int FramesPerRound = 60;
        var slowest = 0.0;
        for (var i = 0; i < rounds; i++)
        {
            act(i);
            for (var frame = 0; frame < FramesPerRound; frame++)
            {
                var start = Stopwatch.GetTimestamp();
                stage.Step();
                slowest = Math.Max(slowest, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
        }

        return slowest;
    }

    private static void Print(string what, double milliseconds, double limit) => Console.WriteLine($"  {what,-50} {milliseconds,8:0.0} ms  (limit {limit:0.#} ms)");
}
